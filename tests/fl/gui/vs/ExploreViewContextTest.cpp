#include "fl/Class2.h"
#include "fl/control/Observers.h"
#include "fl/control/TimerContext.h"
#include "fl/control/vs/EventArray.h"
#include "fl/control/vs/ViewsheetCommand.h"
#include "fl/control/vs/command/SessionCommands.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/WorksheetCommand.h"
#include "fl/control/ws/command/MessageCommand.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/util/ItemList.h"
#include "platform/base/StepClock.h"
#include "tests/fl/ClientDouble.h"
#include "tests/fl/SheetDouble.h"

#include <gtest/gtest.h>

using namespace fl;
using platform::StepClock;
using Response = test::Answer;
using test::reply;
using test::runUntil;

namespace {

std::vector<Text> steps;

// Opens a sheet, as the first command of an answer does.
class OpenStep : public AssetCommand
{
    CLASS_NAME(OpenStep, AssetCommand, "quorvane.test.OpenStep", "test.Open")
public:
    using AssetCommand::execute;
    void execute(AnalyzerContext& context) override
    {
        auto& viewer = dynamic_cast<ContextDouble&>(context);
        viewer.setContext(getText(u"id"), make<SheetDouble>(context, getText(u"id")));
    }
};

class SheetStep : public ViewsheetCommand
{
    CLASS_NAME(SheetStep, ViewsheetCommand, "quorvane.test.SheetStep", "test.Step")
public:
    void execute(VSContext& sheet) override
    {
        steps.push_back(sheet.getID() + u":" + getText(u"name"));
        if (getFlag(u"bad"))
            throw std::runtime_error("bad step");
    }
};

class WorksheetStep : public WorksheetCommand
{
    CLASS_NAME(WorksheetStep, WorksheetCommand, "quorvane.test.WorksheetStep", "test.WorksheetStep")
public:
    void execute(WSContext& sheet) override { steps.push_back(u"worksheet"); }
};

class Ear : public Object, public WSObserver
{
    CLASS_NAME(Ear, Object, "quorvane.test.Ear")
public:
    void notify(const Text& name, const Value& body) override
    {
        const Ref<ItemList> list = body.object<ItemList>();
        heard.push_back(name + u"=" + textOf(list ? list->getItem(0) : body));
    }
    std::vector<Text> heard;
};

QByteArray pair(const QByteArray& key, const QByteArray& text)
{
    return "<pairEntry><key>" + key + "</key><value string=\"true\">" + text + "</value></pairEntry>";
}

QByteArray message(const QByteArray& type, const QByteArray& content)
{
    return "<assetContainer class=\"" + type + "\">" + content + "</assetContainer>";
}

QByteArray step(const QByteArray& sheet, const QByteArray& name)
{
    return message("test.Step", pair("__ID__", sheet) + pair("name", name));
}

QByteArray property(const QByteArray& item)
{
    return message("quorvane.analytic.composition.command.PropertyDataCommand",
                   "<pairEntry><key>props</key><value string=\"false\" class=\"quorvane.util.ItemList\">"
                   "<list><item>" +
                       item + "</item></list></value></pairEntry>");
}

QByteArray root(const QByteArray& commands, const QByteArray& pairs = {})
{
    return message("any", pairs + "<commands>" + commands + "</commands>");
}

// A text as binary answers hold it.
QByteArray utf(const QByteArray& text)
{
    return QByteArray(1, char(text.size() >> 8)) + char(text.size()) + text;
}

const QByteArray kNone(4, '\0');
const QByteArray kOne("\0\0\0\1", 4);
const QByteArray kMessage = "quorvane.report.composition.command.MessageCommand";
const QByteArray kClick = "quorvane.analytic.composition.event.OnClickEvent";

Ref<AssetEvent> openingOf(const Text& path)
{
    return make<OpenViewsheetEvent>(make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, path));
}

