#pragma once

#include "sample/kit/events/Session.h"
#include "sample/kit/wire/Answer.h"
#include "sample/kit/wire/Event.h"

namespace sample {

// An event of a user who is logged in, while it is being answered.
struct Exchange
{
    const Event event;
    Store& store;
    Session& session;
    Answer& answer;
    // The id of the sheet that the event is for.
    QString id;

    // The sheet or the object. Both throw when there is none.
    Sheet& sheet() const;
    // The object that the event names under a key.
    Object& object(const Word& key) const { return sheet().object(event.text(key)); }
    // Answers another event that is contained in this one, for the same sheet.
    void serveNested(const Element& nested) const;
};

// Handlers by the names of the events, without the ending "Event".
using Handlers = QHash<QString, void (*)(const Exchange&)>;
Handlers portalHandlers();
Handlers sheetHandlers();
Handlers objectHandlers();
Handlers detailsHandlers();
Handlers sharingHandlers();
Handlers assetHandlers();
Handlers composerHandlers();
Handlers designerHandlers();
// For sheets that an author has open, these take the place of the handlers for sheets, objects and details.
Handlers worksheetHandlers();
Handlers draftHandlers();
// For a preview of such a viewsheet, these come on top.
Handlers previewHandlers();

inline void ignore(const Exchange&) {}
// True when the event comes from the designer, not from a viewer.
bool isAuthor(const Event& event);

// Answers an event. If something goes wrong, or if nothing handles the event, the answer is a message that
// says so.
Answer answerTo(const Event& event, Store& store, Session& session);
[[noreturn]] void refuse(const Exchange& exchange, const QString& what = {});

}  // namespace sample
