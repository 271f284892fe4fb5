#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/video/VideoFile.h"

namespace engine {

// Decodes the pictures of a video some frames ahead, on a thread of its own, so that the game never waits for one.
class VideoDecoder {
public:
    // With `exact`, calls wait until the decoder has an answer: for engines that are stepped by hand.
    VideoDecoder(std::string path, bool exact);

    // True when the first picture after the start or a Seek can be taken, and when it is certain that there is none.
    bool IsReady();
    std::string Error();                       // why it can't be played, or not to its end; empty when all is well
    double Length() const { return length_; }  // seconds; known, like the sound, once it is ready
    std::optional<VideoSound> TakeSound() { return std::move(sound_); }

    // The picture for this time, unless it was taken already.
    std::optional<VideoFrame> Take(double seconds);
    void GiveBack(Pixels memory);  // of a picture that is no longer shown, to be used again
    void Seek(double seconds);

private:
    void Run(std::stop_token stop);
    void Decode(std::stop_token stop);

    const std::string path_;
    const bool exact_;

    std::mutex mutex_;  // guards the fields from here to error_
    std::condition_variable_any changed_;
    std::deque<VideoFrame> ahead_;
    Pixels spare_;
    std::optional<double> seekTo_;
    bool atEnd_ = false;  // no more pictures come, or it has failed
    bool first_ = true;   // the next picture is taken at once, whatever its time
    std::string error_;

    double length_ = 0;  // written before it is first ready, and only read from then on
    std::optional<VideoSound> sound_;

    std::jthread thread_;  // the last field, so that it ends before the others go
};

}  // namespace engine
