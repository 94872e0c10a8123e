#pragma once

#include "platform/display/DisplayObject.h"

#include <optional>

#include <QImage>

namespace platform {

// Something with a natural size that is drawn over its whole rectangle: setting another size scales it.
class Graphic : public DisplayObject
{
    CLASS_NAME(Graphic, DisplayObject, "quorvane.Graphic")
public:
    virtual Size naturalSize() const { return {}; }
    void takeNaturalSize();

    // Without smoothing, scaled pixels stay sharp squares.
    bool isSmooth() const { return smooth_; }
    void setSmooth(bool smooth);

    bool hits(Point local) const override { return contentBounds().contains(local); }
    Rect contentBounds() const override { return {0, 0, width(), height()}; }

private:
    bool smooth_ = false;
};

// Shows an image.
class Bitmap : public Graphic
{
    CLASS_NAME(Bitmap, Graphic, "quorvane.Bitmap")
public:
    explicit Bitmap(QImage image = {});

    const QImage& image() const { return image_; }
    // Replaces the image. An object at its natural size takes the size of the new one.
    void setImage(QImage image);
    // In pixels of the file that it came from; see `decodePicture`.
    Size naturalSize() const override;

    // Insets that cut the image into nine parts, in pixels of its natural size. When it is scaled, the
    // corners keep their size and the edges stretch only along themselves. Insets that don't fit the image
    // are ignored, and it stretches as a whole.
    void setNineParts(const std::optional<Edges>& insets);

    void paintContent(Canvas& canvas) override;

private:
    bool hasNineParts() const;

    QImage image_;
    std::optional<Edges> nineParts_;
};

// Paints an image into a rectangle. One that would be scaled by less than a pixel isn't scaled, and lies on
// whole pixels.
void paintImage(Canvas& canvas, const QImage& image, const Rect& place, bool smooth);

}  // namespace platform
