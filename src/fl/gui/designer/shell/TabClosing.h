#pragma once

#include "fl/Platform.h"

namespace fl {

class DefaultAnalyzerContext;

// Closes the tabs of a designer, one at a time, and asks before anything in them is lost. Each step names its
// sheet, since another one may have come to the front meanwhile.
class TabClosing : public Object
{
    CLASS_NAME(TabClosing, Object, "quorvane.fl.gui.TabClosing")
public:
    explicit TabClosing(DefaultAnalyzerContext& context) : context_(context) {}

    // Closes the tab in front; with `closesAll` also the others, and then the designer.
    void begin(bool closesAll);

private:
    // Whether to give up what waits for a button, then whether to save.
    void ask(const Text& id, bool closesAll);
    void askToSave(const Text& id, bool closesAll);
    void confirm(const Text& id, const Text& question, bool cancelable, const Callback<int>& answered);
    void answered(const Text& id, bool closesAll, int answer);
    void close(const Text& id, bool closesAll, bool dropsChanges);

    // It owns this.
    DefaultAnalyzerContext& context_;
};

}  // namespace fl
