#pragma once

#include <functional>

namespace Engine {

// A parallel loop: calls work(0) to work(count - 1) on several threads and returns when all are done. The calls must
// not throw, nor touch each other's data, nor depend on their order.
void SideBySide(int count, const std::function<void(int)>& work);

}  // namespace Engine
