/*
 * Drives the sample program by the texts on its screen: each test opens a sheet, taps its way
 * through the dialogs and then judges by what the server took, by the files that were stored or by
 * what can still be found. The helpers share one client, so a step starts from the screen that the
 * step before has left, and tap settles after each text so that the next one can be found. look
 * only saves the screen under a name and checks nothing.
 */
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/components/renderer/BookmarkItemRenderer.h"
#include "mobile/data/ServerManager.h"
#include "platform/control/input/TextInput.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/support/Recorders.h"

using namespace mobile;

namespace {

// These tests work by touch, in the whole program.
class SampleSharingTest : public testing::Test
{
protected:
    void tap(std::initializer_list<const char*> texts)
    {
        for (const char* text : texts) {
            client.tap(QString::fromUtf8(text));
            client.settle();
        }
    }
    // An action that isn't in view is looked for behind More, so a test needn't know whether there
    // is room for it on the screen.
    void act(const char* action)
    {
        if (!find(action))
            tap({"More"});
        tap({action});
    }
    platform::DisplayObject* find(const char* text) { return client.harness.find(QString::fromUtf8(text)); }
    // replaceText is given no target, so the tap before it has to pick the input.
    void fill(platform::Component& input, const char* text)
    {
        client.harness.tap(input);
        client.replaceText(QString::fromUtf8(text));
    }
    // The row is found by going up from its label, and the result is used at once: the label has
    // to be on the screen before the call.
    void fill(const char* row, const char* text)
    {
        fill(*platform::findAncestor<StyleLabel>(find(row))->textInput(), text);
    }
    void look(const char* name) { client.harness.save(QString::fromUtf8(name)); }

    // The values of these keys in the last event that the server took.
    std::string received(std::initializer_list<const char*> keys) const
    {
        // With nothing received the index is -1, for which value gives an empty receipt, so the
        // keys then yield empty texts.
        const QList<sample::Receipt>& taken = client.server.received();
        std::string all;
        // The separator waits until there is something before it: "bruno" and "x" give "bruno; x",
        // while an empty first value leaves just "x".
        for (const char* key : keys)
            all += (all.empty() ? "" : "; ") +
                   taken.value(taken.size() - 1).texts.value(QString::fromUtf8(key)).toStdString();
        return all;
    }

    // Tests that tap at bare points, such as (3, 70) and (2, 638), count on this size.
    SampleClient client{360, 640};
    const QString sheet = QStringLiteral("Company Overview");
};

}  // namespace

TEST_F(SampleSharingTest, ASheetIsSavedAsAFile)
{
    platform::FilesRecorder files;
    client.open(sheet);
    // The first entry spells out the tuple, from which the bare braces of the second get their
    // type. Only the start of a file is compared: "%PDF" opens a PDF, and "PK" a zip archive,
    // which is what an xlsx file is.
    for (const auto& [format, name, start] :
         {std::tuple{"PDF", u"Company Overview.pdf", "%PDF"}, {"Excel", u"Company Overview.xlsx", "PK"}}) {
        act("Export");
        tap({"Format", format});
        look("format");
        tap({"Export"});
        look("export");
        tap({"OK"});
        look("exported");
        const QByteArray content = files.folders[u"/documents/Orvalux"][Text(name)];
        EXPECT_TRUE(content.startsWith(start)) << format;
    }
}

TEST_F(SampleSharingTest, AMailArrivesAsEntered)
{
    client.open(sheet);
    act("Email");
    tap({"Mail To", "bruno"});
    fill(*client.harness.find<platform::TextInput>(), "eve@example.org");
    look("recipients");
    tap({"Email"});
    // An ampersand has a meaning of its own in XML and in query strings, and has to arrive as a
    // plain character.
    fill("Subject", "Q1 & more");
    look("mail");
    tap({"Content", "Format", "PDF", "Email"});
    look("mail-content");
    tap({"OK"});
    // The typed address comes before the chosen user although it was entered later. The sender
    // isn't entered in this test at all.
    EXPECT_EQ(received({"to", "from", "subject", "format"}),
              "eve@example.org,bruno; dashboards@example.com; Q1 & more; 2");
    // Content is a row of the mail form, so its absence tells that the form has closed.
    EXPECT_FALSE(find("Content"));
}

