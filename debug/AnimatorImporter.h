#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/storage/Template.h"

namespace game {

// Ties the animations of a sheet to the states of an animator. Names are compared without regard to capitals and the
// blanks around them.
struct MappingKey {
    std::string key = "idle";  // the animation
    std::string notKey;        // words, with commas between them: names that have one of them are left out
    std::string mappingKey;    // what it becomes

    static const MappingKey* Find(std::span<const MappingKey> keys, std::string_view name);  // the first; null if none
    bool Excludes(std::string_view name) const;
};

enum class AnimationImportKind { Default = 0, Character = 1, Note = 3, SplashSkin = 4 };

// For makers: how a tool turns sheets into animations.
class AnimatorImporter : public Asset {
public:
    // --- What it fills
    Shared<Template> gameOverPrefab, notePrefab, noteLongPrefab, tapAreaPrefab, splashSkinPrefab;

    // --- Names
    std::vector<std::string> characterKeywords{"left", "right", "up", "down"};  // in those of singing movements
    std::vector<MappingKey> mappingKeys;                                        // from the sheet to states
    std::vector<MappingKey> animatorToCharacterJsonMapping;                     // from states to a character's JSON
    std::string idleStateName = "Idle";
    MappingKey idleXmlFilter{.key = ""};  // its frames in the sheet

    // --- Steps
    AnimationImportKind animationType = AnimationImportKind::Default;
    bool isKeepOtherAnim = true;
    bool isStripAnim = false;  // by so many frames at both ends
    int stripAnimStartOffset = 0, stripAnimEndOffset = 0;
    bool isForceImport = true;
    bool isForceGameOver = false, isForceNoteLong = false, isForceTapArea = false;
    bool isUseJsonCutAnim = true;
    bool isUseImage = false;
};

}  // namespace game
