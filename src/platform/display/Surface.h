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

// What an object has drawn: a list of shapes that stays until `clear`. Anyone may draw on it at any time;
// painting never calls back. Coordinates are the object's own. The pen position and the line style are kept
// between calls. An outline drawn between a fill and `endFill` is closed and filled, with its lines on top.
// Anything with a NaN coordinate isn't drawn.
class Surface
{
public:
    explicit Surface(DisplayObject& owner);
    ~Surface();

    // Also resets the pen position and the line style.
    void clear();
    bool isEmpty() const;

    struct Line
    {
        double width = 1;  // any width under 1 paints one full pixel
        std::uint32_t colour = 0;
        double alpha = 1;
        // Snapped lines lie on whole stage pixels: a line of width n from (x0, y) to (x1, y) paints the rows
        // y to y + n - 1 and the columns x0 to x1 - 1. Other lines are centred and antialiased.
        bool snapped = false;
    };
    void lineStyle(const Line& line);
    void noLine();

    void moveTo(double x, double y);
    void lineTo(double x, double y);
    void curveTo(double controlX, double controlY, double x, double y);

    void fill(std::uint32_t colour, double alpha = 1);
    // The gradient runs across the box around the outline. The angle is in degrees; at 90 it runs from top to
    // bottom.
    void fillGradient(std::vector<GradientStop> stops, double angle = 0);
    void fillRadial(std::vector<GradientStop> stops);
    // The bitmap is repeated, with one corner at `offset`.
    void fillBitmap(const QImage& bitmap, Point offset = {});
    void endFill();

    void rect(double x, double y, double width, double height);
    // `cornerWidth` and `cornerHeight` are those of the corners' ellipse, which is twice the radius.
    void roundRect(double x, double y, double width, double height, double cornerWidth, double cornerHeight);
    // A radius for each corner.
    void roundRectCorners(double x, double y, double width, double height, double topLeft, double topRight,
                          double bottomLeft, double bottomRight);
    void ellipse(double x, double y, double width, double height);
    // Draws an SVG path of the commands M L H V Q Z, in upper and lower case. It ends at the first thing that
    // is none of them.
    void path(const Text& path);

    // The box around everything that is drawn, lines included.
    Rect bounds() const;
    // Whether a point, in the owner's coordinates, lies on something drawn, however transparent.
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