TEST_F(SampleSharingTest, EachKindOfScheduleArrivesAsEntered)
{
    client.open(sheet);
    // Days of the week count from Sunday as 1, which makes Friday 6, and months from 0 to 11. No
    // time is entered, so 1:30 is what the form begins with. Monthly has no day to choose here and
    // names itself twice.
    const std::tuple<const char*, const char*, std::string> kinds[] = {
        {"Daily", "Weekdays", "timeType=1 hour=1 minute=30 second=0 weekday=true"},
        {"Weekly", "Friday", "timeType=6 hour=1 minute=30 second=0 daysOfWeek=6 interval=1"},
        {"Monthly", "Monthly",
         "timeType=7 hour=1 minute=30 second=0 dayOfMonth=1 monthsOfYear=0,1,2,3,4,5,6,7,8,9,10,11"},
    };
    for (const auto& [kind, choice, when] : kinds) {
        act("Schedule");
        tap({"Emails", "bruno", "Schedule", "Period", kind, choice});
        look(kind);
        tap({"Schedule"});
        look("schedule");
        tap({"OK"});
        EXPECT_EQ(received({"to", "when"}), "bruno; " + when);
        // Puts away what is left of this round, so that the next one finds Schedule on the sheet
        // again.
        tap({"OK"});
    }
}

TEST_F(SampleSharingTest, TheWheelsOfAScheduleSetItsDayAndTime)
{
    // A tap beside the middle brings that value there; one outside closes the wheels.
    const auto turn = [&](const char* row, std::initializer_list<const char*> values) {
        tap({row});
        for (const char* value : values) {
            tap({value});
            // Gives the wheel time to come to rest, because the next tap aims at the place where
            // its text stands.
            client.harness.step(1000);
        }
        look(row);
        client.harness.tap(3, 70);
        client.settle();
    };
    const auto send = [&] {
        tap({"Emails", "bruno", "Schedule", "Use Current Bookmark", "OK", "OK"});
        const std::string when = received({"when"});
        // Cuts off the list of months. Without one, find gives npos and substr keeps the whole
        // text.
        return when.substr(0, when.find(" monthsOfYear"));
    };
    client.open(sheet);
    act("Schedule");
    turn("Start Time", {"23", "32"});
    tap({"Period", "Weekly", "Friday", "Monthly"});
    turn("Day of the month", {"Day before last day"});
    tap({"Schedule"});
    EXPECT_TRUE(find("23:32") && find("Monthly > Day before last day"));
    // Friday was dropped with the week.
    tap({"Period", "Weekly", "Monday", "Schedule"});
    EXPECT_TRUE(find("Weekly > Monday"));
    tap({"Period", "Monthly"});
    turn("Day of the month", {"Last day of month"});
    tap({"Schedule"});
    // The last day is sent as -1. The time was set before the period changed several times and
    // must have outlived that.
    EXPECT_EQ(send(), "timeType=7 hour=23 minute=32 second=0 dayOfMonth=-1");

    act("Schedule");
    tap({"Period"});
    turn("The month", {"2nd", "Tuesday"});
    tap({"Schedule"});
    // Tuesday is 3 with Sunday as 1. This round sets neither the time nor the kind of period, so
    // both come from the schedule before.
    EXPECT_EQ(send(), "timeType=7 hour=23 minute=32 second=0 dayOfWeek=3 weekOfMonth=2");
}

