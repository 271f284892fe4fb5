#pragma once

#include <cstddef>
#include <span>
#include <string>

#include "engine/objects/Asset.h"
#include "engine/time/Routine.h"
#include "engine/web/Uri.h"

namespace engine {

class WebTransfer;

enum class WebMethod { Get, Post };

// A request to a web server. One with headers or a body fails when it is redirected to another host, which would get
// them.
struct WebRequest {
    std::string url;  // http or https
    WebMethod method = WebMethod::Get;
    WebFields headers;                        // of two with the same name, the later one is sent
    std::string body;                         // any bytes, with either method
    int maxSilence = 30;                      // seconds below 1 kB/s before it fails
    int maxTime = 0;                          // seconds for all of it; 0 for any time
    std::size_t maxSize = 256 * 1024 * 1024;  // bytes of the answer
};

enum class WebResult {
    Success,
    ConnectionError,  // no answer, or not the whole of it
    ProtocolError,    // an answer with a status from 400 on
    DataError         // an answer that can't be unpacked
};

// The answer to a request, on its way until it is done:
//
//     const auto answer = Web::Send({.url = "https://example.org/songs.json"});
//     co_yield answer;
//     if (answer->result == WebResult::Success) ReadSongs(answer->body);
//
// The request is cancelled when its answer is dropped.
class WebAnswer : public Operation {
public:
    explicit WebAnswer(Shared<WebTransfer> transfer) : transfer_(std::move(transfer)) {}
    ~WebAnswer() override;

    bool IsDone() const override { return done_; }
    float Received()
        const;  // the part of the answer that has come, 0 to 1; stays 0 when the server doesn't tell the size

    // Valid once it is done.
    WebResult result = WebResult::ConnectionError;
    int status = 0;     // 200, 404 …; 0 without an answer
    std::string body;   // empty unless all of it came
    std::string error;  // for the log; empty after a success
    std::span<const std::byte> Bytes() const { return std::as_bytes(std::span(body)); }

private:
    friend class WebTransfer;

    Shared<WebTransfer> transfer_;
    bool done_ = false;
};

// Sends requests, any number at once. They run in the background; answers are filled in between frames.
class Web {
public:
    static Shared<WebAnswer> Send(WebRequest request);

private:
    friend class Engine;
    static void Close();  // cancels them all
};

}  // namespace engine
