#pragma once

#include "fl/gui/grid/SGrid.h"

namespace fl {

class EVPane;
class VSObject;

// The canvas of a viewsheet. A press between the objects clears the selection. In a designer, the arrow keys
// move the selected objects, and a double click on an empty cell adds a text.
class VSGrid : public SGrid
{
    CLASS_NAME(VSGrid, SGrid, "quorvane.fl.gui.vs.VSGrid")
public:
    explicit VSGrid(EVPane* pane = nullptr, bool gridEnabled = true);

    EVPane* context() const;
    // Shows a dotted frame with the size for which the sheet is designed.
    void showTemplate(double width, double height);
    void clearTemplate() { showTemplate(0, 0); }
    void clear() override;

protected:
    void createChildren() override;
    void repaintNow() override;
    void fireResizeEvent(const Text& type, const Ref<ValueList>& indexes, double size) override;
    void resetSelectedObjects(const platform::Rect& band) override;
    bool isInLockedObj(platform::DisplayObject* item) const override;

private:
    void pressed(Event& event);
    void fillMenu();
    void keyComes(platform::KeyEvent& event);
    void keyPressed(platform::KeyEvent& event);
    void keyReleased(platform::KeyEvent& event);
    bool moveSelection(const Position& step, bool inPixels);
    void select(VSObject& view);

    void openEditor(Event& event);
    void editorTyped();
    void addText();

    Ref<platform::InPlaceEditor> textEditor_;
    // The cell in which the text editor was opened, and the number of columns that it covers.
    Position cell_;
    int span_ = 1;
    Ref<platform::Shape> templateLines_;
};

}  // namespace fl
