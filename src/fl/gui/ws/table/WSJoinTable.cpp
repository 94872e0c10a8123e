#include "fl/gui/ws/table/WSJoinTable.h"

#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

// The picture in the middle of a line: its background, and its signs with their places.
struct Glyph
{
    int operation;
    double left;
    double width;
    std::vector<std::pair<char, double>> signs;
};

const Glyph* glyphOf(double operation)
{
    static const Glyph glyphs[] = {
        {Operator::JOIN, -3, 6, {{'=', -2}}},
        {Operator::INNER_JOIN, -3, 6, {{'=', -2}}},
        {Operator::LEFT_JOIN, -7, 13, {{'+', -6}, {'=', 0}}},
        {Operator::RIGHT_JOIN, -7, 13, {{'=', -6}, {'+', 0}}},
        {Operator::FULL_JOIN, -10, 19, {{'+', -9}, {'=', -3}, {'+', 3}}},
        {Operator::NOT_EQUAL_JOIN, -6, 12, {{'<', -5}, {'>', 0}}},
        {Operator::GREATER_JOIN, -3, 6, {{'>', -2}}},
        {Operator::GREATER_EQUAL_JOIN, -6, 12, {{'>', -5}, {'=', 0}}},
        {Operator::LESS_JOIN, -3, 6, {{'<', -2}}},
        {Operator::LESS_EQUAL_JOIN, -6, 12, {{'<', -5}, {'=', 0}}},
    };
    const auto found = std::find_if(std::begin(glyphs), std::end(glyphs),
                                    [&](const Glyph& glyph) { return glyph.operation == operation; });
    return found == std::end(glyphs) ? nullptr : found;
}

void drawSign(platform::Surface& surface, char sign, double x, double y)
{
    const auto line = [&](double x1, double y1, double x2, double y2) {
        surface.moveTo(x + x1, y + y1);
        surface.lineTo(x + x2, y + y2);
    };
    if (sign == '=') {
        line(0, -1, 5, -1);
        line(0, 1, 5, 1);
    } else if (sign == '+') {
        line(0, 0, 5, 0);
        line(3, -3, 3, 3);
    } else {
        const double tip = sign == '<' ? 0 : 3;
        line(3 - tip, -3, tip, 0);
        line(tip, 0, 3 - tip, 3);
    }
}

// The column's place in the grid, counted from the table's first column; nothing for a column that the table
// doesn't show.
std::optional<int> offsetOf(const WSDataTable& table, const Ref<DataRef>& ref)
{
    const auto& columns = table.getColumnInfo();
    const auto found = std::find_if(columns.begin(), columns.end(),
                                    [&](const auto& column) { return column->getColumnRef()->equals(ref); });
    if (found == columns.end())
        return {};
    return table.isIconized() ? 0 : table.gridColumnOf(int(found - columns.begin())) - table.gridColumnOf(0);
}

// Each connector gets the lowest level on which it overlaps none before it. The result is the number of
// levels.
int assignLevels(std::vector<WSJoinTable::Connector>& connectors)
{
    int count = 0;
    for (auto next = connectors.begin(); next != connectors.end(); ++next) {
        const auto overlaps = [&](const auto& other) {
            return other.level == next->level && other.left <= next->right && next->left <= other.right;
        };
        for (next->level = 1; std::any_of(connectors.begin(), next, overlaps);)
            ++next->level;
        count = std::max(count, next->level);
    }
    return count;
}

Ref<Operator> firstOperatorOf(const ComposedTableAssemblyInfo& info)
{
    const auto* composite = dynamic_cast<const CompositeTableAssemblyInfo*>(&info);
    const Ref<TableAssemblyOperator> operators = composite ? composite->getOperatorByIndex(0) : nullptr;
    return operators ? operators->getOperator(0) : nullptr;
}

}  // namespace

bool WSJoinTable::Connector::hits(platform::Point point) const
{
    return x1 < point.x && point.x < x2 && std::abs(point.y - y) < (std::abs(point.x - mark()) < 10 ? 6 : 3);
}

void WSJoinTable::constructed()
{
    WSCompositeTable::constructed();
    lines_->setTakesPointer(false);
    addChild(lines_);
    listen(on::tap, Handler(this, &WSJoinTable::connectorTapped));
    listen(on::doubleTap, Handler(this, &WSJoinTable::editConnector));
}

void WSJoinTable::placeSubTables()
{
    resetConnectors();
    // The last row is for the lines between columns, which cross joins don't have.
    const bool needsRow = std::any_of(connectors_.begin(), connectors_.end(),
                                      [](const Connector& each) { return !each.condition->isCrossJoin(); });
    int col = 0;
    for (const Ref<WSDataTable>& table : getSubTables()) {
        placeSubTable(*table, col, 1, {double(table->cells().cols), double(cells().rows - 1 - needsRow)});
        col += table->cells().cols;
    }
    GUITool::activate(*lines_);
}

