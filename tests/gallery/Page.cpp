/*
 * Lays out a gallery page as a column of rows, each with a name on the left and samples beside it.
 * addRow() takes finished samples, while addStates() calls a maker for a fixed set of labels and
 * poses. Selection and disabling are applied before a sample joins its row; the other poses wait
 * for creationComplete, when strike() sets the focus or the state of the skin.
 */
#include "platform/control/Label.h"
#include "platform/control/button/ToggleButton.h"
#include "platform/display/Frames.h"
#include "platform/display/Skin.h"
#include "platform/display/Stage.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

constexpr double kNameWidth = 112;
constexpr double kSampleWidth = 128;

// Selected and disabled are handled by addStates(), so strike() does nothing for them.
enum class Pose { normal, over, pressed, focused, selected, disabled };

// Puts a control into a state that a finger or a key would bring about.
void strike(Component& control, Pose pose)
{
    // Only one field can have the caret.
    if (pose == Pose::focused && control.focusPart() != &control) {
        control.setFocus();
    } else if (pose == Pose::focused) {
        // A control that is its own focus part gets just the event and not the focus itself, so
        // several on one page can look focused at the same time.
        const Ref<FocusEvent> event = make<FocusEvent>(on::focusIn);
        event->byKey = true;
        control.send(event);
    }
    auto* skinned = dynamic_cast<SkinnedComponent*>(&control);
    if (skinned && (pose == Pose::over || pose == Pose::pressed))
        skinned->skin()->setState(pose == Pose::over ? look::over : look::down);
}

}  // namespace

// The density enters once, either through the scale of the page or through unit_. At a density of
// 2 a padding of 24 is scaled by 2, or is set to 48 with a scale of 1; both come out at 48.
Page::Page(Zoom zoom) : unit_(zoom == Zoom::byPage ? 1 : densityScale())
{
    const Ref<LinearLayout> column = make<LinearLayout>(LinearLayout::Direction::vertical);
    column->gap = 16 * unit_;
    column->padding = {24 * unit_, 24 * unit_, 24 * unit_, 24 * unit_};
    setLayout(column);
    setScale(densityScale() / unit_);
}

Ref<Container> Page::newRow(const Text& name)
{
    const Ref<Container> row = make<Container>();
    const Ref<LinearLayout> layout = make<LinearLayout>();
    layout->gap = 16 * unit_;
    row->setLayout(layout);
    const Ref<Label> label = make<Label>(name);
    label->setStyleName(u"styleLabelMessage");
    label->setStyle(u"fontSize", 12 * unit_);
    label->setCentred(true);
    // The fixed width makes the samples of all rows start at the same place.
    label->setExplicitSize(kNameWidth * unit_, 40 * unit_);
    row->addElement(label);
    addElement(row);
    return row;
}

void Page::addRow(const Text& name, const std::vector<Ref<Component>>& samples)
{
    const Ref<Container> row = newRow(name);
    for (const Ref<Component>& sample : samples)
        row->addElement(sample);
}

void Page::addStates(const Text& name, const std::function<Ref<Component>(const Text& label)>& make)
{
    const std::pair<Text, Pose> states[] = {
        {u"Normal", Pose::normal},
        {u"Under mouse", Pose::over},
        {u"Pressed", Pose::pressed},
        {u"Focused", Pose::focused},
        {u"Selected", Pose::selected},
        {u"Disabled", Pose::disabled},
        {u"A long label that needs more room", Pose::normal},
        {u"", Pose::normal},
    };
    const Ref<Container> row = newRow(name);
    for (const auto& [label, pose] : states) {
        const Ref<Component> sample = make(label);
        sample->setWidth(kSampleWidth * unit_);
        sample->setEnabled(pose != Pose::disabled);
        auto* toggle = dynamic_cast<ToggleButton*>(sample.get());
        const bool isPressing = pose == Pose::over || pose == Pose::pressed;
        // Selected needs a ToggleButton, and the mouse poses need a Button. A sample that is
        // neither is shown in five of the eight states.
        if ((pose == Pose::selected && !toggle) || (isPressing && !dynamic_cast<Button*>(sample.get())))
            continue;
        if (toggle)
            toggle->setSelected(pose == Pose::selected);
        row->addElement(sample);
        sample->listen(
            on::creationComplete,
            Handler(sample.get(), u"pose", [sample = sample.get(), pose = pose] { strike(*sample, pose); }));
    }
}

}  // namespace gallery
