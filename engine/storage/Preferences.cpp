#include "engine/storage/Preferences.h"

#include <sqlite3.h>
#include <unistd.h>

#include <filesystem>
#include <limits>
#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <variant>

#include "engine/base/Log.h"
#include "engine/storage/Files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr int patience = 250;  // milliseconds to wait for another program that uses the store

using Entry = std::variant<int, float, std::string>;

std::map<std::string, Entry, std::less<>> entries;
std::set<std::string, std::less<>> changed;  // keys to be written or deleted by the next save
bool emptied = false;                        // the next save deletes all others
bool wasRead = false;                        // a store that could not be read is not written to
bool lastUseFailed = false;

std::string path;
std::unique_ptr<sqlite3, decltype(&sqlite3_close)> store(nullptr, sqlite3_close);

struct StoreError : std::runtime_error {
    explicit StoreError(int result) : StoreError(result, sqlite3_errmsg(store.get())) {}
    StoreError(int result, const std::string& reason) : std::runtime_error(reason), result(result) {}
    bool IsDamage() const {
        if (result == SQLITE_READONLY) return access(path.c_str(), W_OK) == 0;  // only its broken header says so
        return result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR;
    }
    int result;
};

class Statement {
public:
    explicit Statement(const char* sql) { Check(sqlite3_prepare_v2(store.get(), sql, -1, &statement_, nullptr)); }
    ~Statement() { sqlite3_finalize(statement_); }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    void Bind(int place, int value) { Check(sqlite3_bind_int(statement_, place, value)); }
    void Bind(int place, float value) { Check(sqlite3_bind_double(statement_, place, value)); }
    void Bind(int place, const std::string& value) {
        Check(sqlite3_bind_text(statement_, place, value.data(), static_cast<int>(value.size()), SQLITE_STATIC));
    }
    bool Step() {  // true while there are rows
        const int result = sqlite3_step(statement_);
        if (result == SQLITE_ROW) return true;
        Check(result == SQLITE_DONE ? SQLITE_OK : result);
        sqlite3_reset(statement_);
        return false;
    }
    std::string Text(int column) const {
        const auto* text = static_cast<const char*>(sqlite3_column_blob(statement_, column));
        return text ? std::string(text, static_cast<std::size_t>(sqlite3_column_bytes(statement_, column))) : "";
    }
    Entry Value(int column) const {
        switch (sqlite3_column_type(statement_, column)) {
            case SQLITE_INTEGER:
                return sqlite3_column_int(statement_, column);
            case SQLITE_FLOAT:
                return static_cast<float>(sqlite3_column_double(statement_, column));
            case SQLITE_NULL:
                return std::numeric_limits<float>::quiet_NaN();  // which SQLite stores so
            default:
                return Text(column);
        }
    }

private:
    static void Check(int result) {
        if (result != SQLITE_OK) throw StoreError(result);
    }

    sqlite3_stmt* statement_ = nullptr;
};

void Connect(const std::string& file) {
    std::error_code ignored;  // SQLite reports it better
    fs::create_directories(fs::path(file).parent_path(), ignored);
    sqlite3* opened = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
    store.reset(opened);
    if (result != SQLITE_OK) throw StoreError(result);
    sqlite3_busy_timeout(opened, patience);
    Statement("CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY, value) WITHOUT ROWID").Step();
}

void Read(const char* sql) {
    Statement rows(sql);
    while (rows.Step()) entries.emplace(rows.Text(0), rows.Value(1));
}

void ReadAll() {
    try {
        Read("SELECT key, value FROM entries ORDER BY key");
    } catch (const StoreError&) {  // what lies behind a damaged page is reached from the other end
        Read("SELECT key, value FROM entries ORDER BY key DESC");
        throw;
    }
    Statement check("PRAGMA quick_check(1)");  // some damaged pages are read as if they held less
    if (check.Step() && check.Text(0) != "ok") throw StoreError(SQLITE_CORRUPT, check.Text(0));
}

