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

// Anything in the display tree. By itself it is a shape: a surface to draw on and nothing else. Components
// add events, children, passes and styles.
//
// A position or size that was set can be read back at once. The size is the one that was set, never a
// bounding box. Setting an equal value does nothing.
class DisplayObject : public Object
{
    CLASS_NAME(DisplayObject, Object, "quorvane.DisplayObject")
public:
    DisplayObject();
    ~DisplayObject() override;

    // The tree. A parent owns its children; a child only knows its parent.
    Component* parent() const { return parent_; }
    // None while the object isn't on the stage.
    Maybe<Stage> stage() const;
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
    // Sets the size that a layout gives. The size that the object wants stays as it is.
    virtual void setActualSize(double width, double height);
    Rect bounds() const { return {x_, y_, width_, height_}; }

    double scaleX() const;
    double scaleY() const;
    virtual void setScale(double x, double y);
    void setScale(double both) { setScale(both, both); }
    // In degrees, about the object's own origin.
    double rotation() const;
    void setRotation(double degrees);

    bool isVisible() const { return visible_; }
    virtual void setVisible(bool visible);
    // Whether it and everything around it is visible.
    bool isShown() const;
    double opacity() const { return opacity_; }
    void setOpacity(double opacity);
    // Whether the parent's layout leaves room for it.
    bool takesRoom() const { return takesRoom_; }
    void setTakesRoom(bool takesRoom);

    // Whether it can be hit itself. If not, a press on it goes to what lies below.
    bool takesPointer() const { return takesPointer_; }
    void setTakesPointer(bool takes) { takesPointer_ = takes; }

    const std::vector<Filter>& filters() const;
    void setFilters(std::vector<Filter> filters);
    // Whether the children, and presses on them, are cut off at the object's bounds.
    bool clips() const { return clips_; }
    void setClips(bool clips);
    // Shows only this part of the object's own content, with the part's corner at the object's position.
    // Presses outside the part miss it.
    std::optional<Rect> scrollWindow() const;
    void setScrollWindow(std::optional<Rect> window);

    // What was drawn on it stays until the owner clears it. Made on first use.
    Surface& surface();
    const Surface* surfaceIfAny() const { return surface_.get(); }
    // To be called when the surface or the content has changed: the area that it covered and the one that it
    // covers now are painted again.
    void surfaceChanged();

    // Paints what a text or a picture shows. It lies above the surface and below the children, in the
    // object's own coordinates.
    virtual void paintContent(Canvas& canvas) {}
    // The box around what `paintContent` paints; empty when it paints nothing.
    virtual Rect contentBounds() const { return {}; }

    // These lead from this object's coordinates to its parent's, and to the stage's.
    Matrix toParent() const;
    Matrix toStage() const;
    Point localToStage(Point local) const;
    Point stageToLocal(Point stage) const;
    // Whether the point, in the object's coordinates, hits what this object itself has drawn or says that it
    // covers.
    virtual bool hits(Point local) const;

    // The bare class name, until another name is set.
    Text name() const;
    void setName(const Text& name);
    Text id() const;
    void setId(const Text& id);
    Value data() const;
    void setData(const Value& data);

    // Answers that only some classes give.
    virtual DisplayObject* opener() const { return nullptr; }
    virtual bool isTitleWindow() const { return false; }
    virtual bool isPopUp() const { return false; }
    virtual bool isRemoteWindow() const { return false; }
    // The text that the user reads on it. None when it shows no text, and for a masked field.
    virtual Text shownText() const { return {}; }

    // Whether anyone listens for an event of this type, on the object or on its way from the stage.
    bool isHeard(Name type) const;

protected:
    // Has the area painted again that the object and everything in it covered and covers now.
    void damage();
    // Sends a plain event, but only when somebody listens for it.
    void tell(Name type, bool bubbles = false);
    // Sends a `PropertyEvent`, but only when somebody listens for it.
    void tellChange(Name property, const Value& oldValue, const Value& newValue);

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
    // The areas of the stage that were covered at the last painting: by the object itself, and by it with
    // everything in it.
    PixelBox paintedOwn_;
    PixelBox paintedAll_;
    float opacity_ = 1;
    bool visible_ : 1;
    bool takesRoom_ : 1;
    bool takesPointer_ : 1;
    bool clips_ : 1;
    // What the next painting finds changed: the object itself, the object with everything in it, or something
    // in it.
    bool ownDamaged_ : 1;
    bool allDamaged_ : 1;
    bool holdsDamaged_ : 1;
    bool isComponent_ : 1;
    // Whether it was told that it is on the stage, and not yet that it has left.
    bool toldOnStage_ : 1;
    bool leaving_ : 1;
};

// A shape that somebody draws into: a mark, a line, a background.
using Shape = DisplayObject;

// The object as a component; null for a shape. It is cheaper than a cast.
Component* componentOf(DisplayObject* object);

// The object itself or its nearest ancestor of a class or interface.
template <class T>
T* findAncestor(DisplayObject* object);

}  // namespace platform
