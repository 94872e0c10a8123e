#pragma once

#include "sample/kit/events/Session.h"
#include "sample/kit/wire/Answer.h"
#include "sample/kit/wire/Event.h"

namespace sample {

// One event of somebody who is logged in, while it is answered.
struct Exchange
{
    const Event event;
    Store& store;
    Session& session;
    Answer& answer;
    // The sheet that it is meant for.
    QString id;

    // Both throw when there is none.
    Sheet& sheet() const;
    // The one that the event names under a key.
    Object& object(const Word& key) const { return sheet().object(event.text(key)); }
    // Answers an event that this one carries, for the same sheet.
    void serveNested(const Element& nested) const;
};

// By the names of the events, without "Event".
using Handlers = QHash<QString, void (*)(const Exchange&)>;
Handlers portalHandlers();
Handlers sheetHandlers();
Handlers objectHandlers();
Handlers detailsHandlers();
Handlers sharingHandlers();
Handlers assetHandlers();
Handlers composerHandlers();
Handlers designerHandlers();
// For a sheet that an author has open, these stand in place of the handlers of sheets, objects and details.
Handlers worksheetHandlers();
Handlers draftHandlers();
// For a preview of such a viewsheet, these come on top.
Handlers previewHandlers();

inline void ignore(const Exchange&) {}
// It comes from the designer, and not from a viewer.
bool isAuthor(const Event& event);

// What goes wrong, and an event that nobody serves, is answered with a message that says so.
Answer answerTo(const Event& event, Store& store, Session& session);
[[noreturn]] void refuse(const Exchange& exchange, const QString& what = {});

}  // namespace sample
