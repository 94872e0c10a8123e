#pragma once

#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/table/CellPlace.h"

namespace platform {
class DragEvent;
}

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

    // "3X2;4X2": those of the cells that filter other objects.
    static Text getFlyoverConditions(const std::vector<TableCell*>& cells);

    // From now on it stands for this part of the data, in this box.
    void show(CellPlace place, const platform::Rect& box);
    // The table has no use for it at present.
    virtual void putAside();
    CellPlace place() const { return place_; }
    int getTableDataRow() const { return place_.row; }
    int getTableDataCol() const { return place_.col; }
    // None where the table knows no column for it.
    const Ref<DataRef>& getDataRef() const { return column_; }
    void setDataRef(const Ref<DataRef>& column) { column_ = column; }

    // The server draws it.
    void setImage(bool isImage);
    // Of an annotation that is hidden; none takes the mark away.
    void setNote(const Text& note);
    // In the pane.
    Position getAnnotationPosition() const;

    // Whether a tap follows the links that its data has.
    bool hasHyperlink() const { return hasHyperlink_; }
    void setHasHyperlink(bool has);
    // Never none.
    List<Ref<HyperlinkEntry>> hyperlinks() const;

    bool isSelected() const { return isSelected_; }
    void setSelected(bool selected);
    // The keys have come to it.
    void setCursor(bool isHere);

    // The pointer has come onto it, and has left it.
    void showTips();
    void hideDataTip();
    virtual bool isFlyoverCell() const { return place_.row >= 0; }

    // For cells whose value can be typed.
    virtual void startEditing() {}
    virtual void clearEditor(bool commit = true) {}

    // A press on something inside it is not the start of a swipe.
    virtual bool keepsPresses() const { return true; }
    virtual bool canBeDragged() const;
    void startDrag();

    void clear() override;

protected:
    BaseTable& table() const;
    // It takes the size of the table's font, and its place from `update`.
    void addEditor(platform::Component& editor);
    // It is about to show another part of the data.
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
