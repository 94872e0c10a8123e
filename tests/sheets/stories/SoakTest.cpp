/*
 * Works the whole application with random input while the sample server loses, cuts off and delays
 * answers, then closes everything and checks that nothing is left over. Each test prepares a
 * sheet, or opens one in the viewer, and hands it to soak. One step there may cause trouble, does
 * one thing with mouse or keyboard, waits, notes the views that exist and looks for traces; the
 * first failure ends the steps. Afterwards the tabs are closed, and no requests, open sheets,
 * shown pop-ups or noted views may remain. SOAK_SEED selects the sequence of the random numbers,
 * SOAK_STEPS its length, and SOAK_TELL prints what is done.
 */
#include "fl/data/AssetEntry.h"
#include "fl/gui/designer/layout/LayoutCanvas.h"
#include "fl/gui/designer/layout/LayoutObject.h"
#include "fl/gui/designer/layout/LayoutPane.h"
#include "fl/gui/designer/viewer/FileChooser.h"
#include "fl/gui/vs/LoadingButton.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "fl/widget/list/Tree2.h"
#include "fl/widget/menu/VSMenu.h"
#include "fl/widget/tab/TabBar2.h"
#include "fl/widget/tab/TabbedPane.h"
#include "platform/control/Progress.h"
#include "platform/control/window/PopUps.h"
#include "tests/sheets/stories/Author.h"
#include "tests/support/RunUntil.h"
#include "tests/support/Soak.h"

#include <random>

using namespace Qt::StringLiterals;

namespace host {
namespace {

using namespace fl;
using platform::DisplayObject;
using platform::ModifierKeys;
using platform::Point;
using platform::PopUps;
using testing::IsEmpty;
namespace key = platform::key;

constexpr auto kMouse = platform::Pointer::Source::mouse;

// True if the object is of at least one of the given kinds. With its kinds filled in it can be
// passed as a test to the search for a point.
template <class... Kinds>
bool isA(const DisplayObject& object)
{
    return (as<const Kinds>(&object) || ...);
}

bool isLiveTool(const DisplayObject& object)
{
    const auto* button = as<const TitleButton>(&object);
    return button && button->isEnabled();
}

// Uses mouse and keyboard at random. Answers come only while it waits for them, and the clock stands still
// meanwhile.
class Monkey : public Author
{
public:
    explicit Monkey(Sample& sample, Host::Options options = {})
        : Author(sample, std::move(options)), sample_(sample)
    {}

    // Acts with the sheet in front, and comes back to it, since new sheets are empty.
    void soak(int steps)
    {
        const Ref<AssetEntry> entry = analyzer().getCurrentContext()->getEntry();
        // Scope, type and path are copied into the lambda, so the sheet can be opened again even
        // when its tab and context are long gone.
        const auto reopen = [&, scope = entry->getScope(), type = entry->getType(), path = entry->getPath()] {
            const auto sheet = make<AssetEntry>(scope, type, path);
            // Brings the sheet to the front if it is open, and opens it otherwise.
            if (!analyzer().setCurrentSheet(sheet))
                as<TabbedViewContext>(&analyzer())->openSheet(sheet);
        };
        // Ends at the first failure, so that later steps don't bury it, and the scoped trace names
        // the step.
        for (int i = 0; i < steps && !testing::Test::HasFailure(); ++i) {
            SCOPED_TRACE("step " + std::to_string(i));
            makeTrouble();
            act();
            // Without tabs there is nothing to act on, so the sheet comes back at once, otherwise
            // in about one step of 25.
            if (tabTitles().isEmpty() || below(25) == 0)
                reopen();
            wait();
            rememberViews();
            expectNoTraces();
        }
        // The trouble ends before the closing, so that whatever still hangs afterwards can't be
        // blamed on an answer that is held back.
        sample_.calmDown();
        step(1000);
        // Takes the name of the test up to the first slash, for example "soak-Worksheet".
        harness.save(u"soak-"_s +
                     QString::fromUtf8(testing::UnitTest::GetInstance()->current_test_info()->name())
                         .section(u'/', 0, 0));
        closeAll();
        expectRest();
    }

private:
    using Test = std::function<bool(const DisplayObject&)>;

