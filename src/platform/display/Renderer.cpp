#include "platform/display/Renderer.h"

#include "platform/base/Guard.h"
#include "platform/display/Canvas.h"
#include "platform/display/Component.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace platform {

namespace {

// This is enough for a dragged object with its four guides, at both their old and their new places.
constexpr std::size_t kMostBoxes = 16;
constexpr double kSmallestShot = 2;
constexpr double kLargestShot = 2880;

std::int64_t area(const PixelBox& box)
{
    return std::int64_t(box.right - box.left) * (box.bottom - box.top);
}

Rect ownRect(const DisplayObject& object)
{
    return {0, 0, object.width(), object.height()};
}

double scaleOf(const Matrix& matrix)
{
    return std::sqrt(std::abs(matrix.determinant()));
}

// The colour of the stage where nothing covers it.
constexpr QRgb kPaper = 0xFFFFFFFF;

// How far the filters paint beyond the picture, in device pixels.
int reachOf(const std::vector<Filter>& filters, const Matrix& toDevice)
{
    double all = 0;
    for (const Filter& filter : filters)
        all += reach(scaled(filter, scaleOf(toDevice)));
    return int(std::ceil(std::min(all, 1000.0)));
}

}  // namespace

// Paints a tree into a bitmap once. The bitmap's corner lies at `origin` on the stage.
class Renderer::Painting
{
public:
    // With `onStage`, it is known what each object covers, so objects outside the area are skipped.
    Painting(QImage& image, Pixel origin, bool onStage) : canvas_(image), origin_(origin), onStage_(onStage)
    {}

    // Paints the object as its parent shows it.
    void paint(DisplayObject& object, const Matrix& parentToDevice, const PixelBox& area)
    {
        if (!object.visible_ || object.opacity_ <= 0 || (onStage_ && !object.paintedAll_.intersects(area)))
            return;
        const Matrix toDevice = placed(object, parentToDevice);
        if (object.opacity_ == 1 && (!object.extra_ || object.filters().empty()))
            paintWithin(object, toDevice, area);
        else
            paintFinished(object, toDevice, area);
    }

    // Paints the object itself, without its opacity and filters.
    void paintWithin(DisplayObject& object, const Matrix& toDevice, const PixelBox& area)
    {
        const auto window = object.extra_ ? object.scrollWindow() : std::nullopt;
        if (window)
            clipped(toDevice, *window, [&](const PixelBox& inner) { paintAll(object, toDevice, inner); });
        else
            paintAll(object, toDevice, area);
    }

    void erase(const PixelBox& area)
    {
        canvas_.setClip(onCanvas(area));
        canvas_.fill(onCanvas(area), kPaper);
    }

private:
    QRect onCanvas(const PixelBox& box) const { return box.rect().translated(-origin_.x, -origin_.y); }

    // Runs `paint` for the part of an object inside a rectangle.
    template <class F>
    void clipped(const Matrix& toDevice, const Rect& rect, F&& paint)
    {
        canvas_.enter(toDevice);
        canvas_.clipped(rect, [&] { paint(PixelBox::of(canvas_.clip().translated(origin_.x, origin_.y))); });
    }

    void paintAll(DisplayObject& object, const Matrix& toDevice, const PixelBox& area)
    {
        if (!onStage_ || object.paintedOwn_.intersects(area))
            paintOwn(object, toDevice);
        const Component* component = componentOf(&object);
        if (!component || component->childCount() == 0)
            return;
        const auto paintChildren = [&](const PixelBox& inner) {
            for (const Ref<DisplayObject>& child : component->children())
                paint(*child, toDevice, inner);
        };
        if (object.clips_)
            clipped(toDevice, ownRect(object), paintChildren);
        else
            paintChildren(area);
    }

    void paintOwn(DisplayObject& object, const Matrix& toDevice)
    {
        canvas_.enter(toDevice);
        if (object.surface_)
            object.surface_->paint(canvas_);
        if (!object.contentBounds().isEmpty())
            guarded([&] { object.paintContent(canvas_); });
    }

