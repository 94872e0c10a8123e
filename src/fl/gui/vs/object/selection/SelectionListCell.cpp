#include "fl/gui/vs/object/selection/SelectionListCell.h"

#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/selection/SelectionVSAssemblyInfo.h"
#include "fl/gui/resize/ResizeBox.h"
#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/util/Codings.h"
#include "fl/widget/tip/Feedback.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/DragManager.h"
#include "platform/display/Picture.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

using GUITool::getLineWidth;

namespace {

constexpr double kIconSize = 11;

// Fills the background of a part, unless the object already paints the same one.
void fillBackground(platform::Component& part, const Rect& box, const Ref<VSCompositeFormat>& format,
                    const Ref<VSCompositeFormat>& object)
{
    if (!format || std::isnan(format->getBackground()))
        return;
    const double alpha = format->getAlpha();
    if (object && object->getBackground() == format->getBackground() &&
        platform::sameNumber(object->getAlpha(), alpha))
        return;
    part.surface().fill(platform::rgb24(format->getBackground()), std::isnan(alpha) ? 1 : alpha / 100);
    part.surface().rect(box.x, box.y, box.width, box.height);
    part.surface().endFill();
}

}  // namespace

SelectionListCell::SelectionListCell(VSSelectionListObj& list)
    : UIComponent2(false, false, true),
      list_(&list),
      selectBox_(make<platform::Picture>()),
      label_(make<VSCell>())
{
    setHitWhole(true);
    selectBox_->setSmooth(true);
    selectBox_->setHitWhole(true);
    label_->setPaintingBG(false);
    label_->setPaintingBorder(false);
    label_->setCopyEnabled(true);
    // Quick taps on one value count as double taps, but each of them must still toggle the value.
    label_->setPassesPresses(true);
}

void SelectionListCell::constructed()
{
    UIComponent2::constructed();
    addChild(selectBox_);
    addChild(label_);
    Feedback::get().attach(
        *label_, [self = Weak(this)] { return self ? Value(self->getText()) : Value(); },
        Feedback::Moves::end, platform::Callout::Position::start);
    listen(on::press, Handler(this, &SelectionListCell::pressed));
    listen(on::tap, Handler(this, &SelectionListCell::tapped));
    if (list().isPermitted(GridObject::VIEW))
        return;
    listen(on::press, Handler(this, u"drag", [this] {
               stage()->pointer().follow(*this, {this, &SelectionListCell::moved});
           }));
    listen(on::dragComplete, Handler(this, &SelectionListCell::dragEnded));
}

VSSelectionListObj& SelectionListCell::list() const
{
    return *list_.lock();
}

SelectionBaseVSAssemblyInfo& SelectionListCell::info() const
{
    return *Ref(list().infoAs<SelectionBaseVSAssemblyInfo>());
}

void SelectionListCell::setSelectionValue(const Ref<SelectionValue>& value)
{
    value_ = value;
    setVisible(bool(value));
    label_->setText(getText());
    label_->setFormat(value && value->getFormat() ? value->getFormat() : list().getFormat());
    requestLayout();
}

Text SelectionListCell::getText() const
{
    return value_ ? value_->getLabel().orElse(u"") : u"";
}

int SelectionListCell::level() const
{
    return value_ ? value_->getLevel() : 0;
}

Name SelectionListCell::getIconStyle() const
{
    // The index is made of three bits: selected, included, excluded.
    static const Name byState[] = {u"notSelectIcon", u"selectIcon",         u"impSelectIcon",
                                   u"selectIcon",    u"excludedSelectIcon", u"userSelectIcon",
                                   u"notSelectIcon", u"notSelectIcon"};
    if (value_ && (value_->isOthers || value_->isMore))
        return value_->isMore ? Name(u"moreIcon") : Name(u"othersIcon");
    return byState[value_ ? value_->getState() & 7 : 0];
}

void SelectionListCell::setMeasureOptions(bool showsText, bool showsBar, double ratio)
{
    measureRatio_ = ratio;
    if (showsBar && !measureBar_)
        addChild(measureBar_ = make<UIComponent2>(false, false, true));
    else if (!showsBar && measureBar_)
        removeChild(std::exchange(measureBar_, {}).get());
    if (showsText && !measureText_)
        addChild(measureText_ = make<VSCell>());
    else if (!showsText && measureText_)
        removeChild(std::exchange(measureText_, {}).get());
}

void SelectionListCell::setOuterBorders(const Insets& borders)
{
    if (std::exchange(outerBorders_, borders) != borders)
        requestLayout();
}

// ---- Taps.

void SelectionListCell::pressed(platform::PointerEvent& event)
{
    pressedValue_ = value_;
    const double x = event.local().x;
    if (!event.target || !resizeBox_ ||
        !dynamic_cast<DisplayObject&>(*event.target).isInside(resizeBox_.get()))
        pressedPart_ = measureBar_ && x > measureBar_->x()     ? Part::measureBar
                       : measureText_ && x > measureText_->x() ? Part::measureText
                                                               : Part::cell;
}

void SelectionListCell::tapped(platform::PointerEvent& event)
{
    // Values are compared by their content, since a new info brings new objects for them.
    if (!value_ || !value_->VSValue::equals(pressedValue_))
        return;
    // An author toggles a value only by its mark. The rest of the cell is for selecting its format.
    if (list().isPermitted(GridObject::VIEW) || event.target.object() == selectBox_.object())
        tap(event);
    list().cellClickHandler(*this, event);
}

void SelectionListCell::tap(platform::PointerEvent& event)
{
    if (value_ && isSelectable())
        list().cellSelectHandler(*this, event);
}

// ---- Painting.

