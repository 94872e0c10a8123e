/*
 * Carries out server commands that concern the whole pane: they update the sheet's infos, add or
 * lock objects, show data tips and dialogs, and pass on exported files. Each `execute` reads its
 * values by key from the command and finds its target through `EVPane::of`, and a name without a
 * view is skipped where one is looked up. An export takes two steps: `ExportVSCommand` only
 * supplies data, and `ExportedFile` picks the address out of that data when it is notified.
 */
#include "fl/gui/vs/command/PaneCommands.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/ElementLists.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/ViewsheetInfo.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/data/vs/input/NumericRangeVSAssemblyInfo.h"
#include "fl/data/vs/output/RangeOutputVSAssemblyInfo.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/gui/vs/util/Annotations.h"
#include "fl/gui/vs/util/Moves.h"
#include "fl/util/ItemList.h"
#include "fl/widget/window/RemoteWindow.h"

namespace fl {

namespace {

// The dialog in which the computed values of such an object are set; none for other objects.
Text rangeDialogOf(const VSAssemblyInfo& info)
{
    static const std::pair<const platform::ClassInfo*, Text> dialogs[] = {
        {&GaugeVSAssemblyInfo::kClass, u"GaugePropertyDialog"},
        {&ThermometerVSAssemblyInfo::kClass, u"ThermometerPropertyDialog"},
        {&CylinderVSAssemblyInfo::kClass, u"CylinderPropertyDialog"},
        {&SlidingScaleVSAssemblyInfo::kClass, u"SlidingScalePropertyDialog"},
        {&SliderVSAssemblyInfo::kClass, u"SliderPropertyDialog"},
        {&SpinnerVSAssemblyInfo::kClass, u"SpinnerPropertyDialog"},
    };
    // The first matching type wins, so a type derived from another in the table would have to
    // stand before it.
    for (const auto& [type, name] : dialogs) {
        if (info.classInfo().isA(*type))
            return name;
    }
    return {};
}

// If several flags are set, the chart comes before the crosstab and the crosstab before the calc
// table. An empty name means that nothing is to be edited.
Text editActionOf(const AssetCommand& command)
{
    if (command.getFlag(u"editChart"))
        return u"EditChartAction";
    if (command.getFlag(u"editCrosstab"))
        return u"SwitchCrosstabPaneAction";
    return command.getFlag(u"editCalc") ? Text(u"EditCalcTableAction") : Text();
}

void selectOrEdit(const AssetCommand& command, VSObject& view)
{
    const Text select = command.getText(u"selectGroup");
    // An explicit "true" or "false" takes precedence, and the edit flags are then ignored. Any
    // other text, including none, leaves the selection alone and lets them decide.
    if (select == u"true" || select == u"false") {
        view.setSelected(select == u"true");
    } else if (const Text name = editActionOf(command)) {
        if (const Ref<AnalyzerAction> action = ActionCatalog::make(name, &view))
            action->actionPerformed();
    }
}

}  // namespace

void SetViewsheetInfoCommand::execute(VSContext& sheet)
{
    const Ref<AssetEntry> entry = sheet.getEntry();
    // Must be read before the loop below overwrites the property, or the comparison further down
    // could never see a change.
    const Text showedAnnotations = entry->getObjProperty(u"__annotation__");
    for (const Text& key : {Text(u"__annotation__"), Text(u"__annotated__"), Text(u"formTable")})
        entry->setObjProperty(key, textOf(getObject(key)));

    sheet.setInfos(getObject(u"info").object<ViewsheetInfo>(),
                   getObject(u"assemblyInfo").object<ViewsheetVSAssemblyInfo>());
    sheet.setBaseEntry(getObject(u"wentry").object<AssetEntry>());
    if (entry->getObjProperty(u"__annotation__") == showedAnnotations)
        return;

    // Reached only when the annotation setting has changed. Annotation parts are given their own
    // info again to make them apply the setting, and tables are refreshed; other views stay as
    // they are.
    for (const Ref<VSObject>& view : EVPane::of(sheet).getVSObjects()) {
        if (VSUtil::isAnnotationComponent(view.get()))
            view->setAssemblyInfo(Ref(view->getAssemblyInfo()));
        else if (as<VSTableData>(view))
            view->refresh();
    }
}

void AddVSObjectCommand::execute(VSContext& sheet)
{
    // Comes before the check for an info, so a forced refresh renews the timestamp even if the
    // command brings no object.
    if (getText(u"refresh") == u"force")
        sheet.setDataTimestamp(platform::Clock::stamp());
    const auto info = getObject(u"info").object<VSAssemblyInfo>();
    if (!info)
        return;
    sheet.addObject(info, getInt(u"mode"));
    // The view can only be looked up after `addObject`, and may still be missing. The dialog below
    // is updated either way, since it needs just the info.
    if (const Ref<VSObject> view = EVPane::of(sheet).getObject(info->getAbsoluteName()))
        selectOrEdit(*this, *view);
    if (const Text dialog = rangeDialogOf(*info))
        SheetDialogs::update(dialog, info);
}

void ShowDataTipCommand::execute(VSContext& sheet)
{
    if (!info_)
        return;
    EVPane& pane = EVPane::of(sheet);
    auto* group = as<VSGroupContainer>(pane.tips().view(info_->getAbsoluteName()));
    if (group && as<GroupContainerVSAssemblyInfo>(info_)) {
        // The size stays empty unless both parts are given: a width of 300 without a height counts
        // as no size. The empty value is passed on too, so a size from an earlier tip doesn't
        // linger. This happens before the tip is shown.
        std::optional<Dimension> size;
        if (getText(u"actualWidth") && getText(u"actualHeight"))
            size.emplace(getInt(u"actualWidth"), getInt(u"actualHeight"));
        group->setContentSize(size);
    }
    pane.tips().show(info_, children_, getText(u"condition"));
}

// Without an "info" element `info_` stays as it was, normally null, and `execute` then does
// nothing.
bool ShowDataTipCommand::parseContents(const Xml& element)
{
    if (const Xml info = element.child("info").firstElement())
        info_ = Tool::createObject<VSAssemblyInfo>(info);
    children_ = Tool::toValues(Tool::createObjects<VSAssemblyInfo>(elements(element.child("childInfos"))));
    return ViewsheetCommand::parseContents(element);
}

void ChangeLockCommand::execute(VSContext& sheet)
{
    const Ref<VSObject> view = EVPane::of(sheet).getObject(getText(u"name"));
    // Locking also deselects the view and unlocking selects it. The cast fails for a missing view
    // as well as for one that can't be locked, so both are ignored.
    if (auto* lockable = as<VSLockable>(view)) {
        lockable->setLocked(getFlag(u"locked"));
        view->setSelected(!getFlag(u"locked"));
    }
}

void SetLayerIndexCommand::execute(VSContext& sheet)
{
    VSUtil::setLayerIndex(getText(u"names"), getText(u"indexes"), EVPane::of(sheet));
}

void HighlightCommand::execute(VSContext& sheet)
{
    const auto variables = getObject(u"variables").object<ItemList>();
    DialogRequest dialog;
    dialog.name = u"HighlightDialog";
    dialog.title = u"Highlight";
    dialog.info = getObject(u"info").object<VSAssemblyInfo>();
    // Missing variables become an empty list, so the dialog needn't deal with null. "closeItself"
    // is true unless the info is that of a plain table, and so also when there is no info.
    dialog.properties = recordOf({{u"row", platform::readInt(getText(u"row"))},
                                  {u"col", platform::readInt(getText(u"col"))},
                                  {u"dpath", getObject(u"dpath")},
                                  {u"variables", variables ? variables->toArray() : make<ValueList>()},
                                  {u"rowpath", getObject(u"rowpath")},
                                  {u"isCrosstab", textOf(getObject(u"isCrosstab"))},
                                  {u"closeItself", textOf(!as<TableVSAssemblyInfo>(dialog.info))}});
    dialog.hasHelpButton = true;
    dialog.helpId = u"Highlights";
    EVPane::of(sheet).showDialog(dialog);
}

// The key "exported" is the one that `ExportedFile::notify` looks for; the two must stay the same.
Value ExportVSCommand::getData() const
{
    return recordOf({{u"exported", getText(u"url")}});
}

void ExportedFile::notify(const Text& name, const Value& body)
{
    // A message of another name gives a null record and is dropped, as is data without an exported
    // file.
    const Ref<Record> data = name == ZandleConstants::DATA_MESSAGE ? body.record() : Ref<Record>();
    if (!data || !data->has(u"exported") || !purpose_)
        return;
    // The purpose is cleared before its command runs, so a second message, even one that arrives
    // during the run, finds none and can't open the file twice.
    GUITool::runCommand(std::exchange(purpose_, {}),
                        ContextManager::getUri() + u"?" + data->get(u"exported").text());
}

}  // namespace fl
