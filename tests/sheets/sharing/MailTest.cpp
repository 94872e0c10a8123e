/*
 * Covers mailing a sheet and scheduling it, with the choosers for recipients, content and period
 * that open on top of the two forms. A form sends through the recording pane, and the tests answer
 * while it is covered, twice, with an error or not at all. What was entered must survive the
 * choosers and a failure, one OK must lead to one mail or task, and a success closes the form even
 * if a chooser lay over it. Periods and recipients are also checked directly, against tables.
 */
#include "fl/data/Identities.h"
#include "fl/data/vs/FileFormatInfo.h"
#include "fl/data/vs/SchedulePieces.h"
#include "mobile/views/sharing/EmailBurst.h"
#include "mobile/views/sharing/EmailView.h"
#include "mobile/views/sharing/PeriodView.h"
#include "mobile/views/sharing/ScheduleView.h"
#include "platform/control/input/TextArea.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/FocusManager.h"
#include "platform/store/SharedStore.h"
#include "tests/sheets/sharing/SharingScreens.h"

using namespace mobile;

namespace {

class MailTest : public SharingScreens
{
protected:
    // The entry staff, with the number 1, must not be offered as a recipient. One name holds the
    // comma that also separates recipients.
    void answerUsers()
    {
        const auto users = make<fl::ItemList>();
        users->addAllItems(
            listOf<Value>({make<fl::IdentityNode>(u"bob", 0), make<fl::IdentityNode>(u"staff", 1),
                           make<fl::IdentityNode>(u"eve", 0), make<fl::IdentityNode>(u"Smith, Ann", 0)}));
        pane->answerData(recordOf({{u"list", users}}));
        harness.settle();
    }

    platform::TextInput& input() { return *harness.find<platform::TextInput>(); }
};

// Lists the attributes that are filled, in this fixed order and each followed by a blank, so an
// attribute that should be absent shows up as a difference.
std::string attributesOf(const Period& period)
{
    const platform::Xml element = period.toCondition()->writeXML(platform::Xml("body"));
    std::string all;
    for (const char* name : {"timeType", "hour", "minute", "interval", "weekday", "daysOfWeek", "dayOfMonth",
                             "weekOfMonth", "dayOfWeek"}) {
        if (const Text value = element.attribute(name); value.isFilled())
            all += std::string(name) + "=" + value.utf8() + " ";
    }
    return all;
}

}  // namespace

TEST_F(MailTest, AMailKeepsAllThroughItsChoosersAndStaysUntilItIsSent)
{
    fl::ContextManager::getShared()->put(u"fromMail", u"ann@corp");
    show<EmailView>();
    tap("OK");
    EXPECT_EQ(dialogs.last(), u"viewer.mailto.norecipients");

    row("Subject").setText(u"Q1");
    harness.tap(*harness.find<platform::TextArea>());
    harness.find<platform::TextArea>()->setText(u"See this.");
    EXPECT_TRUE(platform::FocusManager::focused());
    harness.tap(2, harness.stage().height() - 2);
    EXPECT_FALSE(platform::FocusManager::focused());
    tap("Mail To");
    answerUsers();
    EXPECT_FALSE(find("staff"));
    tap("eve");
    tap("Email");
    tap("OK");
    EXPECT_EQ(dialogs.last(), u"viewer.mailto.invalidRecipients");

    row("From").setText(u"ann@corp.c");
    tap("Content");
    answerBookmarks();
    tap("(Home)");
    flip("Include Link");
    // Excel has the number 0, which is a choice like any other.
    for (const char* format : {"PDF", "Excel"}) {
        tap("Format");
        tap(format);
        tap("Email");
        answerBookmarks();
    }
    tap("OK");
    for (const auto& [key, value] : {std::pair<Text, Text>{u"toaddrs", u"eve"},
                                     {u"ccaddrs", u""},
                                     {u"from", u"ann@corp.c"},
                                     {u"subject", u"Q1"},
                                     {u"body", u"See this."},
                                     {u"sendLink", u"true"}})
        EXPECT_EQ(lastSent().getText(key), value) << key.utf8();
    const auto options = lastSent().getObject(u"info").object<fl::FileFormatInfo>();
    EXPECT_EQ(options->getFormat(), 0);
    EXPECT_EQ(textOf(options->getSelectedBookmarks()), u"(Home)");

    pane->finish(fl::ZandleConstants::ERROR);
    EXPECT_TRUE(isOnTop<EmailView>());
    tap("OK");
    pane->answerLevel(fl::ZandleConstants::OK);
    EXPECT_FALSE(isOnTop<EmailView>());
    // A second answer closes no other screen.
    pane->answerLevel(fl::ZandleConstants::OK);
    EXPECT_TRUE(isOnTop<View2>());
}

