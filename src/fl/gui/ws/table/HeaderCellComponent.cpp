#include "fl/gui/ws/table/HeaderCellComponent.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/control/ws/event/TableDataEvents.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/RangeRefs.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/dnd/WorksheetTransferables.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/ws/WSGrid.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/action/ColumnActions.h"
#include "fl/gui/ws/table/ExpressionEditing.h"
#include "fl/gui/ws/table/WSPreviewTable.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/text/DragLabel.h"
#include "fl/widget/text/UITextField2.h"
#include "fl/widget/tip/ToolTip2.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/DragManager.h"
#include "platform/control/FocusRing.h"
#include "platform/control/window/PressBeside.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double GAP = 1;
constexpr double FLYOUT = 7;
constexpr double kThickBorder = 2;
// Buttons are as high as their header, within these bounds.
constexpr double kSmallestButton = 16;
constexpr double kLargestButton = 30;
// A finger may tremble this far, and it is still a tap.
constexpr double kDragReach = 10;

struct ButtonLook
{
    Name icon;
    // The tip is a key of the catalogue.
    Text tip;
};

Text tipOf(const ColumnRef& column)
{
    const auto* plain = dynamic_cast<const AttributeRef*>(column.getDataRef().get());
    if (const Text caption = column.getCaption().orElse(plain ? plain->getCaption() : Text()))
        return caption;
    return column.getEntity() ? column.getEntity() + u"." + column.getAttribute() : column.getAttribute();
}

}  // namespace

HeaderCellComponent::HeaderCellComponent(WSDataTable& table) : table_(table)
{
    setCanFocus(table.hasColumnMenus());
    platform::FocusRing::showOnKeyFocus(*this);
    listen(on::focusIn, Handler(this, &HeaderCellComponent::focusGained));
    addChild(buttonBox_);
    for (const Name& type : {on::enter, on::leave})
        listen(type, Handler(this, &HeaderCellComponent::hovered));
    listen(on::press, Handler(this, &HeaderCellComponent::pressed));
    listen(on::release, Handler(this, &HeaderCellComponent::released));
    listen(on::doubleTap, Handler(this, &HeaderCellComponent::doubleTapped));
    listen(on::keyDown, Handler(this, &HeaderCellComponent::keyHeard), {.capture = true});
    content().listen(on::change, Handler(this, u"typed", [](Event& event) { event.stop(); }));
    content().listen(on::focusOut, Handler(this, u"left", [this] { stopEditing(); }));
    Tool::addLongPressListener(content(), {this, &HeaderCellComponent::showTip});
    // The header of a table inside another one leaves the menu to its table.
    if (!table.isEmbedded()) {
        setContextMenu(make<ContextMenu>());
        getContextMenu()->listen(ContextMenu::MENU_SELECT,
                                 Handler(this, u"menu", [this] { menuSelected(*getContextMenu()); }));
    }
}

bool HeaderCellComponent::isAssignableFrom(const Text& type)
{
    return XSchema::isNumericType(type) && type != XSchema::BYTE;
}

List<Text> HeaderCellComponent::getIDs()
{
    return listOf<Text>({u"Visibility", u"Sort", u"Aggregate", u"Group", u"Formula", u"Date Range Value",
                         u"Numeric Range Value"});
}

void HeaderCellComponent::setIndex(int index)
{
    index_ = index;
    setId(u"ColumnHeader" + textOf(index));
}

void HeaderCellComponent::setColumnInfo(const Ref<ColumnInfo>& column)
{
    column_ = column;
    show({.text = column->getHeader(), .align = H_CENTER, .bordered = true});
    content().setToolTip(tipOf(*column->getColumnRef()));
    makeButtons(getButtons());
}

void HeaderCellComponent::setSelected(bool selected)
{
    CellComponent::setSelected(selected);
    if (!selected)
        stopEditing();
    else if (isEditing())
        content().setFocus();
}

int HeaderCellComponent::tabIndex() const
{
    return table_.tabIndex();
}

void HeaderCellComponent::focusGained(platform::FocusEvent& event)
{
    if (event.target.get() != this || !event.byKey)
        return;
    if (!table_.isSelected())
        table_.getContext()->setSelectedObject(Ref<GridObject>(&table_), false);
    table_.selectColumn(index_);
}

// ---- Its look.

bool HeaderCellComponent::hasThickBorder() const
{
    return isSelected() && !table_.isInPreviewPane();
}

platform::TextFormat HeaderCellComponent::getTextFormat() const
{
    platform::TextFormat format = CellComponent::getTextFormat();
    format.bold = true;
    if (hasThickBorder())
        format.align = platform::TextAlign::left;
    return format;
}

