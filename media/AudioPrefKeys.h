#pragma once

#include "core/Game.h"

namespace game {

// Where clips lie, and the preferences that keep the volumes. All of them are floats.
struct AudioPrefKeys {
    static constexpr auto BACKGROUND_FOLDER = "Audio/";
    static constexpr auto SFX_FOLDER = "Audio/";
    static constexpr auto VOICE_FOLDER = "Audio/";

    static constexpr auto MUSIC_VOLUME_KEY = "MUSIC_VOLUME_KEY";
    static constexpr auto SFX_VOLUME_KEY = "SFX_VOLUME_KEY";
    static constexpr auto VOICES_VOLUME_KEY = "VOICES_VOLUME_KEY";
    static constexpr auto BGM_ISLOOP_KEY = "BGM_ISLOOP_KEY";  // 1 or 0
    static constexpr auto ALL_SOUND_KEY = "ALL_SOUND_KEY";
};

}  // namespace game
