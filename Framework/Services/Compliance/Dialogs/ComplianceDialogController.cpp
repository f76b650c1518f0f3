/*
 * Keeps one current dialog and a queue of requests on a canvas that outlives scene changes.
 * ShowDialog replaces the current dialog, HideDialog closes it and normally calls Dequeue, and
 * Dequeue shows the next request or raises OnQueueCompleted. The loading screen is separate from
 * the current dialog and stops the queue while it is active. ShowIfNeeded has to follow each
 * change to either of them, since it switches the whole canvas.
 */
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

#include <limits>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Tween.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Compliance/Dialogs/CanvasAwareDialog.h"
#include "Framework/Services/Compliance/Dialogs/DialogScripts.h"
#include "Framework/Services/Compliance/Dialogs/KeyboardFocus.h"

namespace ZazaVediv::Framework {

// Above everything, unless the configuration has another place for them.
static int SortingOrder() {
    using namespace ComplianceServiceConsts;
    // Only a value that reads as int16_t counts. Anything else that is set gets logged and, like a
    // missing value, gives 32767.
    const AnyValue& own = Framework::Context::GetInstance().GetData(Section::Name, Section::KeyUiCanvasSortingOrder);
    if (const auto* order = own.As<int16_t>()) return *order;
    if (!own.IsNull()) {
        Logger::Of<ComplianceDialogController>().Error(
            "Context data to override Sorting Order is not in data type short.");
    }
    return std::numeric_limits<int16_t>::max();
}

// In place of fading in, so that the game behind it doesn't flash up between two dialogs.
static void ShowAtOnce(Engine::SceneObject& dialog) {
    Engine::Tween::CancelAll(dialog);
    dialog.alpha = 1;
}

ComplianceDialogController& ComplianceDialogController::Create() {
    RegisterDialogScripts();
    Engine::SceneObject& canvas = Engine::SceneObject::Create("Privacy");
    Engine::Scene::Survive(canvas);
    canvas.sortingOrder = SortingOrder();
    canvas.AddComponent<Engine::Canvas>();
    canvas.AddComponent<KeyboardFocus>();
    auto& controller = canvas.AddComponent<ComplianceDialogController>();
    canvas.SetActive(false);
    return controller;
}

// Most players never see most of them, so each is built when it is first needed.
CanvasAwareDialog& ComplianceDialogController::GetDialog(DialogType type) {
    Engine::Ref<CanvasAwareDialog>& dialog = _dialogs[type];
    if (dialog) return *dialog;
    // The scene file is found by the enumerator's name, so renaming a DialogType means renaming
    // its file too.
    dialog = Engine::SceneTemplate::Load("Screens/Privacy/" + Engine::EnumName(type))
                 .Instantiate(&Object())
                 .Get<CanvasAwareDialog>();
    return *dialog;
}

void ComplianceDialogController::ShowDialog(DialogRequest request) {
    if (request.type == _current.type) return;
    // A dialog closed in frame 120 and followed by another in frame 120 counts as a direct change,
    // without fading; one shown in frame 121 fades in as usual.
    const bool followsAnother = _current.type != DialogType::None || _hidden == Engine::Time::Frame();
    if (_current.type != DialogType::None) GetDialog(_current.type).Object().SetActive(false);
    _current = std::move(request);
    ++_shownCount;
    const DialogRequest shown = _current;  // whoever hears of it may show another one
    try {
        // Returning here skips OnShow and onShown for a dialog that the player doesn't get to see.
        if (!GetDialog(shown.type).RequestShow(shown.options)) return;  // which has led the player elsewhere
        // This has to come after RequestShow, which starts the animation that is cancelled here.
        if (followsAnother) ShowAtOnce(GetDialog(shown.type).Object());
    } catch (...) {
        // The previous dialog is already inactive, so nothing is current now, and the canvas goes
        // too unless loading is active.
        _current = {};
        ShowIfNeeded();
        throw;
    }
    ShowIfNeeded();
    OnShow.Raise(shown.type);
    shown.onShown();
}

void ComplianceDialogController::HideDialog(bool closeAction, bool skipDequeue) {
    if (_current.type == DialogType::None) return;
    GetDialog(_current.type).Object().SetActive(false);
    _hidden = Engine::Time::Frame();
    // Listeners still find the closing dialog in _current, which is cleared only afterwards.
    OnHide.Raise(_current.type, closeAction);
    _current = {};
    ShowIfNeeded();
    if (!skipDequeue) Dequeue();
}

void ComplianceDialogController::ShowLoading() {
    if (!_loading) _loading = Engine::SceneTemplate::Load("Screens/Privacy/Loading").Instantiate(&Object());
    _loading->SetActive(true);
    ShowIfNeeded();
}

void ComplianceDialogController::HideLoading() {
    // Loading must be inactive before Dequeue, which otherwise returns without doing anything.
    if (_loading) _loading->SetActive(false);
    ShowIfNeeded();
    Dequeue();
}

void ComplianceDialogController::Dequeue() {
    if (_loading && _loading->IsActiveSelf()) return;
    if (_queue.empty()) return OnQueueCompleted.Raise();
    DialogRequest next = std::move(_queue.front());
    _queue.pop_front();
    // A request with a callback isn't shown from here; the callback gets the controller and acts
    // itself. With type None, the end of the queue is announced right after it.
    if (!next.callback) return ShowDialog(std::move(next));
    next.callback(*this);
    if (next.type == DialogType::None) OnQueueCompleted.Raise();
}

void ComplianceDialogController::ShowIfNeeded() {
    Object().SetActive(_current.type != DialogType::None || (_loading && _loading->IsActiveSelf()));
}

}  // namespace ZazaVediv::Framework
