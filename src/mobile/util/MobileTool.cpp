/*
 * Holds the few objects that the whole touch client shares and offers small helpers for sizes,
 * labels, export types and text. The shared values sit in one static record that the getters and
 * setters reach through `shared()`. The size helpers build on each other: the dialog size comes
 * from the screen size, which comes from the application set by `setApp`.
 */
#include "mobile/util/MobileTool.h"

#include "mobile/MobileExploreViewContext.h"
#include "mobile/util/MobileConstants.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/control/Look.h"
#include "platform/control/list/Items.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"
#include "platform/text/TextLayout.h"

namespace mobile::MobileTool {

namespace {

struct Shared
{
    // Weak, so this record doesn't keep the application or its navigator alive, and the getters
    // give null once they are gone. The context below is held strongly and stays until it is
    // replaced.
    Weak<platform::Component> app;
    Weak<platform::Navigator> navigator;
    Ref<MobileExploreViewContext> context;
    Text sessionId;
};

Shared& shared()
{
    static Shared instance;
    return instance;
}

}  // namespace

Ref<platform::Component> getApp()
{
    return shared().app.lock();
}

Ref<platform::Navigator> getNavigator()
{
    return shared().navigator.lock();
}

void setApp(const Ref<platform::Component>& app, const Ref<platform::Navigator>& navigator)
{
    shared().app = app;
    shared().navigator = navigator;
}

Ref<MobileExploreViewContext> exploreViewContext()
{
    return shared().context;
}

void setExploreViewContext(const Ref<MobileExploreViewContext>& context)
{
    shared().context = context;
}

bool isShowingViewsheet()
{
    // Asks the navigator of the viewer context, not the one from `getNavigator()`. Without a
    // context the answer is false.
    const platform::Navigator* navigator = shared().context ? shared().context->getNavigator() : nullptr;
    return navigator && as<MobileExploreView>(navigator->active());
}

Text sessionId()
{
    return shared().sessionId;
}

void setSessionId(const Text& id)
{
    shared().sessionId = id;
}

platform::Rect getScreenSize()
{
    const Ref<platform::Component> app = getApp();
    return app ? platform::Rect{0, 0, app->width(), app->height()} : platform::Rect();
}

platform::Rect getDefaultDialogSize()
{
    const platform::Rect screen = getScreenSize();
    // A screen of 1000 by 800 gives 680 by 520. Without an application both sides are 0.
    return {0, 0, screen.width * MobileConstants::DIALOG_DW_RATE,
            screen.height * MobileConstants::DIALOG_DH_RATE};
}

double getMiniToolbarHeight()
{
    return 60 * platform::densityScale();
}

void drawHitArea(platform::Component& component, double width, double height, double size)
{
    platform::drawHitArea(component, width, height, size / 4);
}

Value getLongestLabel(const platform::AnyList& items, const platform::TextFormat& format)
{
    Value longest = make<Record>();
    // Below any real width, so the first item is taken even if its label is empty and measures 0.
    double most = -1;
    for (int i = 0; i < items.size(); ++i) {
        const Value item = items.valueAt(i);
        const double width = platform::measureText(platform::labelOf(item), format).width;
        // Equal widths keep the earlier item: of 40, 55 and 55 the second one wins.
        if (width <= most)
            continue;
        longest = item;
        most = width;
    }
    return longest;
}

Text getFileTypeDisplay(int type)
{
    switch (type) {
        case 1:
            return u"PowerPoint";
        case 2:
            return u"PDF";
        case 3:
            return u"Snapshot";
        // Type 0 ends here, and so does any number without a case of its own.
        default:
            return u"Excel";
    }
}

int getDefalutFileType(const Text& exportTypes)
{
    const auto names = exportTypes.view().split(u',');
    // Types are tried in rising order, so the order in the text doesn't count: "PDF,Excel" gives
    // 0, not 2. Whole names are compared, including any spaces around them.
    for (int type = 0; type < 3; ++type) {
        if (names.contains(getFileTypeDisplay(type).view()))
            return type;
    }
    return -1;
}

bool isValidEmail(const Text& address)
{
    const QStringView text = address.view();
    return text.indexOf(u'@') > 0 && text.indexOf(u'.') > 0 && !text.endsWith(u'.');
}

Text formatString(double number)
{
    const Text text = platform::numberText(number);
    // 7 becomes "07", while 12 stays "12".
    return text.length() == 1 ? u"0" + text : text;
}

Ref<ValueList> toArray(const Value& value)
{
    // The caller gets the same list, not a copy, so changes to the result also change the
    // original.
    if (const Ref<ValueList> list = value.list())
        return list;
    const Ref<ValueList> list = make<ValueList>();
    // Another kind of list is unpacked member by member into the new list, not wrapped as a single
    // member.
    if (const Ref<platform::AnyList> members = value.object<platform::AnyList>()) {
        for (int i = 0; i < members->size(); ++i)
            list->add(members->valueAt(i));
    } else if (value) {
        list->add(value);
    }
    return list;
}

}  // namespace mobile::MobileTool
