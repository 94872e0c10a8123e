/*
 * Edits a working copy of a bookmark and sends it to the server, with a second screen for the kind
 * of sharing. BookmarkView collects the name and access in info_, and passes the type and the
 * read-only flag to BookmarkShareTypeView, whose result it merges when it is built again. Applying
 * submits an event, and the screen stays open until notify hears that the server accepted it.
 * Until then the original bookmark is left untouched.
 */
#include "mobile/views/sharing/BookmarkView.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "fl/util/Texts.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/util/RecentFiles.h"
#include "platform/control/Look.h"

namespace mobile {

using fl::VSBookmarkInfo;
using fl::ZandleConstants;

List<Text> BookmarkView::getIDs() const
{
    const List<Text> keys = FormView::getIDs();
    for (const Text& key : *fl::AlertManager::ids())
        keys->add(key);
    return keys;
}

// Null for a new bookmark. The other methods use this to tell adding from editing.
Ref<VSBookmarkInfo> BookmarkView::original() const
{
    return data()->get(u"bookmark").object<VSBookmarkInfo>();
}

void BookmarkView::build()
{
    // An edit saved while another screen covered this one comes first, then a copy of the
    // original. Failing both, a new bookmark starts private and read-only, owned by the current
    // user.
    info_ = data()->get(u"edited").object<VSBookmarkInfo>();
    if (const Ref<VSBookmarkInfo> old = original(); !info_ && old)
        info_ = make<VSBookmarkInfo>(old->name, old->type, old->readOnly, old->owner);
    else if (!info_)
        info_ = make<VSBookmarkInfo>(fl::VSUtil::getCurrentData(), VSBookmarkInfo::PRIVATE, true,
                                     MobileTool::getPricipal());
    // The sharing screen's choice overrides what was saved before it opened. This has to come
    // after info_ is set, and before localize shows the type.
    if (const Value type = chosen(u"sharedType")) {
        info_->type = type.number();
        info_->readOnly = chosen(u"readOnly").flag();
    }

    nameInput_ = inputRow(u"Name", info_->name);
    addSection({}, std::vector{nameInput_});

    privateItem_ = choiceRow(u"Private", [this] { setType(VSBookmarkInfo::PRIVATE); });
    sharedItem_ = choiceRow(u"Shared", [this] { share(); });
    sharedItem_->setDecorator(true);
    const Ref<platform::Container> access =
        addSection(u"Access Control", std::vector{privateItem_, sharedItem_});
    // Nobody else can open a user's own sheet, so there is nobody to share with.
    const Ref<fl::AssetEntry> entry = pane()->getEntry();
    platform::showPart(access.get(), !entry || entry->getScope() != fl::AssetEntry::USER_SCOPE);
}

void BookmarkView::localize()
{
    FormView::localize();
    setType(info_->type);
}

// Keeps info_ and both rows in step. The shared row names a kind of sharing even for a private
// bookmark: "All Users", which is also what share would then pick.
void BookmarkView::setType(double type)
{
    info_->type = type;
    privateItem_->setSelected(type == VSBookmarkInfo::PRIVATE);
    sharedItem_->setSelected(type != VSBookmarkInfo::PRIVATE);
    sharedItem_->setValue(fl::ContextManager::getString(
        type == VSBookmarkInfo::GROUPSHARE ? Text(u"Same Groups") : Text(u"All Users")));
}

void BookmarkView::share()
{
    // The next screen offers only the two shared types, so a private bookmark becomes shared with
    // all first. One shared with groups keeps its type.
    if (info_->type == VSBookmarkInfo::PRIVATE)
        setType(VSBookmarkInfo::ALLSHARE);
    choose(BookmarkShareTypeView::kClass,
           recordOf({{u"sharedType", info_->type}, {u"readOnly", info_->readOnly}}));
}

void BookmarkView::saveEdit()
{
    // The name is kept as typed here; only applyHandler trims it.
    info_->name = nameInput_->text();
    data()->put(u"edited", info_);
}

void BookmarkView::applyHandler(platform::PointerEvent&)
{
    const Ref<VSBookmarkInfo> old = original();
    info_->name = fl::Tool::trimString(nameInput_->text());
    // Nothing has changed, so the server isn't asked. This also skips the name check, which
    // matters only for a name that is to be sent.
    if (old && old->name == info_->name && old->type == info_->type && old->readOnly == info_->readOnly)
        return close();
    if (!fl::VSUtil::isValidBookmarkName(info_->name, *pane()))
        return;

    // A new bookmark becomes the current one. A renamed one stays current if it was.
    const Ref<VSBookmarkInfo>& current = pane()->currentBookmark().get();
    // Name and owner together identify a bookmark, as two users may each have a "Q1". Renaming
    // Anna's "Q1" while "Q2" is current gives false, and the pane's current bookmark isn't
    // touched.
    const bool becomesCurrent =
        !old || (current && current->name == old->name && current->owner == old->owner);
    // An edit sends the old name along so that the server can find the bookmark; an addition sends
    // an empty one.
    submit(
        make<fl::EditBookmarkEvent>(old ? Text(u"edit") : Text(u"add"), info_->name, old ? old->name : Text(),
                                    nullptr, info_->owner, info_->type, info_->readOnly),
        becomesCurrent ? pane()->currentBookmark().beginChange(info_, this) : fl::Observer(this));
}

void BookmarkView::notify(const Text& name, const Value& body)
{
    if (name != ZandleConstants::LEVEL_MESSAGE)
        return;
    // The name may be taken. What is saved next would land in the bookmark that has it.
    if (body == ZandleConstants::WARNING)
        pane()->currentBookmark().refuse(info_);
    // After a warning or any other level the screen stays open with what the user typed, ready for
    // another try.
    if (body != ZandleConstants::OK && body != ZandleConstants::INFO)
        return;
    if (!original())
        pane()->setAnnotationChanged(false);
    finish();
}

void BookmarkShareTypeView::build()
{
    leadBack(u"Bookmark");
    allUserType_ = choiceRow(u"All Users", [this] { mark(VSBookmarkInfo::ALLSHARE); });
    sameGroupType_ = choiceRow(u"Same Groups", [this] { mark(VSBookmarkInfo::GROUPSHARE); });
    addSection(u"Shared Type", std::vector{allUserType_, sameGroupType_});
    // Any type other than ALLSHARE is shown as GROUPSHARE, so one of the two rows is always
    // marked.
    mark(data()->get(u"sharedType") == VSBookmarkInfo::ALLSHARE ? VSBookmarkInfo::ALLSHARE
                                                                : VSBookmarkInfo::GROUPSHARE);

    readOnlySwitch_ = switchRow(u"Read Only", data()->get(u"readOnly").flag());
    addSection({}, std::vector{readOnlySwitch_});
}

// Writes the type to the data at once, which is where result reads it. The read-only flag stays in
// its switch until saveEdit or result asks for it.
void BookmarkShareTypeView::mark(int type)
{
    data()->put(u"sharedType", type);
    allUserType_->setSelected(type == VSBookmarkInfo::ALLSHARE);
    sameGroupType_->setSelected(type == VSBookmarkInfo::GROUPSHARE);
}

void BookmarkShareTypeView::saveEdit()
{
    data()->put(u"readOnly", readOnlySwitch_->isSelected());
}

Value BookmarkShareTypeView::result() const
{
    return recordOf(
        {{u"sharedType", data()->get(u"sharedType")}, {u"readOnly", readOnlySwitch_->isSelected()}});
}

}  // namespace mobile
