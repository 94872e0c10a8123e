#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

class InputNameDialog;
class InputNameEvent;
class VSDimensionRef;

// Combines values of a dimension into a named group, renames a group, or dissolves it. It is offered on the
// labels and legends of a chart, and on the headers of a crosstab.
class GroupAction : public AnalyzerAction, public WSObserver
{
    CLASS_NAME(GroupAction, AnalyzerAction, "quorvane.fl.gui.vs.action.GroupAction")
public:
    // The part of the object in which the values were selected.
    static constexpr char16_t DATA_GROUP[] = u"0";
    static constexpr char16_t COLOR_GROUP[] = u"1";
    static constexpr char16_t SHAPE_GROUP[] = u"2";
    static constexpr char16_t SIZE_GROUP[] = u"3";

    struct Selection
    {
        std::vector<Text> values;
        Ref<VSDimensionRef> dimension;
        Text groupType = DATA_GROUP;
        // The name of a group that is among the values. If it is the only value, it can be renamed.
        Text groupName = {};
        // All other values, whose names can't be used for a group. When they aren't known, the server is
        // asked.
        std::optional<std::vector<Text>> others = {};
        // Other refs that must get the same groups.
        std::vector<Ref<VSDimensionRef>> targets = {};
    };

    GroupAction(VSObject* view, Selection selection, bool isGrouping);

    static bool containsGroup(const VSDimensionRef* dimension, const std::vector<Text>& values);
    // The actions for a selection. A single value can only be grouped with `groupsOne`.
    static Actions offered(VSObject* view, Selection selection, bool groupsOne);

    bool isEnabled() const override { return true; }
    void actionPerformed(Event* event = nullptr) override;
    // Called with the answer whether the name is free.
    void notify(const Text& name, const Value& body) override;

private:
    bool isRenaming() const { return selection_.values.size() == 1 && selection_.groupName; }
    void askForName();
    void nameGiven(InputNameEvent& event);
    void closeDialog();
    void applyName();
    void rename(const Text& name) const;
    void group(const Text& name) const;
    void ungroup() const;
    void sendBinding() const;

    Weak<VSObject> view_;
    // The info of the object that the dimension belongs to.
    const Ref<VSAssemblyInfo> info_;
    const Selection selection_;
    const bool isGrouping_;
    // While the dialog is open, it keeps the action alive.
    Weak<InputNameDialog> dialog_;
    // What its OK has asked for, until it closes.
    Text name_;
};

}  // namespace fl
