#pragma once

namespace ZazaVediv::Framework {

// The interface of every service. A service's own interface extends this one, and the service is found by it.
class IService {
  public:
    virtual ~IService() = default;
    // Called as soon as the service's dependencies are there.
    virtual void Awake() {}
    // Called right after Awake. When this returns, others can find the service.
    virtual void Start() {}
    // Services live as long as the program, which ends without this.
    virtual void Destroy() {}
};

enum class ServiceStatus { NotStarted, Awaking, Awake, Starting, Started, Destroying, Destroyed };

}  // namespace ZazaVediv::Framework
