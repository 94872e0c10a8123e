#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

class EVPane;

// Events that ask the views of a pane for some of their keys. When several names are in one text, they are
// separated by "/".

// Places objects beside a target or inside it. Without a pane, the event has no keys.
class VSLayoutEvent : public ViewsheetEvent
{
    CLASS_NAME(VSLayoutEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSLayoutEvent",
               "quorvane.analytic.composition.event.VSLayoutEvent")
public:
    static constexpr char16_t MOVE[] = u"move";
    static constexpr char16_t GROUP[] = u"group";
    static constexpr char16_t COLOCATE[] = u"colocate";

    explicit VSLayoutEvent(const Text& moved = u"", const Text& target = u"", const Text& option = {},
                           const std::optional<Position>& offset = {}, bool inPixels = false,
                           double place = -1, const EVPane* pane = nullptr, bool replace = false);

    std::vector<Text> changedObjects() const override { return namesUnder({u"moved", u"target"}); }
};

// The same with copies of objects from the sheet `sourceID`.
class VSCopyAndColocateEvent : public ViewsheetEvent
{
    CLASS_NAME(VSCopyAndColocateEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSCopyAndColocateEvent",
               "quorvane.analytic.composition.event.VSCopyAndColocateEvent")
public:
    explicit VSCopyAndColocateEvent(const Text& copied = u"", const Text& sourceID = {},
                                    const std::optional<Position>& position = {}, bool cut = false,
                                    const Text& target = u"", const Text& option = {},
                                    const std::optional<Position>& offset = {}, bool inPixels = false,
                                    double place = -1, const EVPane* pane = nullptr);

    std::vector<Text> changedObjects() const override { return namesUnder({u"target"}); }
};

// The pane is asked for the positions to which its views are scrolled, so that they stay there. `last` ends a
// series of changes.
class ChangeFormatEvent : public ViewsheetEvent
{
    CLASS_NAME(ChangeFormatEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ChangeFormatEvent",
               "quorvane.analytic.composition.event.ChangeFormatEvent")
public:
    explicit ChangeFormatEvent(const Text& names = {}, const Value& format = {}, const Value& path = {},
                               const EVPane* pane = nullptr, bool last = true);
};

// The info of an object after an edit. With a pane, the view stays where it is scrolled to.
class EditPropertyOverEvent : public ViewsheetEvent
{
    CLASS_NAME(EditPropertyOverEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.EditPropertyOverEvent",
               "quorvane.analytic.composition.event.EditPropertyOverEvent")
public:
    explicit EditPropertyOverEvent(const Value& info = {}, const EVPane* pane = nullptr,
                                   bool checkTrap = false);

    // There is none for a dialog in which nothing was changed.
    bool leavesPoint() const override { return !isKnown; }
    bool isRepeatable() const override { return isKnown; }

    bool isKnown = false;
};

}  // namespace fl
