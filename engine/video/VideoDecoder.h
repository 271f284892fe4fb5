#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/video/VideoFile.h"

namespace engine {

// Decodes a video ahead of its time on a thread of its own, so that no frame of the game waits for a picture.
class VideoDecoder {
public:
    // With `exact`, everybody who asks waits until there is an answer: for engines that are stepped by hand.
    VideoDecoder(std::string path, bool exact);

    // Whether the first picture, at the start or after a Seek, can be taken; or there will be none.
    bool IsReady();
    std::string Error();                       // why it can't be played, or played on
    double Length() const { return length_; }  // when it is ready, as is the sound
    std::optional<VideoSound> TakeSound() { return std::move(sound_); }

    // The picture that comes up at this time; nothing while it is the one taken last.
    std::optional<VideoFrame> Take(double seconds);
    void GiveBack(Pixels memory);  // of an earlier picture, for the next one
    void Seek(double seconds);

private:
    void Run(std::stop_token stop);
    void Decode(std::stop_token stop);

    const std::string path_;
    const bool exact_;

    std::mutex mutex_;  // for what follows
    std::condition_variable_any changed_;
    std::deque<VideoFrame> ahead_;
    Pixels spare_;
    std::optional<double> seekTo_;
    bool atEnd_ = false;  // or failed
    bool first_ = true;   // the next one is taken at once, whatever its time
    std::string error_;

    double length_ = 0;  // these are written before it is ready for the first time
    std::optional<VideoSound> sound_;

    std::jthread thread_;  // ends first
};

}  // namespace engine
