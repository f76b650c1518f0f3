#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Framework/Core/AbstractService.h"

namespace ZazaVediv::Framework {

enum class FirebaseServiceStatus { IsConnecting, IsReady, IsFailed };

// Starts the kit of one of the vendors, once for all who use it. It is ready some frames later, or never.
class IFirebaseService : public IService {
  public:
    Engine::Event<> OnInitializationSucceed;
    // With the name of what is missing.
    Engine::Event<const std::string&> OnInitializationError;
    virtual FirebaseServiceStatus GetStatus() const = 0;
};

class FirebaseService : public AbstractService, public IFirebaseService {
  public:
    void Start() override;
    FirebaseServiceStatus GetStatus() const override { return _status; }

  private:
    void OnChecked(const std::string& dependencyStatus);

    FirebaseServiceStatus _status = FirebaseServiceStatus::IsConnecting;
};

}  // namespace ZazaVediv::Framework
