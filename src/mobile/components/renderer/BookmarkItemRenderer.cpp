/*
 * Shows bookmarks as rows with a selection mark, a label and up to three icons, and decides what a
 * tap on them means. A tap on an enabled icon sends an event with the row's index on the list; a
 * tap elsewhere in a row sends OPEN. Both the selection and OPEN depend on selectsRow(), so they
 * can't disagree about what counts as an icon.
 */
#include "mobile/components/renderer/BookmarkItemRenderer.h"

#include "mobile/components/ImageButton.h"
#include "mobile/components/Selector.h"
#include "mobile/event/MobileEvent.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/display/Surface.h"

#include <algorithm>

namespace mobile {

BookmarkItemRenderer::BookmarkItemRenderer()
    : selector_(make<Selector>()),
      textDisplay_(make<platform::Label>()),
      deleteIcon_(makeIcon(MobileEvent::LIST_ITEM_DELETE)),
      editIcon_(makeIcon(MobileEvent::LIST_ITEM_EDIT)),
      setDefaultIcon_(makeIcon(MobileEvent::LIST_ITEM_SETDEFAULT))
{
    selector_->setTakesPointer(false);
    selector_->setChildrenTakePointer(false);
    textDisplay_->setStyleName(u"bookmarkItem");
    textDisplay_->setCentred(true);
    textDisplay_->setTakesPointer(false);
}

Ref<ImageButton> BookmarkItemRenderer::makeIcon(Name event)
{
    const auto button = make<ImageButton>();
    // The handler belongs to the button, so it captures a bare pointer: a Ref would make the
    // button hold itself. Whether the button is enabled is asked at the tap, as itemChanged() can
    // change it.
    button->listen(on::tap, Handler(this, u"tapped", [this, event, button = button.get()] {
                       if (button->isEnabled())
                           tellList(event);
                   }));
    return button;
}

void BookmarkItemRenderer::createChildren()
{
    deleteIcon_->setIcon(style(u"deleteIcon"));
    editIcon_->setIcon(style(u"editIcon"));
    setDefaultIcon_->setIcon(style(u"setDefaultIcon"));
    addChild(selector_);
    addChild(textDisplay_);
    for (const Ref<ImageButton>& icon : {deleteIcon_, editIcon_, setDefaultIcon_})
        addChild(icon);
}

void BookmarkItemRenderer::tellList(Name type)
{
    list()->send(make<MobileEvent>(type, recordOf({{u"index", index()}})));
}

void BookmarkItemRenderer::itemChanged()
{
    const Record& bookmark = *item().record();
    textDisplay_->setText(bookmark.get(u"label").text());
    textDisplay_->setStyle(u"fontStyle",
                           bookmark.get(u"isDefault").flag() ? Text(u"italic") : Text(u"normal"));
    // The home bookmark has neither of these icons, and another user's bookmark shows them
    // disabled. The icon for the default stays in both cases.
    for (const Ref<ImageButton>& icon : {deleteIcon_, editIcon_}) {
        icon->setVisible(!bookmark.get(u"isHome").flag());
        icon->setEnabled(!bookmark.get(u"isShowOwner").flag());
    }
    requestLayout();
}

void BookmarkItemRenderer::lookChanged()
{
    ListRow::lookChanged();
    selector_->setSelected(isSelected());
    textDisplay_->setStyle(u"color", isSelected() ? style(u"selectedTextColor") : Value());
}

void BookmarkItemRenderer::updateDisplayList(double width, double height)
{
    ListRow::updateDisplayList(width, height);
    const double mark = styleNumber(u"markWidth");
    const double slot = styleNumber(u"slotWidth");
    // Fills slots from the right edge, and a hidden icon takes none. With a width of 400, slots of
    // 50 and a mark of 10, the icons go to 350, 300 and 250, and the label gets 240. For the home
    // bookmark only the first slot is used, and the label gets 340.
    double right = width;
    for (const Ref<ImageButton>& icon : {setDefaultIcon_, editIcon_, deleteIcon_}) {
        if (!icon->isVisible())
            continue;
        right -= slot;
        icon->setActualSize(slot, height);
        icon->move(right, 0);
    }
    selector_->setActualSize(mark, height);
    textDisplay_->setActualSize(std::max(0.0, right - mark), height);
    textDisplay_->move(mark, 0);

    surface().fill(platform::rgb24(styleNumber(u"lineColor")));
    surface().rect(mark, 0, width - mark, platform::lineWidth(*this));
    surface().endFill();
}

BookmarkList::BookmarkList()
{
    setRowFactory([] { return make<BookmarkItemRenderer>(); });
    listen(on::tap, Handler(this, &BookmarkList::tapped));
}

bool BookmarkList::selectsRow(const platform::PointerEvent& event) const
{
    // Decides by the place of the tap, since a disabled icon is never the target.
    const platform::ListRow* row = rowOf(event.target);
    // The tap is converted to the row's coordinates, in which the bounds of its children are
    // given. Hidden icons have to be skipped, because the layout leaves them at their former
    // place. A tap outside the rows selects nothing.
    return row && std::ranges::none_of(row->children(), [at = row->stageToLocal(event.stage)](
                                                            const Ref<platform::DisplayObject>& part) {
               return as<ImageButton>(part) && part->isVisible() && part->bounds().contains(at);
           });
}

void BookmarkList::tapped(platform::PointerEvent& event)
{
    // A tap on the row that is already selected sends OPEN as well.
    if (selectsRow(event))
        send(OPEN);
}

}  // namespace mobile
