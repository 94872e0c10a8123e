/*
 * Draws the callout's paper with its arrow and holds the content inside it. The paper keeps a
 * margin of the arrow's length on all four sides, so the measured size doesn't depend on the
 * arrow's direction. Direction and place are read from the host `Callout` at drawing time.
 */
#include "platform/control/window/CalloutSkin.h"

#include "platform/control/Look.h"
#include "platform/control/window/Callout.h"
#include "platform/data/Numbers.h"
#include "platform/display/Surface.h"

#include <cmath>

namespace platform {

void CalloutSkin::createChildren()
{
    // The paper is added before the content, so that it lies beneath it.
    paper_ = make<Shape>();
    addChild(paper_);
    content_ = make<Container>();
    content_->setClips(true);
    addChild(content_);
    setPart(u"contentGroup", content_);
}

Size CalloutSkin::arrowSize() const
{
    const double length = host()->styleNumber(u"arrowLength", 0);
    // The arrow is twice as wide at its foot as it is long: a length of 10 gives 20 by 10.
    return {2 * length, length};
}

void CalloutSkin::measure()
{
    const Size arrow = arrowSize();
    const double around = 2 * (arrow.height + host()->styleNumber(u"padding", 0));
    // There must be room for the arrow between the corners.
    const double least = 2 * (arrow.height + host()->styleNumber(u"cornerRadius", 0)) + arrow.width;
    setMeasured(std::max(content_->preferredWidth() + around, least), content_->preferredHeight() + around);
}

void CalloutSkin::updateDisplayList(double width, double height)
{
    const Component& host = *this->host();
    const double inset = arrowSize().height + host.styleNumber(u"padding", 0);
    content_->move(inset, inset);
    content_->setActualSize(std::max(0.0, width - 2 * inset), std::max(0.0, height - 2 * inset));

    Surface& paper = paper_->surface();
    paper.clear();
    const Value border = host.style(u"borderColor");
    const double weight = border ? host.styleNumber(u"borderWeight", 1) : 0;
    // The border is a whole shape in its own colour. A second shape, smaller by the weight, then
    // covers all but its rim. Without a border a shadow sets the paper off.
    if (border)
        drawPaper(width, height, 0, rgb24(border.number()));
    drawPaper(width, height, weight, rgb24(host.styleNumber(u"backgroundColor", 0xFFFFFF)));
    paper_->setFilters(border ? std::vector<Filter>() : std::vector<Filter>{paperShadow()});
}

void CalloutSkin::drawPaper(double width, double height, double inset, std::uint32_t colour)
{
    using Arrow = Callout::Arrow;
    const Size size = arrowSize();
    const double edge = size.height + inset;
    // The radius shrinks with the inset, so the rim keeps its width around the corners.
    const double corner = std::max(0.0, host()->styleNumber(u"cornerRadius", 0) - inset);
    Surface& paper = paper_->surface();
    paper.fill(colour);
    paper.roundRect(edge, edge, width - 2 * edge, height - 2 * edge, 2 * corner, 2 * corner);

    const auto* callout = dynamic_cast<const Callout*>(host());
    // A length of 0 must stop here, because it is a divisor below.
    if (!callout || callout->arrow() == Arrow::none || size.height <= 0)
        return;
    const bool isAcross = callout->arrow() == Arrow::up || callout->arrow() == Arrow::down;
    const double length = isAcross ? width : height;
    const double half = size.width / 2;
    const double least = callout->arrowMargin();
    // The arrow stays clear of the corners even when the owner's middle lies further out. If the
    // edge is too short for both margins, the first one holds.
    const double at = std::max(least, std::min(callout->arrowPlace(), length - least));
    // The arrow's sides move inwards as far as the paper's, so its tip moves further. The foot lies one pixel
    // inside the paper.
    const double tip = inset * std::hypot(half, size.height) / half;
    const double foot = edge + 1;
    const double reach = half * (foot - tip) / size.height;
    const auto arrow = [&](double tipX, double tipY, double footX, double footY) {
        const double acrossX = isAcross ? reach : 0, acrossY = isAcross ? 0 : reach;
        // The arrow gets a fill of its own, since two overlapping outlines of one fill would leave a hole.
        paper.fill(colour);
        paper.moveTo(tipX, tipY);
        paper.lineTo(footX + acrossX, footY + acrossY);
        paper.lineTo(footX - acrossX, footY - acrossY);
        paper.lineTo(tipX, tipY);
    };
    // For down and right the same distances are measured from the far edge.
    switch (callout->arrow()) {
        case Arrow::up:
            return arrow(at, tip, at, foot);
        case Arrow::down:
            return arrow(at, height - tip, at, height - foot);
        case Arrow::left:
            return arrow(tip, at, foot, at);
        default:
            return arrow(width - tip, at, width - foot, at);
    }
}

}  // namespace platform
