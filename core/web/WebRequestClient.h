#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <string>

#include "core/Game.h"
#include "engine/storage/JsonRecord.h"
#include "engine/time/Routine.h"
#include "engine/web/Web.h"

namespace game {

// What the routines of a web client yield: any number of WebProgress or waits, then one WebResponse or WebError.
struct WebProgress {
    float progress = 0;  // 0 to 1
};
struct WebResponse {
    int status = 0;  // an error page is a response, too
    std::string text;

    const std::string& ReadText() const { return text; }
    std::span<const std::byte> data() const { return std::as_bytes(std::span(text)); }
};
struct WebError {  // no answer, or not the whole of it
    std::string message;
};

class IWebRequestClient {
public:
    virtual ~IWebRequestClient() = default;
    virtual Routine Get(std::string url, WebFields headers = {}, std::optional<WebFields> queries = {}) = 0;

    template <class T>
    Routine Post(std::string url, const T& data, WebFields headers = {}) {
        return PostJson(std::move(url), ToJson(data), std::move(headers));
    }

protected:
    virtual Routine PostJson(std::string url, std::string json, WebFields headers) = 0;
};

// Nothing is sent before the routine is first advanced. The request is cancelled when its routine is dropped.
class WebRequestClient : public IWebRequestClient {
public:
    explicit WebRequestClient(WebRequest limits = {}) : limits_(std::move(limits)) {}

    Routine Get(std::string url, WebFields headers = {}, std::optional<WebFields> queries = {}) override;

protected:
    Routine PostJson(std::string url, std::string json, WebFields headers) override;

private:
    const WebRequest limits_;  // each request begins as this one
};

// What a request for a short message begins as. Somebody waits for it, so it fails sooner than a download: after ten
// silent seconds, or as many as the line "message.maxSilence" of services.txt says, after three times as many in all,
// and after 256 kB.
WebRequest MessageRequest();

}  // namespace game
