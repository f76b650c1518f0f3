#pragma once

#include "Framework/Core/Context.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/IAnalyticsAdapter.h"

namespace ZazaVediv::Framework {

// What the adapters have in common: their service, their readiness, and how they read the section "AnalyticsService".
class AbstractAnalyticsAdapter : public IAnalyticsAdapter {
  public:
    void SetService(IAnalyticsService* service) override { _service = service; }
    IAnalyticsService* GetService() const { return _service; }
    bool IsReady() const override { return _isReady; }

    // The currency in which an amount is meant.
    static std::string GetIsoCurrencyCode(const EventData& parameters);

  protected:
    static constexpr const char* kContext = "AnalyticsService";
    enum class Config { Optional, Required };

    // False, with the reason in the log, when the section itself is missing.
    bool HasContext() const;
    // The target keeps its value when the key has none. False, with the reason in the log, when the value is of another
    // type, or missing though required.
    template <class T>
    bool SetConfigFromContext(T& target, const char* key, Config option = Config::Optional) const {
        const AnyValue& value = Context::GetInstance().GetData(kContext, key);
        if (const T* found = value.As<T>()) target = *found;
        else if (!value.IsNull()) return ReportWrongType(key, typeid(T));
        else if (option == Config::Required) return ReportMissing(key);
        return true;
    }

    const Logger& Log() const { return Logger::Factory::Create(typeid(*this)); }

    bool _isReady = false;

  private:
    bool ReportWrongType(const char* key, const std::type_info& type) const;
    bool ReportMissing(const char* key) const;

    IAnalyticsService* _service = nullptr;
};

}  // namespace ZazaVediv::Framework
