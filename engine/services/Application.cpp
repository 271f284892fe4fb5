#include "engine/services/Application.h"

#include <SDL_messagebox.h>
#include <SDL_misc.h>

#include "engine/Engine.h"
#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "engine/web/Uri.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

std::string title, id, version;
bool headless = false;

}  // namespace

std::string Application::Id() { return ServiceSettings::Get("application.id", id); }
std::string Application::Version() { return ServiceSettings::Get("application.version", version); }
bool Application::IsInDevelopment() { return ServiceSettings::Get("application.development", false); }

bool Application::OpenAddress(const std::string& url) {
    const auto uri = Uri::Parse(url);
    if (!uri || (uri->scheme != "https" && uri->scheme != "http")) {
        Log::Warning("\"{0}\" is no web address, and is not opened", Uri::ForLog(url));
        return false;
    }
    Log::Info("Opening {0}", Uri::ForLog(url));
    return !Window::IsHeadless() && SDL_OpenURL(url.c_str()) == 0;  // handed over as one argument, not to a shell
}

void Application::Open(const EngineOptions& options) {
    title = options.title;
    headless = options.headless;
    id = options.id;
    version = options.version;
}

void Application::AskForReview() { Log::Info("A phone could now ask the player for a review"); }

void Application::ShowFailure(const std::string& reason) {
    if (!headless) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), reason.c_str(), nullptr);
}

}  // namespace engine
