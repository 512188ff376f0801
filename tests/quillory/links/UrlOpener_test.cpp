#include "quillory/base/links/UrlOpener.h"

#include "quillory/base/browser/UIWebView.h"
#include "quillory/browser/BrowserStage.h"

using engine::Settings;
using Quillory::UrlOpener;
using testing::HasSubstr;

using OpenedPages = Quillory::BrowserStage;

TEST_F(OpenedPages, WithoutAConnectionTheAppsOwnPageLeadsOnOnceThereIsOne) {
    Settings::Replace("network", "off");
    UrlOpener::Show(address + "/first?a=b c");
    UrlOpener::Show(address + "/second");
    ASSERT_TRUE(RunUntilQuiet());
    EXPECT_THAT(Calls(), HasSubstr("openURL(\"file:///android_asset/PrivacyPolicy/"
                                   "PrivacyPolicyNoWifi.html?redirectUrl=http%3A%2F%2F127.0.0.1%3A"));
    EXPECT_THAT(Calls(), HasSubstr("%2Ffirst%3Fa%3Db%20c\""));
    EXPECT_THAT(Calls(), testing::Not(HasSubstr("second")));
    EXPECT_THAT(Calls(), testing::Not(HasSubstr("setDisplayOptions")));

    browser.ExecuteJS("document.querySelector('a').click()");
    EXPECT_TRUE(RunUntilEvent("finished " + address + "/first?a=b%20c"));
    EXPECT_THAT(Calls(), HasSubstr("setDisplayOptions")) << "from now on the page stays";
    Tap(engine::Middle);
    browser.CloseBrowser();
    ASSERT_TRUE(RunUntilEvent("closed"));
    EXPECT_THAT(events, testing::Not(testing::Contains(HasSubstr("/second"))));

    Settings::Replace("network", "on");
    UrlOpener::Show(address + "/second");
    EXPECT_TRUE(RunUntilEvent("finished " + address + "/second"));
}

TEST_F(OpenedPages, AnAddressThatNobodyKnowsLeadsToTheAppsOwnPage) {
    UrlOpener::Show("http://nowhere.invalid/policy");
    EXPECT_TRUE(RunUntil([] { return Calls().find("PrivacyPolicyNoWifi.html") != std::string::npos; }));
    EXPECT_TRUE(RunUntilQuiet());
    EXPECT_TRUE(browser.IsInAppBrowserOpened());
}

TEST_F(OpenedPages, OnceTheyAreClosedOtherPagesMayFail) {
    Settings::Replace("network", "off");
    UrlOpener::Show(address + "/first");
    browser.CloseBrowser();
    ASSERT_TRUE(RunUntilEvent("closed"));
    Settings::Replace("network", "on");
    engine::SceneObject::Create("Web", &page)
        .Add<Quillory::IABrowser::UIWebView>()
        .SetLink("http://nowhere.invalid/");
    ASSERT_TRUE(RunUntilEvent("failed http://nowhere.invalid/ net::ERR_NAME_NOT_RESOLVED"));
    EXPECT_FALSE(browser.IsInAppBrowserOpened());
}
