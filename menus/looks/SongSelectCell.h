#pragma once

#include "content/songs/Song.h"
#include "engine/interface/ScrollList.h"
#include "engine/interface/Text.h"
#include "menus/looks/CharacterSelectCell.h"

namespace game {

// A song whose music can be had for others.
class SongSelectCell : public CharacterSelectCell {
public:
    Ref<Text> text;    // its name
    Ref<Text> singer;  // optional: who is behind it

    void SetInfo(CharacterSelect& list, const Song& song);
    void ShowName();

protected:
    void OnStart() override {}
};

// The row of a ListSongSelectController.
class SongSelectCellView : public CellView {
public:
    Ref<SongSelectCell> songSelectCell;

    void RefreshCellView() override;
};

}  // namespace game
