#pragma once

#include "platform/display/Component.h"

namespace platform {

class Container;

// Measures and places the elements of a container.
class Layout : public Object
{
    CLASS_NAME(Layout, Object, "quorvane.Layout")
public:
    virtual Size measure(Container& container) = 0;
    virtual void arrange(Container& container, double width, double height) = 0;
};

enum class Align { start, middle, end, stretch, baseline };

// Each element at its own place, by its constraints and percents.
class BasicLayout : public Layout
{
    CLASS_NAME(BasicLayout, Layout, "quorvane.BasicLayout")
public:
    Size measure(Container& container) override;
    void arrange(Container& container, double width, double height) override;
};

// One after the other; percent sizes share the rest.
class LinearLayout : public Layout
{
    CLASS_NAME(LinearLayout, Layout, "quorvane.LinearLayout")
public:
    enum class Direction { horizontal, vertical };
    explicit LinearLayout(Direction direction) : direction(direction) {}

    Size measure(Container& container) override;
    void arrange(Container& container, double width, double height) override;

    const Direction direction;
    double gap = 6;
    Edges padding;
    Align horizontalAlign = Align::start;
    Align verticalAlign = Align::start;
};

// A component whose elements a layout places. Elements are children that others gave it; what it makes for
// itself (bars, shapes, skin parts) are children that are no elements.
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
    void setLayout(Ref<Layout> layout);
    // After a change of the layout's own values.
    void layoutChanged() { requestMeasure(), requestLayout(); }

    // Where the scrolled content begins, in this object's coordinates.
    virtual Point contentOffset() const { return {}; }

protected:
    void measure() override;
    void updateDisplayList(double width, double height) override;
    void childRemoved(DisplayObject& child) override;
    void childMoved(DisplayObject& child) override;
    bool reckonsWith(const DisplayObject& child) const override;

private:
    std::vector<DisplayObject*> elements_;
    Ref<Layout> layout_;
};

}  // namespace platform
