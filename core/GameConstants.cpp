#include "core/GameConstants.h"

#include "engine/services/Application.h"
#include "engine/services/ServiceSettings.h"

namespace game {

void GameConstants::Reset() {
#define CONSTANT(Type, name, value, ...) name = value;
#include "core/GameConstantsTable.h"
#undef CONSTANT

    // Lines of services.txt, see ServiceSettings. Without a line, nothing is opened or loaded.
    STORE_LINK = ServiceSettings::Text("link.store");
    COMMUNITY_LINK = ServiceSettings::Text("link.community");
    SOCIAL_PAGE_LINK = ServiceSettings::Text("link.socialPage");
    VIDEO_CHANNEL_LINK = ServiceSettings::Text("link.videoChannel");
    AD_SONG_FALLBACK_URL = ServiceSettings::Text("link.songStore");
    if (const std::string host = ServiceSettings::Text("content.host"); !host.empty()) {
        const auto addressOf = [&](const std::string& name) {
            return host + "/" + name + "/4.4/" + Application::Id() + "/Android/" + name;
        };
        TOUCH_EFFECT_COLLECTION_URL = addressOf("TouchEffectResourceCollection");
        CLOUD_SONG_DATA_URL = addressOf("SongData");
        CLOUD_SONG_DATA_ADS_URL = addressOf("SongDataAds");
    }
}

std::optional<int> GameConstants::GetIntConstantByName(std::string_view name) {
    for (const Row& row : Rows()) {
        const auto* value = std::get_if<int*>(&row.value);
        if (value && row.name == name) return **value;
    }
    return std::nullopt;
}

std::span<const GameConstants::Row> GameConstants::Rows() {
#define CONSTANT(Type, name, value, ...) {#name, &name, {__VA_ARGS__}},
    static const std::vector<Row> rows = {
#include "core/GameConstantsTable.h"
    };
#undef CONSTANT
    return rows;
}

}  // namespace game
