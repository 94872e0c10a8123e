#pragma once

#include "fl/widget/base/OwnControl.h"

namespace fl {

// The base of those of the system's own controls that aren't made from a control of the platform. It takes
// the pointer over its whole rectangle. A transparent one takes it only where something is drawn.
class UIComponent2 : public OwnControl<platform::Component>
{
    CLASS_NAME(UIComponent2, platform::Component, "quorvane.fl.widget.UIComponent2")
public:
    // Sent by text inputs when the user has finished entering a text.
    inline static const Name COMMIT = u"commit";

    explicit UIComponent2(bool mouseConsumed = false, bool keysConsumed = false, bool transparent = false);

    bool isTransparent() const { return transparent_; }
    void setTransparent(bool transparent);

    // Without an index that was set, it comes from the position on the stage.
    int tabIndex() const override;

    // Shows a label with its letter: underlined where it stands in the label, or else in brackets after it,
    // as in "Save(X)". Without `mayUnderline` it is always in brackets.
    static void showLabel(platform::TextField& display, const Text& label, const Text& mnemonic,
                          bool mayUnderline = true);
    // The same as plain text, and as markup, which is none without a letter. With `span`, the markup can
    // stand inside a span around the label.
    static Text getLabelText(const Text& label, const Text& mnemonic, bool mayUnderline = true);
    static Text getLabelHTML(const Text& label, const Text& mnemonic, bool underlined, bool span = false);

protected:
    void updateDisplayList(double width, double height) override;
    // Called after each layout. Controls that draw themselves override it.
    virtual void paint();

    static bool isAccessibilityEnabled();
    // Has a text read aloud, while a screen reader is on.
    static void screenRead(const Text& name, const Text& description = {});
    // Overridden by controls that have something read aloud when they get the focus.
    virtual void provideAccessibility() {}

private:
    bool transparent_;
};

}  // namespace fl
