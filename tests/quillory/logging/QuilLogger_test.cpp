#include "quillory/base/logging/QuilLogger.h"

#include <gmock/gmock.h>

#include "quillory/base/logging/LogConfig.h"

using namespace Quillory;

TEST(QuilLogger, WritesToTheEnginesLogAtItsLevel) {
    engine::Log::KeepLines();
    engine::Log::TakeLines();
    QuilLogger::Log("hello", "ads");
    QuilLogger::LogWarning("careful");
    QuilLogger::LogException(std::runtime_error("broken"));
    QuilLogger::LogFormat(engine::LogLevel::Error, "{1} of {0} {2} {x}", {"two", "one"});
    EXPECT_THAT(engine::Log::TakeLines(),
                testing::ElementsAre("[ads] hello", "warning: careful", "exception: broken",
                                     "error: one of two {2} {x}"));
    EXPECT_TRUE(LogConfig::Get().IsLogTypeEnabled(6));
}
