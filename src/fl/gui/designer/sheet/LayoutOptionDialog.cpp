/*
 * Asks through a group of radio buttons what is to happen when something lands on another object,
 * and reports the answer as a text. `createDialog` opens the window and stores what the two
 * objects allow; `offerChoices` turns these flags into the radios that can be picked and the one
 * proposed. The buttons and the key handlers meet in `leave`, which sends an event and then
 * destroys the window. A callback given to `whenLeft` hears that event and gets the option or
 * none. After `install`, `LayoutOptions` opens the same dialog.
 */
#include "fl/gui/designer/sheet/LayoutOptionDialog.h"

#include "fl/ContextManager.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/object/base/design/ObjectMover.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/XSchema.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/button/RadioButton2.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/window/WinManager.h"
#include "platform/display/Separator.h"

namespace fl {

namespace {

constexpr char16_t kHeading[] = u"viewer.viewsheet.selectLayoutOption";

// In the order of `Choice`.
const struct
{
    // What `getOption` returns. A radio is tied to its row by position alone.
    Text option;
    Text label;
} kChoices[] = {{LayoutOptionDialog::RIGHT, u"viewer.viewsheet.moveRight"},
                {LayoutOptionDialog::DOWN, u"viewer.viewsheet.moveDown"},
                {LayoutOptionDialog::MOVE, u"viewer.viewsheet.move"},
                {LayoutOptionDialog::GROUP, u"viewer.viewsheet.group"},
                {LayoutOptionDialog::COLOCATE, u"viewer.viewsheet.overlap"}};

// Whether the entry will become an object that can be placed at any pixel.
bool willFloat(const AssetEntry& entry)
{
    using C = ViewsheetConstants;
    // A column is judged by its `dtype` alone: a date or a number passes, while a string column
    // gives false and is then offered Move only if the target floats.
    if (entry.isColumn()) {
        const Text type = entry.getObjProperty(u"dtype");
        return XSchema::isDateType(type) || XSchema::isNumericType(type);
    }
    if (entry.getType() != AssetEntry::COMPONENT)
        return false;
    // The kind is recognized by comparing the entry's name with the text of each kind. A child of
    // `output` passes whatever its own name is.
    const auto isNamed = [&](int kind) { return entry.getName() == textOf(kind); };
    return (entry.getParent() && entry.getParent()->getName() == u"output") ||
           std::ranges::any_of(
               std::array{C::CHART_ASSET, C::TIME_SLIDER_ASSET, C::CALENDAR_ASSET, C::TEXTINPUT_ASSET,
                          C::SUBMIT_ASSET, C::SLIDER_ASSET, C::SPINNER_ASSET},
               isNamed);
}

struct AskByDialog final : LayoutOptions
{
    // The answer comes later through `answered`, so true means no more than that the question is
    // being asked.
    bool ask(EVPane& pane, VSObject& moved, VSObject& target, bool tabSupported,
             const Callback<Text>& answered) override
    {
        LayoutOptionDialog::createDialog(pane, moved, target, tabSupported)->whenLeft(answered);
        return true;
    }
};

}  // namespace

LayoutOptionDialog::LayoutOptionDialog()
    : titleLB_(make<Label2>()), okBtn_(make<Button2>()), cancelBtn_(make<Button2>())
{
    // The shared group makes the radios exclude each other, so a proposal selected in
    // `offerChoices` replaces the one before.
    const auto radios = make<platform::RadioGroup>();
    for (Ref<RadioButton2>& choice : choices_) {
        choice = make<RadioButton2>();
        choice->setGroup(radios);
    }
    okBtn_->listen(on::tap, Handler(this, u"ok", [this] { leave(LayoutOptionEvent::OK); }));
    cancelBtn_->listen(on::tap, Handler(this, u"cancel", [this] { leave(LayoutOptionEvent::CANCEL); }));
}

void LayoutOptionDialog::install()
{
    // Static, because `LayoutOptions` gets a bare pointer that has to outlive this call. A
    // repeated call hands over the same object.
    static AskByDialog asker;
    LayoutOptions::install(&asker);
}

Ref<LayoutOptionDialog> LayoutOptionDialog::createDialog(EVPane& pane, const Object& moved,
                                                         const VSObject& target, bool tabSupported,
                                                         const Text& title, platform::DisplayObject* parent)
{
    const Ref<LayoutOptionDialog> dialog = as<LayoutOptionDialog>(
        WinManager::showWindow(parent ? parent : pane.getRoot().get(), true, kClass,
                               title.orElse(ContextManager::getString(u"Layout Option"))));
    dialog->setContext(&pane);
    // Has to come before `setLayoutObjects`, which runs `offerChoices` and so reads this flag;
    // `setTabSupported` refreshes nothing by itself.
    dialog->setTabSupported(tabSupported);
    dialog->setLayoutObjects(moved, target);
    return dialog;
}

EVPane* LayoutOptionDialog::getContext() const
{
    return context_.get();
}

void LayoutOptionDialog::setContext(EVPane* pane)
{
    context_ = pane;
}

void LayoutOptionDialog::createChildren()
{
    TitleWindow2::createChildren();
    const auto column = make<VGroup2>();
    column->row().gap = 6;
    column->setPercentWidth(100);
    column->setMinWidth(280);
    column->addElement(titleLB_);
    const auto line = make<platform::Separator>();
    line->setPercentWidth(100);
    column->addElement(line);
    for (const Ref<RadioButton2>& choice : choices_)
        column->addElement(choice);

    const auto ctlbar = make<HGroup2>();
    ctlbar->row().horizontalAlign = platform::Align::end;
    ctlbar->row().gap = 8;
    ctlbar->row().padding.top = 8;
    ctlbar->setPercentWidth(100);
    for (const Ref<Button2>& button : {okBtn_, cancelBtn_}) {
        button->setMinWidth(80);
        ctlbar->addElement(button);
    }
    column->addElement(ctlbar);
    addElement(column);
    // Gives the radios a state from the flags as they stand. With the defaults, Move is the one
    // choice enabled, and it is selected.
    offerChoices();
}

// ---- What is offered.

bool LayoutOptionDialog::supportGroup(const Object& moved, const VSObject& target)
{
    // A tree entry is no `VSObject` and gets false here, as does a view in a tab that is itself
    // selected.
    const auto* view = as<const VSObject>(&moved);
    const VSObject* holder = view ? view->getContainer() : nullptr;
    if (!view || (as<const VSTab>(holder) && holder->isSelected()))
        return false;
    // A tab as the target stands for the object it currently shows, so a tab whose selected page
    // is a selection container counts as that container. The moved view may be such a container
    // itself or one of its components, except a selection tree.
    const VSObject* shown = &target;
    if (const auto* tab = as<const VSTab>(&target); tab && target.getVSContext())
        shown = target.getVSContext()->getObject(tab->getSelected()).get();
    return as<const VSCurrentSelection>(shown) &&
           (as<const VSCurrentSelection>(view) ||
            (as<const CurrentSelectionComponent>(view) && !as<const VSSelectionTree>(view)));
}

void LayoutOptionDialog::setLayoutObjects(const Object& moved, const VSObject& target)
{
    const auto* entry = as<const AssetEntry>(&moved);
    const bool targetFloats = as<const VSFloatable>(&target);
    groupSupported_ = supportGroup(moved, target);
    // An entry never sets `floatable_`, so it keeps Right and Down, and Move is added by
    // `supportMoveHere_`. On a target that does not float, a numeric column is offered Right, Down
    // and Move, but a floating view only Move of these three.
    floatable_ = !entry && (targetFloats || as<const VSFloatable>(&moved));
    supportMoveHere_ = entry && (targetFloats || willFloat(*entry));
    offerChoices();
}

void LayoutOptionDialog::offerChoices()
{
    const auto offer = [this](Choice choice, bool isOffered) {
        choices_[choice]->setEnabled(isOffered);
        choices_[choice]->setVisible(isOffered);
        choices_[choice]->setTakesRoom(isOffered);
    };
    offer(right, !floatable_);
    offer(down, !floatable_);
    offer(move, floatable_ || supportMoveHere_);
    offer(group, groupSupported_);
    // Colocate is merely disabled and stays in sight, while the others also give up their room
    // when they are not offered.
    choices_[colocate]->setEnabled(supported_);
    // The first enabled choice in this order becomes the proposal, so a view that can be grouped
    // and moved starts on Group. One is always found: Move is enabled with `floatable_`, Right
    // without it.
    for (const Choice proposal : {group, move, colocate, right}) {
        if (choices_[proposal]->isEnabled())
            return choices_[proposal]->setSelected(true);
    }
}

// ---- The answer.

LayoutOptionDialog::Choice LayoutOptionDialog::chosen() const
{
    // A selected radio counts only while it is enabled, since `offerChoices` may have disabled it
    // after it was selected. Colocate is what remains when none of these four qualifies.
    for (const Choice choice : {right, down, move, group}) {
        if (choices_[choice]->isEnabled() && choices_[choice]->isSelected())
            return choice;
    }
    return colocate;
}

Text LayoutOptionDialog::getOption() const
{
    return kChoices[chosen()].option;
}

void LayoutOptionDialog::whenLeft(const Callback<Text>& answered)
{
    const Handler left(this, u"left", [this, answered](Event& event) {
        // The option is read when the event arrives, not when the callback is registered, so it is
        // the last one picked.
        answered(event.type == LayoutOptionEvent::OK ? getOption() : Text());
    });
    for (const Name how : {LayoutOptionEvent::OK, LayoutOptionEvent::CANCEL, on::close})
        listen(how, left);
}

void LayoutOptionDialog::leave(Name how)
{
    // Sent before the window is destroyed, so that listeners can still read the choice from it.
    send(make<LayoutOptionEvent>(how));
    WinManager::destroyWindow(this);
}

// ---- Texts and focus.

List<Text> LayoutOptionDialog::getIDs() const
{
    return listOf<Text>({kHeading, kChoices[right].label, kChoices[down].label, kChoices[colocate].label,
                         kChoices[group].label, kChoices[move].label, u"OK", u"Cancel"});
}

void LayoutOptionDialog::localize()
{
    titleLB_->setText(ContextManager::getString(kHeading));
    for (std::size_t i = 0; i < choices_.size(); ++i)
        choices_[i]->setLabel(ContextManager::getString(kChoices[i].label));
    okBtn_->setLabel(ContextManager::getString(u"OK"));
    cancelBtn_->setLabel(ContextManager::getString(u"Cancel"));
}

void LayoutOptionDialog::initFocus()
{
    // Until the user picks another, this is the proposal of `offerChoices`, which Enter can
    // confirm at once.
    choices_[chosen()]->setFocus();
}

void LayoutOptionDialog::setFocusIndex(double index)
{
    TitleWindow2::setFocusIndex(index);
    // The numbers run on without gaps: from index 10, the radios get 10 to 14, OK 15 and Cancel
    // 16.
    int next = platform::toInt32(index);
    for (const Ref<RadioButton2>& choice : choices_)
        choice->setTabIndex(next++);
    okBtn_->setTabIndex(next++);
    cancelBtn_->setTabIndex(next);
}

}  // namespace fl
