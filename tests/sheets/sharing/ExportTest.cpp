/*
 * Takes an export from the choices in its form to the saved file, and tests on their own the
 * helpers that name a download and clear away unfinished ones. The requests go to a server inside
 * the test, whose answer is given to download(), and the files land in a recorder instead of on a
 * disk.
 */
#include "mobile/util/Download.h"
#include "mobile/views/sharing/ExportVSView.h"
#include "tests/sheets/sharing/SharingScreens.h"
#include "tests/support/Recorders.h"

using namespace mobile;

namespace {

class ExportTest : public SharingScreens
{
protected:
    // Taps OK, and waits until the screen has gone or has said why not.
    void download(const test::Answer& answer)
    {
        fl::ContextManager::setUri(Text(phone.server.address()));
        phone.server.otherwise = [answer](const test::ReceivedRequest&) { return answer; };
        // Emptied before the tap, as an old message would end the wait below at once.
        dialogs.said.clear();
        tap("OK");
        ASSERT_TRUE(test::runUntil([&] { return !isOnTop<ExportVSView>() || !dialogs.said.empty(); }));
    }

    platform::FilesRecorder files;
    const test::Answer pdf{
        .body = "%PDF",
        .headers = {{"Content-disposition", "attachment; filename*=\"utf-8'en-us'Sales.pdf\""}}};
};

}  // namespace

TEST(DownloadTest, ANameFromTheServerStaysInItsFolder)
{
    // The escapes are decoded before the folders are cut off, so ..%2F..%2Fx.pdf becomes
    // ../../x.pdf and then x.pdf. A backslash separates too: a\.. leaves just .., which is no
    // name. Where both forms are given, filename* wins, and in 100% 1 the sign stays, since no two
    // hex digits follow it.
    const std::pair<Text, Text> cases[] = {
        {u"attachment; filename*=\"utf-8'en-us'Ann's; Q1.pdf\"", u"Ann's; Q1.pdf"},
        {u"attachment; filename=\"Sales 1.pdf\"; size=3", u"Sales 1.pdf"},
        {u"attachment; filename=Sales.pdf; size=3", u"Sales.pdf"},
        {u"attachment; filename=x.pdf; filename*=UTF-8''%D7%9E%D7%9B%D7%99%D7%A8%D7%95%D7%AA%201.pdf",
         u"\u05DE\u05DB\u05D9\u05E8\u05D5\u05EA 1.pdf"},
        {u"attachment; filename*=iso-8859-1'de'M%E4rz.pdf", u"M\u00E4rz.pdf"},
        {u"attachment; filename*=\"utf-8'en-us'\u0645 100% 1.pdf\"", u"\u0645 100% 1.pdf"},
        {u"attachment; filename*=UTF-8''..%2F..%2Fx.pdf", u"x.pdf"},
        {u"attachment; filename=\"../../x.pdf\"", u"x.pdf"},
        {u"attachment; filename=\"a\\..\"", {}},
        {u"inline", {}},
    };
    for (const auto& [header, name] : cases)
        EXPECT_EQ(attachmentName(header), name) << header.utf8();

    // Case doesn't count, so sales(1).PDF takes the number 1 and the next is 2. The number goes
    // before the first dot, and the lowest free one is used: with Sales(2).2024.pdf present it is
    // still 1.
    EXPECT_EQ(getFileName({u"Sales.pdf", u"sales(1).PDF"}, u"Sales.pdf"), u"Sales(2).pdf");
    EXPECT_EQ(getFileName({u"Sales.2024.pdf", u"Sales(2).2024.pdf"}, u"Sales.2024.pdf"),
              u"Sales(1).2024.pdf");
    EXPECT_EQ(getFileName({u"Sales"}, u"Sales"), u"Sales(1)");
}

TEST(DownloadTest, OnlyWhatTheProgramLeftUnfinishedIsRemoved)
{
    platform::FilesRecorder files;
    files.folders[u"/documents/Download"] = {
        {u"Orvalux-export(1).part", ""}, {u"Orvalux-export.pdf", ""}, {u"export.part", ""}};
    files.folders[u"/documents/Orvalux"] = {{u"Orvalux-export.part", ""}};
    removeUnfinishedDownloads();
    EXPECT_EQ(files.namesIn(u"/documents/Download"),
              (std::vector<Text>{u"Orvalux-export.pdf", u"export.part"}));
    EXPECT_TRUE(files.namesIn(u"/documents/Orvalux").empty());
}

TEST_F(ExportTest, ChoicesOutlastTheChooserAndGoIntoTheAddress)
{
    show<ExportVSView>();
    answerBookmarks();
    // This turns the current view off, and with no bookmark chosen there is nothing to export, so
    // Format refuses.
    flip("Current View");
    tap("Format");
    EXPECT_EQ(dialogs.last(), u"common.fileformatPane.notvoid");

    tap("Q1");
    tap("Q1(bob)");
    flip("Expand Tables and Charts");
    tap("Format");
    EXPECT_FALSE(find("PowerPoint"));
    tap("PDF");
    tap("Export");
    EXPECT_EQ(row("Format").value(), u"PDF");

    // The list of bookmarks has not come again, and the choice among them still counts.
    files.folders[u"/documents/Download"][u"Sales.pdf"] = "old";
    download(pdf);
    EXPECT_FALSE(isOnTop<ExportVSView>());
    EXPECT_EQ(phone.server.requests().back().address.toStdString(),
              "/app?op=viewsheetweb&operation=exportViewsheet&format=2&match=false&current=false&bookmarks="
              "Q1%28bob%29%2CQ1&vid=sheet%5B2f%5D1");
    EXPECT_EQ(files.folders[u"/documents/Download"],
              (std::map<Text, QByteArray>{{u"Sales.pdf", "old"}, {u"Sales(1).pdf", "%PDF"}}));
    EXPECT_TRUE(find("Sales.pdf mobile.download.success\nSaved to /documents/Download/Sales(1).pdf"));
}

TEST_F(ExportTest, WhatIsNotSavedIsNoSuccess)
{
    show<ExportVSView>();
    test::Answer refused = pdf, cut = pdf;
    refused.status = 500;
    cut.cutAfter = 2;
    // A page without an attachment header, a full file under the status 500, and one that breaks
    // off after 2 of its 4 bytes.
    for (const test::Answer& answer : {test::Answer{.body = "<html>Log in</html>"}, refused, cut}) {
        download(answer);
        EXPECT_EQ(dialogs.last(), u"The file could not be downloaded.");
    }

    files.documents = {};
    download(pdf);
    EXPECT_EQ(dialogs.last(), u"This device has no folder for documents.");
    EXPECT_TRUE(isOnTop<ExportVSView>());

    files.documents = u"/documents";
    download(pdf);
    // Had one of the failed attempts left its file behind, this one would be called Sales(1).pdf.
    EXPECT_EQ(files.namesIn(u"/documents/Orvalux"), std::vector<Text>{u"Sales.pdf"});
}
