#include "Engine/Graphics/Screen.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <memory>
#include <utility>
#include <vector>

#include "Engine/Core/Error.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/CardTarget.h"
#include "Engine/Graphics/MemoryTarget.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Scene/Scene.h"

namespace Engine {
namespace {

struct ScreenState {
    SDL_Window* window = nullptr;
    SDL_Renderer* card = nullptr;  // nullptr: this machine draws by itself
    // Some desktops take what it has drawn only by way of a card, be it an imitated one.
    SDL_Renderer* messenger = nullptr;
    SDL_Texture* message = nullptr;
    std::unique_ptr<Target> target;
    bool isStale = false;  // the window shows something else than was drawn last
    float roomBelow = 0;
};
ScreenState state;

// Without a desktop the library would draw where nobody sees it. Who names a driver in SDL_VIDEODRIVER gets that one.
constexpr const char* kDesktops = "x11,wayland";

Vec2 PixelSize() {
    if (!state.target) return Screen::kReference;
    return {static_cast<float>(state.target->Width()), static_cast<float>(state.target->Height())};
}

// In steps of the mouse, each of which is several pixels where the desktop enlarges everything.
Vec2 WindowSize() {
    if (!state.target || !state.window) return PixelSize();
    int width = 0, height = 0;
    SDL_GetWindowSize(state.window, &width, &height);
    return {static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1))};
}

// All that the window shows, in layout units: the game, and the room below it.
Vec2 WholeSize() {
    const Vec2 window = WindowSize();
    const float aspect = window.x / window.y, least = Screen::kReference.y + state.roomBelow;
    if (aspect * least >= Screen::kReference.x) return {least * aspect, least};
    return {Screen::kReference.x, Screen::kReference.x / aspect};
}

Camera View() { return {{0, -state.roomBelow / 2 * Screen::kLayoutUnit}, WholeSize().y / 2 * Screen::kLayoutUnit}; }

// Some machines have no graphics card, only a driver that imitates one. Our own drawing is faster than that.
bool IsRealCard() {
    auto* const getString = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
    constexpr unsigned kRendererName = 0x1F01;
    const char* name = getString ? getString(kRendererName) : nullptr;
    if (!name) return false;
    const std::string_view text = name;
    return text.find("llvmpipe") == text.npos && text.find("softpipe") == text.npos &&
           text.find("Software") == text.npos;
}

SDL_Renderer* FindCard(SDL_Window* window) {
    // Asking the driver is slow and takes much memory, so ask only when there is a device at all.
    if (!std::filesystem::exists("/dev/dri") && !std::filesystem::exists("/dev/nvidiactl")) return nullptr;
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
    SDL_Renderer* card = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
    if (!card || IsRealCard()) return card;
    SDL_DestroyRenderer(card);
    return nullptr;
}

void Copy(const MemoryTarget& target, const PixelRect& area, SDL_Surface& to) {
    auto* row = static_cast<uint8_t*>(to.pixels) + ptrdiff_t{area.top} * to.pitch;
    const uint32_t format = to.format->format;
    if (format != SDL_PIXELFORMAT_ARGB8888 && format != SDL_PIXELFORMAT_XRGB8888) {
        SDL_ConvertPixels(area.Width(), area.Height(), SDL_PIXELFORMAT_ARGB8888, target.Row(area.top),
                          target.Width() * 4, format, row, to.pitch);
        return;
    }
    for (int y = area.top; y < area.bottom; ++y, row += to.pitch) std::memcpy(row, target.Row(y), size_t(to.w) * 4);
}

// Gives the window the rows that have changed.
void Show(const MemoryTarget& target, std::vector<PixelRect> changed) {
    SDL_Surface* surface = state.messenger ? nullptr : SDL_GetWindowSurface(state.window);
    const bool isReady = state.messenger || (surface && surface->w == target.Width() && surface->h == target.Height());
    if (!isReady) state.isStale = true;  // it is being resized
    if (!isReady || (changed.empty() && !state.isStale)) return;
    if (std::exchange(state.isStale, false)) changed = {target.Area()};
    std::vector<SDL_Rect> areas;
    for (const PixelRect& area : changed) {
        areas.push_back({0, area.top, area.Width(), area.Height()});
        if (surface) Copy(target, area, *surface);
        else SDL_UpdateTexture(state.message, &areas.back(), target.Row(area.top), target.Width() * 4);
    }
    if (surface) {
        SDL_UpdateWindowSurfaceRects(state.window, areas.data(), static_cast<int>(areas.size()));
    } else {
        SDL_RenderCopy(state.messenger, state.message, nullptr, nullptr);
        SDL_RenderPresent(state.messenger);
    }
}

}  // namespace

Event<> Screen::OnResize;

