#include "platform/control/CheckBox.h"
#include "platform/control/DateWheels.h"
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
    const auto sized = [](const Ref<TextControl>& control, double height) {
        control->setExplicitSize(160 * densityScale(), height * densityScale());
        return control;
    };
    const auto input = [&](const Text& text) {
        const Ref<TextControl> input = sized(make<TextInput>(), 40);
        input->setPrompt(u"Name");
        input->setText(text);
        return input;
    };
    const Ref<TextControl> masked = input(u"password"), disabled = input(u"Disabled");
    masked->field().setMasked(true);
    disabled->setEnabled(false);
    page->addRow(u"Text input", {input(u"Some text"), input(u""), masked, disabled});

    const Ref<TextControl> comment = sized(make<TextArea>(), 96), note = sized(make<TextArea>(), 96);
    comment->setPrompt(u"Comment");
    note->setText(
        u"A text that has more lines than there is room for can be scrolled.\r\rIt goes on and on.");
    page->addRow(u"Text area", {note, comment});

    const Ref<TextField> marked = make<TextField>();
    marked->setMarkup(
        u"<b>Bold</b>, <i>italic</i>, <u>underlined</u>, <font color='#B23B3B'>red</font> "
        u"and <a href='x'>a link</a>");
    page->addRow(u"Markup", {marked});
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
    static const auto& sheets = *new std::vector<Sheet>{
        {u"Buttons", buttons}, {u"Texts", texts}, {u"Progress", progress}, {u"Wheels", wheels}};
    return sheets;
}

}  // namespace gallery