void HeaderCellComponent::paintBG()
{
    CellComponent::paintBG();
    if (hasThickBorder()) {
        surface().lineStyle({kThickBorder, 0x333333});
        surface().rect(1, 1, width() - 2, height() - 2);
    }
    if (buttons_.empty() || areButtonsForced())
        return;
    surface().noLine();
    surface().fill(platform::rgb24(styleNumber(u"flyoutColor")));
    surface().moveTo(width() - 1, height() - 1);
    surface().lineTo(width() - 1, height() - FLYOUT);
    surface().lineTo(width() - FLYOUT, height() - 1);
    surface().endFill();
}

void HeaderCellComponent::updateDisplayList(double width, double height)
{
    CellComponent::updateDisplayList(width, height);
    const double border = hasThickBorder() ? kThickBorder : 0;
    content().move(border, 0);
    layoutActions();
    const double end = buttonBox_->isVisible() ? buttonBox_->x() : width;
    content().setActualSize(std::max(0.0, end - 2 * border), height);
}

// ---- Its buttons.

std::vector<HeaderCellComponent::Button> HeaderCellComponent::getButtons() const
{
    std::vector<Button> buttons;
    if (table_.isEmbedded())
        return buttons;
    const Value ref = column_->getColumnRef()->getDataRef();
    if (ref.object<ExpressionRef>())
        buttons.push_back(ref.object<DateRangeRef>()      ? Button::dateRange
                          : ref.object<NumericRangeRef>() ? Button::numericRange
                                                          : Button::expression);
    if (!table_.isCrosstabColumn(column_)) {
        const int order = column_->getSortType();
        buttons.push_back(order == XConstants::SORT_ASC    ? Button::ascending
                          : order == XConstants::SORT_DESC ? Button::descending
                                                           : Button::sort);
        if (!table_.isDetailPane() && !column_->isVisible())
            buttons.push_back(Button::hidden);
        else if (!dynamic_cast<WSPreviewTable*>(&table_))
            buttons.push_back(Button::visible);
    }
    if (!table_.isInPreviewPane() && (column_->isAggregate() || column_->isGroup()))
        buttons.push_back(column_->isAggregate() ? Button::aggregate : Button::group);
    return buttons;
}

bool HeaderCellComponent::areButtonsForced() const
{
    return std::any_of(buttons_.begin(), buttons_.end(), [](Button button) {
        return button == Button::ascending || button == Button::descending || button == Button::hidden;
    });
}

void HeaderCellComponent::makeButtons(const std::vector<Button>& buttons)
{
    // The looks stand in the order of `Button`.
    static const ButtonLook looks[] = {{u"expressionIcon", u"Formula"},  {u"dateRangeValueIcon", {}},
                                       {u"numericRangeValueIcon", {}},   {u"sortIcon", u"Sort"},
                                       {u"sortAscendingIcon", u"Sort"},  {u"sortDescendingIcon", u"Sort"},
                                       {u"visibleIcon", u"Visibility"},  {u"invisibleIcon", u"Visibility"},
                                       {u"aggregateIcon", u"Aggregate"}, {u"groupIcon", u"Group"}};
    if (buttons_ != buttons) {
        buttons_ = buttons;
        buttonBox_->removeAllChildren();
        for (const Button kind : buttons) {
            const Name icon = looks[int(kind)].icon;
            const auto button = make<TitleButton>();
            button->setId(icon.text());
            button->setStyleName(u"headerButton");
            // It goes when its column is sorted or hidden, and the focus would go with it.
            button->setCanFocus(false);
            button->setIcon(style(icon));
            button->listen(on::click, Handler(this, u"run", [this, kind](Event& event) {
                               event.stop();
                               run(kind);
                           }));
            buttonBox_->addChild(button);
        }
    }
    // The buttons are kept while their kinds stay the same, but may belong to another column by now, so the
    // tips are set anew.
    const auto* range = dynamic_cast<const AbstractRangeRef*>(column_->getColumnRef()->getDataRef().get());
    for (std::size_t i = 0; i < buttons_.size(); ++i) {
        const Text& tip = looks[int(buttons_[i])].tip;
        static_cast<TitleButton&>(*buttonBox_->children()[i])
            .setToolTip(tip                   ? ContextManager::getString(tip)
                        : range->getDataRef() ? range->getDataRef()->getName()
                                              : Text());
    }
}

