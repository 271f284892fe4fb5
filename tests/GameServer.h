#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/storage/Json.h"
#include "tests/engine/web/WebServer.h"

// All servers that the game talks to, in one small one on the loopback address, for development and tests:
// leaderboards, support, banners, the hosted service, time, counters and countries. It keeps what it is told in
// server.json, in the game's data folder, and writes into services.txt and remote.json there where the game finds it.
// It gives out what lies in files/ beside them, under /files/.
class GameServer {
public:
    explicit GameServer(std::string dataFolder);  // and starts it

    void Stop();   // at once: whoever waits for an answer loses the connection
    void Start();  // at the same address, with all that it knew
    std::string Url(const std::string& path) const;

    // Answers a path in another way from now on: Answer("/leaderboard/", Gives("<html>")), or SaysNothing(). Without a
    // talk it answers as ever.
    void Answer(const std::string& path, WebServer::Talk talk = {});

    // All that came for a path so far, heads and bodies.
    std::vector<std::string> Requests(const std::string& path) const;

    // What it keeps. GameServer.cpp shows the members.
    engine::Json Data() const;
    void SetData(engine::Json data);

private:
    void Talk(WebServer::Caller& caller);
    std::string AnswerTo(const std::string& request);
    void Save();
    void LeadGameHere();

    const std::string folder_;
    int port_ = 0;
    mutable std::mutex lock_;  // for these three: several callers come at once
    engine::Json data_;
    std::map<std::string, WebServer::Talk> otherTalks_;
    std::vector<std::pair<std::string, std::string>> requests_;  // by their path
    std::optional<WebServer> server_;                            // the last field, since its threads use the others
};
