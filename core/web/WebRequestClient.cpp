#include "core/web/WebRequestClient.h"

#include <cstdio>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/services/ServiceSettings.h"

namespace game {
namespace {

Yielded Outcome(WebAnswer& answer) {
    if (answer.result == WebResult::Success || answer.result == WebResult::ProtocolError) {
        return {WebResponse{answer.status, std::move(answer.body)}};
    }
    return {WebError{"Connection error!!!"}};
}

void AppendEscaped(std::string& text, char32_t utf16) {
    char escaped[8];
    std::snprintf(escaped, sizeof escaped, "\\u%04X", static_cast<unsigned>(utf16));
    text += escaped;
}

// With letters beyond ASCII escaped, so that a server reads them right in whatever encoding it expects.
std::string InAscii(std::string_view json) {
    std::string ascii;
    while (!json.empty()) {
        const char32_t character = TakeCharacter(json);
        if (character < 0x80) {
            ascii += static_cast<char>(character);
        } else if (character < 0x10000) {
            AppendEscaped(ascii, character);
        } else {
            AppendEscaped(ascii, 0xD800 + ((character - 0x10000) >> 10));
            AppendEscaped(ascii, 0xDC00 + (character & 0x3FF));
        }
    }
    return ascii;
}

Routine Download(WebRequest request) {
    const auto answer = Web::Send(std::move(request));
    while (!answer->IsDone()) co_yield WebProgress{answer->Received()};
    co_yield Outcome(*answer);
}

Routine Upload(WebRequest request) {
    Log::Info("POST {0}", Uri::ForLog(request.url));
    const auto answer = Web::Send(std::move(request));
    co_yield answer;
    co_yield Outcome(*answer);
}

}  // namespace

Routine WebRequestClient::Get(std::string url, WebFields headers, std::optional<WebFields> queries) {
    WebRequest request = limits_;
    request.url = queries ? Uri::WithQuery(std::move(url), *queries) : std::move(url);
    request.headers = std::move(headers);
    return Download(std::move(request));
}

Routine WebRequestClient::PostJson(std::string url, std::string json, WebFields headers) {
    WebRequest request = limits_;
    request.url = std::move(url);
    request.method = WebMethod::Post;
    request.headers = std::move(headers);
    request.headers.emplace_back("Content-Type", "application/json");
    request.body = InAscii(json);
    return Upload(std::move(request));
}

WebRequest MessageRequest() {
    const int silence = ServiceSettings::Get("message.maxSilence", 10);
    return {.maxSilence = silence, .maxTime = 3 * silence, .maxSize = 256 * 1024};
}

}  // namespace game
