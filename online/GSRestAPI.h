#pragma once

#include <functional>
#include <string>

#include "core/SingletonComponent.h"

namespace game {

// Asks the hosted service that announcements come from. Lines of services.txt say where it is, and that this is us:
//
//     hosted.address      https://example.org   # key and stage are put in front: https://KEY.LIVE.example.org
//     hosted.stage        LIVE                  # or PREVIEW
//     hosted.key          …
//     hosted.credential   …
//     hosted.secret       …
//     hosted.backup       https://example.org   # where copies of its answers lie
class GSRestAPI : public SingletonComponent<GSRestAPI> {
public:
    enum class Stage { LIVE, PREVIEW };

    bool isUseBackupServer = false;

    // Sends a JSON text, and calls one of both later: with the answer, whatever it is, or when there was none. With the
    // backup server in use, the named copy is the answer, if there is a name.
    void GetRequest(std::string json, std::function<void(const std::string&)> onSuccess, Action onFailed,
                    const std::string& backupObject);
};

}  // namespace game
