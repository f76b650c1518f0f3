/*
 * Writes and reads interface values by path in the context registered as "ui", which is looked up
 * anew on every call.
 */
#include "Game/DataBinding/UiContext.h"

#include "Engine/Core/Error.h"
#include "Game/DataBinding/ContextManager.h"

namespace ZazaVediv::Plonko {

using DataBinding::Core::Context;
using DataBinding::Core::ContextManager;

Context& UiContext() { return Engine::Need(ContextManager::Inst()["ui"], "the binding context \"ui\""); }

void WriteUi(std::initializer_list<UiValue> values, std::string_view prefix) {
    Context& context = UiContext();
    std::string path;
    for (const UiValue& row : values) {
        path.assign(prefix).append(row.path);
        // Listeners run inside this call, so one that hears the first row still finds the old
        // values of later rows.
        context.SetValue(path, row.value);
    }
}

std::string ReadUi(std::string_view path) { return DataBinding::ToText(UiContext().GetValue(path)); }

}  // namespace ZazaVediv::Plonko
