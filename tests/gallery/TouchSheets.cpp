#include "mobile/components/MessageDialog.h"
#include "mobile/components/StyleLabel.h"
#include "platform/control/TextInput.h"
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

}  // namespace

std::vector<Sheet> touchSheets()
{
    return {{u"Forms", forms}, {u"Dialogs", dialogs}};
}

}  // namespace gallery
