#pragma once
#include <string>

#include "quillory/base/devtools/performance/QuilDragableUI.h"

namespace Quillory::PerformanceMonitor {

class Indicator;

/// The frame rate and the memory in use, over the game.
class PerformancePopUp : public QuilDragableUI {
public:
    /// The character for the decimal place 1, 10, 100 ... of a value; a blank for a 0 that is not to be
    /// shown.
    static char GetPlace(int value, int place, bool showZero);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnExpand() override;
    void OnCollapse() override;

private:
    void ShowFrameRate(float frameSeconds);
    void ShowMemory(int usedMemory);

    Ref<Indicator> frameIndicator;
    Ref<Indicator> memoryIndicator;
    // Their underscores are written over in place.
    std::string frameData = "FPS: ___";
    std::string memoryData = "Memory: _____ MB / _____ MB (__._ %)";
    int totalMemory = 0;
};

}
