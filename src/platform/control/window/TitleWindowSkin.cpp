/*
 * Builds the parts of a title window, measures them with the host's styles and lays them out:
 * paper behind, the bar with title and buttons on top, the scrolling content below. `setPart`
 * names the parts for the host. Measuring and layout share `rightOfTitle`, so the title gets the
 * room that was reckoned for it.
 */
#include "platform/control/window/TitleWindowSkin.h"

#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/control/button/Button.h"
#include "platform/control/pane/Scroller.h"
#include "platform/data/Numbers.h"
#include "platform/display/Surface.h"

namespace platform {

void TitleWindowSkin::createChildren()
{
    paper_ = make<Shape>();
    paper_->setFilters({paperShadow()});
    addChild(paper_);

    moveArea_ = make<Component>();
    // It draws nothing but a line at its lower edge, yet has to be grabbed on its whole area.
    moveArea_->setHitWhole(true);
    addChild(moveArea_);
    setPart(u"moveArea", moveArea_);

    top_ = make<Container>();
    addChild(top_);
    setPart(u"topGroup", top_);

    title_ = make<Label>();
    title_->setStyleName(u"windowTitle");
    title_->setCentred(true);
    // The title lies above the move area. If it took the pointer, a press on the text wouldn't
    // start a move.
    title_->setTakesPointer(false);
    top_->addElement(title_);
    setPart(u"titleDisplay", title_);

    close_ = make<Button>();
    close_->setStyleName(u"plain");
    close_->setStyle(u"icon", host()->style(u"closeIcon"));
    top_->addElement(close_);
    setPart(u"closeButton", close_);

    const Ref<Container> content = make<Container>();
    scroller_ = make<Scroller>();
    scroller_->setIsPane(true);
    scroller_->setContent(content);
    addChild(scroller_);
    setPart(u"contentGroup", content);
}

// The width of what stands to the right of the title: square buttons, or nothing.
double TitleWindowSkin::rightOfTitle() const
{
    int count = 0;
    // Each visible element except the title counts as one square: two buttons and a header of 40
    // give 80. A hidden close button takes no room.
    for (int i = 0; i < top_->elementCount(); ++i)
        count += top_->elementAt(i) != title_.get() && top_->elementAt(i)->isVisible();
    return count > 0 ? count * host()->styleNumber(u"headerHeight", 0) : paddingOf(*host()).right;
}

void TitleWindowSkin::measure()
{
    const Edges padding = paddingOf(*host());
    const double header = host()->styleNumber(u"headerHeight", 0);
    // The wider of bar and content decides. With paddings of 10, a title of 120 and one button of
    // 40 the bar needs 170; content of 200 needs 220, so the width is 220.
    const double head = padding.left + title_->preferredWidth() + rightOfTitle();
    setMeasured(std::ceil(std::max(head, padding.left + scroller_->preferredWidth() + padding.right)),
                std::ceil(header + padding.top + scroller_->preferredHeight() + padding.bottom));
}

void TitleWindowSkin::updateDisplayList(double width, double height)
{
    const Component& host = *this->host();
    const Edges padding = paddingOf(host);
    const double header = host.styleNumber(u"headerHeight", 0);
    moveArea_->setActualSize(width, header);
    top_->setActualSize(width, header);
    title_->setConstraints({.left = padding.left, .top = 0, .right = rightOfTitle(), .bottom = 0});
    close_->setExplicitSize(header, header);
    close_->setConstraints({.top = 0, .right = 0});
    scroller_->move(padding.left, header + padding.top);
    // A window smaller than its header and paddings gives the scroller a size of 0, not a negative
    // one.
    scroller_->setActualSize(std::max(0.0, width - padding.left - padding.right),
                             std::max(0.0, height - header - padding.top - padding.bottom));

    const double corner = 2 * host.styleNumber(u"cornerRadius", 0);
    Surface& paper = paper_->surface();
    paper.clear();
    paper.fill(rgb24(host.styleNumber(u"backgroundColor", 0xFFFFFF)));
    paper.roundRect(0, 0, width, height, corner, corner);
    paper.endFill();
    const double line = lineWidth(host);
    moveArea_->surface().clear();
    moveArea_->surface().fill(rgb24(host.styleNumber(u"lineColor")));
    // The line lies inside the bar: with a header of 40 and a line of 1 it fills 39 to 40.
    moveArea_->surface().rect(0, header - line, width, line);
    moveArea_->surface().endFill();
}

}  // namespace platform
