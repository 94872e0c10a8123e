#pragma once

#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/table/CellPlace.h"

namespace platform {
class DragEvent;
class TextControl;
}  // namespace platform

namespace fl {

class BaseTable;
class DataRef;
class HyperlinkEntry;
class Transferable;

// One place in the grid of a table. While the table scrolls it is given one part of the data after the other,
// so it keeps nothing that the table's model can say.
class TableCell : public VSCell
{
    CLASS_NAME(TableCell, VSCell, "quorvane.fl.gui.vs.object.TableCell")
public:
    explicit TableCell(BaseTable* table = nullptr);

    // The conditions of those of the cells that filter other objects: "3X2;4X2".
    static Text getFlyoverConditions(const std::vector<TableCell*>& cells);

    // From now on it stands for this part of the data, in this box.
    void show(CellPlace place, const platform::Rect& box);
    // Called when the table has no use for the cell at present.
    virtual void putAside();
    CellPlace place() const { return place_; }
    int getTableDataRow() const { return place_.row; }
    int getTableDataCol() const { return place_.col; }
    // None where the table knows no column for it.
    const Ref<DataRef>& getDataRef() const { return column_; }
    void setDataRef(const Ref<DataRef>& column) { column_ = column; }

    // Whether the server draws the cell.
    void setImage(bool isImage);
    // The text of an annotation that is hidden; none takes the mark away.
    void setNote(const Text& note);
    // In the coordinates of the pane.
    Position getAnnotationPosition() const;

    // Whether a tap follows the links that its data has.
    bool hasHyperlink() const { return hasHyperlink_; }
    void setHasHyperlink(bool has);
    // Never none.
    List<Ref<HyperlinkEntry>> hyperlinks() const;

    bool isSelected() const { return isSelected_; }
    void setSelected(bool selected);
    // Whether the keys are at this cell.
    void setCursor(bool isHere);

    // Called when the pointer has come onto the cell, and when it has left it.
    void showTips();
    void hideDataTip();
    virtual bool isFlyoverCell() const { return place_.row >= 0; }

    // For cells whose value can be typed.
    virtual void startEditing() {}
    virtual void clearEditor(bool commit = true) {}
    // Where the user is typing now.
    virtual platform::TextControl* openInput() const { return nullptr; }

    // A press on something inside it is not the start of a swipe.
    virtual bool keepsPresses() const { return true; }
    virtual bool canBeDragged() const;
    void startDrag();

    void clear() override;

protected:
    BaseTable& table() const;
    // The editor takes the size of the table's font, and its place from `update`.
    void addEditor(platform::Component& editor);
    // Called when the cell is about to show another part of the data.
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
    // The frame of the selection and the mark of a note, above a picture.
    Ref<platform::Shape> marks_;
    bool isImage_ = false;
    bool hasHyperlink_ = false;
    bool isSelected_ = false;
    bool isFlownOver_ = false;
    bool hasCursor_ = false;
};

}  // namespace fl
