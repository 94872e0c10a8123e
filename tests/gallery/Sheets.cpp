#include "platform/control/CheckBox.h"
#include "platform/control/ComboBox.h"
#include "platform/control/DateWheels.h"
#include "platform/control/NumericStepper.h"
#include "platform/control/Progress.h"
#include "platform/control/RadioButton.h"
#include "platform/control/TextArea.h"
#include "platform/control/TextInput.h"
#include "platform/control/Wheel.h"
#include "platform/display/Stage.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

Ref<Page> buttons()
{
    const Ref<Page> page = make<Page>();
    const auto with = [](Name styleName, const Text& icon) {
        return [=](const Text& label) {
            const Ref<Button> button = make<Button>(label);
            button->setStyleName(styleName);
            if (icon)
                button->setStyle(u"icon", button->style(Name(icon)));
            return button;
        };
    };
    page->addStates(u"Button", with({}, {}));
    page->addStates(u"With an icon", with({}, u"refreshIcon"));
    page->addStates(u"Primary", with(u"primary", {}));
    page->addStates(u"Plain", with(u"plain", u"settingIcon"));
    page->addStates(u"Toggle button", [](const Text& label) { return make<ToggleButton>(label); });
    page->addStates(u"Check box", [](const Text& label) { return make<CheckBox>(label); });
    page->addStates(u"Radio button", [](const Text& label) { return make<RadioButton>(label); });
    page->addStates(u"Toggle switch", [](const Text& label) { return make<ToggleSwitch>(label); });
    return page;
}

Ref<Page> texts()
{
    const Ref<Page> page = make<Page>();
    page->addStates(u"Text input", [](const Text& label) {
        const Ref<TextInput> input = make<TextInput>();
        input->setPrompt(u"A prompt");
        input->setText(label);
        input->setHeight(40 * densityScale());
        return input;
    });
    page->addStates(u"Text area", [](const Text& label) {
        const Ref<TextArea> area = make<TextArea>();
        area->setPrompt(u"A prompt");
        area->setText(label.isEmpty() ? label : label + u"\r\rSecond line\rThird line");
        area->setHeight(96 * densityScale());
        return area;
    });
    const Ref<TextInput> masked = make<TextInput>();
    masked->setText(u"password");
    masked->field().setMasked(true);
    masked->setExplicitSize(128 * densityScale(), 40 * densityScale());
    page->addRow(u"Masked", {masked});

    const Ref<TextField> marked = make<TextField>();
    marked->setMarkup(
        u"<b>Bold</b>, <i>italic</i>, <u>underlined</u>, <font color='#B23B3B'>red</font> "
        u"and <a href='x'>a link</a>");
    page->addRow(u"Markup", {marked});
    return page;
}

Ref<Page> fields()
{
    const Ref<Page> page = make<Page>();
    page->addStates(u"Stepper", [](const Text& label) {
        const Ref<NumericStepper> stepper = make<NumericStepper>();
        stepper->setValue(label.isEmpty() ? kNaN : 1000.0 * double(label.length()));
        return stepper;
    });
    const auto combo = [](bool isEditable) {
        return [=](const Text& label) {
            const Ref<ComboBox> combo = make<ComboBox>();
            combo->setItems(listOf<Value>({label, u"North", u"South", u"West"}));
            combo->setEditable(isEditable);
            combo->setSelectedIndex(0);
            return combo;
        };
    };
    page->addStates(u"Combo box", combo(false));
    page->addStates(u"Editable", combo(true));
    return page;
}

Ref<Page> progress()
{
    const Ref<Page> page = make<Page>();
    const auto bar = [](double value) {
        const Ref<ProgressBar> bar = make<ProgressBar>();
        bar->setValue(value);
        return bar;
    };
    page->addRow(u"Progress", {bar(0), bar(0.02), bar(0.4), bar(1), bar(kNaN)});
    page->addRow(u"Busy", {make<BusySpinner>()});
    return page;
}

Ref<Page> wheels()
{
    const Ref<Page> page = make<Page>();
    const Ref<DateWheels> date = make<DateWheels>(), time = make<DateWheels>();
    time->setDisplayMode(u"dateAndTime");
    page->addRow(u"Date wheels", {date, time});
    return page;
}

}  // namespace

const std::vector<Sheet>& sheets()
{
    static const auto& sheets = *new std::vector<Sheet>{{u"Buttons", buttons},
                                                        {u"Texts", texts},
                                                        {u"Fields", fields},
                                                        {u"Progress", progress},
                                                        {u"Wheels", wheels}};
    return sheets;
}

}  // namespace gallery
