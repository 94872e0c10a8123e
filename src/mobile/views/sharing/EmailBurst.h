#pragma once

#include "fl/control/Contexts.h"
#include "mobile/components/FormView.h"

namespace mobile {

class ChoiceList;

// Puts together a list of recipients: users of the server, and any other addresses. Cancelling leaves
// the list as it was.
//
// Data: the `address`, entries joined by ","; the `emailType`, "to" or "cc". Result: `emailAddress` and
// `emailType`.
class EmailBurst : public FormView, public fl::WSObserver
{
    CLASS_NAME(EmailBurst, FormView, "quorvane.mobile.views.EmailBurst")
public:
    EmailBurst();

    // Whether each of the addresses, which are separated by ";", looks valid. If not, it tells the user.
    static bool verify(const Text& addresses);

    void localize() override;
    void populate() override;
    void notify(const Text& name, const Value& body) override;

protected:
    void build() override;
    void saveEdit() override;
    void applyHandler(platform::PointerEvent& event) override;
    void backwardHandler(platform::PointerEvent& event) override;
    Value result() const override;

private:
    Text recipients() const;

    Ref<StyleLabel> notifyTF_;
    Ref<ChoiceList> userList_;
    Ref<platform::Container> userSelectedArea_;
    // The recipients that are users, kept until the server has listed all users.
    std::vector<Text> waitingUsers_;
};

}  // namespace mobile
