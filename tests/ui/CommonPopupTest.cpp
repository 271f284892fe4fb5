#include "ui/CommonPopup.h"

#include "engine/input/Input.h"
#include "tests/Game.h"
#include "ui/InstantiateResource.h"
#include "ui/Popup.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class MessageBox : public testing::Test {
protected:
    MessageBox() { game.Step(2); }

    std::vector<std::string> Captions() const {
        std::vector<std::string> captions;
        for (const Button* button : popup.container->GetAllInChildren<Button>()) {
            if (const Text* caption = button->object().GetInChildren<Text>()) captions.push_back(caption->text);
        }
        return captions;
    }
    void Tap(const Object& object) {
        game.Step();  // laid out
        Tap(Vector2(object.WorldPosition()));
    }
    void Tap(Vector2 place) {
        Input::FeedTouch(0, TouchPhase::Began, place);
        Input::FeedTouch(0, TouchPhase::Ended, place);
        game.Step(2);
    }
    Action Tell(std::string what) {
        return [this, what] { told.push_back(what); };
    }

    Game game{{}, World::Assets::OfTheGame};
    CommonPopup& popup = InstantiateResource<CommonPopup>("ui/CommonPopup");
    std::vector<std::string> told;
};

TEST_F(MessageBox, HasTheButtonsOfItsLastMessage) {
    popup.Show("Title", "Message", "1", {}, "2", {}, "3", {}, "4", {}, true);
    EXPECT_THAT(Captions(), ElementsAre("1", "2", "3", "4"));
    popup.Show("Title", "Message", "a", {}, "b", {}, "c", {}, true);
    EXPECT_THAT(Captions(), ElementsAre("a", "b", "c"));
    popup.Show("Title", "Message", "x", {}, "y", {}, true);
    EXPECT_THAT(Captions(), ElementsAre("x", "y"));
    popup.Show("Title", "Other message", true);
    EXPECT_THAT(Captions(), ElementsAre("x", "y")) << "no buttons named: those of the last time";
    popup.Show("Title", "Message", "OK", {}, true);
    EXPECT_THAT(Captions(), ElementsAre("OK"));
}

TEST_F(MessageBox, StaysOpenUntilItIsHidden) {
    popup.Show("Title", "Message", "Go", Tell("go"), "Nothing", {}, false);
    Tap(popup.button1->object());
    Tap(popup.button2->object());
    Tap({5, 5});
    EXPECT_TRUE(popup.container->IsActive());
    popup.Show("Title", "Message", true);
    Tap(popup.messageText->object());
    EXPECT_TRUE(popup.container->IsActive()) << "a tap on the box itself";
    Tap({5, 5});
    EXPECT_FALSE(popup.container->IsActive()) << "a tap beside it";
    EXPECT_THAT(told, ElementsAre("go"));
}

TEST_F(MessageBox, CanShowTheNextMessageFromAButton) {
    const std::string reason(100, '.');  // too long to be kept inside of the action
    popup.Show(
        "Error", "First", "Why?",
        [this, reason] {
            popup.Show("Error", "Second", "OK", {}, true);
            told.push_back(reason);
        },
        true);
    Tap(popup.button1->object());
    EXPECT_EQ(popup.messageText->text, "Second");
    EXPECT_THAT(told, ElementsAre(reason));
}

TEST_F(MessageBox, KeepsItsIconUntilAnotherIsGiven) {
    const auto isSeen = [&] { return popup.icon->object().IsActiveInHierarchy(); };
    popup.ShowWithIcon("Title", "Message", popup.iconNoWifi, "OK", nullptr, true);
    EXPECT_TRUE(isSeen());
    EXPECT_EQ(popup.icon->sprite, popup.iconNoWifi);
    popup.Show("Title", "Message", "OK", {}, true);
    EXPECT_TRUE(isSeen());
    popup.ShowWithIcon("Title", "Message", nullptr, true);
    EXPECT_FALSE(isSeen());
    popup.Show("Title", "Message", true);
    EXPECT_FALSE(isSeen());
}

TEST_F(MessageBox, StaysOnTheScreenWithLongTexts) {
    const std::string sentence = "Bitte überprüfe deine Internetverbindung und versuche es noch einmal. ";
    std::string novel;
    for (int i = 0; i < 30; ++i) novel += sentence;
    popup.ShowWithIcon(sentence, novel, popup.iconNoWifi, sentence, nullptr, sentence, nullptr, sentence, nullptr,
                       sentence, nullptr, true);
    game.Step(30);
    const Rect box = popup.container->Find("Opening/Panel")->Get<Image>()->WorldBounds();
    EXPECT_GT(box.y, 0);
    EXPECT_LT(box.y + box.height, 1280);
    EXPECT_LT(popup.button1Text->WorldBounds().width, popup.button1->object().Size().x);

    const auto& message = popup.messageText->object();
    const float top = message.WorldPosition().y;
    Input::FeedTouch(0, TouchPhase::Began, box.Center());
    for (float y = 10; y < 100; y += 10) {
        Input::FeedTouch(0, TouchPhase::Moved, box.Center() + Vector2(0, y));
        game.Step();
    }
    Input::FeedTouch(0, TouchPhase::Ended, box.Center() + Vector2(0, 100));
    game.Step(300);
    EXPECT_GT(message.WorldPosition().y, top + 50) << "the rest of the message can be read";
    popup.Show(sentence, novel, true);
    game.Step(2);
    EXPECT_NEAR(message.WorldPosition().y, top, 1) << "the next one starts at its beginning";
}

TEST(Popup, JumpsAwayAndBack) {
    Game game({{"scenes/S.xml", R"(<scene><object name="Canvas"><Canvas/>
        <object name="Away" position="0 -900"/><object name="Here" position="10 20"/>
        <object name="Panel" active="false"><Popup hidePos="Away" showPos="Here"/></object>
    </object></scene>)"}});
    game.Open("S");
    Popup& popup = *Scenes::Find<Popup>(Search::IncludeInactive);
    popup.showPopup();
    game.Step();
    EXPECT_TRUE(popup.IsActive());
    EXPECT_TRUE(popup.isShow());
    EXPECT_EQ(popup.object().position, Vector3(10, 20, 0));
    popup.ReShow();
    EXPECT_FALSE(popup.isShow());
    EXPECT_EQ(popup.object().position, Vector3(0, -900, 0));
    game.Step(1, 0.15f);
    EXPECT_FALSE(popup.isShow());
    game.Step(1, 0.1f);
    EXPECT_TRUE(popup.isShow());
    EXPECT_EQ(popup.object().position, Vector3(10, 20, 0));
}

}  // namespace
