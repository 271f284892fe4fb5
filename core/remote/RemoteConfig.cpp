#include "core/remote/RemoteConfig.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

#include "core/GameConstants.h"
#include "core/SceneNames.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/services/Application.h"
#include "engine/services/RemoteValues.h"
#include "engine/storage/Json.h"
#include "engine/storage/Preferences.h"

namespace game {
namespace {

constexpr std::string_view bundleKey = "MULTI_CONFIG";
constexpr std::size_t longestKey = 12;
constexpr float longestWait = 10;  // seconds that a screen may wait for something

Json ParseBundle(const std::string& text) try {
    return Json::Parse(text);
} catch (const std::exception&) {  // it isn't in use, or holds something else
    return {};
}

// Every key is looked up here, so the bundle is only parsed when it has changed.
std::optional<std::string> FindInBundle(std::string_view key) {
    static std::string text;
    static Json bundle;
    if (std::string now = RemoteConfig::GetRemoteString(bundleKey); now != text) {
        text = std::move(now);
        bundle = ParseBundle(text);
    }
    if (!bundle.Has(key)) return std::nullopt;
    return bundle[key].Text();
}

// For runs without a network.
void Keep(std::string_view key, const std::optional<std::string>& value) {
    value ? Preferences::SetText(key, *value) : Preferences::Delete(key);
}

int Read(std::string_view key, int current) { return RemoteConfig::GetRemoteInt(key, current); }
float Read(std::string_view key, float current) { return RemoteConfig::GetRemoteFloat(key, current); }
Color Read(std::string_view key, Color current) { return RemoteConfig::GetRemoteColor(key, current); }
std::string Read(std::string_view key, const std::string& current) {
    return RemoteConfig::GetRemoteString(key, current);
}

// The first that has a value, or else the last.
std::string_view KeyInUse(const std::vector<std::string_view>& keys) {
    return *std::find_if(keys.begin(), keys.end() - 1,
                         [](std::string_view key) { return !RemoteConfig::GetRemoteString(key).empty(); });
}

bool HasSelectionScenes() {
    const SceneNames names;
    for (const std::string& scene :
         {names.SCENE_MODE_SELECT, names.SCENE_LEVEL_SELECT, names.SCENE_LEVEL_SELECT_LANDSCAPE,
          names.SCENE_LEVEL_SELECT_TWO_BOPSTER, names.SCENE_CHALLENGE, names.SCENE_LEVEL_SELECT_CHARACTER_TEST}) {
        if (!Scenes::Exists(scene)) return false;
    }
    return true;
}

bool HasResultScene() { return Scenes::Exists(SceneNames().SCENE_GAME_RESULT); }

// Notes that come seconds before or after their music can't be hit.
bool IsDelay(float seconds) { return std::abs(seconds) <= 2; }

// Whether every screen shows this height of a stage.
bool IsInView(float y) { return std::abs(y) <= 5; }

// Whether the game can go on with the value that a constant has now.
bool IsUsable(std::string_view constant) {
    using C = GameConstants;
    static const std::map<std::string_view, bool (*)()> conditions = {
        {"MODE_SELECT_VARIANT", &HasSelectionScenes},
        {"GAME_RESULT_VARIANT", &HasResultScene},
        {"LOADING_ANIM_TIME", [] { return C::LOADING_ANIM_TIME <= longestWait; }},
        {"VIDEO_LOAD_WAIT", [] { return C::VIDEO_LOAD_WAIT <= longestWait; }},
        {"APP_OPEN_AD_WAIT", [] { return static_cast<float>(C::APP_OPEN_AD_WAIT) <= longestWait; }},
        {"DEFAULT_NOTE_SPEED", [] { return C::DEFAULT_NOTE_SPEED > 0; }},
        {"NOTE_SIZE", [] { return C::NOTE_SIZE > 0; }},
        {"MUSIC_START_DELAY", [] { return IsDelay(C::MUSIC_START_DELAY); }},
        {"NOTE_TIME_DELAY", [] { return IsDelay(C::NOTE_TIME_DELAY); }},
        {"TAP_LINE_Y", [] { return IsInView(C::TAP_LINE_Y); }},
        {"TAP_LINE_Y_LOW", [] { return IsInView(C::TAP_LINE_Y_LOW); }},
        {"TAP_LINE_Y_HIGH", [] { return IsInView(C::TAP_LINE_Y_HIGH); }},
        {"TOP_TAP_LINE_Y", [] { return IsInView(C::TOP_TAP_LINE_Y); }},
        {"TWO_PLAYER_TAP_LINE_Y", [] { return IsInView(C::TWO_PLAYER_TAP_LINE_Y); }},
        {"MAX_HEALTH", [] { return C::MAX_HEALTH > 0; }},
        {"MAX_WEEKS_IN_GAME", [] { return C::MAX_WEEKS_IN_GAME >= 0; }},
        {"DEFAULT_CAMERA_WIDTH", [] { return C::DEFAULT_CAMERA_WIDTH > 0; }},
    };
    const auto condition = conditions.find(constant);
    return condition == conditions.end() || condition->second();
}

}  // namespace

void RemoteConfig::OnCreate() {
    if (ins) return object().Destroy();
    ins = this;
    object().KeepAcrossScenes();
    LoadNewConfig();
    onRemoteConfigLoad.Raise();
}

void RemoteConfig::OnFrame() {
    if (isLoad || !IsRemoteConfigsReady()) return;
    isLoad = true;
    GameConstants::Reset();  // a value that there is no more is the built-in one again
    LoadNewConfig();
    onRemoteConfigLoad.Raise();
}

bool RemoteConfig::IsRemoteConfigsReady() { return Application::IsInDevelopment() || RemoteValues::IsReady(); }

void RemoteConfig::LoadNewConfig() {
    for (const GameConstants::Row& row : GameConstants::Rows()) {
        if (row.remoteKeys.empty()) continue;
        const auto load = [&](auto* constant) {
            const auto before = *constant;
            *constant = Read(KeyInUse(row.remoteKeys), before);
            if (*constant == before || IsUsable(row.name)) return;
            *constant = before;
            Log::Warning("The game could not go on with the remote value of {0}, which is left out", row.name);
        };
        std::visit(load, row.value);
    }
}

std::string RemoteConfig::GetRemoteString(std::string_view key, std::string_view fallback) {
    if (key.size() > longestKey) Log::Error("ERROR : KEY IS NOT ALLOW THAN 12");
    if (Application::IsInDevelopment()) {
        if (key == "OBOXT") return "2.5";  // notes are easy to hit
        if (key == bundleKey) return {};
    }
    if (IsRemoteConfigsReady()) Keep(key, RemoteValues::Get(key));
    const std::string value = Preferences::GetText(key, fallback);
    return key == bundleKey ? value : FindInBundle(key).value_or(value);
}

int RemoteConfig::GetRemoteInt(std::string_view key, int fallback) {
    return ParseNumber<int>(GetRemoteString(key)).value_or(fallback);
}

float RemoteConfig::GetRemoteFloat(std::string_view key, float fallback) {
    const auto value = ParseNumber<float>(GetRemoteString(key));
    if (value) Log::Info("{0} = {1}", key, *value);
    return value.value_or(fallback);
}

Color RemoteConfig::GetRemoteColor(std::string_view key, Color fallback) {
    return Color::Parse(GetRemoteString(key)).value_or(fallback);
}

DESCRIBE(RemoteConfig, BASE(Component) FIELDS(onRemoteConfigLoad))

}  // namespace game
