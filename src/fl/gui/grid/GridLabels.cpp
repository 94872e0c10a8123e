/*
 * Draws the header's labels and manages the panes that hold them. A pane keeps a slot for each
 * index of its axis, but a label only for those that have been in sight, so the selection is
 * stored by index and handed to a label when it is made. layoutLabels() takes over new sizes and
 * moves the existing labels, and updateLabels() then adds the missing ones. The two kinds of pane
 * differ only in caption, slot and the direction in which they test for sight.
 */
#include "fl/gui/grid/GridLabels.h"

#include "fl/gui/grid/SGrid.h"
#include "platform/control/Label.h"
#include "platform/display/Surface.h"

namespace fl {

GridLabel::GridLabel(bool left0, bool top0) : label_(make<platform::Label>()), left0_(left0), top0_(top0)
{
    label_->setStyleName(u"gridLabel");
    label_->setCentred(true);
    addChild(label_);
}

Text GridLabel::label() const
{
    return label_->text();
}

void GridLabel::setLabel(const Text& text)
{
    label_->setText(text);
}

void GridLabel::setSelected(bool selected)
{
    if (std::exchange(selected_, selected) != selected)
        requestLayout();
}

bool GridLabel::bold() const
{
    return label_->styleText(u"fontWeight") == u"bold";
}

void GridLabel::setBold(bool bold)
{
    label_->setStyle(u"fontWeight", bold ? Text(u"bold") : Text(u"normal"));
}

void GridLabel::updateDisplayList(double width, double height)
{
    label_->move(1, 1);
    // Leaves a pixel on each side for the border; sizes below 2 would otherwise turn negative.
    label_->setActualSize(std::max(0.0, width - 2), std::max(0.0, height - 2));
    UIComponent2::updateDisplayList(width, height);
}

void GridLabel::paint()
{
    constexpr std::uint32_t kLight = 0xFFFFFF, kDark = 0x888888;
    platform::Surface& ground = surface();
    const auto fill = [&](std::uint32_t colour, const Rect& box) {
        ground.fill(colour);
        ground.rect(box.x, box.y, box.width, box.height);
        ground.endFill();
    };
    ground.clear();
    if (!(width() > 0 && height() > 0))
        return;
    // Everything is drawn one pixel to the right and down, so the dark end lines fall on the first
    // pixel of the next label. A label 40 wide at x 0 has its line at 40, where its neighbour
    // begins. Only labels with nothing before them need a line at 0 of their own.
    fill(selected_ ? 0xBBBBBB : 0xEEEEEE, {1, 1, width(), height()});
    fill(kLight, {1, 1, width(), 1});
    fill(kLight, {1, 1, 1, height()});
    fill(kDark, {width(), 1, 1, height()});
    fill(kDark, {1, height(), width(), 1});
    if (left0_)
        fill(kDark, {0, 0, 1, height() + 1});
    if (top0_)
        fill(kDark, {0, 0, width() + 1, 1});
}

GridLabelPane::GridLabelPane()
{
    // Pointer events thus come from the pane as a whole, and the index is worked out from the
    // place.
    setChildrenTakePointer(false);
}

void GridLabelPane::layoutLabels(const GridAxis& axis)
{
    slots_.clear();
    // Indexes of size 0 get a slot too, so that a slot's position in the vector is its index.
    for (int i = 0; i < axis.count(); ++i)
        slots_.push_back(slotOf(axis.start(i), axis.size(i)));

    std::erase_if(selected_, [&](int index) { return index >= axis.count(); });
    // Labels without a slot must go before the loop below, as place() reads the slots unchecked.
    for (auto label = labels_.lower_bound(axis.count()); label != labels_.end(); label = labels_.erase(label))
        removeChild(label->second.get());
    for (const auto& [index, label] : labels_)
        place(*label, index);
    requestMeasure();
}

void GridLabelPane::place(GridLabel& label, int index) const
{
    const Rect& slot = slots_[std::size_t(index)];
    label.move(slot.x, slot.y);
    label.setActualSize(slot.width, slot.height);
}

void GridLabelPane::updateLabels(const Rect& inSight)
{
    for (int i = 0; i < getLabelCount(); ++i) {
        if (!isInSight(slots_[std::size_t(i)], inSight) || labels_.contains(i))
            continue;
        const Ref<GridLabel> label = labels_[i] = createGridLabel(i);
        // The index may have been selected while it had no label.
        label->setSelected(isSelectedLabel(i));
        addChild(label);
        place(*label, i);
    }
}

GridLabel* GridLabelPane::getGridLabel(int index) const
{
    const auto label = labels_.find(index);
    return label == labels_.end() ? nullptr : label->second.get();
}

bool GridLabelPane::isSelectedLabel(int index) const
{
    return std::find(selected_.begin(), selected_.end(), index) != selected_.end();
}

void GridLabelPane::setSelectedLabel(int index, bool selected)
{
    // Keeps each index in the list at most once.
    if (isSelectedLabel(index) == selected)
        return;
    if (selected)
        selected_.push_back(index);
    else
        std::erase(selected_, index);
    if (GridLabel* label = getGridLabel(index))
        label->setSelected(selected);
}

void GridLabelPane::clearSelectedLabels(int except)
{
    // Goes through a copy, because setSelectedLabel() removes from the list itself. The exception
    // stays only if it was selected; it is never added.
    for (const int index : std::vector(selected_))
        setSelectedLabel(index, index == except);
}

void GridLabelPane::measure()
{
    // Slots follow one another, so the last one ends where the whole pane does.
    const Rect last = slots_.empty() ? Rect() : slots_.back();
    setMeasured(last.right(), last.bottom());
}

Ref<GridLabel> VGridLabelPane::createGridLabel(int index) const
{
    const auto label = make<GridLabel>(true, false);
    label->setLabel(textOf(index + 1));
    return label;
}

Rect VGridLabelPane::slotOf(double start, double size) const
{
    return {0, start, SGrid::HEADER_COL_WIDTH, size};
}

bool VGridLabelPane::isInSight(const Rect& slot, const Rect& inSight) const
{
    // Slots that just touch the view count as in sight; those without a height never do.
    return slot.height > 0 && slot.bottom() >= inSight.y && slot.y <= inSight.bottom();
}

Text HGridLabelPane::columnName(int index)
{
    QString name;
    // There is no letter for zero, hence the - 1: index 25 gives Z and stops, 26 gives A and goes
    // on with 0 for AA, 27 gives AB. A negative index gives an empty text.
    for (; index >= 0; index = index / 26 - 1)
        name.prepend(QChar(u'A' + index % 26));
    return Text(name);
}

Ref<GridLabel> HGridLabelPane::createGridLabel(int index) const
{
    const auto label = make<GridLabel>(false, true);
    label->setLabel(columnName(index));
    return label;
}

Rect HGridLabelPane::slotOf(double start, double size) const
{
    return {start, 0, size, SGrid::DEFAULT_ROW_HEIGHT};
}

bool HGridLabelPane::isInSight(const Rect& slot, const Rect& inSight) const
{
    // Only the sideways extent matters, since the pane is pinned to the top of the view.
    return slot.width > 0 && slot.right() >= inSight.x && slot.x <= inSight.right();
}

}  // namespace fl
