#include "sample/kit/sheet/Sheet.h"

#include "sample/kit/sheet/Conditions.h"
#include "sample/kit/wire/Fault.h"

#include <QFontMetricsF>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// In the stored state of an input with the value that it begins with. When it is restored, it begins anew.
const QString kProposed = u"proposed"_s;

}  // namespace

const Object& Sheet::object(const QString& name) const
{
    const auto found = std::ranges::find(objects, name, &Object::name);
    if (found == objects.end())
        throw Fault{u"The dashboard has no object \"%1\"."_s.arg(name)};
    return *found;
}

Object& Sheet::object(const QString& name)
{
    return const_cast<Object&>(std::as_const(*this).object(name));
}

std::vector<const Object*> Sheet::childrenOf(const Object& parent) const
{
    std::vector<const Object*> children;
    for (const Object& object : objects) {
        if (object.get("in") == parent.name)
            children.push_back(&object);
    }
    // A user may have changed their order.
    const QStringList order = parent.kept("order");
    std::ranges::stable_sort(children, {}, [&](const Object* child) { return order.indexOf(child->name); });
    return children;
}

bool Sheet::isWithin(const Object& inner, const QString& name) const
{
    return inner.name == name || (inner.has("in") && isWithin(object(inner.get("in")), name));
}

bool Sheet::isHidden(const Object& inner) const
{
    return inner.isOn("hidden") || (inner.has("in") && isHidden(object(inner.get("in"))));
}

Variables Sheet::variablesFor(const Object& reader) const
{
    const QString dashboard = reader.name.left(reader.name.lastIndexOf(u'.') + 1);
    Variables variables{{u"Tick"_s, {QString::number(ticks)}}, {u"User"_s, {user}}};
    for (const Object& object : objects) {
        const QString name = object.name.section(u'.', -1);
        const auto isNearer = [&](const Object& other) {
            return other.name == dashboard + name && other.name != object.name &&
                   (other.isInput() || other.is(Kind::Upload));
        };
        if (object.state.contains(u"value"_s) && std::ranges::none_of(objects, isNearer))
            variables[name] = object.kept("value");
        for (const QStringList& group : object.keptRows("groups"))
            variables[group.front()] = group.mid(1);
    }
    return variables;
}

QStringList Sheet::valuesOf(const Object& object, const QString& line) const
{
    if (!line.startsWith(u"SELECT "))
        return line.isEmpty() ? QStringList() : partsOf(line);
    QStringList values;
    for (const QVariantList& row : data.run(queryFor(object, line)))
        values << row.front().toString();
    return values;
}

QStringList Sheet::firstValuesOf(const Object& object) const
{
    const QStringList values = valuesOf(object, object.get("initial"));
    // These always show a number.
    const bool needsNumber = object.is(Kind::Slider, Kind::Spinner) && values.value(0).isEmpty();
    return needsNumber ? QStringList(Word(object.numbers("range").value(0))) : values;
}

void Sheet::layOut()
{
    const auto leastHeight = [this](const Object& object, int width) {
        return heightForLabels(object, width);
    };
    height = isDesigned ? scaleToFit(objects, screen) : sample::layOut(objects, screen, leastHeight);
}

int Sheet::heightForLabels(const Object& object, int width) const
{
    const auto group = std::ranges::find_if(objects, [&](const Object& each) {
        return each.is(Kind::Radios, Kind::Checks) &&
               (each.name == object.name || each.name + u"Card"_s == object.name);
    });
    if (group == objects.end())
        return 0;
    // With their gaps.
    constexpr double kMark = 28, kMargins = 20, kEdge = 12;
    QFont font(u"Roboto"_s);
    font.setPixelSize(Look().size);
    double widest = 0;
    const QStringList labels = valuesOf(*group, group->get("choices"));
    for (const QString& label : labels)
        widest = std::max(widest, QFontMetricsF(font).horizontalAdvance(label));
    const double columns = std::max(std::floor((width / screen.scale - kMargins) / (kMark + widest)), 1.0);
    return screen.pixels((std::ceil(double(labels.size()) / columns) + 1) * kRowHeight + kEdge);
}

