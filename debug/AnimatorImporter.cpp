#include "debug/AnimatorImporter.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/objects/Describe.h"

namespace game {

static std::string Plain(std::string_view name) { return LowerCase(Trimmed(name)); }

const MappingKey* MappingKey::Find(std::span<const MappingKey> keys, std::string_view name) {
    const auto found = std::ranges::find(keys, Plain(name), [](const MappingKey& each) { return Plain(each.key); });
    return found == keys.end() ? nullptr : &*found;
}

bool MappingKey::Excludes(std::string_view name) const {
    return std::ranges::any_of(Split(notKey, ','), [plain = Plain(name)](const std::string& written) {
        const std::string word = Plain(written);
        return !word.empty() && plain.find(word) != std::string::npos;
    });
}

DESCRIBE(MappingKey, FIELDS(key, notKey, mappingKey))
DESCRIBE_ENUM(AnimationImportKind, MEMBERS(Default, Character, Note, SplashSkin))
DESCRIBE(AnimatorImporter,
         FIELDS(gameOverPrefab, notePrefab, noteLongPrefab, tapAreaPrefab, splashSkinPrefab, characterKeywords,
                mappingKeys, animatorToCharacterJsonMapping, idleStateName, idleXmlFilter, animationType,
                isKeepOtherAnim, isStripAnim, stripAnimStartOffset, stripAnimEndOffset, isForceImport, isForceGameOver,
                isForceNoteLong, isForceTapArea, isUseJsonCutAnim, isUseImage))

}  // namespace game
