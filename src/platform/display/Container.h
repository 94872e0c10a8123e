#pragma once

#include "platform/display/Component.h"
#include "platform/display/Layout.h"

namespace platform {

// A component whose elements are placed by a layout. Elements are the children that others have added. What
// the container makes for itself (bars, shapes, skin parts) are children, but no elements.
class Container : public Component
{
    CLASS_NAME(Container, Component, "quorvane.Container")
public:
    Container();

    virtual int elementCount() const;
    virtual DisplayObject* elementAt(int index) const;
    virtual int elementIndex(const DisplayObject* element) const;
    virtual void addElement(const Ref<DisplayObject>& element, int index = -1);
    virtual void removeElement(DisplayObject* element);
    virtual void removeAllElements();
    virtual void setElementIndex(DisplayObject* element, int index);

    Layout* layout() const { return layout_.get(); }
    virtual void setLayout(Ref<Layout> layout);
    // To be called after a change to the layout's own values.
    virtual void layoutChanged() { requestMeasure(), requestLayout(); }

    // Takes over all elements of another container without their noticing: no event is sent, and the focus
    // stays.
    void takeElements(Container& from);

protected:
    void measure() override;
    void updateDisplayList(double width, double height) override;
    void childRemoved(DisplayObject& child) override;
    void childMoved(DisplayObject& child) override;
    bool layoutDependsOn(const DisplayObject& child) const override;

private:
    std::vector<DisplayObject*> elements_;
    Ref<Layout> layout_;
};

}  // namespace platform
