#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

// The two objects that are buttons.

namespace platform {
class HttpLoad;
}

namespace fl {

class Button2;
class TextInput2;

// Sends the values that wait for it, and the files.
class VSSubmitObj : public VSFloatableObj, public virtual VSSubmit
{
    CLASS_NAME(VSSubmitObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSSubmitObj")
public:
    VSSubmitObj();

    Ref<AnalyzerAction> createPropertyAction() override;
    std::vector<platform::Component*> getMoveObject() override { return {this}; }

protected:
    void createChildren() override;
    void processInfoChanged() override;
    // The click waits until the last file has arrived.
    void submitAfterUpload(const Ref<OnClickEvent>& event) override;
    void provideAccessibility() override;
    bool isConditionable(const Text&) const override { return false; }

private:
    void processSubmit();
    void keyReleased(platform::KeyEvent& event);

    Ref<Button2> button_;
    Ref<OnClickEvent> waiting_;
};

// The name of a file, and a button to choose it. The touch client chooses no files, and says so.
class VSUploadObj : public VSFloatableObj, public virtual VSUpload
{
    CLASS_NAME(VSUploadObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSUploadObj")
public:
    // The button is at least as large.
    static constexpr double BUTTON_WIDTH = 72;
    static constexpr double BUTTON_HEIGHT = 18;

    VSUploadObj();

    // For a host that lets the user choose a file. It goes up at once, or with the next submit.
    void fileChosen(const Text& name, const QByteArray& content);
    void loadFile();
    // Runs once, when the file has arrived. When it fails the user is told, and may submit again.
    void setSubmitFunc(const Callback<>& arrived) { arrived_ = arrived; }
    void clear() override;

    Ref<AnalyzerAction> createPropertyAction() override;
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
