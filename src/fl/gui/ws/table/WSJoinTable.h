#pragma once

#include "fl/gui/ws/table/WSCompositeTable.h"

namespace fl {

class Operator;

// The box of a join: its tables side by side, and below them a line between each two joined columns.
class WSJoinTable : public WSCompositeTable
{
    CLASS_NAME(WSJoinTable, WSCompositeTable, "quorvane.fl.gui.ws.WSJoinTable")
public:
    struct Connector
    {
        Ref<Operator> condition;
        Text leftTable;
        Text rightTable;
        // Columns of the grid, counted from the box's first.
        int left = 0;
        int right = 0;
        // Lines that would overlap lie on different ones, from 1 on.
        int level = 0;
        double x1 = 0;
        double x2 = 0;
        double y = 0;

        double mark() const { return (x1 + x2) / 2; }
        bool hits(platform::Point point) const;
    };
    const std::vector<Connector>& connectors() const { return connectors_; }

protected:
    void placeSubTables() override;
    void paintWSObject() override;
    void constructed() override;

private:
    void resetConnectors();
    void addConnectors(const WSDataTable& left, int leftCol, const WSDataTable& right, int rightCol);
    void paintConnector(const Connector& connector, bool isCurrent);
    // False where there is none.
    bool pick(const platform::PointerEvent& event);
    void connectorTapped(platform::PointerEvent& event);
    void editConnector(platform::PointerEvent& event);

    std::vector<Connector> connectors_;
    std::optional<std::size_t> current_;
    const Ref<platform::Shape> lines_ = make<platform::Shape>();
};

}  // namespace fl
