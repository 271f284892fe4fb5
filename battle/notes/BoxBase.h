#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "battle/charts/BoxBaseData.h"
#include "battle/events/NoteEvents.h"
#include "battle/notes/BonusTextState.h"
#include "core/pool/PoolItemComponent.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Event.h"
#include "engine/storage/Template.h"

namespace game {

class Character;
class GameController;

// An arrow that is to be hit, and perhaps held. NoteStream takes it from a pool and places it, the controller moves all
// notes together, and Touches tells it about fingers. The note knows what has happened to it, and what follows from
// that.
//
// Lengths are in units of the world. A long note is at least GameController::DEFAULT_BOX_SIZE_OF_NOTE_SINGLE long.
class BoxBase : public PoolItemComponent {
public:
    static constexpr float SIZE_X = 0.79f;          // half of its width for fingers,
    static constexpr float EXTRA_X = 0.3f;          // and what the loose test adds
    static constexpr float SIZE_Y_SHOW_EFFECT = 3;  // of a held note, from one splash to the next

    // --- What its template says
    std::vector<Shared<Sprite>> iconSpriteList, iconSpriteListOpponent;  // each by lane: left, down, up, right
    std::vector<Shared<Sprite>> lineSpriteList, lineSpriteListOpponent;
    std::vector<Shared<Sprite>> lineEndSpriteList, lineEndSpriteListOpponent;
    Ref<SpriteRenderer> icon, line, lineEnd;
    Ref<Object> lineObj;  // what is held: it is stretched
    Shared<Template> touchEffPrefab;
    Color customColor;
    int linePressSortingOrder = 99, lineEndPressSortingOrder = 100;  // while it is held
    bool isMustTouch = true;                                         // false: it counts neither as hit nor as missed
    bool isMustTouchExactly = false;                                 // the loose test leaves it out
    bool isBoxTouchFail = false;                                     // only for the look: it does nothing by itself
    int priorityCheckTouch = 10;                                     // of notes below one finger, the lowest is hit
    Event<> onInit, onPerfectLine, onMiss, onTap;

    // --- What NoteStream sets
    BoxBaseData boxBaseData;  // its own copy
    int boxID = 0;            // its number in the song, from 1
    int lane = 0;
    int animIndex = 0;  // the direction that is sung
    int noteId = 0;
    std::string noteTag;
    int midi = 0;
    float midiLengthNote = 0;  // seconds
    float noteStartTime = 0;   // seconds of the music
    bool isOpponent = false;
    bool isShowNote = true;
    bool isNoteDownToUp = false;
    bool isLastBox = false;
    bool ignoreTouch = false;           // a note of the player that is not shown can't be missed
    int touchIndex = -1;                // the finger that holds it, in some modes
    Ref<BoxBase> previousBox, nextBox;  // as they came

    void SetInfo(GameController& controller);  // also moves it below the container of the notes
    void initBox(int id, int lane, int animIndex, bool isOpponent, bool isShown, const std::string& tag, int noteId,
                 float length, Vector3 position, float startTime, int midi);
    void setScaleBox(float length);
    void SetScaleBoxForLongNote(float length);

    // --- Where it is; while a finger is handled, where it was when that did something
    float DistanceToLine() const;     // that it still has to go
    bool IsBoxPassTouchArea() const;  // no finger reaches it any more
    bool IsBoxTouchLine() const;
    bool IsBoxOverLine(float distance) const;
    bool isTriggerExitBottom1() const;   // it has left the screen
    bool isTriggerEnterTop() const;      // without a caller yet: it has reached the upper edge of the screen,
    bool isTriggerEnterBottom1() const;  // and that at which it leaves

    // --- What happens to it
    float sizeY = 0;
    bool isTouched = false;
    bool canTouchLong = false;      // a hold has begun
    bool isTouchEnded = false;      // released, or complete
    bool isTriggerPerfect = false;  // it has reached the line
    bool isTriggerMissed = false;   // it has passed it
    float holdProgress = 0;         // how far it was held
    BonusTextState boxState = BonusTextState::BAD;

    bool touchedBox();                    // false when it can't be hit, or was before
    void longTouchedBox(float distance);  // held: how far it has gone past the line
    void touchEnd();
    void OnTriggerPerfect();
    void HandleMissNote();  // where two people play
    void endMoving();       // back to its pool
    void reset();

    static bool IsLongNote(float length);
    bool IsLongNote() const { return IsLongNote(sizeY); }
    bool ActsOnTapArea() const;  // a person plays it: one of the opponent only where two people play
    bool IsMustTouch() const { return isMustTouch && !ignoreTouch; }
    bool IsTouchEnd() const { return isTouched && isTouchEnded; }
    int TotalTouchedNotes() const;
    int calculateScore() const;
    int calculateLength(float length) const;
    float getTopAnchor() const;
    float getTopAnchorLocal() const;
    bool isBonus() const { return false; }

    void UpdateNoteSprite(bool asOpponent);
    void SetSprite(const std::map<std::string, Shared<Sprite>>& sheet, bool isLong);  // by the names of its pictures

protected:
    void OnCreate() override;
    void OnFixedStep() override;
    void OnFrame() override;

private:
    void Judge();
    void Miss();
    void PlayByItself(bool isOnLine);  // notes of the opponent, and all of them when the game plays for the player
    bool IsTakenOver(NoteEventKind kind) const;  // by an event of the chart, which happens instead
    void AddTouchEffect() const;
    void LetSing(void (Character::*movement)(int)) const;

    float DistanceTo(const Object& line) const;
    float LineY() const;
    float DistancePastLine() const;
    bool IsHoldComplete() const { return DistancePastLine() >= sizeY; }

    void StretchBody(float length);
    std::array<SpriteRenderer*, 3> Parts() const { return {icon.Get(), line.Get(), lineEnd.Get()}; }

    Ref<GameController> controller_;
    bool isNew_ = false;  // until the next fixed step: it can't be hit in the moment in which it appears
    bool isJudged_ = false;
    bool isExitedBottom_ = false;
    float lastEffectProgress_ = 0;     // how far it was held at the last splash
    std::array<int, 3> baseOrders_{};  // of drawing head, body and end, as the template gives them
};

}  // namespace game