QHash<QString, State> Sheet::states() const
{
    // What others follow, or whose record a button changes, tells what the sheet is about, and stays.
    const auto isFollowed = [this](const Object& input) {
        const QRegularExpression name(u"[:@]%1\\b"_s.arg(input.name.section(u'.', -1)));
        return std::ranges::any_of(objects, [&](const Object& other) {
            return std::ranges::any_of(other.settings, [&](const auto& line) {
                const bool isChange = line.second.startsWith(u"UPDATE ");
                return line.second.section(u" WHERE "_s, isChange ? 1 : 0).contains(name);
            });
        });
    };
    QHash<QString, State> states;
    for (const Object& object : objects) {
        State& state = states[object.name] = object.state;
        const QString initial = object.get("initial");
        // A value that is missing in the data comes as an empty text.
        if (initial.startsWith(u"SELECT ") && !isFollowed(object) &&
            firstValuesOf(object).join(u'\n') == object.kept("value").join(u'\n'))
            state[kProposed] = {u"yes"_s};
    }
    for (const Object& note : objects) {
        if (!note.is(Kind::Note))
            continue;
        QList<QStringList> lines;
        for (const auto& [key, value] : note.settings)
            lines << QStringList{key, value};
        Object kept = note;
        kept.keepRows("lines", lines);
        states[note.name] = kept.state;
    }
    return states;
}

void Sheet::restore(const QHash<QString, State>& states)
{
    for (Object& object : objects) {
        const QStringList pointed = object.kept("pointed");
        // A filter that was added later is as it began.
        object.state =
            states.value(object.name, object.isSelection() ? initial.value(object.name) : object.state);
        object.keep("pointed", pointed);
        // A search would hide all other values from then on.
        object.keep("search", {});
        for (const char* key : {"selected", "brush", "zoom", "excluded", "tipped"}) {
            // The dashboard may have got other fields since.
            try {
                among(object, keptPoints(object, key));
            } catch (const Fault&) {
                object.keep(key, {});
            }
        }
    }
    for (Object& object : objects) {
        if (object.state.remove(kProposed) > 0)
            object.keep("value", firstValuesOf(object));
    }
    sentRows.clear();
    std::erase_if(objects, std::mem_fn(&Object::isOfANote));
    QStringList names = states.keys();
    names.sort();
    for (const QString& name : names) {
        Object note{Kind::Note, name, {}, states[name]};
        for (const QStringList& line : note.keptRows("lines"))
            note.set(line.value(0), line.value(1));
        note.keep("lines", {});
        // Its object may have gone since.
        if (std::ranges::count(objects, note.get("on"), &Object::name) > 0)
            addNote(objects, note);
    }
    layOut();
}

void Sheet::remember()
{
    // The order of the lines only matters among those with the same key.
    const auto linesOf = [](const Object& object) {
        Pairs lines = object.settings;
        std::ranges::stable_sort(lines, {}, &Pairs::value_type::first);
        return lines;
    };
    const auto stateOf = [](const Object& object) {
        State state = object.state;
        state.remove(u"pointed"_s);
        return state;
    };
    const auto isSame = [&](const Object& a, const Object& b) {
        return a.name == b.name && stateOf(a) == stateOf(b) && linesOf(a) == linesOf(b) &&
               a.formats == b.formats;
    };
    if (point >= 0 && std::ranges::equal(objects, history[point], isSame))
        return;
    if (savedPoint > point)
        savedPoint = -1;
    history.resize(++point);
    history.push_back(objects);
}

void Sheet::step(int steps)
{
    if (point + steps < 0 || point + steps >= std::ssize(history))
        return;
    point += steps;
    const Objects before = std::exchange(objects, history[point]);
    // What is marked is the client's affair, and stays so.
    for (Object& object : objects) {
        const auto old = std::ranges::find(before, object.id, &Object::id);
        object.keep("pointed", old == before.end() ? QStringList() : old->kept("pointed"));
    }
    layOut();
}

}  // namespace sample
