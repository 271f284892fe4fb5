#include "tests/GameServer.h"

#include <algorithm>
#include <sstream>

#include "core/GameMode.h"
#include "engine/base/Date.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/draw/Pixels.h"
#include "engine/objects/Types.h"
#include "engine/storage/Files.h"

using namespace engine;

namespace {

// The members of server.json, which can be changed by hand while the server stands still.
Json WithMissing(Json data) {
    const auto set = [&](std::string_view name, const Json& value) {
        if (!data.Has(name)) data[name] = value;
    };
    const auto secret = [](std::size_t length) {
        std::string text = Random::Guid();
        std::erase(text, '-');
        return text.substr(0, length);
    };
    set("port", 0);  // any, and the same from then on
    set("supporterToken", Random::Guid());
    set("leaderboardToken", Random::Guid());
    set("hostedKey", secret(12));
    set("hostedCredential", "dv");
    set("hostedSecret", secret(32));

    const Json object(Json::Type::Object), list(Json::Type::Array);
    set("boards", object);       // {"StoryMode": [{"name": …, "playerId": …, "gamePackageId": …, "score": …}]}
    set("players", object);      // {DEVICE: {"email": …, "subscribed": …}}
    set("feedback", list);       // as it was sent
    set("banners", list);        // as RawCloudAdsBanner has them
    set("views", object);        // {BANNER: how often}
    set("clicks", object);       // the same
    set("announcements", list);  // as BannerData has them
    set("hits", object);         // {KEY: how often}
    set("country", "SE");        // where every player is; unknown when empty
    set("today", nullptr);       // or {"year": …, "month": …, "day": …} instead of the real one
    return data;
}

// An empty object when there is no such file.
Json ReadObject(const std::string& file) try {
    return Files::Exists(file) ? Json::ParseObject(Files::ReadText(file)) : Json(Json::Type::Object);
} catch (const std::exception& error) {
    throw std::runtime_error(file + ": " + error.what());
}

struct Question {
    std::string place;  // "GET /leaderboard/"
    std::string rest;   // of a path that holds a value
    std::string head;
    Json query{Json::Type::Object}, body;
};

std::string Unescaped(const std::string& text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const bool isEscape = text[i] == '%' && i + 2 < text.size();
        plain += isEscape ? static_cast<char>(std::stoi(text.substr(i + 1, 2), nullptr, 16)) : text[i];
        if (isEscape) i += 2;
    }
    return plain;
}

Question Read(const std::string& request) {
    Question question;
    const std::size_t end = request.find("\r\n\r\n");
    question.head = request.substr(0, end);
    if (end + 4 < request.size()) question.body = Json::ParseObject(request.substr(end + 4));

    std::istringstream firstLine(request);
    std::string method, address;
    firstLine >> method >> address;
    const std::size_t mark = std::min(address.find('?'), address.size());
    std::istringstream fields(address.substr(std::min(mark + 1, address.size())));
    for (std::string field; std::getline(fields, field, '&');) {
        const std::size_t is = std::min(field.find('='), field.size() - 1);
        question.query[field.substr(0, is)] = Unescaped(field.substr(is + 1));
    }
    std::string path = address.substr(0, mark);
    for (const std::string holder : {"/callback/", "/hit/corvane/", "/pictures/", "/files/"}) {
        if (!path.starts_with(holder)) continue;
        question.rest = Unescaped(path.substr(holder.size()));
        path = holder;
    }
    question.place = method + " " + path;
    return question;
}

Json Object(std::initializer_list<std::pair<std::string_view, Json>> members) {
    Json object(Json::Type::Object);
    for (const auto& [name, value] : members) object[name] = value;
    return object;
}

const Json success = Object({{"success", true}});

void Count(Json& counts, const std::string& name) { counts[name] = counts[name].Int() + 1; }

Json Board(Json& data, const std::string& mode) {
    Json& boards = data["boards"];
    const auto number = ParseEnum<game::GameMode>(mode);
    if (!number) throw std::invalid_argument("There is no such mode");
    return Object({{"gameMode", static_cast<int>(*number)},
                   {"topPlayers", boards.Has(mode) ? boards[mode] : Json(Json::Type::Array)}});
}

Json GetBoard(Json& data, Question& question) { return Board(data, question.query["gameModeName"].Text()); }

