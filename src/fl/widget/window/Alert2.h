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
    // Codes of `Answer`, one for each button; an alert without any has OK.
    int flags = Answer::OK;
    Value icon;
    // Answers to Enter; the first button when it is none of them.
    int defaultButton = Answer::OK;
    // Shows that something goes on.
    bool progress = false;
};

// As large as a finger needs it, on every screen.
class AlertButton : public LabelledControl<platform::Button>
{
    CLASS_NAME(AlertButton, platform::Button, "quorvane.fl.widget.AlertButton")
public:
    void actionPerformed(Event* event = nullptr) override;
};

// The system's own message box: a message with an icon, and buttons for the answers. A code of `Answer` tells
// how it was closed.
//
// For half a second after it opened no press counts, wherever that falls: nobody answers what he hasn't seen.
class Alert2 : public OwnControl<platform::TitleWindow>, public IMnemonicManager, public IAlert
{
    CLASS_NAME(Alert2, platform::TitleWindow, "quorvane.fl.widget.Alert2")
public:
    // A flag beside those of the buttons: what lies below stays usable.
    static constexpr int NONMODAL = 32768;

    // Over the parent, or in the middle of the stage.
    static Ref<Alert2> show(const AlertMessage& message, platform::DisplayObject* parent = nullptr,
                            const Callback<int>& closeHandler = {});

    Alert2() : Alert2(AlertMessage()) {}
    explicit Alert2(const AlertMessage& message);

    // Closes it as the button of this name does: "OK", "YES", "CANCEL" ... Any other text is no answer.
    virtual void removeAlert(const Text& name);

    MnemonicManagerImpl& mnemonics() override { return mnemonics_; }

protected:
    // Adds it to the row. It closes the alert by its name.
    void createButton(const Text& label, const Text& name, const Text& letter, bool isDefault = false);
    virtual void addButtons();
    virtual void escaped();

    void open(platform::DisplayObject* parent, const Callback<int>& closeHandler);
    void finish(int answer);

    Ref<platform::FocusManager> makeFocusManager() override;
    void createChildren() override;

private:
    void fitStage();
    void pressAhead(Event& press);
    void closePressed();
    void created();
    void keyReleased(platform::KeyEvent& event);

    MnemonicManagerImpl mnemonics_{*this};
    AlertMessage message_;
    Callback<int> closeHandler_;
    Ref<platform::Container> buttons_;
    Weak<AlertButton> defaultButton_;
    double openedAt_ = 0;
};

// Asks whether to go on although the server found a trap in a binding: Undo or Keep and Continue, or Yes or
// No where nothing can be undone.
class TrapAlert : public Alert2
{
    CLASS_NAME(TrapAlert, Alert2, "quorvane.fl.widget.TrapAlert")
public:
    static Ref<TrapAlert> show(const Callback<int>& closeHandler, bool undoable = true,
                               const Text& detail = {});
    // The catalogue keys of its texts.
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
