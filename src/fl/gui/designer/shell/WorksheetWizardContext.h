#pragma once

#include "fl/gui/designer/shell/TabbedViewContext.h"

namespace fl {

// The context of a page that makes one worksheet from a query or from a file, saves it and reports back. The
// worksheet itself never shows: all that the user does is done in dialogs.
class WorksheetWizardContext : public TabbedViewContext
{
    CLASS_NAME(WorksheetWizardContext, TabbedViewContext, "quorvane.fl.gui.WorksheetWizardContext")
public:
    // ---- From the host.
    void setRoot(const Ref<platform::Component>& root) { root_ = root; }
    Ref<platform::Component> getRoot() const override { return root_.lock(); }
    void setFolder(const Text& path) { folder_ = path; }
    const Text& getFolder() const { return folder_; }

    void editWorksheet(const SheetOpening& sheet) override;
    void executeCommand(const Ref<AssetCommand>& command, const Observer& observer) override;
    bool asksForVariables() const override { return false; }
    bool isAssetTreeOpened(const Ref<AssetEntry>& entry) const override;
    void setFaceIDs(int type, const List<Text>& ids) override { faces_[type] = ids; }
    List<Text> getFaceIDs(int type) const override;
    bool resetTitle(const Text& id, const Text& title) override { return true; }

    // Asks where the worksheet goes, beginning at the folder that the page names.
    void showSaveWorksheetDialog();
    void saveDeclined(bool nameTaken) override;
    // Leaves the wizard for the designer's page.
    void showBlankWorksheet();
    void closeWizard(bool created);
    void closeEA() override { report(true); }

protected:
    void initClasses() override;
    bool isEV() const override { return false; }
    void showWorksheet(const Ref<AbstractGridPane>& pane, const SheetOpening& sheet) override;
    void paneClosed(const IRef<GridContext>& sheet, const Ref<AssetEntry>& entry) override;

private:
    static void report(bool created);

    Weak<platform::Component> root_;
    Text folder_;
    Text sheetID_;
    std::map<int, List<Text>> faces_;
};

}  // namespace fl