TEST_F(MailTest, AFormThatWasSentGoesOnlyOnceAlsoFromBelowAChooser)
{
    const Ref<platform::Record> mail = recordOf({{u"to", u"eve"}, {u"from", u"ann@corp.c"}});
    show<EmailView>(mail);
    tap("OK");
    // The index is kept because the chooser asks for the users, after which the mail is no longer
    // the last event.
    const std::size_t sent = pane->sent.size() - 1;
    tap("Mail To");
    pane->finish(fl::ZandleConstants::OK, sent);
    EXPECT_TRUE(isOnTop<EmailBurst>());
    tap("Email");
    EXPECT_FALSE(isOnTop<EmailView>());

    // A second OK, before the answer, sends no other mail.
    show<EmailView>(recordOf({{u"to", u"eve"}, {u"from", u"ann@corp.c"}}));
    tap("OK");
    tap("Mail To");
    tap("Email");
    const std::size_t before = pane->sent.size();
    tap("OK");
    EXPECT_EQ(pane->sent.size(), before);
}

TEST_F(MailTest, ATaskIsMadeAlsoWhileAChooserCoversItsFormAndAfterAWarning)
{
    show<ScheduleView>(recordOf({{u"emailAddress", u"bob"}}));
    input().setText(u"Q1");
    tap("OK");
    const std::size_t asked = pane->sent.size() - 1;
    tap("Period");
    // The observer is copied first, since its reaction may append to pane->sent and move the
    // element it was taken from.
    fl::Observer(pane->sent.at(asked).observer)
        ->notify(fl::ZandleConstants::LEVEL_MESSAGE, fl::ZandleConstants::WARNING);
    answerBookmarks(pane->sent.at(asked).observer);
    pane->finish(fl::ZandleConstants::OK, asked);
    EXPECT_EQ(lastSent().getText(u"taskName"), u"Task 1");
    pane->finish(fl::ZandleConstants::OK);
    tap("Schedule");
    EXPECT_FALSE(isOnTop<ScheduleView>());
}

TEST_F(MailTest, RecipientsAreNotLostWhileTheUsersAreMissing)
{
    show<EmailView>(recordOf({{u"cc", u"a@b.org,bob,gone,c@d.org"}}));
    tap("CC To");
    tap("Email");
    // No list of users has come, so neither bob nor gone can be checked, and both are kept. The
    // addresses come first, as they stand in the input field and the names do not.
    EXPECT_EQ(row("CC To").value(), u"a@b.org,c@d.org,bob,gone");

    tap("CC To");
    answerUsers();
    input().setText(u"a@b.org;nobody");
    tap("Email");
    EXPECT_TRUE(isOnTop<EmailBurst>());
    input().setText(u" a@b.org ");
    tap("Email");
    EXPECT_EQ(row("CC To").value(), u"a@b.org,bob");

    tap("CC To");
    answerUsers();
    tap("eve");
    input().setText(u"");
    tap("Cancel");
    EXPECT_EQ(row("CC To").value(), u"a@b.org,bob");

    // A name may hold a comma.
    for (const char* user : {"Smith, Ann", "eve"}) {
        // Smith, Ann is ticked first and must be read back as one name when the chooser opens for
        // eve. The result follows the order of the list of users, not that of the taps.
        tap("CC To");
        answerUsers();
        tap(user);
        tap("Email");
    }
    EXPECT_EQ(row("CC To").value(), u"a@b.org,bob,eve,Smith, Ann");
}

TEST_F(MailTest, RecipientsOfATaskAreCheckedStrictly)
{
    const std::pair<Text, Text> cases[] = {
        {u"bob; a.b@corp.org ,eve:eve@corp.org,", {}},
        {u"O'Brien,R&D", {}},
        {u" ", u"em.scheduler.actions.emailEmpty"},
        {u"joe@corp.c", u"viewer.mailto.invalidRecipients joe@corp.c"},
        {u"eve:home", u"viewer.mailto.invalidRecipients home"},
        {u"anonymous", u"The name is invalid! anonymous"},
    };
    for (const auto& [recipients, fault] : cases)
        EXPECT_EQ(faultOfRecipients(recipients), fault) << recipients.utf8();
}

