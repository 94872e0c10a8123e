/*
 * Puts buttons and list rows on a harness stage, drives them with simulated fingers and reads back
 * what is lit, counted or shown. An action button gets its state from a double that counts its
 * runs and flips its own selection, while the rows are judged by a walk over the display tree.
 * Each test builds its own harness, so no stage state passes between them.
 */
#include "fl/data/RepositoryEntry.h"
#include "mobile/components/ActionButton.h"
#include "mobile/components/ImageButton.h"
#include "mobile/components/renderer/LabelItemRenderer2.h"
#include "mobile/components/renderer/RecentOpenFileItemRenderer.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;
using namespace mobile;

namespace {

class ActionDouble : public Object, public IButtonAction
{
    CLASS_NAME(ActionDouble, Object, "quorvane.test.ActionDouble")
public:
    explicit ActionDouble(bool toggles = false) : toggles(toggles) {}

    Ref<ImageButton> createImageButton() override { return make<ImageButton>(); }
    Text getLabel() const override { return u"Multi-select"; }
    bool toggle() const override { return toggles; }
    bool isSelected() const override { return selected; }
    void actionPerformed(Event*) override
    {
        ++runs;
        // With toggles false this stays false however often it runs; with toggles true the first
        // run gives true and the second false.
        selected = toggles && !selected;
    }

    const bool toggles;
    bool selected = false;
    int runs = 0;
};

// Whether the light over an action button is on.
bool isLit(const ActionButton& button)
{
    // The light is taken to be the last child, so a child added after it would be read in its
    // place. The button needs at least one child.
    return button.childAt(button.childCount() - 1)->isVisible();
}

}  // namespace

TEST(ButtonsTest, AnActionIsLitWhileAFingerIsOnItOrWhileItIsOn)
{
    platform::Harness h;
    for (const bool toggles : {false, true}) {
        const Ref<ActionDouble> action = make<ActionDouble>(toggles);
        const Ref<ActionButton> button = make<ActionButton>(action, true);
        button->setExplicitSize(64, 60);
        h.show(button);
        h.step(500);
        h.press(30, 50);
        // A plain action lights up under the finger, but one that toggles stays dark until it has
        // run.
        EXPECT_EQ(isLit(*button), !toggles);
        // Lifting the finger far outside the 64 by 60 button makes no tap, so the action has not
        // run.
        h.release(500, 500);
        EXPECT_FALSE(isLit(*button));
        EXPECT_EQ(action->runs, 0);

        h.tap(30, 50);
        EXPECT_EQ(action->runs, 1);
        EXPECT_EQ(isLit(*button), toggles);
        h.tap(30, 50);
        EXPECT_FALSE(isLit(*button));

        // The disposed button is still on the stage and gets the next tap, so a count that stays
        // at 2 shows that it has let go of its action.
        button->dispose();
        h.tap(30, 50);
        EXPECT_EQ(action->runs, 2);
        h.application().removeChild(button.get());
    }
}

TEST(ButtonsTest, APictureIsHitBesideItself)
{
    platform::Harness h;
    const Ref<ImageButton> button = make<ImageButton>();
    button->setExplicitSize(24, 24);
    int taps = 0;
    button->listen(on::tap, Handler(button.get(), u"t", [&] { ++taps; }));
    h.show(button, 50, 50);
    // The button spans 50 to 74 both ways. A tap 7 to the right and 2 above still counts; 8 to the
    // right (82) or 8 to the left (42) misses.
    h.tap(81, 48);
    EXPECT_EQ(taps, 1);
    h.tap(82, 60);
    h.tap(42, 60);
    EXPECT_EQ(taps, 1);
}

TEST(ButtonsTest, RowsShowWhatIsChosenAndWhereEntriesAre)
{
    platform::Harness h;
    const auto list = make<platform::ListBox>();
    list->setRowFactory([] { return make<LabelItemRenderer2>(); });
    list->setItems(listOf<Value>({u"Autumn", u"Winter"}));
    list->setMultiple(true);
    list->setExplicitSize(200, 100);
    h.show(list);
    const auto marks = [&] {
        int count = 0;
        // The callback returns false for every object, so nothing is ever found and the walk
        // serves only to count.
        h.findWhere([&](platform::DisplayObject& object) {
            const auto* mark = dynamic_cast<const Selector*>(&object);
            count += mark && mark->isSelected();
            return false;
        });
        return count;
    };
    h.tapText(u"Winter"_s);
    EXPECT_EQ(marks(), 1);
    EXPECT_EQ(list->selectedIndex(), 1);
    h.tapText(u"Winter"_s);
    EXPECT_EQ(marks(), 0);

    using fl::RepositoryEntry;
    const auto entry =
        make<RepositoryEntry>(u"My Reports/Drafts/Visits", RepositoryEntry::VIEWSHEET, u"anna");
    list->setRowFactory([] { return make<RecentOpenFileItemRenderer>(); });
    list->setItems(listOf<Value>({entry}));
    list->setWidth(600);
    h.settle();
    EXPECT_TRUE(h.find(u"My Reports/Drafts/Visits"_s));
    // When the path is too long, a part of the folder is left out.
    list->setWidth(190);
    h.settle();
    EXPECT_TRUE(h.find(u"My Repor.../Visits"_s)) << qPrintable(h.dump());
}
