#pragma once

#include "fl/widget/base/UIComponent2.h"
#include "platform/text/TextField.h"

namespace fl {

class UITextField2;

// A cell of a worksheet's table. The table keeps one for each place in sight, and tells it what it shows now.
class WSCell
{
public:
    static constexpr int H_LEFT = 1;
    static constexpr int H_CENTER = 2;
    static constexpr int H_RIGHT = 4;

    struct Look
    {
        // Decimal character references in it show as their characters.
        Text text = u"";
        int align = H_LEFT;
        // False for a cell below the last row.
        bool bordered = false;
        bool isLink = false;
        // When there is no tip, a text that doesn't fit shows as one.
        Text tip = {};
    };
    virtual void show(const Look& look) = 0;

protected:
    ~WSCell() = default;
};

// A cell that is nothing but its text.
class LightDataCellComponent : public platform::TextField, public WSCell
{
    CLASS_NAME(LightDataCellComponent, platform::TextField, "quorvane.fl.gui.ws.LightDataCellComponent")
public:
    LightDataCellComponent();
    void show(const Look& look) override;
    // The text can be selected for two seconds, and then for as long as something is selected.
    void allowSelecting();

private:
    void endSelecting();

    Ref<Timer> selecting_;
};

// A cell with a background of its own, and room for more than its text.
class CellComponent : public UIComponent2, public WSCell
{
    CLASS_NAME(CellComponent, UIComponent2, "quorvane.fl.gui.ws.CellComponent")
public:
    CellComponent();

    void show(const Look& look) override;
    const Text& data() const { return look_.text; }
    void setColor(std::uint32_t colour);
    bool isSelected() const { return isSelected_; }
    virtual void setSelected(bool selected);

protected:
    UITextField2& content() const;
    virtual platform::TextFormat getTextFormat() const;
    virtual void paintBG();
    // Leaves a text alone that is being typed.
    void updateDisplayList(double width, double height) override;
    void paint() override { paintBG(); }
    bool layoutDependsOn(const platform::DisplayObject&) const override { return false; }

private:
    const Ref<UITextField2> content_;
    Look look_;
    std::optional<std::uint32_t> colour_;
    bool isSelected_ = false;
};

// A cell below the header. Rows count from the first in sight.
class DataCellComponent : public CellComponent
{
    CLASS_NAME(DataCellComponent, CellComponent, "quorvane.fl.gui.ws.DataCellComponent")
public:
    explicit DataCellComponent(int row = 0, int col = 0) : row(row), col(col) {}
    void show(const Look& look) override;

    const int row;
    const int col;
};

}  // namespace fl
