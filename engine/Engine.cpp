#include "engine/Engine.h"

#include <malloc.h>

#include <chrono>

#include "engine/animation/Animated.h"
#include "engine/draw/Picture.h"
#include "engine/input/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Lifecycle.h"
#include "engine/physics/Physics.h"
#include "engine/scenes/Scenes.h"
#include "engine/services/Adverts.h"
#include "engine/services/Application.h"
#include "engine/services/RemoteValues.h"
#include "engine/services/ServiceSettings.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "engine/text/Font.h"
#include "engine/time/MainThread.h"
#include "engine/time/Scheduler.h"
#include "engine/time/Time.h"
#include "engine/time/Workers.h"
#include "engine/tween/Tweens.h"
#include "engine/web/Web.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

// The longest step in seconds: after the program was held up, nothing in the game leaps.
constexpr float longestFrame = 0.1f;

bool quitting = false;
int pauses = 0;  // that were begun and not ended: the window and an advert can each begin one

// Bytes from which on a block goes back to the system as soon as it is free. By itself, the C library would raise this
// to the size of whole songs, and keep the memory of many.
constexpr int largeBlock = 1 << 20;

void DrawAsItStands() {
    Canvas::UpdateAll();
    Picture::Draw();
}

}  // namespace

Engine::Engine(const EngineOptions& options) {
    quitting = false;
    pauses = 0;
    mallopt(M_MMAP_THRESHOLD, largeBlock);
    Time::Reset();
    Application::Open(options);
    Files::Open(options.dataFolder, options.title);  // before there is a window, since the game may run already
    Window::Open(options);
    Preferences::Open();
    Resources::Open(options.assetsFolder);
    Sound::Open(options.headless);
    Scenes::Open();
}

Engine::~Engine() {
    quitting = true;
    Scenes::Close();
    Tweens::Reset();
    Scheduler::Reset();
    Lifecycle::Reset();
    Web::Close();
    Adverts::Close();
    RemoteValues::Reset();
    ServiceSettings::Reset();
    MainThread::Reset();
    Font::Close();
    Pointer::Close();
    Resources::Close();
    Preferences::Close();
    Physics::Reset();
    Input::Reset();
    Picture::Reset();
    Sound::Close();
    Window::Close();
    Files::Close();
}

void Engine::Step(float seconds) {
    if (Adverts::HoldTheGame()) return StepAdvert(seconds);
    Time::Advance(seconds);
    Window::ReadEvents();
    Input::NextFrame();
    Sound::Advance(seconds);
    MainThread::RunPosted();
    Lifecycle::StartNew();
    Pointer::Deliver();
    Physics::RaiseTaps();
    Lifecycle::StartNew();  // a panel that was opened by a touch is ready before it is seen
    while (Time::TakeFixedStep()) {
        Lifecycle::FixedStep();
        Physics::FixedStep();
        Scheduler::Run(Scheduler::Moment::FixedStep);
    }
    Lifecycle::Frame();
    Scheduler::Run(Scheduler::Moment::Frame);
    Tweens::Step();
    Animated::Step();
    Lifecycle::LateFrame();
    Lifecycle::DestroyDue();  // before drawing: a list that was rebuilt would show its old rows, too
    Canvas::UpdateAll();
    Sound::Update();
    if (!Window::IsHeadless()) Picture::Draw();
    Scheduler::Run(Scheduler::Moment::EndOfFrame);
    Lifecycle::DestroyDue();
    Resources::EndFrame();
    if (Window::IsHeadless()) Workers::Finish();  // however fast the steps follow each other, all of them are the same
    Scenes::SwitchWhenDue();
}

void Engine::StepAdvert(float seconds) {
    Time::Halt(seconds);
    Window::ReadEvents();
    Input::NextFrame();
    Pointer::Deliver();
    Adverts::Step();
    Canvas::UpdateAll();
    if (!Window::IsHeadless()) Picture::Draw();
}

void Engine::Run(float seconds) {
    Scenes::SwitchWhenDue();  // the first picture already shows the first scene
    auto last = std::chrono::steady_clock::now();
    while (!quitting && Time::RealNow() < seconds) {
        if (Window::IsHeadless()) {
            Step();
            continue;
        }
        while (!Window::WaitForPlayer()) DrawAsItStands();
        const auto now = std::chrono::steady_clock::now();
        const float passed = std::chrono::duration<float>(now - std::exchange(last, now)).count();
        const float frame = std::min(passed, longestFrame);
        Time::Halt(passed - frame);
        Step(frame);
    }
}

void Engine::Pause(bool paused) {
    pauses = std::max(pauses + (paused ? 1 : -1), 0);
    if (pauses != (paused ? 1 : 0)) return;
    Lifecycle::Pause(paused);
    Sound::Pause(paused);
    if (paused) Preferences::Save();
}

void Engine::Quit() { quitting = true; }
bool Engine::IsQuitting() { return quitting; }

}  // namespace engine
