/*
 * Splits, trims, joins and replaces text, searches sorted numbers and keeps the application's
 * copied text. The functions mostly stand alone, though `bracketed` joins its values through
 * `arrayToString`. They return new results and leave their arguments as they are, except
 * `putText`, which edits the map it is given. `copied` is the one value that a call leaves behind
 * for later callers.
 */
#include "fl/util/Texts.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace fl::Tool {

namespace {

Text copied;

}  // namespace

List<Text> split(const Text& text, const Text& separator)
{
    if (!text || separator.isNoneOrEmpty())
        return {};
    const auto pieces = make<ListObject<Text>>();
    for (const QStringView piece : text.view().split(separator.view(), Qt::SkipEmptyParts))
        pieces->add(Text(piece));
    return pieces;
}

Text trimString(const Text& text)
{
    const QStringView view = text.view();
    const auto isKept = [](QChar unit) { return unit.unicode() > 32; };
    const auto first = std::find_if(view.begin(), view.end(), isKept);
    // The backward search ends at `first`, so a text of blanks alone gives an empty range. For " a
    // b " the range is 1 to 4.
    const auto last = std::find_if(view.rbegin(), std::make_reverse_iterator(first), isKept).base();
    return last - first == view.size() ? text : Text(QStringView(first, last));
}

Text replaceStr(const Text& text, const Text& from, const Text& to)
{
    if (!text || from.isNoneOrEmpty())
        return text;
    // Works on a copy, since `QString::replace` changes the string it is called on.
    return Text(QString(text.string()).replace(from.string(), to.string()));
}

Text arrayToString(const Ref<ValueList>& list, const Text& separator)
{
    if (!list)
        return {};
    QStringList texts;
    for (const Value& item : *list)
        texts += textOf(item).string();
    return Text(texts.join(separator.string()));
}

Text arrayToString(const List<Text>& list, const Text& separator)
{
    if (!list)
        return {};
    QStringList texts;
    for (const Text& item : *list)
        texts += item.string();
    return Text(texts.join(separator.string()));
}

void putText(const Map<Text>& map, const Text& key, const Text& value)
{
    if (!value)
        map->remove(key.view());
    else if (key)
        map->put(key, value);
}

Text mapToString(const Map<Text>& map)
{
    if (!map)
        return u"";
    QStringList pairs;
    for (const auto& [key, value] : *map)
        pairs << key.string() + u'=' + value.string();
    return Text(u'{' + pairs.join(QStringLiteral(", ")) + u'}');
}

Text bracketed(std::initializer_list<Value> values)
{
    return u"[" + arrayToString(make<ValueList>(values), u", ") + u"]";
}

int binarySearch(const std::vector<double>& numbers, double key)
{
    const auto place = std::lower_bound(numbers.begin(), numbers.end(), key);
    const int index = int(place - numbers.begin());
    // In 1, 3, 5 the key 3 gives 1 and the key 4 gives -(2 + 1) = -3. The extra 1 keeps a key
    // missing at index 0 apart from one found there.
    return place != numbers.end() && *place == key ? index : -(index + 1);
}

List<Text> convertParameter(const Text& text)
{
    if (!text)
        return {};
    // Characters that no value contains replace the escaped ones until the end.
    constexpr QChar backslash(0xFDD0), quote(0xFDD1), comma(0xFDD2);

    QString rest = text.string();
    // Double backslashes go first, so that a quote after two of them stays a real quote and isn't
    // taken as escaped.
    rest.replace(u"\\\\"_s, QString(backslash)).replace(u"\\\""_s, QString(quote));
    static const QRegularExpression quoted(u"\"[^\\n\\r][^\"]+\""_s);
    QString plain;
    qsizetype done = 0;
    for (auto match = quoted.globalMatch(rest); match.hasNext();) {
        const QRegularExpressionMatch section = match.next();
        plain += QStringView(rest).mid(done, section.capturedStart() - done);
        // Hides the commas of a quoted section from the split below, so a,"b,c",d gives the three
        // values a and b,c and d.
        plain += section.captured().replace(u',', comma);
        done = section.capturedEnd();
    }
    plain += QStringView(rest).mid(done);
    // Real quotes go while the escaped ones are still placeholders, which is how the escaped ones
    // survive.
    plain.remove(u'"');

    const auto values = make<ListObject<Text>>();
    for (QString value : plain.split(u',', Qt::SkipEmptyParts))
        values->add(Text(value.replace(backslash, u'\\').replace(comma, u',').replace(quote, u'"')));
    return values;
}

Text getClipStr()
{
    return copied;
}

void setClipStr(const Text& text)
{
    copied = text;
}

}  // namespace fl::Tool
