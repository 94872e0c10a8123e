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
        // Before "PropertyAction".
        Text name;
        Text title;
        Text helpId = {};
        // Where it isn't the name and "PropertyDialog".
        Text dialog = {};
        // The dialog gets no info of another class.
        bool (*takes)(const VSAssemblyInfo&) = nullptr;
        bool hasHelpButton = true;
    };

    // The object is a view, or what stands for a text or an image in a layout.
    VSObjectPropertyAction(const Kind& kind, EVPane* pane, Object* object);

    // Only shown: no key runs it.
    Text mnemonic() const override;
    void actionPerformed(Event* event = nullptr) override { open(); }

protected:
    // None when nothing opens.
    Ref<RemoteWindow> open(const Ref<Record>& properties = {});
    // At once, or when the dialog has been made.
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

// Into the `ActionCatalog`: "TextPropertyAction" ... Their subject is the object.
void addPropertyActions();

}  // namespace fl
