#include "engine/storage/Preferences.h"

#include <gmock/gmock.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Files.h"

using namespace engine;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace fs = std::filesystem;

namespace {

// A folder that outlives the runs of the game in it.
class PreferencesTest : public testing::Test {
protected:
    PreferencesTest() {
        fs::remove_all(folder);
        fs::create_directories(folder / "assets");
        Log::Listen([this](LogLevel level, std::string_view line) {
            if (level != LogLevel::Info) problems.emplace_back(line);
        });
    }
    ~PreferencesTest() override {
        Log::Listen({});
        fs::remove_all(folder);
    }

    template <class Play>
    void Run(Play play) const {
        EngineOptions options;
        options.headless = true;
        options.assetsFolder = (folder / "assets").string();
        options.dataFolder = (folder / "data").string();
        Engine engine(options);
        running = &engine;
        play();
    }
    // In a process of its own, which ends without any warning.
    template <class Play>
    pid_t RunAndBeKilled(Play play) const {
        const pid_t child = fork();
        if (child != 0) return child;
        Run([&] {
            play();
            kill(getpid(), SIGKILL);
        });
        _exit(1);
    }

    // As on a disk that takes no file of more than so many bytes.
    template <class Action>
    static void WithRoom(rlim_t room, Action action) {
        std::signal(SIGXFSZ, SIG_IGN);
        rlimit usual{};
        getrlimit(RLIMIT_FSIZE, &usual);
        const rlimit limit{room, usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
        action();
        setrlimit(RLIMIT_FSIZE, &usual);
    }

    const fs::path folder = fs::temp_directory_path() / ("preferences-test-" + std::to_string(getpid()));
    const std::string store = (folder / "data/preferences.db").string();
    mutable Engine* running = nullptr;
    std::vector<std::string> problems;
};

TEST_F(PreferencesTest, RemembersEachTypeUnderAnyKey) {
    const std::string key("NOTE-đỏ\0' --", 15);
    Run([&] {
        EXPECT_EQ(Preferences::GetInt("coins", 100), 100);
        Preferences::SetInt("coins", -7);
        Preferences::SetFloat("speed", 0.1f);
        Preferences::SetText(key, "");
        Preferences::SetText("gone", "soon");
        EXPECT_EQ(Preferences::GetInt("coins", 100), -7) << "at once";
    });
    Run([&] {
        EXPECT_EQ(Preferences::GetInt("coins"), -7);
        EXPECT_EQ(Preferences::GetFloat("speed"), 0.1f);
        EXPECT_EQ(Preferences::GetText(key, "never set"), "") << "an empty text is a value";
        EXPECT_EQ(Preferences::GetInt("speed", 3), 3) << "what was set as another type is not there";
        EXPECT_EQ(Preferences::GetFloat("coins", 0.5f), 0.5f);
        EXPECT_EQ(Preferences::GetText("coins", "none"), "none");
        Preferences::Delete("gone");
        Preferences::SetText("coins", "many");
    });
    Run([&] {
        EXPECT_FALSE(Preferences::Has("gone"));
        EXPECT_EQ(Preferences::GetText("coins"), "many");
        Preferences::DeleteAll();
        Preferences::SetInt("new", 1);
    });
    Run([&] {
        EXPECT_FALSE(Preferences::Has("coins"));
        EXPECT_TRUE(Preferences::Has("new"));
    });
    EXPECT_THAT(problems, IsEmpty());
}

TEST_F(PreferencesTest, AKillLosesNothingThatWasSaved) {
    fs::create_directories(folder / "assets/scenes");
    std::ofstream(folder / "assets/scenes/Next.xml") << "<scene/>";
    waitpid(RunAndBeKilled([this] {
                Preferences::SetInt("saved", 1);
                Preferences::Save();
                Preferences::SetInt("paused", 1);
                Engine::Pause(true);
                Preferences::SetInt("reached", 1);
                Scenes::Load("Next");
                running->Step();
                Preferences::SetInt("unsaved", 1);
            }),
            nullptr, 0);
    Run([] {
        EXPECT_TRUE(Preferences::Has("saved"));
        EXPECT_TRUE(Preferences::Has("paused"));
        EXPECT_TRUE(Preferences::Has("reached"));
        EXPECT_FALSE(Preferences::Has("unsaved"));
    });
}

TEST_F(PreferencesTest, ASaveWithoutAChangeLeavesTheDiskAlone) {
    Run([this] {
        const auto writes = [this] { return Files::ReadBytes(store)[27]; };  // SQLite counts them in its header
        Preferences::SetInt("coins", 5);
        Preferences::Save();
        const auto before = writes();
        Preferences::SetInt("coins", 5);
        Preferences::Save();
        EXPECT_EQ(writes(), before);
        Preferences::SetFloat("coins", 5);
        Preferences::Save();
        EXPECT_NE(writes(), before) << "another type is a change";
    });
}

TEST_F(PreferencesTest, ASaveIsWholeOrNotAtAll) {
    int saved[2];
    ASSERT_EQ(pipe(saved), 0);
    for (int run = 0; run < 5; ++run) {
        const pid_t game = RunAndBeKilled([&] {
            for (int round = Preferences::GetInt("0") + 1;; ++round) {
                for (int key = 0; key < 200; ++key) Preferences::SetInt(std::to_string(key), round);
                Preferences::Save();
                if (write(saved[1], "", 1) != 1) return;
            }
        });
        char once;
        ASSERT_EQ(read(saved[0], &once, 1), 1);
        std::this_thread::sleep_for(std::chrono::microseconds(1700 * run));
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        Run([] {
            for (int key = 1; key < 200; ++key) {
                ASSERT_EQ(Preferences::GetInt(std::to_string(key)), Preferences::GetInt("0"));
            }
            EXPECT_GT(Preferences::GetInt("0"), 0);
        });
    }
    close(saved[0]);
    close(saved[1]);
    EXPECT_THAT(problems, IsEmpty());
}

TEST_F(PreferencesTest, ADamagedStoreIsSetAside) {
    const auto fill = [] {
        for (int key = 0; key < 2000; ++key) Preferences::SetText(std::to_string(key), "a value of some length");
    };
    struct Damage {
        std::function<void(std::string&)> apply;
        std::string leaves = "new";  // a key that is read all the same
    };
    const Damage damages[] = {
        {[](std::string& bytes) { bytes = "not a store at all, but long enough to be taken for one"; }},
        {[](std::string& bytes) { bytes.resize(bytes.size() / 2); }},
        {[](std::string& bytes) { std::fill(bytes.begin() + 20000, bytes.begin() + 40000, '\0'); }, "999"},  // the last
        {[](std::string& bytes) { std::fill(bytes.begin() + 100, bytes.begin() + 4096, '\xFF'); }},
        {[](std::string& bytes) { bytes[18] = 9; }, "1999"},            // a format that can only be read
        {[](std::string& bytes) { bytes[5 * 4096 + 4] = 1; }, "1999"},  // a page that is read as if it held one entry
    };
    for (const Damage& damage : damages) {
        fs::remove_all(folder / "data");
        Run(fill);
        std::string bytes = Files::ReadText(store);
        damage.apply(bytes);
        Files::Write(store, bytes);
        problems.clear();
        Run([] { Preferences::SetInt("new", 1); });
        EXPECT_THAT(problems, ElementsAre(HasSubstr("preferences.db.damaged-1")));
        EXPECT_EQ(Files::ReadText(store + ".damaged-1"), bytes) << "nothing is written over it";
        problems.clear();
        Run([&] {
            EXPECT_EQ(Preferences::GetInt("new"), 1);
            EXPECT_TRUE(Preferences::Has(damage.leaves)) << damage.leaves;
        });
        EXPECT_THAT(problems, IsEmpty());
    }
}

TEST_F(PreferencesTest, AStoreDamagedDuringTheGameLosesNothing) {
    Run([&] {
        Preferences::SetInt("coins", 500);
        Preferences::Save();
        std::fstream(store, std::ios::in | std::ios::out | std::ios::binary) << std::string(4096, 'x');
        Preferences::SetInt("days", 3);
    });
    EXPECT_THAT(problems, ElementsAre(HasSubstr("preferences.db.damaged-1")));
    Run([] {
        EXPECT_EQ(Preferences::GetInt("coins"), 500);
        EXPECT_EQ(Preferences::GetInt("days"), 3);
    });
}

TEST_F(PreferencesTest, AFullDiskAtTheFirstStartDamagesNothing) {
    const auto save = [](int coins) {
        Preferences::SetInt("coins", coins);
        Preferences::Save();
        return Preferences::AreSaved();
    };
    Run([&] {
        EXPECT_TRUE(Preferences::AreSaved());
        WithRoom(0, [&] {
            EXPECT_FALSE(save(1));
            EXPECT_FALSE(save(2));
        });
        EXPECT_TRUE(save(3)) << "there is room again";
    });
    EXPECT_THAT(problems, Each(HasSubstr("not saved")));
    Run([] { EXPECT_EQ(Preferences::GetInt("coins"), 3); });
    EXPECT_EQ(std::distance(fs::directory_iterator(folder / "data"), {}), 1) << "there is the store, and nothing else";
}

TEST_F(PreferencesTest, ADamagedStoreWaitsForRoomForAnother) {
    Run([] {
        Preferences::SetInt("coins", 500);
        Preferences::SetText("letter", std::string(20000, 'x'));
    });
    std::string bytes = Files::ReadText(store);
    bytes[39] = 5;  // free pages that aren't there: all can still be read
    Files::Write(store, bytes);
    for (const rlim_t room : {0, 10000}) {  // for no table, and for no letter
        WithRoom(room, [&] { Run([] { EXPECT_FALSE(Preferences::AreSaved()); }); });
        EXPECT_EQ(Files::ReadText(store), bytes);
    }
    Run([] { EXPECT_EQ(Preferences::GetInt("coins"), 500); });
    EXPECT_THAT(problems, ElementsAre(HasSubstr("not saved"), HasSubstr("not saved"), HasSubstr("damaged-1")));
    Run([] { EXPECT_EQ(Preferences::GetInt("coins"), 500); });
}

TEST_F(PreferencesTest, AKillLosesNothingOfADamagedStore) {
    Run([] { Preferences::SetInt("coins", 500); });
    std::string bytes = Files::ReadText(store);
    bytes[39] = 5;
    Files::Write(store, bytes);
    const pid_t game = fork();
    if (game == 0) {  // killed as soon as it writes anything
        std::signal(SIGXFSZ, SIG_DFL);
        const rlimit none{};
        setrlimit(RLIMIT_FSIZE, &none);
        Run([] {});
        _exit(0);
    }
    int ending = 0;
    waitpid(game, &ending, 0);
    EXPECT_TRUE(WIFSIGNALED(ending));
    Run([] { EXPECT_EQ(Preferences::GetInt("coins"), 500); });
    fs::rename(store, store + ".new");  // as when it is killed once the damaged one is out of the way
    Run([] { EXPECT_EQ(Preferences::GetInt("coins"), 500); });
}

TEST_F(PreferencesTest, ASecondGameCanNotOverwriteThem) {
    int started[2];
    ASSERT_EQ(pipe(started), 0);
    const pid_t first = RunAndBeKilled([&] {
        if (write(started[1], "", 1) == 1) pause();
    });
    char once;
    ASSERT_EQ(read(started[0], &once, 1), 1);
    EXPECT_THROW(Run([] {}), std::runtime_error);
    kill(first, SIGKILL);
    waitpid(first, nullptr, 0);
    Run([] { Preferences::SetInt("coins", 1); });  // a killed game locks nobody out
    close(started[0]);
    close(started[1]);
}

TEST_F(PreferencesTest, TheGameRunsOnWhenNothingCanBeSaved) {
    Run([] { Preferences::SetInt("coins", 500); });
    sqlite3* other = nullptr;
    ASSERT_EQ(sqlite3_open(store.c_str(), &other), SQLITE_OK);
    const auto tell = [&](const char* sql) {
        ASSERT_EQ(sqlite3_exec(other, sql, nullptr, nullptr, nullptr), SQLITE_OK);
    };

    tell("BEGIN EXCLUSIVE");
    Run([] {
        EXPECT_FALSE(Preferences::AreSaved());
        Preferences::SetInt("coins", Preferences::GetInt("coins", 100) + 1);
    });
    EXPECT_THAT(problems, ElementsAre(HasSubstr("locked"))) << "one line for the whole run";
    tell("COMMIT");

    Run([&] {
        EXPECT_EQ(Preferences::GetInt("coins"), 500) << "what could not be read was not written over";
        problems.clear();
        tell("BEGIN EXCLUSIVE");
        Preferences::SetInt("coins", 600);
        Preferences::Save();
        EXPECT_THAT(problems, ElementsAre(HasSubstr("locked")));
        tell("COMMIT");
    });
    sqlite3_close(other);
    Run([] { EXPECT_EQ(Preferences::GetInt("coins"), 600) << "saved as soon as it was possible"; });

    fs::remove_all(folder / "data");
    std::ofstream(folder / "data") << "a file where the folder should be";
    problems.clear();
    Run([] {
        Preferences::SetInt("coins", 1);
        EXPECT_EQ(Preferences::GetInt("coins"), 1);
    });
    EXPECT_THAT(problems, ElementsAre(HasSubstr("preferences.db")));
}

}  // namespace
