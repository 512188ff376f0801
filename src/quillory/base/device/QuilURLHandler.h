#pragma once
#include <string>

namespace Quillory {

class QuilURLHandler {
public:
    /// Hands the address to the system, which opens its store or its browser.
    static void OpenAppStore(const std::string& url);
};

}
