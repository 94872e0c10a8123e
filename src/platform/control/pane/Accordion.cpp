/*
 * Keeps one header per page and lays out headers and pages below each other, with the selected
 * page taking the room that is left. A click on a header selects its page in the base class, whose
 * `change` event leads to opened(). From there a frame listener asks for a layout on each frame,
 * and updateDisplayList() works out from the clock how far the opening has come. When the time is
 * over, endOpening() hides the old page and removes the listener.
 */
#include "platform/control/pane/Accordion.h"

#include "platform/base/Clock.h"
#include "platform/data/Numbers.h"
#include "platform/display/Stage.h"

namespace platform {

Accordion::Accordion()
{
    setClips(true);
    listen(on::change, Handler(this, &Accordion::opened));
}

AccordionHeader* Accordion::headerAt(int index) const
{
    return index >= 0 && index < int(headers_.size()) ? headers_[std::size_t(index)].get() : nullptr;
}

Ref<AccordionHeader> Accordion::makeHeader()
{
    return make<AccordionHeader>();
}

void Accordion::pagesChanged()
{
    // Headers belong to places, not to pages: when the first of three pages goes, the last header
    // is removed and the other two get new labels.
    const std::size_t count = std::size_t(elementCount());
    while (headers_.size() > count) {
        removeChild(headers_.back().get());
        headers_.pop_back();
    }
    while (headers_.size() < count) {
        const Ref<AccordionHeader> header = makeHeader();
        header->listen(on::click, Handler(this, u"header", [this](Event& event) {
                           // The index is looked up at the click.
                           const auto clicked =
                               std::find_if(headers_.begin(), headers_.end(),
                                            [&](auto& header) { return event.current == header; });
                           setSelectedIndex(int(clicked - headers_.begin()));
                       }));
        headers_.push_back(header);
        addChild(header);
    }
    for (int i = 0; i < elementCount(); ++i)
        headerAt(i)->setLabel(pageLabel(i));
    requestMeasure();
    requestLayout();
}

void Accordion::measure()
{
    // The base class gives the size of the largest page. The headers come on top of its height,
    // since one page is open at a time.
    PageStack::measure();
    double width = measuredWidth(), height = measuredHeight();
    for (const Ref<AccordionHeader>& header : headers_) {
        width = std::max(width, header->preferredWidth());
        height += header->preferredHeight();
    }
    setMeasured(width, height);
}

void Accordion::opened(Event& change)
{
    // A text field on one of the pages sends `change` as well.
    if (change.target != this)
        return;
    const auto& event = dynamic_cast<PageEvent&>(change);
    // The old index is -1 when the first page comes, and it can lie past the end after a page was
    // removed. Neither leaves a page to close.
    const bool isAnimated = isOnStage() && event.oldIndex >= 0 && event.oldIndex < elementCount();
    if (!isAnimated || styleNumber(u"openDuration", 0) <= 0)
        return endOpening();
    closing_ = elementAt(event.oldIndex);
    // The base class has just hidden every page but the new one, also one that was still closing.
    // The old page has to be visible again to shrink.
    closing_->setVisible(true);
    openedAt_ = Clock::now();
    stage()->listen(on::frame, Handler(this, &Accordion::frame));
}

void Accordion::frame()
{
    if (Clock::now() - openedAt_ >= styleNumber(u"openDuration", 0))
        endOpening();
    requestLayout();
}

void Accordion::endOpening()
{
    // Emptying `closing_` makes the next layout give the open page all the room.
    const Ref<DisplayObject> closed = std::exchange(closing_, {}).lock();
    // The page may have been selected again in the meantime, and then it must stay visible.
    if (closed && elementIndex(closed.get()) != selectedIndex())
        closed->setVisible(false);
    if (Stage* stage = Stage::current())
        stage->unlisten(on::frame, Handler(this, &Accordion::frame));
}

void Accordion::updateDisplayList(double width, double height)
{
    double room = height;
    for (const Ref<AccordionHeader>& header : headers_)
        room -= header->preferredHeight();
    room = std::max(0.0, room);
    // The part of the opening that is done, from 0 to 1. With a room of 300 and 50 of 200 ms gone
    // it is 0.25: the new page takes 75 pixels and the closing one 225.
    const double part =
        closing_ ? std::min(1.0, (Clock::now() - openedAt_) / styleNumber(u"openDuration", 1)) : 1;

    double y = 0;
    for (int i = 0; i < elementCount(); ++i) {
        AccordionHeader& header = *headerAt(i);
        header.setSelected(i == selectedIndex());
        header.move(0, y);
        header.setActualSize(width, header.preferredHeight());
        y += header.height();
        DisplayObject& page = *elementAt(i);
        if (!page.isVisible())
            continue;
        // The page keeps its size while it opens, so that nothing has to be laid out again. The next header
        // covers the rest.
        page.setActualSize(width, room);
        page.move(0, y);
        y += nearest(room * (i == selectedIndex() ? part : 1 - part));
    }
}

}  // namespace platform
