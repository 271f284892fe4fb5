#include "engine/web/Web.h"

#include <atomic>
#include <chrono>

#include "tests/engine/World.h"
#include "tests/engine/web/WebServer.h"

using namespace engine;
using namespace std::chrono_literals;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

WebServer::Talk Redirects(const std::string& url) {
    return Says("HTTP/1.1 302 Found\r\nLocation: " + url + "\r\nContent-Length: 0\r\n\r\n");
}

TEST(Web, TellsHowEachRequestEnded) {
    const std::string bytes("a\0\xff b", 5);
    WebServer server({
        {"/whole", Says("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\n" + bytes)},
        {"/open", Says("HTTP/1.0 200 OK\r\n\r\n" + bytes)},
        {"/empty", Says("HTTP/1.1 204 No Content\r\n\r\n")},
        {"/moved", Redirects("/whole")},
        {"/missing", Says("HTTP/1.1 404 Not Found\r\nContent-Length: 5\r\n\r\n" + bytes)},
        {"/fails", Says("HTTP/1.1 500 Oh\r\nContent-Length: 2\r\n\r\n{}")},
        {"/garbage", Says("\x01\x02 no web server\r\n\r\n")},
        {"/closes", Says("")},
        {"/half", Says("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf")},
        {"/silent", [](WebServer::Caller& caller) { caller.WaitUntilGone(); }},
        {"/stalls",
         [](WebServer::Caller& caller) {
             caller.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
             caller.WaitUntilGone();
         }},
        {"/slow",
         [bytes](WebServer::Caller& caller) {
             caller.Send("HTTP/1.1 200 OK\r\nContent-Length: 8000\r\n\r\n");
             for (int i = 0; i < 8; ++i) {
                 std::this_thread::sleep_for(300ms);
                 caller.Send(std::string(1000, 'x'));
             }
         }},
        {"/drips",
         [](WebServer::Caller& caller) {
             caller.Send("HTTP/1.1 200 OK\r\nContent-Length: 1000000\r\n\r\n");
             while (caller.IsThere()) {
                 std::this_thread::sleep_for(100ms);
                 caller.Send("x");
             }
         }},
        {"/endless",
         [](WebServer::Caller& caller) {
             caller.Send("HTTP/1.1 200 OK\r\n\r\n");
             while (caller.IsThere()) caller.Send(std::string(10000, 'x'));
         }},
        {"/unpackable", Says("HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 4\r\n\r\nnope")},
        {"/circle", Redirects("/circle")},
        {"/file", Redirects("file:///etc/hostname")},
    });
    const struct {
        std::string url;
        WebResult result;
        int status;
        std::string body;
    } cases[] = {
        {server.Url("/whole"), WebResult::Success, 200, bytes},
        {server.Url("/open"), WebResult::Success, 200, bytes},
        {server.Url("/empty"), WebResult::Success, 204, ""},
        {server.Url("/moved"), WebResult::Success, 200, bytes},
        {server.Url("/missing"), WebResult::ProtocolError, 404, bytes},
        {server.Url("/fails"), WebResult::ProtocolError, 500, "{}"},
        {server.Url("/garbage"), WebResult::ConnectionError, 0, ""},
        {server.Url("/closes"), WebResult::ConnectionError, 0, ""},
        {server.Url("/half"), WebResult::ConnectionError, 200, ""},
        {server.Url("/silent"), WebResult::ConnectionError, 0, ""},
        {server.Url("/stalls"), WebResult::ConnectionError, 200, ""},
        {server.Url("/slow"), WebResult::Success, 200, std::string(8000, 'x')},
        {server.Url("/drips"), WebResult::ConnectionError, 200, ""},
        {server.Url("/endless"), WebResult::ConnectionError, 200, ""},
        {server.Url("/unpackable"), WebResult::DataError, 200, ""},
        {server.Url("/circle"), WebResult::ConnectionError, 302, ""},
        {server.Url("/file"), WebResult::ConnectionError, 302, ""},
        {"http://127.0.0.1:1/", WebResult::ConnectionError, 0, ""},
        {"file:///etc/hostname", WebResult::ConnectionError, 0, ""},
        {"no address", WebResult::ConnectionError, 0, ""},
        {"", WebResult::ConnectionError, 0, ""},
    };
    World world;
    std::vector<Shared<WebAnswer>> answers;  // all at once
    for (const auto& each : cases) answers.push_back(Web::Send({.url = each.url, .maxSilence = 2, .maxSize = 100000}));
    ASSERT_TRUE(world.StepUntil([&] {
        return std::all_of(answers.begin(), answers.end(), [](const auto& answer) { return answer->IsDone(); });
    }));
    for (std::size_t i = 0; i < answers.size(); ++i) {
        const WebAnswer& answer = *answers[i];
        EXPECT_EQ(answer.result, cases[i].result) << cases[i].url << " " << answer.error;
        EXPECT_EQ(answer.status, cases[i].status) << cases[i].url;
        EXPECT_EQ(answer.body, cases[i].body) << cases[i].url;
        EXPECT_EQ(answer.error.empty(), answer.result == WebResult::Success) << cases[i].url;
    }
}

