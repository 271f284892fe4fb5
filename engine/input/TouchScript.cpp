#include "engine/input/TouchScript.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/window/Screen.h"

namespace engine {
namespace {

constexpr int handFingers = 10;  // lines take them in turn, so that gestures may overlap

Vector2 ReadPlace(std::istream& words) {
    Vector2 place;
    if (!(words >> place.x >> place.y)) throw std::runtime_error("a place is two numbers, \"0.5 0.2\"");
    if (!Rect{0, 0, 1, 1}.Contains(place)) throw std::runtime_error("a place is given in shares of the screen, 0 to 1");
    return place;
}

}  // namespace

TouchScript::TouchScript(const std::string& file) {
    std::ifstream text(file);
    if (!text) throw std::runtime_error(file + ": can't be read");
    int number = 0;
    for (std::string line; std::getline(text, line);) {
        ++number;
        line.resize(std::min(line.find('#'), line.size()));
        if (line.find_first_not_of(" \t\r") == std::string::npos) continue;
        try {
            gestures_.push_back(Read(line));
        } catch (const std::exception& error) {
            throw std::runtime_error(Format("{0}:{1}: {2}", file, number, error.what()));
        }
    }
}

TouchScript::Gesture TouchScript::Read(const std::string& line) const {
    std::istringstream words(line);
    Gesture gesture;
    gesture.finger = 1 + static_cast<int>(gestures_.size()) % handFingers;

    const bool isRelative = (words >> std::ws).peek() == '+';
    if (!(words >> gesture.start)) throw std::runtime_error("a line begins with the seconds at which it happens");
    if (isRelative && !gestures_.empty()) gesture.start += gestures_.back().start;

    std::string word;
    words >> word;
    if (word == "tap") {
        gesture.from = gesture.to = ReadPlace(words);
    } else if (word == "drag") {
        gesture.from = ReadPlace(words);
        if (!(words >> word) || word != "to") throw std::runtime_error("a drag goes from one place \"to\" another");
        gesture.to = ReadPlace(words);
        gesture.length = 0.3f;
    } else if (word == "key") {
        if (!(words >> gesture.key)) throw std::runtime_error("which key?");
    } else if (word == "drop") {
        std::getline(words, gesture.file);
        gesture.file = Trimmed(gesture.file);
        if (gesture.file.empty()) throw std::runtime_error("which file?");
        return gesture;
    } else {
        throw std::runtime_error(Format("\"{0}\" is none of tap, drag, key and drop", word));
    }
    if (words >> word && (word != "for" || !(words >> gesture.length) || gesture.length <= 0 || words >> word)) {
        throw std::runtime_error("all that can follow is \"for\" and the seconds that it lasts");
    }
    return gesture;
}

void TouchScript::Play(float seconds) {
    now_ += seconds;
    for (Gesture& gesture : gestures_) Play(gesture);
}

void TouchScript::Play(Gesture& gesture) const {
    const double end = gesture.start + gesture.length;
    if (gesture.state == Gesture::Done || now_ < gesture.start) return;
    if (!gesture.file.empty()) {
        gesture.state = Gesture::Done;
        return Input::FeedFile(gesture.file);
    }

    const Vector2 screen(Screen::Width(), Screen::Height());
    const auto feed = [&](TouchPhase phase, double moment) {
        const float age = static_cast<float>(now_ - moment);
        if (!gesture.key.empty()) {
            if (phase != TouchPhase::Moved) Input::FeedKey(gesture.key, phase == TouchPhase::Began, age);
            return;
        }
        const float way = static_cast<float>(moment - gesture.start) / gesture.length;
        Input::FeedTouch(gesture.finger, phase, Lerp(gesture.from, gesture.to, way) * screen, age);
    };
    if (gesture.state == Gesture::Coming) {
        feed(TouchPhase::Began, gesture.start);
        gesture.state = Gesture::Down;
    }
    if (now_ < end) {
        if (gesture.from != gesture.to) feed(TouchPhase::Moved, now_);
    } else {
        feed(TouchPhase::Ended, end);
        gesture.state = Gesture::Done;
    }
}

}  // namespace engine
