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
        const double gap = 16 * densityScale();
        const Ref<LinearLayout> column = make<LinearLayout>(LinearLayout::Direction::vertical);
        column->gap = gap;
        column->padding = {gap, gap, gap, gap};
        const Ref<Container> form = make<Container>();
        form->setLayout(column);
        form->setPercentWidth(100);
        addElement(form);

        const Ref<StyleLabel> name = make<StyleLabel>(u"Name"), time = make<StyleLabel>(u"Start time");
        name->setComponent(StyleLabel::Part::textInput);
        name->setText(u"Monthly sales");
        time->setValue(u"07:30");
        time->setDecorator(true);
        addBlock(*form, {name, time});
        row_ = time;

        const Ref<StyleLabel> mail = make<StyleLabel>(u"Send by e-mail"),
                              pdf = make<StyleLabel>(u"PDF", true, true),
                              excel = make<StyleLabel>(u"Excel", true);
        mail->setComponent(StyleLabel::Part::toggleSwitch);
        mail->setSelected(true);
        addBlock(*form, {mail, pdf, excel});
        StyleView::createChildren();
    }

private:
    static void addBlock(Container& form, const std::vector<Ref<StyleLabel>>& rows)
    {
        const Ref<LinearLayout> column = make<LinearLayout>(LinearLayout::Direction::vertical);
        column->gap = 0;
        const Ref<Container> block = make<Container>();
        block->setLayout(column);
        block->setPercentWidth(100);
        std::vector<StyleLabel*> all;
        for (const Ref<StyleLabel>& row : rows) {
            block->addElement(row);
            all.push_back(row.get());
        }
        StyleLabel::join(all);
        form.addElement(block);
    }

    Ref<StyleLabel> row_;
};

FormView& showForm()
{
    const Ref<Navigator> navigator = make<Navigator>();
    navigator->setPercentWidth(100);
    navigator->setPercentHeight(100);
    Stage::current()->application().addElement(navigator);
    navigator->push({&FormView::kClass});
    Frames::run();
    return dynamic_cast<FormView&>(*navigator->active());
}

void openAtRow(const Ref<mobile::GlassyCallout>& callout)
{
    FormView& form = showForm();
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
