#pragma once

#include <string>

#include "content/characters/CharacterResource.h"
#include "engine/interface/Image.h"
#include "menus/looks/MarkedCell.h"
#include "ui/DownloadButtonUI.h"

namespace game {

class CharacterSelect;

// One thing of a CharacterSelect: a picture with marks, which a tap selects.
class CharacterSelectCell : public MarkedCell {
public:
    Ref<CharacterSelect> BGSelect;  // its list; found above it

    // --- The thing. Lists fill this in; what they leave out is as authored.
    std::string characterModel;  // its id
    Shared<Sprite> sprite;
    std::string characterName, characterDescription;  // in English
    int coin = 0;                                     // its price; 0: not sold for coins
    std::string eventId;                              // the scene of the event that gives it away, if one does
    bool canUnlockByAds = true;                       // or with coins

    void Show(const Shared<CharacterResource>& record);
    Shared<game::CharacterResource> CharacterResource() const;  // an empty one, if it shows something else

    // --- What its buttons call
    void OnClick();
    virtual void OnClickDownloadButton();

    // --- What it is made of
    Ref<Image> image;
    Ref<DownloadButtonUI> downloadButton;  // this and the next one may be absent
    Ref<Object> face;                      // all of it: hidden while it is out of sight, so that long lists stay fast

protected:
    void OnStart() override;

private:
    void ShowDownload();

    Shared<game::CharacterResource> characterResource_;
};

}  // namespace game
