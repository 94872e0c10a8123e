#pragma once

#include "fl/control/RowChange.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/gui/vs/object/table/CellPlace.h"

#include <map>
#include <optional>

namespace fl {

class VSTableObj;

// What the user has done to a form and the server has not answered yet. The table shows all of it meanwhile,
// also over the rows that answer an earlier change: the next one names its row as the user sees it.
class FormChanges : public Object
{
    CLASS_NAME(FormChanges, Object, "quorvane.fl.gui.vs.object.FormChanges")
public:
    struct Typed
    {
        // Where its cell stands by now.
        CellPlace place;
        Text text;
        // The value behind the text.
        Text data;
    };

    explicit FormChanges(VSTableObj& table);

    // Shows an edit, and tells the server.
    void add(FormEdit edit, const Text& data = {});
    bool isUnderWay() const { return !changes_.empty(); }
    // None where the server's value holds.
    const Typed* typedAt(CellPlace place) const;

    // Called when the server has begun the rows anew, and when it has counted them. Both numbers count the
    // header, too.
    void rowsReplaced(std::optional<int> count);
    void rowsCounted(int count);

private:
    struct Change
    {
        FormEdit edit;
        std::optional<Typed> typed;
    };

    void moveRows(const FormEdit& edit) const;
    void moveTyped(const FormEdit& edit);
    RowChange::Check checkFor(const FormEdit& edit);
    void ended(int number, bool gotThrough);
    void askForRows() const;

    Weak<VSTableObj> table_;
    // The changes by the order in which they were made.
    std::map<int, Change> changes_;
    int made_ = 0;
    // The rows of the table's model before the user's changes, where that is known.
    std::optional<int> serverRows_;
    std::optional<int> lastCount_;
    // Whether the model lacks the changes that still wait.
    bool isModelNew_ = false;
};

}  // namespace fl
