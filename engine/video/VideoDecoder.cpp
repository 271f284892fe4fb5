#include "engine/video/VideoDecoder.h"

#include <stdexcept>
#include <utility>

namespace engine {
namespace {

constexpr std::size_t mostAhead = 4;  // a large picture takes 8 MB
constexpr double rounding = 0.0006;   // of times in files, which are whole milliseconds

}  // namespace

VideoDecoder::VideoDecoder(std::string path, bool exact)
    : path_(std::move(path)), exact_(exact), thread_([this](std::stop_token stop) { Run(std::move(stop)); }) {}

bool VideoDecoder::IsReady() {
    std::unique_lock lock(mutex_);
    const auto isReady = [&] { return !seekTo_ && (atEnd_ || !ahead_.empty()); };
    if (exact_) changed_.wait(lock, isReady);
    return isReady();
}

std::string VideoDecoder::Error() {
    const std::lock_guard lock(mutex_);
    return error_;
}

std::optional<VideoFrame> VideoDecoder::Take(double seconds) {
    std::unique_lock lock(mutex_);
    std::optional<VideoFrame> due;
    for (;;) {
        while (!ahead_.empty() && (first_ || ahead_.front().time <= seconds + rounding)) {
            due = std::move(ahead_.front());
            ahead_.pop_front();
            first_ = false;
            changed_.notify_all();
        }
        if (!exact_ || atEnd_ || !ahead_.empty()) return due;
        changed_.wait(lock);
    }
}

void VideoDecoder::GiveBack(Pixels memory) {
    const std::lock_guard lock(mutex_);
    spare_ = std::move(memory);
}

void VideoDecoder::Seek(double seconds) {
    const std::lock_guard lock(mutex_);
    if (!error_.empty()) return;
    seekTo_ = seconds;
    ahead_.clear();
    atEnd_ = false;
    first_ = true;
    changed_.notify_all();
}

void VideoDecoder::Run(std::stop_token stop) {
    try {
        Decode(std::move(stop));
    } catch (const std::exception& error) {
        const std::lock_guard lock(mutex_);
        error_ = error.what();
        atEnd_ = true;
        seekTo_.reset();
        changed_.notify_all();
    }
}

void VideoDecoder::Decode(std::stop_token stop) {
    if (path_.empty()) throw std::runtime_error("no file is known for it");
    sound_ = VideoFile::ReadSound(path_, stop);
    VideoFile file(path_, stop);
    length_ = file.Length();
    std::unique_lock lock(mutex_);
    for (;;) {
        changed_.wait(lock, stop, [&] { return seekTo_ || (!atEnd_ && ahead_.size() < mostAhead); });
        if (stop.stop_requested()) return;
        const auto seekTo = std::exchange(seekTo_, {});
        Pixels spare = std::exchange(spare_, {});
        lock.unlock();
        if (seekTo) file.Seek(*seekTo);
        auto frame = file.Read(std::move(spare));
        lock.lock();
        if (seekTo_) continue;  // that picture is no longer wanted
        atEnd_ = !frame;
        if (frame) ahead_.push_back(std::move(*frame));
        changed_.notify_all();
    }
}

}  // namespace engine
