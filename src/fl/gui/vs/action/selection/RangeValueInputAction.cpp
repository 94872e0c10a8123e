/*
 * Lets the user type both ends of the range of a time slider, and selects the ticks that lie
 * between them. The action opens a `RangeWindow` and calls `edit`, which fills it from the present
 * run of the slider. OK leads to `accept`, which reads the two fields, collects the matching ticks
 * and sends them once the check of form data lets it. The window holds the slider weakly, so the
 * slider may vanish while the window is open.
 */
#include "fl/gui/vs/action/selection/RangeValueInputAction.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/data/vs/selection/TimeSliderVSAssemblyInfo.h"
#include "fl/gui/vs/action/ViewAction.h"
#include "fl/gui/vs/object/selection/SelectionStates.h"
#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/TitleWindow2.h"
#include "fl/widget/window/WinManager.h"
#include "platform/app/Locale.h"

namespace fl {

namespace {

// Stands in for a limit that was left empty, so that side of the range is open.
constexpr double kLargest = std::numeric_limits<double>::max();

// Takes a null slider too, so callers can pass what a weak pointer yields.
const SelectionValues& ticksOf(const VSTimeSliderObj* slider)
{
    const auto* info = slider ? slider->infoAs<TimeSliderVSAssemblyInfo>() : nullptr;
    return valuesOf(info ? info->getSelectionList() : Ref<SelectionList>());
}

class RangeWindow : public TitleWindow2
{
    CLASS_NAME(RangeWindow, TitleWindow2, "quorvane.fl.gui.vs.action.RangeWindow")

public:
    // Must be called once, after the window is made, as `accept` relies on the slider and the
    // fields that are set here.
    void edit(VSTimeSliderObj& slider)
    {
        slider_ = &slider;
        const SelectionValues& ticks = ticksOf(&slider);
        // An index past the end gives the last tick. With 10 ticks, a run at position 7 with
        // length 5 asks for index 12 and gets index 9.
        const auto valueAt = [&](int index) {
            return ticks.empty() ? Text(u"")
                                 : ticks[std::min(std::size_t(index), ticks.size() - 1)]->getValue();
        };
        setVerticalGap(10);
        from_ = addField(u"From", u"F", valueAt(slider.run().position));
        // The length counts steps rather than ticks: a run at position 2 with length 3 goes from
        // tick 2 to tick 5, both included.
        to_ = addField(u"To", u"T", valueAt(slider.run().position + slider.run().length));

        const Ref<HGroup2> buttons = make<HGroup2>();
        buttons->setPercentWidth(100);
        buttons->row().gap = 15;
        buttons->row().horizontalAlign = platform::Align::end;
        buttons->row().padding = {15, 0, 15, 10};
        addButton(*buttons, u"OK", u"O", Handler(this, &RangeWindow::accept));
        addButton(*buttons, u"Cancel", u"C",
                  Handler(this, u"cancel", [this] { WinManager::destroyWindow(this); }));
        addElement(buttons);
    }

private:
    Ref<TextInput2> addField(const Text& key, const Text& mnemonic, const Text& text)
    {
        const Ref<Label2> label = make<Label2>();
        label->setText(ContextManager::getString(key) + u":");
        label->setMnemonic(mnemonic);
        label->setStyle(u"textAlign", u"right");
        label->setWidth(70);
        const Ref<TextInput2> input = make<TextInput2>();
        input->setMnemonic(mnemonic);
        input->setPercentWidth(100);
        input->setText(text);

        const Ref<HGroup2> row = make<HGroup2>();
        row->setPercentWidth(100);
        // `from_` is still null while the first row is built, so only that row gets the extra 10
        // pixels.
        row->row().padding = {0, from_ ? 0.0 : 10.0, 15, 0};
        row->addElement(label);
        row->addElement(input);
        addElement(row);
        return input;
    }

