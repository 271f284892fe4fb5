#include "content/delivery/DownloadManager.h"

#include "content/LevelController.h"
#include "engine/services/ServiceSettings.h"
#include "tests/Game.h"
#include "tests/engine/storage/Packed.h"
#include "ui/Toast.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The stage of the song "far" is in a pack that takes half a second; that of "lost" is nowhere.
class DownloadQueue : public testing::Test {
protected:
    DownloadQueue() {
        Files::Write(Files::Path(Files::DataFolder(), "packs/week1"), Packed({{"maps/far.xml", "<object/>"}}));
        ServiceSettings::Set("pack.loadTime", "0.5");
        ann->id = "ann";
        ben->id = "ben";
    }

    static Shared<Song> Record(const std::string& id, const std::string& week) {
        return std::make_shared<Song>(Song{.id = id, .weekId = week, .isIncludeInBuild = false});
    }
    void Ask(const Shared<Song>& song, const std::string& note = "") {
        downloads.DownloadSong(song, Note<Song>(note + " has come"), Note<Song>(note + " failed"));
    }
    void Ask(const Shared<CharacterResource>& character) {
        downloads.DownloadCharacter(character, Note<CharacterResource>(" has come"),
                                    Note<CharacterResource>(" failed"));
    }
    template <class T>
    std::function<void(Shared<T>)> Note(const std::string& what) {
        return [=, this](Shared<T> item) { told.push_back(item->id + what + (IsQueued(*item) ? "" : ", too late")); };
    }
    bool IsQueued(const Song& song) const { return downloads.IsDownloadingSong(song); }
    bool IsQueued(const CharacterResource& character) const { return downloads.IsDownloadingCharacter(character); }

    Game game{{{"chars/ann.xml", "<object><Character/></object>"}}, World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    Ref<Object> scene = Object::Create("Scene");
    DownloadManager& downloads = scene->Add<DownloadManager>();
    Shared<CharacterResource> ann = std::make_shared<CharacterResource>(), ben = std::make_shared<CharacterResource>();
    std::vector<std::string> told;
};

TEST_F(DownloadQueue, ComeOneAfterTheOtherAsTheyWereAskedFor) {
    Ask(Record("far", "week1"));
    Ask(ben);
    Ask(Record("lost", "week2"));
    Ask(ann);
    game.Step(20);
    EXPECT_THAT(told, IsEmpty()) << "the first is still on its way, and all others wait";
    EXPECT_TRUE(IsQueued(*ann));
    game.Step(90);
    EXPECT_THAT(told, ElementsAre("far has come", "ben failed", "lost failed", "ann has come"));
    EXPECT_FALSE(IsQueued(*ann));
    EXPECT_EQ(Scenes::Find<Toast>()->toastText->text, "Downloaded");
}

TEST_F(DownloadQueue, AreNotDoubledByANewerRecordOfTheSameThing) {
    Ask(Record("far", "week1"), "'s first");
    Ask(Record("far", "week1"), "'s second");
    game.Step(60);
    EXPECT_THAT(told, ElementsAre("far's first has come"));
    Ask(Record("lost", "week2"));
    game.Step(60);
    Ask(Record("lost", "week2"));
    game.Step(60);
    EXPECT_THAT(told, ElementsAre("far's first has come", "lost failed", "lost failed")) << "it can be tried again";
}

TEST_F(DownloadQueue, EndWithTheirScene) {
    Ask(Record("far", "week1"));
    Ask(ann);
    game.Step(10);
    scene->Destroy();
    game.Step(90);
    EXPECT_FALSE(DownloadManager::instance);
    EXPECT_THAT(told, IsEmpty());
}

}  // namespace
