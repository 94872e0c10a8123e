#pragma once

#include "mobile/Platform.h"
#include "platform/control/list/ListBox.h"

namespace platform {
class Label;
class PointerEvent;
}  // namespace platform

namespace mobile {

class ImageButton;
class Selector;

// The row of a bookmark. Its item is a record of the `label` and the flags `isHome`, `isDefault` and
// `isShowOwner`, which marks another user's bookmark. Its icons send `LIST_ITEM_DELETE`, `LIST_ITEM_EDIT` and
// `LIST_ITEM_SETDEFAULT` on the list.
class BookmarkItemRenderer : public platform::ListRow
{
    CLASS_NAME(BookmarkItemRenderer, platform::ListRow,
               "quorvane.mobile.components.renderer.BookmarkItemRenderer")
public:
    BookmarkItemRenderer();

protected:
    void createChildren() override;
    void itemChanged() override;
    void lookChanged() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<ImageButton> makeIcon(Name event);
    void tellList(Name type);

    const Ref<Selector> selector_;
    const Ref<platform::Label> textDisplay_;
    const Ref<ImageButton> deleteIcon_;
    const Ref<ImageButton> editIcon_;
    const Ref<ImageButton> setDefaultIcon_;
};

// The list of such rows. A tap on an icon selects no row.
class BookmarkList : public platform::ListBox
{
    CLASS_NAME(BookmarkList, platform::ListBox, "quorvane.mobile.components.renderer.BookmarkList")
public:
    // Asks to open the selected bookmark, because its row was tapped or a new default was just set.
    inline static const Name OPEN = u"openListItem";

    BookmarkList();

protected:
    bool selectsRow(const platform::PointerEvent& event) const override;

private:
    void tapped(platform::PointerEvent& event);
};

}  // namespace mobile
