// What singers say to each other before and after songs.
#include <set>

#include "battle/characters/Character.h"
#include "core/GameConstants.h"
#include "engine/base/Text.h"
#include "tests/Game.h"
#include "ui/Dialog.h"

using namespace game;
using testing::ElementsAreArray;

namespace {

struct StageTalk : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
    Ref<Text> words;  // in the bubble
    // The height of three lines, measured once in the constructor. No line of a talk may need
    // more.
    float mostHeight = 0;

    StageTalk() {
        game.Open("Gallery");
        Object& talk = Instantiate(Resources::Load<Template>("battle/Talk")->Root());
        talk.SetActive(true);
        // The bubble is switched on and gets one frame before its text is used as a measure.
        game.Step();
        words = talk.Get<Dialog>()->dialogText;
        mostHeight = HeightOf("three\nshort\nlines");
    }
    // Writes the line into the bubble itself and leaves it there. The height is that at the
    // bubble's own width, so a long line without breaks may also count as several.
    float HeightOf(const std::string& line) const {
        words->text = line;
        return words->WantedSize(words->object().Size().x).y;
    }
    // Each with its expression, if it has any.
    std::vector<std::string> SpeakersOf(const std::string& path) const {
        std::vector<std::string> speakers;
        const auto text = Resources::Load<TextAsset>(path);
        // A missing file is read as an empty text instead of ending the test, so the caller can
        // say which talk lacks it.
        for (const ConversationLine& line : ReadConversation(text ? text->text : "")) {
            // The expression becomes part of the name, so a translation with another expression
            // fails the comparison, just like one with another speaker.
            speakers.push_back(LowerCase(line.speaker) + line.expression);
            EXPECT_LE(HeightOf(line.text), mostHeight) << "Too long in " << path << ": " << line.text;
        }
        return speakers;
    }
};

TEST_F(StageTalk, IsShortInEveryLanguageAndSaidByThoseWhoArePresent) {
    for (const std::string& path : Resources::List("maps", typeid(Template))) {
        const auto stage = Resources::Load<Template>(path);
        if (!stage) continue;                        // it is how something moves
        std::set<std::string> present{"bf", "sol"};  // everywhere
        for (const auto* singer : stage->Root().GetAllInChildren<Character>(Search::IncludeInactive)) {
            present.insert(LowerCase(singer->object().name));
        }
        for (const auto* dialog : stage->Root().GetAllInChildren<Dialog>(Search::IncludeInactive)) {
            if (dialog->dialogTextId.empty()) continue;  // a template
            const std::string text = "maps/" + dialog->dialogTextId;
            const auto speakers = SpeakersOf(text);
            EXPECT_FALSE(speakers.empty()) << path << " needs the text " << text;
            for (const std::string& name : speakers) EXPECT_TRUE(present.contains(name)) << name << " in " << text;
            for (const std::string& language : GameConstants::LANGUAGE_CODES) {
                // The English text has no ending, the others have their code, as in "-ja". They
                // need the same speakers in the same order, and as many lines.
                if (language != "en") EXPECT_THAT(SpeakersOf(text + "-" + language), ElementsAreArray(speakers));
            }
        }
    }
}

}  // namespace
