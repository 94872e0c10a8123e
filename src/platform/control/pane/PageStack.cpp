/*
 * Keeps a list of pages with labels and shows the selected one. The list is apart from the
 * children: a page becomes a child through attach(), either when it is added or when it is first
 * selected. Changes to the list call pagesChanged() and then end in select(), which sets the
 * visibility of all pages and sends a PageEvent if the index is another. A page that is removed as
 * a child leaves the list too, by way of childRemoved().
 */
#include "platform/control/pane/PageStack.h"

#include <algorithm>

namespace platform {

void PageStack::setCreatesAllPages(bool all)
{
    // Turning this off doesn't detach pages that are children already.
    createsAll_ = all;
    for (int i = 0; all && i < elementCount(); ++i)
        attach(i);
}

void PageStack::addPage(const Ref<Component>& page, const Text& label, int index)
{
    // A page that is in the stack already is moved instead, and then gets the new label.
    addElement(page, index);
    setPageLabel(elementIndex(page.get()), label);
}

void PageStack::replacePage(int index, const Ref<Component>& page)
{
    // The new page must be in the list before the old one is removed. Otherwise childRemoved()
    // would find the old page there and erase the whole entry with its label.
    const Ref<DisplayObject> old = std::exchange(pages_.at(std::size_t(index)).content, page);
    if (old->parent() == this)
        removeChild(old.get());
    attach(index);
    // The index stays the same, so this sets the visibility without sending an event.
    select(selected_);
}

Text PageStack::pageLabel(int index) const
{
    return index >= 0 && index < elementCount() ? pages_[std::size_t(index)].label : Text();
}

void PageStack::setPageLabel(int index, const Text& label)
{
    if (index < 0 || index >= elementCount() || pageLabel(index) == label)
        return;
    pages_[std::size_t(index)].label = label;
    pagesChanged();
}

void PageStack::setSelectedIndex(int index)
{
    if (index >= 0 && index < elementCount())
        select(index);
}

void PageStack::select(int index)
{
    const int before = std::exchange(selected_, index);
    if (index >= 0)
        attach(index);
    // Runs for an unchanged index as well, since the page at that index may be another one now.
    for (int i = 0; i < elementCount(); ++i)
        pages_[std::size_t(i)].content->setVisible(i == index);
    requestLayout();
    // Comes last, so that listeners find the new page attached and visible.
    if (before != index)
        send(make<PageEvent>(before, index));
}

void PageStack::attach(int index)
{
    const Ref<DisplayObject> page = pages_[std::size_t(index)].content;
    if (page->parent() != this)
        addChild(page);
}

DisplayObject* PageStack::elementAt(int index) const
{
    if (index < 0 || index >= elementCount())
        detail::throwMissing("no page at this index");
    return pages_[std::size_t(index)].content.get();
}

int PageStack::elementIndex(const DisplayObject* element) const
{
    const auto found = std::find_if(pages_.begin(), pages_.end(),
                                    [&](const Page& page) { return page.content.get() == element; });
    return found == pages_.end() ? -1 : int(found - pages_.begin());
}

void PageStack::addElement(const Ref<DisplayObject>& element, int index)
{
    if (!element || index > elementCount())
        detail::throwMissing("no page, or no place for it");
    // Adding a page a second time moves it; without an index it goes to the end.
    if (elementIndex(element.get()) >= 0)
        return setElementIndex(element.get(), index < 0 ? elementCount() - 1 : index);
    const int place = index < 0 ? elementCount() : index;
    pages_.insert(pages_.begin() + place, {element, {}});
    element->setVisible(false);
    if (createsAll_)
        attach(place);
    // Subclasses bring their own lists up to date here, before select() can send an event about
    // the new indexes.
    pagesChanged();
    // The first page gets selected. Later the same page stays in sight: with page 1 selected, an
    // insertion at 0 makes it page 2, and the event tells 1 and 2.
    select(selected_ < 0 ? 0 : place <= selected_ ? selected_ + 1 : selected_);
}

void PageStack::removeElement(DisplayObject* element)
{
    // Keeps the page alive while its entry is erased, which may hold the last other reference.
    const Ref<DisplayObject> page(element);
    if (elementIndex(element) < 0)
        return;
    // Removing a child leads to forget() through childRemoved(). A page that was never attached
    // has to be forgotten directly.
    if (element->parent() == this)
        removeChild(element);
    else
        forget(*element);
}

void PageStack::removeAllElements()
{
    while (!pages_.empty())
        removeElement(pages_.back().content.get());
}

void PageStack::setElementIndex(DisplayObject* element, int index)
{
    const int from = elementIndex(element);
    if (from < 0 || index < 0 || index >= elementCount())
        detail::throwMissing("no such page or index");
    // Remembered as a page, because the move can shift its index. There is a selected page here,
    // as the check above found at least one page.
    const Ref<DisplayObject> shown = pages_[std::size_t(selected_)].content;
    const Page page = pages_[std::size_t(from)];
    pages_.erase(pages_.begin() + from);
    pages_.insert(pages_.begin() + index, page);
    pagesChanged();
    select(elementIndex(shown.get()));
}

void PageStack::childRemoved(DisplayObject& child)
{
    Container::childRemoved(child);
    forget(child);
}

void PageStack::forget(const DisplayObject& page)
{
    const int index = elementIndex(&page);
    if (index < 0)
        return;
    // The stack may have hidden the page, and it would stay hidden wherever it is put next.
    pages_[std::size_t(index)].content->setVisible(true);
    pages_.erase(pages_.begin() + index);
    pagesChanged();
    // The count is already the new one. With page 2 of three selected, removing page 0 or page 2
    // selects 1. With page 1 selected, removing it keeps the index, so its successor shows and no
    // event is sent. Removing the last remaining page gives -1.
    const bool movesUp = index < selected_ || selected_ == elementCount();
    select(movesUp ? selected_ - 1 : selected_);
}

void PageStack::measure()
{
    Size size;
    for (const Page& page : pages_) {
        const Component* content = componentOf(page.content.get());
        // Pages that aren't attached yet don't count, so the stack can grow when one shows for the
        // first time.
        if (!content || content->parent() != this)
            continue;
        size.width = std::max(size.width, content->preferredWidth());
        size.height = std::max(size.height, content->preferredHeight());
    }
    setMeasured(size.width, size.height);
}

void PageStack::updateDisplayList(double width, double height)
{
    // elementAt() throws for -1.
    if (selected_ < 0)
        return;
    elementAt(selected_)->move(0, 0);
    elementAt(selected_)->setActualSize(width, height);
}

}  // namespace platform
