/*
 * Turns labels, cells and object names into points on the stage, then acts there with pointer and
 * keys. Each lookup searches what shows at that moment, so a point holds only until something
 * scrolls or moves. onRow(), press() and pressBeside() throw when nothing matches, whereas
 * hasRow() just tells.
 */
#include "tests/sheets/stories/Author.h"

#include "fl/gui/designer/viewer/ObjectButtons.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/list/Tree2.h"
#include "tests/support/Places.h"

using namespace Qt::StringLiterals;

namespace host {

using platform::Point;

namespace {

// The tree that has the row, and the row's place in it.
std::pair<fl::Tree2*, int> findRow(platform::Harness& harness, const QString& label)
{
    std::pair<fl::Tree2*, int> found;
    // Returning false keeps the walk going through all objects, so a later match replaces an
    // earlier one. With no match the pair stays null and 0.
    harness.findWhere([&](platform::DisplayObject& object) {
        auto* tree = dynamic_cast<fl::Tree2*>(&object);
        for (int i = 0; tree && tree->items() && i < tree->items()->size(); ++i) {
            if (tree->itemAt(i).attribute("label").string() == label)
                found = {tree, i};
        }
        return false;
    });
    return found;
}

}  // namespace

Sample::Sample() : SampleServer(test::sampleFolder())
{
    // Set before listen(), so that no line of the running server is missed.
    log = [this](const QString& line) { (line.startsWith(u"error") ? errors : asked) << line; };
    EXPECT_TRUE(listen());
}

Point Author::onRow(const QString& label)
{
    const auto [tree, place] = findRow(harness, label);
    if (!tree)
        throw std::runtime_error("no tree has a row " + label.toStdString());
    // A row out of view has no useful place on the stage, so it is scrolled to and settled before
    // its point is taken.
    tree->scrollToRow(place);
    settle();
    return tree->rowAt(place)->localToStage({130, tree->rowHeight() / 2});
}

bool Author::hasRow(const QString& label)
{
    return findRow(harness, label).first;
}

void Author::unfold(const QStringList& labels)
{
    // Each label is looked up only after the row before it was opened, so a parent has to come
    // before its children.
    for (const QString& label : labels) {
        click(onRow(label));
        key(platform::key::right);
    }
}

Point Author::inCell(int col, int row) const
{
    const fl::AbstractGridPane& sheet = *fl::AbstractGridPane::of(analyzer().getCurrentContext().get());
    return sheet.getGrid()->componentsPane().localToStage(
        {sheet.getCellX(col) + sheet.getColWidth(col) / 2,
         sheet.getCellY(row) + sheet.getRowHeight(row) / 2});
}

Point Author::within(const QString& object, double x, double y) const
{
    const fl::VSObject& place = view(object);
    // In an object 200 wide, an x of -5 gives 195, while 0 is the near edge.
    return place.localToStage({x < 0 ? place.width() + x : x, y < 0 ? place.height() + y : y});
}

void Author::choose(const QString& control, const QString& item)
{
    click(control);
    click(item);
}

void Author::chooseAt(Point at, const QString& item)
{
    rightClick(at);
    click(item);
}

void Author::press(const platform::DisplayObject& where, const Text& name)
{
    const Point at = where.localToStage({where.width() / 2, where.height() / 2});
    // The button is there only under the pointer, so hovering comes before the search. The search
    // stays inside this place, as its neighbours may have buttons of the same name.
    harness.hover(at.x, at.y);
    const platform::DisplayObject* button = harness.findWhere([&](platform::DisplayObject& object) {
        const auto* title = dynamic_cast<fl::TitleButton*>(&object);
        return title && (title->id() == name || title->toolTip().view().startsWith(name.view())) &&
               object.isInside(&where);
    });
    if (!button)
        throw std::runtime_error("there is no button " + name.string().toStdString());
    click(button->localToStage({button->width() / 2, button->height() / 2}));
}

void Author::pressBeside(const QString& object, const QString& action)
{
    const Point top = view(object).localToStage({view(object).width() / 2, 10});
    harness.hover(top.x, top.y);
    rest();
    const auto* buttons = harness.find<fl::ObjectButtons>();
    // Without any buttons the loop runs over an empty list and ends at the throw below.
    for (const Ref<fl::AnalyzerAction>& each : buttons ? buttons->getActions() : fl::Actions()) {
        const platform::Component* button = each->getComponent();
        if (each->getLabel() == Text(action) && button)
            return click(button->localToStage({button->width() / 2, button->height() / 2}));
    }
    throw std::runtime_error("nothing beside it does " + action.toStdString());
}

void Author::write(const QString& text)
{
    // Selects the old text, which the first letter then replaces. An empty text therefore leaves
    // the old one standing.
    harness.key('A', {.ctrl = true});
    for (const QChar letter : text) {
        harness.type(letter);
        settle();
    }
}

void Author::answerAlert(const QString& button)
{
    step(500);
    click(button);
}

void Author::closeTab()
{
    key('W', {.ctrl = true});
}

}  // namespace host
