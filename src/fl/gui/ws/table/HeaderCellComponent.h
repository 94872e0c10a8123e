#pragma once

#include "fl/gui/ws/table/CellComponent.h"
#include "platform/display/FocusManager.h"

namespace fl {

class ColumnInfo;
class ExpressionEditing;
class ToolTip2;
class WSDataTable;

// The header of a column: its name, and buttons for what the column is. It is selected, dragged and renamed.
class HeaderCellComponent : public CellComponent, public platform::FocusedByKeys
{
    CLASS_NAME(HeaderCellComponent, CellComponent, "quorvane.fl.gui.ws.HeaderCellComponent")
public:
    explicit HeaderCellComponent(WSDataTable& table);
    // Whether values of that type stand at the right.
    static bool isAssignableFrom(const Text& type);
    static List<Text> getIDs();

    WSDataTable& dataTable() const { return table_; }
    // Where its column stands.
    int getIndex() const { return index_; }
    void setIndex(int index);
    const Ref<ColumnInfo>& columnInfo() const { return column_; }
    void setColumnInfo(const Ref<ColumnInfo>& column);
    void setSelected(bool selected) override;
    // Behind its table, and before the next one.
    int tabIndex() const override;

    void startEditing();
    void editExpression();
    void setNewExpression(bool isNew);
    // Fills the menu of the column, which it has in a composer only.
    void menuSelected(ContextMenu& menu);

protected:
    platform::TextFormat getTextFormat() const override;
    void paintBG() override;
    void updateDisplayList(double width, double height) override;

private:
    enum class Button {
        expression,
        dateRange,
        numericRange,
        sort,
        ascending,
        descending,
        visible,
        hidden,
        aggregate,
        group
    };
    std::vector<Button> getButtons() const;
    // The buttons of a sorted or hidden column always show.
    bool areButtonsForced() const;
    void makeButtons(const std::vector<Button>& buttons);
    void layoutActions();
    void run(Button button);
    void sort();

    void focusGained(platform::FocusEvent& event);
    void hovered(platform::PointerEvent& event);
    void pressed(platform::PointerEvent& event);
    void moved(platform::PointerEvent& event);
    void letGo();
    void released(platform::PointerEvent& event);
    void doubleTapped();
    void initDrag(const platform::PointerEvent& event);
    void showTip();

    bool isEditing() const;
    void keyHeard(platform::KeyEvent& event);
    void pressHeard(platform::PointerEvent& event);
    // True when the name was taken.
    bool stopEditing(bool cancels = false);
    bool hasThickBorder() const;
    ExpressionEditing& expression();

    // Its parent.
    WSDataTable& table_;
    int index_ = -1;
    Ref<ColumnInfo> column_;
    const Ref<platform::Component> buttonBox_ = make<platform::Component>();
    std::vector<Button> buttons_;
    Ref<ExpressionEditing> expression_;
    Ref<ToolTip2> tipField_;
    bool isHovered_ = false;
    // Where a press began that has not become a drag yet.
    std::optional<platform::Point> press_;
};

}  // namespace fl
