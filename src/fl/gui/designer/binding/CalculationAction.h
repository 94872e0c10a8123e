#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/widget/list/CalculationActions.h"

namespace fl {

class CalculateRef;
class CreateCalcDialog;
class FormulaField;
class InputNameEvent;

// Makes a calculated field on a source, or edits one. It asks the server for the columns of the source, the
// user for a name where the field is new, and opens the formula editor. The measures of a cube have a dialog
// of their own.
class CalculationAction : public AnalyzerAction, public WSObserver
{
    CLASS_NAME(CalculationAction, AnalyzerAction, "quorvane.fl.gui.vs.action.CalculationAction")
public:
    // The entry is the field when it edits, else the source.
    CalculationAction(bool edit, const CalculatedField& field);

    // From now on the trees offer these actions.
    static void install();

    bool isEnabled() const override { return true; }
    void actionPerformed(Event* event = nullptr) override;
    void notify(const Text& name, const Value& body) override;

private:
    void send(const Ref<AssetEvent>& event, const Observer& observer);
    Ref<AssetEntry> sourceEntry() const { return edit_ ? nullptr : entry_; }
    Ref<AssetEntry> fieldEntry() const { return edit_ ? entry_ : nullptr; }
    Text tableName() const;
    // None for a new field.
    Text formerName() const;
    void distribute(const ColumnSelection& selection);
    // Tells the user when the name is taken.
    bool refusesAsDuplicate(const Text& name) const;

    void askForName();
    void nameGiven(CreateCalcDialog& dialog, const InputNameEvent& answer);
    void openEditor(const Text& name);
    // False when it is refused.
    bool finish(const FormulaField& formula, const Observer& editor, bool checks);
    void openMeasureDialog();
    Ref<CalculateRef> editedMeasure(const Text& path) const;

    const bool edit_;
    const Weak<AnalyzerContext> context_;
    const Weak<Object> sheet_;
    const Ref<AssetEntry> entry_;
    const Text vsname_;
    const Weak<Object> observer_;
    const List<Ref<AssetTreeNode>> cubeMeasures_;
    const Text dimtype_;

    // What a field can be calculated from, by its kind; and all whose names are taken.
    const Ref<ColumnSelection> columns_;
    const Ref<ColumnSelection> aggregates_;
    const Ref<ColumnSelection> allcolumns_;
    std::vector<Text> calcFieldsGroup_;
    bool sqlMergeable_ = false;
    bool isAggregate_ = false;
    Weak<RemoteWindow> win_;
};

// Removes a calculated field, after asking the user.
class RemoveCalcAction : public AnalyzerAction
{
    CLASS_NAME(RemoveCalcAction, AnalyzerAction, "quorvane.fl.gui.vs.action.RemoveCalcAction")
public:
    explicit RemoveCalcAction(const CalculatedField& field);

    bool isEnabled() const override { return true; }
    void actionPerformed(Event* event = nullptr) override;

    // The table as events name it: by the source where there is one. None when the entry doesn't tell.
    static Text getTableName(const Ref<AssetEntry>& source, const Ref<AssetEntry>& field);
    static Text getNameFromPath(const Text& path);
    // Whether they belong to a cube that takes calculated measures.
    static bool isCube(const Ref<AssetEntry>& source, const Ref<AssetEntry>& field);

private:
    const Weak<Object> sheet_;
    const Ref<AssetEntry> entry_;
    const Text vsname_;
    const Weak<Object> observer_;
};

}  // namespace fl
