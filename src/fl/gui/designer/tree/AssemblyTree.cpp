/*
 * Builds the tree of a worksheet's tables and the rows that draw them. Each row carries only a key
 * in its "data" attribute, and the icon, the tip and the markers are looked up through getEntry in
 * the model at hand. When a row gets another item it makes its markers anew, and the layout pass
 * then sets them side by side behind the name. A click on a marker stores its dialog name in the
 * row, where it stays until another marker is clicked or setDialogType replaces it.
 */
#include "fl/gui/designer/tree/AssemblyTree.h"

#include "fl/control/ws/AssemblyTreeModel.h"
#include "fl/data/ToolTipContainer.h"
#include "fl/widget/image/Image2.h"

namespace fl {

namespace {

constexpr double IMAGE_GAP = 4;
constexpr double kTipWidth = 500;

Name iconOf(const TableAssemblyEntry& table)
{
    using T = TableAssemblyEntry;
    static const std::pair<int, Name> icons[] = {
        {T::PLAIN, u"plainTableIcon"},  {T::MERGEJOIN, u"mergejoinIcon"}, {T::CROSSJOIN, u"crossjoinIcon"},
        {T::UNION, u"unionIcon"},       {T::MINUS, u"minusIcon"},         {T::INTERSECT, u"intersectIcon"},
        {T::MIRROR, u"mirrorIcon"},     {T::ROTATED, u"rotatedIcon"},     {T::EMBEDED, u"embededIcon"},
        {T::SUBQUERY, u"subqueryIcon"}, {T::JOIN, u"joinIcon"},           {T::UNPIVOT, u"unpivotIcon"}};
    for (const auto& [type, icon] : icons) {
        if (table.getType() == type)
            return icon;
    }
    // A type that is not in the list gives an empty name, which the icon function turns into an
    // empty value, so the row has no icon.
    return {};
}

// Tips are read as markup, so plain text has to be escaped.
Text tipOf(const TableAssemblyEntry& table, Text ToolTipContainer::*text)
{
    // A table may have no tip container; its tip is then empty.
    const Ref<ToolTipContainer>& texts = table.getTipContainer();
    return Text((texts ? (*texts).*text : Text()).string().toHtmlEscaped());
}

}  // namespace

AssemblyTree::AssemblyTree()
{
    setRowFactory([] { return make<AssemblyTreeRenderer>(); });
    setShowsRoot(false);
    setIconFunction([this](const Xml& row) {
        const Ref<TableAssemblyEntry> table = getEntry(row);
        const Name icon = table ? iconOf(*table) : Name();
        return icon.isNone() ? Value() : style(icon);
    });
    setTipFunction([this](const Xml& row) {
        const Ref<TableAssemblyEntry> table = getEntry(row);
        return table ? tipOf(*table, &ToolTipContainer::source) : Text(u"");
    });
}

void AssemblyTree::createChildren()
{
    Tree2::createChildren();
    scroller().setHorizontalAxis(platform::Scroller::Axis::automatic);
}

void AssemblyTree::setModel(const Ref<AssemblyTreeModel>& model)
{
    // The model is replaced before the root, so that rows looked up from setRoot on find their
    // entries in the new model. A null model leaves an empty root.
    model_ = model;
    setRoot(model ? model->toDataProvider() : Xml());
}

Ref<TableAssemblyEntry> AssemblyTree::getEntry(const Xml& row) const
{
    return model_ && row ? model_->getEntry(row.attribute("data")) : nullptr;
}

AssemblyTreeRenderer::AssemblyTreeRenderer()
{
    ToolTip2::attach(*this);
}

void AssemblyTreeRenderer::itemChanged()
{
    TreeRow::itemChanged();
    // A row can be given another item, so the old markers go first, even if the new item turns out
    // to have no table.
    for (const Ref<Image2>& marker : std::exchange(markers_, {}))
        removeChild(marker.get());
    const auto* tables = as<AssemblyTree>(tree());
    const Ref<TableAssemblyEntry> table = tables ? tables->getEntry(node()) : nullptr;
    if (!table)
        return;

    // The order of these checks is the order of the markers from left to right: aggregate,
    // condition, join.
    if (table->isAggregateDefined())
        addMarker(u"aggregateIcon", tipOf(*table, &ToolTipContainer::aggregate), AGGREGATE_DIALOG);
    if (table->isConditionDefined())
        addMarker(u"conditionIcon", tipOf(*table, &ToolTipContainer::condition), CONDITION_DIALOG);
    // Only the type JOIN gets this marker. A MERGEJOIN or CROSSJOIN table shows its kind by the
    // row's icon alone.
    if (table->getType() == TableAssemblyEntry::JOIN)
        addMarker(u"joinTipIcon", tipOf(*table, &ToolTipContainer::join), JOIN_DIALOG);
}

void AssemblyTreeRenderer::addMarker(Name icon, const Text& tip, const Text& dialog)
{
    const auto marker = make<Image2>(kTipWidth);
    marker->setName(dialog);
    marker->setSource(style(icon));
    marker->setToolTip(tip);
    marker->setHitWhole(true);
    marker->listen(platform::on::tap, Handler(this, u"marker", [this, dialog] { dialogType_ = dialog; }));
    addChild(marker);
    markers_.push_back(marker);
}

void AssemblyTreeRenderer::updateDisplayList(double width, double height)
{
    TreeRow::updateDisplayList(width, height);
    // Markers exist only if itemChanged found a table, so a row without one leaves here before its
    // item is read.
    if (markers_.empty())
        return;
    const double size = styleNumber(u"markerSize", 0);
    double x = widthFor(*item().object<platform::TreeItem>());
    for (const Ref<Image2>& marker : markers_) {
        marker->setActualSize(size, size);
        // With a height of 22 and a size of 16, y is 3 and each marker starts 20 after the one
        // before.
        marker->move(x, std::round((height - size) / 2));
        x += size + IMAGE_GAP;
    }
}

}  // namespace fl
