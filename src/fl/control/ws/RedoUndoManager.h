#pragma once

#include "fl/Platform.h"

namespace fl {

// What the server last said of a sheet's undo points. Each pane has one.
class RedoUndoManager : public Object
{
    CLASS_NAME(RedoUndoManager, Object, "quorvane.fl.control.ws.RedoUndoManager")
public:
    int getUndoCount() const { return ucount_; }
    void setUndoCount(int count) { ucount_ = count; }
    int getCurrent() const { return upoint_; }
    void setCurrent(int point) { upoint_ = point; }
    bool isUndoable() const { return isPoint(upoint_ - 1); }
    bool isRedoable() const { return isPoint(upoint_ + 1); }

    // What undo and redo would take back or repeat, for the user.
    const Text& getUndoName() const { return undoName_; }
    void setUndoName(const Text& name) { undoName_ = name; }
    const Text& getRedoName() const { return redoName_; }
    void setRedoName(const Text& name) { redoName_ = name; }

private:
    bool isPoint(int point) const { return point >= 0 && point < ucount_; }

    Text undoName_ = u"";
    Text redoName_ = u"";
    int ucount_ = 0;
    int upoint_ = -1;
};

}  // namespace fl
