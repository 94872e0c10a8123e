#include "sample/kit/events/Events.h"

#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

void serveEach(const Exchange& x)
{
    for (const Element& nested : x.event.nested())
        x.serveNested(nested);
}

Handlers joined(std::initializer_list<Handlers> own)
{
    Handlers all = {{u"Multi"_s, serveEach}};
    for (const Handlers& some : {portalHandlers(), assetHandlers(), composerHandlers(), designerHandlers()})
        all.insert(some);
    for (const Handlers& some : own)
        all.insert(some);
    return all;
}

void serve(const Exchange& x)
{
    static const Handlers viewing =
        joined({sheetHandlers(), objectHandlers(), detailsHandlers(), sharingHandlers()});
    static const Handlers previewing =
        joined({sheetHandlers(), objectHandlers(), detailsHandlers(), sharingHandlers(), previewHandlers()});
    static const Handlers composing = joined({worksheetHandlers()});
    static const Handlers designing = joined({draftHandlers()});
    const auto sheet = x.session.sheets.find(x.id);
    const bool isPreview = sheet != x.session.sheets.end() && !sheet->second.previewed.isEmpty();
    const Handlers& handlers = x.session.worksheets.contains(x.id) ? composing
                               : x.session.drafts.contains(x.id)   ? designing
                               : isPreview                         ? previewing
                                                                   : viewing;
    if (!x.event.name().contains(u"Event"))
        throw Fault{u"The request is damaged."_s};
    const auto handler = handlers.value(x.event.kind());
    if (!handler)
        refuse(x);
    handler(x);
}

}  // namespace

Sheet& Exchange::sheet() const
{
    const auto found = session.sheets.find(id);
    if (found == session.sheets.end())
        throw Fault{u"This dashboard is no longer open."_s};
    return found->second;
}

void Exchange::serveNested(const Element& nested) const
{
    serve({Event(nested), store, session, answer, id});
}

Answer answerTo(const Event& event, Store& store, Session& session)
{
    Answer answer(event.wantsBinary());
    try {
        serve({event, store, session, answer, event.text("__ID__")});
    } catch (const Fault& fault) {
        store.log(u"error: "_s + fault.text);
        answer.add(message(Level::Error, fault.text));
    }
    return answer;
}

bool isAuthor(const Event& event)
{
    return event.text("_isEV_") == u"false";
}

void refuse(const Exchange& x, const QString& what)
{
    throw Fault{u"The sample server does not serve %1%2."_s.arg(x.event.name(),
                                                                what.isEmpty() ? what : u" for "_s + what)};
}

}  // namespace sample
