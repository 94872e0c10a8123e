/*
 * Shows the title of a worksheet box as a drag icon, a row of labels and a toolbar, and handles
 * the pointer on it. repaint takes icon, labels and actions from the box and then asks for a
 * layout, in which updateDisplayList places the three children. A press that may begin a drag sets
 * isHeld_ and arms the drag trigger, which calls startDrag. startDrag lowers isHeld_, so the
 * release after a drag doesn't count as a click on the icon.
 */
#include "fl/gui/ws/box/WSTitlePane.h"

#include "fl/ContextManager.h"
#include "fl/data/AssetConstants.h"
#include "fl/data/ws/MirrorAssemblyInfos.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/dnd/WorksheetTransferables.h"
#include "fl/gui/ws/MiniToolbar.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/WSCompositeTable.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/text/DragLabel.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/tip/ToolTip2.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/control/DragManager.h"
#include "platform/control/Icon.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double GAP = 1;
constexpr double kIcon = 12;

// The sign between two tables of a composite one.
Name signBetween(const ComposedTableAssemblyInfo& info, const Text& left, const Text& right)
{
    const auto* composite = dynamic_cast<const CompositeTableAssemblyInfo*>(&info);
    Ref<TableAssemblyOperator> operators = composite ? composite->getOperator(left, right) : nullptr;
    // The operator set for this very pair goes first. When the pair has none, the one found by the
    // right table alone decides.
    if (composite && !operators)
        operators = composite->getOperator2(right);
    const Ref<Operator> first = operators ? operators->getOperator(0) : nullptr;
    if (!first)
        return u"plusIcon";
    // A merge join passes this test by and takes its sign from the switch, which gives a plus
    // unless the operation is one of the three named there.
    if (first->isJoin() && !first->isMergeJoin())
        return u"multiplyIcon";
    switch (platform::toInt32(first->getOperation())) {
        case Operator::UNION:
            return u"orIcon";
        case Operator::INTERSECT:
            return u"andIcon";
        case Operator::MINUS:
            return u"subtractIcon";
        default:
            return u"plusIcon";
    }
}

}  // namespace

WSTitlePane::WSTitlePane(WSObject& box)
    : box_(box), dragBtn_(make<platform::Icon>()), titleBox_(make<HGroup2>()), toolbar_(make<MiniToolbar>())
{
    dragBtn_->setExplicitSize(kIcon, kIcon);
    dragBtn_->setHitWhole(true);
    dragBtn_->setTakesPointer(true);
    // The blank is not meant to be read: tipWanted answers tipCreate with the real tip, built from
    // the state the box has by then.
    dragBtn_->setToolTip(u" ");
    dragBtn_->listen(on::tipCreate, Handler(this, &WSTitlePane::tipWanted));
    addChild(dragBtn_);

    titleBox_->row().gap = GAP;
    titleBox_->row().verticalAlign = platform::Align::middle;
    titleBox_->setClips(true);
    addChild(titleBox_);

    toolbar_->setFill(kNaN);
    toolbar_->setVisible(false);
    // layoutDependsOn gives false for the children, so a toolbar that changes its size has to ask
    // for the new layout here.
    toolbar_->listen(MiniToolbar::RESIZED, Handler(this, u"toolbar", [this] { requestLayout(); }));
    addChild(toolbar_);

    listen(on::press, Handler(this, &WSTitlePane::pressed));
    listen(on::release, Handler(this, &WSTitlePane::released));
    listen(on::tap, Handler(&box, &WSObject::clickTitle));
    listen(on::doubleTap, Handler(&box, &WSObject::doubleClickWSObject));
}

List<Text> WSTitlePane::ids()
{
    // These are the keys that tipWanted chooses from. A key added there belongs here as well.
    return listOf<Text>({u"fl.action.wsTitleDes", u"fl.action.expand", u"fl.action.collapse"});
}

void WSTitlePane::repaint(bool force)
{
    dragBtn_->setSource(box_.style(box_.getTitleIcon()));
    paintTitle();
    // An iconized box keeps the toolbar as it was, and after clearToolbar nothing is put into it
    // again.
    if (hasToolbar_ && !box_.isIconized()) {
        toolbar_->setActions(box_.getActions(), force);
        for (const Ref<AnalyzerAction>& action : toolbar_->getActions())
            action->checkEnabled();
    }
    requestLayout();
}

void WSTitlePane::addLabel(const Text& text, const Text& tip)
{
    const auto label = make<Label2>();
    label->setStyleName(u"boxTitle");
    label->setCentred(true);
    label->setPercentHeight(100);
    label->setText(text);
    label->setToolTip(tip);
    const bool isComposite = dynamic_cast<WSCompositeTable*>(&box_);
    // Bold marks the primary table. A part of a composite table stays plain unless it is a
    // composite itself.
    if (box_.isPrimary() && (isComposite || !box_.isEmbedded()))
        label->setStyle(u"fontWeight", u"bold");
    // Italics mark a mirror that can't be edited, except when the box is of the plain table type.
    if (!box_.isEditable() && dynamic_cast<MirrorAssemblyInfo*>(box_.getAssemblyInfo().get()) &&
        box_.getType() != AssetConstants::TABLE_ASSET)
        label->setStyle(u"fontStyle", u"italic");
    titleBox_->addElement(label);
}

