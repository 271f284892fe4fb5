#pragma once

#include "content/characters/CharacterConfig.h"
#include "modes/singertest/WaitingController.h"

namespace game {

// A singer as an instrument: there is no music but the tune that the player lets it sing, note by note. A finger on
// another lane than that of the note sings it higher or lower, and between the notes each lane has its own tone.
class CharacterTestSimulatorGameController : public WaitingController {
public:
    CharacterTestSimulatorGameController() { waitOffset = -0.2f; }

    CharacterData currentCharacter;
    Ref<Object> bars;                         // of the instrument: the targets lie on them
    std::vector<Ref<SpriteRenderer>> lights;  // by lane: each shines under a finger

    void PauseGame() override;
    void NextLevel() override;
    float GetNoteTimeOffset() const override { return 0; }
    void OnTouchedBox(BoxBase& note) override;
    void HandleTouchSuccessNote(BoxBase&) override {}
    void MissNote(int lane, int damage, const std::string& tag) override;

protected:
    void OnStart() override;
    void OnDestroy() override;
    Routine LoadPlayerCharacterRoutine(Ref<MapData> songStage) override;
    void OnTapAreaChanged() override { bars->SetParent(tTapArea.Get(), false); }
    void OnLevelLoaded() override;
    void TouchNoteOnLine(BoxBase& note, int finger, Vector2 point) override;
    void HandleEmptyTap(Vector2 point, std::span<const Ref<BoxBase>> touched) override;
    void KeepWin() override;

private:
    void Shine(int lane);
};

}  // namespace game
