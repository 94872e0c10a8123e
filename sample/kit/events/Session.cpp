#include "sample/kit/events/Session.h"

#include "sample/kit/store/Files.h"

using namespace Qt::StringLiterals;

namespace sample {

Listing Details::shown() const
{
    const auto isHidden = [&](const Field& field) { return hidden.contains(field.name); };
    Listing rows = listing;
    // A hidden column goes on sorting them.
    if (rows.sortedBy >= 0 && isHidden(rows.fields[rows.sortedBy]))
        rows = {rows.fields, rows.ordered(), Listing::kAsTheyCome, -1, false, rows.places};
    for (qsizetype column = rows.fields.size() - 1; column >= 0; --column) {
        if (isHidden(rows.fields[column]))
            rows.remove(column);
    }
    return rows;
}

Store::Store(const QString& folder)
    : folder(folder), repository(folder + u"/dashboards"_s), data(folder + u"/data"_s)
{}

void Store::receive(const Word& kind, Words texts)
{
    Receipt& receipt = received.emplace_back(Receipt{kind, {}});
    QString lines = kind;
    for (const auto& [key, text] : texts) {
        receipt.texts[key] = text;
        lines += u"\n%1: %2"_s.arg(QString(key), QString(text));
    }
    log(lines);
}

QStringList Store::users() const
{
    QStringList names = {u"admin"_s};
    for (const auto& [name, password] : readPairs(folder + u"/users.txt"_s))
        names << name;
    return names;
}

}  // namespace sample
