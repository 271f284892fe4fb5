// Whole songs, sung by people of different skill, against every kind of condition. What is true of a play is known from
// the fingers, and from what the player reads on the result.
#include <regex>

#include "battle/hud/GameUI.h"
#include "battle/stage/AnimationTool.h"
#include "content/profile/GameClock.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/base/Text.h"
#include "engine/interface/Button.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Bundle.h"
#include "menus/results/ZrbGameResult.h"
#include "meta/GameActivityCenter.h"
#include "meta/filters/BaseAchievementFilter.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

// The fixture is itself a handler of activities. It gathers them during the plays, and the tests
// afterwards ask filters written as XML how many of them they accept.
class PlayedGoals : public WholePlay, public IGameActivityHandler {
protected:
    // Registered on construction, before a test can start a play, so no activity is lost.
    PlayedGoals() { GameActivityCenter::Instance().Register(*this); }
    std::span<const std::type_index> HandledActivities() const override {
        // Static, because the span that is returned only points to the array and does not own it.
        static const std::type_index kinds[] = {typeid(FinishedGameActivity), typeid(LostGameActivity),
                                                typeid(ActionEventActivity)};
        return kinds;
    }
    // The activities are kept in the order in which they came, which matters to the filters that
    // count.
    void Handle(const Shared<IGameActivity>& activity) override { activities_.push_back(activity); }

    // How often all that was done has met it: it is asked once about each activity, for a new achievement.
    int TimesMet(const std::string& filter) {
        // The filter goes through a file and a bundle, so the reading of its XML is tested as
        // well. The file is overwritten each time, and the bundle is opened anew.
        game.Write("goal.xml", filter);
        const auto files = Bundle::Open(game.DataFolder().parent_path() / "assets");
        const auto goal = files->Load<BaseAchievementFilter>("goal");
        // False leaves the loaded goal alive, which is still needed below.
        files->Unload(false);
        // A fresh id for each question keeps counts that belong to an earlier one from being
        // carried on.
        goal->achievementId = std::to_string(++achievements_);
        return static_cast<int>(std::ranges::count_if(activities_, [&](const Shared<IGameActivity>& activity) {
            return goal->IsMatch(activity->GetCondition().get());
        }));
    }
    void Expect(int times, const std::vector<std::string>& filters) {
        // Each filter is asked about all activities since the start of the test, not only about
        // the last play.
        for (const std::string& filter : filters) EXPECT_EQ(TimesMet(filter), times) << filter;
    }

    // On the result, once all is told.
    std::string Read(const std::string& pattern) {
        game.Step(360);
        std::smatch found;
        const std::string& told = Scenes::Find<ZrbGameResult>()->txtResult->text;
        EXPECT_TRUE(std::regex_search(told, found, std::regex(pattern))) << told;
        // Takes the first group of the pattern without its separators, so 12,345 becomes 12345 and
        // can be put into a filter as a number.
        return Replaced(found[1].str(), ",", "");
    }

    void GoOnWith(Object& button) {
        button.Get<Button>()->onClick.Raise();
        // Cleared first, because the old play may still be running, and the loop would then end at
        // once with it.
        play = nullptr;
        // The limit turns a play that never begins into a failed assertion instead of an endless
        // loop.
        for (int i = 0; i < 10000 && !(play && play->isPlaying()); ++i) {
            game.Step();
            play = GameController::THIS;
        }
        ASSERT_TRUE(play && play->isPlaying());
        fingers = Fingers::For(LevelController::ins->gameMode);
        TakeStarsAway();
    }

private:
    std::vector<Shared<IGameActivity>> activities_;
    int achievements_ = 0;
};

