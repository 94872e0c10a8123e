#pragma once

#include "mobile/components/MobileDialog.h"

#include <vector>

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace mobile {

// Says something, and offers what can be done about it: a message, perhaps a description, and a row of
// buttons. The buttons stand below each other when a row has no room for their labels. The dialog is as wide
// as its texts need, within limits. A message too long for the screen scrolls.
class MessageDialog : public MobileDialog, public platform::Unasked
{
    CLASS_NAME(MessageDialog, MobileDialog, "quorvane.mobile.components.MessageDialog")
public:
    explicit MessageDialog(const Text& message = {}, const Text& description = {});

    void setMessage(const Text& message);
    // Without a description, it takes no room.
    void setMessageDesc(const Text& description);
    // A tap runs the handler and then closes the dialog.
    void addButton(const Text& label, const Callback<>& handler = {}, bool closing = true);
    // Removes the buttons, so that the dialog can be filled again.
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
