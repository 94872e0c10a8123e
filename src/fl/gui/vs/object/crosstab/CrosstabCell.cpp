/*
 * Gives a table cell a sign for expanding or collapsing a crosstab level, and supplies the object
 * for dragging its field. setDrillOpVisible() reserves the room, makes the sign on first use and
 * picks its icon. update() then places the sign beside the laid out text, and a tap runs the
 * action from createDrillAction(). canDrill() decides whether there is any room or sign at all.
 */
#include "fl/gui/vs/object/crosstab/CrosstabCell.h"

#include "fl/ContextManager.h"
#include "fl/data/ExpressionRef.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/ws/AggregateRef.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/gui/vs/action/table/TableViewActions.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/crosstab/Crosstable.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/util/XSchema.h"
#include "fl/widget/image/Image2.h"

namespace fl {

namespace {

constexpr double kSignSize = 11;
constexpr double kSignMargin = 4;

bool isExpression(const VSAggregateRef& measure, const CrosstabVSAssemblyInfo& info)
{
    constexpr int kCube = AbstractDataRef::CUBE_MEASURE;
    // The type is a set of bits, and all those of the constant have to be present, not just some.
    if ((measure.getRefType() & kCube) != kCube)
        return false;
    const Ref<AggregateRef> bound =
        VSUtil::getAggregateRefByName(measure.getName(), info.getVSCrosstabInfo());
    const Ref<DataRef> ref = bound ? bound->getDataRef() : nullptr;
    // A column is looked through by one level, since the expression may be wrapped in it.
    return as<ExpressionRef>(as<ColumnRef>(ref) ? as<ColumnRef>(ref)->getDataRef() : ref);
}

}  // namespace

CrosstabCell::CrosstabCell(Crosstable* table) : TableCell(table) {}

bool CrosstabCell::canDrill() const
{
    if (!drillOp_.isFilled())
        return false;
    const auto* dimension = as<VSDimensionRef>(getDataRef());
    // A date dimension without a grouping can't be drilled. Other dimensions can, and so can cells
    // whose ref isn't a dimension, provided that they have an operation.
    return !dimension || !XSchema::isDateType(dimension->getDataType()) ||
           platform::readInt(dimension->getDateLevelValue()) != XConstants::NONE_DATE_GROUP;
}

Ref<AnalyzerAction> CrosstabCell::createDrillAction() const
{
    // The cast holds because the constructor accepts only a Crosstable.
    return make<CrosstabDrillAction>(&static_cast<Crosstable&>(table()), place(), getDataRef(), drillOp_);
}

void CrosstabCell::setDrillOpVisible(bool visible)
{
    // The text leaves room for the sign even while that is hidden, so that it doesn't move under a finger.
    setIndents(canDrill() ? (kSignSize + kSignMargin) * markScaleOf(table()) : 0, 0);
    visible = visible && canDrill();
    if (visible && !sign_) {
        sign_ = make<Image2>();
        sign_->setName(u"drillSign");
        sign_->listen(platform::on::tap, Handler(this, &CrosstabCell::signTapped));
        addChild(sign_);
        // A new sign has neither size nor place until update() runs.
        requestLayout();
    }
    if (sign_)
        sign_->setVisible(visible);
    if (visible) {
        // Any operation other than "+" counts as drilling up. Icon and tip are set at each
        // showing, so they follow a changed operation.
        const bool isDown = drillOp_ == u"+";
        sign_->setSource(isDown ? style(u"expandIcon") : style(u"collapseIcon"));
        sign_->setToolTip(ContextManager::getString(isDown ? Text(u"Drill Down") : Text(u"Drill Up")));
    }
}

void CrosstabCell::update(double width, double height)
{
    // The text has to be laid out first, since the place of the sign depends on textLeft().
    TableCell::update(width, height);
    if (!sign_)
        return;
    const double scale = markScaleOf(table());
    // At scale 1, a text starting at 60 puts the sign at 45. One starting at 15 would put it at 0,
    // so the minimum of 3 applies.
    const double size = kSignSize * scale, margin = kSignMargin * scale;
    // At scale 1, the sign of 11 by 11 responds to taps within 19 by 19.
    sign_->setHitMargin(margin, margin, margin, margin);
    sign_->setActualSize(size, size);
    // Beside a text on the right, so that it doesn't seem to belong to the column before.
    sign_->move(std::max(3 * scale, std::floor(textLeft() - margin - size)), std::floor((height - size) / 2));
}

void CrosstabCell::signTapped(Event& event)
{
    // The tap is used up here, so that it doesn't go on to act on the cell as well.
    event.stop();
    createDrillAction()->run(&event);
}

Ref<Transferable> CrosstabCell::getDragObject() const
{
    const auto* info = table().infoAs<CrosstabVSAssemblyInfo>();
    VSObjectObj* object = &table().getVSObject();
    if (auto* dimension = as<VSDimensionRef>(boundRef()))
        return make<DimensionTransferable>(dimension, info->getSourceInfo(), object);
    auto* measure = as<VSAggregateRef>(boundRef());
    if (measure && isExpression(*measure, *info))
        return make<ExpressionAggregateTransferable>(measure, info->getSourceInfo(), object);
    // A ref that is neither a dimension nor an aggregate gives null, so there is nothing to drag.
    return measure ? make<AggregateTransferable>(measure, info->getSourceInfo(), object) : nullptr;
}

void CrosstabCell::clear()
{
    headerRef_.reset();
    // setDrillOpVisible() makes a sign only while this is null, so a cleared cell gets a new one
    // when it next needs it.
    sign_.reset();
    TableCell::clear();
}

}  // namespace fl
