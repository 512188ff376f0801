#include "quillory/base/browser/UIWebView.h"

#include "engine/log/Log.h"
#include "engine/ui/Image.h"
#include "quillory/browser/BrowserStage.h"

using Quillory::IABrowser::UIWebView;
using testing::HasSubstr;

using WebViews = Quillory::BrowserStage;

TEST_F(WebViews, KeepThePlaceOfThePageOneAtATime) {
    engine::Window::Resize({1080, 1920});
    engine::SceneObject& place = engine::SceneObject::Create("Web", &page);
    place.SetPlacement({.anchorMin = {0, 1},
                        .anchorMax = {0, 1},
                        .pivot = {0, 1},
                        .anchoredPosition = {10, -20},
                        .sizeDelta = {500, 300}});
    auto& view = place.Add<UIWebView>();
    EXPECT_THAT(Calls(), HasSubstr("showSubview(20,1600,10,570)\n"));

    engine::Log::KeepLines();
    engine::SceneObject& second = engine::SceneObject::Create("Second", &page);
    second.Add<UIWebView>();
    EXPECT_FALSE(second.IsActive());
    EXPECT_THAT(
        engine::Log::TakeLines(),
        testing::ElementsAre("warning: Only one instance can be active at the time. Disabling latest..."));
    EXPECT_THAT(Calls(), testing::Not(HasSubstr("hideSubview")));

    std::vector<std::string> heard;
    view.OnJsValueReceived.Add(&root, [&](const std::string& text) { heard.push_back(text); });
    view.SetLink(address + "/first");
    EXPECT_TRUE(RunUntil([&] { return !heard.empty(); }));
    EXPECT_THAT(heard, testing::ElementsAre("hello from the first"));

    place.SetActive(false);
    EXPECT_THAT(Calls(), HasSubstr("hideSubview(false)"));
    second.SetActive(true);
    EXPECT_TRUE(second.IsActive());
}

TEST_F(WebViews, ShowTheirPageToWhoeverComesBackAndStayOnItsHost) {
    engine::SceneObject& place = Box("Web", page, {}, {500, 300});
    auto& view = place.Add<UIWebView>();
    const auto isSeen = [] { return Find("Subview")->Child("Page")->Get<engine::RawImage>().GetTexture(); };
    view.SetLink(address + "/first");
    ASSERT_TRUE(RunUntil(isSeen));
    place.SetActive(false);
    RunFrames(2);
    place.SetActive(true);
    EXPECT_TRUE(RunUntil(isSeen));

    const std::string port = address.substr(address.rfind(':'));
    browser.ExecuteJS("location = 'http://localhost" + port +
                      "/second'; setTimeout(() => sendToGame('still here'), 300)");
    ASSERT_TRUE(RunUntilEvent("heard still here"));
    browser.ExecuteJS("location = '/second'");
    EXPECT_TRUE(RunUntilEvent("finished " + address + "/second"));
    EXPECT_THAT(events, testing::Not(testing::Contains(HasSubstr("localhost"))));
}
