#pragma once

#include <string>
#include <vector>

#include "Framework/Services/Compliance/ComplianceTools.h"

namespace ZazaVediv::Framework {

// The terms of service, which everybody has to accept before he plays, and again when they have changed. The server
// knows the current version.
class TermsOfService : public Engine::Trackable, Logs<TermsOfService> {
  public:
    explicit TermsOfService(const ComplianceTools& tools);

    // Puts them into the queue of dialogs, unless the player has accepted them.
    void Ask();
    // Shows them as soon as the server tells of a version that he has not accepted.
    void CheckLegalVersion();
    // Finds out which version a new player has just accepted. Only then can a later start tell of a newer one.
    void SyncLegalVersionOnce();

  private:
    void OnTermOfServiceResult();
    void AcceptIfOlderThanAcceptance(const std::string& version);
    void StoreAcceptedVersions();

    const ComplianceTools _tools;
    std::vector<std::string> _amendedLegalVersions;  // that were accepted, and the one that is to be
    bool _isNoticeAccepted = false;                  // in this run
};

}  // namespace ZazaVediv::Framework
