#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "Engine/Core/Callback.h"
#include "Framework/Services/Compliance/ComplianceTools.h"
#include "Framework/Services/PublicApi/IQApiService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

// Keeps children out where the law wants it: in the United Kingdom.
class AgeGate : public Engine::Trackable, Logs<AgeGate> {
  public:
    AgeGate(const ComplianceTools& tools, IUserService& user, IQApiService& qApi, Engine::Event<>& onVerified);

    // Whether the player may have to be stopped, as far as is known before anybody finds out where he is.
    bool MayStopPlayer() const;
    // Finds that out, and has him tell his age right after what he is reading now, if he has to.
    void Ask(Engine::Callback<void()> onComplete);

    bool IsAgeGateApplies() const;
    bool IsAgeGateVerified() const { return _isAgeGateVerified; }
    bool IsSubjectToHardAgeGate() const;
    // The end of the way for those who are too young.
    DialogRequest HardAge() const;

  private:
    static constexpr int64_t CoolDownPeriod = 86400;  // seconds until a minor may correct his answer
    static constexpr std::array<std::string_view, 4> Options = {"13-17", "18-34", "35-49", "50+"};
    static constexpr std::array<std::string_view, 1> HardAgeOptions = {"13-17"};
    static constexpr std::array<std::string_view, 2> CountryCodes = {"uk", "gb"};

    void CheckIfAgeGateApplies(Engine::Callback<void(bool applies)> onComplete);
    // Whether his age is not known, or too low.
    bool IsAgeOpen() const;
    DialogRequest AgeCollection() const;
    void OnAgeCollectionResult(const std::string& ageOption);
    void InvokeAgeGateVerified();

    const ComplianceTools _tools;
    IUserService& _user;
    IQApiService& _qApi;
    Engine::Event<>& _onVerified;
    std::optional<bool> _isAgeGateAppliesInCurrentSession;  // once somebody knows
    bool _isAgeGateVerified = false;
};

}  // namespace ZazaVediv::Framework
