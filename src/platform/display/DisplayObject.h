#pragma once

#include "platform/base/Event.h"
#include "platform/base/Object.h"
#include "platform/display/Filter.h"
#include "platform/display/Geometry.h"

#include <memory>
#include <optional>
#include <vector>

namespace platform {

class Canvas;
class Component;
class Stage;
class Surface;

// Anything in the display tree. By itself it is a shape: a surface and nothing else. Components add events,
// children, passes and styles.
//
// Place and size read back at once after being set; the size is a set size, never a bounding box. Setting an
// equal value does nothing.
class DisplayObject : public Object
{
    CLASS_NAME(DisplayObject, Object, "quorvane.DisplayObject")
public:
    DisplayObject();
    ~DisplayObject() override;

    // The tree. A parent owns its children; a child only knows its parent.
    Component* parent() const { return parent_; }
    // None for an object that is not in a tree on the stage.
    Stage* stage() const;
    bool isOnStage() const { return stage() != nullptr; }
    // True also for the object itself.
    bool isInside(const DisplayObject* ancestor) const;
    Object* eventParent() const override;

    double x() const { return x_; }
    double y() const { return y_; }
    void setX(double x) { move(x, y_); }
    void setY(double y) { move(x_, y); }
    virtual void move(double x, double y);
    double width() const { return width_; }
    double height() const { return height_; }
    virtual void setWidth(double width);
    virtual void setHeight(double height);
    // What a layout gives; leaves the wished sizes alone.
    virtual void setActualSize(double width, double height);
    Rect bounds() const { return {x_, y_, width_, height_}; }

    double scaleX() const;
    double scaleY() const;
    virtual void setScale(double x, double y);
    void setScale(double both) { setScale(both, both); }
    // Degrees about the object's own origin.
    double rotation() const;
    void setRotation(double degrees);

    bool isVisible() const { return visible_; }
    virtual void setVisible(bool visible);
    // Visible, and all that it stands in too.
    bool isShown() const;
    double opacity() const { return opacity_; }
    void setOpacity(double opacity);
    // Whether the parent's layout counts it.
    bool takesRoom() const { return takesRoom_; }
    void setTakesRoom(bool takesRoom);

    // Own pointer input off: a hit goes to what lies below.
    bool takesPointer() const { return takesPointer_; }
    void setTakesPointer(bool takes) { takesPointer_ = takes; }

    const std::vector<Filter>& filters() const;
    void setFilters(std::vector<Filter> filters);
    // Cuts the children, and hits on them, to the object's bounds.
    bool clips() const { return clips_; }
    void setClips(bool clips);
    // Shows this part of the object's own content, its corner at the object's place; cuts hits too.
    std::optional<Rect> scrollWindow() const;
    void setScrollWindow(std::optional<Rect> window);

    // Retained; the platform clears it never by itself. Made at first use.
    Surface& surface();
    const Surface* surfaceIfAny() const { return surface_.get(); }
    // The surface or the content changed: what it covered and covers now is painted again.
    void surfaceChanged();

    // What a text or a picture shows: above the surface, below the children, in the object's own coordinates.
    virtual void paintContent(Canvas& canvas) {}
    // The box around that; empty where there is none.
    virtual Rect contentBounds() const { return {}; }

    // From this object's coordinates to its parent's, and to the stage's.
    Matrix toParent() const;
    Matrix toStage() const;
    Point localToStage(Point local) const;
    Point stageToLocal(Point stage) const;
    // Whether the point, in the object's coordinates, hits what this object itself has drawn, or what it says
    // that it covers.
    virtual bool hits(Point local) const;

    // The bare class name until set.
    Text name() const;
    void setName(const Text& name);
    Text id() const;
    void setId(const Text& id);
    Value data() const;
    void setData(const Value& data);

    // What some objects answer and others leave at none.
    virtual DisplayObject* opener() const { return nullptr; }
    virtual bool isTitleWindow() const { return false; }
    virtual bool isPopUp() const { return false; }
    virtual bool isRemoteWindow() const { return false; }
    virtual Value rendererHook() const { return {}; }
    // The text that the user reads on it; none for what shows none, and for a masked field.
    virtual Text shownText() const { return {}; }

    // Whether a listener of the object or of one on the way from the stage waits for an event of this type.
    bool isHeard(Name type) const;

protected:
    // Paints again where the object was and is, with all that it holds.
    void damage();
    // Sends a plain event when somebody on its way listens.
    void tell(Name type, bool bubbles = false);
    // Sends a property notice when somebody listens.
    void notice(Name property, const Value& oldValue, const Value& newValue);

private:
    friend class Component;
    friend class Frames;
    friend class Renderer;
    friend class Stage;
    friend Component* componentOf(DisplayObject* object);

    struct Extra;
    Extra& extra();
    const Extra& extraOrDefault() const;

    Component* parent_ = nullptr;
    double x_ = 0;
    double y_ = 0;
    double width_ = 0;
    double height_ = 0;
    std::unique_ptr<Surface> surface_;
    std::unique_ptr<Extra> extra_;
    // What was covered on the stage when it was painted last: by the object itself, and with all it holds.
    PixelBox paintedOwn_;
    PixelBox paintedAll_;
    float opacity_ = 1;
    bool visible_ : 1;
    bool takesRoom_ : 1;
    bool takesPointer_ : 1;
    bool clips_ : 1;
    // What the next painting finds changed: the object itself, it with all it holds, something that it holds.
    bool ownDamaged_ : 1;
    bool allDamaged_ : 1;
    bool holdsDamaged_ : 1;
    bool isComponent_ : 1;
    // Was told that it is on the stage, and not yet that it left.
    bool toldOnStage_ : 1;
    bool leaving_ : 1;
};

// A shape that somebody draws into: a mark, a line, a background.
using Shape = DisplayObject;

// The object as a component; none for a shape. Cheaper than a cast.
Component* componentOf(DisplayObject* object);

// The object itself or its nearest ancestor of a class or interface.
template <class T>
T* findAncestor(DisplayObject* object);

}  // namespace platform
