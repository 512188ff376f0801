#include "tessary/debugging/DebugTab.h"

#include "quillory/base/devtools/DebugConsole.h"

namespace Tessary::Debugging {

namespace {
const engine::Registered<DebugTab> registered{"DebugTab"};
}

void DebugTab::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("debugTabPrefab", debugTabPrefab);
}

void DebugTab::OnStart() {
    if (!tabAdded) tabAdded = static_cast<bool>(Quillory::DebugConsole::AddTab("Tessary", debugTabPrefab));
}

}
