#include "engine/services/Analytics.h"

#include <filesystem>
#include <fstream>

#include "engine/base/Date.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::uintmax_t fullSize = 1024 * 1024;

// Adds a line: the time and the columns, with tabs between them. Control characters in a text would break it.
void Write(std::initializer_list<FormatValue> columns) {
    std::string line = Date::UtcNow().Text("yyyy-MM-dd HH:mm:ss");
    for (const FormatValue& column : columns) {
        std::string text = column.Text();
        std::replace_if(text.begin(), text.end(), [](unsigned char c) { return c < ' '; }, ' ');
        line += '\t' + text;
    }
    const fs::path folder = Files::DataFolder(), file = folder / "analytics.txt";
    std::error_code error;  // the game goes on without the file
    fs::create_directories(folder, error);
    const auto size = fs::file_size(file, error);
    if (!error && size >= fullSize) fs::rename(file, folder / "analytics.old.txt", error);
    std::ofstream stream(file, std::ios::app);
    if (!(stream << line << std::endl)) Log::Warning("{0}: can't be written", file.string());
}

template <class T>
FormatValue OrEmpty(const std::optional<T>& value) {
    return value ? FormatValue(*value) : FormatValue("");
}

}  // namespace

void Analytics::Design(std::string_view id, std::optional<float> value) { Write({"design", id, OrEmpty(value)}); }

void Analytics::Progression(ProgressionStatus status, std::string_view part, std::optional<int> score) {
    Write({"progression", EnumName(status), part, OrEmpty(score)});
}

void Analytics::Resource(ResourceFlow flow, std::string_view currency, float amount, std::string_view itemType,
                         std::string_view itemId) {
    Write({"resource", EnumName(flow), currency, amount, itemType, itemId});
}

void Analytics::AdvertShown(AdvertKind kind, std::string_view network, std::string_view unitId) {
    Write({"advert", EnumName(kind), network, unitId});
}

DESCRIBE_ENUM(ProgressionStatus, MEMBERS(Start, Complete, Fail))
DESCRIBE_ENUM(ResourceFlow, MEMBERS(Source, Sink))

}  // namespace engine
