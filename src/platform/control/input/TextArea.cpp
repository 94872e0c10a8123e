/*
 * Couples a multiline field with a vertical scroll bar. Field changes and layouts set the bar
 * through `showPlace`, while the bar and the wheel set the field's scroll line.
 */
#include "platform/control/input/TextArea.h"

#include "platform/display/Stage.h"

namespace platform {

TextArea::TextArea() : TextControl(true)
{
    listen(on::wheel, Handler(this, &TextArea::wheelTurned));
    bar_->listen(on::change, Handler(this, &TextArea::barMoved));
}

void TextArea::createChildren()
{
    TextControl::createChildren();
    bar_->setVisible(false);
    addChild(bar_);
}

void TextArea::updateDisplayList(double width, double height)
{
    TextControl::updateDisplayList(width, height);
    // Keeps the bar off the border.
    const double edge = 2 * densityScale();
    bar_->move(width - ScrollBar::kThickness - edge, edge);
    bar_->setActualSize(ScrollBar::kThickness, height - 2 * edge);
    showPlace();
}

bool TextArea::layoutDependsOn(const DisplayObject& child) const
{
    // `showPlace` changes the bar during layout, which must not call for another layout.
    return &child != bar_.get() && TextControl::layoutDependsOn(child);
}

void TextArea::fieldChanged(PropertyEvent& event)
{
    TextControl::fieldChanged(event);
    showPlace();
}

void TextArea::showPlace()
{
    const int hidden = field().maxScrollLine();
    bar_->setVisible(hidden > 0);
    if (hidden == 0)
        return;
    bar_->setMaximum(hidden);
    // With 30 lines and a last scroll line of 20, a page is 10 lines.
    bar_->setPageSize(int(field().lines().size()) - hidden);
    bar_->setValue(field().scrollLine());
}

void TextArea::barMoved(Event& event)
{
    // Stopped here, or the bar's `change` would pass for one of the text.
    event.stop();
    // Rounds to the nearest line: 3.6 becomes 4.
    field().setScrollLine(int(bar_->value() + 0.5));
}

void TextArea::wheelTurned(PointerEvent& event)
{
    const int line = field().scrollLine();
    // At its end, a text area leaves the wheel to what lies around it.
    if (event.delta > 0 ? line == 0 : line == field().maxScrollLine())
        return;
    event.stop();
    field().setScrollLine(line - event.lines);
}

}  // namespace platform
