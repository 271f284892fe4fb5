#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/services/Later.h"
#include "engine/web/Uri.h"

namespace engine {

enum class ValueOrigin { Default, Cached, Remote };

// Values that the makers of the game can change without a new release. They are read from remote.json in the data
// folder, such as {"MAXHEL": 30, "banner": {"list": []}}, or else from the one beside assets/, which all players of a
// release have. A change of the file counts at once.
class RemoteValues {
public:
    static bool IsReady();  // there is such a file, and it can be read

    static std::optional<std::string> Get(std::string_view name);  // texts without quotes, everything else as JSON

    // Asks a server for the values of an environment and of players with these attributes, and tells where the current
    // values come from. The file ignores both.
    static Shared<Later<ValueOrigin>> Fetch(const std::string& environment, const WebFields& attributes);

private:
    friend class Engine;
    static void Reset();
};

}  // namespace engine
