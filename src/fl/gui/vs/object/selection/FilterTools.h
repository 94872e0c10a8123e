#pragma once

#include "fl/dnd/Transferable.h"
#include "fl/util/Geometry.h"
#include "fl/widget/base/DisplayNames.h"

#include <optional>

// Functions that several kinds of filters share.
namespace fl {

class FormatProvider;
class VSCurrentSelection;
class VSObject;
class VSObjectObj;
class VSTitleCell;

// Keeps an open drop-down in front of the objects next to it, and puts it back afterwards. It calls `close`
// for a tap elsewhere on the sheet, since not everything that can be tapped takes the focus.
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

// The current-selection container around a view, or null.
VSCurrentSelection* currentSelectionOf(const VSObject& view);
// The place that the server has given a filter that pops up.
Position adhocFilterPosition(const VSObject& view);
// Whether the focus leaves the view.
bool focusLeaves(const platform::FocusEvent& event, const VSObject& view);
// Empty when something else is dragged.
DataColumns columnsOf(const Ref<Transferable>& payload);
// The title of a filter that has just got this column.
Text titleOf(Ref<DataRef> column);
// Passes a drop on to the container if it was meant for that. False when it wasn't.
bool dropOnContainer(const VSObject& view, const Ref<Transferable>& payload);

// Shows the title cell of a filter that has its own. For an author, a hidden title is only faded.
void showTitle(const VSObject& view, VSTitleCell& title, bool isVisible);
// Adds or removes a format provider. Inside a group, it only counts while the group is selected.
void offerFormatProvider(const VSObject& view, const Ref<FormatProvider>& provider, bool offers = true);

// Lets an author select the title of such a filter with a tap, format it, and edit it with a double tap.
class TitleDesign : public Object
{
    CLASS_NAME(TitleDesign, Object, "quorvane.fl.gui.vs.object.TitleDesign")

public:
    // The id of the format provider is the prefix followed by the name of the object.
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
