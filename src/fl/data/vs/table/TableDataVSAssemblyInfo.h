#pragma once

#include "fl/data/vs/DataVSAssemblyInfo.h"

#include <map>

namespace fl {

class SortInfo;
class TableHighlightAttr;
class TableHyperlinkAttr;

// What all kinds of tables share. Widths and heights are pixels before the sheet's fonts are scaled, NaN
// where none is set.
class TableDataVSAssemblyInfo : public DataVSAssemblyInfo,
                                public CompositeVSAssemblyInfo,
                                public TipVSAssemblyInfo
{
    CLASS_NAME(TableDataVSAssemblyInfo, DataVSAssemblyInfo, "quorvane.fl.data.vs.TableDataVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.TableDataVSAssemblyInfo")
public:
    TableDataVSAssemblyInfo();

    const Text& getTableStyle() const { return style_.runtime; }
    const Text& getTableStyleValue() const { return style_.design; }
    void setTableStyleValue(const Text& name) { style_.design = name; }
    // Whether the object is only as high as its rows.
    bool isShrink() const { return shrinks_.runtime; }
    void setShrink(bool flag) { shrinks_.runtime = flag; }
    bool isShrinkValue() const { return shrinks_.design; }
    void setShrinkValue(bool flag) { shrinks_.design = flag; }
    // Whether viewers may change its columns.
    bool isEnableAdhoc() const { return isAdhoc_.runtime; }
    void setEnableAdhoc(bool flag) { isAdhoc_.runtime = flag; }
    bool isEnableAdhocValue() const { return isAdhoc_.design; }
    void setEnableAdhocValue(bool flag) { isAdhoc_.design = flag; }

    const Ref<TableHyperlinkAttr>& getHyperlinkAttr() const { return links_; }
    void setHyperlinkAttr(const Ref<TableHyperlinkAttr>& links) { links_ = links; }
    const Ref<TableHighlightAttr>& getHighlightAttr() const { return highlights_; }
    void setHighlightAttr(const Ref<TableHighlightAttr>& highlights) { highlights_ = highlights; }
    virtual Ref<SortInfo> getSortInfo() const { return sort_; }
    void setSortInfo(const Ref<SortInfo>& sort) { sort_ = sort; }

    double getRowHeight(int row) const { return lengthAt(rowHeights_, row); }
    void setRowHeight(int row, double height) { rowHeights_[row] = height; }
    // The runtime width where there is one, else the design width.
    double getColumnWidth(int col) const;
    double getRColumnWidth(int col) const { return lengthAt(widths_.runtime, col); }
    void setColumnWidth(int col, double width) { widths_.runtime[col] = width; }
    double getColumnWidthValue(int col) const { return lengthAt(widths_.design, col); }
    void setColumnWidthValue(int col, double width) { widths_.design[col] = width; }
    // Forgets the design widths; runtime widths stay.
    void resetColumnWidth();
    bool isExplicitTableWidth() const { return isExplicitWidth_; }
    void setExplicitTableWidth(bool flag) { isExplicitWidth_ = flag; }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    using Lengths = std::map<int, double>;

    static double lengthAt(const Lengths& lengths, int index);

    Designed<Text> style_;
    Designed<bool> shrinks_;
    Designed<bool> isAdhoc_;
    Ref<TableHyperlinkAttr> links_;
    Ref<TableHighlightAttr> highlights_;
    Ref<SortInfo> sort_;
    Designed<Lengths> widths_;
    Lengths rowHeights_;
    bool isExplicitWidth_ = false;
};

}  // namespace fl
