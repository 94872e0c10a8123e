#pragma once

#include "mobile/Platform.h"

namespace mobile {

// Events between screens, callouts, rows and actions that don't know each other's classes. What they carry is
// the event's `data`.
class MobileEvent : public Event
{
    CLASS_NAME(MobileEvent, Event, "quorvane.mobile.event.MobileEvent")
public:
    explicit MobileEvent(Name type = {}, const Value& data = {}, bool bubbles = false,
                         bool cancellable = false)
        : Event(type, bubbles, cancellable)
    {
        this->data = data;
    }

    Ref<Event> copy() const override
    {
        const Ref<MobileEvent> copy = make<MobileEvent>();
        copyTo(*copy);
        return copy;
    }

    // Sent by the rows of the server list, on their list.
    static inline const Name EDIT_ITEM = u"editItem";
    static inline const Name ADD_ITEM = u"addItem";

    // Sent by the repository list, on the portal's inner navigator. The first says that the folder was
    // filled, the second that another folder shows, which is its `entry`.
    static inline const Name CHANGE_ICON_STATE = u"changeIconState";
    static inline const Name DATA_UPDATE = u"dataUpdate";

    // Opens the viewsheet `entry`, with its `context`, its `parameters` or a prepared `event`.
    static inline const Name OPEN_VIEWSHEET = u"openViewsheet";
    // The available actions for the open viewsheet have changed. When its pane sends it, it carries the
    // `permission`.
    static inline const Name ACTION_UPDATE = u"actionUpdate";
    // Asks to push the screen `cls` with this record, or to go back when it carries the text "popUp".
    static inline const Name NAVIGATE = u"navigate";
    // A finger drags something on the sheet, so the sheet must not scroll.
    static inline const Name FREEZE = u"freeze";
    // The object that fills the screen offers the actions `mactions`.
    static inline const Name SHOW_MAXMODE_MINITOOLBAR = u"showMaxModeMiniToolbar";

    // Sent on the application: the user logs out of the server.
    static inline const Name LOGOUT = u"logout";

    // Sent by the rows of the bookmark list, on their list, with their `index`.
    static inline const Name LIST_ITEM_DELETE = u"deleteListItem";
    static inline const Name LIST_ITEM_EDIT = u"editListItem";
    static inline const Name LIST_ITEM_SETDEFAULT = u"setDefaultListItem";

    // Something was chosen on a spinner. It carries a record with `selectedItem`, and for dates
    // `selectedDate`. The list of languages sends the chosen record itself.
    static inline const Name SPINNER_CHANGE = u"spinnerChange";
};

}  // namespace mobile
