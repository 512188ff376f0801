#pragma once
#include <string>
#include <vector>

#include "tessary/Tessary.h"

namespace engine {
class Dropdown;
}

namespace Tessary::HexDebug {

/// A choice on the game's tab of the developers' console.
class HexDebugDropdown : public Component {
public:
    /// The action hears of the first choice at once.
    void Init(std::vector<std::string> options, int selected, engine::Callback<int> action);
    int DropdownValue() const;
    void EnableDropdown(bool enabled);
    void SetSelection(int index);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Ref<engine::Dropdown> dropdown;
    engine::Callback<int> onDropDownValueChanged;
};

}
