#include "ui/Dialog.h"

#include "core/settings/SettingController.h"
#include "engine/sound/Sound.h"
#include "tests/Game.h"

using namespace game;

namespace {

TEST(Conversation, IsReadFromPlainLinesAndFromJson) {
    using Lines = std::vector<std::string>;
    const struct {
        const char* text;
        Lines lines;  // speaker|expression|text|boxState|sound
    } cases[] = {
        {":juno:You again?\n\n  \n:bf:Me again.", {"juno||You again?||", "bf||Me again.||"}},
        {":juno:angry:No!\r\n:bf:happy:Yes: now!", {"juno|angry|No!||", "bf|happy|Yes: now!||"}},
        {":juno:angry:No!\n:bf:Yes!", {"juno||angry:No!||", "bf||Yes!||"}},  // one without an expression
        {"::\n:bf\nx\n:bf:Hm.", {"bf||Hm.||"}},
        {R"({"dialogue": [{"portrait": "bf", "text": "Hi: you", "boxState": "shout", "sound": "hey"}, {}]})",
         {"bf||Hi: you|shout|hey", "||||"}},
        {R"({"dialogue": [)", {}},
        {R"({"talk": []})", {}},
        {"", {}},
    };
    const Game world;
    for (const auto& c : cases) {
        Lines lines;
        for (const auto& l : ReadConversation(c.text)) {
            lines.push_back(l.speaker + "|" + l.expression + "|" + l.text + "|" + l.boxState + "|" + l.sound);
        }
        EXPECT_EQ(lines, c.lines) << c.text;
    }
}

class Talk : public testing::Test {
protected:
    Talk() {
        box = Object::Create("Box");
        box->SetActive(false);
        dialog = box->Add<Dialog>();
        dialog->dialogText = Object::Create("Words").Add<Text>();
        dialog->myPlayer = Object::Create("Mika");
        dialog->opPlayer = Object::Create("Juno");
    }
    void Begin(const std::string& conversation) {
        world.Write("maps/songDialogue.txt", conversation);
        dialog->Load("maps/songDialogue", [this] { ++ends; });
    }
    std::string Shown() const {
        const Text& label = *dialog->dialogText;
        return label.text.substr(0, static_cast<std::size_t>(label.visibleCharacters));
    }

    Game world;
    Ref<Object> box;
    Ref<Dialog> dialog;
    int ends = 0;
};

TEST_F(Talk, IsTypedAndTappedThrough) {
    Begin(":juno:Twenty letters here!\n:bf:Well.\n:bf:Bye.");
    EXPECT_TRUE(box->IsActive());
    EXPECT_TRUE(dialog->opPlayer->IsActive());
    EXPECT_FALSE(dialog->myPlayer->IsActive());
    world.Step(5, 0.1f);
    EXPECT_EQ(Shown(), "Twenty let");
    dialog->NextLine();  // the rest of the line
    EXPECT_EQ(Shown(), "Twenty letters here!");
    dialog->NextLine();
    world.Step(5, 0.1f);
    EXPECT_EQ(Shown(), "Well.");
    EXPECT_TRUE(dialog->myPlayer->IsActive());
    dialog->NextLine();
    EXPECT_EQ(ends, 0);
    dialog->NextLine();  // on the last line, any tap ends it
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(box->IsActive());
    dialog->End();
    EXPECT_EQ(ends, 1);
}

TEST_F(Talk, GoesOnByItselfAndATapTakesNothingFromTheNextLine) {
    dialog->autoRun = true;
    Begin(":juno:One\n:bf:Another line that takes a while\n:bf:End");
    world.Step(5, 0.1f);
    dialog->NextLine();  // in the pause after the first line
    world.Step(12, 0.1f);
    EXPECT_EQ(Shown(), "Another line that takes ");
    world.Step(60, 0.1f);
    EXPECT_EQ(ends, 1);
}

TEST_F(Talk, EndsOnceWhateverHappens) {
    const struct {
        const char* name;
        std::function<void()> happen;
    } cases[] = {
        {"no such text", [&] { dialog->Load("maps/none", [this] { ++ends; }); }},
        {"nothing to say", [&] { Begin("\n\n"); }},
        {"broken", [&] { Begin("{\"dialogue\": ["); }},
        {"hidden",
         [&] {
             Begin(":bf:Hi");
             box->SetActive(false);
         }},
        {"destroyed",
         [&] {
             Begin(":bf:Hi");
             box->DestroyNow();
         }},
    };
    for (const auto& c : cases) {
        ends = 0;
        c.happen();
        world.Step(10);
        EXPECT_EQ(ends, 1) << c.name;
        EXPECT_FALSE(box && box->IsActive()) << c.name;
    }
}

TEST_F(Talk, GivesWayToAnother) {
    Begin(":juno:This one is still typed");
    world.Step(5);
    world.Write("maps/other.txt", ":bf:One\n:juno:Two");
    dialog->Load("maps/other", {});
    EXPECT_EQ(ends, 1);
    world.Step(30);
    EXPECT_EQ(Shown(), "One");
    EXPECT_TRUE(dialog->myPlayer->IsActive());
}

TEST_F(Talk, IsInThePlayersLanguageWhereThereIsSuchAText) {
    world.Write("maps/songDialogue-de.txt", ":bf:Hallo");
    SettingController::SetCurrentLanguage(0);
    Begin(":bf:Hello");
    world.Step(10, 0.1f);
    EXPECT_EQ(Shown(), "Hallo");
}

TEST(TalkOfTheGame, IsHeardAsLongAsItsLettersCome) {
    Game game({}, World::Assets::OfTheGame);
    const auto isHeard = [] {
        return std::ranges::any_of(Sound::Heard(), [](float sample) { return std::abs(sample) > 0.005f; });
    };
    const struct {
        const char* line;
        int tapped = 1000;  // after so many frames
    } cases[] = {{":sol:Nana Fizz never closes. And listen: her machines keep the beat!"},
                 {":sol:Nana Fizz never closes. And listen: her machines keep the beat!", 25},
                 {":bf:Oh!"},
                 {":sol:Nana Fizz 的店从不关门。你听，她的洗衣机都踩着拍子呢！"},
                 {":fizz:好！"}};
    for (const auto& [line, tapped] : cases) {
        SCOPED_TRACE(line);
        auto& dialog = Object::Create("Box").Add<Dialog>();
        dialog.dialogText = Object::Create("Words").Add<Text>();
        dialog.dialogTextAsset = std::make_shared<TextAsset>();
        dialog.dialogTextAsset->text = line;
        dialog.Load("maps/none", {});
        int typed = 0, heard = 0;
        for (; dialog.IsTyping(); heard += isHeard()) {
            if (++typed == tapped) dialog.NextLine();
            game.Step();
        }
        EXPECT_GE(heard, typed * 2 / 3) << "of " << typed << " frames";
        game.Step(2);
        for (int i = 0; i < 120; ++i, game.Step()) ASSERT_FALSE(isHeard()) << i;
        dialog.End();
    }
}

}  // namespace
