/*
 * Writes what the store holds into bytes and reads it back, through QDataStream. For each saved
 * type, membersOf lists the members once, and the generic operators below walk through that list
 * for writing as well as reading. Store::keep writes the store and then the owners, and
 * Store::keepIn reads them in the same order and tidies up what was read. contentAt uses the same
 * form to make the contents of one sheet comparable.
 */
#include "sample/kit/events/Session.h"
#include "sample/kit/objects/Refs.h"
#include "sample/kit/wire/Fault.h"

#include <QDataStream>

using namespace Qt::StringLiterals;

// How that which authors and viewers have saved is written into a file.
namespace sample {

// The number goes up when anything below changes, since older files can't be read then.
constexpr int kForm = 1;

// The order within tie is the order in the file, so adding, removing or swapping a member changes
// the form. The tie holds references, which lets reading fill the members in place.
static auto membersOf(Element& each)
{
    return std::tie(each.name, each.attributes, each.children, each.text);
}
static auto membersOf(Format& each)
{
    return std::tie(each.parts, each.align, each.ground, each.ink, each.lineColours, each.lines, each.font,
                    each.wraps, each.alpha, each.kind, each.pattern);
}
static auto membersOf(Path& each)
{
    return std::tie(each.type, each.name, each.level);
}
static auto membersOf(Field& each)
{
    return std::tie(each.name, each.sql, each.format, each.width, each.editor, each.isCentred);
}
static auto membersOf(Source& each)
{
    return std::tie(each.name, each.table, each.fields);
}
// The box isn't listed, so it isn't saved and has to be laid out anew after reading.
static auto membersOf(Object& each)
{
    return std::tie(each.kind, each.name, each.settings, each.state, each.formats);
}
static auto membersOf(Design& each)
{
    return std::tie(each.base, each.sources, each.layouts, each.measures);
}
static auto membersOf(SavedDesign& each)
{
    return std::tie(each.design, each.objects);
}
static auto membersOf(Origin& each)
{
    return std::tie(each.table, each.column);
}
static auto membersOf(Column& each)
{
    return std::tie(each.name, each.format, each.key, each.origins, each.width, each.isHidden,
                    each.isComputed, each.formula);
}
static auto membersOf(Link& each)
{
    return std::tie(each.operation, each.isDistinct, each.left, each.right);
}
static auto membersOf(Table& each)
{
    return std::tie(each.kind, each.name, each.columns, each.cell, each.height, each.source, each.typed,
                    each.parts, each.links, each.sortedBy, each.isDescending, each.isDistinct, each.view,
                    each.isIconized, each.iconizedParts);
}
static auto membersOf(Bookmark& each)
{
    return std::tie(each.name, each.owner, each.type, each.isReadOnly, each.states, each.defaultOf);
}
// The owners in the repository aren't listed here, because keep writes them behind everything
// else.
static auto membersOf(Store& each)
{
    return std::tie(each.repository.saved, each.worksheets, each.viewsheets, each.bookmarks);
}

// Limits the generic operators to types that have a list of members, so that they don't compete
// with those that Qt brings for its own types.
template <class Whole>
concept HasMembers = requires(Whole& whole)
{
    membersOf(whole);
};

// Declared ahead because these and the operators for vectors need each other: an Element holds a
// vector of Elements.
template <HasMembers Whole>
QDataStream& operator<<(QDataStream& stream, const Whole& whole);
template <HasMembers Whole>
QDataStream& operator>>(QDataStream& stream, Whole& whole);

template <class Item>
QDataStream& operator<<(QDataStream& stream, const std::vector<Item>& items)
{
    // A fixed width keeps the file independent of the size of size_t.
    stream << qint64(items.size());
    for (const Item& item : items)
        stream << item;
    return stream;
}

template <class Item>
QDataStream& operator>>(QDataStream& stream, std::vector<Item>& items)
{
    qint64 count = 0;
    stream >> count;
    // Former items are cleared first. The status is checked each time, so a wrong count in a
    // damaged file ends the loop once the data runs out. A negative count reads nothing.
    for (items.clear(); count > 0 && stream.status() == QDataStream::Ok; --count)
        stream >> items.emplace_back();
    return stream;
}

static QDataStream& operator<<(QDataStream& stream, const std::optional<int>& number)
{
    // A number is written even when there is none, as false and 0, so that reading can take both
    // without a choice.
    return stream << number.has_value() << number.value_or(0);
}

static QDataStream& operator>>(QDataStream& stream, std::optional<int>& number)
{
    bool exists = false;
    // emplace makes an int to read into. It is reset afterwards if the flag says that there was
    // none.
    stream >> exists >> number.emplace();
    if (!exists)
        number.reset();
    return stream;
}

static QDataStream& operator<<(QDataStream& stream, const std::array<int, 4>& sides)
{
    return stream << sides[0] << sides[1] << sides[2] << sides[3];
}

static QDataStream& operator>>(QDataStream& stream, std::array<int, 4>& sides)
{
    return stream >> sides[0] >> sides[1] >> sides[2] >> sides[3];
}

template <HasMembers Whole>
QDataStream& operator<<(QDataStream& stream, const Whole& whole)
{
    // membersOf takes a changeable object, as reading needs one. Writing only reads through the
    // references, so the cast changes nothing. The fold goes from left to right, in the order of
    // the list.
    std::apply([&](const auto&... members) { (stream << ... << members); },
               membersOf(const_cast<Whole&>(whole)));
    return stream;
}

template <HasMembers Whole>
QDataStream& operator>>(QDataStream& stream, Whole& whole)
{
    std::apply([&](auto&... members) { (stream >> ... >> members); }, membersOf(whole));
    return stream;
}

template <class Whole>
static QByteArray written(const Whole& whole)
{
    QByteArray bytes;
    QDataStream stream(&bytes, QDataStream::WriteOnly);
    // Fixes how Qt's own types are written, whatever Qt the program runs with. keepIn must set the
    // same version.
    stream.setVersion(QDataStream::Qt_6_0);
    stream << whole;
    return bytes;
}

QByteArray contentAt(const QString& path, const QMap<QString, Tables>& worksheets)
{
    // No bytes means that nothing is saved under the path. A saved worksheet gives some even
    // without tables.
    return worksheets.contains(path) ? written(worksheets[path]) : QByteArray();
}

QByteArray contentAt(const QString& path, const QMap<QString, SavedDesign>& viewsheets)
{
    // A copy, so clearing parts of it leaves the store alone. For an unknown path it is a default
    // design, which is why the path is checked again below.
    SavedDesign saved = viewsheets.value(path);
    // These follow the worksheet, whatever the author does.
    saved.design.base = {};
    saved.design.sources = {};
    return viewsheets.contains(path) ? written(saved) : QByteArray();
}

void Store::keep()
{
    // Earlier files end before the owners.
    data.keep(written(*this) + written(repository.owners));
}

void Store::keepIn(const QString& file)
{
    // Empty when nothing has been kept yet. The store then stays as it is, and that isn't taken
    // for damage.
    const QByteArray kept = data.keepIn(file, kForm);
    QDataStream stream(kept);
    stream.setVersion(QDataStream::Qt_6_0);
    if (!kept.isEmpty() && (stream >> *this).status() != QDataStream::Ok)
        throw Fault{u"%1 is damaged."_s.arg(file)};
    // A file without owners is at its end here, and leaves them unchanged.
    if (!stream.atEnd())
        stream >> repository.owners;
    // Some rows were copied for viewsheets that have never been saved, or are gone.
    for (const QVariantList& row :
         data.run({u"SELECT name FROM saved.sqlite_master WHERE name GLOB 'copy_*'"_s})) {
        // The viewsheets must have been read by now. Before that, no copy would seem to be in use,
        // and all of them would be dropped.
        const auto reads = [&](const SavedDesign& each) {
            return std::ranges::count(each.design.sources, row[0].toString(), &Source::table) > 0;
        };
        if (std::ranges::none_of(viewsheets, reads))
            data.run({u"DROP TABLE "_s + row[0].toString()});
    }
    // Files may hold charts whose colours stand for a sum, which no query can do.
    for (SavedDesign& each : viewsheets) {
        for (Object& object : each.objects) {
            // value(0) gives an empty field for a chart without a colour, so this needs no check
            // of its own.
            if (object.is(Kind::Chart) &&
                columnAndFormula(object.fields("colour").value(0).name).second.size() > 1)
                object.set("colour", {});
        }
    }
}

}  // namespace sample
