#include "engine/services/Device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <langinfo.h>
#include <locale.h>
#include <net/if.h>

#include <algorithm>
#include <memory>

#include "engine/base/Date.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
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

// For a part of a day as strftime names it; nothing for a weekday.
std::string_view NumberOf(char part) {
    switch (part) {
        case 'd':
        case 'e':
            return "d";
        case 'm':
        case 'b':
        case 'B':
            return "M";
        case 'y':
        case 'Y':
            return "yyyy";
        case 'F':
            return "yyyy-M-d";
        default:
            return {};
    }
}

std::string SystemDayPattern() {
    const locale_t region = newlocale(LC_TIME_MASK, "", nullptr);
    if (!region) return std::string(Date::dayPattern);
    const std::string pattern = Device::DayPatternOf(nl_langinfo_l(D_FMT, region));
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

std::string Device::DayPatternOf(std::string_view format) {
    std::string pattern;
    std::vector<std::string> numbers;
    bool hasWords = false;
    for (std::size_t i = 0; i < format.size(); ++i) {
        if (format[i] != '%') {
            hasWords |= std::string_view("-./ ").find(format[i]) == std::string_view::npos;
            pattern += format[i];
            continue;
        }
        i = std::min(format.find_first_not_of("-_0^#EO", i + 1), format.size() - 1);  // "%-d" has no leading zero
        const std::string_view number = NumberOf(format[i]);
        hasWords |= number.empty() || format[i] == 'b' || format[i] == 'B';
        pattern += number;
        if (!number.empty()) numbers.emplace_back(number);
    }
    return hasWords ? Join(numbers, '/') : pattern;
}

bool Device::HasNetwork() { return ServiceSettings::Get("device.network", FindNetwork()); }
bool Device::IsBluetoothAudioConnected() {
    const bool isSet = !ServiceSettings::Text("device.bluetooth").empty();
    return ServiceSettings::Get("device.bluetooth", !isSet && SoundServer::OutputBus() == "bluetooth");
}

}  // namespace engine
