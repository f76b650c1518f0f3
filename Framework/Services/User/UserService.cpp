/*
 * Settles the installation's id at the start: the stored one is taken, unless it is empty or a
 * known duplicate, and then a new one is made. The result is written back and announced through
 * UserIdChange.
 */
#include "Framework/Services/User/UserService.h"

#include <algorithm>

#include "Engine/Core/Guid.h"
#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "Framework/Core/Logging/Secrets.h"

namespace ZazaVediv::Framework {
namespace {

// Under another key existing installations would look like first installs and get new ids.
constexpr const char* kPersistencyUserIdKey = "userService_UserId";
// The MD5 of an empty text, which is what an installation got whose device gave it no random numbers.
constexpr std::string_view kKnownDuplicateUserIds[] = {"d41d8cd98f00b204e9800998ecf8427e"};

}  // namespace

void UserService::Start() {
    if (!_persistencyService) return;
    // Has to be asked before the id is written below, since the key exists from then on.
    _isFirstInstall = !_persistencyService->HasKey(kPersistencyUserIdKey);
    if (!_isFirstInstall) {
        _userId = _persistencyService->GetString(kPersistencyUserIdKey);
        Log().Info("User found in data storage. Reading userId from database: {0}", kHidden);
    }
    const bool isDuplicate = IsUserIdInKnownDuplicateUserIdsMap(_userId);
    if (_userId.empty() || isDuplicate) {
        const std::string oldId = std::exchange(_userId, GenerateHubbrillUserId());
        if (isDuplicate) {
            Log().Info("User id is in known duplicate user id's map, so regenerating [oldUserId:{0}], [newUserId: {1}]",
                       oldId, kHidden);
        } else {
            Log().Info("User cannot be found in data storage (firstInstall:{0}). Generated userId: {1}",
                       _isFirstInstall, kHidden);
        }
    }
    _persistencyService->SetString(kPersistencyUserIdKey, _userId, true);
    UserIdChange.Raise(_userId);
}

std::string UserService::GetUserId() {
    // Serves callers that come before Start or run without stored settings. On a first install
    // Start finds this id in _userId and stores it; otherwise the stored id replaces it.
    if (_userId.empty()) _userId = GenerateHubbrillUserId();
    return _userId;
}

bool UserService::IsUserIdInKnownDuplicateUserIdsMap(const std::string& userId) {
    return std::ranges::find(kKnownDuplicateUserIds, userId) != std::end(kKnownDuplicateUserIds);
}

std::string UserService::GenerateHubbrillUserId() const {
    std::string id = CryptoExtensions::ToMD5(Engine::NewGuid());
    Log().Info("Generated Id for user: {0}", kHidden);
    return id;
}

}  // namespace ZazaVediv::Framework
