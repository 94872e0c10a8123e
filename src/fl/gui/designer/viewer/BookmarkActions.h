#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/widget/window/PopUpable.h"

namespace fl {

class BookmarkPane;
class EVPane;
class VSBookmarkInfo;

// Drops the bookmarks down from their button, each time with a fresh list.
class BookmarkPopUpPane : public PopUpable, public WSObserver
{
    CLASS_NAME(BookmarkPopUpPane, PopUpable, "quorvane.fl.gui.vs.dialog.BookmarkPopUpPane")
public:
    // A press on the button doesn't count as one outside the pane.
    BookmarkPopUpPane(EVPane* pane, platform::Component* button);

    // It shows when the list has come.
    void populate();
    void notify(const Text& name, const Value& body) override;

private:
    void hide() { popDown(); }

    const Ref<BookmarkPane> bookmarkPane_;
    const Weak<EVPane> context_;
};

class BookmarkAction : public ActionOn<EVPane>
{
    CLASS_NAME(BookmarkAction, AnalyzerAction, "quorvane.fl.gui.vs.action.BookmarkAction")
public:
    explicit BookmarkAction(EVPane* pane);
    ~BookmarkAction() override;
    void actionPerformed(Event* event = nullptr) override;

private:
    Ref<BookmarkPopUpPane> bookmarkMenu_;
};

// Opens the dialog for a bookmark, or for a new one when none is set.
class BookmarkPropertyAction : public ActionOn<EVPane>
{
    CLASS_NAME(BookmarkPropertyAction, AnalyzerAction, "quorvane.fl.gui.vs.action.BookmarkPropertyAction")
public:
    explicit BookmarkPropertyAction(EVPane* pane);

    void setBookmarkInfo(const Ref<VSBookmarkInfo>& info);
    // A `platform::Call`. It gets a list of "data", the bookmarks as an answer has them, and the saved one.
    void setCallback(const Value& callback) { callback_ = callback; }
    void actionPerformed(Event* event = nullptr) override;

private:
    Ref<VSBookmarkInfo> info_;
    Value callback_;
};

}  // namespace fl
