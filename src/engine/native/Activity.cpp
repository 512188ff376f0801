#include "engine/native/Native.h"

namespace {

using engine::NativeObject;
using ObjectPointer = std::shared_ptr<NativeObject>;

struct Context : NativeObject {};

/// What the phone shows the game in. Plug-ins want to have it at their start.
struct Activity : NativeObject {
    Activity() {
        Method("getApplicationContext",
               [context = std::make_shared<Context>()]() -> ObjectPointer { return context; });
    }
};

struct Player : NativeObject {
    Player() { Field("currentActivity", currentActivity); }
    ObjectPointer currentActivity = std::make_shared<Activity>();
};

const engine::RegisteredNative<Player> registered{"engine.Player"};

}
