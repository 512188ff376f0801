#pragma once
#include <string_view>

#include "Instruments.h"

namespace sounds {

/// How loud `voice` is, or another kind of sound, in dBFS. Throws std::invalid_argument for an unknown one.
double ReadLevel(std::string_view name);

constexpr double whole = 0;

/// How loud the ear finds the loudest stretch of so many seconds, or the whole, in dBFS: bass counts less and
/// what lies above 2 kHz more (ITU-R BS.1770).
double Loudness(const Samples&, int channels, double seconds);

/// Makes a sound as loud as that. Its loudest moments are held back where they would be cut off.
void SetLoudness(Samples&, int channels, double loudness, double seconds);

/// Holds back what is louder than allowed, so that all the rest can be louder. The hand moves 5 ms ahead and
/// takes its time to let go; it goes round with the sound.
void HoldBack(Samples&, int channels, double allowed);

double Peak(const Samples&);

}
