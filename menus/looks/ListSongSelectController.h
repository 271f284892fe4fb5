#pragma once

#include <vector>

#include "menus/looks/CharacterSelect.h"
#include "menus/looks/SongSelectCell.h"

namespace game {

// Lets the player choose a song whose music replaces that of the next one that is played.
class ListSongSelectController : public CharacterSelect, public CellSource {
public:
    Ref<ScrollList> scroller;
    Ref<SongSelectCellView> cellView;  // of a template

    void OnCellClick(CharacterSelectCell& cell) override;
    void UpdateState() override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    CellView& GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

protected:
    Routine Initialize() override;
    Routine LoadPreview(Ref<CharacterSelectCell>) override { co_return; }

private:
    void FindSongs();
    const Song& InfoOf(std::string_view id) const;  // of the default, if there is no such song

    std::vector<Song> songs_;  // the default first

    // What is selected. It is not one of the rows, which show other songs as soon as they are scrolled away.
    Ref<SongSelectCell> selected_;
};

}  // namespace game
