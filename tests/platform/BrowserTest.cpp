#include "platform/app/Browser.h"
#include "platform/app/Surroundings.h"
#include "tests/support/Harness.h"
#include "tests/support/Recorders.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(BrowserTest, OnlyAddressesOfTheWebAndMailLeaveTheProgram)
{
    Harness harness;
    BrowserRecorder browser;
    setServerAddress([] { return Text(u"https://server:8443/app/Main"); });

    const std::pair<Text, Text> cases[] = {
        {u"http://a.org/b c?x=[1]", u"http://a.org/b%20c?x=%5B1%5D"},
        {u" HTTPS://a.org/#part 2", u"https://a.org/#part%202"},
        {u"mailto:a@b.org", u"mailto:a@b.org"},
        {u"mailto:a@b.org?attach=/etc/passwd&Subject=1%262 3&%61ttachment=x&cc=c@d.org&x",
         u"mailto:a@b.org?Subject=1%262%203&cc=c@d.org"},
        {u"MAILTO:a@b.org?attach=/etc/passwd", u"mailto:a@b.org"},
        {u"?op=Resource", u"https://server:8443/app/Main?op=Resource"},
        {u"/files/a.pdf", u"https://server:8443/files/a.pdf"},
        {u"file:///etc/passwd", {}},
        {u"javascript:alert(1)", {}},
        {u"tel:123", {}},
        {u"http:", {}},
        {u"", {}},
    };
    for (const auto& [address, opened] : cases) {
        browser.opened.clear();
        EXPECT_EQ(openAddress(address), bool(opened)) << address.utf8();
        EXPECT_EQ(browser.opened, opened ? std::vector{opened} : std::vector<Text>()) << address.utf8();
    }
    EXPECT_EQ(harness.traces().size(), 5u);

    // Without a server there is nothing to be relative to.
    setServerAddress(nullptr);
    EXPECT_FALSE(openAddress(u"/files/a.pdf"));
}

TEST(SurroundingsTest, WhatIsNotThereSaysSo)
{
    EXPECT_FALSE(HostPage::current().call(u"runCommand", {u"ok"}));
    EXPECT_FALSE(WebPage::current().open(u"http://a.org", {}));

    struct Shell : DesktopShell
    {
        bool run(const Text& command, const Text&) override { return command == u"export"; }
    } shell;
    DesktopShell::set(&shell);
    EXPECT_TRUE(DesktopShell::current().run(u"export", {}));
    DesktopShell::set(nullptr);
    EXPECT_FALSE(DesktopShell::current().run(u"export", {}));
}
