#include "engine/native/Native.h"

#include <mutex>

#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/log/Log.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Threads.h"

namespace engine {

namespace {

struct ClassEntry {
    std::shared_ptr<NativeObject> (*create)();
    std::shared_ptr<NativeObject> shared;
    bool hasLog = false;
};

std::recursive_mutex mutex;  // a stand-in may ask for others while it is made

std::map<std::string, ClassEntry, std::less<>>& Classes() {
    static std::map<std::string, ClassEntry, std::less<>> classes;
    return classes;
}

ClassEntry& Entry(std::string_view name) {
    const auto found = Classes().find(name);
    if (found == Classes().end()) throw NativeError("There is no native class " + std::string(name));
    return found->second;
}

std::string Written(const NativeValue& value) {
    return std::visit(
        [](const auto& held) -> std::string {
            using T = std::decay_t<decltype(held)>;
            if constexpr (std::is_same_v<T, std::monostate>) {
                return "null";
            } else if constexpr (std::is_same_v<T, std::shared_ptr<NativeObject>>) {
                return "object";
            } else if constexpr (std::is_same_v<T, std::vector<std::string>>) {
                return Json(Json::Items(held.begin(), held.end())).Write();
            } else {
                return Json(held).Write();
            }
        },
        value);
}

}

void Native::Register(std::string_view name, Create create) {
    Classes()[std::string(name)] = {create, nullptr};
}

std::shared_ptr<NativeObject> Native::Class(std::string_view name) {
    const std::lock_guard lock(mutex);
    ClassEntry& entry = Entry(name);
    if (!entry.shared) entry.shared = Make(name);
    return entry.shared;
}

std::shared_ptr<NativeObject> Native::New(std::string_view name) {
    const std::lock_guard lock(mutex);
    return Make(name);
}

std::shared_ptr<NativeObject> Native::Make(std::string_view name) {
    auto object = Entry(name).create();
    object->className = name;
    return object;
}

bool Native::Has(std::string_view name) {
    return Classes().contains(name);
}

void Native::Send(std::string objectName, std::string operationName, std::string text) {
    Post([objectName = std::move(objectName), operationName = std::move(operationName),
          text = std::move(text)] {
        SceneObject* object = Scenes::FindObject(objectName);
        if (!object) {
            Log::Warning("Native code sent " + operationName + " to " + objectName +
                         ", which is not in the scene");
        } else if (!object->Call(operationName, text)) {
            Log::Warning("Native code sent " + operationName + " to " + objectName +
                         ", which knows no such operation");
        }
    });
}

void Native::LogCall(const std::string& className, std::string_view method,
                     std::span<const NativeValue> values) {
    std::string line = std::string(method) + "(";
    for (const NativeValue& value : values) line += (&value == values.data() ? "" : ",") + Written(value);
    line += ")\n";

    const std::lock_guard lock(mutex);
    const auto folder = DataFolder::Get() / "native";
    const auto file = folder / (className + ".log");
    ClassEntry& entry = Entry(className);
    try {
        if (!std::exchange(entry.hasLog, true)) {
            std::filesystem::create_directories(folder);
            Files::Delete(file);
        }
        Files::Append(file, line);
    } catch (const std::filesystem::filesystem_error& error) {
        // Whoever calls wants his answer, whatever becomes of the log.
        Log::Warning("The call " + line + " was not written down: " + error.what());
    }
}

void detail::NativePlace::Refuse() const {
    const std::string number = argument > 0 ? " " + std::to_string(argument) + " of" : "";
    throw NativeError(std::string(what) + number + " " + std::string(name) + " is of another type");
}

void NativeObject::Add(std::string name, MethodAccess method) {
    methods[std::move(name)] = std::move(method);
}

NativeValue NativeObject::Invoke(std::string_view method, std::span<const NativeValue> values) {
    if (!className.empty()) Native::LogCall(className, method, values);
    const auto found = methods.find(method);
    if (found == methods.end()) throw NativeError(className + " has no method " + std::string(method));
    const MethodAccess& access = found->second;
    if (values.size() != access.argumentCount)
        throw NativeError(found->first + " takes " + std::to_string(access.argumentCount) + " arguments");
    return access.call(found->first, values);
}

const NativeObject::FieldAccess& NativeObject::FieldNamed(std::string_view name) const {
    const auto found = fields.find(name);
    if (found == fields.end()) throw NativeError(className + " has no field " + std::string(name));
    return found->second;
}

}
