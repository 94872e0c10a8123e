#pragma once

#include "fl/control/Contexts.h"
#include "mobile/components/FormView.h"

namespace mobile {

class ChoiceList;

// Puts a list of recipients together: users of the server, and any other addresses. Cancel empties it.
//
// Data: the `address`, entries joined by ","; the `emailType`, "to" or "cc". Result: `emailAddress` and
// `emailType`.
class EmailBurst : public FormView, public fl::WSObserver
{
    CLASS_NAME(EmailBurst, FormView, "quorvane.mobile.views.EmailBurst")
public:
    EmailBurst();

    // Whether each of the addresses between ";" looks like one; says so when not.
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
    // The users among the recipients, until the server has listed all.
    std::vector<Text> waitingUsers_;
};

}  // namespace mobile
