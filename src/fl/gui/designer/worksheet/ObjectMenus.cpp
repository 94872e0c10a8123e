/*
 * Runs the drop-down buttons of the composer's toolbar and the mode in which an embedded table is
 * drawn. A menu action keeps a weak link to the analyzer context and looks up the current
 * worksheet at each question, so its enabled state follows the pane in front. The entry for
 * embedded tables points back to the menu that lists it and passes its on or off state to the
 * button there.
 */
#include "fl/gui/designer/worksheet/ObjectMenus.h"

#include "fl/gui/designer/worksheet/CompositionUtil.h"
#include "fl/gui/designer/worksheet/JoinActions.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/widget/button/TitleButton.h"
#include "platform/display/Stage.h"

namespace fl {

NewEmbeddedTableAction::NewEmbeddedTableAction(AnalyzerContext* context, ButtonMenuAction* owner)
    : ComposerAction(context, u"Embedded Table", {}, u"fl.action.newEmbeddedTableDes", true), owner_(owner)
{}

void NewEmbeddedTableAction::setSelected(bool selected)
{
    // The flag is set first, since isSelected and createTitleButton read it, and a button made
    // later must show the same state as the owner's.
    isOn_ = selected;
    setSelected0(selected);
    // One handler serves both branches, so what is taken off the stage names the same object and
    // method as what was put on it. Both ask for the capture phase.
    const Handler keys(this, &NewEmbeddedTableAction::keyHeard);
    if (platform::Stage* stage = platform::Stage::current(); stage && selected)
        stage->listen(platform::on::keyDown, keys, {.capture = true});
    else if (stage)
        stage->unlisten(platform::on::keyDown, keys, true);
    // The owner is held weakly, because it holds this entry in its list; a strong link back would
    // keep both alive for good. Without an owner the mode still changes, only no button shows it.
    if (!owner_)
        return;
    owner_->menu().setButtonSelected(selected);
    owner_->menu().setIcon(getStyle(selected ? Text(u"icon") : Text(u"objectIcon")));
    if (auto* button = as<TitleButton>(owner_->getComponent()))
        button->setSelected(selected);
}

void NewEmbeddedTableAction::keyHeard(platform::KeyEvent& event)
{
    // Escape does not touch the flag here but asks the context to clear its transaction. Other
    // keys pass without effect.
    if (event.code == platform::key::escape && subject())
        subject()->clearTransaction(true);
}

// When the list of buttons is created anew, this one has to show the present mode.
Ref<TitleButton> NewEmbeddedTableAction::createTitleButton()
{
    const Ref<TitleButton> button = ComposerAction::createTitleButton();
    button->setSelected(isOn_);
    return button;
}

void NewEmbeddedTableAction::actionPerformed(Event*)
{
    // A click toggles: off and enabled gives on, on gives off. A disabled action ends up off
    // whatever it was before.
    setSelected(isEnabled() && !isOn_);
}

WorksheetMenuAction::WorksheetMenuAction(AnalyzerContext* context, const Text& label, const Text& description,
                                         const Text& iconStyle)
    : ButtonMenuAction(label, description, iconStyle), context_(context)
{
    setHelp(HELP_DESC);
}

WSPane* WorksheetMenuAction::worksheet() const
{
    // Asked afresh on each call and never stored, so callers have to test for null each time.
    return context_ ? WSPane::current(*context_.get()) : nullptr;
}

NewObjectAction::NewObjectAction(AnalyzerContext* context)
    : WorksheetMenuAction(context, u"New Object", u"fl.action.newObjectDes", u"ObjectIcon")
{}

void NewObjectAction::constructed()
{
    WorksheetMenuAction::constructed();
    embedded_ = make<NewEmbeddedTableAction>(context(), this);
    entries_ = {embedded_, make<NewSQLQueryAction>(context()), make<NewVariableAction>(context()),
                make<NewGroupAction>(context())};
    menu().setActions(entries_);
}

bool NewObjectAction::isEnabled() const
{
    return worksheet() && !worksheet()->isPreviewPane();
}

void NewObjectAction::setPermission(const Text& permission)
{
    // Filters a copy, so that a later permission without the mark brings the query entry back.
    // With PhysicalTable; in the text three of the four entries remain; without the semicolon
    // after the word all four do.
    Actions offered = entries_;
    if (permission.view().contains(u"PhysicalTable;"))
        std::erase_if(offered, [](const Ref<AnalyzerAction>& entry) { return as<NewSQLQueryAction>(entry); });
    menu().setActions(offered);
}

ConcatenateAction::ConcatenateAction(AnalyzerContext* context)
    : WorksheetMenuAction(context, u"Concatenate Table", u"fl.action.concatenateTableDes", u"ConcatenateIcon")
{
    menu().setActions(
        {make<IntersectAction>(context), make<UnionAction>(context), make<MinusAction>(context)});
}

bool ConcatenateAction::isEnabled() const
{
    return worksheet() && !CompositionUtil::getConcatenateTables(*worksheet(), true).empty();
}

JoinAction::JoinAction(AnalyzerContext* context)
    : WorksheetMenuAction(context, u"Join Table", u"fl.action.joinTableDes", u"JoinIcon")
{
    menu().setActions(
        {make<MergeJoinAction>(context), make<CrossJoinAction>(context), make<InnerJoinAction>(context)});
}

bool JoinAction::isEnabled() const
{
    return worksheet() && !CompositionUtil::getJoinTables(*worksheet(), true).empty();
}

}  // namespace fl
