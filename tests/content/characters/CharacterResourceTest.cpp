/*
 * Checks how a character's record leads to its model, its voice switch and its icon. The fixture
 * runs each load on a host component and turns the result into a word: the name of the loaded
 * object, "failed" or "nothing". Records are loaded both directly and through SelectedCharacter,
 * which treat a missing model differently.
 */
#include "content/characters/CharacterResource.h"

#include "content/characters/ISinger.h"
#include "content/characters/SelectedCharacter.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"
#include "tests/content/loading/Outcome.h"

using namespace game;
using testing::IsEmpty;

namespace {

// A singer that does nothing. It is described below so that the object files can name it, which
// sets juno apart from the lamp.
class TestSinger : public Component, public ISinger {
public:
    void Sing(int) override {}
    void SingLongStart(int) override {}
    void SingLongEnd(int) override {}
    void MissNote(int) override {}
};
DESCRIBE(TestSinger, BASE(Component))

const Game::Files files = {
    {"characters/juno.xml", R"(<CharacterResource id="juno"/>)"},
    {"chars/juno.xml", R"(<object name="Juno"><TestSinger/></object>)"},
    {"chars/lamp.xml", R"(<object name="Lamp"/>)"},
    {"secret/juno.xml", R"(<object name="Secret"><TestSinger/></object>)"},
};

struct Characters : testing::Test {
    Game game{files};
    Component& host = Object::Create("Host").Add<TestSinger>();

    std::string Load(Routine load) { return OutcomeOf(std::move(load), host, game); }
};

TEST_F(Characters, ComeFromTheFolderOfTheirRecord) {
    // The record names no folder, so the model comes from the default one, as chars/juno.xml.
    const auto juno = Resources::Load<CharacterResource>("characters/juno");
    ASSERT_TRUE(juno);
    EXPECT_TRUE(juno->IsDownloaded());
    EXPECT_EQ(Load(juno->LoadModel(host)), "Juno");
    EXPECT_EQ(Load(SelectedCharacter::ForGirlfriend(juno)->LoadModel(host)), "Juno");
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Characters, MayBeMissing) {
    // Apart from "none", the cases point at secret/juno.xml, which exists and has a singer. They
    // fail because of the way the id or folder is written, not for want of a file.
    const struct {
        std::string id, folder;
    } cases[] = {{"none", "chars"}, {"../secret/juno", "chars"}, {"juno", "chars/../secret"}, {"juno", "/secret"}};
    for (const auto& [id, folder] : cases) {
        const auto missing = std::make_shared<CharacterResource>();
        missing->id = id;
        missing->prefabFolder = folder;
        EXPECT_FALSE(missing->IsDownloaded()) << id;
        EXPECT_EQ(Load(missing->LoadModel(host)), "failed") << id;
        // Through SelectedCharacter the same missing model ends quietly, without an object and
        // without a failure.
        EXPECT_EQ(Load(SelectedCharacter::ForOpponent(missing)->LoadModel(host)), "nothing") << id;
    }
    const auto lamp = std::make_shared<CharacterResource>();
    lamp->id = "lamp";
    EXPECT_EQ(Load(lamp->LoadModel(host)), "failed") << "it can't sing";
    EXPECT_EQ(Load(EmptyCharacterResource::Default()->LoadModel(host)), "failed");
}

TEST_F(Characters, AreMutedOneByOne) {
    CharacterResource juno, mika;
    juno.id = "juno";
    mika.id = "mika";
    EXPECT_TRUE(juno.IsVoiceEnabled());
    juno.SetIsVoiceEnabled(false);
    EXPECT_FALSE(juno.IsVoiceEnabled());
    EXPECT_TRUE(mika.IsVoiceEnabled());
    juno.SetIsVoiceEnabled(true);
    EXPECT_TRUE(juno.IsVoiceEnabled());
}

TEST_F(Characters, ShowTheIconOfTheirRendererInPlaceOfAMissingOne) {
    CharacterResource juno;
    EXPECT_EQ(juno.Icon(), nullptr);
    auto& renderer = Object::Create("Icon").Add<SpriteRenderer>();
    // The renderer gets its sprite only after this, so Icon() has to look at it when asked. A
    // sprite of the record's own goes first.
    juno.iconRenderer = renderer;
    renderer.sprite = std::make_shared<Sprite>();
    EXPECT_EQ(juno.Icon(), renderer.sprite);
    juno.iconSprite = std::make_shared<Sprite>();
    EXPECT_EQ(juno.Icon(), juno.iconSprite);
}

}  // namespace
