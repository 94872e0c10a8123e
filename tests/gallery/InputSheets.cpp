#include "fl/widget/Button2.h"
#include "fl/widget/CheckBox2.h"
#include "fl/widget/RadioButton2.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

template <class T>
Ref<T> lettered(const Text& label)
{
    const Ref<T> control = make<T>();
    control->setLabel(label);
    control->setMnemonic(u"l");
    return control;
}

Ref<Page> buttons()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    page->addStates(u"Button2", lettered<fl::Button2>);
    page->addStates(u"IconButton", [](const Text&) {
        const Ref<fl::IconButton> button = make<fl::IconButton>();
        button->setStyle(u"icon", button->style(u"refreshIcon"));
        return button;
    });
    page->addStates(u"CheckBox2", lettered<fl::CheckBox2>);
    page->addStates(u"RadioButton2", lettered<fl::RadioButton2>);

    const auto mark = [](const auto& control, double scale, bool isSelected, bool hasFocus) {
        control->setLabel(u"At scale " + platform::numberText(scale));
        control->setStyle(u"fontSize", 12 * scale);
        control->setSelected(isSelected);
        control->setExplicitFocus(hasFocus);
        return control;
    };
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

}  // namespace

std::vector<Sheet> inputSheets()
{
    return {{u"Own buttons", buttons}};
}

}  // namespace gallery
