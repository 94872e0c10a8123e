/*
 * Draws a rounded sheet with an optional arrow and lays out the content on it. createChildren has
 * to run first, as the other two methods use its parts without a check. Both reckon with the same
 * margin of arrowLength plus padding on each side, so the content gets its preferred size when the
 * skin gets its measured one.
 */
#include "platform/control/CalloutSkin.h"

#include "platform/control/Callout.h"
#include "platform/control/Look.h"
#include "platform/display/Surface.h"

namespace platform {

void CalloutSkin::createChildren()
{
    paper_ = make<Shape>();
    paper_->setFilters({paperShadow()});
    addChild(paper_);
    content_ = make<Container>();
    content_->setClips(true);
    addChild(content_);
    setPart(u"contentGroup", content_);
}

void CalloutSkin::measure()
{
    const double padding = 2 * (host()->styleNumber(u"arrowLength", 0) + host()->styleNumber(u"padding", 0));
    setMeasured(content_->preferredWidth() + padding, content_->preferredHeight() + padding);
}

void CalloutSkin::updateDisplayList(double width, double height)
{
    const Component& host = *this->host();
    const double edge = host.styleNumber(u"arrowLength", 0);
    const double inset = edge + host.styleNumber(u"padding", 0);
    content_->move(inset, inset);
    content_->setActualSize(std::max(0.0, width - 2 * inset), std::max(0.0, height - 2 * inset));

    const double corner = host.styleNumber(u"cornerRadius", 0);
    Surface& paper = paper_->surface();
    paper.clear();
    paper.fill(std::uint32_t(host.styleNumber(u"backgroundColor", 0xFFFFFF)));
    paper.roundRect(edge, edge, width - 2 * edge, height - 2 * edge, 2 * corner, 2 * corner);

    // A host of another class gets the paper without an arrow.
    const auto* callout = dynamic_cast<const Callout*>(&host);
    if (!callout || callout->arrow() == Callout::Arrow::none)
        return;
    using Arrow = Callout::Arrow;
    const bool isAcross = callout->arrow() == Arrow::up || callout->arrow() == Arrow::down;
    const double length = isAcross ? width : height;
    // Keeps the arrow off the rounded corners: the room around the paper, the corner and half the
    // arrow's foot. With an edge of 10, a corner of 5 and a length of 200, a place of 3 becomes 25
    // and 190 becomes 175. On a side too short for both bounds the lower one wins.
    const double least = edge + corner + edge;
    const double at = std::max(least, std::min(callout->arrowPlace(), length - least));
    // From the tip, its foot one pixel inside the paper.
    const auto arrow = [&](double x, double y, double footX, double footY) {
        // The foot lies across the arrow's direction: with an edge of 10, an up arrow at 50 runs
        // from its tip at (50, 0) to (60, 11) and (40, 11).
        const double halfX = isAcross ? edge : 0;
        const double halfY = isAcross ? 0 : edge;
        paper.moveTo(x, y);
        paper.lineTo(footX + halfX, footY + halfY);
        paper.lineTo(footX - halfX, footY - halfY);
        paper.lineTo(x, y);
    };
    switch (callout->arrow()) {
        case Arrow::up:
            return arrow(at, 0, at, edge + 1);
        case Arrow::down:
            return arrow(at, height, at, height - edge - 1);
        case Arrow::left:
            return arrow(0, at, edge + 1, at);
        default:
            return arrow(width, at, width - edge - 1, at);
    }
}

}  // namespace platform
