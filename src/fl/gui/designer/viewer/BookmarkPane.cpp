#include "fl/gui/designer/viewer/BookmarkPane.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/designer/viewer/BookmarkActions.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "fl/util/ItemList.h"
#include "fl/widget/list/List2.h"
#include "fl/widget/list/ListItemRenderer2.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/display/Separator.h"
#include "platform/display/Surface.h"

namespace fl {

namespace on = platform::on;

namespace {

constexpr double kRowHeight = 22;
constexpr double kMargin = 8;
// Characters; a longer text is also a tip.
constexpr int kLongestWhole = 22;

// The user's default bookmark is in italics.
class BookmarkItemRenderer : public ListItemRenderer2
{
    CLASS_NAME(BookmarkItemRenderer, ListItemRenderer2, "quorvane.fl.gui.vs.dialog.BookmarkItemRenderer")

protected:
    void itemChanged() override
    {
        ListItemRenderer2::itemChanged();
        const Ref<Record> row = item().record();
        setStyle(u"fontStyle", row && row->get(u"isDefault").flag() ? Text(u"italic") : Text(u"normal"));
        if (const Text text = row ? row->get(u"label").text() : Text(); text.view().size() > kLongestWhole)
            setToolTip(text);
    }
};

void showRow(List2& list, const Text& key)
{
    list.setItems(listOf<Value>({recordOf({{u"label", ContextManager::getString(key)}})}));
}

bool isAnonymous(const Text& user)
{
    return user == u"anonymous";
}

}  // namespace

BookmarkPane::BookmarkPane(EVPane* pane)
    : context_(pane), currentUser_(ContextManager::get(u"principal").text().orElse(u"admin"))
{
    row().gap = 2;
    row().padding = {kMargin, kMargin, kMargin, kMargin};
    saveAsNewRow_ = addList(&BookmarkPane::saveAsNewClicked);
    saveRow_ = addList(&BookmarkPane::saveClicked);

    const auto line = make<platform::Separator>();
    line->setPercentWidth(100);
    addElement(line);

    homeRow_ = addList(&BookmarkPane::bookmarkClicked);
    list_ = addList(&BookmarkPane::bookmarkClicked);
    list_->listen(on::contextMenu, Handler(this, &BookmarkPane::openMenu));
    if (!isAnonymous(currentUser_))
        homeRow_->listen(on::contextMenu, Handler(this, &BookmarkPane::openMenu));
    list_->hideVScrollBar();
    list_->listen(on::enter, Handler(list_.get(), &List2::showVScrollBar));
    list_->listen(on::leave, Handler(list_.get(), &List2::hideVScrollBar));
    updateSaveRows();
}

BookmarkPane::~BookmarkPane() = default;

Ref<List2> BookmarkPane::addList(void (BookmarkPane::*clicked)(ItemClickEvent&))
{
    const auto list = make<List2>();
    list->setRowFactory([] { return make<BookmarkItemRenderer>(); });
    list->setRowHeight(kRowHeight);
    list->setExplicitSize(BOOKMARK_POPUP_WIDTH - 2 * kMargin, kRowHeight);
    list->listen(ItemClickEvent::ITEM_CLICK, Handler(this, clicked));
    addElement(list);
    return list;
}

void BookmarkPane::updateDisplayList(double width, double height)
{
    VGroup2::updateDisplayList(width, height);
    surface().clear();
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"borderColor", 0))});
    surface().fill(platform::rgb24(styleNumber(u"backgroundColor", 0)));
    surface().roundRect(0.5, 0.5, width - 1, height - 1, 8, 8);
    surface().endFill();
}

// ---- What the server says.

void BookmarkPane::notify(const Text& name, const Value& body)
{
    if (!context_ || !context_->getEntry() || !context_->getAnalyzerContext())
        return;
    if (name == ZandleConstants::DATA_MESSAGE && body.list())
        takeList(*body.list());
    else if (name == ZandleConstants::LEVEL_MESSAGE && looseEquals(body, ZandleConstants::OK))
        confirmed();
}

void BookmarkPane::takeList(const ValueList& data)
{
    const auto itemsAt = [&](int index) {
        const Ref<ItemList> list = index < data.size() ? data.at(index).object<ItemList>() : nullptr;
        return list ? list->toArray() : make<ValueList>();
    };
    home_ = make<VSBookmarkInfo>(VSBookmarkInfo::HOME, VSBookmarkInfo::ALLSHARE, false, u"admin");
    others_.clear();
    const Ref<ValueList> all = itemsAt(0), preferred = itemsAt(1);
    for (const Value& item : *all) {
        const Bookmark bookmark = item.object<VSBookmarkInfo>();
        if (bookmark && bookmark->name == VSBookmarkInfo::HOME)
            home_ = bookmark;
        else if (bookmark)
            others_.push_back(bookmark);
    }
    defaultName_ = preferred->size() > 1 ? preferred->at(0).text() : Text();
    defaultOwner_ = preferred->size() > 1 ? preferred->at(1).text() : Text();
    populateBookmarkList();
    selectBookmark();
}

