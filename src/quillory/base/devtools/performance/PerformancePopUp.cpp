#include "quillory/base/devtools/performance/PerformancePopUp.h"

#include "engine/text/Numbers.h"
#include "engine/time/Time.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/devtools/performance/Indicator.h"
#include "quillory/base/native_tools/QuilTools.h"

namespace Quillory::PerformanceMonitor {

namespace {

const engine::Registered<PerformancePopUp> registered{"PerformancePopUp"};

// Where the numbers stand in the texts.
constexpr std::size_t FramePlace = 5;
constexpr std::size_t UsedPlace = 8;
constexpr std::size_t TotalPlace = 19;
constexpr std::size_t PercentPlace = 29;

/// Right-aligned in five places.
void WriteMegabytes(std::string& text, std::size_t at, int value) {
    for (int place = 10000; place > 0; place /= 10)
        text[at++] = PerformancePopUp::GetPlace(value, place, place == 1 || value >= place);
}

}

char PerformancePopUp::GetPlace(int value, int place, bool showZero) {
    const int digit = value / place % 10;
    return digit == 0 && !showZero ? ' ' : static_cast<char>('0' + digit);
}

void PerformancePopUp::Fields(engine::FieldVisitor& field) {
    QuilDragableUI::Fields(field);
    field("frameIndicator", frameIndicator);
    field("memoryIndicator", memoryIndicator);
}

void PerformancePopUp::OnStart() {
    if (QuilTools::instance) totalMemory = QuilTools::instance->GetTotalAvailableMemory();
    WriteMegabytes(memoryData, TotalPlace, totalMemory);
}

void PerformancePopUp::OnUpdate() {
    ShowFrameRate(engine::Time::UnscaledDelta());
    if (QuilTools::instance) ShowMemory(QuilTools::instance->GetCurrentlyUsedMemory());
}

void PerformancePopUp::ShowFrameRate(float frameSeconds) {
    const int fps = TimeUtils::FramesPerSecond(frameSeconds);
    frameData[FramePlace] = GetPlace(fps, 100, false);
    frameData[FramePlace + 1] = GetPlace(fps, 10, true);
    frameData[FramePlace + 2] = GetPlace(fps, 1, true);
    frameIndicator->SetValue(frameData, static_cast<float>(fps));
}

void PerformancePopUp::ShowMemory(int usedMemory) {
    const float percent =
        totalMemory > 0 ? static_cast<float>(usedMemory) / static_cast<float>(totalMemory) : 0;
    const int tenths = engine::WholeNumber(percent * 1000);
    WriteMegabytes(memoryData, UsedPlace, usedMemory);
    memoryData[PercentPlace] = GetPlace(tenths, 100, false);
    memoryData[PercentPlace + 1] = GetPlace(tenths, 10, true);
    memoryData[PercentPlace + 3] = GetPlace(tenths, 1, true);
    memoryIndicator->SetValue(memoryData, percent * 100);
}

void PerformancePopUp::OnExpand() {
    frameIndicator->Expand();
    memoryIndicator->Expand();
}

void PerformancePopUp::OnCollapse() {
    frameIndicator->Collapse();
    memoryIndicator->Collapse();
}

}
