#pragma once

#include <functional>

namespace Engine {

// Does the work for every number from 0 up to the count, on several cores at once, and returns when all is done. Nobody
// else notices: the work for one number must neither throw nor touch what that for another one does, and what comes out
// must not depend on which is done first.
void SideBySide(int count, const std::function<void(int)>& work);

}  // namespace Engine
