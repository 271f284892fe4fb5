#pragma once

namespace engine {

// A picture that is drawn out of sight: because its edges are to be smooth when it is shown on the window, or because
// its pixels are to be read.
class Framebuffer {
public:
    Framebuffer();
    ~Framebuffer();

    void Begin(int width, int height, bool smooth);  // what is drawn from now on goes here
    void Finish();                                   // from now on, pixels are read from the finished picture
    void Show() const;                               // on the window

    static void UseWindow(int width, int height);  // what is drawn from now on goes to the window itself

private:
    unsigned drawing_ = 0, colors_ = 0, depths_ = 0;  // with several samples for each pixel, if edges are smooth,
    unsigned finished_ = 0, pixels_ = 0;              // and then here with one
    int width_ = 0, height_ = 0, samples_ = 0;
};

}  // namespace engine
