#pragma once
#include "engine/native/NativeObject.h"
#include "quillory/base/main_thread/MainThreadExecutor.h"

namespace Quillory {

/// The plug-in's `com.quillory.tools.game.IGameListener`: hears events on whatever thread sends them and
/// hands them to the main thread.
class NativeToolsListenerProxy : public engine::NativeObject {
public:
    explicit NativeToolsListenerProxy(Callback<const std::string&> listener) {
        Method("sendToGame", [listener = std::move(listener)](std::string data) {
            MainThreadExecutor::Execute([listener, data = std::move(data)] { listener(data); });
        });
    }
};

}
