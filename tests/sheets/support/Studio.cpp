/*
 * Runs the desktop host at 1440 by 900 and works it with mouse and keys. Sheets are opened by
 * pushing their commands through `run`, so no opening request from the client is needed, and the
 * events of the opening are forgotten before the test goes on. Gestures take points on the stage,
 * which `middleOf` finds by name, text or label, and let the host come to rest before they return.
 */
#include "tests/sheets/support/Studio.h"

#include "fl/data/AssetEntry.h"
#include "fl/gui/vs/object/cell/editor/TouchInputs.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSObject.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/tip/Feedback.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Style.h"
#include "tests/support/ModifierPresses.h"

using namespace Qt::StringLiterals;

namespace host {

using namespace fl;
using namespace mobile::script;
using platform::ModifierKeys;
using platform::Point;

namespace {

constexpr auto kMouse = platform::Pointer::Source::mouse;

}  // namespace

Studio::Studio(Host::Options options, const sample::SampleServer* sample) : ScriptedServer(1440, 900, 160)
{
    // A touch client that ran before in this process has left these behind.
    TouchInputs::install(nullptr);
    Feedback::install(nullptr);
    HyperlinkMenus::install(nullptr);
    platform::StyleSheet::declare(u"ComboBox2", u"skinClass", {});

    // With a sample server the host talks to that one, and the answers scripted here don't reach
    // it.
    options.server = Text(sample ? sample->address() : server.address());
    host = make<Host>(options);
    host->listen(Host::PAGE_COMMAND, Handler(host.get(), u"test", [this](Event& told) {
                     pageCommands << told.data.text().string();
                 }));
    host->setPercentWidth(100);
    host->setPercentHeight(100);
    harness.show(host);
    settle();
    rest();
    forgetSent();
}

Studio::~Studio()
{
    if (const Ref<AnalyzerContext> context = host->context()) {
        for (const IRef<GridContext>& sheet : context->getContexts())
            AbstractGridPane::of(sheet.get())->clear();
    }
    harness.stage().application().removeElement(host.get());
    ContextManager::setRoot({});
}

QString Studio::openViewsheet(const std::vector<Element>& infos, const QString& path)
{
    const QString id = nextID(u"vs"_s);
    run(opening(id, infos, path));
    rest();
    forgetSent();
    return id;
}

QString Studio::openWorksheet(const QString& path)
{
    // Viewsheets and worksheets share one counter, so a worksheet opened after "vs1" is "ws2".
    const QString id = nextID(u"ws"_s);
    run({initGrid(id, AssetEntry::WORKSHEET, path)});
    rest();
    forgetSent();
    return id;
}

WSPane& Studio::worksheet() const
{
    return *Ref(as<WSPane>(analyzer().getCurrentContext().object()));
}

QStringList Studio::tabTitles() const
{
    QStringList titles;
    for (int i = 0; i < host->tabs()->getTabCount(); ++i)
        titles << host->tabs()->getTitle(i).string();
    return titles;
}

// Looks for an object of the current sheet first, then for anything on the screen, and last for an
// action's label on the visible toolbars. A miss fails the test but still returns a point, {-1,
// -1}.
Point Studio::middleOf(const QString& what)
{
    const AbstractGridPane* sheet = AbstractGridPane::of(analyzer().getCurrentContext().get());
    const platform::DisplayObject* object = sheet ? sheet->getObject(Text(what)).get() : nullptr;
    if (!object || !object->isOnStage())
        object = harness.find(what);
    const auto* designer = as<DefaultAnalyzerContext>(&analyzer());
    for (const Ref<ToolbarPane>& toolbar :
         designer ? designer->getToolbars() : std::vector<Ref<ToolbarPane>>()) {
        for (const Ref<AnalyzerAction>& action : toolbar->getActions()) {
            if (!object && toolbar->isVisible() && action->getLabel() == Text(what))
                object = action->getComponent();
        }
    }
    if (object)
        return object->localToStage({object->width() / 2, object->height() / 2});
    ADD_FAILURE() << "nothing shows " << qPrintable(what);
    return {-1, -1};
}

// The button is released one pixel above where it was pressed. Going through `drag` also brings
// its pause, so two calls don't make a double click.
void Studio::click(Point at, ModifierKeys keys)
{
    harness.readMessage(at);
    drag(at, {at.x, at.y - 1}, keys);
}

// The first click comes straight from the harness without that pause, so the second one follows in
// time.
void Studio::doubleClick(Point at)
{
    harness.click(at.x, at.y);
    click(at);
}

void Studio::rightClick(Point at)
{
    harness.hover(at.x, at.y);
    harness.stage().pointer().contextMenu(at);
    rest();
}

void Studio::drag(Point from, Point to, ModifierKeys keys)
{
    platform::Pointer& pointer = harness.stage().pointer();
    platform::holdModifiers(keys);
    pointer.moveTo(from, kMouse, keys);
    pointer.press(from, kMouse, keys);
    // A move of 100 pixels takes 10 steps of 10, one each frame. With equal ends there is no step,
    // and the release follows the press at once.
    const int steps = from == to ? 0 : 10;
    for (int i = 1; i <= steps; ++i) {
        harness.step(16);
        pointer.moveTo({from.x + (to.x - from.x) * i / steps, from.y + (to.y - from.y) * i / steps}, kMouse,
                       keys);
    }
    pointer.release(to, kMouse, keys);
    platform::releaseModifiers(keys);
    // The pause is longer than a double click may take.
    step(600);
}

// Keys go to whatever has the focus, so a test has to set it beforehand, for instance by a click.
void Studio::key(int code, ModifierKeys keys)
{
    if (const platform::Component* focused = platform::FocusManager::focused())
        harness.readMessage(focused->localToStage({1, 1}));
    harness.key(code, keys);
    rest();
}

}  // namespace host
