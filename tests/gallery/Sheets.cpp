/*
 * Builds the sheets for the platform's controls and gathers the sheets of the whole gallery. The
 * pages here are made without naming a zoom, so sizes given by hand are multiplied by
 * densityScale(). Lambdas make the samples, either as makers for addStates() or called directly
 * for addRow(). sheets() puts the sheets of this code first and adds those of the other groups
 * behind them, once, at its first call.
 */
#include "platform/control/Label.h"
#include "platform/control/Progress.h"
#include "platform/control/button/CheckBox.h"
#include "platform/control/button/RadioButton.h"
#include "platform/control/input/DateWheels.h"
#include "platform/control/input/MonthCalendar.h"
#include "platform/control/input/NumericStepper.h"
#include "platform/control/input/TextArea.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/input/Wheel.h"
#include "platform/control/list/ComboBox.h"
#include "platform/control/list/LabelRow.h"
#include "platform/control/pane/Accordion.h"
#include "platform/control/pane/DividedBox.h"
#include "platform/control/pane/TabBar.h"
#include "platform/control/window/ActionBar.h"
#include "platform/control/window/TitleWindow.h"
#include "platform/display/Separator.h"
#include "platform/display/Stage.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

Ref<Page> buttons()
{
    const Ref<Page> page = make<Page>();
    // Gives a maker for buttons of one style. The maker copies both arguments, as it is called for
    // each state after this call has returned. An empty icon name leaves the button without an
    // icon.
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
    // These lambdas return their own type of button, which is converted to a Ref<Component> on the
    // way into addStates().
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
        // The width comes from addStates(), so only the height is set here.
        input->setHeight(40 * densityScale());
        return input;
    });
    page->addStates(u"Text area", [](const Text& label) {
        const Ref<TextArea> area = make<TextArea>();
        area->setPrompt(u"A prompt");
        area->setText(label.isEmpty() ? label : label + u"\r\rSecond line\rThird line");
        area->setHeight(104 * densityScale());
        return area;
    });
    // Made by hand and not by addStates(), so this one gets both its width and its height here;
    // 128 matches the width of the samples in the other rows.
    const Ref<TextInput> masked = make<TextInput>();
    masked->setText(u"password");
    masked->field().setMasked(true);
    masked->setExplicitSize(128 * densityScale(), 40 * densityScale());
    page->addRow(u"Masked", {masked});

    // A bare text field without the frame of an input. The markup puts each kind of format into
    // one line, so that differences in weight, slant, colour and underlining stand side by side.
    const Ref<TextField> marked = make<TextField>();
    marked->setCentred(true);
    marked->setHeight(40 * densityScale());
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
        // The number follows from the length of the label: Focused has 7 letters and gives 7000.
        // An empty label gives kNaN, which stands for no number.
        stepper->setValue(label.isEmpty() ? kNaN : 1000.0 * double(label.length()));
        return stepper;
    });
    const auto combo = [](bool isEditable) {
        return [=](const Text& label) {
            const Ref<ComboBox> combo = make<ComboBox>();
            combo->setItems(listOf<Value>({label, u"North", u"South", u"West"}));
            combo->setEditable(isEditable);
            // The label is the first item, so selecting index 0 makes each box show the label of
            // its state, and the empty label shows a box with an empty choice.
            combo->setSelectedIndex(0);
            return combo;
        };
    };
    page->addStates(u"Combo box", combo(false));
    page->addStates(u"Editable", combo(true));

    const Ref<Component> open = combo(false)(u"East");
    // addRow() sets no width, unlike addStates(), so the box gets the usual 128 here.
    open->setWidth(128 * densityScale());
    open->listen(on::creationComplete, Handler(open.get(), u"open", [open = open.get()] {
                     // The box is held as a Component, so it has to be cast back before its list
                     // can be opened. The handler waits for creationComplete, because the list
                     // needs a box that stands on the stage.
                     dynamic_cast<ComboBox&>(*open).open();
                 }));
    // The list lies in front of what follows.
    page->addRow(u"Open", {open});
    page->addElement(make<Spacer>(1, 160 * densityScale()));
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
    // The values run from 0 to 1. The one of 0.02 shows a bar that has barely begun, and kNaN
    // shows one whose progress is not known.
    page->addRow(u"Progress", {bar(0), bar(0.02), bar(0.4), bar(1), bar(kNaN)});
    page->addRow(u"Busy", {make<BusySpinner>()});
    return page;
}

Ref<Page> dates()
{
    const Ref<Page> page = make<Page>();
    const Ref<DateWheels> date = make<DateWheels>(), time = make<DateWheels>();
    time->setDisplayMode(u"dateAndTime");
    page->addRow(u"Date wheels", {date, time});

    const Ref<Wheel> wheel = make<Wheel>();
    // An item may be a plain text or a record. The record for Weekly switches that item off, so
    // the wheel shows a disabled line beside the selected one, Monthly at index 2. A long and an
    // empty text are in the list as well.
    wheel->setItems(listOf<Value>({u"Daily", recordOf({{u"label", u"Weekly"}, {u"enabled", false}}),
                                   u"Monthly", u"On the last day of each quarter", u"", u"Never"}));
    wheel->setSelectedIndex(2);
    const Ref<WheelGroup> group = make<WheelGroup>();
    group->addElement(wheel);
    page->addRow(u"Wheel", {group});

    const Ref<MonthCalendar> empty = make<MonthCalendar>(), chosen = make<MonthCalendar>();
    // The days are counted from the month that the empty calendar shows, so both calendars stay in
    // the same month. Counted from the first, 14 days on is the 15th, and the range set below
    // starts 7 days earlier, on the 8th. Its end is left as a null date.
    const QDate middle = empty->month().addDays(14);
    chosen->setSelectedDate(middle);
    chosen->setRange(middle.addDays(-7), {});
    page->addRow(u"Month calendar", {empty, chosen});
    return page;
}

