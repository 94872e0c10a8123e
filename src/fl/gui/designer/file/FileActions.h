#pragma once

#include "fl/gui/action/AnalyzerAction.h"

// What is done to a worksheet as a file of the repository.
namespace fl {

class AnalyzerContext;
class AssetEntry;
class RefreshTreeEvent;
class WSContext;

// Asks for the repository with the folders that the context shows open.
Ref<RefreshTreeEvent> refreshOfTree(const AnalyzerContext& context, const Ref<AssetEntry>& entry = {});

// An action of the composer as a whole. It is enabled while a worksheet that is no preview is in front.
class ComposerAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(ComposerAction, AnalyzerAction, "quorvane.fl.gui.ws.action.ComposerAction")
public:
    ComposerAction(AnalyzerContext* context, const Text& label, const Text& shortcut, const Text& description,
                   bool toggle = false);

    bool isEnabled() const override;

protected:
    // That worksheet, or none.
    IRef<WSContext> worksheet() const;
    // Its own keys, and these.
    List<Text> idsWith(std::initializer_list<Text> more) const;
};

// Sends an event that has nothing to tell.
template <class PlainEvent>
class ComposerEventAction : public ComposerAction
{
public:
    using ComposerAction::ComposerAction;

    void actionPerformed(Event* = nullptr) override
    {
        if (isEnabled())
            subject()->fireAssetEvent(make<PlainEvent>());
    }
};

// The root of the dialog for a new worksheet. It sends `change` from its window when the user has chosen.
class WorksheetTypeChoice
{
public:
    static constexpr int SQL_QUERY = 0;
    static constexpr int UPLOADED_FILE = 1;

    // Any other number is a blank worksheet.
    virtual int getWorksheetType() const = 0;

protected:
    ~WorksheetTypeChoice() = default;
};

class NewWorksheetAction : public ComposerAction
{
    CLASS_NAME(NewWorksheetAction, ComposerAction, "quorvane.fl.gui.ws.action.NewWorksheetAction")
public:
    explicit NewWorksheetAction(AnalyzerContext* context, bool showDialog = false);

    List<Text> getIDs() const override;
    bool isEnabled() const override { return subject(); }
    void actionPerformed(Event* event = nullptr) override;
};

// Saves in place, or asks for a name. The flags say whether the sheet is closed then, and opened again.
class SaveAction : public ComposerAction
{
    CLASS_NAME(SaveAction, ComposerAction, "quorvane.fl.gui.ws.action.SaveAction")
public:
    explicit SaveAction(AnalyzerContext* context, bool closeWS = false, bool openWS = false);

    // From a button, a sheet that gets a name is always opened anew under it.
    void setEvtFlag(bool isFromButton) { buttonEvt_ = isFromButton; }

    List<Text> getIDs() const override;
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    const bool closeWS_;
    const bool openWS_;
    bool buttonEvt_ = true;
};

class SaveAsAction : public ComposerAction
{
    CLASS_NAME(SaveAsAction, ComposerAction, "quorvane.fl.gui.ws.action.SaveAsAction")
public:
    explicit SaveAsAction(AnalyzerContext* context)
        : ComposerAction(context, u"Save As", u"F12", u"fl.action.saveAsDescription")
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

class ShowWSPropertyAction : public ComposerAction
{
    CLASS_NAME(ShowWSPropertyAction, ComposerAction, "quorvane.fl.gui.ws.action.ShowWSPropertyAction")
public:
    explicit ShowWSPropertyAction(AnalyzerContext* context)
        : ComposerAction(context, u"Options", {}, u"fl.action.showWSPropertyDes")
    {}

    List<Text> getIDs() const override;
    void actionPerformed(Event* event = nullptr) override;
};

// Closes all tabs, and then the designer.
class CloseEAAction : public ComposerAction
{
    CLASS_NAME(CloseEAAction, ComposerAction, "quorvane.fl.gui.ws.action.CloseEAAction")
public:
    explicit CloseEAAction(AnalyzerContext* context)
        : ComposerAction(context, u"Close", {}, u"fl.action.closeEADescription")
    {}

    bool isEnabled() const override { return subject(); }
    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
