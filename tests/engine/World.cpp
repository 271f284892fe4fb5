#include "tests/engine/World.h"

#include <unistd.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "engine/base/Log.h"
#include "engine/scenes/Scenes.h"

using namespace engine;
namespace fs = std::filesystem;

World::World(const Files& files, Assets assets)
    : folder_(fs::temp_directory_path() / ("engine-test-" + std::to_string(::getpid()))) {
    fs::remove_all(folder_);
    fs::create_directories(folder_ / "assets/scenes");
    for (const auto& [path, text] : files) Write(path, text);  // before there are links that lead out
    if (assets == Assets::OfTheGameButScenes) {
        for (const auto& entry : fs::directory_iterator(fs::absolute("assets"))) {
            const fs::path link = folder_ / "assets" / entry.path().filename();
            if (!fs::exists(link)) fs::create_symlink(entry.path(), link);
        }
    }
    Log::Listen([this](LogLevel level, std::string_view line) {
        if (level != LogLevel::Info) problems.emplace_back(line);
    });
    setenv("PULSE_SERVER", "/dev/null", true);  // whatever is connected to this machine
    setenv("ALSOFT_DRIVERS", "alsa", true);
    for (const char* name : {"LANG", "LANGUAGE"}) setenv(name, "C", true);  // and whoever sits there
    options_.headless = true;
    // Through a link, since the settings of a release beside the real folder would lead to its servers.
    if (assets == Assets::OfTheGame) fs::create_directory_symlink(fs::absolute("assets"), folder_ / "game");
    options_.assetsFolder = (folder_ / (assets == Assets::OfTheGame ? "game" : "assets")).string();
    options_.dataFolder = (folder_ / "data").string();
    engine_.emplace(options_);
}

World::~World() {
    engine_.reset();
    Log::Listen({});
    fs::remove_all(folder_);
}

void World::Write(const std::string& path, const std::string& text) const {
    fs::create_directories((folder_ / "assets" / path).parent_path());
    std::ofstream(folder_ / "assets" / path) << text;
}

void World::Step(int frames, float seconds) {
    while (frames-- > 0) engine_->Step(seconds);
}

bool World::StepUntil(const std::function<bool()>& condition, float seconds) {
    for (int i = 0; i < 10000 && !condition(); ++i) {
        Step(1, seconds);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return condition();
}

void World::Open(const std::string& scene) {
    Scenes::Load(scene);
    Step();
}

void World::Restart() {
    engine_.reset();  // before the new one
    engine_.emplace(options_);
}

#if __has_feature(address_sanitizer)
// Drivers stay loaded, so that what they hold until the end is not taken for a leak.
extern "C" int dlclose(void*) { return 0; }
#endif
