#include "fl/util/DesktopHostUtil.h"
#include "tests/support/RecordingServer.h"
#include "tests/support/RunUntil.h"

#include <gtest/gtest.h>

using namespace fl;

TEST(DesktopHostUtilTest, OffersANameByTheOperation)
{
    const std::pair<Text, Text> cases[] = {
        {u"http://s/?op=x&operation=exportVSTable&tname=Sales%20A&format=xls", u"Sales A.xls"},
        {u"http://s/?operation=exportViewsheet&fname=Report&format=2", u"Report.pdf"},
        {u"http://s/?operation=exportViewsheet&fname=Report&format=5", u"Report"},
        {u"http://s/?operation=getAssemblyImage&fname=Chart1", u"Chart1.png"},
        {u"http://s/?operation=getAssemblyImage&fname=Ums[e4]tze_Chart1", u"Ums\u00e4tze_Chart1.png"},
        {u"http://s/?operation=exportVSTable&tname=R[26]D&format=xls", u"R&D.xls"},
        {u"http://s/?operation=other&fname=a", u"export"},
        {u"http://s/", u"export"},
        {u"http://s/?operation=getAssemblyImage&fname=..%2F..%2Fetc%2Fa%0A", u"a.png"},
    };
    for (const auto& [address, name] : cases)
        EXPECT_EQ(DesktopHostUtil::exportName(address), name) << address.utf8();
}

TEST(DesktopHostUtilTest, SavesWhatTheServerHasAndTellsWhenItFails)
{
    struct : SaveDialog
    {
        void save(const Text& name, const QByteArray& content) override
        {
            saved += name.string().toUtf8() + (content.isEmpty() ? " fails, " : content);
        }
        QByteArray saved;
    } dialog;
    SaveDialog::install(&dialog);

    test::RecordingServer server;
    server.prepare({.status = 404, .body = "page"});
    server.prepare({.body = "bytes"});
    const Text address = Text(server.address()) + u"?operation=getAssemblyImage&fname=a";
    DesktopHostUtil::runCommand(u"other", address);
    DesktopHostUtil::runCommand(u"export", address);
    ASSERT_TRUE(test::runUntil([&] { return !dialog.saved.isEmpty(); }));
    DesktopHostUtil::runCommand(u"export", address);
    EXPECT_TRUE(test::runUntil([&] { return dialog.saved.endsWith("bytes"); }));
    EXPECT_EQ(dialog.saved, "a.png fails, a.pngbytes");
    SaveDialog::install(nullptr);
}
