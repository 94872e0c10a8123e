#pragma once

#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/ws/MiniToolbar.h"

#include <vector>

namespace fl {

// The title row of an object, with a small toolbar at its right end. In a current-selection container it has
// two parts: the title, and beside it the selected values.
class VSTitleCell : public VSCell
{
    CLASS_NAME(VSTitleCell, VSCell, "quorvane.fl.gui.vs.object.VSTitleCell")

public:
    VSTitleCell();
    ~VSTitleCell() override;

    void refresh() { requestLayout(); }
    void setText(const Text& text, bool html = false) override;
    Text getText() const override { return titleText_; }
    void setFormat(const Ref<VSCompositeFormat>& format) override;
    void setRangeRatio(double ratio) override;
    double textWidth() const override;
    double textHeight() const override;
    bool isSelected() const { return selected_; }
    void setSelected(bool selected);

    // `ratio` is the title's share of the width in a container.
    void resetCompPos(bool inContainer, double titleOffset, double toolbarOffset, std::vector<Text> values,
                      double ratio = kNaN);
    void setTitleOffset(double offset);
    void setDataArray(std::vector<Text> values);
    // The values on one line; none outside a container.
    Text getDataText() const;

    const Actions& getActions() const { return actions_; }
    void setActions(Actions actions);
    // A forced toolbar isn't hidden; nothing changes while the title is edited.
    void setToolbarVisible(bool visible);
    void forceToolbarVisible(bool forced);
    void setToolbarFill(bool fills) { toolbarFills_ = fills; }
    // For drop-downs, whose owner answers a press on the whole title: the toolbar shows what that does, and
    // takes only keys.
    void showDropDownAction(Actions actions);
    void layoutToolbar();
    void drawButtonFocus(bool shows);
    void processKeyboardEvent(platform::KeyEvent& event);
    MiniToolbar::AccessibilityDetails getAccessibilityDetails() const;

    // A double tap then edits the title.
    void setEditListener(const EditListener& listener);
    void removeEditListener();
    bool isEditing() const override;

    // In a current-selection container that allows it, dragging the title then drags the object.
    void addTitleDragListener(Object* container, Object* object);
    void removeTitleDragListener();

    void clear() override;

protected:
    void constructed() override;
    void update(double width, double height) override;

private:
    double markScale() const;
    double textEnd() const;
    void showValues(double titleWidth);
    Text valuesTip() const;
    void edit();
    void pressed(platform::PointerEvent& event);
    void moved(platform::PointerEvent& event);

    Ref<VSCell> title_;
    Ref<VSCell> dataLabel_;
    Ref<MiniToolbar> toolbar_;
    Text titleText_;
    std::vector<Text> values_;
    Actions actions_;
    std::optional<EditListener> titleListener_;
    Weak<Object> dragContainer_;
    Weak<Object> dragged_;
    double titleOffset_ = 1;
    double toolbarOffset_ = 0;
    double ratio_ = kNaN;
    bool selected_ = false;
    bool inContainer_ = false;
    bool toolbarIsForced_ = false;
    bool toolbarFills_ = true;
};

}  // namespace fl
