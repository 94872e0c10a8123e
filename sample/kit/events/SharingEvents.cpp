#include "sample/kit/events/Bookmarks.h"
#include "sample/kit/wire/Fault.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

void listUsers(const Exchange& x)
{
    Element list = itemList({});
    for (const QString& user : x.store.users())
        list.add(element("node", {{"class", "quorvane.uql.util.IdentityNode"}})
                     .addTexts({{"name", escaped(user)}, {"type", 0}, {"editable", false}}));
    Element command = sheetCommand("GetIdentitiesModel");
    put(command, "list", list);
    x.answer.add(command);
}

// Recipients are addresses or names of users.
void checkRecipients(const Exchange& x, const QString& recipients)
{
    static const QRegularExpression separator(u"\\s*[,;]\\s*"_s);
    const QStringList all = recipients.trimmed().split(separator, Qt::SkipEmptyParts);
    if (all.isEmpty())
        throw Fault{u"A mail needs a recipient."_s};
    for (const QString& recipient : all) {
        if (!recipient.contains(u'@') && !x.store.users().contains(recipient.section(u'(', 0, 0)))
            throw Fault{u"\"%1\" is neither an address nor a user."_s.arg(recipient)};
    }
}

void takeMail(const Exchange& x)
{
    const Event& event = x.event;
    const Element& file = event.object("info");
    checkRecipients(x, event.text("toaddrs"));
    x.store.receive("mail", {{"dashboard", x.sheet().path},
                             {"to", event.text("toaddrs")},
                             {"cc", event.text("ccaddrs")},
                             {"from", event.text("from")},
                             {"subject", event.text("subject")},
                             {"body", event.text("body")},
                             {"link", event.isOn("sendLink")},
                             {"format", file.attribute(u"formatType")},
                             {"bookmarks", file.child(u"bookmarks").texts().join(u',')}});
    x.answer.add(message(Level::Ok));
}

void takeSchedule(const Exchange& x)
{
    const Element& action = x.event.object("viewsheetAction");
    const auto ofMail = [&](QStringView key) { return unescaped(action.child(u"MailTo").attribute(key)); };
    QStringList when;
    for (const auto& [key, value] : x.event.object("condition").attributes) {
        if (key != u"class" && key != u"type")
            when << key + u'=' + value;
    }
    checkRecipients(x, ofMail(u"email"));
    x.store.receive("schedule", {{"task", x.event.text("taskName")},
                                 {"dashboard", x.sheet().path},
                                 {"bookmark", action.attribute(u"bookmarkName")},
                                 {"to", ofMail(u"email")},
                                 {"subject", ofMail(u"subject")},
                                 {"format", ofMail(u"format")},
                                 {"when", when.join(u' ')}});
    x.answer.add(message(
        Level::Information,
        u"The task \"%1\" has been noted. The sample server sends no mail."_s.arg(x.event.text("taskName"))));
    x.answer.add(message(Level::Ok));
}

}  // namespace

Handlers sharingHandlers()
{
    return {{u"GetBookmarks"_s, listBookmarks},
            {u"EditBookmark"_s, editBookmark},
            {u"GetIdentitiesModel"_s, listUsers},
            {u"Email"_s, takeMail},
            {u"SaveSchedule"_s, takeSchedule}};
}

}  // namespace sample
