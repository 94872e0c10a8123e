#pragma once

#include "mobile/components/MobileDialog.h"

#include <vector>

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace mobile {

// Says something, and offers what can be done about it: a message, maybe a description, and a row of buttons,
// which stand below each other where a row has no room for their labels. It is as wide as its texts need,
// within limits; a message that is too long for the screen scrolls.
class MessageDialog : public MobileDialog
{
    CLASS_NAME(MessageDialog, MobileDialog, "quorvane.mobile.components.MessageDialog")
public:
    explicit MessageDialog(const Text& message = {}, const Text& description = {});

    void setMessage(const Text& message);
    // Without one, it takes no room.
    void setMessageDesc(const Text& description);
    // The handler runs first, and then the dialog closes, unless it has been filled anew meanwhile.
    void addButton(const Text& label, const Callback<>& handler = {}, bool closing = true);
    // Takes the buttons away, so that it can be filled with others.
    void dispose();

    void close(bool commit = false, const Value& data = {}) override;

protected:
    void createChildren() override;
    void commitProperties() override;
    void updateDisplayList(double width, double height) override;

private:
    void arrangeButtons();

    Ref<platform::Label> message_;
    Ref<platform::Label> description_;
    Ref<platform::Container> texts_;
    Ref<platform::Container> buttonRow_;
    std::vector<Ref<platform::Button>> buttons_;
    bool areButtonsNew_ = false;
};

}  // namespace mobile
