#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Ref.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Compliance/ZazaVedivComplianceRestAdapter.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/Privacy/IComplianceService.h"

namespace ZazaVediv::Framework {

class IHBRLCoreComplianceService;
class IUserService;

// Tells the privacy server what the player has answered. Every answer is stored first, with a mark that the server has
// not heard of it; the mark goes when it has. So a report that fails is made again at a later start, and none is made
// twice.
class ComplianceReports : public Engine::Trackable, Logs<ComplianceReports> {
  public:
    // Told whether the server knows the answer now. Called exactly once, perhaps inside the call.
    using OnComplete = Engine::Callback<void(bool succeeded)>;

    ComplianceReports(IPersistencyService& persistence, IUserService& user, IHBRLCoreComplianceService& coreCompliance)
        : _persistence(persistence), _user(user), _coreCompliance(coreCompliance) {}

    void EnsureTermsOfServiceSynced(OnComplete onComplete = nullptr);
    void SyncGDPRStatusIfNecessary(OnComplete onComplete = nullptr);
    void SyncCCPAStatusIfNecessary(OnComplete onComplete = nullptr);
    // When the player has forbidden the sale of his data, has the attribution partner delete it.
    void SyncCCPAStatusWithAdjustIfNecessary();
    void SyncAgeGateIfNecessary(OnComplete onComplete = nullptr);

    // What the player has answered so far.
    ConsentStatus GetGDPRConsentStatus() const;
    ConsentStatus GetCCPAConsentStatus() const;

    // To be called before an answer changes: a report that is on its way then no longer counts as the last.
    void Reset(const char* syncedKey);

    // As far as the machine knows.
    bool IsServerReachable() const;

    // A request that begins as all of them do.
    template <class Request>
    Request Make() const {
        Request request;
        Begin(request);
        return request;
    }
    // Nobody hears of the reply once the reports are gone.
    template <class Operation>
    void Send(const Operation& operation, typename Operation::Request request,
              Engine::Callback<void(const typename Operation::Response&)> onSuccess,
              Engine::Callback<void(const RestErrorResponse&)> onError) {
        const auto guarded = [self = Engine::Ref(this)](auto handler) {
            return [self, handler = std::move(handler)](const auto& reply) {
                if (self) handler(reply);
            };
        };
        _restAdapter.Send(operation, std::move(request), guarded(std::move(onSuccess)), guarded(std::move(onError)));
    }
    std::optional<std::string> Qid() const;

  private:
    void Begin(ComplianceRequest& request) const;
    // Sends the report, and notes its success under the key unless the answer has changed meanwhile.
    template <class Operation>
    void Report(const char* syncedKey, const Operation& operation, typename Operation::Request request,
                OnComplete onComplete);
    // The same for a report that several may ask for at once: one request is made, and all of them hear of it.
    template <class Operation>
    void ReportOnce(const char* syncedKey, const Operation& operation, typename Operation::Request request,
                    const char* whenOffline, OnComplete onComplete);

    IPersistencyService& _persistence;
    IUserService& _user;
    IHBRLCoreComplianceService& _coreCompliance;
    ZazaVedivComplianceRestAdapter _restAdapter;
    std::map<std::string, int> _resets;
    std::map<std::string, std::vector<OnComplete>> _waiting;  // for the report under that mark
};

}  // namespace ZazaVediv::Framework
