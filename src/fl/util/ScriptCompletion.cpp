/*
 * Suggests how to complete the word at the end of a script. First the word is cut out of the text,
 * then it is matched against the names that fit its form: constructors after "new ", top-level
 * names when there is no point, or else the members of the object before the last point. The map
 * holds members under the object's name with its point, such as "chart.". Members of an axis are
 * found by calling the matcher again with "axis." in place of "axis[".
 */
#include "fl/util/ScriptCompletion.h"

#include "fl/util/Names.h"
#include "platform/text/TextField.h"

namespace fl {

namespace {

using Words = std::vector<Text>;

const QString kAxisIndex = QStringLiteral("axis[");
const QString kAxisMember = QStringLiteral("axis.");

bool isWordPart(QChar c)
{
    const char16_t u = c.unicode();
    // Only ASCII letters count, and a space ends a word. The minus counts too, so "a-b" is one
    // word.
    return (u >= u'A' && u <= u'Z') || (u >= u'a' && u <= u'z') || (u >= u'0' && u <= u'9') ||
           QStringView(u"_-$.[]").contains(c);
}

bool startsWithIgnoreCase(const Text& candidate, QStringView prefix)
{
    return candidate && candidate.view().startsWith(prefix, Qt::CaseInsensitive);
}

void append(Words& words, const Value& list)
{
    const Ref<platform::AnyList> names = list.object<platform::AnyList>();
    // A value that isn't a list adds nothing.
    for (int i = 0; names && i < names->size(); ++i) {
        if (const Text name = names->valueAt(i).text())
            words.push_back(name);
    }
}

Words topLevelNames(const Text& name, const SimpleMap& map)
{
    Words names;
    for (const char16_t* subject :
         {u"GLOBAL", u"CALC", u"ARRAY", u"STRING", u"NUMBER", u"MATH", u"DATE", u"REGEXP"})
        append(names, ScriptNames::get().getGlobalAPIs(Text(QStringView(subject))));
    for (const Text& key : map.names()) {
        // Keys with a point belong to objects and are offered only after that object is typed.
        if (!key.view().contains(u'.'))
            names.push_back(key);
    }
    names.push_back(u"worksheet");
    // The members of the named object itself can be used without its name in front.
    append(names, map.get(name + u"."));
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace

Text GUITool::findLastRegExp(const Text& script)
{
    QString text = script.string();
    if (text.endsWith(u'='))
        return u"=";
    // The text inside an index isn't part of the word.
    if (text.contains(u'[') && text.contains(u"].")) {
        const qsizetype open = text.lastIndexOf(u'['), close = text.lastIndexOf(u']');
        // "axis['a b'].la" becomes "axis[].la", as the space would otherwise end the word too
        // early. In "a[1].b[" the last "[" is still open, so nothing is removed.
        if (close > open)
            text.remove(open + 1, close - open - 1);
    }
    qsizetype begin = text.size();
    while (begin > 0 && isWordPart(text[begin - 1]))
        --begin;
    constexpr qsizetype kNew = 4;  // "new "
    // The space isn't part of a word, so a "new " directly in front is added back for the matcher
    // to recognise.
    if (begin >= kNew && QStringView(text).mid(begin - kNew, kNew) == u"new ")
        begin -= kNew;
    return Text(QStringView(text).mid(begin));
}

std::vector<Text> GUITool::getMatchProvider(const Text& word, const Text& name, const Ref<SimpleMap>& map,
                                            bool withConstructors)
{
    Words result;
    if (!word || !map)
        return result;
    QString text = word.string();
    if (text.lastIndexOf(u'[') > 0 && !text.contains(u']')) {
        // Inside an open index the aggregated columns are offered: "data[su" finds "Sum(Sales)",
        // and "data[" finds them all.
        const QString column = text.sliced(text.lastIndexOf(u'[') + 1);
        for (const Text& key : map->names()) {
            if (Tool::isAggregateColumn(key) && startsWithIgnoreCase(key, column))
                result.push_back(key);
        }
    }
    if (text == u"confirmEvent.") {
        result.push_back(u"confirmed");
        return result;
    }

    Words candidates;
    if (withConstructors && text.startsWith(u"new ")) {
        append(candidates, ScriptNames::get().getChartAPIs(u"ChartAPIs"));
        text.remove(0, 4);
    } else if (!text.contains(u'.')) {
        candidates = topLevelNames(name, *map);
    } else {
        const auto membersOf = [&](const QString& object) {
            // After the replacement no "axis[" is left, so the matcher calls itself only once.
            return getMatchProvider(Text(QString(object).replace(kAxisIndex, kAxisMember)), name, map,
                                    withConstructors);
        };
        // A complete object name needs no filtering: all its members are offered in their stored
        // order.
        if (text.endsWith(u'.') && map->contains(word)) {
            append(result, map->get(word));
            return result;
        }
        if (text.endsWith(kAxisIndex))
            return membersOf(text);
        const qsizetype axis = text.indexOf(kAxisIndex);
        const QString member = axis < 0 ? QString() : text.sliced(axis + kAxisIndex.size());
        // For "axis[la" the members of the axis are fetched and those starting with "la" kept.
        // With a "]" the index is finished, and the part after the last point counts instead.
        if (!member.isEmpty() && !member.contains(u']')) {
            Words members = membersOf(text.first(axis + kAxisIndex.size()));
            std::erase_if(members, [&](const Text& each) { return !startsWithIgnoreCase(each, member); });
            return members;
        }
        if (const qsizetype point = text.lastIndexOf(u'.'); point > 0) {
            // "chart.ax" looks up "chart." and leaves "ax" to be matched below.
            append(candidates, map->get(Text(text.first(point + 1))));
            text.remove(0, point + 1);
        }
    }
    for (const Text& candidate : candidates) {
        // After "=" every candidate fits. A name already typed in full is left out, but the letter
        // case must agree for that: "sum" still brings "Sum".
        if ((text == u"=" || startsWithIgnoreCase(candidate, text)) && candidate != Text(text))
            result.push_back(candidate);
    }
    return result;
}

Position GUITool::getCaretLocation(const platform::TextField& field)
{
    // The foot of the caret is used, not its top.
    const platform::Rect caret = field.caretRect();
    return {caret.x, caret.bottom()};
}

}  // namespace fl