double SelectionListCell::fontScale() const
{
    const double scale = list().getVSContext()->getRScaleFont();
    return scale > 0 ? scale : 1;
}

double SelectionListCell::alignedY(double height, double margin) const
{
    const Ref<VSCompositeFormat>& format = value_->getFormat();
    switch (format ? platform::toInt32(format->getAlignment()) & ZandleConstants::V_MASK : 0) {
        case ZandleConstants::V_CENTER:
            return std::trunc((this->height() - height) / 2);
        case ZandleConstants::V_BOTTOM:
            return this->height() - height - margin;
        default:
            return margin;
    }
}

void SelectionListCell::updateDisplayList(double width, double height)
{
    if (!value_ || !list_ || !list().getVSContext())
        return;
    const double size = std::floor(kIconSize * fontScale());
    selectBox_->setSource(style(getIconStyle()));
    selectBox_->setOpacity(isSelectable() ? 1 : 0.6);
    selectBox_->move(getIndent() + 2 * fontScale(), alignedY(size, 3 * fontScale()));
    selectBox_->setActualSize(size, size);
    // The label's own margin provides the gap to the mark.
    label_->move(selectBox_->x() + size + 3 * fontScale(), 0);
    label_->setActualSize(std::max(width - label_->x(), 0.0), height);
    layOutMeasure();
    paintGround();
    updateResizeBox();
}

Ref<VSCompositeFormat> SelectionListCell::formatOf(Part part) const
{
    return info().getFormatInfo()->getFormat(*getTableDataPath(part));
}

// Places the text and the bar of the measure over the right end of the label, whose text ends before them.
void SelectionListCell::layOutMeasure()
{
    double barWidth = 0, textWidth = 0;
    if (measureBar_) {
        barWidth = std::min(info().getBarSize() < 0 ? std::ceil(width() / 4) : info().getBarSize(), width());
        measureBar_->move(width() - barWidth, 0);
        measureBar_->setActualSize(barWidth, height());
        measureBar_->setToolTip(Tool::escapeHtmlText(value_->getMeasureLabel()));
        paintBar();
    }
    if (measureText_) {
        measureText_->setText(value_->getMeasureLabel());
        measureText_->setFormat(formatOf(Part::measureText));
        const double wished = info().getMeasureSize() < 0
                                  ? std::ceil((width() - label_->x() - barWidth) * measureRatio_)
                                  : info().getMeasureSize();
        textWidth =
            std::min(width() - barWidth, std::max(wished, std::ceil(measureText_->measuredText().width)));
        measureText_->move(width() - barWidth - textWidth, 0);
        measureText_->setActualSize(std::max(textWidth - 1, 0.0), height());
    }
    label_->setIndents(0, value_->getMeasureLabel().isFilled() ? barWidth + textWidth : 0);
}

void SelectionListCell::paintBar()
{
    const Ref<SelectionList> values = list().getSelectionList();
    const double least = values ? values->getMeasureMin() : 0;
    const double most = values ? values->getMeasureMax() : 0;
    const double width = measureBar_->width();
    const bool crossesZero = least < 0 && most > 0;
    const double zero = crossesZero ? width * -least / (most - least) : least < 0 ? width : 0;
    // The value is a share of the room on its side of the zero.
    const double share = std::clamp(value_->getMeasureValue(), -1.0, 1.0);
    const double length = share * (share < 0 ? zero : width - zero);

    const Ref<VSCompositeFormat> format = formatOf(Part::measureBar);
    platform::Surface& surface = measureBar_->surface();
    surface.clear();
    fillBackground(*measureBar_, {0, 0, width, height()}, format, list().getFormat());
    if (std::abs(length) > 0) {
        surface.fill(platform::rgb24(format ? format->getForeground() : styleNumber(u"barColor")));
        surface.rect(zero + std::min(length, 0.0), 3 * fontScale(), std::abs(length),
                     height() - 6 * fontScale());
        surface.endFill();
    }
    if (crossesZero)
        GUITool::drawVBorder(surface, zero, 0, height(), ZandleConstants::THIN_LINE,
                             styleNumber(u"zeroColor"));
}

void SelectionListCell::paintGround()
{
    const double left = getLineWidth(outerBorders_.left);
    const double top = getLineWidth(outerBorders_.top);
    const Rect inside{left, top, width() - left - getLineWidth(outerBorders_.right),
                      height() - top - getLineWidth(outerBorders_.bottom)};
    const Ref<VSCompositeFormat>& format = value_->getFormat();
    surface().clear();
    if (explicitFocus())
        GUITool::drawExplicitFocus(surface(), inside.x, inside.y, inside.width, inside.height);
    else
        fillBackground(*this, inside, format, list().getFormat());

    if (selected_)
        GUITool::drawSelectedBorders0(surface(), width(), height());
    else if (format && format->getBorderColors())
        VSUtil::drawBorders(surface(), 0, 0, width(), height(), format->getBorders(),
                            format->getBorderColors());
}

Ref<TableDataPath> SelectionListCell::getTableDataPath(Part part) const
{
    if (part == Part::cell) {
        const bool isGroup = isNode(value_.get()) && list().kinship() == Kinship::columns;
        return isGroup ? make<TableDataPath>(level(), TableDataPath::GROUP_HEADER)
                       : make<TableDataPath>(-1, TableDataPath::DETAIL);
    }
    const Ref<TableDataPath> path = make<TableDataPath>(level(), TableDataPath::DETAIL);
    path->row = false;
    path->path->add(part == Part::measureText                 ? Text(u"Measure Text")
                    : value_ && value_->getMeasureValue() < 0 ? Text(u"Measure Bar(-)")
                                                              : Text(u"Measure Bar"));
    return path;
}

}  // namespace fl
