#pragma once

#include <string>
#include <string_view>

namespace engine {

// Small values of the player, by name, kept between runs. They are read from memory. What was set is seen at once, and
// reaches the disk with Save, when another scene opens, when the game goes to the background, and when it ends.
class Preferences {
public:
    // The value of the key; `otherwise` if there is none, or if it was set as another type.
    static int GetInt(std::string_view key, int otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = {});

    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();

    static void Save();

    // False when the disk could not be read at the start, or not be written to at the last save.
    static bool AreSaved();

private:
    friend class Engine;
    static void Open();
    static void Close();
};

}  // namespace engine
