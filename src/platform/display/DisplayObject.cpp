#include "platform/display/DisplayObject.h"

#include "platform/data/Numbers.h"
#include "platform/display/Frames.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

#include <cmath>

namespace platform {

namespace {

const Name kX = u"x";
const Name kY = u"y";
const Name kWidth = u"width";
const Name kHeight = u"height";

}  // namespace

// The properties that most objects never set.
struct DisplayObject::Extra
{
    double scaleX = 1;
    double scaleY = 1;
    double rotation = 0;
    std::vector<Filter> filters;
    std::optional<Rect> scrollWindow;
    Text name;
    Text id;
    Value data;
};

DisplayObject::DisplayObject()
    : visible_(true),
      takesRoom_(true),
      takesPointer_(true),
      clips_(false),
      ownDamaged_(false),
      allDamaged_(false),
      holdsDamaged_(false),
      isComponent_(false),
      toldOnStage_(false),
      leaving_(false)
{}

DisplayObject::~DisplayObject() = default;

DisplayObject::Extra& DisplayObject::extra()
{
    if (!extra_)
        extra_ = std::make_unique<Extra>();
    return *extra_;
}

const DisplayObject::Extra& DisplayObject::extraOrDefault() const
{
    static const Extra& unset = *new Extra();
    return extra_ ? *extra_ : unset;
}

Maybe<Stage> DisplayObject::stage() const
{
    const DisplayObject* root = this;
    while (root->parent_)
        root = root->parent_;
    Stage* current = Stage::current();
    return root == current ? current : nullptr;
}

bool DisplayObject::isInside(const DisplayObject* ancestor) const
{
    const DisplayObject* object = this;
    while (object && object != ancestor)
        object = object->parent_;
    return object != nullptr;
}

Object* DisplayObject::eventParent() const
{
    return parent_;
}

bool DisplayObject::isHeard(Name type) const
{
    for (const DisplayObject* object = this; object; object = object->parent_) {
        if (object->hasListener(type))
            return true;
    }
    return false;
}

void DisplayObject::move(double x, double y)
{
    const double oldX = x_;
    const double oldY = y_;
    if (sameNumber(x, oldX) && sameNumber(y, oldY))
        return;
    x_ = x;
    y_ = y;
    damage();
    if (parent_ && !(parent_->running_ & Frames::layout))
        parent_->childMoved(*this);
    if (!sameNumber(x, oldX))
        tellChange(kX, oldX, x);
    if (!sameNumber(y, oldY))
        tellChange(kY, oldY, y);
}

void DisplayObject::setWidth(double width)
{
    if (sameNumber(width, width_))
        return;
    setActualSize(width, height_);
    if (parent_)
        parent_->childResized(*this);
}

void DisplayObject::setHeight(double height)
{
    if (sameNumber(height, height_))
        return;
    setActualSize(width_, height);
    if (parent_)
        parent_->childResized(*this);
}

void DisplayObject::setActualSize(double width, double height)
{
    const double oldWidth = width_;
    const double oldHeight = height_;
    if (sameNumber(width, oldWidth) && sameNumber(height, oldHeight))
        return;
    width_ = width;
    height_ = height;
    damage();
    if (!sameNumber(width, oldWidth))
        tellChange(kWidth, oldWidth, width);
    if (!sameNumber(height, oldHeight))
        tellChange(kHeight, oldHeight, height);
}

double DisplayObject::scaleX() const
{
    return extraOrDefault().scaleX;
}

double DisplayObject::scaleY() const
{
    return extraOrDefault().scaleY;
}

void DisplayObject::setScale(double x, double y)
{
    if (scaleX() == x && scaleY() == y)
        return;
    extra().scaleX = x;
    extra().scaleY = y;
    damage();
}

double DisplayObject::rotation() const
{
    return extraOrDefault().rotation;
}

void DisplayObject::setRotation(double degrees)
{
    if (rotation() == degrees)
        return;
    extra().rotation = degrees;
    damage();
}

void DisplayObject::setVisible(bool visible)
{
    if (visible_ == visible)
        return;
    visible_ = visible;
    damage();
    tell(on::visibleChange);
}

bool DisplayObject::isShown() const
{
    const DisplayObject* object = this;
    while (object && object->visible_)
        object = object->parent_;
    return !object;
}

void DisplayObject::setOpacity(double opacity)
{
    if (opacity_ == float(opacity))
        return;
    opacity_ = float(opacity);
    damage();
}

void DisplayObject::setTakesRoom(bool takesRoom)
{
    if (takesRoom_ == takesRoom)
        return;
    const bool wasCounted = parent_ && parent_->layoutDependsOn(*this);
    takesRoom_ = takesRoom;
    if (parent_ && (wasCounted || parent_->layoutDependsOn(*this)))
        parent_->childrenChanged();
}

const std::vector<Filter>& DisplayObject::filters() const
{
    return extraOrDefault().filters;
}

void DisplayObject::setFilters(std::vector<Filter> filters)
{
    if (this->filters() == filters)
        return;
    extra().filters = std::move(filters);
    damage();
}

void DisplayObject::setClips(bool clips)
{
    if (clips_ == clips)
        return;
    clips_ = clips;
    damage();
}

std::optional<Rect> DisplayObject::scrollWindow() const
{
    return extraOrDefault().scrollWindow;
}

void DisplayObject::setScrollWindow(std::optional<Rect> window)
{
    if (scrollWindow() == window)
        return;
    extra().scrollWindow = window;
    damage();
}

Surface& DisplayObject::surface()
{
    if (!surface_)
        surface_ = std::make_unique<Surface>(*this);
    return *surface_;
}

void DisplayObject::surfaceChanged()
{
    // A drawing has many strokes, and only the first one has to be reported.
    if (ownDamaged_ || allDamaged_ || !isOnStage())
        return;
    Renderer::damageOwn(*this);
    Frames::wake();
}

void DisplayObject::damage()
{
    if (!isOnStage())
        return;
    Renderer::damage(*this);
    Frames::wake();
}

Matrix DisplayObject::toParent() const
{
    Matrix matrix = Matrix::fromTranslate(x_, y_);
    if (!extra_)
        return matrix;
    if (extra_->rotation != 0)
        matrix.rotate(extra_->rotation);
    if (extra_->scaleX != 1 || extra_->scaleY != 1)
        matrix.scale(extra_->scaleX, extra_->scaleY);
    if (extra_->scrollWindow)
        matrix.translate(-extra_->scrollWindow->x, -extra_->scrollWindow->y);
    return matrix;
}

Matrix DisplayObject::toStage() const
{
    Matrix matrix = toParent();
    for (const DisplayObject* object = parent_; object; object = object->parent_)
        matrix *= object->toParent();
    return snapScaleToOne(matrix);
}

Point DisplayObject::localToStage(Point local) const
{
    return mapped(toStage(), local);
}

Point DisplayObject::stageToLocal(Point stage) const
{
    return mapped(toStage().inverted(), stage);
}

bool DisplayObject::hits(Point local) const
{
    return surface_ && surface_->hits(local);
}

Text DisplayObject::name() const
{
    const Text& name = extraOrDefault().name;
    return name ? name : Text::fromUtf8(classInfo().bareName());
}

void DisplayObject::setName(const Text& name)
{
    extra().name = name;
}

Text DisplayObject::id() const
{
    return extraOrDefault().id;
}

void DisplayObject::setId(const Text& id)
{
    extra().id = id;
}

Value DisplayObject::data() const
{
    return extraOrDefault().data;
}

void DisplayObject::setData(const Value& data)
{
    extra().data = data;
}

void DisplayObject::tell(Name type, bool bubbles)
{
    if (isHeard(type))
        send(make<Event>(type, bubbles));
}

void DisplayObject::tellChange(Name property, const Value& oldValue, const Value& newValue)
{
    if (hasListener(on::propertyChange))
        send(make<PropertyEvent>(property, oldValue, newValue));
}

}  // namespace platform