TEST_F(PlayedGoals, OfAStar) {
    ServiceSettings::Set("application.development", "true");
    // At 20 o'clock the filter from 20 to 20 has to match and the one from 18 to 19 has not, so
    // the last hour belongs to the span.
    GameClock::SetDebugTime({2026, 12, 26, 20});  // a Saturday
    Start(GameMode::FreePlay, DifficultMode::normal, "tutorial");
    PlayToTheEnd();
    // The score is read from the result and put into the filters, so what the player sees must
    // equal what the filters judge.
    const std::string score = Read(R"(Score: ([\d,]+))");
    // One finished song is one activity, so each of these is met once. Alternatives need one
    // fitting part: no miss is enough, though there was no good hit.
    Expect(1, {
                  "<MissFilter totalMiss='0' compareModes='EQUALS'/>",
                  "<AccuracyFilter accuracy='100' compareModes='EQUALS'/>",
                  "<MaxTopPercentFilter/>",
                  "<TopPercentFilter rating='2'/>",
                  "<ScoreFilter score='" + score + "' compareModes='EQUALS'/>",
                  "<SongFilter targetSpecificSong='true' songId='tutorial'/>",
                  "<WeekFilter week='0'/>",
                  "<GameModeFilter gameMode='FreePlay'/>",
                  "<DifficultyModeFilter difficultMode='normal'/>",
                  "<LimitLaneFilter limitLane='4'/>",
                  "<MultipleFilter ConditionMode='OR'><targets><GoodFilter/><MissFilter totalMiss='1'/></targets>"
                  "</MultipleFilter>",
                  "<PlayAtDayOfWeekFilter dayOfWeek='Saturday' fromHour='20' toHour='20'/>",
                  "<CombinedFilter><filters><LimitLaneFilter limitLane='4'/><MissFilter totalMiss='1'/></filters>"
                  "</CombinedFilter>",
                  "<OrFilter><orCollection>"
                  "<CombinedFilter><filters><GoodFilter/></filters></CombinedFilter>"
                  "<CombinedFilter><filters><MissFilter totalMiss='1'/></filters></CombinedFilter>"
                  "</orCollection></OrFilter>",
              });
    // Each of these differs in one respect from what was played. The exact score fails here
    // without a mode of comparison, so equality is not the default, and a combined filter fails as
    // soon as one part does.
    Expect(0, {
                  "<GoodFilter good='0' compareModes='MORE_THAN'/>",
                  "<ScoreFilter score='" + score + "'/>",
                  "<SongFilter targetSpecificSong='true' songId='cold-wash'/>",
                  "<WeekFilter useWeekId='true' weekId='laundromat'/>",
                  "<GameModeFilter gameMode='FreePlay' playedInMode='false'/>",
                  "<DifficultyModeFilter difficultMode='hard'/>",
                  "<LimitLaneFilter limitLane='3'/>",
                  "<PlayAtDayOfWeekFilter dayOfWeek='Saturday' fromHour='18' toHour='19'/>",
                  "<ActionEventFilter eventId='bell'/>",
                  "<CombinedFilter><filters><MissFilter totalMiss='1'/><GoodFilter/></filters></CombinedFilter>",
                  "<OrFilter><orCollection><CombinedFilter><filters><GoodFilter/></filters></CombinedFilter>"
                  "</orCollection></OrFilter>",
              });
}

TEST_F(PlayedGoals, OfACarelessSinger) {
    Start(GameMode::FreePlay, DifficultMode::easy, "tutorial");
    enum Kind { Perfect, Good, Cool, Never, kinds };
    // Indexed by Kind, so the order must be the same. The last name, kinds, is the number of
    // kinds, 4.
    constexpr Fingers::Hit hits[kinds] = {{}, {.late = 0.1f}, {.late = 0.13f}, {.never = true}};
    std::map<float, std::size_t> notes;
    std::array<int, kinds> done{};
    fingers->plan = [&](const BoxBase& note) {
        // New notes take the kinds in turn: the first gets 0, the fourth 3, the fifth 0 again.
        // Asked again about the same start time, the plan gives the same answer.
        const auto [known, isNew] = notes.try_emplace(note.noteStartTime, notes.size() % kinds);
        // Adds 1 only at the first question, so done holds how many start times got each kind.
        done[known->second] += isNew;
        return hits[known->second];
    };
    PlayToTheEnd();
    const std::string accuracy = Read(R"(Accuracy: ([\d.]+)%)"), rank = Read(R"(Top (\d+)%)");
    for (const char* mode : {"EQUALS", "LESS_THAN"}) {
        // The comparison gives 1 for EQUALS and 0 for LESS_THAN: a number is met by itself and is
        // not less than itself.
        Expect(mode == std::string("EQUALS"),
               {
                   Format("<PerfectFilter perfect='{0}' compareModes='{1}'/>", done[Perfect], mode),
                   Format("<GoodFilter good='{0}' compareModes='{1}'/>", done[Good], mode),
                   Format("<CoolFilter cool='{0}' compareModes='{1}'/>", done[Cool], mode),
                   Format("<MissFilter totalMiss='{0}' compareModes='{1}'/>", done[Never], mode),
                   Format("<AccuracyFilter accuracy='{0}' compareModes='{1}'/>", accuracy, mode),
               });
    }
    // The limit is strict: with a rank of 40 on the result, a rating of 40 is not met and one of
    // 40.5 is.
    Expect(0, {"<MaxTopPercentFilter/>", "<TopPercentFilter rating='" + rank + "'/>"});
    Expect(1, {"<TopPercentFilter rating='" + rank + ".5'/>"});
}

