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

// The application object, on which events for the whole application are sent, and its navigator of full
// screens. Both are null before the application exists.
Ref<platform::Component> getApp();
Ref<platform::Navigator> getNavigator();
void setApp(const Ref<platform::Component>& app, const Ref<platform::Navigator>& navigator);

// The one viewer context; null before the portal has opened.
Ref<MobileExploreViewContext> exploreViewContext();
void setExploreViewContext(const Ref<MobileExploreViewContext>& context);
bool isShowingViewsheet();

// The session that another program has handed over by a deep link, or none.
Text sessionId();
void setSessionId(const Text& id);

// Empty when there is no application.
platform::Rect getScreenSize();
platform::Rect getDefaultDialogSize();
double getMiniToolbarHeight();

// Makes a small component easier to hit: draws a transparent box on its surface that is at least a quarter of
// `size` wide and high.
void drawHitArea(platform::Component& component, double width, double height, double size);
// The item whose label is the widest; an empty record for an empty list.
Value getLongestLabel(const platform::AnyList& items, const platform::TextFormat& format);

// The name of an export type for the user.
Text getFileTypeDisplay(int type);
// The type to propose, from names such as "Excel,PDF"; -1 when none of them is known.
int getDefalutFileType(const Text& exportTypes);

// Only a quick check for typing errors.
bool isValidEmail(const Text& address);
// The number with at least two digits.
Text formatString(double number);
// A list stays as it is, and any other value becomes the only member of one. None gives an empty list.
Ref<ValueList> toArray(const Value& value);

}  // namespace MobileTool

}  // namespace mobile
