#pragma once

#include "mobile/views/sharing/ContentFormView.h"

namespace platform {
class TabBar;
class TextArea;
}  // namespace platform

namespace mobile {

// Asks the server to mail the open viewsheet, and stays until the server says that it has. One page is the
// mail itself, the other what is attached.
//
// While another screen covers it, its data keeps `to`, `cc`, `from`, `subject`, `msg`, `asLink` and
// `isEmail`.
class EmailView : public ContentFormView
{
    CLASS_NAME(EmailView, ContentFormView, "quorvane.mobile.views.EmailView")
public:
    EmailView();

    void localize() override;
    void notify(const Text& name, const Value& body) override;

protected:
    void build() override;
    void saveEdit() override;
    void applyHandler(platform::PointerEvent& event) override;

private:
    Text saved(const Text& key) const;
    Ref<StyleLabel> recipientsRow(const Text& key, const Text& type);
    void addMail();
    void tapped(platform::PointerEvent& event);
    void showPage();
    bool verify() const;

    Ref<platform::TabBar> pages_;
    std::vector<Ref<platform::Container>> emailBlock_;
    std::vector<Ref<platform::Container>> contentBlock_;
    Ref<StyleLabel> from_;
    Ref<StyleLabel> subject_;
    Ref<platform::TextArea> msg_;
    Ref<StyleLabel> asLinkSwitch_;
};

}  // namespace mobile