void Screen::OpenWindow(const std::string& title, const std::string& icon) {
    Close();
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
    SDL_SetHint(SDL_HINT_VIDEODRIVER, kDesktops);
    // The desktop is the player's: it may darken, lock and show its effects as always.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw InvalidOperation(std::string("no display: ") + SDL_GetError());
    SDL_Rect desktop{0, 0, 1080, 1920};
    SDL_GetDisplayUsableBounds(0, &desktop);
    // Some room stays for the window's title bar.
    const int height = std::min(1920, desktop.h * 15 / 16);
    state.window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, height * 9 / 16,
                                    height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!state.window) throw InvalidOperation(std::string("no window: ") + SDL_GetError());
    SDL_SetWindowMinimumSize(state.window, 180, 320);
    if (SDL_Surface* picture = icon.empty() ? nullptr : IMG_Load(icon.c_str())) {
        SDL_SetWindowIcon(state.window, picture);
        SDL_FreeSurface(picture);
    }
    state.card = FindCard(state.window);
    const bool isWayland = SDL_GetCurrentVideoDriver() == std::string_view("wayland");
    // SDL would send one itself, but with too few pixels for a desktop that enlarges everything.
    if (!state.card && isWayland) state.messenger = SDL_CreateRenderer(state.window, -1, SDL_RENDERER_ACCELERATED);
    if (!state.card && !isWayland) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    if (!state.card && !state.messenger && !SDL_GetWindowSurface(state.window)) {
        throw InvalidOperation(std::string("the window shows no picture: ") + SDL_GetError());
    }
    BeginFrame();
}

void Screen::OpenHidden(int width, int height) {
    Close();
    state.target = std::make_unique<MemoryTarget>(width, height);
    OnResize.Raise();
}

void Screen::Close() {
    Picture::ForgetAll();
    state.target.reset();
    if (!state.window) return;
    for (SDL_Renderer** each : {&state.card, &state.messenger}) {
        if (*each) SDL_DestroyRenderer(std::exchange(*each, nullptr));
    }
    state.message = nullptr;  // which went with its messenger
    SDL_DestroyWindow(state.window);
    state.window = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Screen::IsOpen() { return state.target != nullptr; }
SDL_Window* Screen::Window() { return state.window; }

Vec2 Screen::Size() { return WholeSize() - Vec2(0, state.roomBelow); }

void Screen::LeaveRoomBelow(float height) {
    if (std::exchange(state.roomBelow, height) != height) OnResize.Raise();
}
float Screen::RoomBelow() { return state.roomBelow; }

Vec2 Screen::FromWindow(Vec2 place) {
    const Vec2 window = WindowSize(), size = WholeSize();
    return {place.x * size.x / window.x, (window.y - place.y) * size.y / window.y - state.roomBelow};
}

Vec2 Screen::ToWindow(Vec2 place) {
    const Vec2 window = WindowSize(), size = WholeSize();
    return {place.x * window.x / size.x, window.y - (place.y + state.roomBelow) * window.y / size.y};
}

Vec2 Screen::ToWorld(Vec2 place) { return (place - Size() / 2) * kLayoutUnit; }
Vec2 Screen::FromWorld(Vec2 world) { return world / kLayoutUnit + Size() / 2; }

void Screen::BeginFrame() {
    if (!state.window) return;
    int width = 0, height = 0;
    SDL_GetWindowSizeInPixels(state.window, &width, &height);
    if (width <= 0 || height <= 0) return;
    if (state.target && state.target->Width() == width && state.target->Height() == height) return;
    if (state.card) state.target = std::make_unique<CardTarget>(state.card, width, height);
    else state.target = std::make_unique<MemoryTarget>(width, height);
    if (state.messenger) {
        if (state.message) SDL_DestroyTexture(state.message);
        state.message =
            SDL_CreateTexture(state.messenger, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
        SDL_SetTextureBlendMode(state.message, SDL_BLENDMODE_NONE);
    }
    OnResize.Raise();
}

void Screen::DrawFrame() {
    if (!state.target) return;
    Picture::BeginFrame(size_t(state.target->Width()) * state.target->Height() * 4);
    state.target->Clear({0, 0, 0, 1});
    View().Draw(Scene::Root(), *state.target, Sharpness::WhenSettled);
    if (state.card) return SDL_RenderPresent(state.card);
    auto& memory = static_cast<MemoryTarget&>(*state.target);
    std::vector<PixelRect> changed = memory.Finish();
    if (state.window) Show(memory, std::move(changed));
}

void Screen::ShowAgain() { state.isStale = true; }

Pixels Screen::Capture() {
    const Vec2 size = PixelSize();
    return View().Render(Scene::Root(), RoundTo<int>(size.x), RoundTo<int>(size.y), {0, 0, 0, 1});
}

void Screen::Shot(const std::string& file) {
    const std::vector<uint8_t> png = Capture().EncodePng();
    if (!ReplaceFile(file, {reinterpret_cast<const char*>(png.data()), png.size()}, Flush::No)) {
        throw InvalidOperation("the picture \"" + file + "\" cannot be written");
    }
}

}  // namespace Engine
