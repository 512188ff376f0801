#pragma once
#include "engine/native/NativeObject.h"

namespace engine {

/// The boundary to code of the phone's own: classes by name, and messages back into the scene.
///
/// On a desktop C++ stand-ins take their place. Every call to one of them is a line in `native/<class
/// name>.log` in the data folder, such as `setValue("key",null)`; each run of the game starts the file anew.
///
/// What the phone shows the game in is the field `currentActivity` of the class `engine.Player`.
class Native {
public:
    /// Where calls to static methods and fields go. Throws `NativeError` for an unknown class.
    static std::shared_ptr<NativeObject> Class(std::string_view name);
    /// A new object of the class.
    static std::shared_ptr<NativeObject> New(std::string_view name);
    static bool Has(std::string_view name);

    /// Native code calls an operation of the scene object of that name, on the main thread, in the order of
    /// sending and never before this returns. From any thread. Without such an object or operation the
    /// message is logged and dropped.
    static void Send(std::string objectName, std::string operationName, std::string text);

private:
    friend class NativeObject;
    template <class T>
    friend struct RegisteredNative;
    using Create = std::shared_ptr<NativeObject> (*)();
    static void Register(std::string_view name, Create create);
    static std::shared_ptr<NativeObject> Make(std::string_view name);
    static void LogCall(const std::string& className, std::string_view method,
                        std::span<const NativeValue> values);
};

/// Makes a stand-in known under the name of the class that it stands for. One stands in each stand-in's
/// `.cpp`: `const engine::RegisteredNative<Bridge> registered{"com.example.Bridge"};`
template <class T>
struct RegisteredNative {
    explicit RegisteredNative(std::string_view name) {
        Native::Register(name, []() -> std::shared_ptr<NativeObject> { return std::make_shared<T>(); });
    }
};

}
