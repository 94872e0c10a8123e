#pragma once

#include "fl/dnd/Transferable.h"
#include "fl/util/Geometry.h"

#include <optional>

namespace platform {
class DisplayObject;
class FocusEvent;
}  // namespace platform

// What several kinds of filters do alike.
namespace fl {

class FormatProvider;
class VSCurrentSelection;
class VSObject;
class VSObjectObj;
class VSTitleCell;

// Where a filter that has popped up, or an open drop-down, lies among the objects.
inline constexpr double kPopupZIndex = 1'000'000;

// Keeps an open drop-down in front of its neighbours, and puts it back. A tap elsewhere on the sheet calls
// `close`: not all that can be tapped takes the focus.
class FrontPlace
{
public:
    void raise(VSObject& view, const Callback<>& close);
    void restore(VSObject& view);
    bool isRaised() const { return index_.has_value(); }

private:
    std::optional<int> index_;
    std::optional<Handler> tapped_;
};

// Whether there is a view, and it wasn't cleared.
bool isLive(const VSObject* view);
// None for a view that stands in no such container.
VSCurrentSelection* currentSelectionOf(const VSObject& view);
// Where the server has put a filter that pops up.
Position adhocFilterPosition(const VSObject& view);
// Whether the focus goes to something outside the view.
bool focusLeaves(const platform::FocusEvent& event, const VSObject& view);
// Empty for a payload of another kind.
DataColumns columnsOf(const Ref<Transferable>& payload);
// True when the view's container has taken the drop, which was meant for it.
bool dropOnContainer(const VSObject& view, const Ref<Transferable>& payload);

// For filters that have a title cell of their own. An author still sees a hidden title, faded.
void showTitle(const VSObject& view, VSTitleCell& title, bool isVisible);
// A provider counts inside a group only while the group is selected.
void offerFormatProvider(const VSObject& view, const Ref<FormatProvider>& provider, bool offers = true);

// Lets an author select the title of such a filter by a tap, format it, and edit it after a double tap.
class TitleDesign : public Object
{
    CLASS_NAME(TitleDesign, Object, "quorvane.fl.gui.vs.object.TitleDesign")

public:
    // The id of its format provider is the prefix and the object's name.
    TitleDesign(VSObjectObj& view, VSTitleCell& title, const Text& idPrefix);

    // Called with each info.
    void renew();

private:
    void tapped(Event& event);
    void pressedBeside();
    void rename(const Text& title);
    void offerProvider();

    Weak<VSObjectObj> view_;
    Weak<VSTitleCell> title_;
    Text idPrefix_;
};

}  // namespace fl
