#include "engine/sound/SoundThread.h"

#include <AL/alc.h>
#include <dlfcn.h>

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <list>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/log/Log.h"
#include "engine/objects/Frame.h"
#include "engine/sound/Voice.h"

namespace engine {

namespace {

constexpr std::chrono::milliseconds RefillInterval{40};

// The libraries describe at length on standard error where they found no device; the log says it in a line.
const bool isLibraryQuiet = setenv("ALSOFT_LOGLEVEL", "0", 0) == 0;
void Ignore(const char*, int, const char*, int, const char*, ...) {}
void QuietenSystem() {
    if (void* set = dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))
        reinterpret_cast<int (*)(decltype(&Ignore))>(set)(&Ignore);
}

class Device {
public:
    Device() {
        QuietenSystem();
        device = alcOpenDevice(nullptr);
        if (device) context = alcCreateContext(device, nullptr);
        if (!context || !alcMakeContextCurrent(context))
            Log::Warning("There is no sound device: the game is silent");
    }
    ~Device() {
        alcMakeContextCurrent(nullptr);
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
    }
    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;

    bool IsThere() const { return context != nullptr; }

private:
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
};

class Worker {
public:
    static Worker& Get() {
        static Worker worker;
        return worker;
    }

    void Play(std::vector<HeardSound> sounds) {
        {
            const std::lock_guard lock(mutex);
            next = std::move(sounds);
        }
        wake.notify_one();
    }

    ~Worker() {
        {
            const std::lock_guard lock(mutex);
            isEnding = true;
        }
        wake.notify_one();
        thread.join();
    }

private:
    void Serve() {
        const Device device;
        std::list<Voice> voices;
        std::unique_lock lock(mutex);
        while (!isEnding) {
            const auto isNeeded = [this] { return next || isEnding; };
            if (voices.empty()) {
                wake.wait(lock, isNeeded);
            } else {
                wake.wait_for(lock, RefillInterval, isNeeded);
            }
            const auto sounds = std::exchange(next, std::nullopt);
            lock.unlock();
            if (device.IsThere()) {
                if (sounds) Match(voices, *sounds);
                voices.remove_if([](const Voice& voice) { return voice.HasLeft(); });
                for (Voice& voice : voices) voice.Refill();
            }
            lock.lock();
        }
    }

    static void Match(std::list<Voice>& voices, const std::vector<HeardSound>& sounds) {
        for (Voice& voice : voices)
            if (std::none_of(sounds.begin(), sounds.end(), [&](auto& sound) { return voice.Plays(sound); }))
                voice.Leave();
        for (const HeardSound& sound : sounds) {
            const auto voice =
                std::find_if(voices.begin(), voices.end(), [&](auto& any) { return any.Plays(sound); });
            if (voice == voices.end()) {
                voices.emplace_back(sound);
            } else {
                voice->Adjust(sound);
            }
        }
    }

    std::mutex mutex;
    std::condition_variable wake;
    std::optional<std::vector<HeardSound>> next;
    bool isEnding = false;
    std::thread thread{[this] { Serve(); }};
};

}

void SoundThread::Play(std::vector<HeardSound> sounds) {
    static bool isPlaying = false;
    // The frame that hears of it still comes to its end, and so does the picture of an ad. Then there is none
    // for long.
    if (Frame::IsInBackground()) sounds.clear();
    if (sounds.empty() && !isPlaying) return;
    isPlaying = !sounds.empty();
    Worker::Get().Play(std::move(sounds));
}

}
