#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/display/SkinnedComponent.h"

namespace fl {

// Elements in a row or a column, with a border and a background if its styles say so. It scrolls what doesn't
// fit, and cuts it off only while a scroll bar shows.
//
// Gaps, paddings and alignment belong to the current layout, so setting another direction resets them. A
// layout ignores what it has no use for.
class Box2 : public MnemonicControl<platform::SkinnedComponent>
{
    CLASS_NAME(Box2, platform::SkinnedComponent, "quorvane.fl.widget.Box2")
public:
    explicit Box2(const Text& direction = u"vertical");

    // "horizontal" or "vertical". With any other text, each element is placed for itself.
    void setDirection(const Text& direction);
    void setGap(double gap);
    void setHorizontalGap(double gap);
    void setVerticalGap(double gap);
    void setHorizontalAlign(platform::Align align);
    void setVerticalAlign(platform::Align align);
    void setPaddingLeft(double padding) { setPadding(&platform::Edges::left, padding); }
    void setPaddingRight(double padding) { setPadding(&platform::Edges::right, padding); }
    void setPaddingTop(double padding) { setPadding(&platform::Edges::top, padding); }
    void setPaddingBottom(double padding) { setPadding(&platform::Edges::bottom, padding); }

    // "off", "auto" or "on".
    void setHorizontalScrollPolicy(const Text& policy);
    void setVerticalScrollPolicy(const Text& policy);
    double horizontalScrollPosition() const { return scrollPosition().x; }
    double verticalScrollPosition() const { return scrollPosition().y; }
    void setHorizontalScrollPosition(double position);
    void setVerticalScrollPosition(double position);
    double maxHorizontalScrollPosition() const;
    double maxVerticalScrollPosition() const;
    // Null before the box has its skin.
    platform::ScrollBar* horizontalScrollBar() const;
    platform::ScrollBar* verticalScrollBar() const;

    // The page of a page stack that the box lies on, or the box itself if it is a page; null outside of all
    // stacks.
    platform::Component* toNavigatorContent();

protected:
    Ref<platform::Skin> makeSkin() const override;
    void partAdded(Name name, platform::DisplayObject& part) override;
    void partRemoved(Name name, platform::DisplayObject& part) override;
    void updateDisplayList(double width, double height) override;

private:
    // The layout if it is a row or a column, else null.
    platform::LinearLayout* row() const;
    template <class T>
    void setRow(T platform::LinearLayout::*member, T value);
    void setPadding(double platform::Edges::*edge, double padding);
    platform::Point scrollPosition() const;
    void setScrollPosition(platform::Point position);
    void applyPolicies();
    void applyPosition();

    Weak<platform::Scroller> scroller_;
    Text horizontalPolicy_;
    Text verticalPolicy_;
    // The position that was set before there was anything to scroll.
    std::optional<platform::Point> waitingPosition_;
};

class VBox2 : public Box2
{
    CLASS_NAME(VBox2, Box2, "quorvane.fl.widget.VBox2")
};

class HBox2 : public Box2
{
    CLASS_NAME(HBox2, Box2, "quorvane.fl.widget.HBox2")
public:
    HBox2() : Box2(u"horizontal") {}
};

}  // namespace fl
