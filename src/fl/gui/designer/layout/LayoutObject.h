#pragma once

#include "fl/gui/grid/GridObject.h"

namespace fl {

class FormatContainer;
class Label2;
class LayoutPane;
class ResizeBox;
class ResizeBoxMoveEvent;
class VSAssemblyInfo;
class VSAssemblyLayout;
class VSPane;

// Stands for one entry of a layout in its editor: a box with the icon of the object's kind and its name.
class LayoutObject : public GridObject
{
    CLASS_NAME(LayoutObject, GridObject, "quorvane.fl.gui.vs.layout.LayoutObject")
public:
    // The kind of an entry whose object the sheet no longer has.
    static constexpr char16_t MISSING[] = u"NULL";

    // The kind is the class of the object's view: "VSChartObj".
    LayoutObject(const Text& label, const Text& kind);

    LayoutPane* getContext() const;
    void setLayoutContext(LayoutPane* editor);
    VSPane* getVSContext() const;
    // Takes the object and its box off the canvas.
    void clear() override;

    const Ref<VSAssemblyLayout>& getAssemblyLayout() const { return layout_; }
    // The object moves to the entry's place in the next frame.
    void setAssemblyLayout(const Ref<VSAssemblyLayout>& entry);
    platform::Rect entryBounds() const;
    Text getName() const override;
    // None but for a text or an image that stands in this layout alone.
    Ref<VSAssemblyInfo> getAssemblyInfo() const;
    Ref<AnalyzerAction> createPropertyAction() override;

    bool isSelected() const override { return selected_; }
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    void setSelectedByMenu();
    // Whether it was pressed while nothing was selected. Others are then aligned with it.
    bool isFirstSelected() const { return firstSelected_; }

    std::vector<double> getXBoundaries() const override { return {x(), x() + width()}; }
    std::vector<double> getYBoundaries() const override { return {y(), y() + height()}; }
    void startMove() override;
    void refreshResizeBox() override;

protected:
    void commitProperties() override;
    void updateDisplayList(double width, double height) override;
    void paint() override;
    bool layoutDependsOn(const platform::DisplayObject&) const override { return false; }

private:
    ResizeBox& box();
    void pressed(platform::PointerEvent& event);
    void clicked(platform::PointerEvent& event);
    void dragEnded(ResizeBoxMoveEvent& event);
    bool moveEntryTo(const platform::Rect& place);
    void fillMenu();
    Ref<FormatContainer> makeFormats() const;

    const Text kind_;
    const Ref<platform::Icon> icon_;
    const Ref<Label2> label_;
    Weak<LayoutPane> context_;
    Ref<VSAssemblyLayout> layout_;
    Ref<ResizeBox> resizeBox_;
    bool selected_ = false;
    bool firstSelected_ = false;
    bool selectOnMouseDown_ = false;
};

}  // namespace fl
