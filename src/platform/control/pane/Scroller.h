#pragma once

#include "platform/control/DragContest.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/display/Component.h"

namespace platform {

// A window onto one larger component, which the finger moves.
//
// Positions are pixels of the content, before its own scale. They may lie outside 0 and the maximum while the
// user pulls past an end. Each change is a property notice: `horizontalScrollPosition`,
// `verticalScrollPosition`, and `contentSize`, a list of width and height, when the content has another size.
class Scroller : public Component, public Draggable
{
    CLASS_NAME(Scroller, Component, "quorvane.Scroller")
public:
    // `off` doesn't scroll, and also stops a drag or throw that is under way. `automatic` moves content that
    // doesn't fit; `on` also lets the user pull content that does.
    enum class Axis { off, automatic, on };

    Scroller();

    Component* content() const { return content_.get(); }
    void setContent(const Ref<Component>& content);

    Axis horizontalAxis() const { return horizontal_.axis; }
    void setHorizontalAxis(Axis axis) { setAxis(horizontal_, axis); }
    void setVerticalAxis(Axis axis) { setAxis(vertical_, axis); }
    void setAxes(Axis horizontal, Axis vertical);

    Point position() const { return {horizontal_.position, vertical_.position}; }
    // Keeps the position between 0 and the maximum, and ends a throw.
    void setPosition(Point position);
    Point maximum() const { return {maximum(horizontal_), maximum(vertical_)}; }
    Size viewport() const { return {width(), height()}; }
    Size contentSize() const;
    // Moves no further than is needed to show the whole rectangle, which is in the content's coordinates.
    void scrollTo(const Rect& rect);
    void bringIntoSight(const Rect& part) override;

    // For boxes and windows: content smaller than the view is stretched to fill it, and content that is
    // larger is cut off only while a bar shows.
    void setIsPane(bool isPane);
    // The finger scrolls even when the bars are hidden.
    void setShowsBars(bool shows);
    bool showsHorizontalBar() const { return horizontal_.bar && horizontal_.bar->isVisible(); }
    bool showsVerticalBar() const { return vertical_.bar && vertical_.bar->isVisible(); }
    ScrollBar* horizontalBar() const { return horizontal_.bar.get(); }
    ScrollBar* verticalBar() const { return vertical_.bar.get(); }

    bool isDragged() const { return isDragged_; }
    bool isCoasting() const { return isCoasting_; }
    void stopMoving();

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    bool layoutDependsOn(const DisplayObject& child) const override;

private:
    struct Track
    {
        Name notice;
        Axis axis = Axis::automatic;
        double position = 0;
        Ref<ScrollBar> bar;
        // The content's own size along this axis, unscaled.
        double content = 0;
        // Where the finger was when the position was `dragStart`, in this component's coordinates.
        double fingerStart = 0;
        double dragStart = 0;
        double speed = 0;  // content pixels per ms
        double springStart = 0;
        double springTime = kNaN;
    };

    void setAxis(Track& track, Axis axis);
    double scale(const Track& track) const;
    double size(const Track& track) const { return &track == &horizontal_ ? width() : height(); }
    double maximum(const Track& track) const;
    void setTrack(Track& track, double position);
    void place();

    bool hasRoom(bool horizontal, double way) const override;
    bool canPull(bool horizontal) const override;
    void startDrag(Point origin) override;
    void follow(Point finger) override;
    void rebase(Point finger) override;
    void endDrag(Point speed) override;

    void pressHeard(PointerEvent& event);
    void wheelTurned(PointerEvent& event);
    void barMoved();
    void frame();
    bool moveOn(Track& track, double passed);

    Ref<Component> content_;
    Track horizontal_;
    Track vertical_;
    bool showsBars_ = true;
    bool isPane_ = false;
    bool isDragged_ = false;
    bool isCoasting_ = false;
    double lastFrame_ = 0;
};

// Moves the scrollers around a component no further than is needed to show this part of it.
void scrollIntoSight(const Component& component, const Rect& part);

}  // namespace platform
