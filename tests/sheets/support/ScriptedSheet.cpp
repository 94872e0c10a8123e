/*
 * Puts a client in front of a server whose answers the test writes, and plays the user's fingers.
 * Requests arrive in `serve`, which sorts them into pictures, the session, events and texts; an
 * event is recorded, then the responder registered under its name fills the answer. `run` fires an
 * event of its own so that the reply can carry commands to the client. Actions on the screen end
 * in `settle`, which turns network and frames until both rest. The constructors set global state
 * such as the server's address and the destructors take it back, so two fixtures can't live side
 * by side.
 */
#include "tests/sheets/support/ScriptedSheet.h"

#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/gui/vs/LoadingButton.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/MobileInitalizer.h"
#include "mobile/components/MiniToolbar.h"
#include "mobile/components/TouchComponents.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/OpenViewsheet.h"
#include "mobile/util/RecentFiles.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/data/PictureDecoder.h"
#include "platform/navigation/Navigator.h"
#include "sample/kit/store/Files.h"
#include "sample/kit/wire/Coding.h"
#include "tests/support/Places.h"
#include "tests/support/RunUntil.h"

#include <QCoreApplication>
#include <QNetworkReply>

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;

namespace {

// Thrown by a responder in place of an answer.
struct Failure
{};

Element withTexts(const QString& className, sample::Pairs texts, const sample::Pairs& more)
{
    texts.insert(texts.end(), more.begin(), more.end());
    return sample::command(className, texts);
}

// Keys without an English text are left out of the reply and not mapped to an empty one. They
// arrive escaped and are looked up plain.
QByteArray catalogueOf(const Element& message)
{
    static const sample::Pairs english = sample::readPairs(test::sampleFolder() + u"/texts/English.txt"_s);
    sample::Pairs found;
    for (const QString& asked : message.child(u"body").firstChild().texts()) {
        const QString key = sample::unescaped(asked);
        if (const QString text = sample::valueOf(english, key); !text.isEmpty())
            found.emplace_back(key, text);
    }
    return sample::reply(sample::itemMap(found));
}

}  // namespace

// A dot in the name makes the object an embedded one: "Inner.Title" gets the name "Title", the
// absolute name "Inner.Title" and embedded true. The formatInfo child is there for `withLook` to
// write into.
Element script::info(const Word& kind, const Word& name, const platform::Rect& cells)
{
    return element("assemblyInfo",
                   {{"class", u"quorvane.uql.viewsheet.internal.%1VSAssemblyInfo"_s.arg(kind)},
                    {"x", cells.x},
                    {"y", cells.y},
                    {"width", cells.width},
                    {"height", cells.height}})
        .addTexts({{"name", name.section(u'.', -1)}, {"absoluteName", name}})
        .add(element("embedded", {{"embedded", name.contains(u'.')}}))
        .add(element("formatInfo", {{"class", "quorvane.uql.viewsheet.FormatInfo"}}));
}

// Splits pixels into whole cells and a rest. For {150, 40, 200, 30} the column is 2 with 10 pixels
// over and the row is 2 with 4 over; the size is rounded up to 3 by 2 cells, while the pixel
// attributes keep the exact 200 by 30.
Element script::infoAt(const Word& kind, const Word& name, const platform::Rect& pixels)
{
    // Rounding down keeps the offsets from turning negative even left of the grid: x = -10 gives
    // column -1 and offset 60.
    const double col = std::floor(pixels.x / 70), row = std::floor(pixels.y / 18);
    return info(kind, name, {col, row, std::ceil(pixels.width / 70), std::ceil(pixels.height / 18)})
        .set({{"pixelOffX", pixels.x - 70 * col},
              {"pixelOffY", pixels.y - 18 * row},
              {"pixelWidth", pixels.width},
              {"pixelHeight", pixels.height}});
}

Element script::withLook(Element info, const sample::Look& look, const sample::Path& path, double fontScale)
{
    // Needs an info with a formatInfo child, as `info` makes it. Each call adds one more aFormat
    // beside the earlier ones.
    std::ranges::find(info.children, u"formatInfo"_s, &Element::name)
        ->add(element("aFormat").add(path.toXml()).add(look.toXml(fontScale)));
    return info;
}