void HeaderCellComponent::layoutActions()
{
    const double side = std::clamp(height() - 2 * GAP, kSmallestButton, kLargestButton);
    double room = 0;
    for (const Ref<platform::DisplayObject>& button : buttonBox_->children()) {
        button->move(room, std::floor((height() - side) / 2));
        static_cast<TitleButton&>(*button).setImageSize(side - 2);
        button->setWidth(side);
        button->setHeight(side);
        room += side + GAP;
    }
    buttonBox_->move(width() - room, 0);
    buttonBox_->setActualSize(room, height());
    buttonBox_->setVisible(!isEditing() && (areButtonsForced() || isSelected() || isHovered_));
    buttonBox_->surface().clear();
    buttonBox_->surface().fill(platform::rgb24(styleNumber(u"backgroundColor")), 0.9);
    const double border = hasThickBorder() ? kThickBorder : 1;
    if (!buttons_.empty())
        buttonBox_->surface().rect(0, border, room - border, height() - 2 * border);
}

void HeaderCellComponent::run(Button button)
{
    WSPane& pane = *table_.getContext();
    switch (button) {
        case Button::expression:
            return editExpression();
        case Button::dateRange:
            return pane.showDateRangeOptionDialog(table_.getName(), column_->getColumnRef());
        case Button::numericRange:
            return pane.showNumericRangeOptionDialog(table_.getName(), column_->getColumnRef());
        case Button::sort:
        case Button::ascending:
        case Button::descending:
            return sort();
        case Button::visible:
        case Button::hidden:
            return pane.fireAssetEvent(make<SetColumnVisibleEvent>(table_.getName(), column_));
        case Button::aggregate:
        case Button::group:
            pane.fireAssetEvent(make<EditAggregateEvent>(table_.getName()));
            return pane.resetActions();
    }
}

void HeaderCellComponent::sort()
{
    const auto event = make<SortColumnEvent>(table_.getName(), column_);
    if (const auto* preview = dynamic_cast<const WSPreviewTable*>(&table_)) {
        event->putFlag(u"IsPreviewTable", true);
        event->putObject(u"vid", preview->getViewsheetID());
        event->putObject(u"assembly", preview->getVSAssembly());
    }
    table_.getContext()->fireAssetEvent(event);
}

// ---- The pointer.

void HeaderCellComponent::hovered(PointerEvent& event)
{
    isHovered_ = event.type == on::enter && !event.buttonDown;
    // The layout can't wait: the finger that comes down here may be meant for a button.
    layoutActions();
}

void HeaderCellComponent::pressed(PointerEvent& event)
{
    if (!table_.isInteractive() || table_.isInResizeZone())
        return;
    press_ = event.stage;
    event.stop();
    stage()->pointer().follow(*this, {this, &HeaderCellComponent::moved},
                              {this, &HeaderCellComponent::letGo});
}

void HeaderCellComponent::moved(PointerEvent& event)
{
    if (isEditing())
        press_.reset();
    if (!press_ || std::hypot(event.stage.x - press_->x, event.stage.y - press_->y) < kDragReach)
        return;
    press_.reset();
    initDrag(event);
}

// A press that is let go elsewhere selects nothing.
void HeaderCellComponent::letGo()
{
    if (!mouseIn())
        press_.reset();
}

void HeaderCellComponent::released(PointerEvent& event)
{
    // The end of a swipe or a drag selects nothing.
    if (!std::exchange(press_, {}))
        return;
    if (!table_.isSelected())
        table_.getContext()->setSelectedObject(Ref<GridObject>(&table_), false);
    using Choice = WSDataTable::Choice;
    table_.selectColumn(index_, event.shift && !(event.ctrl && isSelected()) ? Choice::range
                                : event.ctrl                                 ? Choice::toggle
                                                                             : Choice::alone);
}

// The edge of a header belongs to `ColumnResizer`.
void HeaderCellComponent::doubleTapped()
{
    // The tap that opens the field would select one word in it.
    if (!table_.isInPreviewPane() && !table_.isDetailPane())
        platform::Stage::current()->pointer().afterRelease({this, &HeaderCellComponent::startEditing});
}

void HeaderCellComponent::initDrag(const PointerEvent& event)
{
    table_.selectColumn(index_,
                        event.ctrl || event.shift ? WSDataTable::Choice::add : WSDataTable::Choice::alone);
    const List<Ref<ColumnInfo>> columns = table_.getSelectedColumns();
    QStringList names;
    for (const Ref<ColumnInfo>& column : *columns) {
        if (table_.isCrosstabColumn(column))
            return;
        names += column->getName().string();
    }
    platform::DragManager::start(
        *this,
        recordOf({{Transferable::FORMAT, make<TableColumnTransferable>(table_.getFullName(), columns)}}),
        make<DragLabel>(table_.isCube() ? column_->getHeader() : Text(names.join(u',')))->picture(),
        {-5, -5});
}

void HeaderCellComponent::showTip()
{
    if (!tipField_) {
        tipField_ = make<ToolTip2>();
        tipField_->setVisible(false);
    }
    table_.addChild(tipField_);
    Tool::showToolTipInMobile(content().toolTip(), table_, *tipField_);
}

