#include "debug/SelfTests.h"

#include "battle/characters/Character.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "engine/storage/Template.h"

namespace game {

void CharacterDataUnitTest::OnStart() {
    for (const Ref<Object>& character : listCharacters) CheckCharacter(*character);
}

void CharacterDataUnitTest::CheckCharacter(const Object& character) {
    const std::string& name = character.name;
    Log::Info("START Checking character {0}", name);
    const auto parts = character.Get<Character>();
    if (!parts) return Log::Error("{0} :: thieu class Character", name);
    if (!parts->idleClip) Log::Error("{0} :: Character thieu idleClip", name);
    if (!parts->iconDie) Log::Error("{0} :: Character thieu iconDie", name);
    if (!parts->icon) Log::Error("{0} :: Character thieu icon", name);
    if (!parts->animator) Log::Error("{0} :: Character thieu animator", name);
}

void SongDataUnitTest::OnStart() {
    for (const Song& song : songData->listSong) {
        if (song.isIncludeInBuild && !Resources::Load<Template>("maps/" + song.id)) {
            Log::Error("Thieu map trong build {0}", song.id);
        }
        const auto chart = Resources::Load<TextAsset>("Level/" + song.GetAudioFileName());
        if (!chart || chart->text.empty()) Log::Error("Thieu level trong build {0}", song.id);
    }
    Log::Info("Hoan thanh unit test songData");
}

static bool IsNamedAfter(const MapData& map, const AudioClip& music) {
    const std::string song = music.name.substr(0, music.name.find('_'));
    return LowerCase(map.object().name).find(LowerCase(song)) != std::string::npos;
}

void MapDataUnitTest::OnStart() {
    Log::Info("TestAllMusicFileInMapData");
    for (const Ref<MapData>& map : listMap) {
        const std::string& name = map->object().name;
        if (!map->musicInst) {
            Log::Error("Chua gan file nhac cho map {0}", name);
        } else if (!IsNamedAfter(*map, *map->musicInst)) {
            Log::Error("File nhac inst gan vao map bi sai ten {0}", name);
        }
        if (map->musicVoice && !IsNamedAfter(*map, *map->musicVoice)) {
            Log::Error("File nhac voice gan vao map bi sai ten {0}", name);
        }
    }
}

DESCRIBE(CharacterDataUnitTest, BASE(Component) FIELDS(listCharacters))
DESCRIBE(SongDataUnitTest, BASE(Component) FIELDS(songData))
DESCRIBE(MapDataUnitTest, BASE(Component) FIELDS(listMap))

}  // namespace game
