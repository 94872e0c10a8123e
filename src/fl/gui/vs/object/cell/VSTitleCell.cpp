/*
 * Builds a title bar from several parts: the cell itself draws the ground, a child cell shows the
 * title, a second label shows the values, and a toolbar holds the actions. Texts, offsets and
 * actions are stored first, and `update` then divides the width between the parts. Editing happens
 * inside the title's own cell; the layout stands still until it ends, and a refresh then brings
 * back the stored title. Double taps edit only after `setEditListener`, and presses lead to a drag
 * only after `addTitleDragListener`.
 */
#include "fl/gui/vs/object/cell/VSTitleCell.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/util/Codings.h"
#include "fl/widget/text/DragLabel.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr std::size_t kValuesPerTipLine = 3;

Ref<VSCell> makeLabel()
{
    const Ref<VSCell> label = make<VSCell>();
    label->setPaintingBG(false);
    label->setPaintingBorder(false);
    // A press on a title opens drop-downs, even right after a double tap.
    label->setPassesPresses(true);
    return label;
}

}  // namespace

VSTitleCell::VSTitleCell() : title_(makeLabel())
{
    title_->setCopyEnabled(true);
}

VSTitleCell::~VSTitleCell() = default;

void VSTitleCell::constructed()
{
    VSCell::constructed();
    addChild(title_);
    listen(on::press, Handler(this, &VSTitleCell::pressed));
}

void VSTitleCell::clear()
{
    VSCell::clear();
    title_->clear();
    dataLabel_.reset();
    if (toolbar_)
        std::exchange(toolbar_, {})->clear();
    actions_.clear();
    removeEditListener();
    removeTitleDragListener();
}

void VSTitleCell::setText(const Text& text, bool)
{
    // The html flag isn't passed on. During editing, the text only waits in `titleText_`, and the
    // first update after the editing shows it.
    titleText_ = text;
    if (!isEditing())
        title_->setText(text);
    refresh();
}

void VSTitleCell::setFormat(const Ref<VSCompositeFormat>& format)
{
    VSCell::setFormat(format);
    title_->setFormat(format);
}

void VSTitleCell::setRangeRatio(double ratio)
{
    title_->setRangeRatio(ratio);
    title_->requestLayout();
}

double VSTitleCell::textWidth() const
{
    return title_->textWidth();
}

double VSTitleCell::textHeight() const
{
    return title_->textHeight();
}

void VSTitleCell::setSelected(bool selected)
{
    if (std::exchange(selected_, selected) != selected)
        refresh();
}

void VSTitleCell::resetCompPos(bool inContainer, double titleOffset, double toolbarOffset,
                               std::vector<Text> values, double ratio)
{
    inContainer_ = inContainer;
    titleOffset_ = titleOffset;
    toolbarOffset_ = toolbarOffset;
    ratio_ = ratio;
    setDataArray(std::move(values));
}

void VSTitleCell::setTitleOffset(double offset)
{
    titleOffset_ = offset;
    refresh();
}

void VSTitleCell::setDataArray(std::vector<Text> values)
{
    values_ = std::move(values);
    refresh();
}

Text VSTitleCell::getDataText() const
{
    if (!inContainer_)
        return {};
    QStringList parts;
    for (const Text& value : values_)
        parts << value.string();
    return values_.empty() ? ContextManager::getString(u"(none)") : Text(parts.join(u", "));
}

Text VSTitleCell::valuesTip() const
{
    Text tip;
    for (std::size_t i = 0; i < values_.size(); ++i) {
        // Four values a, b, c and d give "a, b, c, " and then "d" on a second line. The values are
        // escaped here, unlike in `getDataText`.
        const Text separator = i == 0 ? Text() : i % kValuesPerTipLine == 0 ? Text(u", \n") : Text(u", ");
        tip = tip + separator + Tool::escapeHtmlText(values_[i]);
    }
    return tip;
}