void WriteChanges() {
    Statement("BEGIN IMMEDIATE").Step();
    try {
        if (emptied) Statement("DELETE FROM entries").Step();
        Statement put("REPLACE INTO entries VALUES (?, ?)"), remove("DELETE FROM entries WHERE key = ?");
        for (const std::string& key : changed) {
            const auto entry = entries.find(key);
            Statement& change = entry == entries.end() ? remove : put;
            change.Bind(1, key);
            if (entry != entries.end()) std::visit([&](const auto& value) { change.Bind(2, value); }, entry->second);
            change.Step();
        }
        Statement("COMMIT").Step();
    } catch (const StoreError&) {
        sqlite3_exec(store.get(), "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
    changed.clear();
    emptied = false;
}

// Writes all that could be read to a new store, and only then renames the damaged one, so that nothing is lost: also
// without room for another, and when the game is killed meanwhile.
void Replace(const std::string& reason) {
    const std::string beside = path + ".new";
    const auto drop = [&] {
        store.reset();
        std::error_code ignored;  // SQLite reports it better
        for (const char* part : {"", "-journal"}) fs::remove(beside + part, ignored);
    };
    drop();  // what a killed game has left
    for (const auto& [key, value] : entries) changed.insert(key);
    try {
        Connect(beside);
        WriteChanges();
    } catch (const StoreError&) {
        drop();
        throw;
    }
    store.reset();
    std::string kept;
    for (int number = 1; kept.empty() || fs::exists(kept); ++number) kept = Format("{0}.damaged-{1}", path, number);
    if (fs::exists(path + "-journal")) fs::rename(path + "-journal", kept + "-journal");
    fs::rename(path, kept);
    fs::rename(beside, path);
    Log::Error("{0}: {1}. It is kept as {2}, and a new one is begun", path, reason, kept);
}

// Does something with the store; false, with a log line, when that fails.
bool Use(void (*work)()) {
    const auto run = [&] {
        if (!store) Connect(path);
        work();
    };
    try {
        try {
            run();
        } catch (const StoreError& error) {
            if (!error.IsDamage()) throw;
            Replace(error.what());
            run();
        }
        lastUseFailed = false;
    } catch (const std::exception& error) {
        Log::Error("{0}: {1}. What the player reaches now is not saved", path, error.what());
        store.reset();  // it may have been opened without room for its table
        lastUseFailed = true;
    }
    return !lastUseFailed;
}

template <class T>
const T* Find(std::string_view key) {
    const auto found = entries.find(key);
    return found == entries.end() ? nullptr : std::get_if<T>(&found->second);
}

void Set(std::string_view key, Entry value) {
    const auto old = entries.find(key);
    if (old != entries.end() && old->second == value) return;  // so that the next save may have nothing to write
    entries.insert_or_assign(std::string(key), std::move(value));
    changed.emplace(key);
}

}  // namespace

int Preferences::GetInt(std::string_view key, int otherwise) {
    const int* value = Find<int>(key);
    return value ? *value : otherwise;
}

float Preferences::GetFloat(std::string_view key, float otherwise) {
    const float* value = Find<float>(key);
    return value ? *value : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) {
    const std::string* value = Find<std::string>(key);
    return value ? *value : std::string(otherwise);
}

void Preferences::SetInt(std::string_view key, int value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

bool Preferences::Has(std::string_view key) { return entries.contains(key); }

void Preferences::Delete(std::string_view key) {
    const auto found = entries.find(key);
    if (found == entries.end()) return;
    entries.erase(found);
    changed.emplace(key);
}

void Preferences::DeleteAll() {
    entries.clear();
    changed.clear();
    emptied = true;
}

void Preferences::Save() {
    if (wasRead && (emptied || !changed.empty())) Use(WriteChanges);
}

bool Preferences::AreSaved() { return !lastUseFailed; }

void Preferences::Open() {
    path = Files::Path(Files::DataFolder(), "preferences.db");
    std::error_code none;  // as ever, except for a game that was killed while it replaced a damaged store
    if (!Files::Exists(path)) fs::rename(path + ".new", path, none);
    wasRead = !Files::Exists(path) || Use(ReadAll);
}

void Preferences::Close() {
    Save();
    store.reset();
    entries.clear();
    changed.clear();
    emptied = wasRead = lastUseFailed = false;
}

}  // namespace engine
