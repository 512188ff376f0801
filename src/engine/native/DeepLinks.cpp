#include "engine/native/DeepLinks.h"

#include "engine/settings/Settings.h"
#include "engine/time/Threads.h"

namespace engine {

Event<const std::string&> DeepLinks::OnActivated;

std::string DeepLinks::Start() {
    return Settings::Text("start_link");
}

void DeepLinks::Activate(std::string link) {
    Post([link = std::move(link)] { OnActivated(link); });
}

}
