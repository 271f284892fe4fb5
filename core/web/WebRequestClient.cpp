#include "core/web/WebRequestClient.h"

#include <cstdio>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/web/Web.h"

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

}  // namespace

Routine WebRequestClient::Get(std::string url, WebFields headers, std::optional<WebFields> queries) {
    if (queries) url = Uri::WithQuery(std::move(url), *queries);
    const auto answer = Web::Send({.url = std::move(url), .headers = std::move(headers)});
    while (!answer->IsDone()) co_yield WebProgress{answer->Received()};
    co_yield Outcome(*answer);
}

Routine WebRequestClient::PostJson(std::string url, std::string json, WebFields headers) {
    Log::Info("POST {0}", Uri::ForLog(url));
    headers.emplace_back("Content-Type", "application/json");
    const auto answer = Web::Send(
        {.url = std::move(url), .method = WebMethod::Post, .headers = std::move(headers), .body = InAscii(json)});
    co_yield answer;
    co_yield Outcome(*answer);
}

}  // namespace game
