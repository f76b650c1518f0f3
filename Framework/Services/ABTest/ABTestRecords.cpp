/*
 * Turns the variant's JSON object into name and text pairs in their order; callers check
 * HasVariantData first, as it is not repeated here.
 */
#include "Framework/Services/ABTest/ABTestRecords.h"

#include "Framework/Core/TextForm.h"

namespace ZazaVediv::Framework {

Engine::OrderedMap<std::string> ABTestInstanceData::VariantDataAsDict() const {
    Engine::OrderedMap<std::string> texts;
    for (const auto& [name, value] : Engine::FromJson<Engine::OrderedMap<Engine::JsonText>>(variantData.text)) {
        texts.emplace_back(name, TextForm(value));
    }
    return texts;
}

}  // namespace ZazaVediv::Framework