class ExploreViewContextTest : public testing::Test
{
protected:
    static void SetUpTestSuite()
    {
        Class2::addClass<OpenStep>();
        Class2::addClass<SheetStep>();
        Class2::addClass<WorksheetStep>();
        Class2::addClass<AssetEvent>();
        Class2::addClass<ItemList>();
        Class2::addClass<MessageCommand>();
        Class2::addClass<ContinueCommand>();
        Class2::addClass<PropertyDataCommand>();
        Class2::addClass<RefreshEmailCommand>();
        Class2::addClass<OnClickEvent>();
        Class2::addClass<OpenViewsheetEvent>();
    }
    void SetUp() override { steps.clear(); }

    // Sends an event, answers it and waits until the answer has been handled.
    void answer(const QByteArray& packed, const Ref<AssetEvent>& event = make<AssetEvent>(),
                const Observer& observer = {})
    {
        client.server.prepare({.body = packed});
        context->fireAssetEvent(event, observer);
        settle();
    }
    void answerRoot(const QByteArray& commands, const QByteArray& pairs = {},
                    const Ref<AssetEvent>& event = make<AssetEvent>(), const Observer& observer = {})
    {
        answer(reply(root(commands, pairs)), event, observer);
    }
    // Waits until no event is under way.
    void settle()
    {
        EXPECT_TRUE(runUntil([&] { return !context->isEventPending(); }));
    }
    Ref<SheetDouble> open(const Text& id)
    {
        const auto sheet = make<SheetDouble>(*context, id);
        context->setContext(id, sheet);
        return sheet;
    }

    // Sends an event behind those that are queued under the same name.
    Ref<AssetEvent> queue(const Ref<SheetDouble>& sheet, const Text& name, double timeout = kNaN)
    {
        const auto event = make<AssetEvent>();
        event->putObject(u"name", name);
        const Ref<EventQueueObserver> queue = EventQueueObserver::getObserver();
        queue->addEvent(IRef<VSContext>(sheet), u"ShowDetailEvent", event, timeout);
        queue->fireEvent(IRef<VSContext>(sheet), u"ShowDetailEvent");
        return event;
    }

    ClientDouble client;
    Ref<ContextDouble> context = make<ContextDouble>();
};

}  // namespace

TEST_F(ExploreViewContextTest, CommandsRunInOrderAndFindWhatTheOnesBeforeThemDid)
{
    const auto nested =
        message("test.Step", pair("__ID__", "vs1") + "<commands>" + step("vs1", "inner") + "</commands>");
    answerRoot(message("test.Open", pair("id", "vs1")) + step("vs1", "a") + message("test.Unknown", "") +
               message("test.Step", pair("__ID__", "vs1") + pair("name", "b") + pair("bad", "true")) +
               message("test.WorksheetStep", pair("__ID__", "vs1")) + step("gone", "c") + nested +
               step("vs1", "d"));
    EXPECT_EQ(steps, (std::vector<Text>{u"vs1:a", u"vs1:b", u"vs1:", u"vs1:d"}));
    EXPECT_EQ(ClientDouble::traces, (std::vector<Text>{u"Class is not found: test.Unknown", u"bad step"}));
    EXPECT_FALSE(context->isLoading);
}

TEST_F(ExploreViewContextTest, SendsWhatTheServerExpects)
{
    ContextManager::setSessionId(u"S1");
    const auto sheet = open(u"vs1");
    context->setCurrentContext(sheet);
    context->fireAssetEvent(make<VSRefreshEvent>());
    EXPECT_TRUE(context->isLoading);
    EXPECT_EQ(sheet->dataTimestamp + 1, platform::Clock::stamp());
    context->fireAssetEvent(make<TouchAssetEvent>(false, true, 3));
    ASSERT_TRUE(client.waitFor(2));

    EXPECT_EQ(client.server.requests()[0].address, "/app?op=asset&sessionid=S1&fromMobile=true");
    EXPECT_TRUE(client.message(0).contains(
        "<xmlMessage><head><property><name>__operation__</name><value>asset</value></property></head><body>"
        "<assetContainer "
        "class=\"quorvane.analytic.composition.event.VSRefreshEvent\"><pairEntry><key>_isEV_</key>"
        "<value string=\"true\" "
        "class=\"java.lang.String\">true</value></pairEntry><pairEntry><key>__ID__</key>"
        "<value string=\"true\" class=\"java.lang.String\">vs1</value></pairEntry></assetContainer></body>"));
    EXPECT_EQ(client.server.requests()[1].address, "/app?op=asset&TouchAssetEvent=true&fromMobile=true");
}

