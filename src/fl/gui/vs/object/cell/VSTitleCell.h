#pragma once

#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/ws/MiniToolbar.h"

#include <vector>

namespace fl {

// The title row of an object, with a small toolbar on the right. In a current-selection container, it has two
// parts: the title, and the selected values.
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

    // `ratio` is the share of the width that the title has in a container.
    void resetCompPos(bool inContainer, double titleOffset, double toolbarOffset, std::vector<Text> values,
                      double ratio = kNaN);
    void setTitleOffset(double offset);
    void setDataArray(std::vector<Text> values);
    // The selected values in one line; empty outside a container.
    Text getDataText() const;

    const Actions& getActions() const { return actions_; }
    void setActions(Actions actions);
    // A toolbar that was forced to be visible can't be hidden. Nothing changes while the title is being
    // edited.
    void setToolbarVisible(bool visible);
    void forceToolbarVisible(bool forced);
    void setToolbarFill(bool fills) { toolbarFills_ = fills; }
    // For drop-downs, where a press anywhere on the title opens the list. The toolbar shows the action, but
    // only reacts to keys.
    void showDropDownAction(Actions actions);
    void layoutToolbar();
    void drawButtonFocus(bool shows);
    void processKeyboardEvent(platform::KeyEvent& event);
    MiniToolbar::AccessibilityDetails getAccessibilityDetails() const;

    // Makes the title editable by a double tap.
    void setEditListener(const EditListener& listener);
    void removeEditListener();
    bool isEditing() const override;

    // Makes the object draggable by its title, if the current-selection container allows it.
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