void VSTitleCell::update(double width, double height)
{
    // The selection border and the separator are drawn on the same surface afterwards, so the
    // ground has to be painted afresh under them.
    if (selected_ || inContainer_)
        forgetSurface();
    VSCell::update(width, height);
    if (isEditing())
        return;

    // A negative or NaN ratio gives the title half of the width; a ratio above 1 gives it the
    // whole width.
    const double share = ratio_ >= 0 ? std::min(ratio_, 1.0) : 0.5;
    const double offset = titleOffset_ * markScale();
    // In a container this is the place of the separator, measured from the cell's left edge;
    // elsewhere it is the title's own width. With a width of 200, a ratio of 0.3, a scaled offset
    // of 10 and no buttons, the separator is at 60, the title goes from 10 to 61, and the values
    // go from 61 to 198.
    const double titleWidth = inContainer_ ? width * share : std::max(textEnd() - offset - 1, 0.0);
    // After editing, the title may still hold the typed text or the one from `getText`. Unless the
    // owner has set a new title by then, the old one returns.
    title_->setText(titleText_);
    title_->move(offset, 0);
    title_->setActualSize(inContainer_ ? std::max(titleWidth - offset + 1, 0.0) : titleWidth, height);
    if (inContainer_)
        showValues(titleWidth);
    if (dataLabel_)
        dataLabel_->setVisible(inContainer_);
    if (toolbar_ && !toolbarFills_)
        toolbar_->setFill(kNaN);
    layoutToolbar();

    if (selected_)
        GUITool::drawSelectedBorders0(surface(), width, height);
    // Without this, a cell that has just been deselected would look unchanged to `VSCell::update`,
    // and the old border would stay.
    if (selected_ || inContainer_)
        forgetSurface();
}

// The text must end before buttons that have no background of their own.
double VSTitleCell::textEnd() const
{
    const bool hasButtons = toolbar_ && toolbar_->isVisible() && !toolbarFills_;
    // Each action counts as a button that is as wide as the toolbar's default height.
    // `toolbarOffset_` isn't scaled, unlike `titleOffset_`, and `layoutToolbar` has to treat it
    // the same way.
    return width() -
           (hasButtons ? toolbarOffset_ + double(actions_.size()) * MiniToolbar::DEFAULT_HEIGHT * markScale()
                       : 0);
}

void VSTitleCell::showValues(double titleWidth)
{
    if (!dataLabel_) {
        dataLabel_ = makeLabel();
        addChild(dataLabel_);
    }
    dataLabel_->setText(getDataText());
    dataLabel_->setOutsideToolTip(valuesTip());
    dataLabel_->setFormat(getFormat());
    dataLabel_->move(titleWidth + 1, 0);
    dataLabel_->setActualSize(std::max(textEnd() - titleWidth - 3, 0.0), height());
    GUITool::drawVBorder(surface(), titleWidth, 0, height(), ZandleConstants::THIN_LINE,
                         styleNumber(u"separatorColor"));
}

// ---- The toolbar.

void VSTitleCell::setActions(Actions actions)
{
    actions_ = std::move(actions);
    if (toolbar_)
        toolbar_->setActions(actions_);
    refresh();
}

void VSTitleCell::setToolbarVisible(bool visible)
{
    if (toolbarIsForced_ && !visible)
        return;
    if (visible && !toolbar_) {
        toolbar_ = make<MiniToolbar>();
        toolbar_->setCanFocus(false);
        toolbar_->setActions(actions_);
        addChild(toolbar_);
    }
    if (toolbar_ && !isEditing())
        toolbar_->setVisible(visible);
    refresh();
}

void VSTitleCell::forceToolbarVisible(bool forced)
{
    toolbarIsForced_ = forced;
    // Ending the force doesn't hide the toolbar; that takes a call of `setToolbarVisible(false)`
    // afterwards.
    if (!forced)
        drawButtonFocus(false);
    else if (!toolbar_ || !toolbar_->isVisible())
        setToolbarVisible(true);
}

void VSTitleCell::showDropDownAction(Actions actions)
{
    setActions(std::move(actions));
    setToolbarFill(false);
    forceToolbarVisible(true);
    // `toolbar_` exists by now, since forcing it creates it if needed.
    toolbar_->setChildrenTakePointer(false);
}

double VSTitleCell::markScale() const
{
    const VSObject* view = platform::findAncestor<VSObject>(parent());
    return view ? markScaleOf(*view) : 1;
}

