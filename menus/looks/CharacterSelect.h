#pragma once

#include <string>
#include <vector>

#include "battle/music/BPMTick.h"
#include "engine/interface/Button.h"
#include "engine/interface/ScrollArea.h"
#include "engine/interface/Text.h"
#include "engine/storage/Template.h"
#include "menus/looks/CharacterSelectCell.h"
#include "ui/TabController.h"

namespace game {

// A list of things of one kind, of which the player uses one: a tap shows a thing as it is in play, and buttons use it,
// or open it for coins, for an advert, or at an event.
//
// By itself it shows the cells that its scene has. Lists of characters, notes, stages and so on derive from it, and
// replace what is virtual.
class CharacterSelect : public Component {
public:
    std::string selectId;                        // begins all keys of this kind, such as "NOTE-"
    std::vector<std::string> listSpriteDefault;  // ids that are open from the start; the first is in use by default
    Event<> onCharacterChange;                   // another one is in use
    Event<> onUnlock;                            // the player has just opened the one that is shown

    // --- What is shown of a thing
    std::string prefabFolder = "chars";  // where its template is
    bool isLoadAsync = true;
    bool isResetPosition = true;  // else it stands where its template does
    float customScale = 1;
    bool isShowAvatarWhenLocked = true;  // only its icon, where there is an imgCharacterAvatar

    Ref<CharacterSelectCell> currentCell;       // whose details are shown
    Ref<CharacterSelectCell> lastCellSelected;  // shown again when the list is opened again

    void Open();
    void Open(Action next);  // the same, with a button that leads on
    void Close();

    virtual void OnCellClick(CharacterSelectCell& cell);  // selects it
    void OnSelectLastCell();                              // selects and uses the current one again
    void Reset();                                         // back to the default
    virtual void UpdateState();                           // shows all marks anew
    virtual void UpdateStateCell(CharacterSelectCell& cell);

    // --- What its buttons call; nothing happens while no cell is selected
    void OnPreviewUse();
    void OnPreviewUnlockWithAds();  // or leads to its event
    void OnUnlockWithCoin();

    // --- What it is made of
    Ref<Object> tParentIcon;     // the cells stand below it, in their order
    Ref<Object> tCharacterShow;  // what is shown stands below it
    Ref<Object> gButtonUse, gButtonUnlockAds, gButtonUnlockCoin;
    Ref<Text> tCoinNumber, tName, tDescription;
    Ref<TabHeader> tabCharacter;
    std::vector<Ref<Object>> listDisable;  // hidden while the list is open

    // --- And may be made of
    Ref<Object> gInUse;        // in place of the buttons, for what is in use
    Ref<Object> gButtonVoice;  // with a CharacterVoiceButton
    Ref<Text> guideText;
    Ref<Image> imgCharacterAvatar;  // the icon in place of the thing itself
    Ref<ScrollArea> scrollRect;
    Ref<Button> nextButton;
    Ref<BPMTick> beat;  // what is shown moves with it; without one, at a tempo of its own

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;

    // Makes the list ready, once. Those who make their cells begin with ClearCells, and end with this one.
    virtual Routine Initialize();
    void ClearCells();
    CharacterSelectCell& AddCell(const Template& model);

    // What a tap on a cell starts; the next tap stops it.
    virtual Routine SelectCellRoutine(Ref<CharacterSelectCell> cell);
    void ShowDetails(const CharacterSelectCell& cell);
    virtual std::string EventOnlyText() const { return ""; }  // for what neither adverts nor coins open

    // Yields waits, and the Ref<Object> of what it has placed below tCharacterShow, if there is anything to show.
    virtual Routine LoadPreview(Ref<CharacterSelectCell> cell);
    Routine LoadRecord(Ref<CharacterSelectCell> cell);  // the same for a cell that shows a record, or only its icon
    Object& PlacePreview(const Object& original);       // a copy of it
    virtual void OnPreviewCreated(Object&) {}
    virtual Routine Animate(Ref<Object> preview);  // until another one is shown

    virtual void UseCell(CharacterSelectCell& cell);
    virtual void UnlockSelected();  // the current one has just been opened for the player, who sees it

    std::string InUseId() const;

private:
    void InitializeOnce();
    static void StoreUnlocked(const std::string& prefix, const std::string& id);
    bool UseWhatIsOpen();
    void ShowButtons(const CharacterSelectCell& cell, bool isForAds, bool isForCoins);
    void ShowAvatar(const CharacterSelectCell* cell);  // in place of the preview; with nothing, the preview
    Routine ShowPreview(Ref<CharacterSelectCell> cell);
    void LetDance(Object& preview);

    bool isInitialized_ = false;
    Routine initialization_, selectRoutine_;
    Action nextAction_;
};

}  // namespace game
