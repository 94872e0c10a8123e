/*
 * Builds the sheets for buttons, texts, choices, dates and sliders of the fl widgets. Each page
 * function makes a Page that zooms as a whole, so sizes here are plain numbers without a density
 * factor. Small lambdas configure a widget and return it; they go to addStates(), which calls them
 * once for each state, or are called directly to fill a row by addRow(). inputSheets() pairs the
 * page functions with their titles.
 */
#include "fl/ZandleConstants.h"
#include "fl/skins/TextInputSkin.h"
#include "fl/util/Boxed.h"
#include "fl/util/XSchema.h"
#include "fl/util/ZandleDates.h"
#include "fl/util/ZandleFont.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/button/CheckBox2.h"
#include "fl/widget/button/RadioButton2.h"
#include "fl/widget/date/DatetimeMC.h"
#include "fl/widget/keys/MnemonicTextArea.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/number/NumericStepper2.h"
#include "fl/widget/number/Slider.h"
#include "fl/widget/text/FontViewer.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/text/TextInput2.h"
#include "platform/display/Separator.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

// Makes a control of type T with the given label. Whether T has setLabel() is decided at compile
// time, and a type without it gets the text by setText(). The mnemonic is the letter l, which some
// labels of addStates() contain, such as Normal, and others lack, such as Focused, so both cases
// are on show.
template <class T>
Ref<T> lettered(const Text& label)
{
    const Ref<T> control = make<T>();
    if constexpr (requires { control->setLabel(label); })
        control->setLabel(label);
    else
        control->setText(label);
    control->setMnemonic(u"l");
    return control;
}

Ref<Page> buttons()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    page->addStates(u"Button2", lettered<fl::Button2>);
    // The label is ignored, as this button shows an icon alone; its samples differ by state and
    // not by text.
    page->addStates(u"IconButton", [](const Text&) {
        const Ref<fl::IconButton> button = make<fl::IconButton>();
        button->setStyle(u"icon", button->style(u"refreshIcon"));
        return button;
    });
    page->addStates(u"CheckBox2", lettered<fl::CheckBox2>);
    page->addStates(u"RadioButton2", lettered<fl::RadioButton2>);

    // Finishes a check box or a radio button alike, whatever its type. The font grows with the
    // mark: a scale of 1.5 gives a size of 18. The control comes back with its own type, so the
    // makers below can return it directly.
    const auto mark = [](const auto& control, double scale, bool isSelected, bool hasFocus) {
        control->setLabel(u"At scale " + platform::numberText(scale));
        control->setStyle(u"fontSize", 12 * scale);
        control->setSelected(isSelected);
        control->setExplicitFocus(hasFocus);
        return control;
    };
    // The scale of the mark has a setter of a different name in each class, so each needs its own
    // maker before mark() does the rest.
    const auto checkBox = [&](double scale, bool isSelected, bool hasFocus) {
        const Ref<fl::CheckBox2> box = make<fl::CheckBox2>();
        box->setCheckDisplayScale(scale);
        return mark(box, scale, isSelected, hasFocus);
    };
    const auto radioButton = [&](double scale, bool isSelected, bool hasFocus) {
        const Ref<fl::RadioButton2> button = make<fl::RadioButton2>();
        button->setRadioDisplayScale(scale);
        return mark(button, scale, isSelected, hasFocus);
    };
    // The focus is set as a flag on each control here, so that four samples in one row can show it
    // together.
    page->addRow(u"Owner's keys", {checkBox(1, false, true), checkBox(1, true, true),
                                   radioButton(1, false, true), radioButton(1, true, true)});
    page->addRow(u"Larger", {checkBox(1.5, false, false), checkBox(2, true, false), checkBox(2, true, true),
                             radioButton(1.5, false, false), radioButton(2, true, false)});

    const Ref<fl::SeparatorBar> bar = make<fl::SeparatorBar>();
    bar->setLabel(u"Print layout");
    bar->setWidth(400);
    page->addRow(u"SeparatorBar", {bar});
    return page;
}

Ref<Page> texts()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    const auto input = [](const Text& borderStyle) {
        // Calling input() gives a maker for addStates(). The maker keeps its own copy of the
        // border style, so it does not depend on the argument of the outer call.
        return [=](const Text& label) {
            const Ref<fl::TextInput2> input = make<fl::TextInput2>();
            input->setStyle(u"skinClass", ClassToken{&fl::TextInputSkin::kClass});
            input->setStyle(u"borderStyle", borderStyle);
            input->setPrompt(u"A prompt");
            input->setText(label);
            return input;
        };
    };
    page->addStates(u"TextInput2", input(u"solid"));
    page->addStates(u"Inset", input(u"inset"));
    page->addStates(u"MnemonicTextArea", [](const Text& label) {
        const Ref<fl::MnemonicTextArea> area = make<fl::MnemonicTextArea>();
        // An empty label stays empty, so that one sample shows the area without text. Other labels
        // are followed by an empty line and two more lines.
        area->setText(label.isEmpty() ? label : label + u"\r\rSecond line\rThird line");
        area->setHeight(62);
        return area;
    });
    page->addStates(u"NumericStepper2", [](const Text& label) {
        const Ref<fl::NumericStepper2> stepper = make<fl::NumericStepper2>();
        // Turns the label into a number by its length: Normal has 6 letters and gives 6000, the
        // long label has 33 and gives 33000. The empty label gives kNaN, the stepper without a
        // number.
        stepper->setValue(label.isEmpty() ? kNaN : 1000.0 * double(label.length()));
        return stepper;
    });
    page->addStates(u"Label2", lettered<fl::Label2>);

    const auto struck = [](const Text& align, int line) {
        const Ref<fl::Label2> label = make<fl::Label2>();
        label->setText(u"No longer");
        label->setStyle(u"textAlign", align);
        label->setStyle(u"strikeThrough", line);
        // The same width for all three labels gives the text room to stand left, centred or right.
        label->setWidth(100);
        return label;
    };
    using Lines = fl::ZandleConstants;
    page->addRow(u"Struck", {struck(u"left", Lines::THIN_LINE), struck(u"center", Lines::DOUBLE_LINE),
                             struck(u"right", Lines::DASH_LINE)});
    const auto sample = [](const Text& font, double size, int style) {
        const Ref<fl::FontViewer> viewer = make<fl::FontViewer>();
        viewer->setText(u"Bookmark");
        viewer->setFont(fl::ZandleFont(font, size, style));
        return viewer;
    };
    // The style is a set of flags, so bold and italic are joined with a bitwise or.
    page->addRow(u"FontViewer", {sample(u"SansSerif", 12, fl::ZandleFont::PLAIN),
                                 sample(u"SansSerif", 20, fl::ZandleFont::BOLD | fl::ZandleFont::ITALIC),
                                 sample(u"SansSerif", 16, fl::ZandleFont::STRIKETHROUGH)});
    return page;
}

