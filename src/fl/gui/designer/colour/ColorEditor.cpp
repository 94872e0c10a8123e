/*
 * Draws a colour swatch and ties it to the palette that drops down from it. The colour itself is
 * kept in the pane: a choice there sends a change, which chosen() answers by closing, repainting
 * and sending a change of its own. Setting the colour from code sends nothing.
 */
#include "fl/gui/designer/colour/ColorEditor.h"

#include "fl/widget/tools/DisplayTools.h"
#include "platform/control/Icon.h"
#include "platform/display/Surface.h"

namespace fl {

ColorEditor::ColorEditor(bool mouseConsumed, bool keysConsumed, bool transparent)
    : DropDownControl(platform::key::f1 + 3, mouseConsumed, keysConsumed, transparent),
      pane_(make<ColorFieldPane>()),
      mark_(make<platform::Icon>())
{}

void ColorEditor::constructed()
{
    DropDownControl::constructed();
    pane_->listen(platform::on::change, Handler(this, &ColorEditor::chosen));
    addChild(mark_);
}

void ColorEditor::setColor(double colour)
{
    if (!std::isnan(colour))
        colour = platform::rgb24(colour);

    // A plain == would take NaN for a new colour each time, as NaN equals nothing.
    if (platform::sameNumber(colour, color()))
        return;

    pane_->setColor(colour);
    requestLayout();
}

void ColorEditor::setEditable(bool editable)
{
    editable_ = editable;
    mark_->setVisible(editable);
}

void ColorEditor::setFocusIndex(double index)
{
    DropDownControl::setFocusIndex(index);
    // The pane counts on from here: with index 10 it gets 11, its entry 12 and its grid 13.
    pane_->setFocusIndex(index + 1);
}

void ColorEditor::opened()
{
    // The entry is filled with the current colour before the focus goes there or to the grid.
    pane_->populate();
    pane_->setFocus();
}

void ColorEditor::pressedOutside()
{
    // A press in the colour picker is outside the pane too, and must not close it.
    if (isDialogOpen())
        return;

    close();
    // A colour typed but not confirmed still counts. It comes back through chosen(), so close() is
    // then called a second time.
    pane_->applyColor();
}

void ColorEditor::chosen()
{
    close();
    requestLayout();
    send(platform::on::change);
}

void ColorEditor::paint()
{
    const platform::Rect box = colourBox();
    surface().clear();
    surface().lineStyle({.colour = 0x999999, .snapped = true});
    surface().fill(std::isnan(color()) ? 0xFFFFFF : platform::rgb24(color()));
    surface().rect(box.x, box.y, box.width, box.height);
    surface().endFill();

    // Over the white fill, the cross stays one unit inside the border: from 1 to 14 in a box of
    // 15.
    if (std::isnan(color()))
        ColorFieldPane::paintTransparent(surface(), box.x + 1, box.y + 1, box.right() - 1, box.bottom() - 1);

    placeMark(*mark_);
    GUITool::setDimmed(*this, !isEnabled());
}

void ColorEditor::placeMark(platform::Icon& mark)
{
    const double size = styleNumber(u"arrowSize");
    mark.setSource(style(u"arrowIcon"));
    mark.setActualSize(size, size);
    mark.move(width() - size, height() - size);
}

ColorBarEditor::ColorBarEditor(const Text& historyID, Name iconStyle, double barHeight)
    : iconStyle_(iconStyle), barHeight_(barHeight)
{
    setHistoryID(historyID);
}

void ColorBarEditor::placeMark(platform::Icon& mark)
{
    // The picture is a square that fills the height above the bar: 11 for a height of 16 and a bar
    // of 5.
    const double size = height() - barHeight_;
    mark.setSource(style(iconStyle_));
    mark.setOpacity(isEnabled() ? 1 : styleNumber(u"disabledApla", 1));
    mark.setActualSize(size, size);
    mark.move((width() - size) / 2, 0);
}

}  // namespace fl
