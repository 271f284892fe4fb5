// Servers for the game to talk to: leaderboards, support, banners and all else that it asks the web for.
//
//     build/server FOLDER    keeps its data there, and writes there where the game finds it

#include <unistd.h>

#include <iostream>

#include "engine/base/Format.h"
#include "engine/storage/Files.h"
#include "tests/GameServer.h"

using namespace engine;

// Players, scores and banners, so that nobody is alone at first. What its owner has written already stays.
static void FillWhenNew(GameServer& server) {
    Json data = server.Data();
    if (data["boards"].Size() > 0) return;
    std::string text = Files::ReadText("tools/server/beginning.json");
    const std::string here = "SERVER";
    for (std::size_t at; (at = text.find(here)) != std::string::npos;) text.replace(at, here.size(), server.Url(""));
    Json beginning = Json::ParseObject(text);
    for (const Json& member : beginning) {
        if (data[member.Name()].Size() == 0) data[member.Name()] = member;
    }
    server.SetData(data);
}

int main(int count, char** arguments) try {
    if (count != 2 || std::string_view(arguments[1]).starts_with("-")) {
        std::cerr << "build/server FOLDER answers a game that keeps its files in this folder.\n";
        return 2;
    }
    const std::string folder = arguments[1];
    GameServer server(folder);
    FillWhenNew(server);
    std::cout << Format("This plays with it:  ./run --data {0}\nIt answers at {1} until Ctrl+C.", folder,
                        server.Url("/"))
              << std::endl;
    while (true) pause();
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