TEST_F(SampleSharingTest, AScheduleIsMadeOnceAlsoWhenItsNewBookmarkGotNoAnswer)
{
    client.open(sheet);
    int made = 0;
    // Two failures are tried: with false the bookmark is not made, with true it is made but its
    // answer is lost. Either way no schedule may go out at first, and the second attempt must send
    // exactly one.
    for (const auto& [bookmark, isMade] : {std::pair{"First", false}, {"Second", true}}) {
        act("Schedule");
        fill(*client.harness.find<platform::TextInput>(), bookmark);
        tap({"Emails", "bruno", "Schedule"});
        isMade ? client.server.cutNext() : client.server.dropNext();
        tap({"OK", "OK"});
        EXPECT_EQ(client.server.received().size(), made) << bookmark;
        tap({"OK", "OK"});
        // The raised count stays for the next round: 0 becomes 1, then 1 becomes 2.
        EXPECT_EQ(client.server.received().size(), ++made) << bookmark;
        EXPECT_FALSE(find("Emails"));
    }
}

TEST_F(SampleSharingTest, ABookmarkLivesThroughANewStart)
{
    // Icons are counted from the right.
    enum Icon { kDefault = 1, kEdit, kDelete };
    // Takes each icon for a square as high as the row and aims at its middle: in a row of 360 by
    // 40, kEdit gives x = 360 - 40 * 1.5 = 300. A failed ASSERT_TRUE leaves only this lambda, and
    // the test goes on.
    const auto tapIcon = [&](const char* label, Icon icon) {
        const auto* row = platform::findAncestor<BookmarkItemRenderer>(find(label));
        ASSERT_TRUE(row) << label;
        const platform::Point at =
            row->localToStage({row->width() - row->height() * (int(icon) - 0.5), row->height() / 2});
        client.harness.tap(at.x, at.y);
        client.settle();
    };
    client.open(sheet);
    act("Bookmark");
    tap({"Save As New Bookmark"});
    fill("Name", "Spring");
    tap({"Shared"});
    look("share-type");
    tap({"Bookmark"});
    look("bookmark");
    tap({"OK"});

    act("Bookmark");
    look("bookmarks");
    tapIcon("Spring", kDefault);
    client.harness.step(500);
    client.settle();
    // The new start opens the sheet by a link that names no bookmark, so Spring can only be
    // current because it was made the default.
    client.restart(u"quorvanemobile://viewsheet=/" + Text(sheet));
    client.settle();
    act("Bookmark");
    EXPECT_EQ(client.pane().currentBookmark().get()->name, u"Spring");
    EXPECT_EQ(client.pane().currentBookmark().get()->type, fl::VSBookmarkInfo::ALLSHARE);

    tapIcon("Spring", kEdit);
    fill("Name", "Summer");
    tap({"OK"});
    act("Bookmark");
    tapIcon("Summer", kDelete);
    look("bookmark-delete");
    tap({"Yes"});
    // Spring has to be gone by the renaming and Summer by the deletion; a copy in place of a
    // renaming would leave Spring behind.
    EXPECT_FALSE(find("Spring") || find("Summer"));
}

TEST_F(SampleSharingTest, ASheetAsksForItsVariables)
{
    client.open(QStringLiteral("Quenby Freight/Fleet/On-Time Delivery"));
    look("variables");
    tap({"Date"});
    look("variable-date");
    // A tap away from the date chooser closes it, as with the wheels of a schedule.
    client.harness.tap(2, 638);
    tap({"Services", "Express"});
    look("variable-choices");
    tap({"OK", "Depot", "Fenwick", "OK", "OK"});
    EXPECT_FALSE(find("Minutes of grace"));
    EXPECT_TRUE(find("Fenwick"));
}

TEST_F(SampleSharingTest, ASheetWhoseVariablesAreCancelledIsLeft)
{
    client.open(QStringLiteral("Quenby Freight/Fleet/On-Time Delivery"));
    tap({"Cancel"});
    look("variables-cancelled");
    // Finding the repository shows that Cancel leads back there and doesn't stay on a sheet
    // without values.
    EXPECT_TRUE(find("Repository"));
}
