#include "fl/gui/vs/util/Bookmarks.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/Outcome.h"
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

// Hears whether the server says no.
class Refusal : public Object, public WSObserver
{
    CLASS_NAME(Refusal, Object, "quorvane.fl.gui.vs.Refusal")
public:
    Refusal(const Callback<>& refused, const Observer& next) : refused_(refused), next_(next) {}

    void notify(const Text& name, const Value& body) override
    {
        const bool isNo = body == ZandleConstants::WARNING || body == ZandleConstants::ERROR ||
                          body == ZandleConstants::OVERRIDE;
        if (name == ZandleConstants::LEVEL_MESSAGE && isNo)
            refused_();
        if (next_)
            next_->notify(name, body);
    }

private:
    const Callback<> refused_;
    const Observer next_;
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

Observer VSUtil::undoOnFailure(const Callback<>& undo, const Observer& next)
{
    const auto ended = [undo](bool isAnswered) {
        if (!isAnswered)
            undo();
    };
    return make<Outcome>(ended, make<Refusal>(undo, next));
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

    const Callback<> markAgain(&pane, [&pane] { pane.setAnnotationChanged(true); });
    const Observer waiting = pane.isAnnotationChanged() ? undoOnFailure(markAgain, observer) : observer;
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
