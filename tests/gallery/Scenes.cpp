/*
 * Provides whole screens for the gallery: a form alone, busy, or with an alert, a callout or a
 * toast in front. Each scene starts with showForm(), which puts a navigator on the stage and runs
 * frames until the form is its active view. What lies in front is opened after that, as a callout
 * needs a row of the form to open at. The scenes are functions, so nothing appears until one is
 * run.
 */
#include "mobile/components/Form.h"
#include "mobile/components/SpinnerCallout.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/components/StyleView.h"
#include "mobile/components/Toast.h"
#include "mobile/util/MobileAlertManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

using Alerts = mobile::MobileAlertManager;
using mobile::StyleLabel;

// A form as the screens of settings and sharing are.
class FormView : public mobile::StyleView
{
    CLASS_NAME(FormView, mobile::StyleView, "quorvane.gallery.FormView")
public:
    void localize() override
    {
        StyleView::localize();
        setTitle(u"Schedule");
    }
    // The row that callouts open at.
    StyleLabel& row() { return *row_; }
    void wait() { showBusyIndicator(); }

protected:
    void createChildren() override
    {
        const auto form = make<mobile::Form>();
        addElement(form);

        const Ref<StyleLabel> name = make<StyleLabel>(u"Name"), time = make<StyleLabel>(u"Start time");
        name->setComponent(StyleLabel::Part::textInput);
        name->setText(u"Monthly sales");
        time->setValue(u"07:30");
        time->setDecorator(true);
        form->addRows({name.get(), time.get()});
        // Kept for row(), which may be called only after this point; until then the reference is
        // empty.
        row_ = time;

        const Ref<StyleLabel> mail = make<StyleLabel>(u"Send by e-mail"),
                              pdf = make<StyleLabel>(u"PDF", true, true),
                              excel = make<StyleLabel>(u"Excel", true);
        mail->setComponent(StyleLabel::Part::toggleSwitch);
        mail->setSelected(true);
        form->addRows({mail.get(), pdf.get(), excel.get()});
        StyleView::createChildren();
    }

private:
    Ref<StyleLabel> row_;
};

FormView& showForm()
{
    const Ref<Navigator> navigator = make<Navigator>();
    navigator->setPercentWidth(100);
    navigator->setPercentHeight(100);
    Stage::current()->application().addElement(navigator);
    navigator->push({&FormView::kClass});
    // The view is needed right away, so the frames are run here to let the navigator create it
    // before active() is read. The cast throws if another kind of view is active.
    Frames::run();
    return dynamic_cast<FormView&>(*navigator->active());
}

void openAtRow(const Ref<mobile::GlassyCallout>& callout)
{
    FormView& form = showForm();
    // Lets the form settle once more, so the row has its final place when the callout opens at it.
    Frames::run();
    callout->open(&form.row(), PopUps::Mode::modal);
}

Ref<mobile::SpinnerCallout> spinner(const Text& type)
{
    const auto callout = make<mobile::SpinnerCallout>();
    callout->setType(type);
    return callout;
}

}  // namespace

std::vector<Scene> scenes()
{
    // The comma finishes showForm() before what follows it is shown, so the form lies behind.
    return {
        {u"Form", [] { showForm(); }},
        {u"Waiting", [] { showForm().wait(); }},
        {u"Alert", [] { showForm(), Alerts::alert(u"There is no bookmark of this name any more."); }},
        {u"Options",
         [] { showForm(), Alerts::alertWithOptions(u"The server doesn't answer. Wait for it?", u"Retry"); }},
        {u"Date", [] { openAtRow(spinner(u"date")); }},
        {u"Instant", [] { openAtRow(spinner(u"dateAndTime")); }},
        {u"Toast", [] { showForm(), mobile::Toast::makeText(u"There is a new version!")->show(); }},
    };
}

}  // namespace gallery
