#pragma once

#include "fl/ZandleConstants.h"
#include "fl/control/Contexts.h"
#include "fl/gui/vs/EventsInFlight.h"

#include <map>
#include <memory>
#include <vector>

namespace fl {

class AbstractGridPane;
class AssetCommand;
class AssetWebHandler;
class LoadingButton;
class RefreshEmailCommand;
class ReplyRun;
class SheetChanges;

// The one viewer context of the application. Every event goes out through it, and every command of an answer
// is routed by it: to the open sheet that it names, or to the application.
class ExploreViewContext : public AnalyzerContext
{
    CLASS_NAME(ExploreViewContext, AnalyzerContext, "quorvane.fl.gui.vs.ExploreViewContext")
public:
    ~ExploreViewContext() override;

    // The catalogue keys of its messages, which the login screen fetches.
    static List<Text> ids();

    // ---- Sending.

    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) override;
    void continueEvent(const Text& eid, const Text& id, const Observer& observer,
                       bool initial = false) override;
    void fireRefreshEvent() override;
    bool isEventPending() const override { return inFlight_.isLoading(); }
    // Whether sending this event starts the loading indicator.
    bool isShowLoading(const AssetEvent* event) const;
    // What the user of a sheet has changed and the server has not confirmed yet.
    SheetChanges& changesOf(const Text& id);
    // `settled` is told when nothing that a user changed is under way any more, on any sheet: whether all of
    // it got through.
    void whenSettled(const Callback<bool>& settled);
    // Sends an event past the account of its sheet, unless an equal one is in flight.
    void sendNow(const Ref<AssetEvent>& event, const Observer& observer);
    // Asks the user whether changes that got no answer are sent again. Until the answer has come, they wait.
    void askToSendLost();
    bool isUserAskedAboutLost() const { return !alertPoped_.expired(); }
    // Tells the user that something got no answer, and may have been done all the same.
    void showUnconfirmed();
    // Called when a sheet begins or ceases to wait for rows, or for another state of it.
    virtual void answerAwaited() {}
    Text getReportID() const override { return reportID_; }
    void setReportID(const Text& id) override { reportID_ = id; }

    // ---- Answers.

    // Carries out one command of an answer. A subclass may hold it back.
    virtual void executeCommand(const Ref<AssetCommand>& command, const Observer& observer);
    void showMessage(const Text& message, double level, const Callback<int>& answered) override;
    // Messages below this level aren't shown.
    void setMessageLevel(double level) { messageLevel_ = level; }

    // ---- The loading indicator. It shows when a wait lasts longer than a second.
    void setLoading(const Ref<LoadingButton>& indicator);
    void startLoading(bool cancellable = true) override;
    void stopLoading() override;
    void showLoadingFunc() override;

    // ---- Open sheets.

    IRef<GridContext> getContext(const Text& id) const override;
    std::vector<IRef<GridContext>> getContexts() const override;
    std::vector<IRef<VSContext>> getVSContexts() const override;
    std::vector<IRef<WSContext>> getWSContexts() const override;
    IRef<GridContext> getCurrentContext() const override { return current_; }
    IRef<VSContext> getCurrentVSContext() const override { return current_.object(); }
    IRef<WSContext> getCurrentWSContext() const override;
    // When a sheet takes the id of another one, it also takes its place in the order.
    void setContext(const Text& id, const IRef<GridContext>& sheet);
    void removeContext(const Text& id);
    virtual void setCurrentContext(const IRef<GridContext>& sheet);
    // The pane whose sheet a preview pane shows; none for any other pane.
    IRef<GridContext> getDesignContext(const GridContext& preview) const;
    // Opens a worksheet. With the id of a viewsheet, it becomes the detail pane of that.
    void editWorksheet(const SheetOpening& sheet) override;
    void closePane(const Text& id, const Ref<AssetEntry>& entry = {}, bool clearCache = false) override;
    void setClosing(bool closing) override { isClosing_ = closing; }
    void resetGrid(const Text& id, const List<double>& rows, const List<double>& cols) override;
    void clearTransaction(bool keep = false) override;

    bool isViewer() const override { return true; }
    bool isValidName(const Text& name, bool strict, bool alert = true, bool blank = true) const override;
    Ref<Object> getSelectedNode() const override;