    // Gives 0 to limit - 1, and the limit must not be 0. All choices draw from the one generator,
    // so a draw that is added or left out anywhere changes the rest of the run for the same seed.
    int below(int limit) { return int(random_() % unsigned(limit)); }
    template <class T>
    T oneOf(std::initializer_list<T> all)
    {
        // A value that is listed twice is twice as likely.
        return all.begin()[below(int(all.size()))];
    }
    platform::Pointer& pointer() { return harness.stage().pointer(); }
    // Called before the deed is done, because the objects under the point may be gone afterwards.
    // Prints the class and the first 20 bytes of the text of each object from the hit one up to
    // the root.
    void tell(const char* deed, Point at)
    {
        if (!test::soakSetting("SOAK_TELL", 0))
            return;
        std::cerr << deed << ' ' << at.x << ',' << at.y;
        for (const DisplayObject* it = pointer().target(at); it; it = it->parent())
            std::cerr << ' ' << it->classInfo().bareName() << ':'
                      << it->shownText().orElse(u"").utf8().substr(0, 20);
        // Flushes, so that the last deed can be read even if it brings the program down.
        std::cerr << std::endl;
    }

    // ---- Where.

    // A point on something that the mouse can reach. Each class has the same chance, however many cells there
    // are.
    Point on(const DisplayObject& within, const Test& test = {})
    {
        // Sorted by the text of the class name and not by an address, so the same seed meets the
        // classes in the same order in each run.
        std::map<std::string_view, std::vector<const DisplayObject*>> classes;
        harness.findWhere([&](DisplayObject& object) {
            if (object.isInside(&within) && object.width() > 0 && (!test || test(object)))
                classes[object.classInfo().bareName()].push_back(&object);
            // Never accepts an object, so the search visits them all and only collects.
            return false;
        });
        // A candidate may be covered or scrolled away, so its point counts only if the pointer
        // would hit something within the given area. After twelve misses, or without candidates,
        // any point of the stage is taken, which may lie outside of that area.
        for (int tries = 0; tries < 12 && !classes.empty(); ++tries) {
            const auto& alike = std::next(classes.begin(), below(int(classes.size())))->second;
            const DisplayObject& object = *alike[std::size_t(below(int(alike.size())))];
            // Borders and corners have handles.
            const auto along = [&](double size) {
                // With a test a certain thing is wanted, so its middle is taken. Otherwise the
                // middle has half of the chances, and the two edges, one pixel inside, share the
                // rest.
                return test ? size / 2 : oneOf({1.0, size / 2, size / 2, size - 1});
            };
            const Point at = object.localToStage({along(object.width()), along(object.height())});
            if (const DisplayObject* hit = pointer().target(at); hit && hit->isInside(&within))
                return at;
        }
        return anywhere();
    }
    // The size of the stage, to which it is also set back after a resize.
    Point anywhere() { return {double(below(1440)), double(below(900))}; }
    Point onTheSheet()
    {
        std::vector<const DisplayObject*> objects;
        harness.findWhere([&](DisplayObject& object) {
            // Panes are left out, since their area would make most of the points fall on empty
            // ground.
            if (isA<AbstractGridObject, LayoutObject>(object) && !isA<AbstractGridPane>(object))
                objects.push_back(&object);
            return false;
        });
        // Four of six draws go to an object and one to the tabs. The last one, and the first four
        // on an empty sheet, give a point with x from 300 to 1199 and y from 150 to 649.
        const int kind = below(6);
        if (kind < 4 && !objects.empty())
            return on(*objects[std::size_t(below(int(objects.size())))]);
        return kind == 4 ? on(*host->tabs()) : Point{300.0 + below(900), 150.0 + below(500)};
    }
    Point onATree() { return on(*host, isA<TreeRow>); }
    Point onAButton(const DisplayObject& within)
    {
        return on(within, [](const DisplayObject& object) {
            // "Log In Again" reloads the page, so nothing would stay.
            const auto* button = as<const platform::Button>(&object);
            return isA<platform::Button, TitleButton, VSMenuItem, platform::ListRow>(object) &&
                   !(button && button->label() == u"Log In Again");
        });
    }

    // ---- What.