    static void addButton(HGroup2& row, const Text& key, const Text& mnemonic, const Handler& handler)
    {
        const Ref<Button2> button = make<Button2>();
        button->setLabel(ContextManager::getString(key));
        button->setMnemonic(mnemonic);
        button->setMinWidth(80);
        button->listen(platform::on::click, handler);
        row.addElement(button);
    }

    // The number in a field, or `open` for an empty one. If the field holds no number, the user is told, and
    // the result is NaN. The text of a tick is that tick, though another language may read "1.375" otherwise.
    double boundIn(const TextInput2& input, double open, const Text& complaint) const
    {
        const Text text = input.text();
        const bool isTick = std::ranges::any_of(ticksOf(slider_.get()),
                                                [&](const auto& tick) { return tick->getValue() == text; });
        const double bound = text.isFilled()
                                 ? platform::readReal(isTick ? text : platform::Locale().soleNumberIn(text))
                                 : open;
        // The caller sees the failure as NaN, after the user has been told which text was wrong.
        if (std::isnan(bound))
            AlertManager::alert(ContextManager::getString(complaint) + u": " + text);
        return bound;
    }

    void accept()
    {
        const Ref<VSTimeSliderObj> slider = slider_.lock();
        // If the slider or its list has gone in the meantime, there is nothing to select from, and
        // the window just closes.
        if (!isLive(slider.get()) || !slider->infoAs<TimeSliderVSAssemblyInfo>()->getSelectionList())
            return WinManager::destroyWindow(this);
        const double least = boundIn(*from_, -kLargest, u"wrong from number");
        // A bad first field makes this NaN without reading the second, so the user gets one alert
        // and a single test covers both. The window stays open for another try.
        const double most = std::isnan(least) ? kNaN : boundIn(*to_, kLargest, u"wrong to number");
        if (std::isnan(most))
            return;

        const Ref<SelectionList> inside = make<SelectionList>();
        for (const Ref<SelectionValue>& tick : ticksOf(slider.get())) {
            const double number = platform::readReal(tick->getValue());
            // Both ends are included. With ticks 10, 20, 30 and 40, the limits 15 and 30 select 20
            // and 30. Limits in the wrong order, such as 30 and 10, match nothing and end in the
            // alert below.
            if (number >= least && number <= most)
                inside->addSelectionValue(tick);
        }
        const int count = inside->getSelectionValueCount();
        // Without any value, the server would clear the selection.
        if (count == 0)
            return AlertManager::alert(ContextManager::getString(u"Input data is not valid") + u": " +
                                       from_->text() + u".." + to_->text());
        WinManager::destroyWindow(this);
        // Captures the slider, the ticks and their count but nothing of the window, which is
        // already closed by now.
        const auto apply = [slider = slider.get(), inside, count] {
            // The ticks are marked only here, so they stay as they were if the check doesn't let
            // the change through.
            selectAll(valuesOf(inside), true);
            // The last argument is again a length in steps, so two selected ticks give 1.
            slider->getVSContext()->fireAssetEvent(
                make<ApplySelectionListEvent>(slider->getName(), Value(inside), count - 1));
        };
        VSUtil::checkFormDataFor(*slider, u"applySelection", {slider.get(), apply});
    }

    Weak<VSTimeSliderObj> slider_;
    Ref<TextInput2> from_;
    Ref<TextInput2> to_;
};

}  // namespace

RangeValueInputAction::RangeValueInputAction(VSTimeSliderObj* slider) : ActionOn(slider, u"Edit")
{
    setShowDialog(true);
}

void RangeValueInputAction::actionPerformed(Event*)
{
    if (!isLive(subject()))
        return;
    EVPane* pane = subject()->getVSContext();
    const Ref<TitleWindow2> window =
        WinManager::showWindow(pane, true, RangeWindow::kClass, ContextManager::getString(u"Edit"));
    window->setDowner(pane);
    // The cast holds because the window was made from `RangeWindow::kClass` just above.
    as<RangeWindow>(window)->edit(*subject());
}

}  // namespace fl
