#include "Framework/Services/ABTest/ABTestRecords.h"

namespace ZazaVediv::Framework {

Engine::OrderedMap<std::string> ABTestInstanceData::VariantDataAsDict() const {
    Engine::OrderedMap<std::string> texts;
    for (const auto& [name, value] : Engine::FromJson<Engine::OrderedMap<Engine::JsonText>>(variantData.text)) {
        const bool isNested = value.text.starts_with('{') || value.text.starts_with('[');
        texts.emplace_back(name, isNested ? value.text : Engine::FromJson<std::string>(value.text));
    }
    return texts;
}

}  // namespace ZazaVediv::Framework
