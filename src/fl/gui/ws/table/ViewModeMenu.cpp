#include "fl/gui/ws/table/ViewModeMenu.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/menu/VSMenu.h"

namespace fl {

namespace {

struct Mode
{
    const char16_t* label;
    const char16_t* icon;
    Ref<AssetEvent> (*event)(const Text& table);
};

template <class T>
Ref<AssetEvent> eventOf(const Text& table)
{
    return make<T>(table);
}

constexpr Mode kDefault{u"Default", u"defaultModeIcon", eventOf<DefaultEvent>};
constexpr Mode kFull{u"Full", u"fullModeIcon", eventOf<FullEvent>};
constexpr Mode kComposition{u"Composition", u"compositionModeIcon", eventOf<CompositionEvent>};
constexpr Mode kLivePreview{u"Live Preview", u"livePreviewModeIcon", eventOf<LivePreviewEvent>};
constexpr Mode kDetailPreview{u"Detail Preview", u"detailPreviewModeIcon", eventOf<DetailPreviewEvent>};

// Where the table can be shown as the box of its parts.
const ComposedTableAssemblyInfo* compositionOf(const TableAssemblyInfo& info)
{
    const auto* composed = dynamic_cast<const ComposedTableAssemblyInfo*>(&info);
    return composed && composed->isComposed() && !info.isRuntime() ? composed : nullptr;
}

const Mode& modeOf(const TableAssemblyInfo& info)
{
    const bool showsDetails = info.isAggregateDefined() && !info.isAggregate();
    if (info.isLiveData())
        return showsDetails ? kDetailPreview : kLivePreview;
    if (compositionOf(info) && compositionOf(info)->isHierarchical())
        return kComposition;
    return showsDetails ? kFull : kDefault;
}

bool isOffered(const Mode& mode, const TableAssemblyInfo& info)
{
    if (&mode == &kComposition)
        return compositionOf(info);
    return &mode == &kDefault || &mode == &kLivePreview || info.isAggregateDefined();
}

Text labelOf(const Mode& mode)
{
    return ContextManager::getString(Text(QStringView(mode.label)));
}

Value iconOf(const Mode& mode, const WSDataTable& table)
{
    return table.style(Name(Text(QStringView(mode.icon))));
}

}  // namespace

ViewModeMenu::ViewModeMenu(WSDataTable& table) : table_(table) {}

ViewModeMenu::~ViewModeMenu() = default;

Ref<TitleButton> ViewModeMenu::createButton()
{
    const Mode& mode = modeOf(table_.tableInfo());
    const auto button = make<TitleButton>();
    button->setIcon(iconOf(mode, table_));
    button->setTitle(ContextManager::getString(u"Change View", {labelOf(mode)}));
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
    // Anew each time: the table may have got aggregates.
    menu_ = make<VSIconMenu>();
    for (const Mode* mode : {&kDefault, &kFull, &kComposition, &kLivePreview, &kDetailPreview}) {
        if (!isOffered(*mode, table_.tableInfo()))
            continue;
        const auto choose = [this, mode](const Value&) {
            table_.stopEditing();
            table_.getContext()->fireAssetEvent(mode->event(table_.getName()));
        };
        menu_->customItems.push_back({.label = labelOf(*mode),
                                      .tip = labelOf(*mode),
                                      .action = {this, choose},
                                      .iconRes = iconOf(*mode, table_)});
    }
    auto* button = dynamic_cast<platform::DisplayObject*>(event.current.get());
    menu_->setDowner(button);
    menu_->popUp(button);
    menu_->alignWith(button);
}

}  // namespace fl
