#pragma once

namespace engine {

// Pictures are drawn here first, and then shown on the window: so their edges can be smooth on every device, and they
// can be drawn without any window.
class Framebuffer {
public:
    Framebuffer();
    ~Framebuffer();

    void Begin(int width, int height, bool smooth);  // what is drawn from now on goes here
    void Finish();                                   // from now on, pixels are read from the finished picture
    void Show() const;                               // on the window

private:
    unsigned drawing_ = 0, colors_ = 0, depths_ = 0;  // with several samples for each pixel
    unsigned finished_ = 0, pixels_ = 0;
    int width_ = 0, height_ = 0, samples_ = 0;
};

}  // namespace engine