// The id is fixed to that of the first sheet. Commands for a later sheet need their own "__ID__",
// so `opening` takes only the class from here.
Element script::command(const Word& name, Words texts)
{
    return withTexts(sample::sheetCommand(name).attribute(u"class"), {{u"__ID__"_s, Word(kSheet)}},
                     {texts.begin(), texts.end()});
}

Element script::add(Element info)
{
    Element made = command("AddVSObject", {{"mode", 2}});
    sample::put(made, "info", std::move(info));
    return made;
}

Element script::refresh(Element info, Words texts)
{
    Element made = command("RefreshVSObject", texts);
    sample::put(made, "info", std::move(info));
    return made;
}

Element script::remove(const Word& name)
{
    return command("RemoveVSObject", {{"name", name}});
}

QStringList Sent::keys() const
{
    QStringList all;
    for (const Element& pair : xml.children) {
        if (pair.name == u"pairEntry")
            all << pair.child(u"key").text;
    }
    return all;
}

ScriptedServer::ScriptedServer(double width, double height, int density)
    : viewsheetInfo(element("viewsheetInfo", {{"class", "quorvane.uql.viewsheet.ViewsheetInfo"},
                                              {"warningIfNotHitMV", false},
                                              {"disableFlag", false}})),
      ownInfo(info("Viewsheet", "Q1")),
      harness(width, height, density)
{
    platform::TransitionCover::duration = 0;
    server.otherwise = [this](const test::ReceivedRequest& request) { return serve(request); };
    fl::ContextManager::setUri(Text(server.address()));
    platform::setServerAddress(&fl::ContextManager::getUri);
}

ScriptedServer::~ScriptedServer()
{
    for (const Text& message : takeTraces())
        ADD_FAILURE() << "traced: " << message.utf8();
    fl::XMLWebHandler::closeAll();
    platform::setServerAddress(nullptr);
    fl::ContextManager::setUri({});
    platform::TransitionCover::duration = 150;
}

ScriptedSheet::ScriptedSheet(double width, double height, int density)
    : ScriptedServer(width, height, density),
      navigator(make<platform::Navigator>()),
      context(make<MobileExploreViewContext>())
{
    installTouchComponents();
    MobileTool::getRecentOpenFiles()->items().clear();

    navigator->setPercentWidth(100);
    navigator->setPercentHeight(100);
    harness.show(navigator);
    MobileTool::setApp(navigator, navigator);
    // The first screen takes the place of the portal.
    navigator->push({&platform::Screen::kClass});

    MobileInitalizer::init();
    // The context gets its navigator and loading button before MobileTool hands it out, so whoever
    // fetches it there finds both set.
    context->setNavigator(navigator);
    context->setLoading(make<fl::LoadingButton>());
    MobileTool::setExploreViewContext(context);
    settle();
}

ScriptedSheet::~ScriptedSheet()
{
    // The screens are popped and waiting frames run while the context still knows its sheets; then
    // the panes are emptied and the connections closed. The base destructor runs after all this.
    navigator->popAll();
    platform::Frames::run();
    for (const IRef<fl::GridContext>& sheet : context->getContexts())
        fl::AbstractGridPane::of(sheet.get())->clear();
    fl::XMLWebHandler::closeAll();
    MobileTool::setExploreViewContext({});
    MobileTool::setApp({}, {});
}

fl::AnalyzerContext& ScriptedSheet::analyzer() const
{
    return *context;
}

// ---- Opening.

Element ScriptedServer::initGrid(const QString& id, int type, const QString& path) const
{
    Element grid =
        withTexts(sample::baseCommand("InitGrid").attribute(u"class"), {{u"initing"_s, u"true"_s}}, gridKeys);
    sample::put(
        grid, "entry",
        element("assetEntry", {{"class", "quorvane.uql.asset.AssetEntry"}, {"scope", 1}, {"type", type}})
            .addTexts({{"path", path}}));
    grid.add(element("id", {{"value", id}, {"colCount", 60}, {"rowCount", 200}}));
    return grid;
}

