#include "fl/gui/vs/pane/SheetDialogs.h"

#include "fl/ContextManager.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ConditionList.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

// All dialog windows by name. They last as long as the stage on which they show.
Record& windows()
{
    platform::Component& layer = platform::Stage::current()->popUps();
    if (!layer.data().record())
        layer.setData(make<Record>());
    return *layer.data().record();
}

Ref<RemoteWindow> makeWindow(const DialogRequest& dialog)
{
    const Text path =
        dialog.name.view().contains(u"quorvane") ? dialog.name : u"/quorvane/fl/gui/vs/dialog/" + dialog.name;
    const auto window = make<RemoteWindow>(path, ContextManager::getString(dialog.title), dialog.isModal,
                                           dialog.hasCloseButton);
    window->setShowHelpButton(dialog.hasHelpButton);
    window->setHelpId(dialog.helpId);
    return window;
}

// Whether the window is open for the same part of the same object, such as a cell or an axis.
bool isOpenFor(const RemoteWindow& window, const DialogRequest& dialog, const EVPane& pane)
{
    const auto shown = window.getProperty(u"__info__").object<VSAssemblyInfo>();
    const auto isSame = [&](const Record::Entry& property) {
        return property.value.object() || looseEquals(window.getProperty(property.key), property.value);
    };
    return !window.isPopDown() && shown && dialog.info &&
           shown->getAbsoluteName() == dialog.info->getAbsoluteName() &&
           window.getProperty(u"__context__").object() == &pane &&
           (!dialog.properties || std::ranges::all_of(*dialog.properties, isSame));
}

}  // namespace

Ref<RemoteWindow> SheetDialogs::window(const DialogRequest& dialog)
{
    if (!windows().has(dialog.name.view()))
        windows().put(dialog.name, makeWindow(dialog));
    return windows().get(dialog.name.view()).object<RemoteWindow>();
}

Ref<RemoteWindow> SheetDialogs::show(const DialogRequest& dialog, EVPane& pane)
{
    const Ref<RemoteWindow> window = SheetDialogs::window(dialog);
    // Who asks for it again on a slow line gets it once.
    if (isOpenFor(*window, dialog, pane))
        return window;
    const auto open = [dialog, &pane, window = window.get()] {
        // The sheet may have been closed meanwhile.
        if (!pane.isRegistered())
            return;
        if (dialog.retitle)
            window->setTitle(ContextManager::getString(dialog.title));
        if (dialog.namesSheet && pane.getEntry())
            window->setTitle(ContextManager::getString(dialog.title) + u" - " + pane.getEntry()->getName());
        window->setProperty(u"__context__", Ref(&pane));
        if (dialog.info)
            window->setProperty(u"__info__", cloneOf(dialog.info));
        if (dialog.properties) {
            for (const auto& [name, value] : *dialog.properties)
                window->setProperty(name, value);
        }
        window->popUp(pane.getRoot().get());
    };
    window->whenFree({&pane, open});
    return window;
}

void SheetDialogs::update(const Text& name, const Ref<VSAssemblyInfo>& info)
{
    const auto window = windows().get(name.view()).object<RemoteWindow>();
    if (!window || window->isPopDown() || !window->isVisible() || !window->application())
        return;
    auto* dialog = dynamic_cast<ObjectDialog*>(window->application());
    if (info) {
        const Ref<VSAssemblyInfo> shown = dialog ? dialog->shownInfo() : nullptr;
        if (shown && shown->getAbsoluteName() != info->getAbsoluteName())
            return;
        window->setProperty(u"__info__", cloneOf(info));
    }
    if (dialog)
        dialog->populateAfterApplied();
    else
        window->application()->populate();
}

Ref<RemoteWindow> SheetDialogs::showVSConditionDialog(EVPane& pane, const Ref<VSAssemblyInfo>& info,
                                                      const Text& table, const Ref<ColumnSelection>& columns,
                                                      bool browsed, const Ref<ConditionList>& conditions,
                                                      const Ref<SourceInfo>& source, const Text& type)
{
    return pane.showDialog({.name = u"VSConditionDialog",
                            .title = u"Condition",
                            .info = info,
                            .properties = recordOf({{u"tableName", table},
                                                    {u"columns", columns},
                                                    {u"browsed", browsed},
                                                    {u"conditions", conditions},
                                                    {u"source", source},
                                                    {u"type", type}}),
                            .hasHelpButton = true,
                            .helpId = u"DataViewFilterCondition"});
}

Ref<RemoteWindow> SheetDialogs::showVSSortingDialog(EVPane& pane, const Ref<VSAssemblyInfo>& info,
                                                    const Ref<ColumnSelection>& columns)
{
    return pane.showDialog({.name = u"VSSortingDialog",
                            .title = u"Sorting",
                            .info = info,
                            .properties = recordOf({{u"columns", columns}}),
                            .hasHelpButton = true});
}

Ref<RemoteWindow> SheetDialogs::showTextFormatDialog(EVPane& pane, const Ref<VSAssemblyInfo>& chart,
                                                     const Value& helper, const Value& measure)
{
    return pane.showDialog(
        {.name = u"graph/TextFormatDialog",
         .title = u"Text Format",
         .info = chart,
         .properties = recordOf({{u"aggr", measure}, {u"info", chart}, {u"helper", helper}})});
}

}  // namespace fl