void WSJoinTable::resetConnectors()
{
    connectors_.clear();
    current_.reset();
    const auto* info = dynamic_cast<const CompositeTableAssemblyInfo*>(&composedInfo());
    const Ref<Operator> first = firstOperatorOf(composedInfo());
    const auto& tables = getSubTables();
    if (!info || tables.size() < 2 || (first && first->isMergeJoin()))
        return;

    const auto [col, row, cols, rows] = cells();
    const auto xOf = [&, col = col](double offset) { return getWidth(col, col + int(offset)); };
    if (first && first->isCrossJoin() && info->getOperatorCount() == 1) {
        const double between = xOf(tables[0]->cells().cols);
        const double end = xOf(tables[0]->cells().cols + tables[1]->cells().cols);
        connectors_.push_back({first, tables[0]->getName(), tables[1]->getName(), 1, 1, 1, between / 2,
                               (between + end) / 2, titleHeight() - 3});
        return;
    }

    int leftCol = 0;
    for (std::size_t i = 0; i < tables.size(); leftCol += tables[i++]->cells().cols) {
        int rightCol = leftCol + tables[i]->cells().cols;
        for (std::size_t j = i + 1; j < tables.size(); rightCol += tables[j++]->cells().cols)
            addConnectors(*tables[i], leftCol, *tables[j], rightCol);
    }
    const double pitch = getHeight(row + rows - 1, row + rows) / (assignLevels(connectors_) + 1);
    for (Connector& connector : connectors_) {
        connector.x1 = (xOf(connector.left) + xOf(connector.left + 1)) / 2;
        connector.x2 = (xOf(connector.right) + xOf(connector.right + 1)) / 2;
        connector.y = getHeight(row, row + rows - 1) + pitch * connector.level;
    }
}

void WSJoinTable::addConnectors(const WSDataTable& left, int leftCol, const WSDataTable& right, int rightCol)
{
    const auto& info = dynamic_cast<const CompositeTableAssemblyInfo&>(composedInfo());
    const Ref<TableAssemblyOperator> operators = info.getOperator(left.getName(), right.getName());
    if (!operators)
        return;
    for (const Ref<Operator>& condition : *operators->getOperators()) {
        const std::optional<int> from = offsetOf(left, condition->getLeftAttribute());
        const std::optional<int> to = offsetOf(right, condition->getRightAttribute());
        if (from && to)
            connectors_.push_back(
                {condition, left.getName(), right.getName(), leftCol + *from, rightCol + *to});
    }
}

void WSJoinTable::paintWSObject()
{
    WSCompositeTable::paintWSObject();
    lines_->surface().clear();
    if (isIconized())
        return;
    for (const Connector& connector : connectors_)
        paintConnector(connector, false);
    if (current_ && isSelected())
        paintConnector(connectors_[*current_], true);
}

void WSJoinTable::paintConnector(const Connector& connector, bool isCurrent)
{
    platform::Surface& surface = lines_->surface();
    const std::uint32_t plain = connector.condition->isCrossJoin() ? 0x707070 : 0x333333;
    const double y = std::round(connector.y);
    surface.lineStyle(
        {.width = isCurrent ? 2.0 : 1.0, .colour = isCurrent ? 0x3399BB : plain, .snapped = true});
    surface.moveTo(connector.x1, y - 4);
    surface.lineTo(connector.x1, y);
    surface.lineTo(connector.x2, y);
    surface.lineTo(connector.x2, y - 4);

    const Glyph* glyph = glyphOf(connector.condition->getOperation());
    if (!glyph)
        return;
    surface.lineStyle({.colour = 0xFFFFFF, .snapped = true});
    surface.fill(0xFFFFFF);
    surface.rect(connector.mark() + glyph->left, y - 5, glyph->width, 10);
    surface.endFill();
    surface.lineStyle({.snapped = true});
    for (const auto& [sign, x] : glyph->signs)
        drawSign(surface, sign, connector.mark() + x, y);
}

bool WSJoinTable::pick(const PointerEvent& event)
{
    if (!isMetaStatus())
        return false;
    const platform::Point at = stageToLocal(event.stage);
    const auto hit = std::find_if(connectors_.begin(), connectors_.end(),
                                  [&](const Connector& each) { return each.hits(at); });
    if (hit != connectors_.end())
        current_ = std::size_t(hit - connectors_.begin());
    else if (!event.ctrl && !event.shift)
        current_.reset();
    requestLayout();
    return hit != connectors_.end();
}

void WSJoinTable::connectorTapped(PointerEvent& event)
{
    if (pick(event))
        getContext()->setSelectedObject(Ref<GridObject>(this), event.ctrl || event.shift);
}

void WSJoinTable::editConnector(PointerEvent& event)
{
    if (!pick(event))
        return;
    const Connector& connector = connectors_[*current_];
    getContext()->showInnerJoinDialog(getName(), {{connector.leftTable, connector.rightTable}},
                                      listOf<Value>({connector.condition}),
                                      listOf<Value>({connector.leftTable, connector.rightTable}), false);
}

}  // namespace fl
