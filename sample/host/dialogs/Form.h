#pragma once

#include "fl/control/Contexts.h"
#include "fl/widget/base/Application2.h"

#include <functional>

namespace fl {
class AssetEntry;
class Button2;
class ComboBox2;
class Label2;
class RemoteWindow;
class VGroup2;
}  // namespace fl

namespace host {

using platform::List;
using platform::Ref;
using platform::Text;
using platform::Value;

// Places a label beside a control that takes the rest of the width.
Ref<platform::Component> labelled(const Text& label, const Ref<platform::Component>& control);
// Arranges such rows in a column.
void arrangeRows(fl::VGroup2& rows);

// A simple dialog with rows above an OK and a Cancel button. It observes the event that it sends: when the
// server agrees, the dialog closes; otherwise it stays open, as the user has filled it in.
class Form : public fl::Application2, public fl::WSObserver
{
    CLASS_NAME(Form, fl::Application2, "quorvane.sample.Form")

public:
    Form();
    ~Form() override;

    List<Text> getIDs() const override;
    void localize() override;
    void populate() final;
    void initFocus() override;
    void notify(const Text& name, const Value& body) override;

protected:
    // Adds the rows. Called each time the dialog is shown.
    virtual void fill() = 0;
    virtual void accept() = 0;
    virtual void cancel() { closed(); }

    fl::RemoteWindow& frame() const;
    Value property(const Text& name) const;
    // Sends an event to the sheet that the dialog was opened for, unless that has been closed.
    void post(const Ref<fl::AssetEvent>& event);
    void post(const Ref<fl::AssetEvent>& event, fl::GridContext& sheet);
    // Adds a control with a label. The label is a key of the catalogue, and also the name of the control.
    template <class Control>
    Ref<Control> addRow(const Text& label)
    {
        const Ref<Control> control = platform::make<Control>();
        addRow(label, control);
        return control;
    }
    void addRow(const Text& label, const Ref<platform::Component>& control);
    Ref<fl::ComboBox2> addChoice(const Text& label, const std::vector<Text>& choices);
    // Asks for the repository, and hands over the entries that pass the test, in the order of the tree.
    using Entries = std::vector<Ref<fl::AssetEntry>>;
    void findEntries(fl::AnalyzerContext& context, std::function<bool(const fl::AssetEntry&)> test,
                     std::function<void(const Entries&)> found);

    void createChildren() override;
    void entered(platform::KeyEvent&) override { confirm(); }
    void escaped(platform::KeyEvent&) override { cancel(); }

private:
    void confirm();

    const Ref<fl::VGroup2> rows_;
    const Ref<fl::Button2> ok_;
    const Ref<fl::Button2> cancel_;
    platform::Weak<platform::Component> first_;
    std::function<void(const Value&)> treeCame_;
};

}  // namespace host
