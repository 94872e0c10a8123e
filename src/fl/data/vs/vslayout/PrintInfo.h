#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Geometry.h"

#include <optional>

namespace fl {

// The page that a viewsheet is printed on.
class PrintInfo : public XMLCloneable, public AssetObject
{
    CLASS_NAME(PrintInfo, XMLCloneable, "quorvane.fl.data.vs.vslayout.PrintInfo",
               "quorvane.uql.viewsheet.vslayout.PrintInfo")
public:
    static constexpr double INCH_MM = 25.4;
    static constexpr double INCH_POINT = 72;
    // The paper type of a page of any size.
    static constexpr char16_t CUSTOM_SIZE[] = u"Custom Size";
    // Units; a page in any other is measured in points.
    static constexpr char16_t INCHES[] = u"inches";
    static constexpr char16_t MILLIMETRES[] = u"mm";

    explicit PrintInfo(const Text& paperType = {}, const std::optional<Dimension>& size = {}, double top = 0,
                       double left = 0, double bottom = 0, double right = 0, const Text& unit = INCHES);

    const Text& getPaperType() const { return paperType_; }
    void setPaperType(const Text& type) { paperType_ = type; }
    const std::optional<Dimension>& getSize() const { return size_; }
    void setSize(const std::optional<Dimension>& size) { size_ = size; }
    // The unit of the size alone: all else is in inches.
    const Text& getUnit() const { return unit_; }
    void setUnit(const Text& unit) { unit_ = unit; }
    // None without a size.
    std::optional<Dimension> getSizeInPoints() const;

    double getMarginTop() const { return marginTop_; }
    void setMarginTop(double inches) { marginTop_ = inches; }
    double getMarginLeft() const { return marginLeft_; }
    void setMarginLeft(double inches) { marginLeft_ = inches; }
    double getMarginBottom() const { return marginBottom_; }
    void setMarginBottom(double inches) { marginBottom_ = inches; }
    double getMarginRight() const { return marginRight_; }
    void setMarginRight(double inches) { marginRight_ = inches; }
    double getHeaderFromEdge() const { return headerFromEdge_; }
    void setHeaderFromEdge(double inches) { headerFromEdge_ = inches; }
    double getFooterFromEdge() const { return footerFromEdge_; }
    void setFooterFromEdge(double inches) { footerFromEdge_ = inches; }
    double getPageNumberingStart() const { return firstPage_; }
    void setPageNumberingStart(double page) { firstPage_ = page; }

protected:
    void describe(Fields& f) override;

private:
    Text paperType_;
    std::optional<Dimension> size_;
    double marginTop_;
    double marginLeft_;
    double marginBottom_;
    double marginRight_;
    double headerFromEdge_ = 0.5;
    double footerFromEdge_ = 0.75;
    double firstPage_ = 0;
    Text unit_;
};

}  // namespace fl
