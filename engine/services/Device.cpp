#include "engine/services/Device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <langinfo.h>
#include <locale.h>
#include <net/if.h>

#include <memory>

#include "engine/base/Date.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "engine/services/SoundServer.h"
#include "engine/storage/Files.h"

namespace engine {
namespace {

// Not among the preferences, which the player can delete.
std::string KeptId() {
    const std::string file = Files::Path(Files::DataFolder(), "device-id.txt");
    std::string id = Random::Guid();
    try {
        if (Files::Exists(file)) {
            const std::string kept = Files::ReadText(file);
            if (kept.size() == id.size()) return kept;
        }
        Files::Write(file, id);
    } catch (const std::exception& error) {
        Log::Exception("The device has another id in the next run", error);
    }
    return id;
}

std::string SystemLanguage() {
    const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> preferred(SDL_GetPreferredLocales(), SDL_free);
    return preferred && preferred->language ? preferred->language : "";
}

// The system says "%d.%m.%Y" or "%-d.%-m.%Y".
std::string SystemDayPattern() {
    const locale_t region = newlocale(LC_TIME_MASK, "", nullptr);
    if (!region) return std::string(Date::dayPattern);
    std::string pattern;
    for (const char* c = nl_langinfo_l(D_FMT, region); *c; ++c) {
        if (*c != '%') {
            pattern += *c;
            continue;
        }
        if (*++c == '-') ++c;
        pattern += *c == 'd' ? "d" : *c == 'm' ? "M" : "yyyy";
    }
    freelocale(region);
    return pattern;
}

bool FindNetwork() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return false;
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> all(first, freeifaddrs);
    for (const ifaddrs* each = first; each; each = each->ifa_next) {
        const int family = each->ifa_addr ? each->ifa_addr->sa_family : AF_UNSPEC;
        const bool leadsOut = (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK);
        if (leadsOut && (family == AF_INET || family == AF_INET6)) return true;
    }
    return false;
}

}  // namespace

std::string Device::Id() {
    if (ServiceSettings::Text("device.id").empty()) ServiceSettings::Set("device.id", KeptId());
    return ServiceSettings::Text("device.id");
}

std::string Device::Language() { return ServiceSettings::Get("device.language", SystemLanguage()); }
std::string Device::DayPattern() { return ServiceSettings::Get("device.dayPattern", SystemDayPattern()); }
bool Device::HasNetwork() { return ServiceSettings::Get("device.network", FindNetwork()); }
bool Device::IsBluetoothAudioConnected() {
    const bool isSet = !ServiceSettings::Text("device.bluetooth").empty();
    return ServiceSettings::Get("device.bluetooth", !isSet && SoundServer::OutputBus() == "bluetooth");
}

}  // namespace engine
