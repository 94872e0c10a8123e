#pragma once

#include "platform/display/Bitmap.h"

#include <vector>

class QSvgRenderer;

namespace platform {

// A vector drawing, such as an icon. It is sharp at every size, and can be drawn in its own colours or in a
// single one.
class Drawing : public Object
{
    CLASS_NAME(Drawing, Object, "quorvane.Drawing")
public:
    explicit Drawing(const QByteArray& svg = {});
    ~Drawing() override;

    // One of the drawings that come with the program, by its address (":/icons/bold.svg"); each call gives
    // the same object. When there is no such drawing, it is null and traced once.
    static Ref<Drawing> named(const Text& address);

    bool isValid() const;
    Size size() const;
    // The drawing at a size in pixels; the last few are kept. With a tint of NaN it has its own colours.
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
