/*
 * Checks that the local test server keeps its address, its data and its tokens when it is started
 * again on the same folder. It also adds its own entries to the settings files there and leaves
 * the other entries in place.
 */
#include "tests/GameServer.h"

#include "engine/storage/Files.h"
#include "tests/Game.h"

using namespace engine;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

TEST(GameServer, IsTheSameAfterARestart) {
    const Game game;
    const std::string folder = game.DataFolder(), services = folder + "/services.txt", remote = folder + "/remote.json";
    Files::Write(services, "application.development true\nserver.host http://example.org\n");
    Files::Write(remote, R"({"MAXHEL": 50})");
    std::string url;
    {
        // The inner block ends this server before the next one starts, so both can use the same
        // address in turn.
        GameServer server(folder);
        url = server.Url("/");
        Json data = server.Data();
        data["country"] = "VN";
        server.SetData(data);
    }
    const std::string settings = Files::ReadText(services);
    const GameServer server(folder);
    EXPECT_EQ(server.Url("/"), url);
    EXPECT_EQ(server.Data()["country"].Text(), "VN");
    EXPECT_EQ(Files::ReadText(services), settings) << "with the same tokens";
    EXPECT_THAT(settings, StartsWith("application.development true\nserver.host " + server.Url("") + "\n"));
    // The server added the entry that switches requests on and kept the one that was there.
    EXPECT_EQ(Files::ReadText(remote), R"({"MAXHEL":50,"ISCLLAPI":1})");
}

}  // namespace
