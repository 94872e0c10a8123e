#pragma once

#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

class EVPane;
class RemoteWindow;
class StylePropertyDialog;
class VSAssemblyInfo;

// Opens the dialog for the properties of an object. The kinds of objects differ by a row of a table.
class VSObjectPropertyAction : public ActionOn<Object>
{
    CLASS_NAME(VSObjectPropertyAction, AnalyzerAction, "quorvane.fl.gui.vs.action.VSObjectPropertyAction")
public:
    struct Kind
    {
        // What the name of the action has before "PropertyAction".
        Text name;
        Text title;
        Text helpId = {};
        // The name of the dialog, where it isn't `name` with "PropertyDialog" behind it.
        Text dialog = {};
        // The dialog gets no info of another class.
        bool (*takes)(const VSAssemblyInfo&) = nullptr;
        bool hasHelpButton = true;
    };

    // The object is a view, or what stands for a text or an image in a layout.
    VSObjectPropertyAction(const Kind& kind, EVPane* pane, Object* object);

    // The menu shows the key, but no key runs this.
    Text mnemonic() const override;
    void actionPerformed(Event* event = nullptr) override { open(); }

protected:
    // None when nothing opens.
    Ref<RemoteWindow> open(const Ref<Record>& properties = {});
    // Calls `use` at once, or when the dialog has been made.
    static void whenReady(RemoteWindow& window, const std::function<void(StylePropertyDialog&)>& use);

private:
    const Kind kind_;
    const Weak<EVPane> pane_;
};

class ChartPropertyAction : public VSObjectPropertyAction
{
    CLASS_NAME(ChartPropertyAction, VSObjectPropertyAction, "quorvane.fl.gui.vs.action.ChartPropertyAction")
public:
    // The tab to open on; NaN for none.
    ChartPropertyAction(EVPane* pane, Object* chart, double tab = kNaN);
    void actionPerformed(Event* event = nullptr) override;

private:
    const double tab_;
};

class CrosstabPropertyAction : public VSObjectPropertyAction
{
    CLASS_NAME(CrosstabPropertyAction, VSObjectPropertyAction,
               "quorvane.fl.gui.vs.action.CrosstabPropertyAction")
public:
    CrosstabPropertyAction(EVPane* pane, Object* crosstab);
    void actionPerformed(Event* event = nullptr) override;
};

class CalcTablePropertyAction : public VSObjectPropertyAction
{
    CLASS_NAME(CalcTablePropertyAction, VSObjectPropertyAction,
               "quorvane.fl.gui.vs.action.CalcTablePropertyAction")
public:
    CalcTablePropertyAction(EVPane* pane, Object* table);
    void actionPerformed(Event* event = nullptr) override;
};

// Puts these into the `ActionCatalog`: "TextPropertyAction" ... Their subject is the object.
void addPropertyActions();

}  // namespace fl
