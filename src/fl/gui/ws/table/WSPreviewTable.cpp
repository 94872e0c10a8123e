#include "fl/gui/ws/table/WSPreviewTable.h"

#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "fl/gui/ws/AssetTableModel.h"
#include "fl/gui/ws/WSGrid.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/action/ColumnActions.h"
#include "fl/gui/ws/table/DataCells.h"
#include "platform/control/Cursors.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"

namespace fl {

namespace {

// The height of the screen's bar below the pane, in pixels of the lowest density.
constexpr double kToolbarHeight = 60;
constexpr int kMostRows = 500;

}  // namespace

WSPreviewTable::~WSPreviewTable()
{
    Cursors::remove(handCursor_);
}

void WSPreviewTable::constructed()
{
    WSDataTable::constructed();
    for (const Name& type : {on::press, on::move, on::leave})
        dataCells().listen(type, Handler(this, &WSPreviewTable::pointerHeard));
    dataCells().listen(on::tap, Handler(this, &WSPreviewTable::tapped));
    listen(on::keyDown, Handler(this, &WSPreviewTable::keyHeard));
}

void WSPreviewTable::setViewsheetID(const Text& id)
{
    viewsheetID_ = id;
    refresh();
}

EVPane* WSPreviewTable::viewsheet() const
{
    const Ref<AnalyzerContext> context = getContext() ? getContext()->getAnalyzerContext() : nullptr;
    return context && viewsheetID_ ? dynamic_cast<EVPane*>(context->getContext(viewsheetID_).get()) : nullptr;
}

bool WSPreviewTable::isShowDataPane() const
{
    return viewsheet() && viewsheet()->isShowDataPane();
}

// Not on a touch screen.
bool WSPreviewTable::hasColumnMenus() const
{
    return viewsheet() && !viewsheet()->getMiniToolbar();
}

// ---- Its size.

double WSPreviewTable::fittingWidth() const
{
    return std::max(getGridBounds().width, getContext()->width() - getBorderGap());
}

void WSPreviewTable::resetRealSize()
{
    setExplicitSize(fittingWidth(), getGridBounds().height);
}

void WSPreviewTable::updateDisplayList(double width, double height)
{
    WSDataTable::updateDisplayList(width, height);
    autoSize();
}

void WSPreviewTable::autoSize()
{
    const WSPane* pane = getContext();
    if (!pane || !pane->getScrollPane() || !isOnStage())
        return;
    // The screen's bar is not zoomed with the pane.
    const double toolbar = kToolbarHeight * platform::densityScale() / pane->toStage().m22();
    const bool hasSideways = fittingWidth() >= pane->getScrollPane()->width();
    const int taken = pane->gridEnabled() + (!isDetailPane() ? 2 : hasSideways);
    const double room = pane->height() - getBorderGap() - toolbar - taken * SGrid::DEFAULT_ROW_HEIGHT;
    int rows = 0;
    while (rows < kMostRows && getHeight(cells().row, cells().row + rows + 1) <= room)
        ++rows;

    const Dimension size = tableInfo().getSize();
    if (platform::sameNumber(size.height, rows) && width() == fittingWidth())
        return;
    tableInfo().setSize({size.width, double(rows)});
    refresh();
    pane->getGrid()->requestMeasure();
    pane->getScrollPane()->requestLayout();
}

// ---- What can be done with it.

Actions WSPreviewTable::getActions()
{
    const auto action = make<ExportWSTableAction>(getContext());
    if (sheetName_ && assembly_)
        action->setFileName(Text(sheetName_.string().section(u'/', -1)) + u"_" + assembly_ +
                            u"_ExportedData");
    return {action};
}

void WSPreviewTable::menuSelected(ContextMenu& menu)
{
    menu.customItems.clear();
    const std::optional<DataCells::Place> place = dataCells().placeAt(stage()->pointer().place());
    if (place && isDetailPane())
        GUITool::createComponent(menu, make<OpenDetailPaneFormatAction>(
                                           getContext(), this, getColumnInfo()[std::size_t(place->col)]));
}

void WSPreviewTable::decorate(WSCell::Look& look, int row, int col) const
{
    const List<Ref<HyperlinkEntry>> links = isDetailPane() ? getModel()->getHyperlinks(row, col) : nullptr;
    if (!links || links->isEmpty())
        return;
    look.isLink = look.text.isFilled();
    for (const Ref<HyperlinkEntry>& link : *links) {
        if (link->tooltip.isFilled())
            look.tip = look.tip ? look.tip + u"/" + link->tooltip : link->tooltip;
    }
}

List<Ref<HyperlinkEntry>> WSPreviewTable::linksAt(platform::Point onStage) const
{
    const std::optional<DataCells::Place> place =
        isDetailPane() && getModel() ? dataCells().placeAt(onStage) : std::nullopt;
    return place ? getModel()->getHyperlinks(current() + place->row, place->col)
                 : make<ListObject<Ref<HyperlinkEntry>>>();
}

void WSPreviewTable::keyHeard(platform::KeyEvent& event)
{
    namespace key = platform::key;
    platform::ScrollBar& bar = scrollBar();
    const int code = event.code;
    if (code == key::up || code == key::down)
        bar.userStep(code == key::up ? -1 : 1);
    else if (code == key::pageUp || code == key::pageDown)
        bar.userPage(code == key::pageUp ? -1 : 1);
    else if (code == key::home || code == key::end)
        bar.userMove(code == key::home ? 0 : bar.maximum());
    else
        return;
    event.take(*this);
}

void WSPreviewTable::pointerHeard(PointerEvent& event)
{
    const List<Ref<HyperlinkEntry>> links = linksAt(event.stage);
    Cursors::remove(std::exchange(handCursor_, 0));
    if (event.type == on::move && !links->isEmpty())
        handCursor_ = Cursors::add(platform::StyleSheet::declared(u".Cursors", u"HandMouse"),
                                   Cursors::Priority::medium, {-5, 0});
    if (event.type != on::press || links->size() < 2)
        return;
    const auto showMenu = [this, links] {
        VSUtil::showHyperLinkMenu(VSUtil::linkItems(links, viewsheet()), *this);
    };
    stage()->pointer().whenMeant(*this, {this, showMenu});
}

// A link is followed at the tap and not at the press, because a swipe that begins on it scrolls.
void WSPreviewTable::tapped(PointerEvent& event)
{
    if (const List<Ref<HyperlinkEntry>> links = linksAt(event.stage); links->size() == 1 && viewsheet())
        VSUtil::showHyperlink(links->at(0)->link, viewsheet());
}

}  // namespace fl
