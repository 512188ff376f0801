#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace Quillory {

/// A large red warning over the game, for whoever has the console open.
class DebugErrorText : public engine::Component {
public:
    /// Nothing happens while the console is closed. Without a text the last one is shown again.
    static void Show(const std::string& text = {});
    /// Until then it stays, whatever the console does.
    static void Close();

protected:
    void OnEnable() override;

private:
    static void Draw();

    static Ref<DebugErrorText> instance;
};

}
