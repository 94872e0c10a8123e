#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

class EVPane;
class SheetChanges;

// What names the rows or areas of a sheet by their numbers waits here while an answer is missing that may
// bring others. A save goes out behind it, to take it along.
class RowsWait : public Object
{
    CLASS_NAME(RowsWait, Object, "quorvane.fl.gui.vs.RowsWait")
public:
    explicit RowsWait(const SheetChanges& account) : account_(account) {}

    // Does it now, or when the sheet misses no such answer any more.
    static void whenKnown(const EVPane* sheet, const Callback<>& act);
    // Kept by what waits for that, or for what it brings.
    static Ref<Object> beforeSaves(const EVPane* sheet);

    // ---- For the account of the sheet.

    // Called when no such answer is missing.
    void tellKnown();
    bool hasSaves() const { return !saves_.empty(); }
    // False when the save can go out now.
    bool keep(const Callback<>& save);
    void sendSaves();
    void dropSaves() { saves_.clear(); }

private:
    void add(const Callback<>& act);
    Ref<Object> turn();

    const SheetChanges& account_;
    std::vector<Callback<>> waiting_;
    // Lives as long as something has to be named before a save.
    Weak<Object> turn_;
    std::vector<Callback<>> saves_;
};

}  // namespace fl