    // ---- What only a designer has.

    void initFonts() override {}
    void setFaceIDs(int type, const List<Text>& ids) override {}
    List<Text> getFaceIDs(int type) const override { return {}; }
    void showConnectionVariableInputDialog(const Ref<ValueList>& variables,
                                           const Ref<AssetEvent>& event) override
    {}
    void resetAnalyzerTitle() override {}
    void closeEA() override {}

protected:
    // Every event tells the server whether a viewer has sent it.
    virtual bool isEV() const { return isViewer(); }
    const EventsInFlight& inFlight() const { return inFlight_; }
    // Whether the user of a sheet has changed something that the server has not confirmed.
    bool isWorkUnderWay(const Text& sheet) const;
    virtual void fireEventOver(AssetWebHandler& request);
    // Called when the commands of an answer have run. What the answer says about the undo points of its sheet
    // is handled after that.
    virtual void replyRead(const AssetWebHandler& request, const ReplyRun& reply);
    void takeUndoPoints(const AssetCommand& root, GridContext& sheet);
    static bool isAtSavedPoint(const AssetCommand& root);
    virtual Text describeFailure(const Text& message) const { return message; }
    virtual void endSession();
    void executeCommand0(const Ref<AssetCommand>& command, const Observer& observer);

    // Whether the sheet in front has a loading sign, and what its "Cancel" does.
    virtual bool showsLoading() const { return true; }
    virtual void cancelLoading();

    // Tells a pane which sheet it shows, and knows it by that id from now on.
    void addPane(const Ref<AbstractGridPane>& pane, const SheetOpening& sheet);
    bool isClosing() const { return isClosing_; }
    // For a context with tabs and edit panes. These are called when a worksheet that isn't a detail pane has
    // opened, when another sheet comes to the front, and before and after a sheet is closed. If `paneClosed`
    // gets an entry, that sheet is to be opened again.
    virtual void showWorksheet(const Ref<AbstractGridPane>& pane, const SheetOpening& sheet) {}
    virtual void matchEditPanes() {}
    virtual void paneClosing(GridContext& sheet) {}
    virtual void paneClosed(const IRef<GridContext>& sheet, const Ref<AssetEntry>& entry) {}

private:
    void addCxtIDPair(GridContext& preview);
    // Shows the loading sign, unless the loading has ended by now.
    void startLoading0();
    // Ends the loading. Called with the event that was answered last, when no other one is left.
    void stopLoading2(const AssetEvent* event);

    // Lets an event go through the account of its sheet.
    void fireInTurn(const Ref<AssetEvent>& event, const Observer& observer);
    void handleReply(AssetWebHandler& request, ReplyRun& reply);
    // Whether the clock has asked for this, or a view that an update has changed.
    bool isOfUpdate(const GridEvent& event) const;
    void alertError(const Text& message, const Callback<int>& answered = {});
    bool wasTold(const Text& error);
    void showCommunicationError(const Text& key);
    void showFailure(AssetWebHandler& request);
    void takeSettings(const RefreshEmailCommand& settings);
    void checkNotHitMV(const AssetWebHandler& request);
    void fireNotHitMVEvent(const Text& id);

    struct Sheet
    {
        Text id;
        IRef<GridContext> context;
    };
    template <class I>
    std::vector<IRef<I>> contextsOf() const;

    EventsInFlight inFlight_;
    std::map<Text, Ref<SheetChanges>> changes_;
    Text reportID_;
    double messageLevel_ = ZandleConstants::TRACE;
    std::vector<Sheet> sheets_;
    IRef<GridContext> current_;
    // The ids of design panes by those of their preview panes.
    std::map<Text, Text> designIDs_;
    bool isClosing_ = false;
    Ref<LoadingButton> loading_;
    // Exists while the loading sign is wanted.
    Ref<Timer> loadingTimer_;
    // Exists while an alert or a question about an unreachable server is open.
    std::weak_ptr<bool> alertPoped_;
    // The errors that the user has been told.
    std::vector<Text> toldErrors_;
    // Whether the present answer is to a refresh that a `SheetChanges` has asked for.
    bool answersRefresh_ = false;
    // The account of the sheet for whose update it is.
    Ref<SheetChanges> updated_;
};

}  // namespace fl
