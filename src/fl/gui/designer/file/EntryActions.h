#pragma once

#include "fl/gui/action/AnalyzerAction.h"

// What is done to the entries of the repository.
namespace fl {

class AnalyzerContext;
class AssetEntry;
class AssetTree;

// Opens a sheet, or brings it to the front. The entry that it is given serves once; then it is the selected
// one.
class OpenAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(OpenAction, AnalyzerAction, "quorvane.fl.gui.ws.action.OpenAction")
public:
    explicit OpenAction(AnalyzerContext* context, const Ref<AssetEntry>& entry = {}, const Text& eid = {});

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    Ref<AssetEntry> entry() const;

    Ref<AssetEntry> entry_;
    // The id of the sheet that embeds it.
    Text eid_;
};

class NewFolderAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(NewFolderAction, AnalyzerAction, "quorvane.fl.gui.ws.action.NewFolderAction")
public:
    NewFolderAction(AnalyzerContext* context, AssetTree* tree);

    void actionPerformed(Event* event = nullptr) override;

private:
    void named(Event& event);

    Weak<AssetTree> tree_;
};

// Opens the editor on a row. The tree sends the new name.
class RenameEntryAction : public ActionOn<AssetTree>
{
    CLASS_NAME(RenameEntryAction, AnalyzerAction, "quorvane.fl.gui.ws.action.RenameEntryAction")
public:
    explicit RenameEntryAction(AssetTree* tree);

    void actionPerformed(Event* event = nullptr) override;

    int selectedIndex = -1;
};

class DeleteEntryAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(DeleteEntryAction, AnalyzerAction, "quorvane.fl.gui.ws.action.DeleteEntryAction")
public:
    DeleteEntryAction(AnalyzerContext* context, AssetTree* tree);

    void actionPerformed(Event* event = nullptr) override;

private:
    Weak<AssetTree> tree_;
};

}  // namespace fl
