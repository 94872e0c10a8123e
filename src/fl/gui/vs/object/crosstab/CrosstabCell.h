#pragma once

#include "fl/gui/vs/object/table/cell/TableCell.h"

namespace fl {

class AnalyzerAction;
class Crosstable;
class Image2;

// A cell of a crosstab. Its data ref is the dimension of a header, or the measure of a value. If a header can
// be opened or closed, there is a sign on its left.
class CrosstabCell : public TableCell
{
    CLASS_NAME(CrosstabCell, TableCell, "quorvane.fl.gui.vs.object.CrosstabCell")
public:
    explicit CrosstabCell(Crosstable* table = nullptr);

    // The field whose name the cell shows, if the cell isn't one of its values.
    void setHeaderRef(const Ref<DataRef>& ref) { headerRef_ = ref; }
    const Ref<DataRef>& boundRef() const { return getDataRef() ? getDataRef() : headerRef_; }

    // "+" opens the next level, "-" closes it.
    void setDrillOp(const Text& op) { drillOp_ = op; }
    bool canDrill() const;
    Ref<AnalyzerAction> createDrillAction() const;
    void setDrillOpVisible(bool visible);

    void clear() override;

protected:
    Ref<Transferable> getDragObject() const override;
    void update(double width, double height) override;

private:
    void signTapped(Event& event);

    Ref<DataRef> headerRef_;
    Text drillOp_;
    Ref<Image2> sign_;
};

}  // namespace fl
