/*
 * Checks how labels follow the chosen language. The text that a label starts with is its key in
 * the table, and code that writes a label hands over the key with SetOriginText. A label
 * translates itself when it is first shown; after that it has to be told of a change, which Choose
 * does. The font changes along with the text, so both have to find their way back.
 */
#include "ui/TextTranslatorUI.h"

#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;

namespace {

constexpr int german = 0, english = 1;

// The English entry of Score differs from its key, so a translated label can be told from an
// untouched one. HIGH has no English entry, and LOW is not in the table at all.
const World::Files files{
    {"TextTranslator.json", R"({"Score": {"de": "Punkte", "en": "Your score"}, "HIGH": {"de": "HOCH"}})"},
    {"scenes/Labels.xml", R"(<scene>
    <object name="Title"><Text text="Score"/><TextTranslatorUI/></object>
    <object name="Empty"><Text/><TextTranslatorUI/></object>
    <object name="Height"><Text text="LOW"/><InScriptTextTranslatorUI/></object>
    <object name="Hidden" active="false"><Text text="Score"/><TextTranslatorUI/></object>
</scene>)"}};

struct Labels : testing::Test {
    Game world{files};

    // Sets title and height, which hold nothing before, so a test has to call this before it uses
    // them. The frame lets the labels of the scene start.
    void Open() {
        world.Open("Labels");
        world.Step();
        title = Scenes::FindObject("Title")->Get<Text>();
        height = Scenes::FindObject("Height")->Get<Text>();
    }
    // Hidden labels are told as well, so one that was never shown has to cope with the call.
    void Choose(int language) {
        SettingController::SetCurrentLanguage(language);
        for (auto* each : Scenes::FindAll<TextTranslatorUI>(Search::IncludeInactive)) each->OnUpdateTextLandguage();
    }
    // FindObject passes over inactive objects, so the label Hidden can only be reached through a
    // search that includes them.
    static std::string TextOf(std::string_view name) {
        for (const auto* each : Scenes::FindAll<Text>(Search::IncludeInactive)) {
            if (each->object().name == name) return each->text;
        }
        return "?";
    }

    Text *title, *height;
};

TEST_F(Labels, ComeUpInTheChosenLanguageAndReturnToEnglish) {
    // Chosen before the scene is there, so no label is told and each has to ask for the language
    // itself.
    SettingController::SetCurrentLanguage(german);
    Open();
    EXPECT_EQ(title->text, "Punkte");
    EXPECT_EQ(TextOf("Empty"), "");
    Choose(english);
    EXPECT_EQ(title->text, "Your score");
    // The label now reads Your score, which is no key. German comes back only if the label has
    // kept Score.
    Choose(german);
    EXPECT_EQ(title->text, "Punkte");
}

TEST_F(Labels, KeepTheirDecorativeFontForEnglish) {
    Open();
    // An empty font will do, as the test only compares which font is set.
    const auto decorative = std::make_shared<Font>(nullptr);
    Object& label = Object::Create("Decorated");
    label.Add<Text>().font = decorative;
    label.Add<TextTranslatorUI>();
    const Text& text = *label.Get<Text>();
    world.Step();
    EXPECT_EQ(text.font, decorative);
    // German replaces the font by the built-in one, so the label has to remember its own for the
    // way back.
    Choose(german);
    EXPECT_EQ(text.font, Font::BuiltIn());
    Choose(english);
    EXPECT_EQ(text.font, decorative);
}

TEST_F(Labels, ThatCodeWritesFollowItsEnglishText) {
    Open();
    Choose(german);
    EXPECT_EQ(height->text, "LOW");  // nothing is known about it yet
    height->object().Get<InScriptTextTranslatorUI>()->SetOriginText("HIGH");
    Choose(german);
    EXPECT_EQ(height->text, "HOCH");
}

TEST_F(Labels, ThatWereNeverShownWaitUntilTheyAre) {
    Open();
    Choose(german);
    EXPECT_EQ(TextOf("Hidden"), "Score");
    // No frame follows, so activation itself has to translate. The label would otherwise be seen
    // in the old language for a moment.
    for (const auto* each : Scenes::FindAll<Text>(Search::IncludeInactive)) each->object().SetActive(true);
    EXPECT_EQ(TextOf("Hidden"), "Punkte") << "before the next picture";
}

TEST_F(Labels, AreEnglishWhileLanguagesAreSwitchedOff) {
    GameConstants::SETTING_LANGUAGE_ENABLE = 0;
    SettingController::SetCurrentLanguage(german);
    Open();
    EXPECT_EQ(title->text, "Your score");
    // The font was never set and must stay so, though German was chosen.
    EXPECT_EQ(title->font, nullptr);
}

}  // namespace
