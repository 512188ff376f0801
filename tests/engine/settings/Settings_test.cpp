#include "engine/settings/Settings.h"

#include <gmock/gmock.h>

#include "engine/files/Files.h"
#include "engine/files/Json.h"

using engine::DataFolder;
using engine::Files;
using engine::Settings;
using testing::HasSubstr;

TEST(Settings, AnotherFileReplacesSingleKeys) {
    const std::string version = Settings::Text("version");
    const auto file = DataFolder::Get() / "test.json";
    Files::Write(file, "{\n// a tester's\n\"network\": \"off\", \"ntework\": \"on\"}");

    testing::internal::CaptureStderr();
    Settings::LayOver(file);
    EXPECT_THAT(testing::internal::GetCapturedStderr(),
                HasSubstr("There is no setting \"ntework\" to replace"));
    EXPECT_EQ(Settings::Text("network"), "off");
    EXPECT_EQ(Settings::Text("version"), version);

    Files::Write(file, "{\n\"network\": off}");
    EXPECT_THAT([&] { Settings::LayOver(file); },
                testing::ThrowsMessage<std::runtime_error>(HasSubstr("test.json:2: a value is expected")));
    EXPECT_THROW(Settings::LayOver("/missing.json"), std::runtime_error);
}

TEST(Settings, AnUnknownKeyOrKindIsLogged) {
    testing::internal::CaptureStderr();
    EXPECT_EQ(Settings::Text("nothing"), "");
    EXPECT_EQ(Settings::Number("version"), 0);
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_THAT(log, HasSubstr("There is no setting \"nothing\""));
    EXPECT_THAT(log, HasSubstr("The setting \"version\": a number is expected, not a text"));
}
