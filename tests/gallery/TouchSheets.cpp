/*
 * Builds the sheets that show touch components: forms, dialogs, callouts and a mix of smaller
 * controls. Each sheet is a function that creates a Page, fills it row by row through addRow and
 * returns it. Small helpers turn a few arguments into one configured component, so a row sets the
 * states of one control next to each other. Sizes multiplied by densityScale() are worked out
 * while the page is built, so a page has to be built again after the density changes. touchSheets
 * hands the functions out under the names of their sheets.
 */
#include "fl/data/RepositoryEntry.h"
#include "fl/util/Boxed.h"
#include "fl/util/XSchema.h"
#include "fl/util/ZandleDates.h"
#include "fl/widget/list/ComboBox2.h"
#include "mobile/components/ActionButton.h"
#include "mobile/components/CalloutNumericStepper.h"
#include "mobile/components/Form.h"
#include "mobile/components/ImageButton.h"
#include "mobile/components/MessageDialog.h"
#include "mobile/components/MobileDatetimeMC.h"
#include "mobile/components/MonthSpinnerCallout.h"
#include "mobile/components/SpinnerCallout.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/components/TimeSpinnerCallout.h"
#include "mobile/components/renderer/LabelItemRenderer2.h"
#include "mobile/components/renderer/RecentOpenFileItemRenderer.h"
#include "mobile/skins/TouchComboBoxSkin.h"
#include "mobile/skins/UploadButtonSkin.h"
#include "platform/control/Label.h"
#include "platform/control/button/Button.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/Frames.h"
#include "platform/display/Separator.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

using mobile::StyleLabel;
using Part = StyleLabel::Part;

// The width that forms, the action bar and lists share, before it is multiplied by densityScale().
constexpr double kPhone = 336;

// Puts rows into one form of phone width. The references in rows must last until addRows returns,
// because the form is handed bare pointers. The callers pass a braced list, which lives until the
// whole call has ended.
Ref<Component> block(const std::vector<Ref<StyleLabel>>& rows)
{
    const auto form = make<mobile::Form>();
    form->setWidth(kPhone * densityScale());
    std::vector<StyleLabel*> all;
    for (const Ref<StyleLabel>& row : rows)
        all.push_back(row.get());
    form->addRows(all);
    return form;
}

// Makes one row and lets fill change it before anybody else sees it. Because fill runs before this
// returns and is not kept, a caller's lambda may capture its own parameters by reference, as input
// and toggle do.
Ref<StyleLabel> row(const Text& label, const std::function<void(StyleLabel&)>& fill = {})
{
    const Ref<StyleLabel> row = make<StyleLabel>(label);
    // An empty std::function throws when it is called, and empty is the default for a row that
    // needs nothing but its label.
    if (fill)
        fill(*row);
    return row;
}

