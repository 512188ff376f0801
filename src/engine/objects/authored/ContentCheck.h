#pragma once
#include <string>
#include <vector>

namespace engine {

/// For components whose content must fit together in ways that no single field can tell: without it, somebody
/// would wait for ever. The asset check asks every component of every template, which has never woken.
class ContentCheck {
public:
    virtual ~ContentCheck() = default;
    /// Adds a sentence for each fault.
    virtual void FindFaults(std::vector<std::string>& faults) = 0;
};

}
