#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Engine/Core/Callback.h"
#include "Engine/Core/NotedTime.h"
#include "Framework/Core/JsonExtensions.h"
#include "Framework/Core/KDateTime.h"
#include "Framework/Core/Threading/SingleFlight.h"
#include "Framework/Services/Persistence/Secrets.h"

namespace ZazaVediv::Framework {

// A cached token of one kind. It is kept in memory and, encrypted, in the stored settings until it expires; the next
// Get after that fetches a new one.
template <class Token>
class KeptToken {
  public:
    using OnSuccess = Engine::Callback<void(const Token&)>;
    using OnFail = Engine::Callback<void()>;
    // To be called once, with the new token's text or with an empty one.
    using Done = std::function<void(const std::string& tokenString)>;

    explicit KeptToken(const char* key) : _key(key) {}

    void Get(IPersistencyService& db, OnSuccess onSuccess, OnFail onFail, const std::function<void(Done)>& fetch) {
        if (const std::optional<Token> token = Find(db)) return onSuccess(*token);
        _request.Join(std::move(onSuccess), std::move(onFail), [this, &db, &fetch](const auto& done) {
            fetch([this, &db, done](const std::string& tokenString) {
                if (tokenString.empty()) return done(std::nullopt);
                _token.emplace(tokenString, KDateTime::UtcNow());
                Secrets::Set(db, _key, Engine::ToJson(*_token), true);
                done(_token);
            });
        });
    }

  private:
    std::optional<Token> Find(const IPersistencyService& db) const {
        if (_token && IsValid(*_token)) return _token;
        const auto json = Secrets::Get(db, _key);
        auto stored = json ? JsonExtensions::Deserialize<Token>(*json) : std::nullopt;
        if (stored && !IsValid(*stored)) stored.reset();
        return stored;
    }

    // A token from the future was dated by a wrong clock. It may be of any age, so it is not valid.
    static bool IsValid(const Token& token) {
        Engine::DateTime created = token.createdAt.OriginalUtcValue();
        return !Engine::MendIfAhead(created) && !token.IsExpired();
    }

    const char* _key;
    std::optional<Token> _token;
    SingleFlight<Token> _request;
};

}  // namespace ZazaVediv::Framework