    void makeTrouble()
    {
        // Three of the 40 values cause trouble, the others leave the server as it is.
        switch (below(40)) {
            case 0:
                // A request that loses three answers fails for good.
                return sample_.dropNext(oneOf({1, 3}));
            case 1:
                return sample_.cutNext(oneOf({1, 3}));
            case 2:
                return sample_.failTiles(2);
        }
    }
    // Now and then the answers stay out for some steps, and then come in another order.
    void wait()
    {
        // In about one of ten steps a slow phase of one to eight steps begins.
        if (slowSteps_ == 0 && below(10) == 0)
            slowSteps_ = 1 + below(8);
        // The usual wait is 50, 200, 350 or 500.
        if (slowSteps_ == 0)
            return step(50 + 150 * below(4));
        // Only moves the clock of the harness and doesn't wait for answers, so requests pile up
        // during a slow phase.
        harness.step(below(400));
        // At the end of a slow phase half of the cases go on as usual, and the others let one
        // answer overtake another.
        if (--slowSteps_ > 0 || below(2))
            return;
        sample_.overtakeNext();
        // One request may still be under way here. It is released by calming the server down.
        EXPECT_TRUE(test::runUntil([] { return mobile::requestsUnderWay() <= 1; }));
        sample_.calmDown();
    }
    ModifierKeys anyKeys() { return {.ctrl = below(6) == 0, .shift = below(10) == 0, .alt = below(20) == 0}; }
    void tap(Point at, ModifierKeys keys = {})
    {
        tell("tap", at);
        pointer().moveTo(at, kMouse, keys);
        pointer().press(at, kMouse, keys);
        pointer().release(at, kMouse, keys);
        harness.step(16);
    }
    void tapTwice(Point at)
    {
        // Two taps at the same place with just one short step between them make a double click.
        tap(at);
        tap(at);
    }
    void openMenu(Point at)
    {
        tell("menu", at);
        harness.hover(at.x, at.y);
        pointer().contextMenu(at);
    }
    void pull(Point from, Point to)
    {
        tell("pull", from);
        tell("  to", to);
        const ModifierKeys keys = anyKeys();
        pointer().moveTo(from, kMouse, keys);
        pointer().press(from, kMouse, keys);
        // Goes in four parts of equal length: from x = 100 to 300 the pointer is at 150, 200, 250
        // and 300.
        for (int i = 1; i <= 4; ++i) {
            harness.step(16);
            pointer().moveTo({from.x + (to.x - from.x) * i / 4, from.y + (to.y - from.y) * i / 4}, kMouse,
                             keys);
            // What is dragged may be gone before it is dropped.
            if (const int kind = below(24); kind < 2)
                pressAKey();
            else if (kind == 2)
                settle();
            else if (kind == 3 && below(3) == 0)
                pointer().contextMenu(pointer().place());
        }
        // One drag in twelve is broken off instead of dropped.
        below(12) ? pointer().release(to, kMouse, keys) : pointer().cancel();
    }
    void pressAKey()
    {
        const bool isShortcut = below(2);
        // The type is given for the shortcuts because letters are char while 'A' + below(26) is
        // int, from which none could be deduced. The sums rely on codes that follow each other:
        // four from left, four from pageUp and twelve from f1.
        const int code =
            isShortcut
                ? oneOf<int>(
                      {'Z', 'Z', 'Y', 'Y', 'C', 'X', 'V', 'A', 'S', 'B', 'W', 'A' + below(26), key::tab})
                : oneOf({key::del, key::enter, key::escape, key::tab, key::space, key::backspace,
                         key::left + below(4), key::pageUp + below(4), key::f1 + below(12), 'A' + below(26)});
        if (test::soakSetting("SOAK_TELL", 0))
            std::cerr << "key " << (isShortcut ? "ctrl " : "") << code << std::endl;
        harness.key(code, {.ctrl = isShortcut, .shift = below(6) == 0, .alt = below(16) == 0});
    }
    void type()
    {
        tell("type", {});
        // Besides plain text there are a huge negative number and characters that mean something
        // in markup, paths and quotes.
        harness.type(oneOf({u"a"_s, u"7"_s, u"-1e99"_s, u"Text1"_s, u"<ä/^'"_s}));
        if (below(2))
            harness.key(key::enter);
    }
    void answer(const DisplayObject& popUp)
    {
        // The files of whoever runs the tests stay unread.
        if (isA<FileChooser>(popUp))
            return key(key::escape);
        const int kind = below(10);
        if (kind < 7)
            tap(onAButton(popUp));
        else if (kind < 9)
            tap(on(popUp));
        else
            type();
    }
    void act()
    {
        const auto popUps = PopUps::all();
        // The last pop-up in the list lies in front, so the search runs backwards and passes over
        // those that aren't shown.
        const auto front =
            std::find_if(popUps.rbegin(), popUps.rend(), [](const auto& popUp) { return popUp->isShown(); });
        // One time in eight the pop-up is ignored and the input goes on around it, but never with
        // a file chooser.
        if (front != popUps.rend() && (below(8) || as<FileChooser>(*front)))
            return answer(**front);

        // The bounds below are shares of 40: 9 for taps, 2 for double clicks, 5 for menus, 6 for
        // buttons, 1 for tabs, 2 for other places, 3 for drags from a tree, 5 for drags on the
        // sheet, 5 for keys, 1 for text, and 1 for resizing or the wheel.
        const int kind = below(40);
        // The next step goes on at the same place.
        if (below(3))
            spot_ = onTheSheet();
        const Point spot = spot_;
        if (kind < 9) {
            tap(spot, anyKeys());
        } else if (kind < 11) {
            tapTwice(spot);
        } else if (kind < 16) {
            openMenu(below(5) ? spot : onATree());
        } else if (kind < 22) {
            tap(below(2) ? onAButton(*host) : on(*host, isLiveTool));
        } else if (kind < 23) {
            tap(on(*host, isA<TabButton>));
        } else if (kind < 25) {
            below(2) ? tap(on(*host), anyKeys()) : tapTwice(onATree());
        } else if (kind < 28) {
            pull(onATree(), spot);
        } else if (kind < 33) {
            pull(spot, below(6) ? onTheSheet() : anywhere());
        } else if (kind < 38) {
            pressAKey();
        } else if (kind < 39) {
            type();
        } else if (below(3) == 0) {
            tell("resize", {});
            // Also tries sizes that are far too small for the layout, and then returns to the size
            // that the random points are made for.
            harness.stage().resize(oneOf({900, 200}), oneOf({600, 100}));
            step(100);
            harness.stage().resize(1440, 900);
        } else {
            harness.wheel(spot.x, spot.y, below(11) - 5, anyKeys());
        }
    }