TEST_F(ExploreViewContextTest, DelaysAndEqualEvents)
{
    client.server.otherwise = [](const auto&) { return Response{.body = reply(root("")), .isHeld = true}; };
    const auto event = make<AssetEvent>();
    event->putObject(u"delay", u"50");
    context->fireAssetEvent(event);
    StepClock::step(99);
    EXPECT_FALSE(context->isEventPending());
    StepClock::step(1);
    EXPECT_TRUE(context->isEventPending());
    context->fireAssetEvent(event);
    context->fireAssetEvent(openingOf(u"a"));
    context->fireAssetEvent(openingOf(u"a"));
    context->fireAssetEvent(openingOf(u"b"));
    ASSERT_TRUE(client.waitFor(3));
    EXPECT_FALSE(client.message(0).contains("delay"));

    // Cancelling forgets what was on its way, so it can be asked for again.
    XMLWebHandler::closeAll();
    EXPECT_FALSE(context->isEventPending());
    client.server.otherwise = [](const auto&) { return Response{.body = reply(root(""))}; };
    context->fireAssetEvent(openingOf(u"a"));
    ASSERT_TRUE(client.waitFor(4));
    settle();
}

TEST_F(ExploreViewContextTest, EachFailureIsToldOnceAndTheNextRequestWorks)
{
    struct Case
    {
        const char* name;
        Response answer;
        std::vector<Text> shown;
    };
    const Text unreadable = u"viewer.flash.common.getCommandError";
    const Text lost = u"The server can't be reached. Check your connection and try again.";
    const Case cases[] = {
        {"told by the server", {.body = reply("No such sheet", false)}, {u"No such sheet"}},
        {"damaged", {.body = reply(root(step("vs1", "a"))).left(40)}, {unreadable}},
        {"nothing", {}, {unreadable}},
        {"dropped", {.drop = Response::Drop::read}, {lost}},
        {"session gone", {.body = reply(root(step("vs1", "session_time_out")))}, {u"Session time out"}},
        {"fine", {.body = reply(root(step("vs1", "b")))}, {}},
    };
    open(u"vs1");
    for (const Case& c : cases) {
        client.shown.clear();
        client.server.otherwise = [&](const auto&) { return c.answer; };
        context->fireAssetEvent(make<AssetEvent>());
        settle();
        EXPECT_EQ(client.shown, c.shown) << c.name;
    }
    EXPECT_TRUE(client.wasLoggedOut);
    EXPECT_EQ(steps, std::vector<Text>{u"vs1:b"});

    // There is one alert at a time, and none for heartbeats or where the screen tells the failure itself.
    // The first alert was never closed: another message took its place.
    client.shown.clear();
    client.server.otherwise = [&](const auto&) { return Response{.status = 500}; };
    context->fireAssetEvent(make<AssetEvent>());
    context->fireAssetEvent(make<AssetEvent>());
    context->fireAssetEvent(make<TouchAssetEvent>());
    settle();
    EXPECT_EQ(client.shown, std::vector<Text>{lost});
    client.answer(Answer::OK);
    client.shown.clear();
    context->viewLoaded = false;
    context->fireAssetEvent(make<AssetEvent>());
    EXPECT_FALSE(context->isEventPending());
    EXPECT_TRUE(client.shown.empty());
}

