#include "fl/gui/vs/object/input/VSCompoundObj.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/input/ListInputVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/input/InputViews.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/widget/button/CheckBox2.h"
#include "fl/widget/button/RadioButton2.h"
#include "fl/widget/tip/Feedback.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::ToggleButton;
using Z = ZandleConstants;

namespace {

// The distance of the title from the left end of the line around the group.
constexpr double kTitleInset = 12;
// Room for a mark alone. Its label then shows while it is pressed.
constexpr double kNarrowestColumn = 18;
constexpr int kMostToggles = 5'000;

// Whether two values mean the same. In the list, "null" stands for no value.
bool standsFor(const Text& value, const Text& chosen)
{
    return value == chosen || textOf(value) == textOf(chosen);
}

}  // namespace

void VSCompoundObj::createChildren()
{
    VSCompositeObj::createChildren();
    // The group also takes the pointer between its buttons, even without a background.
    setHitWhole(true);
    addChild(grid_);
    if (!VSUtil::isRuntime(getAssemblyInfo().get(), getVSContext()))
        return serveDesign();
    listen(on::keyDown, Handler(this, &VSCompoundObj::keyPressed));
    listen(on::focusOut, Handler(this, u"keys", [this] { setFocusIndex(-1); }));
}

void VSCompoundObj::clear()
{
    grid_->resize(0, {});
    VSCompositeObj::clear();
}

// ---- The cells.

Ref<TableDataPath> VSCompoundObj::getTableDataPath(const Object&) const
{
    return make<TableDataPath>(-1, TableDataPath::DETAIL);
}

Ref<VSCompositeFormat> VSCompoundObj::detailFormat() const
{
    const Ref<FormatInfo>& formats = getAssemblyInfo()->getFormatInfo();
    const Ref<VSCompositeFormat> format =
        formats ? formats->getFormat(*getTableDataPath(*this), false) : nullptr;
    return format ? format : make<VSCompositeFormat>();
}

void VSCompoundObj::processInfoChanged()
{
    VSCompositeObj::processInfoChanged();
    const double top = isTitleVisible() ? getTitleRowHeight() : 0;
    grid_->move(0, top);
    grid_->setExplicitSize(width(), std::max(0.0, height() - top));
    showCells();
    if (!getSelectedCells().empty())
        offerCellFormat(true);
    // The line around the group has a gap for the title, whose width is only known now.
    paintObject();
}

ToggleGrid::Look VSCompoundObj::gridLook(int valueCount) const
{
    ToggleGrid::Look look;
    // Allows for rounding errors in the heights of scaled rows.
    constexpr double kHair = 0.01;
    const double rows = std::max(1.0, std::floor((height() - grid_->y()) / getDataRowHeight() + kHair));
    const double widest = std::max(1.0, std::floor(width() / (kNarrowestColumn * markScaleOf(*this))));
    look.columns = platform::toInt32(std::clamp(std::ceil(valueCount / rows), 1.0, widest));
    look.slot = {width() / look.columns, getDataRowHeight()};

    const Ref<VSCompositeFormat> detail = detailFormat();
    const auto& own = infoAs<ListInputVSAssemblyInfo>()->getFormats();
    look.alignment = detail->getAlignment();
    look.format = own && !own->isEmpty() && own->at(0) ? own->at(0) : detail;

    const Ref<VSCompositeFormat> format = getFormat();
    look.groupGround = format ? format->getBackground() : kNaN;
    const platform::Rect content = getContentBounds();
    if (format && format->getBorders())
        look.groupBorders = {isTitleVisible() ? 0 : content.y, content.x,
                             height() - content.y - content.height, width() - content.x - content.width};
    else if (isTitleVisible())
        look.groupBorders = {0, 1, 1, 1};
    return look;
}