Commands ScriptedServer::opening(const QString& id, const std::vector<Element>& infos,
                                 const QString& path) const
{
    Element options =
        withTexts(command("SetViewsheetInfo").attribute(u"class"), {{u"__ID__"_s, id}}, sheetKeys);
    sample::put(options, "info", viewsheetInfo);
    sample::put(options, "assemblyInfo", ownInfo);

    // The grid's command has to stay at the front, because `openDesign` cuts off the first one.
    Commands commands{initGrid(id, fl::AssetEntry::VIEWSHEET, path), options};
    for (const Element& object : infos) {
        commands.push_back(sample::sheetCommand("AddVSObject", {{"__ID__", id}, {"mode", 2}}));
        sample::put(commands.back(), "info", object);
    }
    return commands;
}

void ScriptedSheet::open(const std::vector<Element>& infos)
{
    // The responder stays in place after `open` and draws a new id at each event, so a second
    // opening by the client gets "vs2".
    on(u"OpenViewsheetEvent"_s, [this, infos](const Sent&, sample::Answer& answer) {
        for (Element& made : opening(nextID(u"vs"_s), infos))
            answer.add(std::move(made));
    });
    openViewsheet(recordOf({{u"entry", make<fl::ViewsheetEntry>(u"Sales/Q1", fl::RepositoryEntry::VIEWSHEET)},
                            {u"context", context}}));
    // Waits until the views are stacked.
    settle();
    // Lets timers that start with the sheet fire now, so that their events don't turn up among
    // those that the test causes.
    step(200);
    forgetSent(u"OpenViewsheetEvent"_s);
    forgetSent(u"GetDevicesEvent"_s);
}

void ScriptedSheet::openDesign(const std::vector<Element>& infos)
{
    const QString id = nextID(u"vs"_s);
    const auto design = make<fl::EVPane>();
    design->setID(Text(id));
    design->setEntry(
        make<fl::AssetEntry>(fl::AssetEntry::GLOBAL_SCOPE, fl::AssetEntry::VIEWSHEET, u"Sales/Q1"));
    design->setMode(fl::ViewsheetConstants::VIEWSHEET_DESIGN_MODE);
    design->setAnalyzerContext(context);
    design->setPercentWidth(100);
    design->setPercentHeight(100);
    // The pane must be registered under its id and be the current one before `run`, whose commands
    // name that id.
    context->setContext(Text(id), design);
    context->setCurrentContext(design);
    navigator->active()->removeAllElements();
    navigator->active()->addElement(design);

    const Commands commands = opening(id, infos);
    // Leaves out InitGrid, as the pane exists already.
    run({commands.begin() + 1, commands.end()});
    step(200);
    forgetSent(u"GetDevicesEvent"_s);
}

// ---- The server.

test::Answer ScriptedServer::serve(const test::ReceivedRequest& request)
{
    if (request.method == "GET")
        return servePicture(QString::fromUtf8(request.address));
    const Element message = Element::parse(request.document());
    if (request.address.contains("op=mobile"))
        return {.body = sample::reply(sample::itemMap({{u"sessionId"_s, u"1"_s}}))};
    if (request.address.contains("op=asset"))
        return serveEvent({message.child(u"body").firstChild()});
    if (!request.address.contains("op=flash"))
        return {.body = sample::reply()};
    // What is left is a request for texts. The server's running count is the number by which
    // `release` later lets this answer go.
    const bool isHeld = holds_.contains(u"texts"_s);
    if (isHeld)
        held_.push_back(server.count());
    return {.body = catalogueOf(message), .isHeld = isHeld};
}