TEST_F(MailTest, EachPeriodHasItsConditionAndIsOfferedAgain)
{
    using Type = Period::Type;
    // Indexes count from 0 and the condition from 1, with Sunday first: flags 1 and 5 of dayWeeks
    // give the days 2 and 6, weekIdx 1 and weekDayIdx 2 give the second Tuesday as 2 and 3.
    // dayOfMonthIdx 28 is the 29th, but 29 is the day before the last, written as -2.
    const struct
    {
        Period period;
        Text label;
        std::string condition;
    } cases[] = {
        {{}, u"Daily > Every Day 1:30 AM", "timeType=1 hour=1 minute=30 interval=1 weekday=false "},
        {{.isEveryDay = false, .hour = 0, .minute = 5},
         u"Daily > Weekdays 0:05 AM",
         "timeType=1 hour=0 minute=5 weekday=true "},
        {{.type = Type::weekly, .dayWeeks = {0, 1, 0, 0, 0, 1, 0}, .hour = 12, .minute = 0},
         u"Weekly > Monday, Friday 12:00 PM",
         "timeType=6 hour=12 minute=0 interval=1 daysOfWeek=2,6 "},
        {{.type = Type::monthly, .dayOfMonthIdx = 28, .hour = 23},
         u"Monthly > 29 11:30 PM",
         "timeType=7 hour=23 minute=30 dayOfMonth=29 "},
        {{.type = Type::monthly, .dayOfMonthIdx = 29},
         u"Monthly > Day before last day 1:30 AM",
         "timeType=7 hour=1 minute=30 dayOfMonth=-2 "},
        {{.type = Type::monthly, .isDayOfMonth = false, .weekIdx = 1, .weekDayIdx = 2},
         u"Monthly > 2nd Tuesday 1:30 AM",
         "timeType=7 hour=1 minute=30 weekOfMonth=2 dayOfWeek=3 "},
    };
    QLocale::setDefault(QLocale(QStringLiteral("en-US")));
    const Ref<platform::SharedStore> store = platform::SharedStore::open(u"periods");
    for (const auto& [period, label, condition] : cases) {
        EXPECT_EQ(period.toString() + u" " + period.timeLabel(), label);
        EXPECT_EQ(attributesOf(period), condition);
        // The cases share one store, so a period must also overwrite what the one before has left.
        period.remember(*store);
        EXPECT_TRUE(Period::lastUsed(store.get()) == period) << label.utf8();
    }
    QLocale::setDefault(QLocale(QStringLiteral("de-DE")));
    EXPECT_EQ(Period({.hour = 13, .minute = 5}).timeLabel(), u"13:05");
    QLocale::setDefault(QLocale::c());
    // Neither value is a usable choice, and the first week and Sunday are taken instead.
    store->put(u"dayMonths", listOf<Value>({1e9, u"x"}));
    EXPECT_EQ(Period::lastUsed(store.get()).weekOfMonthLabel(), u"1st Sunday");
}

TEST_F(MailTest, AScheduleNamesTheUsersOwnNewBookmark)
{
    fl::ContextManager::getShared()->put(u"periodLabel", {});
    show<ScheduleView>(recordOf({{u"emailAddress", u"bob"}}));
    input().setText(u" Q1 ");
    tap("Period");
    tap("Weekly");
    // A weekly period without a day is refused, so the chooser stays.
    tap("Schedule");
    EXPECT_TRUE(isOnTop<PeriodView>());
    tap("Select All");
    // Seven days less Sunday give 2 to 7 in the task below, and Select All must lose its mark.
    tap("Sunday");
    EXPECT_FALSE(row("Select All").isSelected());
    tap("Schedule");

    // A refused bookmark makes no task, although one of that name is listed.
    tap("OK");
    answerBookmarks();
    pane->finish(fl::ZandleConstants::ERROR);
    ASSERT_EQ(pane->sent.size(), 1);
    EXPECT_EQ(lastSent().getText(u"name"), u"Q1");

    // When the answer to the task is lost, the bookmark exists, and only the task is sent again.
    for (const char* question : {"EditBookmarkEvent", "GetBookmarksEvent"}) {
        tap("OK");
        EXPECT_EQ(lastSent().classInfo().bareName(), question);
        answerBookmarks();
        pane->finish(fl::ZandleConstants::OK);
        EXPECT_EQ(lastSent().getText(u"taskName"), u"Task 1");
        EXPECT_TRUE(isOnTop<ScheduleView>());
        if (question[0] == 'E')
            pane->finish({});
    }
    pane->finish(fl::ZandleConstants::INFO);
    EXPECT_FALSE(isOnTop<ScheduleView>());
    const std::string task = lastXml();
    for (const char* part : {"ann", "daysOfWeek=\"2,3,4,5,6,7\"", "Q1 generated at "})
        EXPECT_NE(task.find(part), std::string::npos) << part << " in " << task;
}

TEST_F(MailTest, AScheduleThatWasCancelledSendsNothingWhenItsBookmarksCome)
{
    pane->setPermission(u"Bookmark");
    show<ScheduleView>(recordOf({{u"emailAddress", u"bob"}}));
    tap("Create New Bookmark");
    EXPECT_TRUE(row("Use Current Bookmark").isSelected());
    tap("OK");
    EXPECT_TRUE(lastSent().getFlag(u"schedule"));
    tap("Cancel");
    // The form that asked is gone, so its answer must not lead to a task: the question stays the
    // one event.
    answerBookmarks();
    EXPECT_EQ(pane->sent.size(), 1);
}