TEST_F(PlayedGoals, OfTwoPlayers) {
    Start(GameMode::TwoBopster, DifficultMode::normal, "spin-cycle");
    PlayToTheEnd();
    game.Step();
    Expect(1, {"<GameModeFilter gameMode='TwoBopster'/>", "<WeekFilter useWeekId='true' weekId='laundromat'/>"});
    // Even a rating of 99 is not met, so a play of two has no rank that these filters accept.
    Expect(0, {"<MaxTopPercentFilter/>", "<TopPercentFilter rating='99'/>"});
}

TEST_F(PlayedGoals, OfWhoOnlyKnowsOneLane) {
    Start(GameMode::FreePlay, DifficultMode::hard, "last-tram");
    // Lanes count from 0, so only the third is ever sung, which is the one lane that the filter
    // below allows.
    fingers->plan = [](const BoxBase& note) { return Fingers::Hit{.never = note.lane != 2}; };
    StepUntil([&] { return play->HasEnded(); });
    GiveUp();
    PlayToTheEnd();
    game.Step();
    // The song was given up, yet these are met: a lost play is also told as an activity.
    Expect(1, {"<LimitLaneFilter limitLane='1'/>", "<DifficultyModeFilter difficultMode='hard'/>"});
}

TEST_F(PlayedGoals, AreCountedOnceForEachSongThatWasSungToItsEnd) {
    const auto expectCount = [&](int songs) {
        for (const char* kind : {"VolatineCountableFilter", "NoneVolatineCountableFilter"}) {
            const char* pattern = "<{0} count='{1}'><targets><MissFilter totalMiss='9999'/></targets></{0}>";
            EXPECT_EQ(TimesMet(Format(pattern, kind, songs)), 1);
            // Only the activity that reaches the count meets the filter. After two songs, a count
            // of 2 is met once, by the second, and a count of 3 not at all.
            EXPECT_EQ(TimesMet(Format(pattern, kind, songs + 1)), 0);
        }
    };
    Start();
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    StepUntil([&] { return play->HasEnded(); });
    // The plan is changed before the revival, or the singer would lose again at once. The loss in
    // between must not add to the count.
    fingers->plan = [](const BoxBase&) { return Fingers::Hit(); };
    Revive();
    PlayToTheEnd();
    game.Step(360);
    expectCount(1);

    GoOnWith(*Scenes::Find<ZrbGameResult>()->btnReplay);
    // This play is left after 20 seconds by the button of the pause, so it must not count: the
    // next full one makes 2, not 3.
    StepUntil([&] { return play->musicController->GetCurrentTimePlay() > 20; });
    GoOnWith(*Scenes::Find<GameUI>()->object().Find("Screen/PauseScreen/Panel/Buttons/Ends/Replay"));
    PlayToTheEnd();
    game.Step(360);
    expectCount(2);
}

TEST_F(PlayedGoals, OfAWeekOfTheStory) {
    const std::string flawless =
        "<StoryModeWeekFilter><weekFilter><WeekFilter week='1'/></weekFilter>"
        "<missFilter><MissFilter totalMiss='1'/></missFilter></StoryModeWeekFilter>";
    // Both talks are marked as heard before the start, each by its song and its path, so the songs
    // follow each other without them.
    PlayerSaveData::heardTalk = {"spin-cycle laundromat/talk/opening", "tumble-dry laundromat/talk/ending"};
    Start(GameMode::StoryMode, DifficultMode::easy, "spin-cycle");
    for (const char* song : {"spin-cycle", "cold-wash", "tumble-dry"}) {
        EXPECT_EQ(play->songID, song);
        // Asked before each song, so the week must still be open after one song and after two.
        EXPECT_EQ(TimesMet(flawless), 0) << song;
        PlayToTheEnd();
        game.Step(360);
        // Compared as a string, since two pointers would compare addresses. After the last song
        // there is nothing to go on with.
        if (song != std::string("tumble-dry")) GoOnWith(*Scenes::Find<ZrbGameResult>()->btnNext);
    }
    EXPECT_EQ(TimesMet(flawless), 1);
}

TEST_F(PlayedGoals, OfWhatHappensOnStage) {
    Start();
    const auto bell = std::make_shared<ActionEvent>();
    bell->eventId = "bell";
    // The event is fired directly on a tool added to the stage, so no animation has to reach it.
    play->mapData->object().Add<AnimationTool>().FireActionEvent(bell);
    game.Step(2);
    Expect(1, {"<ActionEventFilter eventId='bell'/>"});
    // The id is compared with its capitals, and an event without a finished song meets no filter
    // for misses.
    Expect(0, {"<ActionEventFilter eventId='Bell'/>", "<MissFilter totalMiss='9'/>"});
}

}  // namespace
