#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

// The two inputs that are buttons.

namespace platform {
class HttpLoad;
}

namespace fl {

class Button2;
class TextInput2;

// Sends the waiting values and files.
class VSSubmitObj : public VSFloatableObj, public virtual VSSubmit
{
    CLASS_NAME(VSSubmitObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSSubmitObj")
public:
    VSSubmitObj();

    std::vector<platform::Component*> getMoveObject() override { return {this}; }

protected:
    void createChildren() override;
    void processInfoChanged() override;
    // Sends the click when the last file has arrived.
    void submitAfterUpload(const Ref<OnClickEvent>& event) override;
    void provideAccessibility() override;
    bool isConditionable(const Text&) const override { return false; }

private:
    void processSubmit();
    void keyReleased(platform::KeyEvent& event);

    Ref<Button2> button_;
    Ref<OnClickEvent> waiting_;
    double clickedAt_ = platform::kNaN;
};

// Shows the name of a file and a button for choosing one. The touch client can't choose files, and says so.
class VSUploadObj : public VSFloatableObj, public virtual VSUpload
{
    CLASS_NAME(VSUploadObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSUploadObj")
public:
    // The least size of the button.
    static constexpr double BUTTON_WIDTH = 72;
    static constexpr double BUTTON_HEIGHT = 18;

    VSUploadObj();

    // Called by a host that lets the user choose a file. The file is uploaded at once, or with the next
    // submit.
    void fileChosen(const Text& name, const QByteArray& content);
    void loadFile();
    // Sets a callback for the arrival of the file, which is called once. When the upload fails, the user is
    // told and can submit again.
    void setSubmitFunc(const Callback<>& arrived) { arrived_ = arrived; }
    void clear() override;

    std::vector<platform::Component*> getMoveObject() override { return {this}; }

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void provideAccessibility() override;
    bool isConditionable(const Text&) const override { return false; }

private:
    void buttonTapped();
    void showBusy(bool isBusy);
    void uploaded();
    void uploadFailed(Text reason);

    Ref<TextInput2> fileLabel_;
    Ref<Button2> button_;
    Ref<platform::Component> busy_;
    Text fileName_;
    QByteArray content_;
    Ref<platform::HttpLoad> upload_;
    Callback<> arrived_;
};

}  // namespace fl
