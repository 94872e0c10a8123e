#pragma once

#include "fl/control/vs/event/TableEvents.h"
#include "fl/gui/vs/object/table/CellPlace.h"
#include "fl/gui/vs/object/table/SeenRow.h"

#include <map>
#include <optional>

namespace fl {

class VSTableObj;

// The changes of a form that the server hasn't answered yet. The table shows all of them, even when an answer
// to an earlier change brings rows without them. That way, the next change refers to its row as the user sees
// it.
class FormChanges : public Object
{
    CLASS_NAME(FormChanges, Object, "quorvane.fl.gui.vs.object.FormChanges")
public:
    struct Typed
    {
        // The present place of the cell.
        CellPlace place;
        Text text;
        // The value that belongs to the text.
        Text data;
    };

    explicit FormChanges(VSTableObj& table);

    // Shows an edit and sends it.
    void add(FormEdit edit, const Text& data = {});
    bool isUnderWay() const { return !changes_.empty(); }
    // Whether some are, and none adds or deletes rows.
    bool keepsNumbers() const;
    // The text that was typed in a cell; null when the cell shows the server's value.
    const Typed* typedAt(CellPlace place) const;

    // Called before and after the server's rows replace the present ones from the start.
    void keepRows();
    void rowsReplaced();
    // Applies the waiting changes to new rows, if that hasn't been done.
    void moveNewRows();
    // Called when rows have come that may be other records than those before. Each change that waits goes on
    // with its record. When that is gone, the user is told.
    void follow(std::shared_ptr<const RowTexts> before);

private:
    struct Change
    {
        Ref<EditFormTableEvent> event;
        FormEdit edit;
        std::optional<Typed> typed;
    };

    void moveRows(const FormEdit& edit) const;
    void moveTyped(const FormEdit& edit);
    void ended(int number, bool gotThrough);
    void askForRows() const;

    Weak<VSTableObj> table_;
    // The changes in the order in which they were made.
    std::map<int, Change> changes_;
    int made_ = 0;
    // The rows by whose numbers they go, when others have come since.
    std::shared_ptr<const RowTexts> seen_;
    // Whether the model has new rows, to which the waiting changes haven't been applied yet.
    bool isModelNew_ = false;
};

}  // namespace fl