    // Paints the object into a picture first, since opacity and filters apply to the object with its
    // children.
    void paintFinished(DisplayObject& object, const Matrix& toDevice, const PixelBox& area)
    {
        const int reach = reachOf(object.filters(), toDevice);
        const Matrix toStage = toDevice * Matrix::fromTranslate(origin_.x, origin_.y);
        const PixelBox covered = onStage_ ? object.paintedAll_ : coveredWithin(object, toStage).grown(reach);
        const PixelBox box = area.grown(reach).intersected(covered);
        if (box.isEmpty())
            return;
        QImage picture(box.rect().size(), QImage::Format_ARGB32_Premultiplied);
        picture.fill(Qt::transparent);
        const Matrix toPicture = toStage * Matrix::fromTranslate(-box.left, -box.top);
        Painting(picture, {box.left, box.top}, onStage_).paintWithin(object, toPicture, box);
        for (const Filter& filter : object.filters())
            applyTo(picture, scaled(filter, scaleOf(toDevice)));
        QPainter& painter = canvas_.plainPainter();
        // The painter rounds down when it converts the opacity, which would make white at 0.6 a shade too
        // dark.
        painter.setOpacity(std::ceil(std::round(object.opacity_ * 255) * 256 / 255) / 256);
        painter.drawImage(onCanvas(box).topLeft(), picture);
        painter.setOpacity(1);
    }

    Canvas canvas_;
    const Pixel origin_;
    const bool onStage_;
};

Renderer::Renderer(Stage& stage) : stage_(stage) {}

// The matrix that leads from an object to the bitmap or the stage. Most objects are only moved.
Matrix Renderer::placed(const DisplayObject& object, const Matrix& parent)
{
    if (object.extra_)
        return snapScaleToOne(object.toParent() * parent);
    Matrix matrix = parent;
    return matrix.translate(object.x_, object.y_);
}

void Renderer::mark(DisplayObject& object)
{
    for (Component* holder = object.parent_; holder && !holder->holdsDamaged_; holder = holder->parent_)
        holder->holdsDamaged_ = true;
}

void Renderer::damage(DisplayObject& object)
{
    object.allDamaged_ = true;
    mark(object);
}

void Renderer::damageOwn(DisplayObject& object)
{
    object.ownDamaged_ = true;
    mark(object);
}

void Renderer::damageLeaving(DisplayObject& object)
{
    if (Stage* stage = object.stage())
        stage->renderer().add(std::exchange(object.paintedAll_, {}));
}

bool Renderer::isDamaged() const
{
    return !damaged_.empty() || stage_.ownDamaged_ || stage_.allDamaged_ || stage_.holdsDamaged_;
}

// Adds a damaged box. Two boxes are joined when one larger box costs no more.
void Renderer::add(PixelBox box)
{
    if (box.isEmpty())
        return;
    for (auto other = damaged_.begin(); other != damaged_.end(); ++other) {
        const PixelBox both = other->united(box);
        if (area(both) <= area(*other) + area(box)) {
            damaged_.erase(other);
            return add(both);
        }
    }
    damaged_.push_back(box);
    if (damaged_.size() <= kMostBoxes)
        return;
    PixelBox all;
    for (const PixelBox& one : damaged_)
        all = all.united(one);
    damaged_ = {all};
}

