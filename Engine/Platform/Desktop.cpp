#include "Engine/Platform/Desktop.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "Engine/Core/Application.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Screen.h"

namespace Engine {
namespace {

// The "open" program may run as long as the browser. If it fails after so many frames, the page had been opened.
constexpr int kFramesToFail = 15 * 60;

void WatchOpening(pid_t program, const std::string& address, int frames = 0) {
    NextFrame([=] {
        int status = 0;
        if (waitpid(program, &status, WNOHANG) == 0) return WatchOpening(program, address, frames + 1);
        if (status != 0 && frames < kFramesToFail) Desktop::OnNotOpened.Raise(address);
    });
}

// Starts the desktop's own "open" program with the address as its one argument; no shell reads it. It outlives the game
// and its terminal.
bool OpenWithDesktop(const std::string& address) {
    std::string program = "xdg-open", argument = address;
    char* const arguments[] = {program.data(), argument.data(), nullptr};
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);
    pid_t started = 0;
    const bool isStarted = posix_spawnp(&started, arguments[0], nullptr, &attributes, arguments, environ) == 0;
    posix_spawnattr_destroy(&attributes);
    if (isStarted) WatchOpening(started, address);
    return isStarted;
}

bool Open(const std::string& address) {
    if (Desktop::opener(address)) return true;
    NextFrame([address] { Desktop::OnNotOpened.Raise(address); });
    return false;
}

}  // namespace

Event<const std::string&> Desktop::OnNotOpened;
std::function<bool(const std::string&)> Desktop::opener = OpenWithDesktop;

bool Desktop::OpenAddress(const std::string& address) {
    constexpr const char* kKinds[] = {"https://", "http://", "mailto:"};
    const std::string lower = Text::Lower(address);
    if (std::ranges::none_of(kKinds, [&](const char* kind) { return lower.starts_with(kind); })) {
        Log::Warning("The address \"{0}\" is not opened: it is neither a web page nor a letter.", address);
        return false;
    }
    return Open(address);
}

bool Desktop::OpenSecretAddress(const std::string& address, const std::string& page) {
    const std::string quoted = Text::Replace(Text::Replace(address, "&", "&amp;"), "\"", "&quot;");
    return ReplaceFile(page, R"(<!DOCTYPE html><meta charset="utf-8"><meta http-equiv="refresh" content="0;url=)" +
                                 quoted + "\">\n") &&
           OpenFile(page);
}

bool Desktop::OpenFile(const std::string& path) { return Open(std::filesystem::absolute(path).string()); }

void Desktop::ShowWindow() {
    SDL_Window* window = Screen::Window();
    if (!window) return;
    if (SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(window);
    SDL_RaiseWindow(window);
}

void Desktop::ShowError(const std::string& text) {
    Log::Error("{0}", text);
    // Nobody would close the box of a program that runs without a display.
    const char* driver = SDL_getenv("SDL_VIDEODRIVER");
    if (driver && std::string_view(driver) == "dummy") return;
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Plonko", text.c_str(), nullptr);
}

}  // namespace Engine
