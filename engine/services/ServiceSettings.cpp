#include "engine/services/ServiceSettings.h"

#include <map>
#include <optional>
#include <sstream>

#include "engine/base/Log.h"
#include "engine/scenes/FieldReader.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"

namespace engine {
namespace {

using Table = std::map<std::string, std::string, std::less<>>;
std::optional<Table> table;  // once somebody has asked for a setting

constexpr const char* fileName = "services.txt";

std::string ReadFile(const std::string& file) {
    try {
        return Files::Exists(file) ? Files::ReadText(file) : "";
    } catch (const std::exception& error) {
        Log::Exception("The service settings are not known", error);
        return "";
    }
}

void AddLines(const std::string& file, Table& settings) {
    std::istringstream lines(ReadFile(file));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string name, value;
        words >> name;
        for (std::string word; words >> word && !word.starts_with('#');) value += (value.empty() ? "" : " ") + word;
        if (!name.starts_with('#')) settings[name] = value;
    }
}

// The player's own lines come last, and so replace those that came with the game.
Table ReadTable() {
    Table settings;
    AddLines(Resources::FileBeside(fileName), settings);
    AddLines(Files::Path(Files::DataFolder(), fileName), settings);
    return settings;
}

Table& Settings() {
    if (!table) table = ReadTable();
    return *table;
}

}  // namespace

std::string ServiceSettings::Text(std::string_view name) {
    const auto setting = Settings().find(name);
    return setting == Settings().end() ? "" : setting->second;
}

void ServiceSettings::Read(std::string_view name, const ValueType& type, void* value) {
    const std::string text = Text(name);
    if (text.empty() || FieldReader::Parse(type, value, text)) return;
    Log::Error("{0}: {1} can't be \"{2}\"", fileName, name, text);
}

void ServiceSettings::Set(std::string_view name, std::string_view value) { Settings()[std::string(name)] = value; }
void ServiceSettings::Reset() { table.reset(); }

}  // namespace engine
