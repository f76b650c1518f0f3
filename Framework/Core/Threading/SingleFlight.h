#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "Engine/Core/Application.h"
#include "Engine/Core/Callback.h"

namespace ZazaVediv::Framework {

// Merges simultaneous requests for the same thing: whoever asks while a request is on its way shares its answer.
// Answers are not cached; the next one to ask starts a new request.
template <class T>
class SingleFlight {
  public:
    using OnSuccess = Engine::Callback<void(const T&)>;
    using OnFail = Engine::Callback<void()>;
    // To be called once, with what was fetched or with nothing.
    using Done = std::function<void(const std::optional<T>&)>;

    // Exactly one of the two is called, once: for the first who asks within the call of Done, for others a frame later.
    void Join(OnSuccess onSuccess, OnFail onFail, const std::function<void(Done)>& fetch) {
        _askers->push_back({std::move(onSuccess), std::move(onFail)});
        if (_askers->size() > 1) return;
        fetch([askers = _askers](const std::optional<T>& answer) {
            std::vector<Asker> answered = std::exchange(*askers, {});
            for (size_t i = 1; i < answered.size(); ++i) {
                Engine::NextFrame([asker = std::move(answered[i]), answer] { asker.Answer(answer); });
            }
            answered[0].Answer(answer);
        });
    }

  private:
    struct Asker {
        OnSuccess onSuccess;
        OnFail onFail;

        void Answer(const std::optional<T>& answer) const {
            if (answer && onSuccess) onSuccess(*answer);
            if (!answer && onFail) onFail();
        }
    };
    // Shared with the answer on its way.
    std::shared_ptr<std::vector<Asker>> _askers = std::make_shared<std::vector<Asker>>();
};

}  // namespace ZazaVediv::Framework
