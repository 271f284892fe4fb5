// Looks through all texts of the game for what a player of another language would stumble over.
#include <algorithm>
#include <regex>
#include <set>

#include "core/GameConstants.h"
#include "debug/InGameDebugController.h"
#include "engine/base/Text.h"
#include "engine/interface/Text.h"
#include "engine/scenes/TreeReader.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"
#include "engine/storage/Resources.h"
#include "menus/settings/SettingsPanel.h"
#include "tests/Game.h"
#include "ui/TextTranslatorUI.h"

using namespace game;
using testing::ElementsAreArray;

namespace fs = std::filesystem;

namespace {

// The table has the English texts as its keys, and under each of them the translations by language
// code. The world comes first, as the table is loaded from its assets.
struct Translations : testing::Test {
    const World world{{}, World::Assets::OfTheGame};
    Json table = Json::Parse(Resources::Load<TextAsset>("TextTranslator")->text);
};

// Placeholders and tags. What players read may have better colours than the words of the code.
std::multiset<std::string> Marks(const std::string& text) {
    // Takes placeholders whole, but tags only up to their equals sign or closing bracket. So a
    // translation may change the colour in a tag, but not drop the tag. In a multiset the order
    // doesn't matter, while the number does: "{0} of {1}" matches "{1}: {0}", but not "{0}".
    static const std::regex mark(R"(\{[^}]*\}|<[^>=]*(?=[=>]))");
    return {std::sregex_token_iterator(text.begin(), text.end(), mark), {}};
}

// A language may need more of them, but none can be left out.
std::ptrdiff_t LineBreaks(const std::string& text) { return std::ranges::count(text, '\n'); }

TEST_F(Translations, AreThereInEveryLanguageWithAllThatTheEnglishTextHas) {
    for (Json& member : table) {
        std::vector<std::string> languages;
        for (const Json& translation : member) {
            languages.push_back(translation.Name());
            EXPECT_NE(translation.Text(), "") << member.Name();
            EXPECT_EQ(Marks(translation.Text()), Marks(member.Name())) << translation.Text();
            EXPECT_GE(LineBreaks(translation.Text()), LineBreaks(member.Name())) << translation.Text();
        }
        // Compares the order as well, so a language that is missing, doubled or in another place
        // than in LANGUAGE_CODES fails.
        EXPECT_THAT(languages, ElementsAreArray(GameConstants::LANGUAGE_CODES)) << member.Name();
    }
}

// Those that stand in the call itself.
TEST_F(Translations, AreThereForTheTextsOfTheCode) {
    // Three steps up from this file, through assets and tests. The sources must still lie where
    // they were compiled.
    const fs::path root = fs::path(__FILE__).parent_path().parent_path().parent_path();
    // Finds a call only if its argument begins with a literal; one that is given a variable is
    // passed over. Literals that stand side by side are caught together, and the second pattern
    // finds the seam between them.
    const std::regex call(R"(\b(?:Translated|Labelled)\(((?:\s*"(?:[^"\\]|\\.)*")+))"), joint(R"("\s*")");
    int found = 0;
    for (const char* room : {"core", "ui", "content", "online", "meta", "common", "battle", "menus", "modes"}) {
        for (const auto& entry : fs::recursive_directory_iterator(root / room)) {
            if (entry.path().extension() != ".cpp") continue;
            const std::string code = Files::ReadText(entry.path());
            for (std::sregex_iterator each(code.begin(), code.end(), call), end; each != end; ++each, ++found) {
                // The seams go first, then the outer quotes, then the escapes: "Play " "again"
                // becomes Play again, the key that the running code would look up.
                const std::string literal(Trimmed(std::regex_replace((*each)[1].str(), joint, "")));
                const std::string text = Unescape(literal.substr(1, literal.size() - 2));
                EXPECT_TRUE(table.Has(text)) << entry.path() << ": \"" << text << "\" is not in TextTranslator.json";
            }
        }
    }
    // Guards the search itself: with a wrong folder or a pattern that matches nothing, the loop
    // would pass without having checked a text.
    EXPECT_GT(found, 20);
}

// True below the debug controller, or below the debug part of a settings panel. Other labels of
// that panel are for players and need a translation.
bool IsForMakers(const Text& label) {
    if (label.object().GetInParents<InGameDebugController>()) return true;
    const auto settings = label.object().GetInParents<SettingsPanel>();
    return settings && label.object().IsBelow(*settings->debugGameObject);
}

// Scenes and templates as they are written, before any code has changed a text.
TEST_F(Translations, AreThereForEveryLabelOfScenesAndTemplates) {
    const std::set<fs::path> forDevelopers{
        "scenes/Gallery.xml", "scenes/HealthBarAvatars.xml", "scenes/RecordBeats.xml", "ui/Console.xml",
        "ui/TestAdvert.xml",  "ui/TestBanner.xml",           "ui/TestQuestion.xml"};
    // Tags are removed before a letter is looked for, as their names have letters, too. A bold
    // "12" then has none and needs no translation.
    const std::regex tag("<[^>]*>"), letter("[A-Za-z]");
    const fs::path assets = Resources::Folder();
    for (const auto& entry : fs::recursive_directory_iterator(assets)) {
        const fs::path path = entry.path().lexically_relative(assets);
        if (path.extension() != ".xml" || forDevelopers.contains(path)) continue;
        const auto file = std::make_shared<XmlFile>(entry.path());
        // Other XML files hold no tree of objects, so they are left out by the name of their root.
        if (const std::string_view root = file->Root().name(); root != "scene" && root != "object") continue;
        TreeReader reader(file);
        // All the work is done in the condition. The tree may be taken only when there is nothing
        // more to read.
        while (reader.ReadMore()) {
        }
        const auto tree = reader.Take();
        for (const Text* label : tree->GetAllInChildren<Text>(Search::IncludeInactive)) {
            if (!std::regex_search(std::regex_replace(label->text, tag, ""), letter) || IsForMakers(*label)) continue;
            EXPECT_TRUE(label->object().Get<TextTranslatorUI>())
                << path << ": \"" << label->text << "\" needs a <TextTranslatorUI/> beside its <Text>. "
                << "If code writes this text, leave it empty in the file.";
            EXPECT_TRUE(table.Has(label->text)) << path << ": \"" << label->text << "\" is not in TextTranslator.json";
        }
    }
}

}  // namespace