void WSTitlePane::addSign(Name icon)
{
    const auto sign = make<platform::Icon>(style(icon));
    sign->setExplicitSize(kIcon, kIcon);
    titleBox_->addElement(sign);
}

void WSTitlePane::paintTitle()
{
    GUITool::clearAll(*titleBox_);
    const auto* composite = dynamic_cast<WSCompositeTable*>(&box_);
    // An open composite table Q made of A and B gets the labels "Q:", "A" and "B", with a sign
    // between the last two. An iconized one shows its name like a simple box.
    if (!composite || composite->isIconized()) {
        addLabel(box_.getName(), box_.getName());
    } else {
        addLabel(box_.getName() + u":");
        Text before;
        for (const Ref<WSDataTable>& table : composite->getSubTables()) {
            // The text is still empty at the first table, so signs stand between tables and not
            // before the first. The label below then stores the name for the next round.
            if (before)
                addSign(signBetween(composite->composedInfo(), before, table->getName()));
            addLabel(before = table->getName());
        }
    }
    if (box_.isPrimary() && !box_.isEmbedded() && !box_.getContext()->isDetailPane())
        addLabel(u" (" + ContextManager::getString(u"Primary") + u")");
}

MiniToolbar& WSTitlePane::getMiniToolbar() const
{
    return *toolbar_;
}

void WSTitlePane::setToolbarVisible(bool visible)
{
    toolbar_->setVisible(visible && hasToolbar_);
    requestLayout();
}

void WSTitlePane::clearToolbar()
{
    // The flag goes down before setToolbarVisible reads it, and a second call ends here.
    if (!std::exchange(hasToolbar_, false))
        return;
    toolbar_->clear();
    setToolbarVisible(false);
}

void WSTitlePane::setDragBtnVisible(bool visible)
{
    dragBtn_->setVisible(visible);
}

bool WSTitlePane::isOnDragBtn(const platform::PointerEvent& event) const
{
    // The bounds of the icon are in the pane's coordinates, hence the conversion from the stage. A
    // hidden icon is not hit.
    return dragBtn_->isVisible() && dragBtn_->bounds().contains(stageToLocal(event.stage));
}

void WSTitlePane::updateDisplayList(double width, double height)
{
    // The name and the toolbar stay in sight on a box that is cut off.
    const double left = std::max(0.0, box_.visibleLeft());
    dragBtn_->move(left + 4, std::floor((height - kIcon) / 2));
    const double tools = toolbar_->preferredWidth();
    const double inSight = box_.visibleRight();
    // The toolbar ends at the last visible pixel if it fits into what is in sight, and otherwise
    // at the box's own edge. With a width of 300 and tools of 80, it starts at 120 when 200 are in
    // sight, but at 220 when 60 are.
    toolbar_->move((inSight < width && inSight > tools ? inSight : width) - tools,
                   std::max(1.0, std::floor((height - toolbar_->preferredHeight()) / 2)));

    // The 7 is the icon's margin of 4 and a space of 3 behind it.
    titleBox_->move(left + kIcon + 7, 0);
    titleBox_->setActualSize(std::max(0.0, width - titleBox_->x() - (toolbar_->isVisible() ? tools : 0)),
                             height);
    UIComponent2::updateDisplayList(width, height);
}

void WSTitlePane::paint()
{
    // The preview pane goes before the selection, so a selected box looks the same there as one
    // that isn't.
    const Name ground = box_.isInPreviewPane() ? Name(u"titleBG")
                        : box_.isSelected()    ? Name(u"selectedBG")
                                               : Name(u"upBG");
    surface().clear();
    surface().lineStyle({.colour = platform::rgb24(box_.styleNumber(u"borderColor")), .snapped = true});
    surface().fill(platform::rgb24(styleNumber(ground)));
    surface().rect(0, 0, width(), height());
}

void WSTitlePane::pressed(platform::PointerEvent& event)
{
    // An embedded box can be dragged by its whole title, others by the icon alone, and nothing is
    // dragged in the preview pane.
    isHeld_ = (isOnDragBtn(event) || box_.isEmbedded()) && !box_.isInPreviewPane();
    if (isHeld_)
        dragTrigger_->arm(*this);
}

void WSTitlePane::released(platform::PointerEvent& event)
{
    // The exchange comes first, so the flag is lowered wherever the release happens. A click on
    // the icon of an embedded box then does what a double tap on the title does.
    if (std::exchange(isHeld_, false) && isOnDragBtn(event) && box_.isEmbedded())
        box_.doubleClickWSObject();
}

void WSTitlePane::startDrag()
{
    isHeld_ = false;
    const Text name = box_.getFullName();
    // The payload carries the full name, which ColumnDrop compares with the names of the parent
    // and of the table under the pointer.
    platform::DragManager::start(*this, recordOf({{Transferable::FORMAT, make<WSObjectTransferable>(name)}}),
                                 make<DragLabel>(name, dragBtn_->source())->picture());
}

void WSTitlePane::tipWanted(Event& event)
{
    const Text help = !box_.isEmbedded()  ? Text(u"fl.action.wsTitleDes")
                      : box_.isIconized() ? Text(u"fl.action.expand")
                                          : Text(u"fl.action.collapse");
    // The cast by reference throws for another kind of event, so this handler fits tipCreate
    // alone.
    ToolTip2::createCustomTip(dynamic_cast<platform::TipEvent&>(event),
                              {box_.getDescription(), box_.getName(), ContextManager::getString(help)});
}

}  // namespace fl