void VSCompoundObj::showCells()
{
    const auto& info = *infoAs<ListInputVSAssemblyInfo>();
    const List<Text> values = valuesToShow();
    const List<Text> labels = info.getLabels();
    const ToggleGrid::Look look = gridLook(values->size());
    const double room = std::ceil(height() / look.slot.height) * look.columns;
    const int count = labels->size() == info.getValues()->size()
                          ? platform::toInt32(std::min<double>({double(values->size()), room, kMostToggles}))
                          : 0;

    std::vector<Cell> formatted = cells();
    std::erase_if(formatted, [](const Cell& cell) { return !cell.isSelected; });
    grid_->resize(std::max(0, count), [this](std::size_t index) { return makeToggle(index); });
    grid_->setLook(look);
    for (int i = 0; i < count; ++i) {
        Cell& cell = grid_->cells()[std::size_t(i)];
        cell.label = i < labels->size() ? labels->at(i) : values->at(i);
        cell.value = values->at(i);
        cell.isSelected = std::ranges::any_of(
            formatted, [&](const Cell& old) { return old.label == cell.label && old.value == cell.value; });
        cell.toggle->setLabel(cell.label);
        cell.toggle->setEnabled(isInteractiveEnabled(true, false));
        VSUtil::applyFormat(cell.toggle.get(), look.format.get(), false);
        scaleMark(*cell.toggle, markScaleOf(*this));
        cell.toggle->setStyle(u"lineWidth", markScaleOf(*this));
        cell.toggle->setStyle(u"textAlign", u"left");
        cell.toggle->setStyle(u"paddingLeft", 3 * markScaleOf(*this));
    }
    showChosen();
    setFocusIndex(std::min(focusIndex_, count - 1));
}

Ref<ToggleButton> VSCompoundObj::makeToggle(std::size_t index)
{
    const Ref<ToggleButton> toggle = createComponent();
    toggle->setCanFocus(false);
    toggle->listen(on::tap, Handler(this, u"turned", [this, index] {
                       // Uses a copy of the cell, since handling the tap may replace all cells.
                       if (const Cell cell = cells().at(index); cell.toggle->isEnabled())
                           toggled(cell);
                   }));
    Feedback::get().attach(*toggle, [button = toggle.get()] { return button->label(); });
    return toggle;
}

bool VSCompoundObj::isChosen(const Text& value) const
{
    const List<Text> chosen = getSelectedObjects();
    return chosen && std::ranges::any_of(*chosen, [&](const Text& other) { return standsFor(value, other); });
}

List<Text> VSCompoundObj::valuesToShow() const
{
    const List<Text> offered = infoAs<ListInputVSAssemblyInfo>()->getValues();
    const List<Text> values = offered->copy();
    const List<Text> chosen = getSelectedObjects();
    for (int i = 0; chosen && i < chosen->size(); ++i) {
        const Text& value = chosen->at(i);
        const auto isSame = [&](const Text& other) { return standsFor(other, value); };
        if (value.isFilled() && value != u"null" && std::ranges::none_of(*offered, isSame))
            values->add(value);
    }
    return values;
}

void VSCompoundObj::showChosen()
{
    for (const Cell& cell : cells())
        cell.toggle->setSelected(isChosen(cell.value));
}

// ---- Painting.

bool VSCompoundObj::hasDefaultBorders() const
{
    const Ref<VSCompositeFormat> title = getTitleFormat();
    const Ref<VSCompositeFormat> format = getFormat();
    return (!title || title->getBorders().value_or(Insets()) == Insets()) &&
           !(format && format->getBorders());
}

int VSCompoundObj::titleAlignment() const
{
    const Ref<VSCompositeFormat> title = getTitleFormat();
    return title ? platform::toInt32(title->getAlignment()) : Z::H_LEFT | Z::V_TOP;
}

void VSCompoundObj::resetTitle()
{
    VSCompositeObj::resetTitle();
    const bool isInLine = hasDefaultBorders() && !(titleAlignment() & (Z::H_CENTER | Z::H_RIGHT));
    titleCell().setTitleOffset(isInLine ? kTitleInset : 1);
    titleCell().setVisible(isTitleVisible());
}

