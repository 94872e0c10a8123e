/*
 * Builds the title button that names a table's present view, and the menu from which the user runs
 * the action of another view. Both work from the table's info: modeOf picks the mode in force, and
 * isOffered decides which modes of a fixed list get a menu entry. actionOf turns a mode into an
 * action, whose label and icon then dress the button or the entry. Clicks on the button from
 * createButton reach toggle, which opens the menu or closes it.
 */
#include "fl/gui/ws/table/ViewModeMenu.h"

#include "fl/ContextManager.h"
#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/gui/ws/action/BoxActions.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/menu/VSMenu.h"

namespace fl {

namespace {

// Modes are told apart by address, as in isOffered, so pass them by reference or pointer; a copy
// would match none of the constants.
struct Mode
{
    const char16_t* label;
    const char16_t* icon;
    Ref<AnalyzerAction> (*action)(WSDataTable& table, const Text& label, const Text& icon);
};

template <class Action>
Ref<AnalyzerAction> makeAction(WSDataTable& table, const Text& label, const Text& icon)
{
    return make<Action>(table.getContext(), table.getName(), label, Text(), icon);
}

constexpr Mode kDefault{u"Default", u"defaultModeIcon", makeAction<DefaultAction>};
constexpr Mode kFull{u"Full", u"fullModeIcon", makeAction<FullAction>};
constexpr Mode kComposition{u"Composition", u"compositionModeIcon", makeAction<CompositionAction>};
constexpr Mode kLivePreview{u"Live Preview", u"livePreviewModeIcon", makeAction<LivePreviewAction>};
constexpr Mode kDetailPreview{u"Detail Preview", u"detailPreviewModeIcon", makeAction<DetailPreviewAction>};

// The result is the table's info if it can be shown as the box of its parts, else nothing.
const ComposedTableAssemblyInfo* compositionOf(const TableAssemblyInfo& info)
{
    const auto* composed = dynamic_cast<const ComposedTableAssemblyInfo*>(&info);
    return composed && composed->isComposed() && !info.isRuntime() ? composed : nullptr;
}

// Live data is asked about first, so a hierarchical composition with live data counts as a
// preview. Example: aggregates are defined but not applied, so showsDetails is true; that gives
// kDetailPreview for live data, kComposition for a hierarchical composition, and kFull otherwise.
const Mode& modeOf(const TableAssemblyInfo& info)
{
    const bool showsDetails = info.isAggregateDefined() && !info.isAggregate();
    if (info.isLiveData())
        return showsDetails ? kDetailPreview : kLivePreview;
    if (compositionOf(info) && compositionOf(info)->isHierarchical())
        return kComposition;
    return showsDetails ? kFull : kDefault;
}

// Full and Detail Preview need defined aggregates, the same condition without which modeOf cannot
// return them.
bool isOffered(const Mode& mode, const TableAssemblyInfo& info)
{
    if (&mode == &kComposition)
        return compositionOf(info);
    return &mode == &kDefault || &mode == &kLivePreview || info.isAggregateDefined();
}

Ref<AnalyzerAction> actionOf(const Mode& mode, WSDataTable& table)
{
    return mode.action(table, ContextManager::getString(Text(QStringView(mode.label))),
                       Text(QStringView(mode.icon)));
}

}  // namespace

ViewModeMenu::ViewModeMenu(WSDataTable& table) : table_(table) {}

Ref<TitleButton> ViewModeMenu::createButton()
{
    const Ref<AnalyzerAction> mode = actionOf(modeOf(table_.tableInfo()), table_);
    const auto button = make<TitleButton>();
    button->setIcon(mode->getIconResource());
    button->setTitle(ContextManager::getString(u"Change View", {mode->getLabel()}));
    button->setToolTip(button->title());
    button->listen(platform::on::click, Handler(this, &ViewModeMenu::toggle));
    return button;
}

bool ViewModeMenu::isOpen() const
{
    return menu_ && menu_->popped();
}

void ViewModeMenu::close()
{
    if (isOpen())
        menu_->popDown();
}

void ViewModeMenu::toggle(Event& event)
{
    if (isOpen())
        return close();
    // The menu is made anew each time, as the table may have got aggregates.
    menu_ = make<VSIconMenu>();
    for (const Mode* mode : {&kDefault, &kFull, &kComposition, &kLivePreview, &kDetailPreview}) {
        if (!isOffered(*mode, table_.tableInfo()))
            continue;
        const Ref<AnalyzerAction> action = actionOf(*mode, table_);
        // The callback holds its own reference to the action, which keeps it alive after this loop
        // has ended and until the entry is chosen.
        menu_->customItems.push_back({.label = action->getLabel(),
                                      .tip = action->getLabel(),
                                      .action = [action](const Value&) { action->run(); },
                                      .iconRes = action->getIconResource()});
    }
    auto* button = dynamic_cast<platform::DisplayObject*>(event.current.get());
    menu_->setDowner(button);
    menu_->popUp(button);
    menu_->alignWith(button);
}

}  // namespace fl
