#pragma once
#include "engine/objects/Scenes.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// A component of which one lives at a time: the first that wakes stays, later ones destroy their whole
/// object. A class with an `OnWake` of its own calls this one first and goes on only if `IsKept`.
template <class T>
class Singleton : public Component {
public:
    /// Nothing before the first one wakes and after it has gone.
    static inline Ref<T> Instance;

protected:
    bool IsKept() const { return Instance.Get() == this; }

    void OnWake() override {
        if (Instance) {
            Object().Destroy();
        } else {
            Instance = static_cast<T*>(this);
        }
    }
    void OnDestroy() override {
        if (IsKept()) Instance = nullptr;
    }
};

/// The same, but whoever asks for the instance gets one: it is looked for in the loaded scenes, and made if
/// need be.
template <class T>
class MonoSingleton : public Component {
public:
    /// Once any has been destroyed, none is made any more: the game may be on its way out.
    static Ref<T> Instance() {
        if (!instance) instance = engine::Scenes::Find<T>();
        if (!instance && canCreateInstance) {
            std::string_view name = engine::ClassOf<T>().name;
            if (const auto colon = name.rfind(':'); colon != name.npos) name.remove_prefix(colon + 1);
            instance = SceneObject::Create(std::string(name)).template Add<T>();
        }
        return instance;
    }
    static void SetInstance(Ref<T> newInstance) { instance = newInstance; }

protected:
    bool IsKept() const { return instance.Get() == this; }

    void OnWake() override {
        if (instance && !IsKept()) {  // somebody may have asked for it before it woke
            Object().Destroy();
        } else {
            instance = static_cast<T*>(this);
        }
    }
    void OnDestroy() override {
        canCreateInstance = false;
        if (IsKept()) instance = nullptr;
    }

private:
    static inline Ref<T> instance;
    static inline bool canCreateInstance = true;
};

/// One at a time, too, but only the class itself can reach it.
template <class T>
class PrivateSingleton : public Singleton<T> {
protected:
    using Singleton<T>::Instance;
};

}
