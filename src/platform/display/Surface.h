#pragma once

#include "platform/base/Text.h"
#include "platform/base/Value.h"
#include "platform/display/Geometry.h"

#include <memory>
#include <vector>

class QImage;
class QPainterPath;

namespace platform {

class Canvas;
class DisplayObject;
struct FillPattern;

struct GradientStop
{
    double ratio;  // 0 to 1
    std::uint32_t colour;
    double alpha = 1;
};

// What an object has drawn: a list of shapes that stays until `clear`. Anyone may draw at any time; painting
// never calls back. Coordinates are the object's own. The pen point and the line style stay between calls. An
// outline drawn between a fill and its end is closed and filled; lines are drawn on top of their fill. What
// has a coordinate that is not a number is not drawn.
class Surface
{
public:
    explicit Surface(DisplayObject& owner);
    ~Surface();

    // Also forgets the pen point and the line style.
    void clear();
    bool isEmpty() const;

    struct Line
    {
        double width = 1;  // any width under 1 paints one full pixel
        std::uint32_t colour = 0;
        double alpha = 1;
        // Snapped lines lie on whole stage pixels: width n from (x0, y) to (x1, y) paints rows y to y + n -
        // 1, columns x0 to x1 - 1. Others are smoothed and centred.
        bool snapped = false;
    };
    void lineStyle(const Line& line);
    void noLine();

    void moveTo(double x, double y);
    void lineTo(double x, double y);
    void curveTo(double controlX, double controlY, double x, double y);

    void fill(std::uint32_t colour, double alpha = 1);
    // Along the box of the outline; the angle in degrees, 90 is top to bottom.
    void fillGradient(std::vector<GradientStop> stops, double angle = 0);
    void fillRadial(std::vector<GradientStop> stops);
    // Repeated, its corner at `offset`.
    void fillBitmap(const QImage& bitmap, Point offset = {});
    void endFill();

    void rect(double x, double y, double width, double height);
    // The corner is the width and height of its ellipse, that is twice its radius.
    void roundRect(double x, double y, double width, double height, double cornerWidth, double cornerHeight);
    // A radius for each corner.
    void roundRectCorners(double x, double y, double width, double height, double topLeft, double topRight,
                          double bottomLeft, double bottomRight);
    void ellipse(double x, double y, double width, double height);
    // M L H V Q Z in upper and lower case, up to the first thing that is none of them.
    void path(const Text& path);

    // The box around all that is drawn, lines included.
    Rect bounds() const;
    // By drawn geometry, at any alpha; the point in the owner's coordinates.
    bool hits(Point point) const;
    void paint(Canvas& canvas) const;

private:
    struct Recording;

    Recording& recording();
    void beginFill(std::uint32_t colour, double alpha, std::shared_ptr<const FillPattern> pattern);
    void addOutline(const QPainterPath& outline, Point pen);
    void changed();

    DisplayObject& owner_;
    // Made by the first stroke or fill.
    std::unique_ptr<Recording> recording_;
};

}  // namespace platform
