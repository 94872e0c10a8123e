#pragma once

#include "fl/gui/grid/GridObject.h"

namespace fl {

class AbstractResizeBox;
class AssemblyInfo;
class SourceMark;

// A grid object whose cells an assembly info tells: the view of a viewsheet object, the box of a worksheet's.
class AbstractGridObject : public GridObject
{
    CLASS_NAME(AbstractGridObject, GridObject, "quorvane.fl.gui.AbstractGridObject")

public:
    GridContext* getGridContext() const override = 0;

    Position getGridPosition() const override;
    void setGridPosition(const Position& position) override;
    Dimension getGridSize() const override;
    void setGridSize(const Dimension& size) override;
    bool intersects(const GridObject& other) const override;
    Dimension getDisplaySize() const override { return {width(), height()}; }

    bool isSelected() const override { return selected_; }
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    Ref<AnalyzerAction> createPropertyAction() override;

    bool copySource() const override { return isCopySource_; }
    void setCopySource(bool is) override { setSourceFlag(isCopySource_, is); }
    bool cutSource() const override { return isCutSource_; }
    void setCutSource(bool is) override { setSourceFlag(isCutSource_, is); }
    void refreshSource() override;

    // None until it was needed.
    AbstractResizeBox* getResizeBox() const;
    void startMove() override;
    void refreshResizeBox() override;
    void activateResizeBox() override;
    bool isResizeBoxVisible() const;
    bool isResizeBoxResizing() const;

    void clear() override;

protected:
    virtual AssemblyInfo* getAssemblyInfo0() const { return nullptr; }
    // Takes the former box off the sheet.
    void setResizeBox(const Ref<AbstractResizeBox>& box);
    // Lets the press that selected the object go on as a move.
    void dispatchMove(platform::PointerEvent& press);

private:
    void setSourceFlag(bool& flag, bool value);

    Ref<AbstractResizeBox> resizeBox_;
    Ref<SourceMark> sourceMark_;
    bool selected_ = false;
    bool isCopySource_ = false;
    bool isCutSource_ = false;
};

}  // namespace fl