void VSCompoundObj::paintObject()
{
    VSCompositeObj::paintObject();
    if (getAssemblyInfo() && hasDefaultBorders())
        drawGroupBorder();
}

void VSCompoundObj::drawBackground(double)
{
    const Ref<VSCompositeFormat> format = getFormat();
    if (format && !std::isnan(format->getBackground()))
        GUITool::drawBackground(surface(), 0, 0, width(), height(), format->getBackground(),
                                format->getAlpha() / 100);
}

void VSCompoundObj::drawGroupBorder()
{
    const bool hasTitle = isTitleVisible();
    const double textWidth = hasTitle ? titleCell().textWidth() : 0;
    const double textHeight = hasTitle ? titleCell().textHeight() : 0;
    const int alignment = titleAlignment();
    const double gap = alignment & Z::H_CENTER  ? (width() - textWidth) / 2 - 4
                       : alignment & Z::H_RIGHT ? width() - textWidth - 8
                                                : kTitleInset;
    const int vertical = alignment & Z::V_MASK;
    const double top = vertical == Z::V_TOP || vertical == 0 ? textHeight / 2
                       : vertical == Z::V_BOTTOM             ? getTitleRowHeight() - textHeight / 2
                                                             : getTitleRowHeight() / 2;
    const double right = width() - 1;
    const double bottom = height() - 1;

    platform::Surface& line = surface();
    line.lineStyle({.colour = 0x888888, .snapped = true});
    line.moveTo(hasTitle ? std::clamp(gap + 10 + textWidth, 0.0, std::max(0.0, right)) : 0, top);
    line.lineTo(right, top);
    line.lineTo(right, bottom);
    line.lineTo(0, bottom);
    line.lineTo(0, top);
    if (hasTitle)
        line.lineTo(std::max(0.0, gap - 2), top);
    line.noLine();
}

// ---- Keys.

const ToggleGrid::Cell* VSCompoundObj::focusedCell() const
{
    return focusIndex_ >= 0 && focusIndex_ < std::ssize(cells()) ? &cells()[std::size_t(focusIndex_)]
                                                                 : nullptr;
}

void VSCompoundObj::setFocusIndex(int index)
{
    const auto showFocus = [this](bool shows) {
        const Ref<ToggleButton> toggle = focusedCell() ? focusedCell()->toggle : nullptr;
        if (auto* box = as<CheckBox2>(toggle))
            box->setExplicitFocus(shows);
        else if (auto* button = as<RadioButton2>(toggle))
            button->setExplicitFocus(shows);
    };
    showFocus(false);
    focusIndex_ = index;
    showFocus(true);
}

void VSCompoundObj::keyPressed(platform::KeyEvent& event)
{
    if (!isInteractiveEnabled() || cells().empty())
        return;
    if (event.code >= key::left && event.code <= key::down) {
        const int step = event.code == key::left || event.code == key::right ? 1 : grid_->look().columns;
        const int next = focusIndex_ + (event.code == key::left || event.code == key::up ? -step : step);
        setFocusIndex(focusIndex_ < 0 ? 0 : std::clamp(next, 0, int(cells().size()) - 1));
        event.stop();
    } else if (event.code == key::space && focusedCell()) {
        processKeyboardClick(Cell(*focusedCell()));
    } else {
        return;
    }
    provideAccessibility();
}

// ---- Check boxes.

Ref<ToggleButton> VSCheckBoxObj::createComponent()
{
    return make<CheckBox2>();
}

void VSCheckBoxObj::scaleMark(ToggleButton& toggle, double scale)
{
    dynamic_cast<CheckBox2&>(toggle).setCheckDisplayScale(scale);
}

List<Text> VSCheckBoxObj::getSelectedObjects() const
{
    const auto* info = infoAs<CheckBoxVSAssemblyInfo>();
    return info ? info->getSelectedObjects() : nullptr;
}

