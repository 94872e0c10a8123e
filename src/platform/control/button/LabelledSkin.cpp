/*
 * Lays out up to three parts in a row: lead, label and trail. `createParts` must run first, since
 * the layout uses the lead and the label without testing them; the trail may be null. `measure`
 * adds up the preferred sizes, and `updateDisplayList` shares out the real width, in which the
 * label alone gives way.
 */
#include "platform/control/button/LabelledSkin.h"

#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/SkinnedComponent.h"

namespace platform {

void LabelledSkin::createParts(const Ref<Component>& lead, const Ref<Component>& trail)
{
    lead_ = lead;
    label_ = make<Label>();
    label_->setTakesPointer(false);
    trail_ = trail;
    addElement(lead_);
    addElement(label_);
    if (trail_)
        addElement(trail_);
    setPart(u"labelDisplay", label_);
}

// A missing or hidden part counts as 0 by 0, which also removes the gap next to it.
Size LabelledSkin::sizeOf(const Component* part) const
{
    return part && part->takesRoom() ? part->preferredSize() : Size();
}

double LabelledSkin::gapBetween(Size one, Size other) const
{
    return one.width > 0 && other.width > 0 ? host()->styleNumber(u"gap", 0) : 0;
}

// With paddings of 10, a lead of 20, a gap of 8, a label of 50 and no trail, the width is 10 + 20
// + 8 + 50 + 10 = 98. The height follows the tallest part. Both are rounded up before the host's
// minimum applies.
void LabelledSkin::measure()
{
    const Component& host = *this->host();
    const Edges padding = paddingOf(host);
    const Size lead = sizeOf(lead_.get()), label = sizeOf(label_.get()), trail = sizeOf(trail_.get());
    const Size named{lead.width + gapBetween(lead, label) + label.width, 0};
    const double width = padding.left + named.width + gapBetween(named, trail) + trail.width + padding.right;
    const double height = padding.top + std::max({lead.height, label.height, trail.height}) + padding.bottom;
    setMeasured(std::max(std::ceil(width), host.styleNumber(u"minWidth", 0)),
                std::max(std::ceil(height), host.styleNumber(u"minHeight", 0)));
}

void LabelledSkin::updateDisplayList(double width, double height)
{
    const Component& host = *this->host();
    const Edges padding = paddingOf(host);
    const Size lead = sizeOf(lead_.get()), wish = sizeOf(label_.get()), trail = sizeOf(trail_.get());
    const double gap = gapBetween(lead, wish), end = gapBetween(wish, trail) + trail.width;
    const double room = std::max(0.0, width - padding.left - padding.right - end);
    // With the sizes from `measure` and a width of 80, `room` is 60 and the label is cut to 60 -
    // 20 - 8 = 32. The inner maximum keeps the upper limit from falling below 0, as `std::clamp`
    // requires.
    const Size label{std::clamp(wish.width, 0.0, std::max(0.0, room - lead.width - gap)), wish.height};

    // At a width of 120 the label keeps its 50 and 22 are spare; centred, the lead starts at 10 +
    // 11 = 21 and the label at 49.
    const double spare = std::max(0.0, room - lead.width - gap - label.width);
    const Text align = host.styleText(u"textAlign");
    const double left = padding.left + (align == u"center" ? spare / 2 : align == u"right" ? spare : 0);
    const Text upright = host.styleText(u"verticalAlign");
    // The share of the free height that goes above a part; other values of the style centre it.
    const double above = upright == u"top" ? 0 : upright == u"bottom" ? 1 : 0.5;
    const auto place = [&](Component& part, double x, Size size) {
        const double free = height - padding.top - padding.bottom - size.height;
        part.setActualSize(size.width, size.height);
        part.move(nearest(x), nearest(padding.top + free * above));
    };
    place(*lead_, left, lead);
    place(*label_, left + lead.width + gap, label);
    // The trail keeps to the right edge whatever `textAlign` says.
    if (trail_)
        place(*trail_, width - padding.right - trail.width, trail);
}

}  // namespace platform
