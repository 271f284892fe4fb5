#pragma once

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

// A running engine over files of the test's own, stepped by hand, that remembers every warning and error.
class World {
public:
    using Files = std::vector<std::pair<std::string, std::string>>;  // path below assets/, text

    explicit World(const Files& files = {}) {
        std::filesystem::remove_all(folder_);
        std::filesystem::create_directories(folder_ / "assets/scenes");
        for (const auto& [path, text] : files) Write(path, text);
        engine::Log::Listen([this](engine::LogLevel level, std::string_view line) {
            if (level != engine::LogLevel::Info) problems.emplace_back(line);
        });
        engine::EngineOptions options;
        options.headless = true;
        options.assetsFolder = (folder_ / "assets").string();
        options.dataFolder = (folder_ / "data").string();
        engine_.emplace(options);
    }
    ~World() {
        engine_.reset();
        engine::Log::Listen({});
        std::filesystem::remove_all(folder_);
    }

    void Write(const std::string& path, const std::string& text) const {
        std::filesystem::create_directories((folder_ / "assets" / path).parent_path());
        std::ofstream(folder_ / "assets" / path) << text;
    }
    std::filesystem::path DataFolder() const { return folder_ / "data"; }

    void Step(int frames = 1, float seconds = 1.0f / 60) {
        while (frames-- > 0) engine_->Step(seconds);
    }
    void Open(const std::string& scene) {
        engine::Scenes::Load(scene);
        Step();
    }

    std::vector<std::string> problems;

private:
    std::filesystem::path folder_ =
        std::filesystem::temp_directory_path() / ("engine-test-" + std::to_string(::getpid()));
    std::optional<engine::Engine> engine_;
};
