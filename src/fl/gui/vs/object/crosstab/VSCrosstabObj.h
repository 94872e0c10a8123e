/*
 * Declares a view that wraps a crosstab grid and answers to the sheet for it. Placement, modes,
 * selection and data calls arrive through the overrides of several base interfaces, while the view
 * itself holds little more than the grid and a lens. The hooks with which a view would paint a
 * background, borders or a mask are empty here, and those that would accept a drop refuse it.
 */
#pragma once

#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/object/table/BindingPane.h"
#include "fl/gui/vs/pane/DetailSource.h"

namespace fl {

// Declared without its header, since this class just names it in a reference and a Ref. Code that
// calls into the grid needs the full type.
class Crosstable;

// A crosstab on a sheet. It has the place that the info gives it, and is filled by its grid, which draws it
// and handles touches.
class VSCrosstabObj : public BoundTable<VSObjectObj, VSCrosstab>,
                      public virtual VSAnnotatable,
                      public DetailSource
{
    CLASS_NAME(VSCrosstabObj, VSObjectObj, "quorvane.fl.gui.vs.object.VSCrosstabObj")
public:
    Crosstable& getCrossTab() const;

    void setVSContext(EVPane* pane) override;
    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void setMaxMode(bool is) override;
    void setInMaxMode(bool is) override;
    void setTipViewMode(bool is) override;
    void setPopComponentMode(bool is) override;
    Position getPixelPosition() const override;
    Dimension getPixelSize() const override;
    void layoutVSObject() override;
    void refresh() override;
    void setVisible(bool visible) override;
    void setFocus() override;
    void clear() override;

    void setData(const Ref<VSTableLens>& lens, int start, int count, bool completed, int mode) override;
    void setCount(int count, bool changed = false) override;
    void loadTableLensCount(bool completed) override;
    int getDataIndex() const override;
    void resetDataIndex(int index) override;
    int getColumnIndex() const override;
    void resetColumnIndex(int index) override;
    // Hands out the Ref as it is held, so a caller must expect null as long as no lens has been
    // stored.
    Ref<VSTableLens> getEmbeddedLens() const override { return lens_; }
    std::optional<Anchor> getAnnotationAnchor(int row, int col, const Text& measure) const override;

    bool isComposite() const override { return true; }
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    bool isPartSelected() const override;
    void clearSelectedCells() override;
    Ref<Object> marked() const override;
    void restoreMarked(const Ref<Object>& marked) override;
    Ref<ValueList> getSelectedDataCells() const override;
    void showDetails(const Value& format, const Value& column) override;
    void resetShowDetail() override;
    void refreshMobileActions() override;

    // ---- In a designer.

    Observer getBindingPane() const override { return Observer(getEditPane()); }
    // getBindingPane wraps this result in an Observer, so a change here changes both.
    Ref<Object> getEditPane() const override;
    Text getAdvancedStatus() const override;
    void createOwnMenu(ObjectMenu& menu) override;
    std::vector<platform::Component*> getMoveObject() override;
    std::vector<double> getXBoundaries() const override;
    // Belongs together with isDragAccepted and isDropZone: the three refuse alike, whatever the
    // payload. Changing one alone would make their answers disagree.
    bool supportsDnd() const override { return false; }
    bool isDragAccepted(const Ref<Transferable>&) override { return false; }

protected:
    void constructed() override;
    bool isInTabOrder() const override { return false; }
    void createChildren() override;
    void processInfoChanged() override;
    bool layoutDependsOn(const platform::DisplayObject&) const override { return false; }
    // Empty on purpose, like drawBorders: the grid fills the view and does the drawing.
    void drawBackground(double) override {}
    void drawBorders() override {}
    void setMaskVisible(bool) override {}
    void showMobileMinibarClick(platform::PointerEvent&) override {}
    void createEditMenu(ObjectMenu& menu) override;
    void createRuntimeMenu(ObjectMenu& menu) override;
    bool isDropZone() override { return false; }

private:
    // Sends a copy, so that the event that came in is not itself dispatched a second time from
    // this view.
    void passOn(Event& event) { send(event.copy()); }

    Ref<Crosstable> grid_;
    Ref<VSTableLens> lens_;
};

}  // namespace fl