// A row with a text field in place of a plain value. Any of the three texts may be empty: the
// forms sheet has one row with only a prompt, and one without a label or a prompt.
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
    // Returns a filler for row. That lambda outlives this call, so it copies the three arguments;
    // references to them would dangle by the time row runs it.
    const auto marked = [](bool isSelected, bool isDisabled, Text message) {
        return [=](StyleLabel& row) {
            row.setSupportSelect(true);
            row.setSelected(isSelected);
            row.setDisable(isDisabled);
            row.setMessage(message);
        };
    };
    const Ref<Component> rows = block({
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
    // The first three rows go through selected, not selected, and selected but disabled. The
    // fourth adds a message below the same state as the first.
    const Ref<Component> marks = block({
        row(u"Daily", marked(true, false, {})),
        row(u"Weekly", marked(false, false, {})),
        row(u"Monthly", marked(true, true, {})),
        row(u"Local", marked(true, false, u"http://127.0.0.1:8080/app")),
        row(u"Right",
            [](StyleLabel& row) {
                row.setSupportSelect(true);
                row.setSelected(true);
                // The one row here that names a side; the others keep the default of the
                // component.
                row.setSelectAlignment(mobile::Selector::Side::right);
            }),
    });
    page->addRow(u"Rows", {rows, marks});

    const Ref<StyleLabel> edited = input(u"Name", u"Default");
    // The field can take the focus only once it has been created, so the call waits for
    // creationComplete. The handler belongs to the row and captures a bare pointer to it, so that
    // it does not hold a reference to its own owner.
    edited->textInput()->listen(on::creationComplete, Handler(edited.get(), u"edit", [row = edited.get()] {
                                    row->textInput()->setFocus();
                                }));
    const Ref<StyleLabel> password = input({}, u"secret");
    password->setDisplayAsPassword(true);
    const Ref<Component> inputs = block(
        {edited, input(u"URL", u"http://reports.example.com/app"), input({}, {}, u"User name"), password});
    // Captures by reference, unlike marked above, because row runs the inner lambda before toggle
    // returns.
    const auto toggle = [](const Text& label, bool isOn, bool isDisabled) {
        return row(label, [&](StyleLabel& row) {
            row.setComponent(Part::toggleSwitch);
            row.setSelected(isOn);
            row.setDisable(isDisabled);
        });
    };
    // The last row has no switch: it is a plain row with a centred label, which shows how an
    // action looks between settings.
    const Ref<Component> switches =
        block({toggle(u"Match layout", true, false), toggle(u"Expand selections", false, false),
               toggle(u"Only data", true, true),
               row(u"Delete Server", [](StyleLabel& row) { row.setStyle(u"labelAlign", u"center"); })});
    page->addRow(u"Entries", {inputs, switches});
    return page;
}

Ref<Page> dialogs()
{
    const Ref<Page> page = make<Page>();
    // The dialogs are never opened. They are laid out in the page as ordinary components, so
    // several can be seen at once, and their buttons are added in the order of the list.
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
    // Three quarters of the phone width: at a scale of 1 this is 252 by 24.
    owner->setExplicitSize(kPhone * densityScale() * 0.75, 24 * densityScale());
    owner->setStyle(u"textAlign", u"center");
    // The callout is captured by value, so the handler has its own reference after the function
    // that made the callout has returned. The owner is captured as a bare pointer, since the
    // handler is registered on the owner itself.
    owner->listen(on::creationComplete, Handler(owner.get(), u"open", [owner = owner.get(), callout] {
                      // Opening waits one more update after creation, so that it does not happen
                      // in the middle of the creationComplete event.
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
    // These two differ from the list above in that they get a type and no data provider.
    const auto date = make<mobile::SpinnerCallout>(), both = make<mobile::SpinnerCallout>();
    date->setType(u"date");
    both->setType(u"dateAndTime");
    const auto months = make<mobile::MonthSpinnerCallout>(
        listOf<Value>({u"1st", u"2nd", u"3rd", u"4th", u"5th", u"6th"}),
        listOf<Value>({u"Sunday", u"Monday", u"Tuesday", u"Wednesday", u"Thursday", u"Friday", u"Saturday"}));
    months->setData(listOf<Value>({2, 5}));
    const auto time = make<mobile::TimeSpinnerCallout>(u"time");
    // Has to be called after the row it belongs to, because the page takes its elements in the
    // order they are added. The call after the last row makes the page itself taller, which counts
    // when a picture is cut to the size of the page.
    const auto room = [&] { page->addElement(make<Spacer>(1, 240 * densityScale())); };
    page->addRow(u"Spinners", {opener(list), opener(date), opener(months)});
    room();
    page->addRow(u"Times", {opener(time), opener(both)});
    room();
    return page;
}

// Stands for an action of a sheet.
class SampleAction : public Object, public mobile::IButtonAction
{
    CLASS_NAME(SampleAction, Object, "quorvane.gallery.SampleAction")
public:
    SampleAction() = default;
    SampleAction(const Text& label, const Value& icon, bool isOn = false)
        : label_(label), icon_(icon), isOn_(isOn)
    {}

    // Makes a new button at each call, so no two callers share one.
    Ref<mobile::ImageButton> createImageButton() override { return make<mobile::ImageButton>(icon_); }
    Text getLabel() const override { return label_; }
    // Follows the same flag as isSelected: an action that is on reports itself as a toggle that is
    // selected, and one that is off reports neither.
    bool toggle() const override { return isOn_; }
    bool isSelected() const override { return isOn_; }
    // Pressing a sample does nothing; only its looks matter here.
    void actionPerformed(Event*) override {}

private:
    Text label_;
    Value icon_;
    bool isOn_ = false;
};

Ref<Page> controls()
{
    const Ref<Page> page = make<Page>();
    const double scale = densityScale();
    // One date field. The three uses below are a date, an empty value, and the same date in a
    // disabled field.
    const auto date = [](const Value& value, bool isEnabled) {
        const auto field = make<mobile::MobileDatetimeMC>();
        field->setType(fl::XSchema::DATE);
        field->setData(value);
        field->setEnabled(isEnabled);
        // Not multiplied by the scale, unlike the picture buttons and the bar further down. The
        // steppers and combo boxes use the same width of 136.
        field->setExplicitSize(136, 24);
        return field;
    };
    const Value day = fl::boxed(fl::ZandleDate(2024, 3, 5));
    page->addRow(u"Dates", {date(day, true), date({}, true), date(day, false)});

    const auto stepper = [](double value, bool isEnabled) {
        const auto stepper = make<mobile::CalloutNumericStepper>();
        // The maximum comes before the value, so that 42 already lies within the range when it is
        // set.
        stepper->setMaximum(100);
        stepper->setValue(value);
        stepper->setEnabled(isEnabled);
        stepper->setWidth(136);
        return stepper;
    };
    // The middle stepper gets a value that is not a number, to show the control without one.
    page->addRow(u"Numbers", {stepper(42, true), stepper(kNaN, true), stepper(42, false)});

    // The label is the only item of its box. The first four uses go through each pairing of
    // editable and enabled, and the fifth has a label that is long for the width of 136.
    const auto combo = [](const Text& label, bool isEditable, bool isEnabled) {
        const auto combo = make<fl::ComboBox2>();
        combo->setStyle(u"skinClass", ClassToken{&mobile::TouchComboBoxSkin::kClass});
        combo->setItems(listOf<Value>({label}));
        combo->setEditable(isEditable);
        combo->setEnabled(isEnabled);
        combo->setExplicitSize(136, 24);
        return combo;
    };
    page->addRow(u"Choices",
                 {combo(u"North", false, true), combo(u"North", true, true), combo(u"North", false, false),
                  combo(u"North", true, false), combo(u"Overseas and all islands", false, true)});

    const auto picture = [&](bool isEnabled) {
        const auto button = make<mobile::ImageButton>(page->style(u"refreshIcon"));
        button->setExplicitSize(40 * scale, 40 * scale);
        button->setEnabled(isEnabled);
        return button;
    };
    const auto upload = make<Button>(u"Browse");
    upload->setStyle(u"skinClass", ClassToken{&mobile::UploadButtonSkin::kClass});
    page->addRow(u"Buttons", {picture(true), picture(false), upload});

    // At a scale of 1 the three actions take 3 * 64 + 2 * 15 = 222 of the 336 units, and the
    // layout puts them in the middle of what is left.
    const Ref<LinearLayout> layout = make<LinearLayout>();
    layout->gap = 15 * scale;
    layout->horizontalAlign = Align::middle;
    const auto bar = make<Container>();
    bar->setLayout(layout);
    bar->setStyleName(u"miniToolbar");
    bar->setExplicitSize(kPhone * scale, 60 * scale);
    // The fill has to be set before the rectangle that it paints. It is black at 0.8 opacity, and
    // the rectangle repeats the explicit size of the bar so that it covers all of it.
    bar->surface().fill(0, 0.8);
    bar->surface().rect(0, 0, kPhone * scale, 60 * scale);
    const auto action = [&](const Text& label, Name icon, bool isOn) {
        const auto button = make<mobile::ActionButton>(make<SampleAction>(label, page->style(icon), isOn),
                                                       true, u"miniToolbarLabel");
        button->setExplicitSize(64 * scale, 60 * scale);
        bar->addElement(button);
    };
    action(u"Sort", u"sortIcon", false);
    action(u"Multi-select", u"checkIcon", true);
    action(u"Show Details", u"tableIcon", false);
    page->addRow(u"Actions", {bar});

    // The factory is a template parameter because each caller passes a lambda of its own type.
    // rowHeight is given before scaling, and three rows are asked for however many items there
    // are.
    const auto list = [&](auto factory, const Ref<ValueList>& items, double rowHeight) {
        const auto list = make<ListBox>();
        list->setRowFactory(factory);
        list->setRowHeight(rowHeight * scale);
        list->setItems(items);
        list->setMultiple(true);
        // Comes after the items and after setMultiple, since two rows can be selected only in a
        // list that has them and allows more than one.
        list->setSelectedIndices({0, 2});
        list->setRequestedRowCount(3);
        list->setWidth(kPhone * scale);
        return list;
    };
    // Returns a factory that makes a new renderer at each call. The side is copied because the
    // factory is used long after this lambda has returned.
    const auto marked = [](mobile::Selector::Side side) {
        return [side]() -> Ref<ListRow> {
            const auto row = make<mobile::LabelItemRenderer2>();
            row->setSelectAlignment(side);
            return row;
        };
    };
    const Ref<ValueList> names =
        listOf<Value>({u"Autumn plan", u"Winter plan with all regions and a very long name", u"Spring plan"});
    page->addRow(u"Lists", {list(marked(mobile::Selector::Side::right), names, 40),
                            list(marked(mobile::Selector::Side::left), names, 40)});

    using fl::RepositoryEntry;
    const auto entry = [](const Text& path, int type) { return make<RepositoryEntry>(path, type); };
    const auto recent = list([]() -> Ref<ListRow> { return make<mobile::RecentOpenFileItemRenderer>(); },
                             listOf<Value>({entry(u"Sales/Sales by Region", RepositoryEntry::VIEWSHEET),
                                            entry(u"Sales", RepositoryEntry::FOLDER)}),
                             48);
    // Clears the selection of 0 and 2 that the helper sets. This list has two entries, so index 2
    // would have no row.
    recent->setSelectedIndices({});
    page->addRow(u"Recent files", {recent});
    return page;
}

}  // namespace

std::vector<Sheet> touchSheets()
{
    // The functions themselves are stored, not their pages, so nothing is built until a sheet's
    // function is called.
    return {{u"Forms", forms}, {u"Dialogs", dialogs}, {u"Callouts", callouts}, {u"Touch", controls}};
}

}  // namespace gallery