void BookmarkPane::populateBookmarkList()
{
    showRow(*saveAsNewRow_, u"Save As New Bookmark");
    showRow(*saveRow_, u"Save Current Bookmark");
    homeRow_->setItems(listOf<Value>({rowOf(home_)}));
    const auto rows = make<ValueList>();
    for (const Bookmark& bookmark : others_)
        rows->add(rowOf(bookmark));
    list_->setItems(rows);
    list_->setHeight(kRowHeight * std::min(rows->size(), VISIBLE_BOOKMARK_COUNT));
}

Value BookmarkPane::rowOf(const Bookmark& bookmark) const
{
    if (bookmark == home_)
        return recordOf(
            {{u"label", ContextManager::getString(VSBookmarkInfo::HOME)}, {u"bookmark", bookmark}});
    const Text owner = bookmark->owner == currentUser_ ? Text(u"") : u"(" + bookmark->owner + u")";
    return recordOf({{u"label", bookmark->name + owner},
                     {u"isDefault", bookmark->name == defaultName_ && bookmark->owner == defaultOwner_},
                     {u"bookmark", bookmark}});
}

void BookmarkPane::selectBookmark()
{
    // Places shift as bookmarks come and go, so a bookmark that is known counts before its place does.
    const Bookmark known = context_->getCurrentBookmark();
    int place = known ? placeOf(known->name, known->owner) : currentPlace();

    // A viewer opens a sheet at the user's default bookmark, unless it was asked for Home.
    const bool wantsHome =
        entryProperty(u"isDefaultBookmark") == u"true" ||
        (entryProperty(u"bookmarkName") == VSBookmarkInfo::HOME && entryProperty(u"bookmarkUser"));
    if (!known && place == kHome && !wantsHome && context_->getAnalyzerContext()->isViewer())
        place = placeOf(defaultName_, defaultOwner_);
    makeCurrent(place);
}

void BookmarkPane::confirmed()
{
    context_->setAnnotationChanged(false);
    const Ref<ExploreViewContext> context = as<ExploreViewContext>(context_->getAnalyzerContext());
    EVPane* design = context && !context->isViewer()
                         ? EVPane::of(context->getDesignContext(*context_.get()).get())
                         : nullptr;
    if (!design)
        return;
    design->setAnnotationChanged(false);
    // The mark of other changes stays.
    if (!design->isChanged() && design->getEntry())
        context->resetTitle(design->getID(), design->getEntry()->getName());
}

// ---- The current one.

int BookmarkPane::placeOf(const Text& name, const Text& owner) const
{
    const auto found = std::find_if(others_.begin(), others_.end(), [&](const Bookmark& each) {
        return each->name == name && each->owner == owner;
    });
    return found == others_.end() ? kHome : int(found - others_.begin());
}

BookmarkPane::Bookmark BookmarkPane::bookmarkAt(int place) const
{
    return place == kHome ? home_ : others_[std::size_t(place)];
}

Text BookmarkPane::entryProperty(const Text& name) const
{
    return context_->getEntry()->getObjProperty(name);
}

int BookmarkPane::currentPlace() const
{
    const Text stored = entryProperty(u"bookmarkIndex");
    if (!stored)
        return placeOf(entryProperty(u"bookmarkName"), entryProperty(u"bookmarkUser"));
    const double place = platform::readInt(stored);
    return place >= 0 && place < double(others_.size()) ? int(place) : kHome;
}

void BookmarkPane::makeCurrent(int place)
{
    if (!context_ || !context_->getEntry())
        return;
    context_->getEntry()->setObjProperty(u"isDefaultBookmark", textOf(place == kHome));
    context_->getEntry()->setObjProperty(u"bookmarkIndex", textOf(place));
    current_ = bookmarkAt(place);
    context_->setCurrentBookmark(current_);
    homeRow_->setSelectedIndex(place == kHome ? 0 : -1);
    list_->setSelectedIndex(place);
    updateSaveRows();
}

void BookmarkPane::updateSaveRows()
{
    const bool mayOverwrite = !current_ || current_ == home_ || current_->owner == currentUser_ ||
                              current_->type == VSBookmarkInfo::PRIVATE || !current_->readOnly;
    saveAsNewRow_->setEnabled(!isAnonymous(currentUser_));
    saveRow_->setEnabled(!isAnonymous(currentUser_) && mayOverwrite);
    const Text keys = ContextManager::isIE() ? Text(u"(Ctrl + Alt + S)") : Text(u"(Ctrl + S)");
    saveRow_->setToolTip(saveRow_->isEnabled() ? ContextManager::getString(u"Save Current Bookmark") + keys
                                               : Text());
}

