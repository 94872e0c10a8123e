#pragma once

#include "mobile/action/MobileAnalyzerAction.h"

namespace fl {
class EVPane;
}

namespace mobile {

class BookmarkCallout;

// Opens a screen for the viewsheet of a pane.
class MobileScreenAction : public MobileAnalyzerAction
{
    CLASS_NAME(MobileScreenAction, MobileAnalyzerAction, "quorvane.mobile.action.MobileScreenAction")
public:
    bool isEnabled() const override { return true; }
    void actionPerformed(Event* event = nullptr) override;

protected:
    MobileScreenAction(const Text& label, const platform::ClassInfo& screen, fl::EVPane* pane);

private:
    const platform::ClassToken screen_;
    const Weak<fl::EVPane> pane_;
};

class MobileExportVSAction : public MobileScreenAction
{
    CLASS_NAME(MobileExportVSAction, MobileScreenAction, "quorvane.mobile.action.MobileExportVSAction")
public:
    explicit MobileExportVSAction(fl::EVPane* pane);
};

class MobileEmailAction : public MobileScreenAction
{
    CLASS_NAME(MobileEmailAction, MobileScreenAction, "quorvane.mobile.action.MobileEmailAction")
public:
    explicit MobileEmailAction(fl::EVPane* pane);
};

class MobileScheduleAction : public MobileScreenAction
{
    CLASS_NAME(MobileScheduleAction, MobileScreenAction, "quorvane.mobile.action.MobileScheduleAction")
public:
    explicit MobileScheduleAction(fl::EVPane* pane);
};

// Opens the list of bookmarks below its own button.
class MobileBookmarkAction : public MobileAnalyzerAction
{
    CLASS_NAME(MobileBookmarkAction, MobileAnalyzerAction, "quorvane.mobile.action.MobileBookmarkAction")
public:
    explicit MobileBookmarkAction(fl::EVPane* pane);

    bool isEnabled() const override { return true; }
    void actionPerformed(Event* event = nullptr) override;

private:
    const Weak<fl::EVPane> pane_;
    Ref<BookmarkCallout> callout_;
};

}  // namespace mobile