TEST_F(ExploreViewContextTest, AClickMeetsNoConnectionThatHasRested)
{
    open(u"vs1");
    client.server.otherwise = [](const auto&) { return Response{.body = reply(root(""))}; };
    const auto sendHeld = [&] {
        client.server.prepare({.body = reply(root(step("vs1", "late"))), .isHeld = true});
        const int request = client.server.count();
        context->fireAssetEvent(make<AssetEvent>());
        EXPECT_TRUE(client.waitFor(request + 1));
        return request;
    };
    const auto release = [&](int request) {
        client.server.release(request);
        ASSERT_TRUE(runUntil([] { return !std::exchange(steps, {}).empty(); }));
    };
    struct Case
    {
        Ref<GridEvent> event;
        double rest;
        bool isOtherUnderWay;
        int connections;
    };
    const Case cases[] = {{make<ChangeTabStateEvent>(u"Tab", u"Sheet"), 4'500, true, 2},
                          {make<OnClickEvent>(u"Save"), 3'500, false, 2},
                          {make<OnClickEvent>(u"Save"), 4'500, false, 1},
                          {make<OnClickEvent>(u"Save"), 0, true, 3}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.rest);
        platform::renewConnections();
        const int first = sendHeld(), second = sendHeld();
        // A late answer says nothing about the connections beside it.
        release(first);
        StepClock::step(c.rest);
        release(second);
        const int other = c.isOtherUnderWay ? sendHeld() : 0;
        c.event->setID(u"vs1");
        const int requests = client.server.count();
        context->fireAssetEvent(c.event);
        EXPECT_TRUE(client.waitFor(requests + 1));
        EXPECT_TRUE(runUntil([&] { return client.server.connections() == c.connections; }, 2000));
        if (c.isOtherUnderWay)
            release(other);
        settle();
    }
}

TEST_F(ExploreViewContextTest, BinaryAnswers)
{
    const auto answerBinary = [&](const QByteArray& content) {
        client.shown.clear();
        answer(platform::deflate(content), make<VSRefreshEvent>());
    };
    answerBinary("\1" + kNone + kNone + kOne +
                 utf(root(message(kMessage, pair("message", "Hi") + pair("level", "3")))));
    EXPECT_EQ(client.shown, std::vector<Text>{u"Hi"});

    // A worksheet command ends with its keys. What follows an unknown class can't be read.
    open(u"vs1");
    const QByteArray pairs = kOne + utf("__ID__") + "\1" + utf("vs1");
    const QByteArray element = kNone + kOne + utf(root(""));
    answerBinary("\1" + kNone + QByteArray("\0\0\0\4", 4) + utf("test.WorksheetStep") + pairs +
                 utf("test.Step") + pairs + element + utf("test.Unknown") + pairs + utf("test.Step") + pairs +
                 element);
    EXPECT_EQ(steps, std::vector<Text>{u"vs1:"});
    EXPECT_EQ(client.shown, std::vector<Text>{u"viewer.flash.common.getCommandError"});

    answerBinary(QByteArray(1, '\0') + utf("Not now"));
    EXPECT_EQ(client.shown, std::vector<Text>{u"Not now"});
}

TEST_F(ExploreViewContextTest, AMessageSendsItsEventsByTheAnswer)
{
    const auto event = [](const QByteArray& type, const QByteArray& name, const QByteArray& more = {}) {
        return message(type, pair("name", name) + more);
    };
    const QByteArray plain = "quorvane.report.composition.AssetEvent";
    const QByteArray opening = "quorvane.analytic.composition.event.OpenViewsheetEvent";
    struct Case
    {
        const char* level;
        QByteArray event;
        int answer;
        // The requests that go out after the background event.
        std::vector<QByteArray> keys;
    };
    const Case cases[] = {
        {"6", event(plain, "x"), Answer::YES, {"<key>confirmed</key>"}},
        {"6", event(plain, "x"), Answer::NO, {}},
        {"6", event(opening, "x"), Answer::NO, {"<key>confirmed</key>"}},
        {"6", event(opening, "x"), Answer::YES, {"<key>openAutoSaved</key>", "<key>confirmed</key>"}},
        {"8", event(plain, "x"), Answer::OVERRIDE, {"Override</value>", "<key>confirmed</key>"}},
        {"3", event(plain, "x"), Answer::OK, {}},
        {"6", event(kClick, "x", pair("isConfirmEvent", "true")), Answer::NO, {"ResetConfirmEvent"}},
    };
    for (const Case& c : cases) {
        client.server.otherwise = [](const auto&) { return Response{.body = reply(root(""))}; };
        const int before = client.server.count();
        answerRoot(message(kMessage, pair("message", "Sure") + pair("level", c.level) + "<events>" +
                                         event(plain, "now", pair("background", "true")) + c.event +
                                         "</events>"));
        ASSERT_TRUE(client.waitFor(before + 2));
        EXPECT_TRUE(client.message(before + 1).contains("now"));
        EXPECT_FALSE(client.message(before + 1).contains("confirmed"));
        client.answer(c.answer);
        settle();
        ASSERT_EQ(client.server.count() - before - 2, c.keys.empty() ? 0 : 1) << c.level << " " << c.answer;
        for (const QByteArray& key : c.keys)
            EXPECT_TRUE(client.message(before + 2).contains(key)) << key.data();
        EXPECT_EQ(client.message(client.server.count() - 1).contains("openAutoSaved"),
                  c.keys.size() == 2 && c.event.contains("Open"));
    }
}

TEST_F(ExploreViewContextTest, MessagesActOnSheetsAndScreens)
{
    const auto sheet = open(u"vs1");
    answerRoot(message(kMessage, pair("level", "0") + pair("message", "x") + pair("expired", "vs1") +
                                     pair("sheetnotfound", "true")));
    EXPECT_FALSE(sheet->isBeating);
    EXPECT_TRUE(context->wasLeft);
    EXPECT_TRUE(client.shown.empty());
}

TEST_F(ExploreViewContextTest, ALongOperationGoesOnForTheSameObserver)
{
    ContextManager::setSessionId(u"S1");
    const auto ear = make<Ear>();
    client.server.prepare({.body = reply(root(message("quorvane.report.composition.command.ContinueCommand",
                                                      pair("eid", "7") + pair("__ID__", "vs1"))))});
    client.server.prepare(
        {.body = platform::deflate("\1" + kNone + kNone + kOne + utf(root(property("done"))))});
    context->fireAssetEvent(make<AssetEvent>(), ear);
    ASSERT_TRUE(client.waitFor(2));
    settle();
    EXPECT_EQ(client.server.requests()[1].address, "/app?op=asset&sessionid=S1&fromMobile=true");
    const QByteArray sent = client.message(1);
    EXPECT_LT(sent.indexOf("eid"), sent.indexOf("__ID__"));
    EXPECT_LT(sent.indexOf("__ID__"), sent.indexOf("_isEV_"));
    EXPECT_FALSE(sent.contains("report.id"));
    EXPECT_EQ(ear->heard, std::vector<Text>{u"data=done"});
}

TEST_F(ExploreViewContextTest, UndoPointsOfTheSheet)
{
    const auto sheet = open(u"vs1");
    const auto points = [&](const QByteArray& count, const QByteArray& current, const QByteArray& save,
                            const QByteArray& commands = "<assetContainer class=\"test.Open\"/>") {
        const auto grid = make<GridEvent>();
        grid->setID(u"vs1");
        answerRoot(commands,
                   pair("point.count", count) + pair("point.current", current) + pair("point.save", save) +
                       pair("undo.name", "Sort"),
                   grid);
    };
    points("3", "1", "2");
    EXPECT_EQ(sheet->points->getUndoCount(), 3);
    EXPECT_EQ(sheet->points->getCurrent(), 1);
    EXPECT_EQ(sheet->points->getUndoName(), u"Sort");
    EXPECT_TRUE(sheet->changed);
    EXPECT_EQ(context->actionResets, 1);
    points("3", "1", "1");
    EXPECT_FALSE(sheet->changed);
    EXPECT_EQ(context->actionResets, 1);
    points("9", "8", "1", "");
    points("x", "8", "1");
    EXPECT_EQ(sheet->points->getUndoCount(), 3);
}

TEST_F(ExploreViewContextTest, WhatFollowsAnAnswerLater)
{
    const auto sheet = open(u"vs1");
    context->setCurrentContext(sheet);
    client.server.otherwise = [](const auto&) { return Response{.body = reply(root(""))}; };
    answerRoot(property("autoRefresh"), {}, make<OnClickEvent>());
    StepClock::step(299);
    EXPECT_EQ(client.server.count(), 1);
    StepClock::step(1);
    ASSERT_TRUE(client.waitFor(2));
    EXPECT_TRUE(client.message(1).contains("VSRefreshEvent"));
    settle();

    // A click that the user is asked about takes the refresh with it.
    answerRoot(property("autoRefresh") +
                   message(kMessage, pair("message", "Sure") + pair("level", "6") + "<events>" +
                                         message(kClick, pair("isConfirmEvent", "true")) + "</events>"),
               {}, make<OnClickEvent>());
    StepClock::step(300);
    EXPECT_EQ(client.server.count(), 3);
    client.answer(Answer::YES);
    ASSERT_TRUE(client.waitFor(4));
    EXPECT_TRUE(client.message(3).contains("<key>autoRefresh</key>"));
    settle();

    StepClock::step(300);
    settle();

    sheet->isCheckNeeded = true;
    answerRoot("", {}, make<GridEvent>());
    StepClock::step(2000);
    ASSERT_TRUE(client.waitFor(7));
    EXPECT_TRUE(client.message(6).contains("CheckNotHitMVEvent"));
}

TEST_F(ExploreViewContextTest, SessionSettingsSwitchTheTimerOn)
{
    answerRoot(
        message("quorvane.report.composition.command.RefreshEmailCommand",
                pair("timer", "true") + pair("composer.comm.error", "false") + pair("sessionID", ";s=1")));
    EXPECT_TRUE(TimerContext::isTurnOn());
    EXPECT_FALSE(ContextManager::showCommError());
    EXPECT_EQ(ContextManager::getUploadUri(), ContextManager::getUri() + u";s=1");

    TimerContext& timer = TimerContext::getTimerContext();
    timer.startTimeCase(u"open");
    const auto event = make<GridEvent>();
    event->setID(u"Sales-12");
    open(u"Sales-12");
    client.server.prepare({.body = reply(root(step("Sales-12", "a")))});
    context->fireAssetEvent(event);
    EXPECT_FALSE(timer.getTimeCase()->isValid());
    settle();
    timer.endTimeCase();
    EXPECT_TRUE(timer.getTimeCase()->isValid());
    const Xml written = timer.getTimeCase()->writeXML(Xml("test"));
    EXPECT_EQ(written.attribute("viewsheetName"), u"Sales");
    EXPECT_GT(platform::readReal(written.firstElement().attribute("uploadSize")), 100);
    EXPECT_EQ(written.firstElement().firstElement().attribute("cmdName"), u"Step");
    timer.disposeTimeCase();

    TimerContext::setTurnOn(false);
    ContextManager::remove(u"composer.comm.error");
    ContextManager::remove(u"sessionID");
}

TEST_F(ExploreViewContextTest, QueuedEventsFollowEachOther)
{
    const auto sheet = open(u"vs1");
    client.server.prepare({.body = reply(root(property("EventExecuted_ShowDetailEvent")))});
    client.server.prepare({.body = reply("No", false)});
    client.server.prepare({.body = reply(root(""))});
    queue(sheet, u"first");
    queue(sheet, u"second");
    queue(sheet, u"third");
    ASSERT_TRUE(client.waitFor(1));
    ASSERT_TRUE(client.waitFor(2));
    settle();
    // The second event failed: nobody waits for it any more.
    StepClock::step(1);
    ASSERT_TRUE(client.waitFor(3));
    EXPECT_TRUE(client.message(2).contains("third"));
    EXPECT_TRUE(client.message(2).contains("<key>fireByQueue</key>"));
    settle();
    StepClock::step(1);
}

TEST_F(ExploreViewContextTest, NoSheetWaitsForTheQueuedEventsOfAnother)
{
    client.server.prepare({.body = reply(root("")), .isHeld = true});
    const auto first = open(u"vs1"), second = open(u"vs2");
    queue(first, u"first");
    EXPECT_TRUE(queue(second, u"second")->getFlag(u"fireByQueue"));
    ASSERT_TRUE(client.waitFor(2));
    client.server.release(0);
    settle();
    StepClock::step(1);
}

TEST_F(ExploreViewContextTest, TheTimeOutOfAQueuedEventEndsWithIt)
{
    const auto sheet = open(u"vs1");
    // Whoever waits for the first event stays until the question has its answer.
    client.server.prepare(
        {.body = reply(root(property("EventExecuted_ShowDetailEvent") +
                            message(kMessage, pair("message", "Sure") + pair("level", "6"))))});
    client.server.prepare({.body = reply(root("")), .isHeld = true});
    queue(sheet, u"first", 1);
    queue(sheet, u"second");
    const auto third = queue(sheet, u"third");
    ASSERT_TRUE(client.waitFor(2));
    StepClock::step(5000);
    EXPECT_FALSE(third->getFlag(u"fireByQueue"));

    client.answer(Answer::NO);
    client.server.release(1);
    settle();
    StepClock::step(1);
    EXPECT_TRUE(third->getFlag(u"fireByQueue"));
    settle();
    StepClock::step(1);
}

TEST_F(ExploreViewContextTest, EventsOfOneGestureGoTogether)
{
    client.server.otherwise = [](const auto&) { return Response{.body = reply(root(""))}; };
    const auto sheet = open(u"vs1");
    {
        const auto events = make<EventArray>(IRef<VSContext>(sheet));
        events->push(make<VSRefreshEvent>());
        StepClock::step(60);
        events->push(make<OnClickEvent>());
        StepClock::step(60);
        events->block(true);
        StepClock::step(200);
        EXPECT_FALSE(context->isEventPending());
        events->block(false);
    }
    StepClock::step(100);
    ASSERT_TRUE(client.waitFor(1));
    const QByteArray sent = client.message(0);
    EXPECT_TRUE(sent.contains("MultiEvent"));
    EXPECT_TRUE(sent.contains("<key>event_1</key>"));
    settle();
}

TEST_F(ExploreViewContextTest, NothingStaysBehind)
{
    // Every kind of end, in turn. The requests that are held are closed, run out of time or are answered
    // late.
    const Response kinds[] = {{.body = reply(root(property("x")))},
                              {.body = reply(root("")), .isHeld = true},
                              {.drop = Response::Drop::read},
                              {.status = 503},
                              {.body = reply(root(property("x"))), .cutAfter = 30},
                              {.body = reply("no", false)},
                              {.body = "rubbish"}};
    client.server.otherwise = [&](const auto&) {
        return kinds[std::size_t(client.server.count()) % std::size(kinds)];
    };
    std::vector<Weak<Object>> left;
    const auto send = [&](int count) {
        for (int i = 0; i < count; ++i) {
            const auto event = make<AssetEvent>();
            const auto ear = make<Ear>();
            if (i % 5 == 0)
                event->putNumber(u"delay", 100 + i);
            context->fireAssetEvent(event, ear);
            left.emplace_back(event);
            left.emplace_back(ear);
        }
        StepClock::step(100 + count);
        EXPECT_TRUE(context->isEventPending());
    };

    send(60);
    ASSERT_TRUE(client.waitFor(10));
    XMLWebHandler::closeAll();
    EXPECT_FALSE(context->isEventPending());
    send(20);
    ASSERT_TRUE(client.waitFor(client.server.count() + 10));
    StepClock::step(XMLWebHandler::TIMEOUT);
    send(120);
    int released = 0;
    EXPECT_TRUE(runUntil([&] {
        for (; released < client.server.count(); ++released)
            client.server.release(released);
        return !context->isEventPending();
    }));

    client.answered = {};
    StepClock::step(1000);
    EXPECT_EQ(
        std::count_if(left.begin(), left.end(), [](const Weak<Object>& object) { return bool(object); }), 0);
    EXPECT_FALSE(context->isLoading);
}
