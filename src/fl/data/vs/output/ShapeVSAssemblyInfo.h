#pragma once

#include "fl/ZandleConstants.h"
#include "fl/data/vs/VSAssemblyInfo.h"

namespace fl {

// A drawing on the sheet.
class ShapeVSAssemblyInfo : public VSAssemblyInfo, public FloatableVSAssemblyInfo
{
    CLASS_NAME(ShapeVSAssemblyInfo, VSAssemblyInfo, "quorvane.fl.data.vs.ShapeVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.ShapeVSAssemblyInfo")
public:
    // A line style of `ZandleConstants`.
    double getLineStyle() const { return lineStyle_.runtime; }
    double getLineStyleValue() const { return lineStyle_.design; }
    void setLineStyleValue(double style) { lineStyle_.design = style; }
    bool isShadow() const { return hasShadow_.runtime; }
    void setShadow(bool flag) { hasShadow_.runtime = flag; }
    bool getShadowValue() const { return hasShadow_.design; }
    void setShadowValue(bool flag) { hasShadow_.design = flag; }
    // Whether the designer can't move and resize it.
    bool isLocked() const { return isLocked_; }
    void setLocked(bool flag) { isLocked_ = flag; }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Designed<double> lineStyle_{ZandleConstants::THIN_LINE, kNaN};
    Designed<bool> hasShadow_;
    bool isLocked_ = false;
};

class LineVSAssemblyInfo : public ShapeVSAssemblyInfo
{
    CLASS_NAME(LineVSAssemblyInfo, ShapeVSAssemblyInfo, "quorvane.fl.data.vs.LineVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.LineVSAssemblyInfo")
public:
    // The arrow heads, by their numbers in `ZandleConstants`.
    double getBeginArrowStyle() const { return beginStyle_.runtime; }
    double getBeginArrowStyleValue() const { return beginStyle_.design; }
    void setBeginArrowStyleValue(double style) { beginStyle_.design = style; }
    double getEndArrowStyle() const { return endStyle_.runtime; }
    double getEndArrowStyleValue() const { return endStyle_.design; }
    void setEndArrowStyleValue(double style) { endStyle_.design = style; }
    // Both ends, in pixels from the object's top left corner.
    const std::optional<Position>& getStartPos() const { return startPos_; }
    void setStartPos(const std::optional<Position>& point) { startPos_ = point; }
    const std::optional<Position>& getEndPos() const { return endPos_; }
    void setEndPos(const std::optional<Position>& point) { endPos_ = point; }

    // An end may hold on to another object, by that one's name: to a side of it (north 1, east 2, south 4,
    // west 8) or to a corner, which is the sum of its sides.
    void setStartAnchorID(const Text& name) { startID_ = name; }
    int getStartAnchorPos() const { return startAnchor_; }
    void setStartAnchorPos(int sides) { startAnchor_ = sides; }
    const Text& getEndAnchorID() const { return endID_; }
    void setEndAnchorID(const Text& name) { endID_ = name; }
    int getEndAnchorPos() const { return endAnchor_; }
    void setEndAnchorPos(int sides) { endAnchor_ = sides; }

    Text getViewName() const override { return u"VSLine"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Designed<double> beginStyle_{kNaN, kNaN};
    Designed<double> endStyle_{kNaN, kNaN};
    std::optional<Position> startPos_;
    std::optional<Position> endPos_;
    Text startID_;
    std::int32_t startAnchor_ = 0;
    Text endID_;
    std::int32_t endAnchor_ = 0;
};

class RectangleVSAssemblyInfo : public ShapeVSAssemblyInfo
{
    CLASS_NAME(RectangleVSAssemblyInfo, ShapeVSAssemblyInfo, "quorvane.fl.data.vs.RectangleVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.RectangleVSAssemblyInfo")
public:
    // How wide and high the ellipse of a rounded corner is; the design value where there is no other.
    double getRoundCorner() const;
    double getRoundCornerValue() const { return roundCorner_.design; }
    void setRoundCornerValue(double size) { roundCorner_.design = size; }

    Text getViewName() const override { return u"VSRectangle"; }

protected:
    void describe(Fields& f) override;

private:
    Designed<double> roundCorner_{kNaN, kNaN};
};

class OvalVSAssemblyInfo : public ShapeVSAssemblyInfo
{
    CLASS_NAME(OvalVSAssemblyInfo, ShapeVSAssemblyInfo, "quorvane.fl.data.vs.OvalVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.OvalVSAssemblyInfo")
public:
    Text getViewName() const override { return u"VSOval"; }
};

}  // namespace fl
