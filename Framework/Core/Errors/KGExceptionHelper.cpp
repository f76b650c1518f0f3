/*
 * Builds the messages for the CreateException templates, one overload for each kind of origin: a
 * throwing class, a given message or a causing exception. The first looks up the code's text and
 * hands over to the second.
 */
#include "Framework/Core/Errors/KGExceptionHelper.h"

#include "Engine/Core/Text.h"
#include "Framework/Core/Errors/KGErrorRepository.h"

namespace ZazaVediv::Framework {

using namespace Engine;

std::string KGExceptionHelper::CreateErrorMessage(int errorCode, const std::type_info& source, Arguments args) {
    // Looked up without arguments, so that the placeholders are still there to be filled by the
    // other overload.
    const std::string text = KGErrorRepository::GetErrorMessage(errorCode);
    if (text.empty()) return CreateErrorMessage(errorCode, std::string_view{}, {});
    return CreateErrorMessage(errorCode, text + " [source:" + Text::TypeName(source.name()) + "]", args);
}

std::string KGExceptionHelper::CreateErrorMessage(int errorCode, std::string_view message, Arguments args) {
    // A missing message still shows its arguments, as in "[message_not_defined] [args:a, b]".
    // Without arguments the message is taken as it is.
    const std::string text = message.empty() ? "[message_not_defined]" + ArrayToString(args)
                             : args.empty()  ? std::string(message)
                                             : Text::Fill(message, args);
    return "[" + std::to_string(errorCode) + "] " + text;
}

std::string KGExceptionHelper::CreateErrorMessage(int errorCode, const std::exception_ptr& root, Arguments args) {
    return "[" + std::to_string(errorCode) + "] " + ArrayToString(args) + ", " +
           KGError{.rootException = root}.RootText().value_or("");
}

std::string KGExceptionHelper::ArrayToString(Arguments args) {
    if (args.empty()) return {};
    std::vector<std::string> texts;
    for (const Text::Argument& arg : args) texts.push_back(arg.ToText());
    return " [args:" + Text::Join(texts, ", ") + "]";
}

}  // namespace ZazaVediv::Framework
