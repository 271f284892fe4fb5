#include "core/web/WebRequestClient.h"

#include <atomic>

#include "engine/objects/Describe.h"
#include "tests/Game.h"
#include "tests/engine/web/WebServer.h"

using namespace game;
using testing::AnyOf;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

struct Score {
    std::string name;
    int score = 0;
};

// The status and text of the response, or the message of the error.
std::string OutcomeOf(Routine request, Game& game) {
    std::string outcome = "none";
    game.StepUntil([&] {
        const Operation* wait = request.HasStarted() ? request.Current().operation : nullptr;
        if (wait && !wait->IsDone()) return false;
        if (!request.Advance()) return true;
        if (const auto* response = request.Current<WebResponse>()) {
            outcome = Format("{0} {1}", response->status, response->ReadText());
        } else if (const auto* error = request.Current<WebError>()) {
            outcome = error->message;
        }
        return false;
    });
    return outcome;
}

TEST(WebRequestClient, TellsAResponseFromNone) {
    WebServer server({
        {"/whole", Says("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\n{}")},
        {"/missing", Says("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nlost")},
        {"/fails", Says("HTTP/1.1 500 Oh\r\nContent-Length: 4\r\n\r\noops")},
        {"/garbage", Says("\x01\x02 no web server\r\n\r\n")},
        {"/half", Says("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf")},
        {"/unpackable", Says("HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 4\r\n\r\nnope")},
    });
    const std::string none = "Connection error!!!";
    const struct {
        std::string url, outcome;
    } cases[] = {
        {server.Url("/whole"), "200 {}"},
        {server.Url("/missing"), "404 lost"},
        {server.Url("/fails"), "500 oops"},
        {server.Url("/garbage"), none},
        {server.Url("/half"), none},
        {server.Url("/unpackable"), none},
        {"http://127.0.0.1:1/nobody-there", none},
        {"file:///etc/hostname", none},
    };
    Game game;
    WebRequestClient client;
    for (const auto& [url, outcome] : cases) {
        EXPECT_EQ(OutcomeOf(client.Get(url), game), outcome) << url;
        EXPECT_EQ(OutcomeOf(client.Post(url, Score()), game), outcome) << url;
    }
}

TEST(WebRequestClient, SendsWhatItIsGiven) {
    std::string request;
    WebServer server({{"/score", [&](WebServer::Caller& caller) {
                           request = caller.request;
                           caller.Send("HTTP/1.1 200 OK\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
                       }}});
    Game game;
    WebRequestClient client;
    const std::string url = server.Url("/score");

    OutcomeOf(client.Get(url, {{"cloudToken", "abc"}}, WebFields{{"a", "x y"}, {"b", "1&2"}}), game);
    EXPECT_THAT(request, StartsWith("GET /score?a=x%20y&b=1%262 "));
    EXPECT_THAT(request, HasSubstr("\r\ncloudToken: abc\r\n"));
    OutcomeOf(client.Get(url, {}, WebFields()), game);
    EXPECT_THAT(request, AnyOf(StartsWith("GET /score? "), StartsWith("GET /score "))) << "newer curls leave it out";

    OutcomeOf(client.Post(url, Score{"Đỏ 😀", 5}, {{"Content-Type", "text/plain"}}), game);
    EXPECT_THAT(request, HasSubstr("\r\nContent-Type: application/json\r\n"));
    EXPECT_THAT(request, Not(HasSubstr("text/plain")));
    EXPECT_THAT(request, HasSubstr(R"({"name":"\u0110\u1ECF \uD83D\uDE00","score":5})"));
}

TEST(WebRequestClient, ASilentServerHoldsNobodyUp) {
    std::atomic<bool> came = false, gone = false;
    WebServer server({{"/silent", [&](WebServer::Caller& caller) {
                           came = true;
                           caller.WaitUntilGone();
                           gone = true;
                       }}});
    Game game;
    Routine request = WebRequestClient().Get(server.Url("/silent"));
    EXPECT_TRUE(game.StepUntil([&] {
        EXPECT_TRUE(request.Advance());
        EXPECT_TRUE(request.Current<WebProgress>());
        return came.load();
    }));
    request = {};
    EXPECT_TRUE(game.StepUntil([&] { return gone.load(); })) << "a request that nobody waits for is cancelled";
}

DESCRIBE(Score, FIELDS(name, score))

}  // namespace
