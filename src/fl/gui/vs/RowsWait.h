#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

class AbstractGridPane;
class EVPane;
class GridEvent;
class SheetChanges;

// What names the rows or areas of a sheet by their numbers waits here while an answer is missing that may
// bring others. A save or an undo goes out behind it, to take it along or back.
class RowsWait : public Object
{
    CLASS_NAME(RowsWait, Object, "quorvane.fl.gui.vs.RowsWait")
public:
    explicit RowsWait(SheetChanges& account) : account_(account) {}

    // Does it now, or when the sheet misses no such answer any more. What tells of a mark in the object
    // `marked` doesn't wait for the mark before it.
    static void whenKnown(const EVPane* sheet, const Callback<>& act, const Text& marked = {});
    // Kept by what waits for that, or for what it brings.
    static Ref<Object> beforeSaves(const AbstractGridPane* sheet);

    // ---- For the account of the sheet.

    // Called when no such answer is missing.
    void tellKnown();
    bool isEmpty() const { return !turn_ && behind_.empty(); }
    // Whether something waits behind it, and whether that is an undo.
    bool hasBehind() const { return !behind_.empty(); }
    bool hasUndo() const;
    // False when the save or undo can go out now.
    bool keep(const Ref<GridEvent>& event, const Callback<>& send);
    void sendBehind();
    void dropBehind();

private:
    void add(const Callback<>& act, const Text& marked);
    Ref<Object> turn();

    SheetChanges& account_;
    std::vector<Callback<>> waiting_;
    // Lives as long as something has to be named before a save or an undo.
    Weak<Object> turn_;
    std::vector<std::pair<Ref<GridEvent>, Callback<>>> behind_;
};

}  // namespace fl
