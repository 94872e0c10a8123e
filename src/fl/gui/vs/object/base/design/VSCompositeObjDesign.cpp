// Selecting, formatting and renaming the title.
#include "fl/ContextManager.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSCompositeObj.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"

namespace fl {

std::vector<platform::Component*> VSCompositeObj::getMoveObject()
{
    return {titleCell_.get()};
}

void VSCompositeObj::serveTitleDesign()
{
    if (isTitleSelected() && !isPaintFormat())
        addTitleFormatProvider();

    const Handler pressed(this, &VSCompositeObj::titlePressed);
    // This can run again for the same title, so the old listener goes first. It then isn't added
    // twice, and it doesn't remain when the title no longer qualifies.
    titleCell_->unlisten(platform::on::press, pressed);
    // Titles in embedded viewsheets and in popup filters get neither the press handler nor an
    // editor.
    const auto* filter = as<AdhocFilter>(this);
    if (isEmbedded() || (filter && filter->isPopup()))
        return titleCell_->removeEditListener();
    // In a current-selection container, a press on the title of a list begins to drag the list.
    if (!(as<VSSelectionList>(this) && isInCurrentSelection()))
        titleCell_->listen(platform::on::press, pressed);
    titleCell_->setEditListener({.valueChanged = {this, [this](const Text& title) { titleEdited(title); }},
                                 .getText = [this] { return getTitleText(false); }});
}

void VSCompositeObj::titlePressed(platform::PointerEvent& event)
{
    EVPane* pane = getVSContext();
    if (!pane)
        return;
    // Read once, so that the later test still sees the mode in which the press began, even if
    // painting changes it.
    const bool paints = isPaintFormat();
    if (paints) {
        paintFormat(getTitleFormat(), titlePath());
    } else if (!event.ctrl && !event.shift) {
        clearSelectedCells();
        pane->clearFormatProviders();
    }
    if (event.ctrl) {
        setSelected(!isSelected(), true);
        event.stop();
    }
    // With Ctrl the press has just toggled the object, and the title follows its new state.
    // Without Ctrl the title is selected in any case.
    titleCell_->setSelected(!event.ctrl || isSelected());
    if (paints)
        return;
    // The provider is added and removed under the same key, "title_" and the name, so both places
    // must build it alike.
    if (isTitleSelected())
        addTitleFormatProvider();
    else
        pane->formats().remove(u"title_" + getName());
}

void VSCompositeObj::addTitleFormatProvider()
{
    // A member of a group offers its title format only while the group is selected.
    if (isInGroupContainer() && !getContainer()->isSelected())
        return;
    getVSContext()->formats().add(makeFormatProvider(u"title_" + getName(), getTitleFormat(), titlePath(),
                                                     ContextManager::getString(u"Title")));
}

void VSCompositeObj::titleEdited(const Text& title)
{
    auto* info = infoAs<TitleHolder>();
    if (!info || !getVSContext())
        return;
    // The event is made from the info, so the new title has to be in there first.
    info->setTitleValue(title);
    getVSContext()->fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo()));
}

}  // namespace fl
