#pragma once

#include "fl/widget/base/UIComponent2.h"

#include <map>
#include <vector>

namespace fl {

class GridAxis;

// One cell of the header: the number of a row, the letters of a column, or the corner.
class GridLabel : public UIComponent2
{
    CLASS_NAME(GridLabel, UIComponent2, "quorvane.fl.gui.GridLabel")
public:
    // With a line along its outer left or top edge.
    explicit GridLabel(bool left0 = false, bool top0 = false);

    Text label() const;
    void setLabel(const Text& text);
    bool selected() const { return selected_; }
    void setSelected(bool selected);
    bool bold() const;
    void setBold(bool bold);

protected:
    void updateDisplayList(double width, double height) override;
    void paint() override;

private:
    const Ref<platform::Label> label_;
    const bool left0_;
    const bool top0_;
    bool selected_ = false;
};

// A side of the header. Its labels are made when they first come into sight.
class GridLabelPane : public UIComponent2
{
    CLASS_NAME(GridLabelPane, UIComponent2, "quorvane.fl.gui.GridLabelPane")
public:
    GridLabelPane();

    int getLabelCount() const { return int(slots_.size()); }
    // A slot for each row or column, at its place. Labels past the last one go.
    void layoutLabels(const GridAxis& axis);
    // Makes the labels that reach into this part of the canvas.
    void updateLabels(const platform::Rect& inSight);
    // None for one that was never in sight.
    GridLabel* getGridLabel(int index) const;

    // In the order in which they were selected.
    const std::vector<int>& getSelectedLabels() const { return selected_; }
    bool isSelectedLabel(int index) const;
    void setSelectedLabel(int index, bool selected);
    // Clears all labels, or all but one.
    void clearSelectedLabels(int except = -1);

protected:
    virtual Ref<GridLabel> createGridLabel(int index) const = 0;
    virtual platform::Rect slotOf(double start, double size) const = 0;
    virtual bool isInSight(const platform::Rect& slot, const platform::Rect& inSight) const = 0;

    void measure() override;
    bool layoutDependsOn(const platform::DisplayObject& child) const override { return false; }

private:
    void place(GridLabel& label, int index) const;

    std::vector<platform::Rect> slots_;
    std::map<int, Ref<GridLabel>> labels_;
    std::vector<int> selected_;
};

// "1", "2" ... down the left.
class VGridLabelPane : public GridLabelPane
{
    CLASS_NAME(VGridLabelPane, GridLabelPane, "quorvane.fl.gui.VGridLabelPane")
protected:
    Ref<GridLabel> createGridLabel(int index) const override;
    platform::Rect slotOf(double start, double size) const override;
    bool isInSight(const platform::Rect& slot, const platform::Rect& inSight) const override;
};

// "A" ... "Z", "AA" ... along the top.
class HGridLabelPane : public GridLabelPane
{
    CLASS_NAME(HGridLabelPane, GridLabelPane, "quorvane.fl.gui.HGridLabelPane")
public:
    static Text columnName(int index);

protected:
    Ref<GridLabel> createGridLabel(int index) const override;
    platform::Rect slotOf(double start, double size) const override;
    bool isInSight(const platform::Rect& slot, const platform::Rect& inSight) const override;
};

}  // namespace fl
