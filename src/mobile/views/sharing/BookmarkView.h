#pragma once

#include "fl/control/Contexts.h"
#include "mobile/components/FormView.h"

namespace fl {
class VSBookmarkInfo;
}

namespace mobile {

// Names a new bookmark of the open viewsheet, or renames one, and says who can see it. The screen closes when
// the server has done so.
//
// Data: the `bookmark`, none for a new one. While another screen covers it, also the `edited` copy.
class BookmarkView : public FormView, public fl::WSObserver
{
    CLASS_NAME(BookmarkView, FormView, "quorvane.mobile.views.BookmarkView")
public:
    BookmarkView()
        : FormView(u"Bookmark", {u"All Users", u"Same Groups", u"viewer.viewsheet.bookmark.emptyName"})
    {}

    List<Text> getIDs() const override;
    void localize() override;
    void notify(const Text& name, const Value& body) override;

protected:
    void build() override;
    void saveEdit() override;
    void applyHandler(platform::PointerEvent& event) override;

private:
    Ref<fl::VSBookmarkInfo> original() const;
    void setType(double type);
    void share();

    // A copy, since the original may be the pane's current bookmark, and the server may refuse the change.
    Ref<fl::VSBookmarkInfo> info_;
    Ref<StyleLabel> nameInput_;
    Ref<StyleLabel> privateItem_;
    Ref<StyleLabel> sharedItem_;
};

// Chooses with whom a bookmark is shared, and whether they may only read it.
//
// Data and result: `sharedType`, a type of `VSBookmarkInfo`, and `readOnly`.
class BookmarkShareTypeView : public FormView
{
    CLASS_NAME(BookmarkShareTypeView, FormView, "quorvane.mobile.views.BookmarkShareTypeView")
public:
    BookmarkShareTypeView() : FormView(u"Bookmark Shared Type") {}

protected:
    void build() override;
    void saveEdit() override;
    Value result() const override;

private:
    void mark(int type);

    Ref<StyleLabel> allUserType_;
    Ref<StyleLabel> sameGroupType_;
    Ref<StyleLabel> readOnlySwitch_;
};

}  // namespace mobile
