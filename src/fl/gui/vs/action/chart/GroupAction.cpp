/*
 * Groups, renames and ungroups values of a dimension in a chart or crosstab. `offered` decides
 * which actions a selection gets. Grouping and renaming ask for a name in a dialog, and a name
 * that can't be judged here is sent to the server, whose answer comes back through `notify`.
 * Ungrouping needs no name and runs at once. Both ways change the selection's dimension first and
 * end in `sendBinding`, which carries the change to the related dimensions and sends the info.
 */
#include "fl/gui/vs/action/chart/GroupAction.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/data/XNamedGroupInfo.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/ws/AssetUtil.h"
#include "fl/data/ws/GroupRef.h"
#include "fl/gui/dialog/InputNameDialog.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/util/Texts.h"
#include "fl/util/XSchema.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/WinManager.h"

namespace fl {

namespace {

// Case doesn't count, so "west" is found among "West" and "East".
bool isAmong(const Text& name, const std::vector<Text>& values)
{
    return std::ranges::any_of(values, [&](const Text& value) {
        return value.string().compare(name.string(), Qt::CaseInsensitive) == 0;
    });
}

// A value that isn't in the list is no error, and the list stays as it is.
void removeFirst(const Ref<ValueList>& order, const Text& value)
{
    if (const int place = Tool::indexOf(order, value); place >= 0)
        order->removeAt(place);
}

// A chart without a binding falls through to the crosstab test and ends in null, like any other
// kind of object.
Ref<AggregateInfo> summaryOf(const Ref<VSAssemblyInfo>& info)
{
    if (const auto* chart = as<ChartVSAssemblyInfo>(info); chart && chart->getVSChartInfo())
        return chart->getVSChartInfo()->getAggregateInfo();
    const auto* crosstab = as<CrosstabVSAssemblyInfo>(info);
    return crosstab && crosstab->getVSCrosstabInfo() ? crosstab->getVSCrosstabInfo()->getAggregateInfo()
                                                     : nullptr;
}

}  // namespace

GroupAction::GroupAction(VSObject* view, Selection selection, bool isGrouping)
    : view_(view), info_(view->getAssemblyInfo()), selection_(std::move(selection)), isGrouping_(isGrouping)
{
    setLabel(!isGrouping ? Text(u"Ungroup") : isRenaming() ? Text(u"Rename") : Text(u"Group"));
    setShowDialog(isGrouping);
}

bool GroupAction::containsGroup(const VSDimensionRef* dimension, const std::vector<Text>& values)
{
    if (!dimension || !dimension->getNamedGroupInfo())
        return false;
    // In a cube, values are whole paths.
    const bool isOfCube = dimension->getRefType() & AbstractDataRef::CUBE;
    for (const Text& group : dimension->getNamedGroupInfo()->groups()) {
        const auto names = [&](const Text& value) {
            return isOfCube ? value.string().endsWith(group.string()) : value == group;
        };
        // One selected value that names a group is enough. Null dimensions and dimensions without
        // groups were turned away above.
        if (std::ranges::any_of(values, names))
            return true;
    }
    return false;
}

Actions GroupAction::offered(VSObject* view, Selection selection, bool groupsOne)
{
    // The selection must have a dimension, as it is used here without a test.
    VSDimensionRef& dimension = *selection.dimension;
    const std::size_t count = selection.values.size();
    const bool canGroup =
        !XSchema::isDateType(dimension.getDataType()) && dimension.getDataType() != XSchema::BOOLEAN;
    // Set before any action is made, because each action takes a copy of the selection.
    selection.groupName = VSUtil::getGroupName(dimension, selection.values);
    Actions actions;
    // A single value that belongs to a group can be renamed whatever its type. A new group needs a
    // type other than date or boolean, and more than one value unless `groupsOne` allows one.
    if ((count == 1 && selection.groupName) || (canGroup && (count > 1 || groupsOne)))
        actions.push_back(make<GroupAction>(view, selection, true));
    if (containsGroup(&dimension, selection.values))
        actions.push_back(make<GroupAction>(view, selection, false));
    return actions;
}

void GroupAction::actionPerformed(Event*)
{
    if (!view_ || !view_->getContext())
        return;
    // Ungrouping is complete in one go. Grouping a single value that is in no group ends with a
    // warning, and any other case goes on to the dialog.
    if (!isGrouping_) {
        ungroup();
        sendBinding();
    } else if (selection_.values.size() < 2 && !selection_.groupName) {
        AlertManager::alert(ContextManager::getString(u"designer.viewsheet.cellGroup.warning"));
    } else {
        askForName();
    }
}

void GroupAction::askForName()
{
    const Ref<InputNameDialog> dialog = as<InputNameDialog>(
        WinManager::showWindow(view_->getContext()->getRoot().get(), true, InputNameDialog::kClass,
                               ContextManager::getString(u"Group Name")));
    dialog_ = dialog;
    dialog->setDescription(u"Group Name");
    dialog->setText(selection_.groupName.orElse(u""));
    dialog->listen(InputNameEvent::NAME_OK, Handler(this, &GroupAction::nameGiven), {.keep = true});
}

void GroupAction::closeDialog()
{
    // The member is emptied before the dialog is removed, so a second call finds nothing to close.
    // It is also fine if the dialog has already gone.
    name_ = {};
    if (const Ref<InputNameDialog> dialog = std::exchange(dialog_, nullptr).lock())
        WinManager::removePopUp(*dialog);
}

void GroupAction::nameGiven(InputNameEvent& event)
{
    if (event.canceled || !view_ || !view_->getContext())
        return closeDialog();
    name_ = Tool::trimString(event.name);
    // With a list of other names, duplicates are settled here and the dialog stays open for
    // another try. Without that list, a name equal to one of the selected values is accepted
    // directly, and any other name is checked by the server first.
    if (selection_.others && isAmong(name_, *selection_.others))
        AlertManager::alert(ContextManager::getString(u"Duplicate Name"));
    else if (selection_.others || isAmong(name_, selection_.values))
        applyName();
    else
        view_->getContext()->fireAssetEvent(make<CheckDuplicateNameEvent>(name_, view_->getName()),
                                            dialog_->submission(this));
}

void GroupAction::notify(const Text& name, const Value& body)
{
    // The answer counts as consent unless its level is an error. On an error the dialog stays
    // open, so the user can enter another name.
    if (name == u"level" && platform::readInt(textOf(body)) != ZandleConstants::ERROR)
        applyName();
}

void GroupAction::applyName()
{
    // An answer can arrive after the dialog was closed. There is no name left then, and nothing
    // may change.
    if (!dialog_ || !name_)
        return;
    // Closing the dialog clears the name and may release what holds this action. The local
    // reference and the copied name keep both usable for the steps that follow.
    const Ref<GroupAction> self(this);
    const Text name = name_;
    closeDialog();
    if (isRenaming())
        rename(name);
    else
        group(name);
    sendBinding();
}

void GroupAction::rename(const Text& name) const
{
    VSDimensionRef& dimension = *selection_.dimension;
    const Text& old = selection_.groupName;
    // The members must be read before the old group is removed, since they are found by its name.
    const List<Text> members = dimension.getGroup(old);
    dimension.removeGroup(old);
    dimension.setGroup(name, members);

    const Ref<ValueList> order = dimension.getManualOrderList();
    // The new name takes the old one's place: A, Old, C becomes A, New, C.
    if (const int place = Tool::indexOf(order, old); place >= 0) {
        order->at(place) = name;
        dimension.setManualOrderList(order);
    }
}

void GroupAction::group(const Text& name) const
{
    VSDimensionRef& dimension = *selection_.dimension;
    // An empty list means that there is no manual order, and none is started here. Otherwise the
    // group replaces its values and goes to the end: A, B, C with A and B grouped as G becomes C,
    // G.
    if (const Ref<ValueList> order = dimension.getManualOrderList(); !order->isEmpty()) {
        for (const Text& value : selection_.values)
            removeFirst(order, value);
        order->add(name);
        dimension.setManualOrderList(order);
    }
    dimension.setGroup(name, make<ListObject<Text>>(selection_.values));
    // The dimension now yields group names, which are text, whatever type its values had.
    dimension.setDataType(XSchema::STRING);
    dimension.setGroupType(selection_.groupType);
}

void GroupAction::ungroup() const
{
    VSDimensionRef& dimension = *selection_.dimension;
    const Ref<ValueList> order = dimension.getManualOrderList();
    // Noted before the loop, which changes the list. A dimension without a manual order must not
    // gain one from the members added below.
    const bool isOrdered = !order->isEmpty();
    for (const Text& value : selection_.values) {
        // The value may be a group itself or a member of one. If two selected values share a
        // group, the first removes it and the second finds none and is skipped.
        const Text group = dimension.containsGroup(value) ? value : VSUtil::getGroupName(dimension, {value});
        if (!group)
            continue;
        const List<Text> members = dimension.getGroup(group);
        if (isOrdered) {
            // The members come back at the end and not where the group was: G, C with G made of A
            // and B becomes C, A, B.
            removeFirst(order, group);
            order->items().insert(order->end(), members->begin(), members->end());
        }
        dimension.removeGroup(group);
    }
    if (isOrdered)
        dimension.setManualOrderList(order);
    // The group type goes away with the last group and stays meaningful while others remain.
    dimension.setGroupType(dimension.getGroupCount() > 0 ? selection_.groupType : Text());
}

void GroupAction::sendBinding() const
{
    const VSDimensionRef& dimension = *selection_.dimension;
    // The summary keeps its own reference to the groups of a field, so it has to be told as well.
    // Fields that it doesn't know are passed over.
    const auto tellSummary = [&, summary = summaryOf(info_)](const VSDimensionRef& ref) {
        if (const Ref<GroupRef> group = summary ? AssetUtil::findGroupRef(summary, ref.getName()) : nullptr)
            group->setNamedGroupInfo(dimension.getNamedGroupInfo());
    };
    tellSummary(dimension);
    // The other targets take over everything that grouping may have changed, so they stay in step
    // with the dimension.
    for (const Ref<VSDimensionRef>& target : selection_.targets) {
        target->setNamedGroupInfo(dimension.getNamedGroupInfo());
        target->setGroupType(dimension.getGroupType());
        target->setDataType(dimension.getDataType());
        target->setManualOrderList(dimension.getManualOrderList());
        tellSummary(*target);
    }
    // The view may have gone by now. The info has been changed in that case, but there is no pane
    // to send it.
    if (EVPane* pane = view_ ? view_->getContext() : nullptr)
        pane->fireAssetEvent(make<EditPropertyOverEvent>(info_));
}

}  // namespace fl
