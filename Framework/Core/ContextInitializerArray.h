#pragma once

#include <memory>
#include <vector>

#include "Framework/Core/IContextInitializer.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

// Several initializers in one, run in turn. One that fails is logged and keeps none of the others from running.
class ContextInitializerArray : public IContextInitializer, Logs<ContextInitializerArray> {
  public:
    explicit ContextInitializerArray(std::vector<std::shared_ptr<IContextInitializer>> contextInitializers = {});

    // An initializer that is already there is not added again.
    void Add(const std::shared_ptr<IContextInitializer>& contextInitializer);
    void Remove(const std::shared_ptr<IContextInitializer>& contextInitializer);
    void Initialize() override;

  private:
    std::vector<std::shared_ptr<IContextInitializer>> _list;
};

}  // namespace ZazaVediv::Framework