// ---- What the user does.

void BookmarkPane::saveAsNewClicked(ItemClickEvent&)
{
    close();
    saveAsNew();
}

void BookmarkPane::saveAsNew()
{
    const auto saved = [self = Weak<BookmarkPane>(this)](const Value& arguments) {
        const Ref<ValueList> given = arguments.list();
        const Bookmark bookmark =
            given && given->size() > 2 ? given->at(2).object<VSBookmarkInfo>() : nullptr;
        if (self && bookmark && given->at(0) == ZandleConstants::DATA_MESSAGE && given->at(1).list()) {
            self->notify(ZandleConstants::DATA_MESSAGE, given->at(1));
            self->makeCurrent(self->placeOf(bookmark->name, bookmark->owner));
        }
        return Value();
    };
    if (context_)
        VSUtil::fireBookmarkPropertyAction(*context_.get(), make<platform::Call>(saved));
}

void BookmarkPane::saveClicked(ItemClickEvent&)
{
    close();
    const Callback<int> insteadAsNew(this, [this](int answer) {
        if (answer == Answer::YES)
            saveAsNew();
    });
    if (context_ && current_)
        VSUtil::saveBookmark(*current_, *context_.get(), this, insteadAsNew, make<GetBookmarksEvent>());
}

void BookmarkPane::bookmarkClicked(ItemClickEvent& click)
{
    const Bookmark bookmark = click.item.record()->get(u"bookmark").object<VSBookmarkInfo>();
    close();
    if (!context_ || !context_->isAnnotationChanged())
        return goTo(bookmark);
    AlertManager::confirm(ContextManager::getString(u"viewer.viewsheet.bookmark.modified"), false,
                          {this, [this, bookmark](int answer) {
                               if (answer == Answer::YES)
                                   goTo(bookmark);
                           }});
}

void BookmarkPane::goTo(const Bookmark& bookmark)
{
    // Else the next save would go into a bookmark that the sheet doesn't show.
    const Callback<> stay(this,
                          [this, before = current_] { makeCurrent(placeOf(before->name, before->owner)); });
    makeCurrent(placeOf(bookmark->name, bookmark->owner));
    edit(u"goto", *bookmark, VSUtil::undoOnFailure(stay, this));
}

void BookmarkPane::openMenu(Event& event)
{
    const auto* row = platform::findAncestor<platform::ListRow>(as<platform::DisplayObject>(event.target));
    if (!row || !context_)
        return;
    event.stop();
    const Bookmark bookmark = row->item().record()->get(u"bookmark").object<VSBookmarkInfo>();
    const auto menu = make<ContextMenu>();
    const auto add = [&](const Text& key, bool isEnabled, const std::function<void()>& act) {
        const auto item = make<ContextMenuItem>();
        item->caption = ContextManager::getString(key);
        item->isEnabled = isEnabled;
        item->select = Callback<>(this, [this, act] {
            close();
            act();
        });
        menu->customItems.push_back(item);
    };
    const bool isOwn = bookmark != home_ && bookmark->owner == currentUser_;
    add(u"Set As Default", true, [=, this] { edit(u"setDefault", *bookmark, this); });
    add(u"Properties", isOwn, [=, this] {
        const auto action = make<BookmarkPropertyAction>(context_.get());
        action->setBookmarkInfo(bookmark);
        action->run();
    });
    add(u"Remove", isOwn, [=, this] { remove(bookmark); });
    menu->open(*this);
}

void BookmarkPane::remove(const Bookmark& bookmark)
{
    const Text question =
        ContextManager::getString(u"viewer.viewsheet.bookmark.deleteSelected") + u" " + bookmark->name + u"?";
    AlertManager::confirm(question, false, {this, [this, bookmark](int answer) {
                                                if (answer == Answer::YES)
                                                    edit(u"delete", *bookmark, this);
                                            }});
}

void BookmarkPane::edit(const Text& action, const VSBookmarkInfo& bookmark, const Observer& observer)
{
    if (!context_)
        return;
    const auto event = make<EditBookmarkEvent>(action, bookmark.name, Text(), make<GetBookmarksEvent>(),
                                               bookmark.owner, bookmark.type, bookmark.readOnly);
    event->putNumber(u"propWidth", context_->getScaleWidth());
    event->putNumber(u"propHeight", context_->getScaleHeight());
    if (action == u"delete")
        event->putObject(u"homeBkmkInfo", home_);
    context_->fireAssetEvent(event, observer);
}

}  // namespace fl
