#pragma once

#include "fl/control/Contexts.h"
#include "fl/widget/window/TitleWindow2.h"

namespace fl {

class Button2;
class Label2;
class TextInput2;

// How a dialog for a name was left. After a cancel the name is the last one that was accepted, or none.
class InputNameEvent : public Event
{
    CLASS_NAME(InputNameEvent, Event, "quorvane.fl.gui.dialog.InputNameEvent")
public:
    inline static const Name NAME_OK = u"nameOK";

    explicit InputNameEvent(const Text& name = {}, bool canceled = false)
        : Event(NAME_OK), name(name), canceled(canceled)
    {}

    const Text name;
    const bool canceled;
};

// Asks for one name, and tells a valid one by an `InputNameEvent`. Whoever opened it closes it, unless its
// `submission` does.
class InputNameDialog : public TitleWindow2, public WSObserver
{
    CLASS_NAME(InputNameDialog, TitleWindow2, "quorvane.fl.gui.dialog.InputNameDialog")
public:
    InputNameDialog();

    // What the label says: a text, or its key.
    const Text& description() const { return description_; }
    void setDescription(const Text& description) { description_ = description; }
    // A kind of names of `AlertManager`.
    const Text& type() const { return type_; }
    void setType(const Text& type) { type_ = type; }
    virtual Text text() const;
    virtual void setText(const Text& text);

    List<Text> getIDs() const override;
    void localize() override;
    void initFocus() override;
    void setFocusIndex(double index) override;
    bool update() override;
    void notify(const Text& name, const Value& body) override;
    // The observer of the event that goes out with the name. OK rests until that has ended, and when the
    // server says that all is well, the dialog closes, unless another observer takes the answer.
    Observer submission(Object* observer = nullptr);

protected:
    virtual void createPane();
    virtual void createControlBar();
    virtual void createMnemonic();
    // A subclass with a control of its own also overrides `text` and `setText`.
    virtual Ref<platform::Component> getInputDialog();
    virtual void okClicked();
    virtual void cancelClicked();

    void createChildren() override;
    void entered(platform::KeyEvent&) override { okClicked(); }
    void escaped(platform::KeyEvent&) override { cancelClicked(); }

    Text name_;

private:
    const Ref<Label2> nameL_;
    const Ref<TextInput2> nameTF_;
    const Ref<Button2> okBtn_;
    const Ref<Button2> cancelBtn_;
    Ref<platform::Component> inputObj_;
    Text description_;
    Text type_;
};

}  // namespace fl
