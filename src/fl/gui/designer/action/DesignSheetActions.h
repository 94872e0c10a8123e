#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/action/AnalyzerAction.h"

// What a designer does with a viewsheet as a whole.
namespace fl {

class AssetEntry;
class EVPane;

// An action on the viewsheet in front; it is enabled while that is no preview.
class DesignAction : public ActionOn<AnalyzerContext>
{
public:
    bool isEnabled() const override { return designPane(); }

protected:
    DesignAction(AnalyzerContext* context, const Text& label, const Text& mnemonic = {},
                 const Text& description = {}, bool toggle = false);

    EVPane* pane() const;
    // None for a preview.
    EVPane* designPane() const;
    // None while a layout is edited, too.
    EVPane* masterPane() const;
};

class SaveVSAction : public DesignAction
{
    CLASS_NAME(SaveVSAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SaveVSAction")
public:
    explicit SaveVSAction(AnalyzerContext* context = nullptr, bool closeVS = false, bool openVS = false);

    // From a button, a sheet that is saved under a new name is always opened again under that.
    void setEvtFlag(bool isFromButton) { buttonEvt_ = isFromButton; }
    void actionPerformed(Event* event = nullptr) override;

private:
    const bool closeVS_;
    const bool openVS_;
    bool buttonEvt_ = true;
};

class SaveVSAsAction : public DesignAction
{
    CLASS_NAME(SaveVSAsAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SaveVSAsAction")
public:
    explicit SaveVSAsAction(AnalyzerContext* context = nullptr)
        : DesignAction(context, u"Save As", u"F12", u"fl.action.saveVSAsDescription")
    {}
    void actionPerformed(Event* event = nullptr) override;
};

// The root of the dialog for a new viewsheet, which sends `change` from its window.
class AssetEntryChooser
{
public:
    virtual Ref<AssetEntry> getAssetEntry() const = 0;

protected:
    ~AssetEntryChooser() = default;
};

class NewViewsheetAction : public DesignAction
{
    CLASS_NAME(NewViewsheetAction, AnalyzerAction, "quorvane.fl.gui.vs.action.NewViewsheetAction")
public:
    // When no dialog is shown, the sheet is bound to what is selected in the tree.
    explicit NewViewsheetAction(AnalyzerContext* context = nullptr, bool showDlg = false)
        : DesignAction(context, u"New Viewsheet", {}, u"fl.action.newViewsheetDes"), showDlg_(showDlg)
    {}

    bool isEnabled() const override { return subject(); }
    void actionPerformed(Event* event = nullptr) override;

private:
    const bool showDlg_;
};

// A print layout is shown as a PDF.
class PreviewVSAction : public DesignAction
{
    CLASS_NAME(PreviewVSAction, AnalyzerAction, "quorvane.fl.gui.vs.action.PreviewVSAction")
public:
    explicit PreviewVSAction(AnalyzerContext* context = nullptr)
        : DesignAction(context, u"Preview", u"Ctrl+Shift+T", u"fl.action.previewVSDescription")
    {}
    void actionPerformed(Event* event = nullptr) override;
};

class ShowVSPropertyAction : public DesignAction
{
    CLASS_NAME(ShowVSPropertyAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ShowVSPropertyAction")
public:
    explicit ShowVSPropertyAction(AnalyzerContext* context = nullptr)
        : DesignAction(context, u"Options", {}, u"fl.action.showVSPropertyDes")
    {
        setShowDialog(true);
    }
    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