// Everybody stands on a board once, with their best score and their newest name.
Json PostScore(Json& data, Question& question) {
    constexpr std::size_t most = 100;
    const std::string mode = question.body["gameModeName"].Text();
    Json posted = question.body["player"];
    posted["score"] = question.body["score"].Int();
    std::multimap<int, Json, std::greater<>> players;  // of equals, the first one stays before the others
    Json earlier = Board(data, mode);
    for (Json& player : earlier["topPlayers"]) {
        if (player["playerId"].Text() != posted["playerId"].Text()) {
            players.emplace(player["score"].Int(), player);
        } else {
            posted["score"] = std::max(posted["score"].Int(), player["score"].Int());
        }
    }
    players.emplace(posted["score"].Int(), posted);
    Json board(Json::Type::Array);
    for (const auto& [score, player] : players) {
        if (board.Size() < most) board.Add(player);
    }
    data["boards"][mode] = board;
    return Board(data, mode);
}

Json GetPlayer(Json& data, Question& question) {
    Json player = data["players"][question.query["deviceId"].Text()];
    return Object({{"email", player["email"].Text()}, {"subscribed", player["subscribed"].Bool()}});
}

Json Follow(Json& data, Question& question) {
    data["players"][question.body["deviceId"].Text()] =
        Object({{"email", question.body["email"].Text()}, {"subscribed", true}});
    return Object({{"success", true}, {"subscribed", true}});
}

template <bool isSubscribed>
Json Subscribe(Json& data, Question& question) {
    data["players"][question.body["deviceId"].Text()]["subscribed"] = isSubscribed;
    return success;
}

Json TakeFeedback(Json& data, Question& question) {
    data["feedback"].Add(question.body["feedback"]);
    return Object({{"success", true}, {"id", Random::Guid()}, {"message", ""}});
}

Json GetBanners(Json& data, Question&) { return Object({{"banners", data["banners"]}}); }

Json CountViews(Json& data, Question& question) {
    std::istringstream ids(question.body["rawBannerIds"].Text());
    for (std::string id; std::getline(ids, id, ',');) Count(data["views"], id);
    return success;
}

Json CountClick(Json& data, Question& question) {
    Count(data["clicks"], question.body["bannerId"].Text());
    return success;
}

Json GetAnnouncements(Json& data, Question&) { return Object({{"list", data["announcements"]}}); }

Json AskHosted(Json& data, Question& question) {
    const std::string key = data["hostedKey"].Text();
    const std::string secrets = key + "/" + data["hostedCredential"].Text() + "/" + data["hostedSecret"].Text();
    const bool isUs = question.rest == secrets && question.head.find("Host: " + key + ".LIVE.") != std::string::npos;
    if (!isUs || !question.body["get_banner_ads"].Bool()) return "No have function";
    return GetAnnouncements(data, question);
}

Json GetTime(Json& data, Question&) {
    if (data["today"].GetType() == Json::Type::Object) return data["today"];
    const Date now = Date::UtcNow();
    return Object({{"year", now.year}, {"month", now.month}, {"day", now.day}});
}

Json CountHit(Json& data, Question& question) {
    Count(data["hits"], question.rest);
    return Object({{"value", data["hits"][question.rest]}});
}

Json GetCountry(Json& data, Question&) {
    const std::string country = data["country"].Text();
    return country.empty() ? Object({{"status", "fail"}}) : Object({{"status", "success"}, {"countryCode", country}});
}

// Any picture of the game, as banners show them: "/pictures/ui/button.png" is assets/ui/button.svg.
std::string Picture(const std::string& name) {
    constexpr int width = 512;
    const std::string file = Files::Path("assets", name.substr(0, name.rfind('.')) + ".svg");
    const auto png = Pixels::FromSvg(Files::ReadText(file), width, Pixels::longestSide).EncodePng();
    return {reinterpret_cast<const char*>(png.data()), png.size()};
}

struct Place {
    Json (*answer)(Json& data, Question& question);
    std::string_view token;  // that the caller has to show: a member of the data
};
const std::map<std::string, Place> places = {
    {"GET /leaderboard/", {GetBoard, "leaderboardToken"}},
    {"POST /leaderboard/player", {PostScore, "leaderboardToken"}},
    {"GET /supporter/user-information", {GetPlayer, "supporterToken"}},
    {"POST /supporter/follow-us", {Follow, "supporterToken"}},
    {"POST /supporter/subscribe", {Subscribe<true>, "supporterToken"}},
    {"POST /supporter/unsubscribe", {Subscribe<false>, "supporterToken"}},
    {"POST /supporter/feedback", {TakeFeedback, "supporterToken"}},
    {"GET /adsBanners", {GetBanners, "leaderboardToken"}},
    {"POST /adsBanners/view", {CountViews, "leaderboardToken"}},
    {"POST /adsBanners/click", {CountClick, "leaderboardToken"}},
    {"POST /callback/", {AskHosted, ""}},
    {"GET /backup/ads_master.json", {GetAnnouncements, ""}},
    {"GET /api/Time/current/zone", {GetTime, ""}},
    {"GET /hit/corvane/", {CountHit, ""}},
    {"GET /json", {GetCountry, ""}},
};

