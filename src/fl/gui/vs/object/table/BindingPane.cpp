/*
 * Loads the binding pane of a table on demand, shows it in a pop-up and passes dropped fields on
 * to it. setVisible(true) loads the pane if needed, opens the pop-up, puts it in place and fills
 * it, in that order. Closing stores the place under a key that all such panes share. A field
 * dropped before the pane is visible waits in dropped_ and dropCell_ until populate() delivers it.
 */
#include "fl/gui/vs/object/table/BindingPane.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/data/TableDataPath.h"
#include "fl/dnd/Transferable.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/window/PopUpable.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/display/Frames.h"
#include "platform/store/SharedStore.h"

namespace fl {

namespace {

constexpr char16_t kPlaceKey[] = u"cpanePos";

void storePlace(const Text& place)
{
    if (const Ref<platform::SharedStore> store = ContextManager::getShared())
        store->put(kPlaceKey, place);
}

}  // namespace

BindingPane::BindingPane(VSObject& table, const Text& module, std::optional<platform::Size> leastSize)
    : table_(&table), module_(module), leastSize_(leastSize)
{}

Ref<AnalyzerContext> BindingPane::context() const
{
    // table_ is weak, so a table that is gone gives null here, as one without a context does.
    return table_ && table_->getVSContext() ? table_->getVSContext()->getAnalyzerContext() : nullptr;
}

bool BindingPane::isAvailable()
{
    // If the module couldn't be loaded, each further call tries again.
    if (!pane_)
        load();
    return bool(pane_);
}

bool BindingPane::isVisible() const
{
    return popUp_ && popUp_->popped();
}

void BindingPane::setVisible(bool visible)
{
    const Ref<AnalyzerContext> analyzer = context();
    if (!analyzer)
        return;
    // Removed in either case, so that showing a visible pane again doesn't register the handler
    // twice.
    analyzer->unlisten(ZandleConstants::HIDE_PANE, Handler(this, &BindingPane::hide));
    if (!visible) {
        if (isVisible()) {
            // Stored before the pop-up closes, as "120,80" for x 120 and y 80, which place()
            // parses again.
            storePlace(platform::numberText(popUp_->x()) + u"," + platform::numberText(popUp_->y()));
            popUp_->popDown();
        }
        return;
    }

    if (!isAvailable())
        return;
    popUp_->setDowner(table_.get());
    popUp_->popUp(table_.get());
    // Layout has to be done now, because place() aligns the pop-up by its size.
    platform::validateNow(*popUp_);
    place();
    populate();
    analyzer->listen(ZandleConstants::HIDE_PANE, Handler(this, &BindingPane::hide));
}

void BindingPane::load()
{
    const Ref<platform::Component> module = DialogModules::make(module_);
    // A module of another type leaves pane_ null, so the pane counts as unavailable.
    if (!as<ICrosstabPane>(module))
        return;
    pane_ = module;
    popUp_ = make<PopUpable>(pane_);
    popUp_->setResizeAllowed(true);
    if (leastSize_) {
        pane_->setMinWidth(leastSize_->width);
        pane_->setMinHeight(leastSize_->height);
        storePlace({});
    }
    as<ICrosstabPane>(pane_)->setVSObject(table_.get());
}

void BindingPane::place()
{
    const Ref<platform::SharedStore> store = ContextManager::getShared();
    const Text stored = store ? store->get(kPlaceKey).text() : Text();
    const Position at = stored ? Position::parse(stored) : Position(kNaN, kNaN);
    // The sum is NaN if either coordinate is, so one test covers both.
    if (std::isnan(at.x + at.y))
        popUp_->alignWith(table_.get(), true, table_->getVSContext()->getScrollPane());
    else
        popUp_->move(std::trunc(at.x), std::trunc(at.y));
}

void BindingPane::populate()
{
    auto* pane = as<ICrosstabPane>(pane_);
    if (!pane)
        return;
    // Only the pane of a freehand table, which has a least size, has to be told each time which table it is
    // for.
    if (leastSize_)
        pane->setVSObject(table_.get());
    pane_->setFocus();
    pane->populate();
    // Delivered after populate(), which shows the present binding first. The exchange makes sure a
    // field is dropped only once.
    if (dropped_)
        pane->dropCell(std::exchange(dropped_, {}), std::exchange(dropCell_, {}));
}

void BindingPane::dropCell(const Ref<Transferable>& payload, const Ref<TableDataPath>& cell)
{
    auto* pane = as<ICrosstabPane>(pane_);
    if (pane && isVisible())
        return pane->dropCell(payload, cell);
    // Only the latest drop is kept: a second one replaces the first.
    dropped_ = payload;
    dropCell_ = cell;
}

bool BindingPane::update() const
{
    // A pane that is missing or hidden has no edits to store and counts as a success.
    return !pane_ || !isVisible() || as<ICrosstabPane>(pane_)->update();
}

void BindingPane::tableChanged()
{
    if (isVisible())
        as<ICrosstabPane>(pane_)->tableChanged();
}

void BindingPane::closeLeftTreePane()
{
    isEditing_ = false;
    if (const Ref<AnalyzerContext> analyzer = context())
        analyzer->setTableEditPaneVisible(false);
}

void BindingPane::clear()
{
    if (const Ref<AnalyzerContext> analyzer = context();
        analyzer && isEditing_ && analyzer->isTableEditPaneVisible())
        closeLeftTreePane();
    // popUp_ is already empty while the pop-up closes, so isVisible() is false by then. Unlike
    // setVisible(false), this doesn't store the place.
    if (popUp_)
        std::exchange(popUp_, {})->popDown();
    if (pane_)
        as<ICrosstabPane>(std::exchange(pane_, {}))->clear();
}

}  // namespace fl
