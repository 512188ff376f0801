#pragma once
#include <string>

#include "Store.h"

namespace publisher {

/// Nobody can fill a stranger's letter box: after ten letters of a kind ("confirm", "reset" or "panel") in a
/// day no other is sent, and the latest is as good as a new one. False when that one was used or has gone.
bool SendLetter(const std::string& receiver, const std::string& purpose, const std::string& code,
                Store& store);

}
