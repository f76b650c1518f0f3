#pragma once

#include <optional>
#include <string>

#include "Framework/Services/Compliance/AgeGate.h"
#include "Framework/Services/Compliance/ComplianceTools.h"

namespace ZazaVediv::Framework {

// What the maker knows of the player: sent to him when he asks for it, and deleted when he wants that.
class PersonalData : public Engine::Trackable, Logs<PersonalData> {
  public:
    PersonalData(const ComplianceTools& tools, const AgeGate& ageGate, DeleteDataFromDevice onDeleteDataFromDevice);

  private:
    // Shown
    void SubscribeToShowing();
    void OnShowMyData(const std::string& email);
    void OnConfirmation(const std::string& email, const std::string& code);
    void OnRequestCode(const std::string& email);
    template <class Request>
    void Ask(const ComplianceOperations::PlayerOperation<Request>& operation, Request request,
             std::function<DialogRequest(const UserDataResponse&)> follow);

    // Deleted
    void SubscribeToDeletion();
    void OnDeleteDataRequestWithOwner(DialogType owner);
    void OnDeleteDataConfirmedRequest(bool isConfirmed, std::optional<DialogType> owner);
    void DeleteData(std::optional<DialogType> owner);
    void ReturnTo(std::optional<DialogType> owner);
    void PromoteError(bool isConnectionError, std::optional<DialogType> owner);

    // In the next frame, when the dialog that asks for it has gone. A question that has come meanwhile keeps its place.
    void ShowNext(DialogRequest request);
    bool IsConnectionMissing();

    const ComplianceTools _tools;
    const AgeGate& _ageGate;
    const DeleteDataFromDevice _onDeleteDataFromDevice;
};

}  // namespace ZazaVediv::Framework
