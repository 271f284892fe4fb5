#include "modes/singertest/CharacterDetailUI.h"

#include "common/SongUnlocks.h"
#include "content/GameStatic.h"
#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "modes/singertest/CharacterTestSongUI.h"
#include "modes/singertest/CharacterUnlocks.h"
#include "modes/singertest/CharacterVoice.h"
#include "ui/ImageUtil.h"

namespace game {

void CharacterDetailUI::Show(int position, const CharacterData& character) {
    container->SetActive(true);
    if (position == charId) return;
    charId = position;
    shown_ = character;
    if (icon) {
        icon->sprite = character.characterIcon;
        ImageUtil::FitHeightToSprite(*icon);
    }
    const auto model = Resources::Load<Template>("chars_test_sim/" + character.characterID);
    const auto moves = model ? model->Root().Get<Animator>() : nullptr;
    if (singer && moves) singer->controller = moves->controller;
    ShowSongs();
}

void CharacterDetailUI::ShowSongs() {
    listSongContainer->DestroyChildrenNow();
    for (std::size_t i = 0; i < shown_.songIds.size(); ++i) {
        const auto song = LevelController::ins->GetSong(shown_.songIds[i]);
        if (!song) continue;
        auto& row = *Instantiate(songUIPrefab->Root(), listSongContainer.Get()).Get<CharacterTestSongUI>();
        row.SetCurrentCharacter(shown_);
        row.SetInfo(std::to_string(i + 1), song, GameStatic::getHighScoreStar(song->id),
                    CharacterUnlocks::AdvertsRemaining(*song, shown_), false, CharacterUnlocks::IsOpen(*song, shown_),
                    SongUnlocks::AdvertPrice(*song), nullptr);
    }
}

void CharacterDetailUI::Sing() {
    SingNextTone(shown_);
    if (singer) singer->SetTrigger("Sing");
}

DESCRIBE(CharacterDetailUI,
         BASE(Component) FIELDS(icon, singer, container, listSongContainer, songUIPrefab) HANDLERS(Hide, Sing))

}  // namespace game
