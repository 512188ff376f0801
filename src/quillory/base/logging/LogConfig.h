#pragma once
#include "engine/objects/authored/DataAsset.h"

namespace Quillory {

/// Which types of log lines a developer wants to see, one bit each. The logger writes them all.
class LogConfig : public engine::DataAsset {
public:
    /// The packaged one, or one with every type if there is none.
    static const LogConfig& Get();

    /// Every bit of `type` is selected.
    bool IsLogTypeEnabled(int type) const { return (selectedlogType & type) == type; }

    void Fields(engine::FieldVisitor& field) override;

private:
    int selectedlogType = -1;
};

}
