#include "Engine/Platform/Desktop.h"

#include <SDL.h>

#include <algorithm>
#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Files.h"

namespace Engine {

// Starts the desktop's own "open" program with the address as its one argument; no shell reads it.
static bool OpenWithDesktop(const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }

std::function<bool(const std::string&)> Desktop::opener = OpenWithDesktop;

bool Desktop::OpenAddress(const std::string& address) {
    constexpr const char* kKinds[] = {"https://", "http://", "mailto:"};
    const std::string lower = Text::Lower(address);
    if (std::ranges::none_of(kKinds, [&](const char* kind) { return lower.starts_with(kind); })) {
        Log::Warning("The address \"{0}\" is not opened: it is neither a web page nor a letter.", address);
        return false;
    }
    return opener(address);
}

bool Desktop::OpenSecretAddress(const std::string& address, const std::string& page) {
    const std::string quoted = Text::Replace(Text::Replace(address, "&", "&amp;"), "\"", "&quot;");
    return ReplaceFile(page, R"(<!DOCTYPE html><meta charset="utf-8"><meta http-equiv="refresh" content="0;url=)" +
                                 quoted + "\">\n") &&
           OpenFile(page);
}

bool Desktop::OpenFile(const std::string& path) { return opener(std::filesystem::absolute(path).string()); }

void Desktop::ShowError(const std::string& text) {
    Log::Error("{0}", text);
    // Nobody would close the box of a program that runs without a display.
    const char* driver = SDL_getenv("SDL_VIDEODRIVER");
    if (driver && std::string_view(driver) == "dummy") return;
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Plonko", text.c_str(), nullptr);
}

}  // namespace Engine