// ---- Another name.

bool HeaderCellComponent::isEditing() const
{
    return content().isEditable();
}

void HeaderCellComponent::startEditing()
{
    content().setEditable(true);
    content().setSelectable(true);
    content().setSelection(0, int(content().text().length()));
    layoutActions();
    if (stage())
        stage()->listen(on::press, Handler(this, &HeaderCellComponent::pressHeard), {.capture = true});
}

// The buttons of a toolbar take no focus, and what they send must come behind the name.
void HeaderCellComponent::pressHeard(PointerEvent& event)
{
    const auto* target = as<platform::DisplayObject>(event.target);
    if (!platform::isPressBeside(event) || (target && target->isInside(this)))
        return;
    if (stage())
        stage()->unlisten(on::press, Handler(this, &HeaderCellComponent::pressHeard), true);
    stopEditing();
}

void HeaderCellComponent::keyHeard(platform::KeyEvent& event)
{
    const bool ends = event.code == key::enter || event.code == key::tab || event.code == key::escape;
    if (!isEditing() || !ends)
        return;
    event.take(*this);
    event.cancel();
    if (stopEditing(event.code == key::escape) && event.code == key::tab)
        table_.editNext(index_);
}

bool HeaderCellComponent::stopEditing(bool cancels)
{
    if (!isEditing())
        return false;
    const Text name(content().text().view().trimmed());
    content().select(0, 0);
    content().setEditable(false);
    content().setSelectable(false);
    content().setScrollX(0);
    // The field would keep all keys to itself, shortcuts too.
    if (content().hasFocus())
        table_.getContext()->getGrid()->setFocus();
    requestLayout();
    if (cancels)
        return false;
    if (name.isEmpty()) {
        AlertManager::alert(ContextManager::getString(u"designer.property.emptyNullError"),
                            ContextManager::getString(u"Error"));
        return false;
    }
    if (name == column_->getHeader())
        return true;
    if (!table_.tableInfo().isEmbedded() &&
        !AlertManager::isValidIdentifier(name, false, true, true, AlertManager::COLUMN_NAME))
        return false;
    // The change is marked before the answer, so that a tab that is closed meanwhile asks whether to save.
    table_.getContext()->setChanged(true);
    renameColumn(table_, column_, name);
    return true;
}

// ---- Its expression and its menu.

ExpressionEditing& HeaderCellComponent::expression()
{
    if (!expression_)
        expression_ = make<ExpressionEditing>(table_);
    return *expression_;
}

void HeaderCellComponent::editExpression()
{
    expression().begin(column_);
}

void HeaderCellComponent::setNewExpression(bool isNew)
{
    expression().setNew(isNew);
}

void HeaderCellComponent::menuSelected(ContextMenu& menu)
{
    menu.customItems.clear();
    if (!table_.hasColumnMenus())
        return;
    WSPane* pane = table_.getContext();
    if (!isSelected()) {
        table_.selectColumn(index_);
        pane->setSelectedObject(Ref<GridObject>(&table_), false);
    }
    const auto add = [&](const Ref<AnalyzerAction>& action) {
        if (action)
            GUITool::createComponent(menu, action, action->isEnabled());
    };
    const bool isDetail = table_.isDetailPane();
    add(make<SetVisibilityAction>(pane, table_.getName(), column_, isDetail, table_.isShowDataPane()));
    if (table_.isCrosstabColumn(column_))
        return;
    stopEditing();
    table_.stopEditing();
    add(make<ShowAllColumnsAction>(pane, table_.getName(), isDetail, table_.isShowDataPane()));
    if (!isDetail)
        add(ActionCatalog::make(u"DeleteColumnAction", pane->getAnalyzerContext().get()));

    const bool isExpression = dynamic_cast<ExpressionRef*>(column_->getColumnRef()->getDataRef().get());
    if (table_.tableInfo().isEmbedded()) {
        add(ActionCatalog::make(u"InsertColumnAction", &table_, {column_, true}));
        add(ActionCatalog::make(u"InsertColumnAction", &table_, {column_, false}));
    }
    if (table_.tableInfo().isEmbedded() || isExpression)
        add(ActionCatalog::make(u"ColumnTypeAction", &table_, {column_}));
    const Text type = column_->getColumnRef()->getDataType();
    const bool hasRanges =
        XSchema::isNumericType(type) || type == XSchema::TIME_INSTANT || type == XSchema::DATE;
    if (!hasRanges || isExpression || isDetail)
        return;
    // The menu's action is for this column, whatever else is selected.
    if (const Ref<AnalyzerAction> range = ActionCatalog::make(u"ValueRangeAction", &table_, {column_}))
        GUITool::createComponent(menu, range);
}

}  // namespace fl
