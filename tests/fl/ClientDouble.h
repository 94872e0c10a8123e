/*
 * Provides two doubles for driving the client without a screen: a viewer context that turns view
 * calls into flags and a counter, and a client that takes the place of alerts and host beside a
 * recording server. A test acts, waits with waitFor until enough requests have come in, reads them
 * with message, and passes a code to the pending question with answer.
 */
#pragma once

#include "fl/AppHost.h"
#include "fl/ContextManager.h"
#include "fl/control/Alerts.h"
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "tests/support/RecordingServer.h"
#include "tests/support/RunUntil.h"

#include <string>
#include <vector>

namespace fl {

// The viewer context without screens.
class ContextDouble : public ExploreViewContext
{
    CLASS_NAME(ContextDouble, ExploreViewContext, "quorvane.test.ContextDouble")
public:
    using ExploreViewContext::executeCommand0;

    bool isViewLoaded() const override { return viewLoaded; }
    // A flag and not a depth: after two starts, a single stop already clears it.
    void startLoading(bool) override { isLoading = true; }
    void stopLoading() override { isLoading = false; }
    // The assignment is also the result, so the call is recorded and reported as done at once.
    bool popUpView() override { return wasLeft = true; }
    void resetActions() override { ++actionResets; }
    void editWorksheet(const SheetOpening&) override {}
    void editViewsheet(const SheetOpening&) override {}
    void closePane(const Text&, const Ref<AssetEntry>&, bool) override {}
    void closeTab(bool) override {}
    void nextTab() override {}
    void setClosing(bool) override {}
    bool setCurrentSheet(const Ref<AssetEntry>&) override { return false; }
    bool resetTitle(const Text&, const Text&) override { return false; }
    Ref<platform::Component> getRoot() const override { return {}; }

    bool viewLoaded = true;
    bool isLoading = false;
    bool wasLeft = false;
    int actionResets = 0;
};

// A client around a recording server: its messages, questions and log are written down.
class ClientDouble : public Alerts, public AppHost
{
public:
    ClientDouble();
    ~ClientDouble();

    void alert(const Text& message, const Text& title, const Text& icon, const Callback<int>& call) override;
    void confirm(const Text& message, const Callback<int>& call, double level) override;
    void trap(const Text& message, const Callback<int>& call) override;
    // Answers the latest question.
    void answer(int code) { std::exchange(answered, {})(code); }

    Text sessionId() const override { return deepLink; }
    void logout() override { wasLoggedOut = true; }

    // Runs until the server has got that many requests.
    [[nodiscard]] bool waitFor(int requests)
    {
        // The number is a total, not an addition to what came before. Messages count from 0, so
        // the third request is awaited with waitFor(3) and read with message(2).
        return test::runUntil([&] { return server.count() >= requests; });
    }
    // The message of a request, by its number.
    QByteArray message(int request) const { return server.requests().at(std::size_t(request)).document(); }

    test::RecordingServer server;
    std::vector<Text> shown;
    // Holds one callback only: a new question replaces an unanswered one. It is emptied before the
    // callback runs, so a question asked from inside the callback is kept for the next answer.
    Callback<int> answered;
    Text deepLink;
    bool wasLoggedOut = false;
    // Static, because the trace hook captures no object and needs a list it can reach without one.
    static inline std::vector<Text> traces;
};

}  // namespace fl
