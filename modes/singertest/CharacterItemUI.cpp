#include "modes/singertest/CharacterItemUI.h"

#include "common/AdvertOffers.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "modes/singertest/CharacterDetailUI.h"
#include "modes/singertest/CharacterUnlocks.h"
#include "modes/singertest/CharacterVoice.h"
#include "ui/ImageUtil.h"

namespace game {

void CharacterItemUI::SetInfo(int position, const CharacterData& character) {
    id = position;
    data = character;
    icon->sprite = character.characterIcon;
    ImageUtil::FitHeightToSprite(*icon);
    ShowLock();
}

void CharacterItemUI::ShowLock() {
    const bool isOpen = PlayerSaveData::IsCharUnlocked(data.characterID);
    iconLock->SetActive(!isOpen);
    btnDetail->SetActive(isOpen);
}

void CharacterItemUI::UnlockCharacter() {
    WatchAdvert([item = Ref(*this), character = data] {
        CharacterUnlocks::Unlock(character);
        if (item) item->ShowLock();
    });
}

void CharacterItemUI::ShowCharacterDetail() {
    LevelController::ins->currentCharacterIndex = id;
    CharacterDetailUI::ins->Show(id, data);
    CharacterDetailUI::ins->Sing();
}

// Also who is locked can be heard.
void CharacterItemUI::Sing() {
    SingNextTone(data);
    Object& face = icon->object();
    Tweens::Finish(face);
    Punch(face, &Object::scale, {0.2f, 0.2f, 0}, 0.4f).Id(face);
}

DESCRIBE(CharacterItemUI,
         BASE(Component) FIELDS(icon, iconLock, btnDetail) HANDLERS(UnlockCharacter, ShowCharacterDetail, Sing))

}  // namespace game