    // ---- The end.

    void rememberViews()
    {
        // Entries of destroyed objects have to go first. A new object may get the same address,
        // and emplace wouldn't replace the old entry, so the new one would never be watched.
        std::erase_if(seen_, [](const auto& entry) { return !entry.second; });
        harness.findWhere([&](DisplayObject& object) {
            if (isA<AbstractGridPane, AbstractGridObject, LayoutPane, LayoutObject>(object))
                seen_.emplace(&object, &object);
            return false;
        });
    }
    // Traces are failures, but for those that only tell of the trouble, or of a shortcut whose action is
    // disabled.
    void expectNoTraces()
    {
        for (const Text& trace : takeTraces()) {
            if (!trace.view().startsWith(u"Image loading failed") &&
                !trace.view().startsWith(u"Consume any key"))
                ADD_FAILURE() << "traced: " << trace.utf8();
        }
    }
    // The result is false when no dialog asks anything.
    bool declineToSave()
    {
        const auto popUps = PopUps::all();
        // The order is a preference: a dialog that offers both No and Cancel gets No, because
        // Cancel would keep the tab open.
        for (const QString& text :
             {analyzer().isViewer() ? u"Yes"_s : u"No"_s, u"Cancel"_s, u"OK"_s, u"Close"_s}) {
            const DisplayObject* button =
                popUps.empty() ? nullptr : harness.findWhere([&](DisplayObject& object) {
                    // Only the last pop-up is asked, as it lies over the others.
                    return object.shownText() == text && object.isInside(popUps.back().get());
                });
            if (button) {
                click(button->localToStage({button->width() / 2, button->height() / 2}));
                return true;
            }
        }
        return false;
    }
    void closeAll()
    {
        // One round either answers a dialog or closes a tab, since closing can bring up the next
        // question. The limit keeps a tab that won't close from hanging the test.
        for (int i = 0; i < 100; ++i) {
            rememberViews();
            if (declineToSave())
                continue;
            key(key::escape);
            if (tabTitles().isEmpty())
                return;
            // A field would keep the keys for itself.
            host->setFocus();
            closeTab();
        }
        FAIL() << "the tabs don't close\n" << qPrintable(harness.dump());
    }
    void expectRest()
    {
        step(2000);
        // What was still to be sent has had its time by now. From here on a long stretch of the
        // clock has to pass without a single request.
        sample_.asked.clear();
        step(130000);
        EXPECT_THAT(sample_.asked, IsEmpty());
        EXPECT_THAT(analyzer().getContexts(), IsEmpty());
        EXPECT_FALSE(harness.find<LoadingButton>() || harness.find<platform::BusySpinner>());
        // Class names instead of objects, so that a failure lists each kind once.
        std::set<std::string_view> left;
        for (const auto& popUp : PopUps::all()) {
            if (popUp->isShown())
                left.insert(popUp->classInfo().bareName());
        }
        // The views were only held weakly, so one that is still there is kept alive by something
        // else although its sheet is closed.
        for (const auto& [address, view] : seen_) {
            if (view)
                left.insert(view->classInfo().bareName());
        }
        EXPECT_THAT(left, IsEmpty());
        expectNoTraces();
    }