Ref<Container> filled(const Text& text)
{
    const Ref<Container> pane = make<Container>();
    const Ref<Label> label = make<Label>(text);
    // The label is placed by its distances from the left and top edges, as the pane is given no
    // layout that would arrange it.
    label->setConstraints({.left = 16 * densityScale(), .top = 12 * densityScale()});
    pane->addElement(label);
    return pane;
}

Ref<Page> lists()
{
    const Ref<Page> page = make<Page>();
    const auto list = [](bool isMultiple, const std::vector<int>& selected) {
        const Ref<ListBox> list = make<ListBox>();
        const Ref<ValueList> items = make<ValueList>();
        for (const char16_t* name :
             {u"January", u"February", u"March", u"April", u"A month with a very long name", u"", u"July"})
            items->add(Text(QStringView(name)));
        list->setRowFactory([] { return make<LabelRow>(); });
        list->setRowHeight(40 * densityScale());
        list->setItems(items);
        // Multiple choice is switched on before the indices are set, since the second list passes
        // three of them: 0, 2 and 3 are January, March and April.
        list->setMultiple(isMultiple);
        list->setSelectedIndices(selected);
        // Six rows are requested for seven items, so the last one, July, can be reached only by
        // scrolling.
        list->setRequestedRowCount(6);
        return list;
    };
    page->addRow(u"List", {list(false, {1}), list(true, {0, 2, 3})});
    return page;
}

Ref<Page> containers()
{
    const Ref<Page> page = make<Page>();
    const double scale = densityScale();

    const Ref<ActionBar> bar = make<ActionBar>();
    // The label may be left out, which gives a button with an icon alone, as for the two on the
    // right of the bar.
    const auto action = [](Name icon, const Text& label = {}) {
        const Ref<Button> button = make<Button>(label);
        button->setStyleName(u"plain");
        button->setStyle(u"icon", button->style(icon));
        return button;
    };
    bar->left().addElement(action(u"backIcon", u"Back"));
    bar->setTitle(u"Sales by region");
    bar->right().addElement(action(u"refreshIcon"));
    bar->right().addElement(action(u"moreIcon"));
    bar->setWidth(640 * scale);
    page->addRow(u"Action bar", {bar});

    const Ref<TabBar> tabs = make<TabBar>();
    tabs->setItems(listOf<Value>({u"Overview", u"Orders", u"Stock", u"Returns"}));
    page->addRow(u"Tab bar", {tabs});

    const auto accordion = make<Accordion>();
    accordion->addPage(filled(u"Sheets and data"), u"Assets");
    accordion->addPage(filled(u"Charts and tables"), u"Components");
    accordion->setExplicitSize(200 * scale, 240 * scale);
    const auto box = make<DividedBox>();
    for (const Text& name : {Text(u"Above"), Text(u"Below")}) {
        const Ref<Container> part = filled(name);
        // Each part asks for half of the height, so the divider starts in the middle of the box.
        part->setPercentHeight(50);
        box->addElement(part);
    }
    box->setExplicitSize(200 * scale, 240 * scale);
    const auto window = make<TitleWindow>();
    window->setTitle(u"Rename");
    const Ref<TextInput> input = make<TextInput>();
    input->setText(u"Store visits");
    input->setExplicitSize(240 * scale, 40 * scale);
    window->addElement(input);
    // The three containers share a row; the accordion and the box have the same size, while the
    // window takes its size from the input within it.
    page->addRow(u"Containers", {accordion, box, window});
    return page;
}

}  // namespace

// Returns the sheets in a fixed order, the platform's own first. The reference stays valid for the
// rest of the program.
const std::vector<Sheet>& sheets()
{
    // A static local is initialised once, at the first call. The vector is made with new and never
    // deleted, so it is still there while other static objects are destroyed at exit.
    static const auto& sheets = []() -> const std::vector<Sheet>& {
        auto& all = *new std::vector<Sheet>{
            {u"Buttons", buttons}, {u"Texts", texts}, {u"Fields", fields},        {u"Progress", progress},
            {u"Dates", dates},     {u"Lists", lists}, {u"Containers", containers}};
        // The order in this list is the order of the groups in the gallery. Each function is
        // called once and its sheets are copied to the end.
        for (const auto& more : {inputSheets(), windowSheets(), listSheets(), imageSheets(), touchSheets()})
            all.insert(all.end(), more.begin(), more.end());
        return all;
    }();
    return sheets;
}

}  // namespace gallery
