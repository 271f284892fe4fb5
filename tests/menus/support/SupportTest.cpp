// A player writes to us, with a real server that answers in many ways.
#include "core/text/TextTranslator.h"
#include "engine/interface/Button.h"
#include "engine/services/ServiceSettings.h"
#include "menus/support/CustomerSupportButton.h"
#include "menus/support/CustomerSupportController.h"
#include "tests/OnlineGame.h"
#include "ui/AlphaLoading.h"
#include "ui/Toast.h"

using namespace game;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct SupportScreen : testing::Test {
    OnlineGame game{{}, World::Assets::OfTheGame};
    Ref<CustomerSupportController> screen;

    void Enter() {
        game.Open("ModeSelect4");
        game.Step();
        Scenes::Find<CustomerSupportButton>()->object().Get<Button>()->Click();
        screen = Scenes::Find<CustomerSupportController>();
        game.Step();
    }
    void Open(SupportForm& form) {
        Press(&form == screen->submitEmailUI.Get() ? "Content/Panel/Follow" : "Content/Panel/Write");
        EXPECT_TRUE(game.StepUntil([&] { return form.object().IsActive(); }));
        game.Step(60);
    }
    void Press(const std::string& button) {
        Scenes::FindObject("Support/SafeArea/" + button)->Get<Button>()->Click();
        game.Step();
    }
    static bool IsCovered() { return Scenes::Find<AlphaLoading>(); }

    // Presses a button, and gives what the player is told in the end.
    std::string Answer(const std::string& button) {
        for (Toast* old : Scenes::FindAll<Toast>()) old->object().SetActive(false);
        Press(button);
        EXPECT_TRUE(game.StepUntil([] { return Scenes::Find<Toast>(); }));
        EXPECT_TRUE(game.StepUntil([] { return !IsCovered(); }));
        return Scenes::Find<Toast>()->toastText->text;
    }
};

TEST_F(SupportScreen, TakesAnAddressForNewsOnce) {
    Enter();
    SubmitEmailUI& news = *screen->submitEmailUI;
    Open(news);
    const std::string send = "News/Opening/Panel/Buttons/Send";
    for (const char* wrong : {"", "kit", "kit@example", "a b@example.org"}) {
        news.emailInput->text = wrong;
        EXPECT_EQ(Answer(send), Translated("Please submit your correct email!")) << wrong;
    }
    const std::string path = "/supporter/follow-us";
    EXPECT_THAT(game.server.Requests(path), IsEmpty());
    news.emailInput->text = "Kit@Example.org";
    for (const char* bad : {R"({"success": false})", "<html>", "{}"}) {
        game.server.Answer(path, Gives(bad));
        EXPECT_EQ(Answer(send), Translated("Submit failed, please try again!")) << bad;
        EXPECT_TRUE(news.object().IsActive()) << "what was written is still there";
    }
    game.server.Answer(path);
    EXPECT_EQ(Answer(send), Translated("Success!"));
    EXPECT_FALSE(news.object().IsActive());

    Enter();
    Open(*screen->submitEmailUI);
    EXPECT_EQ(screen->submitEmailUI->emailInput->text, "Kit@Example.org");
    EXPECT_EQ(Answer(send), Translated("Your email is already submitted"));
    EXPECT_THAT(game.server.Requests(path), SizeIs(4));
}

TEST_F(SupportScreen, SendsALetter) {
    Enter();
    SubmitFeedbackUI& letter = *screen->submitFeedbackUI;
    Open(letter);
    const std::string send = "Feedback/Opening/Panel/Buttons/Send", path = "/supporter/feedback";
    letter.emailInput->text = "kit@example.org";
    EXPECT_EQ(Answer(send), Translated("Please input your feedback!"));
    letter.feedbackInput->text = "More trams!\nAnd snails.";
    letter.feedbackType->Choose(2);
    const std::pair<const char*, const char*> answers[] = {
        {R"({"success": false, "message": "We are full."})", "We are full."},
        {R"({"success": false, "message": ""})", "Submit feedback failed, please try again!"},
        {"[]", "Submit feedback failed, please try again!"},
    };
    for (const auto& [answer, told] : answers) {
        game.server.Answer(path, Gives(answer));
        EXPECT_EQ(Answer(send), Translated(told));
        EXPECT_TRUE(letter.object().IsActive());
    }
    game.server.Answer(path);
    EXPECT_EQ(Answer(send), Translated("Success!"));
    EXPECT_FALSE(letter.object().IsActive());
    Json sent = game.server.Data()["feedback"][0];
    EXPECT_EQ(sent["type"].Int(), static_cast<int>(FeedbackType::NewFeature));
    EXPECT_EQ(sent["content"].Text(), "More trams!\nAnd snails.");
    EXPECT_EQ(sent["email"].Text(), "kit@example.org");

    Open(letter);
    EXPECT_EQ(letter.feedbackInput->text, "") << "the next letter is another one";
    EXPECT_EQ(letter.emailInput->text, "kit@example.org");
}

TEST_F(SupportScreen, AsksWhoThePlayerIsEachTimeItOpens) {
    const std::string path = "/supporter/user-information";
    game.server.Answer(path, Gives(R"({"email": "kit@example.org"})"));
    Enter();
    Open(*screen->submitEmailUI);
    EXPECT_EQ(screen->submitEmailUI->emailInput->text, "kit@example.org");
    screen->submitEmailUI->Hide();
    screen->object().SetActive(false);
    game.server.Answer(path, Gives(R"({"email": "new@example.org"})"));
    screen->object().SetActive(true);
    Open(*screen->submitEmailUI);
    EXPECT_EQ(screen->submitEmailUI->emailInput->text, "new@example.org");
}

// In real time, as a player would wait.
TEST_F(SupportScreen, GoesOnWhenNobodyAnswers) {
    ServiceSettings::Set("message.maxSilence", "1");
    game.server.Answer("/supporter/user-information", SaysNothing());
    game.server.Answer("/supporter/feedback", SaysNothing());
    Enter();
    Open(*screen->submitFeedbackUI);
    EXPECT_EQ(screen->submitFeedbackUI->emailInput->text, "");
    screen->submitFeedbackUI->emailInput->text = "kit@example.org";
    screen->submitFeedbackUI->feedbackInput->text = "Hello?";
    EXPECT_EQ(Answer("Feedback/Opening/Panel/Buttons/Send"), Translated("Submit feedback failed, please try again!"));
    game.server.Stop();
    EXPECT_EQ(Answer("Feedback/Opening/Panel/Buttons/Send"), Translated("Submit feedback failed, please try again!"));
    GameConstants::IS_CALL_API_REQUEST = 0;
    EXPECT_EQ(Answer("Feedback/Opening/Panel/Buttons/Send"), Translated("Submit feedback failed, please try again!"));
}

// By a finger that was on the way back before the wait began.
TEST_F(SupportScreen, CanBeClosedWhileItWaits) {
    game.server.Answer("/supporter/user-information", SaysNothing());
    Enter();
    Press("Content/Panel/Write");
    EXPECT_TRUE(IsCovered());
    screen->object().SetActive(false);
    game.Step(60);
    EXPECT_FALSE(IsCovered());
}

TEST_F(SupportScreen, LeadsOnlyToPagesThatAreThere) {
    Enter();
    EXPECT_FALSE(screen->pages->IsActive());
    screen->object().SetActive(false);
    GameConstants::VIDEO_CHANNEL_LINK = "https://videos.example/us";
    screen->object().SetActive(true);
    EXPECT_TRUE(screen->youtubeButton->IsActive());
    EXPECT_FALSE(screen->discordButton->IsActive());
}

}  // namespace
