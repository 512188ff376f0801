#pragma once
#include <gtest/gtest.h>

#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"

namespace engine {

/// A stepped clock, a fixed seed and an object to put things on.
class Stage : public testing::Test {
protected:
    Stage() {
        Time::SetStepped(true);
        Random::Seed(1);
    }
    ~Stage() override { Frame::ShutDown(); }

    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) Frame::Run(1 / 60.0);
    }
    static void RunFor(double seconds) { RunFrames(static_cast<int>(std::lround(seconds * 60))); }

    SceneObject& root = SceneObject::Create("Root");
};

}