Json Refusal(const std::string& reason) { return Object({{"error", reason}}); }

}  // namespace

GameServer::GameServer(std::string dataFolder) : folder_(std::move(dataFolder)) {
    data_ = WithMissing(ReadObject(folder_ + "/server.json"));
    port_ = data_["port"].Int();
    Start();
    data_["port"] = port_;
    Save();
    LeadGameHere();
}

void GameServer::Start() {
    if (!server_) server_.emplace([this](WebServer::Caller& caller) { Talk(caller); }, port_);
    port_ = server_->Port();
}
void GameServer::Stop() { server_.reset(); }

std::string GameServer::Url(const std::string& path) const { return Format("http://127.0.0.1:{0}{1}", port_, path); }

void GameServer::Answer(const std::string& path, WebServer::Talk talk) {
    const std::lock_guard guard(lock_);
    otherTalks_[path] = std::move(talk);
}

std::vector<std::string> GameServer::Requests(const std::string& path) const {
    const std::lock_guard guard(lock_);
    std::vector<std::string> found;
    for (const auto& [to, request] : requests_) {
        if (to == path) found.push_back(request);
    }
    return found;
}

Json GameServer::Data() const {
    const std::lock_guard guard(lock_);
    return data_;
}

void GameServer::SetData(Json data) {
    const std::lock_guard guard(lock_);
    data_ = std::move(data);
    Save();
}

void GameServer::Talk(WebServer::Caller& caller) {
    WebServer::Talk other;
    {
        const std::lock_guard guard(lock_);
        requests_.emplace_back(caller.Path(), caller.request);
        other = otherTalks_[caller.Path()];
        if (!other) return caller.Send(AnswerTo(caller.request));
    }
    other(caller);
}

std::string GameServer::AnswerTo(const std::string& request) try {
    Question question = Read(request);
    if (question.place == "GET /pictures/") return AnswerWith(Picture(question.rest));
    const std::string file = Files::Path(folder_ + "/files", question.rest);
    if (question.place == "GET /files/" && Files::Exists(file)) return AnswerWith(Files::ReadText(file));
    const auto place = places.find(question.place);
    if (place == places.end()) return AnswerWith(Refusal("There is nothing here").Write(), "404 Not Found");
    const auto& [answer, token] = place->second;
    if (!token.empty() && question.head.find("cloudToken: " + data_[token].Text()) == std::string::npos) {
        return AnswerWith(Refusal("This needs another token").Write(), "401 Unauthorized");
    }
    const std::string written = answer(data_, question).Write();
    if (question.place.starts_with("POST") || !question.rest.empty()) Save();
    return AnswerWith(written);
} catch (const std::exception& error) {
    return AnswerWith(Refusal(error.what()).Write(), "400 Bad Request");
}

void GameServer::Save() { Files::Write(folder_ + "/server.json", data_.Write()); }

void GameServer::LeadGameHere() {
    const std::pair<std::string, std::string> settings[] = {
        {"server.host", Url("")},
        {"server.supporterToken", data_["supporterToken"].Text()},
        {"server.leaderboardToken", data_["leaderboardToken"].Text()},
        {"hosted.address", Format("http://localhost:{0}", port_)},
        {"hosted.key", data_["hostedKey"].Text()},
        {"hosted.credential", data_["hostedCredential"].Text()},
        {"hosted.secret", data_["hostedSecret"].Text()},
        {"hosted.backup", Url("/backup")},
        {"time.address", Url("")},
        {"counter.address", Url("")},
        {"geolocation.address", Url("")},
    };
    const std::string services = folder_ + "/services.txt", remote = folder_ + "/remote.json";
    std::istringstream old(Files::Exists(services) ? Files::ReadText(services) : "");
    std::string text;
    for (std::string line; std::getline(old, line);) {
        const auto isReplaced = [&](const auto& setting) { return line.starts_with(setting.first + " "); };
        if (std::ranges::none_of(settings, isReplaced)) text += line + "\n";
    }
    for (const auto& [name, value] : settings) text += name + " " + value + "\n";
    Files::Write(services, text);

    Json values = ReadObject(remote);
    if (values.Has("ISCLLAPI")) return;
    values["ISCLLAPI"] = 1;
    Files::Write(remote, values.Write());
}
