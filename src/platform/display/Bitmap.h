#pragma once

#include "platform/display/DisplayObject.h"

#include <optional>

#include <QImage>

namespace platform {

// Something with a size of its own that is drawn over its whole rectangle: writing another size scales it.
class Graphic : public DisplayObject
{
    CLASS_NAME(Graphic, DisplayObject, "quorvane.Graphic")
public:
    virtual Size naturalSize() const { return {}; }
    void takeNaturalSize();

    // Off, scaled pixels stay sharp squares.
    bool isSmooth() const { return smooth_; }
    void setSmooth(bool smooth);

    bool hits(Point local) const override { return contentBounds().contains(local); }
    Rect contentBounds() const override { return {0, 0, width(), height()}; }

private:
    bool smooth_ = false;
};

// A bare bitmap.
class Bitmap : public Graphic
{
    CLASS_NAME(Bitmap, Graphic, "quorvane.Bitmap")
public:
    explicit Bitmap(QImage image = {});

    const QImage& image() const { return image_; }
    // All pixels in one go. An object at its natural size takes that of the new image.
    void setImage(QImage image);
    // In pixels of the file that it came from; see `decodePicture`.
    Size naturalSize() const override;

    // Insets in pixels of its natural size: its corners keep their size, its edges stretch along themselves.
    // Insets that don't fit the image stretch it whole.
    const std::optional<Edges>& nineParts() const { return nineParts_; }
    void setNineParts(const std::optional<Edges>& insets);

    void paintContent(Canvas& canvas) override;

private:
    bool hasNineParts() const;

    QImage image_;
    std::optional<Edges> nineParts_;
};

// Paints an image into a rectangle. One that would change by less than a pixel stays as it is, on whole
// pixels.
void paintImage(Canvas& canvas, const QImage& image, const Rect& place, bool smooth);

}  // namespace platform
