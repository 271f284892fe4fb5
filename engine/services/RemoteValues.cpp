#include "engine/services/RemoteValues.h"

#include <filesystem>

#include "engine/base/Log.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"
#include "engine/storage/Resources.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

struct State {
    Json values;  // an object, or nothing that can be used
    fs::path file;
    fs::file_time_type readAt;
};
State state;

Json Read(const std::string& file) {
    try {
        Json values = Json::Parse(Files::ReadText(file));
        if (values.GetType() == Json::Type::Object) return values;
        Log::Error("{0}: the remote values are no JSON object", file);
    } catch (const std::exception& error) {
        Log::Exception(file, error);
    }
    return {};
}

// As the file is now: the player's own, or else the one that came with the game.
Json& Values() {
    fs::path file = Files::Path(Files::DataFolder(), "remote.json");
    if (!Files::Exists(file)) file = Resources::FileBeside("remote.json");
    std::error_code absent;
    const auto written = fs::last_write_time(file, absent);
    if (absent) {
        state = {};
    } else if (file != state.file || written != state.readAt) {
        state = {Read(file), file, written};
    }
    return state.values;
}

}  // namespace

bool RemoteValues::IsReady() { return Values().GetType() == Json::Type::Object; }

std::optional<std::string> RemoteValues::Get(std::string_view name) {
    if (!IsReady() || !state.values.Has(name)) return std::nullopt;
    const Json& value = state.values[name];
    return value.GetType() == Json::Type::Text ? value.Text() : value.Write();
}

Shared<Later<ValueOrigin>> RemoteValues::Fetch(const std::string& environment, const WebFields& attributes) {
    return Later<ValueOrigin>::InTheNextFrame([] { return IsReady() ? ValueOrigin::Remote : ValueOrigin::Default; });
}

void RemoteValues::Reset() { state = {}; }

}  // namespace engine