// A lost event leaves no record. A held one is recorded and its responder runs at once; just the
// delivery of the finished answer waits, so a responder set later doesn't change it.
test::Answer ScriptedServer::serveEvent(const Sent& event)
{
    // Counts down as it tests: with 2, the first two events are dropped, the third sees 0 and is
    // answered, and so are the later ones, as the count sinks below zero.
    if (const auto loss = losses_.find(event.name()); loss != losses_.end() && loss->second-- > 0)
        return {.drop = test::Answer::Drop::read};
    if (event.text("action") != u"scripted")
        sent_.push_back(event);
    const bool isHeld = holds_.contains(event.name());
    if (isHeld)
        held_.push_back(server.count());

    const bool isBinary = sample::Event(event.xml).wantsBinary();
    sample::Answer answer(isBinary);
    try {
        // Without a responder the answer stays empty. When a responder throws, the commands it had
        // already added are dropped with the answer.
        if (const auto responder = responders_.find(event.name()); responder != responders_.end())
            responder->second(event, answer);
    } catch (const Failure&) {
        const QString text = u"The server failed."_s;
        return {.body = isBinary ? sample::binaryFailure(text) : sample::failure(text), .isHeld = isHeld};
    }
    return {.body = answer.toReply(), .isHeld = isHeld};
}

test::Answer ScriptedServer::servePicture(const QString& address)
{
    if (address.contains(u"op=watermark"))
        return {.status = 404};
    fetched << address;
    QImage picture(10, 10, QImage::Format_RGB32);
    picture.fill(sample::colour::kAccent);
    if (pictures)
        picture = pictures(address);
    return picture.isNull() ? test::Answer{.status = 404} : test::Answer{.body = test::png(picture)};
}

void ScriptedServer::answer(const QString& event, const Commands& commands)
{
    on(event, [commands](const Sent&, sample::Answer& answer) {
        for (const Element& made : commands)
            answer.add(made);
    });
}

void ScriptedServer::fail(const QString& event)
{
    on(event, [](const Sent&, sample::Answer&) { throw Failure(); });
}

void ScriptedServer::release()
{
    // Cleared first, so that events which the released answers set off aren't held in their turn.
    // `held_` is emptied before `settle`, which would otherwise count these requests as still held
    // and not wait for them.
    holds_.clear();
    for (const int request : std::exchange(held_, {}))
        server.release(request);
    settle();
}

void ScriptedServer::run(const Commands& commands)
{
    // An event that no view would send, and that asks for no data.
    class Prompt : public fl::SimpleVSEvent, public fl::QueryEvent
    {
    public:
        // `serveEvent` knows this event by the action "scripted" and keeps it out of the record.
        Prompt() : SimpleVSEvent(u"scripted") {}
        bool isDataEvent() const override { return false; }
    };
    // The commands travel as the answer to the event fired below. A responder that the test had
    // set for SimpleVSEvent is replaced here and gone afterwards.
    answer(u"SimpleVSEvent"_s, commands);
    analyzer().fireAssetEvent(make<Prompt>());
    settle();
    responders_.erase(u"SimpleVSEvent"_s);
}

std::vector<Sent> ScriptedServer::sent(const QString& event) const
{
    std::vector<Sent> found = sent_;
    std::erase_if(found, [&](const Sent& one) { return !event.isEmpty() && one.name() != event; });
    return found;
}

void ScriptedServer::forgetSent(const QString& event)
{
    std::erase_if(sent_, [&](const Sent& one) { return one.name() == event; });
}

QStringList ScriptedServer::sentNames() const
{
    QStringList names;
    for (const Sent& event : sent_)
        names << event.name();
    return names;
}

Sent ScriptedServer::last(const QString& event) const
{
    const std::vector<Sent> found = sent(event);
    if (!found.empty())
        return found.back();
    // This doesn't end the test: the caller goes on with an empty event.
    ADD_FAILURE() << "no " << qPrintable(event) << " among: " << qPrintable(sentNames().join(u' '));
    return {};
}

// ---- Time.

int requestsUnderWay()
{
    const QList<QNetworkReply*> replies = qApp->findChildren<QNetworkReply*>();
    return int(std::ranges::count_if(replies, &QNetworkReply::isRunning)) + int(platform::picturesUnderWay());
}