// Finds out what the damaged objects cover now. `clip` is the part in which the object can be seen. `moved`
// says that everything it covers has to be found again.
void Renderer::settle(DisplayObject& object, const Matrix& parentToStage, PixelBox clip, bool moved)
{
    const bool allChanged = object.allDamaged_, ownChanged = object.ownDamaged_;
    object.allDamaged_ = object.ownDamaged_ = object.holdsDamaged_ = false;
    // With a filter, a change can affect the whole picture.
    const bool isFiltered = object.extra_ && !object.filters().empty();
    const bool isWhole = allChanged || isFiltered;
    if (!moved)
        add(isWhole ? object.paintedAll_ : ownChanged ? object.paintedOwn_ : PixelBox{});

    if (!object.visible_ || object.opacity_ <= 0) {
        object.paintedOwn_ = object.paintedAll_ = {};
        return;
    }
    const Matrix toStage = placed(object, parentToStage);
    const int reach = isFiltered ? reachOf(object.filters(), toStage) : 0;
    PixelBox seen = clip.grown(reach);
    if (const auto window = object.extra_ ? object.scrollWindow() : std::nullopt)
        seen = seen.intersected(PixelBox::around(mapped(toStage, *window)).grown(1));

    const bool allMoved = moved || allChanged;
    if (allMoved || ownChanged)
        object.paintedOwn_ = covered(object, toStage).intersected(seen);
    PixelBox all = object.paintedOwn_;
    if (const Component* component = componentOf(&object)) {
        if (object.clips_)
            seen = seen.intersected(PixelBox::around(mapped(toStage, ownRect(object))).grown(1));
        for (const Ref<DisplayObject>& child : component->children()) {
            if (allMoved || child->allDamaged_ || child->ownDamaged_ || child->holdsDamaged_)
                settle(*child, toStage, seen, allMoved);
            all = all.united(child->paintedAll_);
        }
    }
    object.paintedAll_ = all.grown(reach).intersected(clip);
    if (!moved)
        add(isWhole ? object.paintedAll_ : ownChanged ? object.paintedOwn_ : PixelBox{});
}

// What an object covers with all that it holds, as if nothing cut it off.
PixelBox Renderer::coveredWithin(DisplayObject& object, const Matrix& toStage)
{
    PixelBox all = covered(object, toStage);
    const Component* component = componentOf(&object);
    if (!component)
        return all;
    for (const Ref<DisplayObject>& child : component->children()) {
        if (!child->visible_ || child->opacity_ <= 0)
            continue;
        const Matrix childToStage = placed(*child, toStage);
        const int reach = child->extra_ ? reachOf(child->filters(), childToStage) : 0;
        all = all.united(coveredWithin(*child, childToStage).grown(reach));
    }
    return all;
}

// What an object covers, with an extra pixel on each side for rounding and smoothing.
PixelBox Renderer::covered(const DisplayObject& object, const Matrix& toStage)
{
    Rect box = object.contentBounds();
    if (object.surface_)
        box = box.united(object.surface_->bounds());
    return PixelBox::around(mapped(toStage, box)).grown(1);
}

QRegion Renderer::paint()
{
    const QSize size(int(std::ceil(stage_.width() * scale_)), int(std::ceil(stage_.height() * scale_)));
    if (size.isEmpty())
        return {};
    if (picture_.size() != size) {
        picture_ = QImage(size, QImage::Format_RGB32);
        stage_.allDamaged_ = true;
        damaged_ = {PixelBox::around({0, 0, double(size.width()), double(size.height())})};
    }
    const PixelBox all = PixelBox::around({0, 0, double(size.width()), double(size.height())});
    const Matrix toPicture = Matrix::fromScale(scale_, scale_);
    settle(stage_, toPicture, all, false);

    QRegion changed;
    if (damaged_.empty())
        return changed;
    {
        Painting painting(picture_, {0, 0}, true);
        for (const PixelBox& box : std::exchange(damaged_, {})) {
            const PixelBox area = box.intersected(all);
            painting.erase(area);
            painting.paint(stage_, toPicture, area);
            changed += area.rect();
        }
    }
    if (show_)
        show_(changed);
    return changed;
}

QImage snapshot(DisplayObject& object)
{
    return snapshot(object, object.scrollWindow().value_or(ownRect(object)));
}

QImage snapshot(DisplayObject& object, const Rect& shown)
{
    const auto side = [](double length) {
        return int(std::clamp(std::ceil(std::abs(length)), kSmallestShot, kLargestShot));
    };
    if (std::isnan(shown.width) || std::isnan(shown.height))
        return {};
    QImage image(side(shown.width), side(shown.height), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    Renderer::paintAlone(object, image, {-shown.x, -shown.y});
    return image;
}

void Renderer::paintAlone(DisplayObject& object, QImage& image, Point offset)
{
    const PixelBox area = PixelBox::around({0, 0, double(image.width()), double(image.height())});
    Painting painting(image, {0, 0}, false);
    painting.paintWithin(object, Matrix::fromTranslate(offset.x, offset.y), area);
}

}  // namespace platform