TEST(Web, SendsWhatItIsGiven) {
    std::string request;
    WebServer server({{"/score", [&](WebServer::Caller& caller) {
                           request = caller.request;
                           caller.Send("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
                       }}});
    const std::string large(900000, 'x');
    const struct {
        WebRequest request;
        std::string firstLine, body;
    } cases[] = {
        {{.url = server.Url("/score?a=b%20c")}, "GET /score?a=b%20c HTTP/1.1\r\n", ""},
        {{.url = server.Url("/score"), .body = "{}"}, "GET /score HTTP/1.1\r\n", "{}"},
        {{.url = server.Url("/score"), .method = WebMethod::Post}, "POST /score HTTP/1.1\r\n", ""},
        {{.url = server.Url("/score"), .method = WebMethod::Post, .body = large}, "POST /score HTTP/1.1\r\n", large},
    };
    World world;
    for (auto [sent, firstLine, body] : cases) {
        sent.headers = {{"content-type", "text/plain"}, {"cloudToken", "abc"}, {"Content-Type", "application/json"}};
        const auto answer = Web::Send(sent);
        ASSERT_TRUE(world.StepUntil([&] { return answer->IsDone(); }));
        EXPECT_EQ(answer->result, WebResult::Success) << answer->error;
        EXPECT_THAT(request, StartsWith(firstLine));
        EXPECT_THAT(request, HasSubstr("\r\ncloudToken: abc\r\n"));
        EXPECT_THAT(request, HasSubstr("\r\nContent-Type: application/json\r\n"));
        EXPECT_THAT(request, Not(HasSubstr("text/plain"))) << "the later header replaces the earlier";
        EXPECT_EQ(request.substr(request.find("\r\n\r\n") + 4), body);
    }
}

TEST(Web, TellsOnlyTheHostThatIsAsked) {
    std::string elsewhere;
    std::atomic<int> told = 0;
    WebServer server({{"/near", Redirects("/score")},
                      {"/far", [&](WebServer::Caller& caller) { Redirects(elsewhere)(caller); }},
                      {"/score", [&](WebServer::Caller& caller) {
                           ++told;
                           Gives("{}")(caller);
                       }}});
    elsewhere = "http://localhost:" + std::to_string(server.Port()) + "/score";
    const std::string sameHost = "http://LocalHost:" + std::to_string(server.Port()) + "/far";
    const struct {
        WebRequest request;
        bool isTold;
    } cases[] = {
        {{.url = server.Url("/near"), .headers = {{"cloudToken", "secret"}}}, true},
        {{.url = sameHost, .headers = {{"cloudToken", "secret"}}}, true},
        {{.url = server.Url("/far")}, true},
        {{.url = server.Url("/far"), .headers = {{"cloudToken", "secret"}}}, false},
        {{.url = server.Url("/far"), .body = "kit@example.org"}, false},
    };
    World world;
    for (const auto& [request, isTold] : cases) {
        told = 0;
        const auto answer = Web::Send(request);
        ASSERT_TRUE(world.StepUntil([&] { return answer->IsDone(); }));
        EXPECT_EQ(answer->result, isTold ? WebResult::Success : WebResult::ConnectionError) << request.url;
        EXPECT_EQ(told, isTold ? 1 : 0) << request.url;
    }
}

TEST(Web, TellsItsProgress) {
    std::atomic<bool> goOn = false;
    WebServer server({{"/song", [&](WebServer::Caller& caller) {
                           caller.Send("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nab");
                           while (!goOn) std::this_thread::sleep_for(1ms);
                           caller.Send("cd");
                       }}});
    World world;
    const auto answer = Web::Send({.url = server.Url("/song")});
    EXPECT_TRUE(world.StepUntil([&] { return answer->Received() == 0.5f; }));
    EXPECT_FALSE(answer->IsDone());
    EXPECT_EQ(answer->body, "") << "the body comes with the end";
    goOn = true;
    EXPECT_TRUE(world.StepUntil([&] { return answer->IsDone(); }));
    EXPECT_EQ(answer->Received(), 1);
    EXPECT_EQ(answer->body, "abcd");
}

TEST(Web, CancelsWhatNobodyWaitsFor) {
    std::atomic<int> came = 0, gone = 0;
    WebServer server({{"/silent", [&](WebServer::Caller& caller) {
                           ++came;
                           caller.WaitUntilGone();
                           ++gone;
                       }}});
    Shared<WebAnswer> kept;
    {
        World world;
        auto dropped = Web::Send({.url = server.Url("/silent")});
        kept = Web::Send({.url = server.Url("/silent")});
        ASSERT_TRUE(world.StepUntil([&] { return came == 2; }));
        dropped = nullptr;
        EXPECT_TRUE(world.StepUntil([&] { return gone == 1; }));
        EXPECT_FALSE(kept->IsDone());
    }
    for (int i = 0; i < 1000 && gone < 2; ++i) std::this_thread::sleep_for(1ms);
    EXPECT_EQ(gone, 2) << "the end of the engine ends what still runs";
}

}  // namespace
