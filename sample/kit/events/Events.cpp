#include "sample/kit/events/Events.h"

#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

void serveEach(const Exchange& x)
{
    for (int i = 0; i < x.event.number("len"); ++i)
        x.serveNested(x.event.object(u"event_%1"_s.arg(i)));
}

void serve(const Exchange& x)
{
    static const Handlers handlers = [] {
        Handlers all = {{u"Multi"_s, serveEach}};
        for (const Handlers& some :
             {portalHandlers(), sheetHandlers(), objectHandlers(), detailsHandlers(), sharingHandlers()})
            all.insert(some);
        return all;
    }();
    if (!x.event.name().endsWith(u"Event"))
        throw Fault{u"The request is damaged."_s};
    const auto handler = handlers.value(x.event.name().chopped(5));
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

void refuse(const Exchange& x, const QString& what)
{
    throw Fault{u"The sample server does not serve %1%2."_s.arg(x.event.name(),
                                                                what.isEmpty() ? what : u" for "_s + what)};
}

}  // namespace sample
