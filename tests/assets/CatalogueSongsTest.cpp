// Every song on its whole way: from its id in the catalogue to a stage with its singers, its music and its notes.
#include <map>
#include <set>
#include <span>

#include "battle/charts/LevelData.h"
#include "battle/stage/MapData.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/delivery/AssetDeliveryDownload.h"
#include "core/GameConstants.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"
#include "tests/Game.h"
#include "tests/SongCopy.h"
#include "tests/engine/web/WebServer.h"

using namespace game;
using testing::IsEmpty;

namespace {

struct CatalogueSongs : testing::Test {
    // Those whose stages are here.
    static std::vector<Song> SongsOf(const std::string& catalogue) {
        std::vector<Song> songs = Resources::Load<SongData>(catalogue)->listSong;
        std::erase_if(songs, [](const Song& song) { return !song.isIncludeInBuild || song.songType == SongType::ADS; });
        return songs;
    }

    // What the game does when a song begins.
    Routine Prepare(Shared<Song> song, Shared<Template>& stage) {
        co_yield delivery.CheckAndDownloadMap(song, false, false);
        stage = delivery.GetMap(*song);
    }
    Ref<MapData> StageOf(const Shared<Song>& song) {
        Shared<Template> stage;
        const Routine work = level.StartRoutine(Prepare(song, stage));
        game.StepUntil([&] { return work.IsDone(); });
        return stage ? Instantiate(stage->Root()).Get<MapData>() : nullptr;
    }
    void TakePlace(const Shared<SelectedCharacter>& chosen, Character& place, CharacterType role) {
        Routine load = chosen->LoadModel(level);
        const Character* found = nullptr;
        while (load.Advance()) {
            if (const auto* loaded = load.Current<LoadedObjectResult>()) found = loaded->Get<Character>();
            game.Step();
        }
        ASSERT_TRUE(found) << chosen->resource->id << " can't be loaded";
        Character& singer = Instantiate(*found);
        ASSERT_TRUE(MapData::IsValidCharacterFormat(singer) && MapData::IsValidCharacterFormat(place));
        stage->ChangeCharacterInfo(place, singer, role);
        singer.object().DestroyNow();
    }

    void ExpectMusic(const Song& song) {
        ASSERT_TRUE(stage->musicInst) << "The stage has no musicInst";
        EXPECT_EQ(stage->musicInst->name, song.GetInstFileName()) << "The music of another song";
        if (!song.hasVocal) return;
        ASSERT_TRUE(stage->musicVoice) << "The stage has no musicVoice, though the song has voices";
        EXPECT_EQ(stage->musicVoice->name, song.GetVoicesFileName()) << "The voices of another song";
        EXPECT_EQ(stage->musicVoice->Length(), stage->musicInst->Length()) << "Band and voices differ in length";
    }

    // Notes are compared with what the file says, and sung by those who sing them in the music.
    void ExpectNotes(const Song& song) {
        ASSERT_GE(stage->noteDatas.size(), 3u) << "The stage needs a chart for easy, normal and hard in noteDatas";
        LevelData chart;
        chart.Init(song.id, song.GetAudioFileName() + level.gameDifficultyText(), stage);
        const auto file =
            stage->noteDatas[std::min(static_cast<std::size_t>(level.gameDifficultMode), stage->noteDatas.size() - 1)];
        SCOPED_TRACE("The chart " + file->name);
        EXPECT_EQ(file->name, song.GetAudioFileName() + level.gameDifficultyText()) << "The chart of another song";
        std::multiset<std::tuple<long, int, long, bool>> written, read;
        const auto milliseconds = [](double seconds) { return std::lround(static_cast<float>(seconds) * 1000); };
        Json json = Json::Parse(file->text);
        for (Json& section : json["song"]["notes"]) {
            for (Json& note : section["sectionNotes"]) {
                written.emplace(milliseconds(note[0].Number() / 1000), note[1].Int(),
                                milliseconds(note[2].Number() / 1000), section["mustHitSection"].Bool());
            }
        }
        for (const BoxBaseData& note : chart.boxes) {
            read.emplace(milliseconds(note.start_time), note.note_id, milliseconds(note.length), note.mustHitSection);
            EXPECT_GE(note.start_time, 1) << "begins before one can be ready";
            EXPECT_LE(note.end_time(), stage->musicInst->Length()) << "goes on after the music";

            BoxBaseData played = note;
            played.mustHitSection ^= level.isSwapCharacter;
            EXPECT_EQ(stage->GetPlayers(played).front(), note.mustHitSection ? player : opponent);
        }
        EXPECT_EQ(read, written);
        EXPECT_TRUE(std::ranges::is_sorted(chart.boxes, {}, &BoxBaseData::start_time));
        EXPECT_TRUE(std::ranges::any_of(chart.boxes, &BoxBaseData::mustHitSection)) << "has nothing for the player";
        EXPECT_EQ(chart.numNote, std::ssize(chart.boxes)) << "The play ends with this note";
        // Hell is always quick enough, and to swap sides changes no gap.
        if (level.gameDifficultMode != DifficultMode::hell && !level.isSwapCharacter) ExpectGaps(song, chart.boxes);
    }

