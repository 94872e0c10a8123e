#pragma once

#include "fl/gui/ws/table/WSDataTable.h"

namespace fl {

class EVPane;
class HyperlinkEntry;

// A table that is shown for its data: it fills its pane. With the id of a viewsheet it lists the rows behind
// an object there, and its cells may be links.
class WSPreviewTable : public WSDataTable
{
    CLASS_NAME(WSPreviewTable, WSDataTable, "quorvane.fl.gui.ws.WSPreviewTable")
public:
    ~WSPreviewTable() override;

    const Text& getViewsheetID() const { return viewsheetID_; }
    void setViewsheetID(const Text& id);
    const Text& getVSAssembly() const { return assembly_; }
    void setVSAssembly(const Text& name) { assembly_ = name; }
    void setSheetName(const Text& name) { sheetName_ = name; }
    bool isDetailPane() const override { return bool(viewsheetID_); }
    bool isShowDataPane() const override;
    bool hasColumnMenus() const override;

    // Pixels that stay free at the pane's edge.
    static constexpr double getBorderGap() { return 1; }
    // Takes as many rows as the pane has room for.
    void autoSize();
    Actions getActions() override;
    // Fills the menu of the cell under the pointer, for whoever attaches one.
    void menuSelected(ContextMenu& menu);

protected:
    void decorate(WSCell::Look& look, int row, int col) const override;
    void resetRealSize() override;
    void constructed() override;
    void updateDisplayList(double width, double height) override;

private:
    double fittingWidth() const;
    EVPane* viewsheet() const;
    List<Ref<HyperlinkEntry>> linksAt(platform::Point onStage) const;
    void keyHeard(platform::KeyEvent& event);
    void pointerHeard(platform::PointerEvent& event);
    void tapped(platform::PointerEvent& event);

    Text viewsheetID_;
    Text assembly_;
    Text sheetName_;
    int handCursor_ = 0;
};

}  // namespace fl