void ScriptedServer::settle()
{
    // A held answer keeps its request running until `release`, so the goal is no more requests
    // than are held, and not none.
    const auto isAnswered = [&] { return requestsUnderWay() <= heldAnswers(); };
    // A busy machine lets a test wait long for its turn.
    constexpr int kLimit = 180'000;
    for (int frames = 0; frames < 400; ++frames) {
        ASSERT_TRUE(test::runUntil(isAnswered, kLimit)) << "a request never ends";
        // Handling events can start new requests or frames, so both are looked at again before the
        // screen counts as at rest.
        QCoreApplication::processEvents();
        if (!platform::Frames::isWaiting() && isAnswered())
            return;
        // Animations need time to end.
        if (harness.stage().hasListener(platform::on::frame))
            harness.step(16);
        else
            platform::Frames::run();
    }
    ADD_FAILURE() << "the screen never comes to rest";
}

void ScriptedServer::step(double milliseconds)
{
    // The time passes in pieces, so that a timer's request is answered before the next one is due.
    const double piece = std::max(50.0, milliseconds / 200);
    // 200 milliseconds pass in four pieces of 50, and 60,000 in 200 pieces of 300, which bounds
    // the number of settlings for long times.
    for (; milliseconds > 0; milliseconds -= piece) {
        harness.step(std::min(milliseconds, piece));
        settle();
    }
}

// ---- The screen.

fl::EVPane& ScriptedServer::pane() const
{
    return *Ref(fl::EVPane::current(analyzer()));
}

MobileExploreView& ScriptedSheet::host() const
{
    return *Ref(platform::findAncestor<MobileExploreView>(&pane()));
}

MiniToolbar& ScriptedSheet::toolbar() const
{
    return *Ref(dynamic_cast<MiniToolbar*>(pane().getMiniToolbar()));
}

void ScriptedSheet::tap(const QString& what)
{
    // An object of the sheet wins over a text on the screen. One that isn't on the stage can't be
    // tapped, so the whole screen is searched instead.
    const fl::EVPane* sheet = fl::EVPane::current(*context);
    const platform::DisplayObject* object = sheet ? sheet->getObject(Text(what)).get() : nullptr;
    if (!object || !object->isOnStage())
        object = harness.find(what);
    ASSERT_TRUE(object) << "nothing shows " << qPrintable(what) << "\n" << qPrintable(harness.dump());
    tap(*object, {object->width() / 2, object->height() / 2});
}

void ScriptedSheet::tap(const platform::DisplayObject& object, platform::Point at)
{
    const platform::Point onStage = object.localToStage(at);
    harness.readMessage(onStage);
    harness.press(onStage.x, onStage.y);
    harness.release();
    settle();
}

void pinch(platform::Harness& harness, platform::Point around, double factor)
{
    // The distance of each finger from the middle when zooming begins. With factor 2 they go out
    // to 40, 60 and 80, with 0.5 in to 40, 30 and 20.
    constexpr double kApart = 40;
    platform::Pointer& pointer = harness.stage().pointer();
    const auto spread = [&](double apart) {
        pointer.secondFingerMove({around.x + apart, around.y});
        harness.moveTo(around.x - apart, around.y);
        harness.step(16);
    };
    // The way that the fingers make before they count as a pinch doesn't zoom.
    const double before = kApart - 6 * platform::densityScale();
    harness.press(around.x - before, around.y);
    pointer.secondFingerDown({around.x + before, around.y});
    for (const double share : {0.0, 0.5, 1.0})
        spread(kApart * (1 + (factor - 1) * share));
    pointer.secondFingerUp({around.x + kApart * factor, around.y});
    harness.release();
}

void ScriptedSheet::pinch(platform::Point around, double factor)
{
    mobile::pinch(harness, around, factor);
    settle();
}

std::vector<Text> ScriptedServer::takeTraces()
{
    const std::vector<Text>& all = harness.traces();
    // The traces stay in the harness and a mark moves along them: with 3 taken and 5 there, the
    // last 2 are returned and the mark goes to 5.
    return {all.begin() + std::ptrdiff_t(std::exchange(tracesTaken_, all.size())), all.end()};
}

}  // namespace mobile
