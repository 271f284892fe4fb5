#pragma once

#include <gmock/gmock.h>

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

// A headless engine with an assets folder of its own, stepped by hand. It remembers every warning and error:
//
//     World world({{"scenes/A.xml", "<scene><object name=\"Lamp\"/></scene>"}});
//     world.Open("A");
//     EXPECT_THAT(world.problems, IsEmpty());
class World {
public:
    using Files = std::vector<std::pair<std::string, std::string>>;  // path below assets/, text

    enum class Assets {
        OfTheTest,
        OfTheGame,
        OfTheGameButScenes  // and other folders that the test fills
    };

    explicit World(const Files& files = {}, Assets assets = Assets::OfTheTest);
    ~World();

    void Write(const std::string& path, const std::string& text) const;
    std::filesystem::path DataFolder() const { return folder_ / "data"; }

    void Step(int frames = 1, float seconds = 1.0f / 60);
    // In real time, for what servers and other threads do; false when that takes too long.
    bool StepUntil(const std::function<bool()>& condition, float seconds = 1.0f / 60);
    void Open(const std::string& scene);  // and steps one frame
    void Restart();                       // ends the program and starts it again, with what it has stored

    std::vector<std::string> problems;

private:
    std::filesystem::path folder_;
    engine::EngineOptions options_;
    std::optional<engine::Engine> engine_;
};
