/*
 * Keeps a list of elements, the children that a layout arranges, beside the list of all children.
 * The children list owns the objects; `elements_` has bare pointers, which childRemoved drops when
 * a child is detached. Adding or moving an element changes both lists, so that elements also paint
 * in their order. Measuring and placing are left to the layout, which may be null.
 */
#include "platform/display/Container.h"

#include <algorithm>

namespace platform {

Container::Container()
{
    // The basic layout has no values, so all containers share one.
    static const Ref<Layout>& basic = *new Ref<Layout>(make<BasicLayout>());
    layout_ = basic;
}

int Container::elementCount() const
{
    return int(elements_.size());
}

DisplayObject* Container::elementAt(int index) const
{
    if (index < 0 || index >= int(elements_.size()))
        detail::throwMissing("no element at this index");
    return elements_[std::size_t(index)];
}

int Container::elementIndex(const DisplayObject* element) const
{
    const auto found = std::find(elements_.begin(), elements_.end(), element);
    return found == elements_.end() ? -1 : int(found - elements_.begin());
}

void Container::addElement(const Ref<DisplayObject>& given, int index)
{
    const Ref<DisplayObject> element = given;
    if (!element || isInside(element.get()))
        return addChild(element);  // which says what is wrong
    if (index > int(elements_.size()))
        detail::throwMissing("no place for an element at this index");
    if (elementIndex(element.get()) >= 0) {
        setElementIndex(element.get(), index < 0 ? int(elements_.size()) - 1 : index);
        return;
    }
    // The child goes among the elements, so that whatever lies in front of all elements stays there.
    const std::size_t place = index < 0 ? elements_.size() : std::size_t(index);
    // With children back, A, B, front and elements A, B, a new last element gets place 3, right
    // after B and still behind front. Without elements, -1 appends it.
    int childPlace = -1;
    if (place < elements_.size())
        childPlace = childIndex(elements_[place]);
    else if (place > 0)
        childPlace = childIndex(elements_[place - 1]) + 1;
    // Entered before addChild, because attach asks layoutDependsOn, which looks in this list.
    elements_.insert(elements_.begin() + std::ptrdiff_t(place), element.get());
    const bool isChild = element->parent() == this;
    addChild(element, childPlace);
    if (isChild)
        layoutChanged();
}

void Container::removeElement(DisplayObject* element)
{
    if (elementIndex(element) >= 0)
        removeChild(element);
}

void Container::removeAllElements()
{
    for (DisplayObject* element : std::vector(elements_))
        removeElement(element);
}

void Container::setElementIndex(DisplayObject* element, int index)
{
    const int from = elementIndex(element);
    if (from < 0 || index < 0 || index >= int(elements_.size()))
        detail::throwMissing("no such element or index");
    if (from == index)
        return;
    // Looked up while `elements_` is still unchanged. With children back, A, B, C, moving A to
    // element 2 takes C's child place 3; both lists then end in B, C, A.
    setChildIndex(element, childIndex(elements_[std::size_t(index)]));
    elements_.erase(elements_.begin() + from);
    elements_.insert(elements_.begin() + index, element);
    if (element->takesRoom())
        layoutChanged();
}

// Uses detach and attach alone, so the elements get no events for the move. `held` keeps each one
// alive while neither container owns it.
void Container::takeElements(Container& from)
{
    for (DisplayObject* element : std::vector(from.elements_)) {
        const Ref<DisplayObject> held(element);
        from.detach(*element);
        elements_.push_back(element);
        attach(held);
    }
}

void Container::setLayout(Ref<Layout> layout)
{
    if (layout_ == layout)
        return;
    layout_ = std::move(layout);
    layoutChanged();
}

void Container::measure()
{
    if (!layout_)
        return;
    const Size size = layout_->measure(*this);
    setMeasured(size.width, size.height);
}

void Container::updateDisplayList(double width, double height)
{
    if (layout_)
        layout_->arrange(*this, width, height);
}

void Container::childRemoved(DisplayObject& child)
{
    std::erase(elements_, &child);
}

void Container::childMoved(DisplayObject& child)
{
    if (child.takesRoom() && elementIndex(&child) >= 0)
        layoutChanged();
}

bool Container::layoutDependsOn(const DisplayObject& child) const
{
    // Goes beyond the base, which counts only components: a shape that is an element and takes
    // room matters too.
    return Component::layoutDependsOn(child) || (child.takesRoom() && elementIndex(&child) >= 0);
}

}  // namespace platform
