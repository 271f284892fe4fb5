#include "engine/draw/Framebuffer.h"

#include <GLES3/gl3.h>

#include <array>
#include <tuple>

namespace engine {
namespace {

void Attach(GLuint buffer, GLenum place, GLenum format, int samples, int width, int height) {
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
}

}  // namespace

Framebuffer::Framebuffer() {
    for (unsigned* buffer : {&drawing_, &finished_}) glGenFramebuffers(1, buffer);
    for (unsigned* buffer : {&colors_, &depths_, &pixels_}) glGenRenderbuffers(1, buffer);
}

Framebuffer::~Framebuffer() {
    for (const unsigned buffer : {drawing_, finished_}) glDeleteFramebuffers(1, &buffer);
    for (const unsigned buffer : {colors_, depths_, pixels_}) glDeleteRenderbuffers(1, &buffer);
}

void Framebuffer::Begin(int width, int height, bool smooth) {
    const int samples = smooth ? 4 : 0;  // as many as every device can do
    if (std::tie(width, height, samples) != std::tie(width_, height_, samples_)) {
        std::tie(width_, height_, samples_) = std::tie(width, height, samples);
        if (smooth) {
            glBindFramebuffer(GL_FRAMEBUFFER, finished_);
            Attach(pixels_, GL_COLOR_ATTACHMENT0, GL_RGBA8, 0, width, height);
        }
        glBindFramebuffer(GL_FRAMEBUFFER, drawing_);
        Attach(colors_, GL_COLOR_ATTACHMENT0, GL_RGBA8, samples, width, height);
        Attach(depths_, GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8, samples, width, height);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, drawing_);
    glViewport(0, 0, width, height);
}

void Framebuffer::Finish() {
    if (samples_ == 0) return;
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, finished_);
    glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    constexpr std::array<GLenum, 2> done{GL_COLOR_ATTACHMENT0, GL_DEPTH_STENCIL_ATTACHMENT};
    glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, done.size(), done.data());  // so that phones need not store it
    glBindFramebuffer(GL_READ_FRAMEBUFFER, finished_);
}

void Framebuffer::Show() const {
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Framebuffer::UseWindow(int width, int height) {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, width, height);
}

}  // namespace engine
