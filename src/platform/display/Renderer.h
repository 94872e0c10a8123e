#pragma once

#include "platform/display/Geometry.h"

#include <functional>
#include <vector>

#include <QImage>
#include <QRegion>

namespace platform {

class DisplayObject;
class Stage;

// Keeps the picture of the stage. A change repaints only the rectangles that it touched.
class Renderer
{
public:
    explicit Renderer(Stage& stage);

    // An object and everything in it will be painted again, where it was and where it is now.
    static void damage(DisplayObject& object);
    // Only what the object itself shows has changed: its surface or content.
    static void damageOwn(DisplayObject& object);
    // An object leaves the stage: the place where it was will be painted again.
    static void damageLeaving(DisplayObject& object);
    bool isDamaged() const;

    // Paints what is damaged and gives the area that has changed.
    QRegion paint();
    const QImage& picture() const { return picture_; }
    // How many pixels of the picture are one of the stage. To be set before the first painting.
    double scale() const { return scale_; }
    void setScale(double scale) { scale_ = scale; }
    // `show` gets the area that has changed after each painting. The window shows it.
    void onPainted(std::function<void(const QRegion&)> show) { show_ = std::move(show); }

private:
    class Painting;
    friend QImage snapshot(DisplayObject& object, const Rect& shown);

    static Matrix placed(const DisplayObject& object, const Matrix& parent);
    static void mark(DisplayObject& object);
    void add(PixelBox box);
    void settle(DisplayObject& object, const Matrix& parentToStage, PixelBox clip, bool moved);
    static PixelBox covered(const DisplayObject& object, const Matrix& toStage);
    static PixelBox coveredWithin(DisplayObject& object, const Matrix& toStage);
    static void paintAlone(DisplayObject& object, QImage& image, Point offset);

    Stage& stage_;
    QImage picture_;
    double scale_ = 1;
    // Separate boxes, so that two small changes far apart don't cost the area between them.
    std::vector<PixelBox> damaged_;
    std::function<void(const QRegion&)> show_;
};

// A picture of an object and its children on a transparent background, at the object's own size, with each
// side between 2 and 2880 px. The object's own position, scale, opacity and filters don't count.
QImage snapshot(DisplayObject& object);
// The same for a rectangle in the object's coordinates, which may reach beyond it.
QImage snapshot(DisplayObject& object, const Rect& shown);

}  // namespace platform
