/*
 * Stops the heartbeat of a sheet and asks whether to load it again, which is done by closing its
 * pane. Each question puts the sheet's id into a shared set, and a command whose id is in that set
 * asks nothing. The id leaves the set some time after the question ends, either by an answer or
 * when the last callback that holds the question is gone.
 */
#include "fl/control/ws/command/ReloadSheetCommand.h"

#include "fl/control/Alerts.h"
#include "fl/control/Contexts.h"
#include "fl/data/AssetEntry.h"
#include "fl/util/DeferredCalls.h"

#include <set>

namespace fl {

namespace {

// In milliseconds: a sheet isn't asked about again for one second after a reload, and for twenty
// after a refusal.
constexpr double kAfterReload = 1'000;
constexpr double kAfterRefusal = 20'000;

std::set<Text>& askedAbout()
{
    static std::set<Text> ids;
    return ids;
}

// The question about one sheet. A question that another message replaces is never answered: that counts as a
// refusal.
class Question
{
public:
    explicit Question(const Text& id) : id_(id) { askedAbout().insert(id); }
    ~Question() { end(kAfterRefusal); }
    Question(const Question&) = delete;
    Question& operator=(const Question&) = delete;

    void answer(AnalyzerContext& context, int answer, bool isPreview)
    {
        // Looked up anew, since the sheet may have been closed while the question was open. That
        // counts as a refusal, as does an answer other than YES or OK.
        const IRef<GridContext> sheet = context.getContext(id_);
        const bool isReloaded = sheet && (answer == Answer::YES || answer == Answer::OK);
        if (isReloaded)
            context.closePane(id_, isPreview ? Ref<AssetEntry>() : sheet->getEntry());
        end(isReloaded ? kAfterReload : kAfterRefusal);
    }

private:
    void end(double silence)
    {
        // Only the first end counts, so the destructor does nothing after an answer. The id is
        // copied, because the question may be gone when the delay is over.
        if (std::exchange(isOpen_, false))
            Tool::invokeLater([id = id_] { askedAbout().erase(id); }, silence);
    }

    Text id_;
    bool isOpen_ = true;
};

}  // namespace

void ReloadSheetCommand::execute(AnalyzerContext& context)
{
    const Text id = getText(u"id");
    const IRef<GridContext> sheet = context.getContext(id);
    if (sheet)
        sheet->stopHeartbeat();
    if (askedAbout().contains(id))
        return;

    const Ref<AssetEntry> entry = sheet ? sheet->getEntry() : Ref<AssetEntry>();
    const bool isPreview = entry && entry->getObjProperty(u"preview") == u"true" && !context.isViewer();
    const Callback<int> answered = [question = std::make_shared<Question>(id), target = Weak(&context),
                                    isPreview](int answer) {
        if (const Ref<AnalyzerContext> living = target.lock())
            question->answer(*living, answer, isPreview);
    };
    if (isPreview)
        Alerts::get().alert(getText(u"previewMsg"), {}, u"info", answered);
    else
        Alerts::get().confirm(getText(u"msg"), answered);
}

}  // namespace fl
