#pragma once

#include "fl/XMLSerializable.h"
#include "fl/util/Comparable.h"
#include "platform/display/Geometry.h"

#include <optional>
#include <vector>

namespace platform {
class Surface;
}

namespace fl {

class ChartException : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// The outline of one area on the picture of a chart, in pixels. The XML form serves copies only.
class Region : public Object, public Comparable, public XMLSerializable, public DataSerializable
{
    CLASS_NAME(Region, Object, "quorvane.fl.graph.region.Region")
public:
    static constexpr double kBorder = 2;

    const Text& getName() const { return name_; }
    const platform::Rect& getBounds() const { return bounds_; }
    // Asks the bounds, unless the shape knows better.
    virtual bool contains(double x, double y) const { return bounds_.contains({x, y}); }
    virtual bool intersects(const platform::Rect& range) const = 0;

    // The border is opaque. The inside is filled when both the alpha and the fill colour are given.
    void drawBorder(platform::Surface& surface, double colour, double alpha = kNaN, double fillColour = kNaN,
                    double width = kBorder) const;

    Text toString() const;
    Ref<Object> clone() const override;

protected:
    virtual void outline(platform::Surface& surface) const = 0;

    Text name_;
    platform::Rect bounds_;
};

// A region that its bounds describe completely.
class BoxRegion : public Region
{
    CLASS_NAME(BoxRegion, Region, "quorvane.fl.graph.region.BoxRegion")
public:
    void setInfo(const Text& name, double x, double y, double width, double height);

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    bool equals(const Value& other) const override;
    // Regions have no order.
    double compareTo(const Value&) const override { return kNaN; }
};

class RectangleRegion : public BoxRegion
{
    CLASS_NAME(RectangleRegion, BoxRegion, "quorvane.fl.graph.region.RectangleRegion",
               "quorvane.report.internal.RectangleRegion")
public:
    static constexpr std::string_view getClassName() { return "QRIR"; }

    bool intersects(const platform::Rect& range) const override { return bounds_.intersects(range); }
    void fill(platform::Surface& surface, double colour, double alpha) const;
    bool parseData(ByteReader& bytes) override;

protected:
    void outline(platform::Surface& surface) const override;
};

// Contains all that its bounds do, which is kind to a finger; a range must meet the ellipse itself.
class EllipseRegion : public BoxRegion
{
    CLASS_NAME(EllipseRegion, BoxRegion, "quorvane.fl.graph.region.EllipseRegion",
               "quorvane.report.internal.EllipseRegion")
public:
    static constexpr std::string_view getClassName() { return "QRIE"; }

    bool intersects(const platform::Rect& range) const override;
    bool parseData(ByteReader& bytes) override;

protected:
    void outline(platform::Surface& surface) const override;
};

class PolygonRegion : public Region
{
    CLASS_NAME(PolygonRegion, Region, "quorvane.fl.graph.region.PolygonRegion",
               "quorvane.report.internal.PolygonRegion")
public:
    static constexpr std::string_view getClassName() { return "QRIP"; }

    // Takes the first `count` points, as far as both lists have them.
    void setInfo(std::vector<double> xs, std::vector<double> ys, int count);
    int getPointCount() const { return count_; }
    const std::vector<double>& getXPoints() const { return xs_; }
    const std::vector<double>& getYPoints() const { return ys_; }

    bool contains(double x, double y) const override;
    bool intersects(const platform::Rect& range) const override;

    bool parseData(ByteReader& bytes) override;
    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    // Compares only the points.
    bool equals(const Value& other) const override;
    // Throws a ChartException.
    double compareTo(const Value& other) const override;

protected:
    void outline(platform::Surface& surface) const override;

private:
    platform::Point pointAt(int index) const { return {xs_[std::size_t(index)], ys_[std::size_t(index)]}; }

    std::vector<double> xs_;
    std::vector<double> ys_;
    int count_ = 0;
};

}  // namespace fl
