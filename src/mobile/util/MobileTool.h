#pragma once

#include "mobile/Platform.h"
#include "platform/display/Geometry.h"

namespace platform {
class AnyList;
class Component;
class Navigator;
struct TextFormat;
}  // namespace platform

namespace mobile {

class MobileExploreViewContext;

// What all of the touch client shares, in these headers:
//   StoredSettings.h   what is kept from one run to the next
//   RecentFiles.h      the viewsheets that were opened last
//   SecurityCheck.h    whether a server asks for a login
//
// What the platform has already is used directly and stands in no `MobileTool`:
//   the density scale and class   densityScale(), Stage::density()
//   whether this is iOS           Application::current().readings().isIOS
//   the transition of a screen    Transition
namespace MobileTool {

// The application object, on which app-wide events are sent, and its navigator of full screens; none before
// the application exists.
Ref<platform::Component> getApp();
Ref<platform::Navigator> getNavigator();
void setApp(const Ref<platform::Component>& app, const Ref<platform::Navigator>& navigator);

// The one viewer context; none before the portal has opened.
Ref<MobileExploreViewContext> exploreViewContext();
void setExploreViewContext(const Ref<MobileExploreViewContext>& context);
bool isShowingViewsheet();

// The session that another program handed over by a deep link; none when there is none.
Text sessionId();
void setSessionId(const Text& id);

// Empty without an application.
platform::Rect getScreenSize();
platform::Rect getDefaultDialogSize();
double getMiniToolbarHeight();

// Makes a small component easier to hit: a clear box in its surface, at least a quarter of `size` each way.
void drawHitArea(platform::Component& component, double width, double height, double size);
// The item whose label is the widest; an empty record for an empty list.
Value getLongestLabel(const platform::AnyList& items, const platform::TextFormat& format);

// What the user reads for an export type.
Text getFileTypeDisplay(int type);
// The type to offer first, of names such as "Excel,PDF"; -1 when none of them is known.
int getDefalutFileType(const Text& exportTypes);

// A quick look for typing errors, no more.
bool isValidEmail(const Text& address);
// At least two digits.
Text formatString(double number);
// A list as it is, anything else as the only member of one; none gives an empty list.
Ref<ValueList> toArray(const Value& value);

}  // namespace MobileTool

}  // namespace mobile
