#pragma once

#include "platform/display/Bitmap.h"

#include <vector>

class QSvgRenderer;

namespace platform {

// A vector drawing, such as an icon: sharp at every size, in its own colours or in any one.
class Drawing : public Object
{
    CLASS_NAME(Drawing, Object, "quorvane.Drawing")
public:
    explicit Drawing(const QByteArray& svg = {});
    ~Drawing() override;

    // One of the product's own, by its address (":/icons/bold.svg"): always the same object. None, and one
    // trace, when there is no such drawing.
    static Ref<Drawing> named(const Text& address);

    bool isValid() const;
    Size size() const;
    // In pixels; the last few are kept. A tint that is not a number leaves the drawing's own colours.
    const QImage& image(int width, int height, double tint = kNaN);

private:
    struct Kept
    {
        int width;
        int height;
        double tint;
        QImage image;
    };

    std::unique_ptr<QSvgRenderer> renderer_;
    // The last one used stands first.
    std::vector<Kept> kept_;
};

// Shows a drawing.
class DrawingView : public Graphic
{
    CLASS_NAME(DrawingView, Graphic, "quorvane.DrawingView")
public:
    explicit DrawingView(Ref<Drawing> drawing = {}, double tint = kNaN);

    Drawing* drawing() const { return drawing_.get(); }
    double tint() const { return tint_; }
    void setTint(double colour);
    Size naturalSize() const override { return drawing_ ? drawing_->size() : Size(); }

    void paintContent(Canvas& canvas) override;

private:
    Ref<Drawing> drawing_;
    double tint_;
};

}  // namespace platform
