#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace Quillory {

/// What the packages have to say to those who build them. The console listens, if there is one.
class DeveloperNews {
public:
    /// Written by the console.
    static inline bool isConsoleOpen = false;
    /// An ad has ended: its network, its type, and whether it gave a reward.
    static inline Event<const std::string&, const std::string&, bool> AdEnded;
    /// Something that a developer has to see at once.
    static inline Event<const std::string&> Warned;
};

}