void VSCheckBoxObj::processKeyboardClick(const Cell& cell)
{
    cell.toggle->setSelected(!cell.toggle->isSelected());
    toggled(cell);
}

void VSCheckBoxObj::toggled(const Cell& cell)
{
    const bool isChecked = cell.toggle->isSelected();
    VSUtil::checkFormData(*this, {this, [this, value = cell.value, isChecked] { apply(value, isChecked); }},
                          {this, [this] { showChosen(); }},
                          recordOf({{u"value", cell.value}, {u"selected", textOf(isChecked)}}));
}

// Goes through the values of the info instead of the boxes, since a group that is too low doesn't have a box
// for every value.
void VSCheckBoxObj::apply(const Text& value, bool isChecked)
{
    auto* info = infoAs<CheckBoxVSAssemblyInfo>();
    if (!info)
        return;
    const List<Text> checked = valuesToShow();
    std::erase_if(checked->items(), [&](const Text& other) {
        return !(standsFor(other, value) ? isChecked : isChosen(other));
    });
    info->setSelectedObjects(checked);
    sendInputValues(*this, make<ValueList>(std::vector<Value>(checked->begin(), checked->end())));
}

void VSCheckBoxObj::provideAccessibility()
{
    const Cell* cell = focusedCell();
    if (!cell)
        screenRead(getTitleText(false) + u" " + sentence(u"CheckBox"),
                   ContextManager::getString(u"viewer.viewsheet.acc.arrowKeyNavigate"));
    else if (cell->toggle->isSelected())
        screenRead(cell->label,
                   sentence(u"Checked") + ContextManager::getString(u"viewer.viewsheet.acc.checkBoxUncheck"));
    else
        screenRead(cell->label, ContextManager::getString(u"viewer.viewsheet.acc.checkBoxCheck"));
}

// ---- Radio buttons.

VSRadioButtonObj::VSRadioButtonObj() : group_(make<platform::RadioGroup>()) {}

Ref<ToggleButton> VSRadioButtonObj::createComponent()
{
    const auto button = make<RadioButton2>();
    button->setGroup(group_);
    return button;
}

void VSRadioButtonObj::scaleMark(ToggleButton& toggle, double scale)
{
    dynamic_cast<RadioButton2&>(toggle).setRadioDisplayScale(scale);
}

List<Text> VSRadioButtonObj::getSelectedObjects() const
{
    const auto* info = infoAs<RadioButtonVSAssemblyInfo>();
    return info ? listOf({info->getSelectedObject()}) : nullptr;
}

void VSRadioButtonObj::processKeyboardClick(const Cell& cell)
{
    cell.toggle->setSelected(true);
    toggled(cell);
}

void VSRadioButtonObj::toggled(const Cell& cell)
{
    VSUtil::checkFormData(*this, {this, [this, value = cell.value] { apply(value); }},
                          {this, [this] { showChosen(); }});
}

void VSRadioButtonObj::apply(const Text& value)
{
    auto* info = infoAs<RadioButtonVSAssemblyInfo>();
    if (!info)
        return;
    info->setSelectedObject(value);
    sendInputValues(*this, listOf<Value>({value}));
}

void VSRadioButtonObj::provideAccessibility()
{
    if (const Cell* cell = focusedCell())
        return screenRead(cell->label, cell->toggle->isSelected()
                                           ? sentence(u"Selected")
                                           : ContextManager::getString(u"Space to Select"));
    const Text chosen = infoAs<RadioButtonVSAssemblyInfo>()->getSelectedObject();
    screenRead(getTitleText(false) + u" " + sentence(u"Radio Button"),
               (chosen ? chosen + u" " + sentence(u"Selected") : Text()) +
                   ContextManager::getString(u"viewer.viewsheet.acc.arrowKeyNavigate"));
}

}  // namespace fl