void VSTitleCell::layoutToolbar()
{
    if (!isVisible() || !toolbar_ || !toolbar_->isVisible())
        return;
    // The preferred size is read below, so a toolbar that is new or has new actions must be laid
    // out first.
    GUITool::activate(*toolbar_);
    platform::validateNow(*toolbar_);
    const double scale = markScale();
    toolbar_->setScale(scale);
    // With a width of 200, a preferred width of 30, a scale of 2 and an offset of 4, the toolbar
    // begins at 136.
    toolbar_->move(width() - toolbar_->preferredWidth() * scale - toolbarOffset_,
                   std::max(1.0, std::trunc((height() - toolbar_->preferredHeight() * scale) / 2)));
}

void VSTitleCell::drawButtonFocus(bool shows)
{
    if (toolbar_)
        toolbar_->drawButtonFocus(shows);
}

void VSTitleCell::processKeyboardEvent(platform::KeyEvent& event)
{
    if (toolbar_)
        toolbar_->processKeyboardEvent(event);
}

MiniToolbar::AccessibilityDetails VSTitleCell::getAccessibilityDetails() const
{
    return toolbar_ ? toolbar_->getAccessibilityDetails() : MiniToolbar::AccessibilityDetails();
}

// ---- Editing.

void VSTitleCell::setEditListener(const EditListener& listener)
{
    titleListener_ = listener;
    // Otherwise the same double tap would also open the title's field for copying.
    title_->setCopyEnabled(false);
    listen(on::doubleTap, Handler(this, &VSTitleCell::edit));
}

void VSTitleCell::removeEditListener()
{
    // Both steps belong together, because `edit` reads `titleListener_` without checking it.
    titleListener_.reset();
    unlisten(on::doubleTap, Handler(this, &VSTitleCell::edit));
}

bool VSTitleCell::isEditing() const
{
    return title_->isEditing();
}

void VSTitleCell::edit()
{
    if (isEditing())
        return;
    // Only this copy is changed, so the wrapping below doesn't pile up with each edit.
    EditListener listener = *titleListener_;
    if (listener.getText)
        title_->setText(listener.getText());
    // The edited text may differ from the text that the title shows, so the title is refreshed.
    listener.processEvent = {this, [this, ended = listener.processEvent](Event& event) {
                                 refresh();
                                 ended(event);
                             }};
    // This has to come before `startEditing`, because `setToolbarVisible` leaves an existing
    // toolbar as it is during editing. A forced toolbar stays visible.
    setToolbarVisible(false);
    title_->startEditing(listener);
}

// ---- Dragging.

void VSTitleCell::addTitleDragListener(Object* container, Object* object)
{
    // The old pair is dropped first, so a container that doesn't support dragging leaves the title
    // without a drag.
    removeTitleDragListener();
    const auto* view = dynamic_cast<VSObjectObj*>(container);
    if (!view || !as<VSCurrentSelection>(container) || !view->supportsDnd())
        return;
    dragContainer_ = container;
    dragged_ = object;
}

void VSTitleCell::removeTitleDragListener()
{
    dragContainer_ = nullptr;
    dragged_ = nullptr;
}

void VSTitleCell::pressed(platform::PointerEvent& event)
{
    if (isEditing())
        return event.stop();
    if (!dragContainer_ || !dragged_)
        return;
    stage()->pointer().follow(*this, {this, &VSTitleCell::moved});
    as<VSCurrentSelection>(dragContainer_.get())->notifyObjectSelect(*dragged_.get());
}

void VSTitleCell::moved(platform::PointerEvent& event)
{
    const Ref<platform::Component> object = dynamic_cast<platform::Component*>(dragged_.get());
    // Moves can still arrive after the drag has started, and they must not start a second one.
    if (!object || isEditing() || platform::DragManager::isDragging() || platform::Cursors::current() != 0)
        return;
    platform::DragManager::start(*this,
                                 recordOf({{Transferable::FORMAT, make<VSSelectionTransferable>(object)}}),
                                 make<DragLabel>(titleText_)->picture());
    event.stop();
}

}  // namespace fl
