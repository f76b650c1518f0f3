#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "Engine/Core/Error.h"
#include "Engine/Core/Trackable.h"

namespace Engine {

// Who stands behind a handler. Once the owner is gone the handler is never called again.
class Owner {
  public:
    // Nobody in particular: the handler stays until its Connection is dropped.
    Owner(std::nullptr_t) {}
    Owner(const Trackable* owner) : _watch(owner) {}
    Owner(const Trackable& owner) : _watch(&owner) {}

    bool IsGone() const { return !_watch.WatchesNothing() && !_watch.IsAlive(); }

  private:
    Watch _watch;
};

// A place in the list of an event. Dropping it leaves the event; Keep() stays for as long as event and owner live.
class [[nodiscard]] Connection {
  public:
    Connection() = default;
    Connection(Connection&&) noexcept = default;
    Connection& operator=(Connection&& other) noexcept {
        if (this != &other) {
            Leave();
            _leave = std::exchange(other._leave, nullptr);
            _list = std::move(other._list);
            _handler = std::move(other._handler);
        }
        return *this;
    }
    ~Connection() { Leave(); }

    void Leave() {
        auto list = _list.lock();
        auto handler = _handler.lock();
        _list.reset();
        _handler.reset();
        if (list && handler) _leave(list.get(), handler.get());
    }
    void Keep() {
        _list.reset();
        _handler.reset();
    }
    bool IsConnected() const { return !_handler.expired(); }

  private:
    template <class... Args>
    friend class Event;
    using LeaveFunction = void (*)(void* list, const void* handler);

    Connection(std::weak_ptr<void> list, std::weak_ptr<void> handler, LeaveFunction leave)
        : _list(std::move(list)), _handler(std::move(handler)), _leave(leave) {}

    std::weak_ptr<void> _list;
    std::weak_ptr<void> _handler;
    LeaveFunction _leave = nullptr;
};

// A list of handlers, called in the order in which they subscribed. Raising walks the list as it was at that moment: a
// handler that leaves meanwhile is still called, one that joins is not. An exception ends the raise and reaches the
// raiser. Handlers, the event and its owner may all die inside the call.
template <class... Args>
class Event {
  public:
    using Handler = std::function<void(Args...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    Connection Subscribe(Owner owner, Handler handler) {
        if (!handler) throw InvalidArgument("an event needs a handler");
        if (!_list) _list = std::make_shared<List>();
        auto entry = std::make_shared<Entry>(Entry{std::move(owner), std::move(handler)});
        _list->Change().push_back(entry);
        return Connection(_list, entry, [](void* list, const void* gone) {
            auto& entries = static_cast<List*>(list)->Change();
            std::erase_if(entries, [&](const auto& each) { return each.get() == gone; });
        });
    }

    void Raise(Args... args) const {
        if (!_list) return;
        const auto snapshot = _list->entries;
        for (const auto& entry : *snapshot) {
            if (!entry->owner.IsGone()) entry->handler(args...);
        }
    }

    bool HasListeners() const {
        return _list && std::ranges::any_of(*_list->entries, [](const auto& entry) { return !entry->owner.IsGone(); });
    }

    // Forgets every handler, kept ones included.
    void Clear() { _list.reset(); }

  private:
    struct Entry {
        Owner owner;
        Handler handler;
    };
    using Entries = std::vector<std::shared_ptr<Entry>>;
    struct List {
        std::shared_ptr<Entries> entries = std::make_shared<Entries>();

        // The entries for changing: a raise that is under way keeps the list it began with.
        Entries& Change() {
            if (entries.use_count() > 1) entries = std::make_shared<Entries>(*entries);
            std::erase_if(*entries, [](const auto& entry) { return entry->owner.IsGone(); });
            return *entries;
        }
    };

    std::shared_ptr<List> _list;
};

}  // namespace Engine
