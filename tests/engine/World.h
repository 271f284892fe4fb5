#pragma once

#include <gmock/gmock.h>

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

// A running engine over files of the test's own, stepped by hand, that remembers every warning and error.
class World {
public:
    using Files = std::vector<std::pair<std::string, std::string>>;  // path below assets/, text

    enum class Assets { OfTheTest, OfTheGame };

    explicit World(const Files& files = {}, Assets assets = Assets::OfTheTest);
    ~World();

    void Write(const std::string& path, const std::string& text) const;
    std::filesystem::path DataFolder() const { return folder_ / "data"; }

    void Step(int frames = 1, float seconds = 1.0f / 60);
    void Open(const std::string& scene);

    std::vector<std::string> problems;

private:
    std::filesystem::path folder_;
    std::optional<engine::Engine> engine_;
};