    Sample& sample_;
    Point spot_;
    // How many steps of a slow phase are left, with 0 for none.
    int slowSteps_ = 0;
    std::mt19937 random_{unsigned(test::soakSetting("SOAK_SEED", 1))};
    // The address is only a key and is never followed. Whether the object still lives is told by
    // the weak reference.
    std::map<const DisplayObject*, Weak<DisplayObject>> seen_;
};

void saveAs(Author& author, const QString& name)
{
    author.click(u"Save"_s);
    author.write(name);
    author.key(key::enter);
    // A failed assertion leaves only this function, but the steps of soak don't start then, as
    // they check for failures first. It also requires that no other tab is open.
    ASSERT_EQ(author.tabTitles(), QStringList(name));
}

// The dropped objects get the names Text1, Text2 and Table1, two of which the layout test looks
// for in the tree.
void design(Author& author)
{
    author.click(u"New Viewsheet"_s);
    author.choose(u"Data"_s, u"Samples/orders"_s);
    author.click(u"OK"_s);
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
    author.drag(author.onRow(u"Text"_s), author.inCell(6, 3));
    author.unfold({u"orders"_s});
    author.drag(author.onRow(u"orders"_s), author.inCell(1, 5));
    saveAs(author, u"Stock"_s);
}

}  // namespace

TEST(DesktopSoak, Worksheet)
{
    Sample server;
    Monkey monkey(server);
    monkey.click(u"New Worksheet"_s);
    monkey.unfold({u"Data Source"_s, u"Samples"_s});
    monkey.drag(monkey.onRow(u"orders"_s), monkey.inCell(0, 1));
    monkey.drag(monkey.onRow(u"budgets"_s), monkey.inCell(8, 1));
    // The second click holds ctrl, so both tables are selected when they are joined.
    for (const Text& name : {Text(u"orders"), Text(u"budgets")})
        monkey.click(monkey.worksheet().getTable(name)->localToStage({60, 11}), {.ctrl = name != u"orders"});
    monkey.choose(u"Join Table"_s, u"Inner Join"_s);
    monkey.click(u"OK"_s);
    monkey.click(u"New Object"_s);
    monkey.click(u"Embedded\nTable"_s);
    monkey.drag(monkey.inCell(1, 21), monkey.inCell(2, 24));
    // The two source tables, their join and the embedded table make four. Fewer would mean that
    // the preparation went wrong.
    ASSERT_EQ(monkey.worksheet().getObjects().size(), 4u);
    saveAs(monkey, u"Purchases"_s);
    monkey.soak(test::soakSetting("SOAK_STEPS", 50));
}

TEST(DesktopSoak, Viewsheet)
{
    Sample server;
    Monkey monkey(server);
    design(monkey);
    monkey.soak(test::soakSetting("SOAK_STEPS", 50));
}

TEST(DesktopSoak, Layout)
{
    Sample server;
    Monkey monkey(server);
    design(monkey);
    monkey.choose(u"Master"_s, u"Phone"_s);
    const LayoutCanvas* canvas = monkey.harness.find<LayoutCanvas>();
    ASSERT_TRUE(canvas);
    // In this layout the objects of the sheet are dragged from the tree onto the canvas, so the
    // steps begin with two of them in place.
    monkey.drag(monkey.onRow(u"Table1"_s), canvas->localToStage({10, 10}));
    monkey.drag(monkey.onRow(u"Text1"_s), canvas->localToStage({10, 300}));
    monkey.soak(test::soakSetting("SOAK_STEPS", 50));
}

TEST(DesktopSoak, Viewer)
{
    // The sheet of the usual seed has no charts: which of their tiles meets the trouble is a race.
    const Text paths[] = {u"Company Overview", u"Quenby Freight/Warehouse/Stock Orders",
                          u"Tamsin Energy/Grid Load", u"Orrin Vale Foods/Sales/Sales Explorer",
                          u"Orrin Vale Foods/Sales/Store Ranking"};
    Sample server;
    // The seed also selects the sheet: the default 1 gives 1 % 5 = 1, the second path. As an
    // unsigned number even a negative seed gives a valid index.
    Monkey monkey(server,
                  {.kind = Host::Kind::viewer,
                   .viewsheet = paths[unsigned(test::soakSetting("SOAK_SEED", 1)) % std::size(paths)]});
    monkey.soak(test::soakSetting("SOAK_STEPS", 50));
}

}  // namespace host
