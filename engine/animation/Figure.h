#pragma once

#include <future>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Texture.h"

namespace engine {

// A picture with parts that can move. It is an SVG file in which every group with a `data-joint` is a part: it turns
// about that point of the picture, and the parts inside of it move along. With display="none" it is hidden at first.
//
//     <g id="Head" data-joint="150 180">
//         <circle cx="150" cy="120" r="60"/>
//         <g id="MouthOpen" data-joint="150 140" display="none"> … </g>
//     </g>
class Figure : public Asset {
public:
    // All places are in pixels from the middle of the picture; y goes up.
    struct Part {
        std::string name;
        int parent = -1;  // its index; -1 for none
        Vector2 joint;
        bool shown = true;
    };
    struct Piece {
        int part;  // its index; -1 for what belongs to no part and never moves
        Rect uv;
        Rect corners;
    };
    struct Drawing {
        std::vector<Piece> pieces;  // from back to front
        Shared<Texture> texture;    // all pieces, side by side
    };
    std::vector<Part> parts;
    std::shared_future<Drawing> drawing;  // a worker makes it: who gets it early waits

    int Find(std::string_view part) const;  // -1 when there is none

    static bool AreDrawn();  // all that were loaded: nobody has to wait for one
};

}  // namespace engine
