#include "engine/text/Font.h"

#include <filesystem>
#include <map>

#include "engine/base/Log.h"
#include "engine/storage/Resources.h"
#include "engine/text/Face.h"
#include "engine/text/GlyphAtlas.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

struct Files {
    std::string_view regular, bold;
};

// Font files that the system may have, the best first.
constexpr Files western[] = {{"NotoSans-Regular.ttf", "NotoSans-Bold.ttf"},
                             {"Roboto-Regular.ttf", "Roboto-Bold.ttf"},
                             {"DejaVuSans.ttf", "DejaVuSans-Bold.ttf"},
                             {"LiberationSans-Regular.ttf", "LiberationSans-Bold.ttf"}};
constexpr Files eastern[] = {{"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc"},  // its fonts stand as in HanForm
                             {"DroidSansFallbackFull.ttf", ""},
                             {"DroidSansFallback.ttf", ""}};
constexpr Files symbols[] = {{"NotoSansSymbols2-Regular.ttf", ""}, {"DejaVuSans.ttf", "DejaVuSans-Bold.ttf"}};

struct Group {
    std::span<const Files> files;
    std::string_view covers;
};
constexpr Group groups[] = {
    {western, "Latin and Cyrillic"}, {eastern, "Japanese, Korean and Chinese"}, {symbols, "signs"}};

Shared<Font> builtIn;
std::map<std::string, fs::path, std::less<>> installed;  // by file name
std::map<std::pair<fs::path, int>, std::unique_ptr<Face>> faces;
std::map<std::tuple<const Group*, bool, HanForm>, Font::Choice> choices;

void FindInstalled() {
    const char* home = std::getenv("HOME");
    const fs::path folders[] = {Resources::Folder() + "/fonts", "/usr/share/fonts", "/usr/local/share/fonts",
                                "/system/fonts", fs::path(home ? home : "") / ".local/share/fonts"};
    for (const fs::path& folder : folders) {
        std::error_code unreadable;  // or missing
        fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, unreadable);
        for (; entry != fs::end(entry); entry.increment(unreadable)) {
            installed.emplace(entry->path().filename().string(), entry->path());
        }
    }
    for (const Group& group : groups) {
        if (installed.contains(group.files.front().regular)) continue;
        Log::Warning("The font {0} is not installed: {1} may look worse, or show as boxes", group.files.front().regular,
                     group.covers);
    }
}

const Face* Open(std::string_view file, HanForm han) {
    const auto found = installed.find(file);
    if (found == installed.end()) return nullptr;
    const int index = file.ends_with(".ttc") ? static_cast<int>(han) : 0;
    const auto [place, isNew] = faces.try_emplace({found->second, index});
    if (isNew) {
        try {
            place->second = std::make_unique<Face>(found->second.string(), index);
        } catch (const std::exception& error) {
            Log::Exception("A font can't be used", error);
        }
    }
    return place->second.get();
}

Font::Choice Seek(const Group& group, bool bold, HanForm han) {
    if (installed.empty()) FindInstalled();
    for (const Files& each : group.files) {
        if (const Face* face = bold ? Open(each.bold, han) : nullptr) return {face, false};
        if (const Face* face = Open(each.regular, han)) return {face, bold};
    }
    return {nullptr, false};
}

Font::Choice Of(const Group& group, bool bold, HanForm han) {
    const auto [place, isNew] = choices.try_emplace({&group, bold, han});
    if (isNew) place->second = Seek(group, bold, han);
    return place->second;
}

Shared<Asset> ReadFont(const std::string& file) { return std::make_shared<Font>(std::make_shared<Face>(file)); }

const bool known = Resources::AddKind(typeid(Font), {".ttf", ".otf", ".ttc"}, ReadFont);

// The name by which games load the built-in font, whichever font that is.
const bool hasAlias = Resources::AddBuiltIn(typeid(Font), "Arial.ttf", [] { return Font::BuiltIn(); });

}  // namespace

const Shared<Font>& Font::BuiltIn() {
    if (!builtIn) {
        builtIn = std::make_shared<Font>(nullptr);
        builtIn->name = "Arial";
    }
    return builtIn;
}

Font::Choice Font::Main(bool bold) const {
    if (own_) return {own_.get(), bold};
    for (const Group& group : groups) {
        if (const Choice choice = Of(group, bold, HanForm::Chinese); choice.face) return choice;
    }
    return {nullptr, false};
}

Font::Choice Font::For(char32_t letter, bool bold, HanForm han) const {
    if (own_ && own_->Has(letter)) return {own_.get(), bold};
    for (const Group& group : groups) {
        const Choice choice = Of(group, bold, han);
        if (choice.face && choice.face->Has(letter)) return choice;
    }
    return Main(bold);
}

void Font::Close() {
    GlyphAtlas::Close();
    choices.clear();
    faces.clear();
    installed.clear();
    builtIn = nullptr;
    usualHan = HanForm::Chinese;
}

}  // namespace engine