    // Between two arrows of a lane, so that one sees how many there are.
    void ExpectGaps(const Song& song, std::span<const BoxBaseData> notes) {
        constexpr float arrow = 1.46f, leastGap = 0.3f;
        const float speed = GameConstants::DEFAULT_NOTE_SPEED * song.GetSpeedMultiple(level.gameDifficultMode);
        std::map<std::pair<int, bool>, float> ends;
        for (const BoxBaseData& note : notes) {
            float& end = ends.try_emplace({note.note_id, note.mustHitSection}, -10.0f).first->second;
            ASSERT_GE((note.start_time - end) * speed, arrow + leastGap)
                << "Arrows touch at " << note.start_time << " s: its speedMultiple must be higher";
            end = note.start_time;
        }
    }

    void Play(const std::string& id, DifficultMode difficulty, bool isSwapped) {
        SCOPED_TRACE(Format("The song {0}, {1}{2}", id, EnumName(difficulty), isSwapped ? ", swapped" : ""));
        level.gameDifficultMode = difficulty;
        level.isSwapCharacter = isSwapped;
        level.StartGame(GameMode::FreePlay, id, false);
        const auto song = level.GetCurrentSong();
        ASSERT_EQ(song->id, id);
        stage = StageOf(song);
        ASSERT_TRUE(stage) << "There is no stage assets/maps/" << id << ".xml with <MapData> on its root";
        player = stage->myPlayer;
        opponent = stage->opPlayer;
        ASSERT_TRUE(player && opponent && stage->girlFriendPlayer)
            << "The stage needs myPlayer, opPlayer and girlFriendPlayer";
        TakePlace(selected.Boyfriend(), *player, CharacterType::Boyfriend);
        TakePlace(selected.Girlfriend(), *stage->girlFriendPlayer, CharacterType::Girlfriend);
        TakePlace(selected.Opponent(), *opponent, CharacterType::Opponent);
        if (isSwapped) stage->SwapCharacter();
        ExpectMusic(*song);
        ExpectNotes(*song);
        game.Step(30);
        stage->object().DestroyNow();
    }

    void PlayAll(const std::vector<Song>& songs) {
        const auto catalogue = std::make_shared<SongData>();
        catalogue->listSong = songs;
        level.PrepareListSong(catalogue);
        for (const Song& song : songs) {
            for (const auto difficulty :
                 {DifficultMode::easy, DifficultMode::normal, DifficultMode::hard, DifficultMode::hell}) {
                for (const bool isSwapped : {false, true}) Play(song.id, difficulty, isSwapped);
            }
            delivery.UnloadAllCurrentAssets();
        }
        EXPECT_THAT(game.problems, IsEmpty());
    }

    Game game{{}, World::Assets::OfTheGame};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    AssetDeliveryDownload& delivery = AssetDeliveryDownload::Instance();
    SelectedCharacterResource& selected = SelectedCharacterResource::Instance();
    Ref<MapData> stage;
    Ref<Character> player, opponent;  // of the stage, before they swap sides
};

TEST_F(CatalogueSongs, CanBePlayed) {
    for (const char* catalogue : {"catalogue/SongData", "catalogue/lights-out", "SongDataCharacterTest"})
        PlayAll(SongsOf(catalogue));
}

TEST_F(CatalogueSongs, AreSoldOnlyWhereTheStoryDoesNotGiveThem) {
    level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
    std::vector<std::string> sold;
    for (const Shared<Song>& song : level.allSongs) {
        if (song->unlockType != SongUnlockType::BY_COIN) continue;
        EXPECT_TRUE(song->isFreePlayOnly)
            << "Every fifth song after the first is sold: let it be one with isFreePlayOnly, not " << song->id;
        sold.push_back(song->id);
    }
    EXPECT_FALSE(sold.empty());
}

TEST_F(CatalogueSongs, CanBePlayedByOthers) {
    selected.SetBoyfriend(SelectedCharacter::ForBoyfriend(selected.opponents->characterResources.front()));
    selected.SetOpponent(SelectedCharacter::ForOpponent(selected.girlfriends->characterResources.front()));
    PlayAll(SongsOf("catalogue/SongData"));
}

TEST_F(CatalogueSongs, CanComeLaterThanTheGame) {
    Song song = SongsOf("catalogue/SongData").front();
    const std::string id = song.id;
    song.isIncludeInBuild = false;
    std::vector<Song> later;

    song.id = "packed";
    song.weekId = "week1";
    Files::Write(Files::Path(Files::DataFolder(), "packs/week1"), BundleOfCopy(id, song.id));
    later.push_back(song);

    song.id = "downloaded";
    song.weekId = "week2";
    WebServer server({{"/stage", Gives(BundleOfCopy(id, song.id))}});
    song.songUrlCollection.songUrls = {{DifficultMode::normal, server.Url("/stage")}};
    later.push_back(song);

    PlayAll(later);
}

}  // namespace
