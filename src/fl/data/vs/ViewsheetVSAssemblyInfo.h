#pragma once

#include "fl/data/vs/VSAssemblyInfo.h"
#include "platform/display/Geometry.h"

namespace fl {

class AssetEntry;

// A viewsheet inside a viewsheet. A sheet has one of itself too, which says what actions it offers.
class ViewsheetVSAssemblyInfo : public VSAssemblyInfo
{
    CLASS_NAME(ViewsheetVSAssemblyInfo, VSAssemblyInfo, "quorvane.fl.data.vs.ViewsheetVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.ViewsheetVSAssemblyInfo")
public:
    bool isResizable() const { return false; }
    // How many objects it has, and how many of them are primary.
    double getAssemblyCount() const { return assemblyCount_; }
    void setAssemblyCount(double count) { assemblyCount_ = count; }
    double getPrimaryCount() const { return primaryCount_; }
    void setPrimaryCount(double count) { primaryCount_ = count; }
    const Ref<AssetEntry>& getEntry() const { return entry_; }
    void setEntry(const Ref<AssetEntry>& entry) { entry_ = entry; }
    // The absolute names of its objects.
    const List<Text>& getChildAssemblies() const { return children_; }

    // Its grid, in pixels; none before the server has sent it.
    const List<double>& getRowHeights() const { return rowHeights_; }
    const List<double>& getColWidths() const { return colWidths_; }
    // The cells that its objects cover.
    const std::optional<platform::Rect>& getAssemblyBounds() const { return bounds_; }
    const std::optional<Dimension>& getPixelSize() const { return pixelSize_; }

    Text getViewName() const override { return u"ViewsheetObject"; }

protected:
    void describe(Fields& f) override;

private:
    double assemblyCount_ = 0;
    double primaryCount_ = 0;
    Ref<AssetEntry> entry_;
    List<Text> children_ = make<ListObject<Text>>();
    List<double> rowHeights_;
    List<double> colWidths_;
    std::optional<platform::Rect> bounds_;
    std::optional<Dimension> pixelSize_;
};

}  // namespace fl
