#pragma once
#include "Instruments.h"

namespace sounds {

/// The letters that an animal can pronounce.
std::string_view SpokenLetters();

/// Says the note's syllable: a humming throat and breath, shaped by a mouth that moves from letter to letter.
Samples Voice(const Note&, const Part&, Random&);

}
