#include "fl/gui/vs/util/Bookmarks.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/window/AlertManager.h"

#include <QDateTime>
#include <QRegularExpression>

namespace fl {

namespace {

// Waits for a save that holds changed annotations. When no answer says that it went well, they count as
// changed again.
class AnnotationSave : public Object, public WSObserver
{
    CLASS_NAME(AnnotationSave, Object, "quorvane.fl.gui.vs.AnnotationSave")
public:
    AnnotationSave(EVPane& pane, const Observer& observer) : pane_(&pane), observer_(observer) {}
    ~AnnotationSave() override
    {
        if (pane_ && !isSaved_)
            pane_->setAnnotationChanged(true);
    }

    void notify(const Text& name, const Value& body) override
    {
        if (name != ZandleConstants::LEVEL_MESSAGE || body == ZandleConstants::OK ||
            body == ZandleConstants::INFO)
            isSaved_ = true;
        if (observer_)
            observer_->notify(name, body);
    }

private:
    Weak<EVPane> pane_;
    Observer observer_;
    bool isSaved_ = false;
};

bool mayWrite(const VSBookmarkInfo& bookmark, const EVPane& pane)
{
    const Ref<AssetEntry> entry = pane.getEntry();
    return bookmark.name != VSBookmarkInfo::HOME ||
           pane.getPermission().view().contains(u"Viewsheet_Write") ||
           (entry && entry->getScope() == AssetEntry::USER_SCOPE);
}

}  // namespace

Text VSUtil::getCurrentData()
{
    return Text(
        QDateTime::fromMSecsSinceEpoch(qint64(platform::Clock::wall())).toString(u"yyyy-MM-dd HH:mm:ss"));
}

bool VSUtil::isValidBookmarkName(const Text& name, const EVPane& pane)
{
    if (name.isNoneOrEmpty()) {
        AlertManager::alert(ContextManager::getString(u"viewer.viewsheet.bookmark.emptyName"));
        return false;
    }
    // Dates and times hold characters that no other name may have.
    static const QRegularExpression moment(
        QStringLiteral(R"(\A(\d{4}-\d\d-\d\d( \d\d:\d\d:\d\d)?|\d\d:\d\d:\d\d)\w*\z)"));
    return moment.match(name.string()).hasMatch() || pane.isValidName(name, false, true, false);
}

void VSUtil::saveBookmark(const VSBookmarkInfo& bookmark, EVPane& pane, const Observer& observer,
                          const Callback<int>& answered, const Ref<GetBookmarksEvent>& list)
{
    if (!mayWrite(bookmark, pane)) {
        const Callback<int> saveAsNew(&pane, [&pane](int answer) {
            if (answer == Answer::YES)
                fireBookmarkPropertyAction(pane);
        });
        return AlertManager::confirm(
            ContextManager::getString(u"viewer.viewsheet.bookmark.save.noPermission"), false,
            answered ? answered : saveAsNew);
    }

    const Observer waiting = pane.isAnnotationChanged() ? make<AnnotationSave>(pane, observer) : observer;
    pane.setAnnotationChanged(false);
    pane.fireAssetEvent(make<EditBookmarkEvent>(u"save", bookmark.name, Text(), list, bookmark.owner,
                                                bookmark.type, bookmark.readOnly),
                        waiting);
}

void VSUtil::fireBookmarkPropertyAction(EVPane& pane, const Value& callback)
{
    if (const Ref<AnalyzerAction> action = ActionCatalog::make(u"BookmarkPropertyAction", &pane, {callback}))
        action->actionPerformed();
}

}  // namespace fl
