#include "mobile/components/MessageDialog.h"
#include "mobile/components/MonthSpinnerCallout.h"
#include "mobile/components/SpinnerCallout.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/components/TimeSpinnerCallout.h"
#include "platform/control/Label.h"
#include "platform/control/TextInput.h"
#include "platform/display/Frames.h"
#include "platform/display/Separator.h"
#include "platform/display/Stage.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

using mobile::StyleLabel;
using Part = StyleLabel::Part;

constexpr double kPhone = 336;

Ref<Container> block(const std::vector<Ref<StyleLabel>>& rows)
{
    const Ref<LinearLayout> column = make<LinearLayout>(LinearLayout::Direction::vertical);
    column->gap = 0;
    const Ref<Container> block = make<Container>();
    block->setLayout(column);
    block->setWidth(kPhone * densityScale());
    std::vector<StyleLabel*> all;
    for (const Ref<StyleLabel>& row : rows) {
        block->addElement(row);
        all.push_back(row.get());
    }
    StyleLabel::join(all);
    return block;
}

Ref<StyleLabel> row(const Text& label, const std::function<void(StyleLabel&)>& fill = {})
{
    const Ref<StyleLabel> row = make<StyleLabel>(label);
    if (fill)
        fill(*row);
    return row;
}

Ref<StyleLabel> input(const Text& label, const Text& text, const Text& prompt = {})
{
    return row(label, [&](StyleLabel& row) {
        row.setComponent(Part::textInput);
        row.setText(text);
        row.setTextPrompt(prompt);
    });
}

Ref<Page> forms()
{
    const Ref<Page> page = make<Page>();
    const auto marked = [](bool isSelected, bool isDisabled, Text message) {
        return [=](StyleLabel& row) {
            row.setSupportSelect(true);
            row.setSelected(isSelected);
            row.setDisable(isDisabled);
            row.setMessage(message);
        };
    };
    const Ref<Container> rows = block({
        row(u"Server settings", [](StyleLabel& row) { row.setDecorator(true); }),
        row(u"Period",
            [](StyleLabel& row) {
                row.setValue(u"On the last day of each month");
                row.setDecorator(true);
            }),
        row(u"Bookmarks that everybody may see", [](StyleLabel& row) { row.setValue(u"Autumn plan"); }),
        row(u"Version", [](StyleLabel& row) { row.setValue(u"12.1"); }),
        row(u"Off",
            [](StyleLabel& row) {
                row.setValue(u"No value");
                row.setDisable(true);
            }),
    });
    const Ref<Container> marks = block({
        row(u"Daily", marked(true, false, {})),
        row(u"Weekly", marked(false, false, {})),
        row(u"Monthly", marked(true, true, {})),
        row(u"Local", marked(true, false, u"http://127.0.0.1:8080/app")),
        row(u"Right",
            [](StyleLabel& row) {
                row.setSupportSelect(true);
                row.setSelected(true);
                row.setSelectAlignment(mobile::Selector::Side::right);
            }),
    });
    page->addRow(u"Rows", {rows, marks});

    const Ref<StyleLabel> edited = input(u"Name", u"Default");
    edited->textInput()->listen(on::creationComplete, Handler(edited.get(), u"edit", [row = edited.get()] {
                                    row->textInput()->setFocus();
                                }));
    const Ref<StyleLabel> password = input({}, u"secret");
    password->setDisplayAsPassword(true);
    const Ref<Container> inputs = block(
        {edited, input(u"URL", u"http://reports.example.com/app"), input({}, {}, u"User name"), password});
    const auto toggle = [](const Text& label, bool isOn, bool isDisabled) {
        return row(label, [&](StyleLabel& row) {
            row.setComponent(Part::toggleSwitch);
            row.setSelected(isOn);
            row.setDisable(isDisabled);
        });
    };
    const Ref<Container> switches =
        block({toggle(u"Match layout", true, false), toggle(u"Expand selections", false, false),
               toggle(u"Only data", true, true),
               row(u"Delete Server", [](StyleLabel& row) { row.setStyle(u"labelAlign", u"center"); })});
    page->addRow(u"Entries", {inputs, switches});
    return page;
}

Ref<Page> dialogs()
{
    const Ref<Page> page = make<Page>();
    const auto dialog = [](const Text& message, const Text& description, const std::vector<Text>& buttons) {
        const auto dialog = make<mobile::MessageDialog>(message, description);
        for (const Text& button : buttons)
            dialog->addButton(button);
        return dialog;
    };
    page->addRow(u"Message", {dialog(u"Connected!", {}, {u"OK"}),
                              dialog(u"Leave the program?", {}, {u"Cancel", u"No", u"Yes"})});
    page->addRow(u"Description",
                 {dialog(u"There is a new version", u"It shows larger tables and opens faster.",
                         {u"Update Now", u"Update Later"})});
    return page;
}

// Opens a callout at a component as soon as that shows; room below it keeps the next row clear.
Ref<Component> opener(const Ref<mobile::GlassyCallout>& callout)
{
    const Ref<Label> owner = make<Label>(u"Owner");
    owner->setExplicitSize(kPhone * densityScale() * 0.75, 24 * densityScale());
    owner->setStyle(u"textAlign", u"center");
    owner->listen(on::creationComplete, Handler(owner.get(), u"open", [owner = owner.get(), callout] {
                      nextUpdate(*owner, [=] { callout->open(owner); });
                  }));
    return owner;
}

Ref<Page> callouts()
{
    const Ref<Page> page = make<Page>();
    const auto list = make<mobile::SpinnerCallout>();
    list->setDataProvider(listOf<Value>({u"North", u"East", u"South", u"West", u"Overseas and islands"}));
    list->setSelectedIndex(2);
    const auto date = make<mobile::SpinnerCallout>(), both = make<mobile::SpinnerCallout>();
    date->setType(u"date");
    both->setType(u"dateAndTime");
    const auto months = make<mobile::MonthSpinnerCallout>(
        listOf<Value>({u"1st", u"2nd", u"3rd", u"4th", u"5th", u"6th"}),
        listOf<Value>({u"Sunday", u"Monday", u"Tuesday", u"Wednesday", u"Thursday", u"Friday", u"Saturday"}));
    months->setData(listOf<Value>({2, 5}));
    const auto time = make<mobile::TimeSpinnerCallout>(u"time");
    const auto room = [&] { page->addElement(make<Spacer>(1, 240 * densityScale())); };
    page->addRow(u"Spinners", {opener(list), opener(date), opener(months)});
    room();
    page->addRow(u"Times", {opener(time), opener(both)});
    room();
    return page;
}

}  // namespace

std::vector<Sheet> touchSheets()
{
    return {{u"Forms", forms}, {u"Dialogs", dialogs}, {u"Callouts", callouts}};
}

}  // namespace gallery
