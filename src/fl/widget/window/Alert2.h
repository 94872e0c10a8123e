#pragma once

#include "fl/control/Alerts.h"
#include "fl/widget/button/LabelledControl.h"
#include "fl/widget/window/PopUpable.h"
#include "platform/control/button/Button.h"
#include "platform/control/window/TitleWindow.h"

namespace fl {

struct AlertMessage
{
    Text text;
    Text title;
    // Codes of `Answer`, one for each button. Without any, the alert has an OK button.
    int flags = Answer::OK;
    Value icon;
    // The button that Enter presses; the first one when this one isn't there.
    int defaultButton = Answer::OK;
    // Whether it shows that something is going on.
    bool progress = false;
};

// A button that is large enough for a finger on every screen.
class AlertButton : public LabelledControl<platform::Button>
{
    CLASS_NAME(AlertButton, platform::Button, "quorvane.fl.widget.AlertButton")
public:
    void actionPerformed(Event* event = nullptr) override;
};

// The system's own message box: a message with an icon, and buttons for the answers. Whoever opened it learns
// by a code of `Answer` how it was closed.
//
// For the first half second, all presses are ignored, wherever they fall, since nobody can answer what they
// haven't seen; keys are until none has been pressed for that long.
class Alert2 : public OwnControl<platform::TitleWindow>,
               public IMnemonicManager,
               public IAlert,
               public platform::Unasked
{
    CLASS_NAME(Alert2, platform::TitleWindow, "quorvane.fl.widget.Alert2")
public:
    // Another flag: what lies below the alert stays usable.
    static constexpr int NONMODAL = 32768;

    // Opens an alert over the middle of the parent, or of the stage.
    static Ref<Alert2> show(const AlertMessage& message, platform::DisplayObject* parent = nullptr,
                            const Callback<int>& closeHandler = {});

    Alert2() : Alert2(AlertMessage()) {}
    explicit Alert2(const AlertMessage& message);

    // Closes it as the button with this name does: "OK", "YES", "CANCEL" ... Any other text gives
    // `Answer::UNKNOWN`.
    virtual void removeAlert(const Text& name);

    MnemonicManagerImpl& mnemonics() override { return mnemonics_; }

protected:
    // Adds a button to the row. A tap on it closes the alert with the button's name.
    void createButton(const Text& label, const Text& name, const Text& letter, bool isDefault = false);
    virtual void addButtons();
    virtual void escaped();

    void open(platform::DisplayObject* parent, const Callback<int>& closeHandler);
    void finish(int answer);

    Ref<platform::FocusManager> makeFocusManager() override;
    void createChildren() override;

private:
    void fitStage();
    void closePressed();
    void created();
    void keyReleased(platform::KeyEvent& event);

    MnemonicManagerImpl mnemonics_{*this};
    AlertMessage message_;
    Callback<int> closeHandler_;
    Ref<platform::Container> buttons_;
    Weak<AlertButton> defaultButton_;
};

// Asks whether to go on although the server has found a trap in a binding. The answers are Undo, and Keep and
// Continue; or Yes and No when nothing can be undone.
class TrapAlert : public Alert2
{
    CLASS_NAME(TrapAlert, Alert2, "quorvane.fl.widget.TrapAlert")
public:
    static Ref<TrapAlert> show(const Callback<int>& closeHandler, bool undoable = true,
                               const Text& detail = {});
    // The catalogue keys of all its texts.
    static List<Text> getIDs();

    explicit TrapAlert(bool undoable = true, const Text& detail = {});

    void removeAlert(const Text& name) override;

protected:
    void addButtons() override;
    void escaped() override { removeAlert(u"undo"); }

private:
    bool undoable_;
};

}  // namespace fl
