#include "core/text/TextTranslator.h"

#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/text/TextLayout.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr int german = 0, english = 1, french = 3, japanese = 5, chinese = 10;

const World::Files table{{"TextTranslator.json", R"({
    "Score": {"de": "Punkte", "en": "Score", "fr": ""},
    "TRY_WEEK": {"en": "TRY IT"},
    "text_1": {"de": "Ja", "en": "Yes", "fr": null}
})"}};

TEST(TextTranslator, ShowsTheLanguageOfThePlayerAndElseTheTextItself) {
    const struct {
        int isEnabled, language;
        std::string_view text, shown;
    } cases[] = {
        {1, german, "Score", "Punkte"},    {1, english, "Score", "Score"},     {1, french, "Score", "Score"},
        {1, german, "Unknown", "Unknown"}, {1, english, "TRY_WEEK", "TRY IT"}, {1, german, "TRY_WEEK", "TRY_WEEK"},
        {0, german, "Score", "Score"},     {0, german, "TRY_WEEK", "TRY IT"},  {1, german, "", ""},
    };
    const Game world(table);
    auto& translator = TextTranslator::Instance();
    for (const auto& [isEnabled, language, text, shown] : cases) {
        GameConstants::SETTING_LANGUAGE_ENABLE = isEnabled;
        SettingController::SetCurrentLanguage(language);
        EXPECT_EQ(translator.GetCurrentLanguageTextByContentDefault(text), shown) << isEnabled << language;
        EXPECT_EQ(translator.GetCurrentLanguageText("text_3000", text), shown);
    }
}

TEST(TextTranslator, UsesTheBuiltInFontForAllLanguagesButEnglish) {
    const Game world(table);
    const auto decorative = std::make_shared<Font>(nullptr);
    const auto& translator = TextTranslator::Instance();
    SettingController::SetCurrentLanguage(english);
    EXPECT_EQ(translator.GetFontByCurrentLanguage(decorative), decorative);
    SettingController::SetCurrentLanguage(german);
    EXPECT_EQ(translator.GetFontByCurrentLanguage(decorative), Font::BuiltIn());
    GameConstants::SETTING_LANGUAGE_ENABLE = 0;
    EXPECT_EQ(translator.GetFontByCurrentLanguage(decorative), decorative);
}

const Face* FaceOf(const char* text) {
    TextLayout layout;
    layout.Set(text, {});
    return layout.GlyphsOf(layout.Lines()[0])[0].face;
}

TEST(TextTranslator, HasChineseCharactersDrawnAsTheLanguageWritesThem) {
    Game world(table);
    SettingController::SetCurrentLanguage(japanese);
    EXPECT_EQ(FaceOf("設定"), FaceOf("設定する")) << "many Japanese words have nothing else";
    world.Restart();
    TextTranslator::Instance();
    EXPECT_EQ(FaceOf("設定"), FaceOf("設定する"));
    SettingController::SetCurrentLanguage(chinese);
    EXPECT_NE(FaceOf("設定"), FaceOf("設定する"));
}

TEST(TextTranslator, DistrustsAnIdentifierWhoseEnglishTextHasChanged) {
    const Game world(table);
    auto& translator = TextTranslator::Instance();
    EXPECT_EQ(translator.GetText("text_1", "Yes", "de"), "Ja");
    EXPECT_EQ(translator.GetText("text_1", "Yes!", "de"), "Yes!");
    EXPECT_EQ(translator.GetText("text_1", "Yes", "fr"), "Yes");
    EXPECT_EQ(translator.GetText("text_2", "Yes", "de"), "");
    EXPECT_EQ(translator.GetText("text_1", "de"), "Ja");
    EXPECT_EQ(translator.GetText("text_1", "it"), "");
    EXPECT_EQ(translator.GetText("text_2", "de"), "");
    GameConstants::SETTING_LANGUAGE_ENABLE = 0;
    EXPECT_EQ(translator.GetText("text_2", "Yes", "de"), "Yes");
}

TEST(TextTranslator, LeavesTheGameInEnglishWhenItsTableIsMissingOrBroken) {
    for (const World::Files& files : {World::Files{}, {{"TextTranslator.json", R"({"Score": {"de": "Punkte)"}}}) {
        const Game world(files);
        SettingController::SetCurrentLanguage(german);
        EXPECT_EQ(TextTranslator::Instance().GetCurrentLanguageTextByContentDefault("Score"), "Score");
        if (files.empty()) {
            EXPECT_THAT(world.problems, IsEmpty());
        } else {
            EXPECT_THAT(world.problems, ElementsAre(HasSubstr("The game stays English")));
        }
    }
}

}  // namespace
