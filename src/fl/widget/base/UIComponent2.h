#pragma once

#include "fl/widget/base/OwnControl.h"

namespace platform {
class TextField;
}

namespace fl {

// The base of the own controls that stand on no control of the platform. It takes the pointer over its whole
// rectangle, unless it is transparent: then only where something is drawn.
class UIComponent2 : public OwnControl<platform::Component>
{
    CLASS_NAME(UIComponent2, platform::Component, "quorvane.fl.widget.UIComponent2")
public:
    // Sent by text inputs when what was typed is to be taken.
    inline static const Name COMMIT = u"commit";

    explicit UIComponent2(bool mouseConsumed = false, bool keysConsumed = false, bool transparent = false);

    bool isTransparent() const { return transparent_; }
    void setTransparent(bool transparent);

    // Where nobody set one, by the place on the stage.
    int tabIndex() const override;

    // How controls show the letter of their label: underlined where it stands, or else in brackets behind the
    // label, "Save(X)". Who may not underline puts it into brackets always.
    static void showLabel(platform::TextField& display, const Text& label, const Text& mnemonic,
                          bool mayUnderline = true);
    // The same without the underline, and as markup: none without a letter. With `span` the markup fits into
    // a span around the label.
    static Text getLabelText(const Text& label, const Text& mnemonic, bool mayUnderline = true);
    static Text getLabelHTML(const Text& label, const Text& mnemonic, bool underlined, bool span = false);

protected:
    void updateDisplayList(double width, double height) override;
    // Runs after each layout. Who draws a look of its own replaces it.
    virtual void paint();

    static bool isAccessibilityEnabled();
    // Has a text read aloud, while a screen reader is on.
    static void screenRead(const Text& name, const Text& description = {});
    // For those that have something to say of what they show.
    virtual void provideAccessibility() {}

private:
    bool transparent_;
};

}  // namespace fl
