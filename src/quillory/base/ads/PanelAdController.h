#pragma once
#include "quillory/Quillory.h"

namespace Quillory {

/// Shows the publisher's panel ad beside a scene, as soon as there is one and the club allows it.
class PanelAdController : public engine::Component {
public:
    static constexpr int STATE_DISABLED = 0;
    static constexpr int STATE_WAITING = 1;
    static constexpr int STATE_SHOWING = 2;

    void Show();
    void Hide();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    bool animationOnClose = false;
    bool autoShow = true;
    bool autoClose = true;
    int state = STATE_DISABLED;
    bool printLogs = false;
    /// The mediation has told once why there is no ad. Asking again would tell it in every frame.
    bool wasRefused = false;
};

}