Ref<Page> choices()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    const auto combo = [](bool isEditable) {
        return [=](const Text& label) {
            const Ref<fl::ComboBox2> combo = make<fl::ComboBox2>();
            // The label is the first item of the list, so the sample with an empty label also
            // shows how an empty item looks.
            combo->setItems(listOf<Value>({label, u"North", u"South", u"West"}));
            combo->setEditable(isEditable);
            return combo;
        };
    };
    page->addStates(u"ComboBox2", combo(false));
    page->addStates(u"Editable", combo(true));
    // The first call gives the maker for a list that can't be edited, the second makes the box
    // itself.
    const Ref<fl::ComboBox2> open = combo(false)(u"East");
    // The list can open only after the box has been created, hence the listener. The handler is
    // kept by the box itself, so it captures a plain pointer; a Ref there would make the box hold
    // on to itself.
    open->listen(on::creationComplete, Handler(open.get(), u"open", [open = open.get()] { open->open(); }));
    page->addRow(u"Open", {open});
    // Leaves room below the row for the open list, which would otherwise reach past the end of the
    // page.
    page->addElement(make<Spacer>(1, 160));
    return page;
}

Ref<Page> moments()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    // The minute has a single digit, so a missing leading zero would show in the fields with a
    // time.
    const fl::ZandleDateTime moment(2024, 12, 31, 23, 5, 59);
    const auto field = [](const Text& type, const Value& value) {
        const Ref<fl::DatetimeMC> field = make<fl::DatetimeMC>();
        field->setType(type);
        field->setData(value);
        return field;
    };
    using Types = fl::XSchema;
    const Ref<fl::DatetimeMC> disabled = field(Types::TIME_INSTANT, fl::boxed(moment));
    disabled->setEnabled(false);
    // Each row sets a filled field beside one with an empty value, so that both looks can be
    // compared.
    page->addRow(u"Date", {field(Types::DATE, fl::boxed(moment.getZandleDate())), field(Types::DATE, {})});
    page->addRow(u"Time", {field(Types::TIME, fl::boxed(moment.getZandleTime())), field(Types::TIME, {})});
    page->addRow(u"Both",
                 {field(Types::TIME_INSTANT, fl::boxed(moment)), field(Types::TIME_INSTANT, {}), disabled});
    return page;
}

Ref<Page> sliders()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    const auto slider = [](double minimum, double maximum, double increment, double value) {
        const Ref<fl::Slider> slider = make<fl::Slider>();
        slider->setMinValue(minimum);
        slider->setMaxValue(maximum);
        slider->setIncrement(increment);
        slider->setValue(value);
        slider->setExplicitSize(200, 60);
        return slider;
    };
    const Ref<fl::Slider> bare = slider(0, 100, 10, 30), disabled = slider(0, 100, 10, 30);
    bare->setTickVisible(false);
    bare->setCurrentLabel(u"30 percent");
    disabled->setEnabled(false);
    // The last slider has a range that its step doesn't divide: 105 / 10 is 10.5, so the maximum
    // lies half a step beyond 100, and the value stands right on it.
    page->addRow(u"Slider", {slider(0, 100, 10, 0), slider(0, 1, 0.25, 0.75), slider(0, 105, 10, 105)});
    // The empty name makes this row a continuation of the one above. Its first slider has 5000
    // steps on a width of 200, which is 25 steps to each unit of width.
    page->addRow(u"", {slider(0, 5000, 1, 1234), bare, disabled});

    // The range slider gets kNaN as its single value, because its two pointers take their places
    // from the small and the large value set below.
    const Ref<fl::Slider> named = slider(0, 3, 1, 2), range = slider(0, 100, 10, kNaN);
    // There is one label for each of the values 0, 1, 2 and 3. The third is empty, and the slider
    // stands at just that value, 2.
    named->setLabels({u"None", u"Some", {}, u"All"});
    range->setDoublePointers(true);
    range->setSmallValue(30);
    range->setLargeValue(70);
    page->addRow(u"Labels, a range", {named, range});
    return page;
}

}  // namespace

std::vector<Sheet> inputSheets()
{
    return {{u"Own buttons", buttons},
            {u"Own texts", texts},
            {u"Own choices", choices},
            {u"Own dates", moments},
            {u"Own sliders", sliders}};
}

}  // namespace gallery
