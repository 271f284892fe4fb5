#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/sound/AudioSource.h"
#include "engine/sound/Sound.h"
#include "tests/engine/World.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

// The sound server may start after the game, or start again.
TEST(SoundDevice, IsFoundWhenItComesLater) {
    const fs::path folder = fs::temp_directory_path() / ("sound-device-test-" + std::to_string(::getpid()));
    fs::create_directories(folder / "assets");
    const auto setDevices = [&](const char* text) { std::ofstream(folder / "devices.conf") << text; };
    setDevices("");
    setenv("ALSA_CONFIG_PATH", (folder / "devices.conf").c_str(), true);
    setenv("ALSOFT_DRIVERS", "alsa", true);
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    {
        Engine engine({.dataFolder = (folder / "data").string(), .assetsFolder = (folder / "assets").string()});
        AudioSource& source = Object::Create("source").Add<AudioSource>();
        source.clip = std::make_shared<AudioClip>(std::vector<std::int16_t>(60 * 48000), 1, 48000);
        source.Play();
        const auto isSilent = [] { return !Sound::Heard().empty(); };  // what no device plays is mixed all the same
        for (int i = 0; i < 50; ++i) engine.Step(0.1f);
        EXPECT_TRUE(isSilent());
        EXPECT_NEAR(source.Position(), 5, 0.2) << "but goes on";

        setDevices("pcm.!default { type null }");
        for (int i = 0; i < 50 && isSilent(); ++i) engine.Step(0.1f);
        EXPECT_FALSE(isSilent());
        EXPECT_GE(source.Position(), 5) << "and goes on from there, to the end at once if the device is that fast";
    }
    fs::remove_all(folder);
}

}  // namespace
