/*
 * Draws the marks of check boxes, radio buttons and switches. The mark is an empty component that
 * serves as the lead of the labelled layout: `measure` fixes its size, the base class places it,
 * and `drawMark` then paints on its surface. The subclasses differ in `drawMark`, and share the
 * disc and the colours, which come from the host's styles for the present state.
 */
#include "platform/control/button/MarkSkin.h"

#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Surface.h"

namespace platform {

void MarkSkin::createChildren()
{
    const Ref<Component> mark = make<Component>();
    mark->setTakesPointer(false);
    createParts(mark);
    during(look::disabledStates, [this](bool isIn) { setOpacity(isIn ? disabledOpacity(*host()) : 1); });
}

// The lead's size must be set before the base class measures, because that adds it to the label's.
// `markSize` is the height, and `markRatio` gives the width from it.
void MarkSkin::measure()
{
    const double height = nearest(host()->styleNumber(u"markSize", 20));
    lead().setExplicitSize(nearest(height * markRatio()), height);
    LabelledSkin::measure();
}

void MarkSkin::updateDisplayList(double width, double height)
{
    // The base class gives the mark its actual size, which the drawing below reads.
    LabelledSkin::updateDisplayList(width, height);
    Surface& surface = lead().surface();
    surface.clear();
    drawMark(surface, {lead().width(), lead().height()});
}

// `corner` is a diameter, as `roundRect` takes it. The outline is smaller than the fill by one
// line, and so are its corners: a box of 20 with a line of 1 is outlined at 19. The line is
// switched off at the end so that shapes filled afterwards get no border.
void MarkSkin::drawDisc(Surface& surface, Rect box, double corner, double fill, double border) const
{
    const double line = lineWidth(*host());
    surface.fill(rgb24(fill));
    surface.roundRect(box.x, box.y, box.width, box.height, corner, corner);
    surface.endFill();
    surface.lineStyle({.width = line, .colour = rgb24(border), .snapped = true});
    surface.roundRect(box.x, box.y, box.width - line, box.height - line, corner - line, corner - line);
    surface.noLine();
}

double MarkSkin::fillColour() const
{
    return colourOf(*this, {u"fillColor", u"overColor", u"downColor", u"selectedFillColor"});
}

// When selected, the border takes the colour of the fill and the two merge.
double MarkSkin::borderColour() const
{
    return colourOf(*this, {u"borderColor", u"borderColor", u"borderColor", u"selectedFillColor"});
}

std::uint32_t MarkSkin::markColour() const
{
    return rgb24(host()->styleNumber(u"markColor", 0xFFFFFF));
}

void CheckBoxSkin::drawMark(Surface& surface, Size size)
{
    // The box is square and goes by the height alone.
    const double side = size.height;
    drawDisc(surface, {0, 0, side, side}, 2 * host()->styleNumber(u"cornerRadius", 0), fillColour(),
             borderColour());
    if (!isSelected())
        return;
    // The tick scales with the box: at a side of 20 it is 2 wide and runs from (5, 10.6) through
    // (8.6, 14) to (15.2, 6.4).
    surface.lineStyle({.width = side / 10, .colour = markColour()});
    surface.moveTo(side * 0.25, side * 0.53);
    surface.lineTo(side * 0.43, side * 0.7);
    surface.lineTo(side * 0.76, side * 0.32);
}

void RadioButtonSkin::drawMark(Surface& surface, Size size)
{
    const double side = size.height;
    drawDisc(surface, {0, 0, side, side}, side, fillColour(), borderColour());
    if (!isSelected())
        return;
    // Rounding the radius and then doubling it gives an even diameter: a side of 20 has a dot of
    // 8, starting at 6.
    const double dot = 2 * nearest(side / 5);
    surface.fill(markColour());
    surface.ellipse((side - dot) / 2, (side - dot) / 2, dot, dot);
    surface.endFill();
}

// The knob keeps a margin of two lines all round and changes ends with the selection. At 40 by 20
// with a line of 1 the margin is 2 and the knob 16, so it sits at 2 when off and at 40 - 2 - 16 =
// 22 when on.
void ToggleSwitchSkin::drawMark(Surface& surface, Size size)
{
    const double edge = 2 * lineWidth(*host());
    const double knob = size.height - 2 * edge;
    // A corner as large as the height rounds the ends fully, and the fill colour serves as the
    // border too.
    drawDisc(surface, {0, 0, size.width, size.height}, size.height, fillColour(), fillColour());
    surface.fill(markColour());
    surface.ellipse(isSelected() ? size.width - edge - knob : edge, edge, knob, knob);
    surface.endFill();
}

}  // namespace platform
