#pragma once
#include "quillory/base/developers/SDKDebug.h"
#include "quillory/Quillory.h"

namespace engine {
class Button;
class Graphic;
class Label;
}

namespace Quillory {

/// The switch of one service's SDK: its test mode, which counts from the next start on, and its lines in the
/// log.
class SDKDebuggingEntry : public engine::Component {
public:
    void Init(SDKDebug::ServiceName service);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void OnClick();
    void ShowState();

    Ref<engine::Label> textTitle;
    Ref<engine::Label> textButton;
    Ref<engine::Button> btn;
    Ref<engine::Graphic> img;
    SDKDebug::ServiceName filter{};
    bool isEnabled = false;
};

/// The tab "SDK Debugging": a switch for each service that has started, in the order of their starts.
class ContentSDKDebugging : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    Ref<SDKDebuggingEntry> entry_template;
    Ref<engine::SceneObject> tList;
    std::size_t shown = 0;
};

}
