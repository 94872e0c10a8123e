#pragma once

#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/table/CellPlace.h"

namespace fl {

class BaseTable;
class DataRef;
class HyperlinkEntry;
class Transferable;

// A cell in the grid of a table. While the table scrolls, the same cell shows different parts of the data, so
// it doesn't store anything that is part of the table's model.
class TableCell : public VSCell
{
    CLASS_NAME(TableCell, VSCell, "quorvane.fl.gui.vs.object.TableCell")
public:
    explicit TableCell(BaseTable* table = nullptr);

    // The conditions of cells that filter other objects, such as "3X2;4X2".
    static Text getFlyoverConditions(const CellPlaces& cells);

    // Sets the part of the data that the cell shows from now on, and its box.
    void show(CellPlace place, const platform::Rect& box);
    // Called when the table doesn't need the cell at the moment.
    virtual void putAside();
    CellPlace place() const { return place_; }
    int getTableDataRow() const { return place_.row; }
    int getTableDataCol() const { return place_.col; }
    // Null when the table doesn't know the column.
    const Ref<DataRef>& getDataRef() const { return column_; }
    void setDataRef(const Ref<DataRef>& column) { column_ = column; }

    // Whether the content is a picture from the server.
    void setImage(bool isImage);
    // Sets the text of a hidden annotation; an empty one removes the mark.
    void setNote(const Text& note);
    // In the coordinates of the pane.
    Position getAnnotationPosition() const;

    // Whether a tap follows the links of the data.
    bool hasHyperlink() const { return hasHyperlink_; }
    void setHasHyperlink(bool has);
    // The result is never null.
    List<Ref<HyperlinkEntry>> hyperlinks() const;

    bool isSelected() const { return isSelected_; }
    void setSelected(bool selected);
    // Whether the cell has the keyboard focus.
    void setCursor(bool isHere);

    // Called when the pointer has entered the cell, and when it has left.
    void showTips();
    void hideDataTip();
    bool isFlyoverCell() const;

    // For cells that can be edited.
    virtual void startEditing() {}
    virtual void clearEditor(bool commit = true) {}
    // The text field in which the user is typing; null for none.
    virtual platform::TextControl* openInput() const { return nullptr; }

    // Whether a press on something inside the cell is kept from starting a swipe.
    virtual bool keepsPresses() const { return true; }
    virtual bool canBeDragged() const;
    void startDrag();

    void clear() override;

protected:
    BaseTable& table() const;
    // Adds an editor. Its font size is that of the table, and it is placed by `update`.
    void addEditor(platform::Component& editor);
    // Called before the cell shows another part of the data.
    virtual void leavePlace() {}
    virtual Ref<Transferable> getDragObject() const;
    void update(double width, double height) override;

private:
    Text imageAddress() const;
    void paintMarks();
    void showNote();
    void setFlownOver(bool is);
    void dragCompleted(platform::DragEvent& event);

    Weak<BaseTable> table_;
    CellPlace place_;
    Ref<DataRef> column_;
    Text note_;
    // The frame of the selection and the mark of an annotation, in front of a picture.
    Ref<platform::Shape> marks_;
    bool isImage_ = false;
    bool hasHyperlink_ = false;
    bool isSelected_ = false;
    bool isFlownOver_ = false;
    bool hasCursor_ = false;
};

}  // namespace fl
