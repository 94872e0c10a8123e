#pragma once

#include "fl/gui/ws/table/WSCompositeTable.h"

namespace fl {

class Operator;

// The box of a union, an intersection or a difference: its tables one below the other, and in its first
// column a bracket with the operation between each two.
class WSConcatenatedTable : public WSCompositeTable
{
    CLASS_NAME(WSConcatenatedTable, WSCompositeTable, "quorvane.fl.gui.ws.WSConcatenatedTable")
public:
    static List<Text> ids();

protected:
    void placeSubTables() override;
    std::pair<int, int> getContentPosition() const override;
    void paintWSObject() override;
    void fillMenu(ContextMenu& menu) override;
    void constructed() override;

private:
    // What links a table and the next.
    struct Link
    {
        Text upper;
        Text lower;
        // None where the server gave none in this order.
        Ref<Operator> operation;
        // The place of the bracket's upright.
        double x;
        double top;
        double bottom;
        Ref<platform::Icon> icon;
    };

    void addLink(int index);
    // None unless a link is selected that has an operation.
    const Link* selectedLink() const;
    void pick();
    void editConnector();
    void removeConnector();

    std::vector<Link> links_;
    int selected_ = -1;
};

}  // namespace fl
