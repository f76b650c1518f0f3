#pragma once

#include <deque>
#include <mutex>
#include <vector>

#include "Engine/Core/Error.h"

namespace ZazaVediv::Framework {

// A first-in first-out queue for sharing between threads. Each operation is whole in itself; two in a row are not.
template <class T>
class ConcurrentQueue {
  public:
    explicit ConcurrentQueue(const std::vector<T>& initValues = {}) : _queue(initValues.begin(), initValues.end()) {}

    int Count() const {
        const std::lock_guard lock(_syncLock);
        return static_cast<int>(_queue.size());
    }
    void Enqueue(T item) {
        const std::lock_guard lock(_syncLock);
        _queue.push_back(std::move(item));
    }
    // The oldest item; throws when there is none.
    T Peek() const {
        const std::lock_guard lock(_syncLock);
        CheckNotEmpty();
        return _queue.front();
    }
    T Dequeue() {
        const std::lock_guard lock(_syncLock);
        CheckNotEmpty();
        T item = std::move(_queue.front());
        _queue.pop_front();
        return item;
    }
    void Clear() {
        const std::lock_guard lock(_syncLock);
        _queue.clear();
    }
    // Oldest first.
    std::vector<T> ToArray() const {
        const std::lock_guard lock(_syncLock);
        return {_queue.begin(), _queue.end()};
    }

  private:
    void CheckNotEmpty() const {
        if (_queue.empty()) throw Engine::InvalidOperation("the queue is empty");
    }

    mutable std::mutex _syncLock;
    std::deque<T> _queue;
};

}  // namespace ZazaVediv::Framework
