#pragma once

#include "fl/gui/vs/object/table/cell/TableCell.h"

namespace fl {

class AnalyzerAction;
class Crosstable;
class Image2;

// Any cell of a crosstab. Its data ref is the dimension of a header or the measure of a value. A header that
// can be drilled shows a sign for that at its left.
class CrosstabCell : public TableCell
{
    CLASS_NAME(CrosstabCell, TableCell, "quorvane.fl.gui.vs.object.CrosstabCell")
public:
    explicit CrosstabCell(Crosstable* table = nullptr);

    // The field that a header names, without being one of its values.
    void setHeaderRef(const Ref<DataRef>& ref) { headerRef_ = ref; }
    const Ref<DataRef>& boundRef() const { return getDataRef() ? getDataRef() : headerRef_; }

    // "+" down, "-" up.
    void setDrillOp(const Text& op) { drillOp_ = op; }
    bool canDrill() const;
    Ref<AnalyzerAction> createDrillAction() const;
    void setDrillOpVisible(bool visible);

    bool isFlyoverCell() const override;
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
