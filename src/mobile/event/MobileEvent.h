#pragma once

#include "mobile/Platform.h"

namespace mobile {

// What screens, callouts, rows and actions tell each other without knowing each other's classes. The payload
// is the event's `data`.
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

    // Rows of the server list, on their list.
    static inline const Name EDIT_ITEM = u"editItem";
    static inline const Name ADD_ITEM = u"addItem";

    // The repository list, on the portal's inner navigator: the folder was filled; another folder is shown,
    // as `entry`.
    static inline const Name CHANGE_ICON_STATE = u"changeIconState";
    static inline const Name DATA_UPDATE = u"dataUpdate";

    // Opens the viewsheet `entry`, with its `context`, its `parameters` or a prepared `event`.
    static inline const Name OPEN_VIEWSHEET = u"openViewsheet";
    // What can be done with the open viewsheet has changed; from its pane with the `permission`.
    static inline const Name ACTION_UPDATE = u"actionUpdate";
    // Pushes the screen `cls` with this record, or goes back for the text "popUp".
    static inline const Name NAVIGATE = u"navigate";
    // A finger drags something on the sheet, which must not scroll meanwhile.
    static inline const Name FREEZE = u"freeze";
    // The object that fills the screen offers `mactions`.
    static inline const Name SHOW_MAXMODE_MINITOOLBAR = u"showMaxModeMiniToolbar";

    // On the application: the user leaves the server.
    static inline const Name LOGOUT = u"logout";

    // Rows of the bookmark list, on their list, with their `index`.
    static inline const Name LIST_ITEM_DELETE = u"deleteListItem";
    static inline const Name LIST_ITEM_EDIT = u"editListItem";
    static inline const Name LIST_ITEM_SETDEFAULT = u"setDefaultListItem";

    // A choice on a spinner: a record with `selectedItem`, and `selectedDate` for dates. From the list of
    // languages the chosen record itself.
    static inline const Name SPINNER_CHANGE = u"spinnerChange";
};

}  // namespace mobile
