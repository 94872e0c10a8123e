#pragma once

#include "platform/display/Geometry.h"

#include <QImage>

class QPainter;

namespace platform {

class DisplayObject;
class Stage;

// Keeps the picture of the stage. A change repaints only the stage rectangle that it touched.
class Renderer
{
public:
    explicit Renderer(Stage& stage);

    // An object and all it holds will be painted again, where it was and where it is.
    void damage(DisplayObject& object);
    // A part of the stage will be painted again: an object left it.
    void damage(const Rect& stageRect);
    bool isDamaged() const;

    // Paints what is damaged, and gives the rectangle that changed.
    Rect paint();
    const QImage& picture() const { return picture_; }

private:
    void paintObject(QPainter& painter, DisplayObject& object, const Rect& area);

    Stage& stage_;
    QImage picture_;
    Rect damaged_;
};

// A transparent bitmap of an object with its children, at its own size; each side held within 2 to 2880 px.
QImage snapshot(DisplayObject& object);

}  // namespace platform
