#pragma once

#include <cstdint>
#include <utility>

namespace Engine {

// Anything that others may outlive: a scene object, a component, a service. A Ref to it reads as absent once it is
// gone. Everything here belongs to the main thread.
class Trackable {
  public:
    Trackable() = default;
    Trackable(const Trackable&) : Trackable() {}
    Trackable& operator=(const Trackable&) { return *this; }

    // Tells whether this object still counts as existing; scene objects end before their memory goes.
    bool IsAlive() const { return !_life || _life->alive; }

  protected:
    virtual ~Trackable() {
        EndLife();
        if (_life) Drop(_life);
    }

    // From here on every Ref to this object reads as absent.
    void EndLife() {
        if (!_life) _life = new Life;
        _life->alive = false;
    }

  private:
    friend class Watch;

    struct Life {
        uint32_t holders = 1;
        bool alive = true;
    };
    static void Drop(Life* life) {
        if (--life->holders == 0) delete life;
    }

    mutable Life* _life = nullptr;
};

// Knows whether one Trackable still lives, without knowing its type.
class Watch {
  public:
    Watch() = default;
    explicit Watch(const Trackable* target) {
        if (!target) return;
        if (!target->_life) target->_life = new Trackable::Life;
        _life = target->_life;
        ++_life->holders;
    }
    Watch(const Watch& other) : _life(other._life) {
        if (_life) ++_life->holders;
    }
    Watch(Watch&& other) noexcept : _life(std::exchange(other._life, nullptr)) {}
    Watch& operator=(Watch other) noexcept {
        std::swap(_life, other._life);
        return *this;
    }
    ~Watch() {
        if (_life) Trackable::Drop(_life);
    }

    bool IsAlive() const { return _life && _life->alive; }
    bool WatchesNothing() const { return !_life; }

  private:
    Trackable::Life* _life = nullptr;
};

}  // namespace Engine
