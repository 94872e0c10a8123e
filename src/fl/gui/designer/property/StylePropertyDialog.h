#pragma once

#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/widget/base/Application2.h"

namespace fl {

class Button2;
class TabbedPane;

// The frame of the dialogs for the properties of an object: tabs with a pane each, above OK, Cancel and
// Apply. The pane of a tab is its page, or what stands first in that, at any depth.
//
// A dialog adds its `tabbedPane` before it calls `createChildren` of this class. Its `okClicked` ends with
// `closed`, which leaves the dialog open after Apply.
class StylePropertyDialog : public Application2, public ObjectDialog
{
    CLASS_NAME(StylePropertyDialog, Application2, "quorvane.fl.gui.vs.dialog.StylePropertyDialog")
public:
    StylePropertyDialog();

    // ---- These come from its window; none without one.
    Value getProperty(const Text& name) const;
    EVPane* context() const;
    // A copy of the object's info.
    Ref<VSAssemblyInfo> info() const;
    void setInfo(const Ref<VSAssemblyInfo>& info);

    // Set by the actions of charts and crosstabs, for their dialogs.
    bool initing() const { return initing_; }
    void setIniting(bool initing) { initing_ = initing; }
    // True from an Apply until `closed`.
    bool applied() const { return applied_; }

    // Whether the content of a tab is made only when it first shows. Set before the dialog is.
    bool onDemand() const { return tabbedPane && onDemand_; }
    void setOnDemand(bool onDemand) { onDemand_ = onDemand; }
    // Once it was taken away, the Apply button stays away.
    void setApplyNeeded(bool needed);
    void initDefaultFocus();
    void saveAndClose() { okClicked(); }

    List<Text> getIDs() const override;
    void localize() override;
    void setFocusIndex(double index) override;
    void initFocus() override;
    void populate() override;
    void populateTab(int tab);
    // Shows the first tab that refuses what was entered.
    bool update() override;

    Ref<VSAssemblyInfo> shownInfo() const override { return info(); }
    void populateAfterApplied() override { populate(); }

    // May be none.
    Ref<TabbedPane> tabbedPane;

protected:
    // Takes over what was entered.
    virtual void okClicked() {}
    void okClicked0();
    void applyClicked();
    void cancelClicked();

    void createChildren() override;
    void closed() override;
    void entered(platform::KeyEvent&) override { okClicked0(); }
    void escaped(platform::KeyEvent&) override { cancelClicked(); }

    const Ref<Button2> okBtn_;
    const Ref<Button2> cancelBtn_;
    const Ref<Button2> applyBtn_;

private:
    int tabCount() const;
    template <class Pane>
    Pane* paneAt(int tab) const;
    void hookTabs();
    void tabCreated(int tab);

    bool initing_ = false;
    bool applied_ = false;
    bool onDemand_ = false;
};

}  // namespace fl
