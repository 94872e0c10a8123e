#pragma once

#include "sample/kit/sheet/Field.h"
#include "sample/kit/wire/Look.h"

#include <QMap>
#include <QRect>

namespace sample {

class Repository;

enum class Kind {
    Text,
    Image,
    Gauge,
    Thermometer,
    Cylinder,
    Scale,
    Rectangle,
    Oval,
    Line,
    Group,
    Tabs,
    Filters,
    Sheet,
    Chart,
    Table,
    Form,
    Embedded,
    Crosstab,
    Freehand,
    List,
    Tree,
    Range,
    Calendar,
    Combo,
    Radios,
    Checks,
    Slider,
    Spinner,
    Input,
    Variable,
    Submit,
    Upload,
    // For the client a note is three objects.
    Note,
    NoteLine,
    NoteBox
};

// What a user has done to an object: its selection, its sorting, its value. Bookmarks and undo points copy
// it.
using State = QMap<QString, QStringList>;

// One object of a sheet, as plain data.
struct Object
{
    Kind kind;
    // Inside an embedded sheet, with that sheet's name and a "." in front.
    QString name;
    // The lines of its section; a key may stand several times.
    Pairs settings = {};
    State state = {};
    // In pixels of the screen that asks.
    QRect box = {};
    // What an author has chosen for it and its parts.
    QList<std::pair<Path, Format>> formats = {};

    // Any of them.
    bool is(std::same_as<Kind> auto... kinds) const { return ((kind == kinds) || ...); }
    bool isTable() const
    {
        return is(Kind::Table, Kind::Form, Kind::Embedded, Kind::Crosstab, Kind::Freehand);
    }
    bool isSelection() const { return is(Kind::List, Kind::Tree, Kind::Range, Kind::Calendar); }
    bool isMeter() const { return is(Kind::Gauge, Kind::Thermometer, Kind::Cylinder, Kind::Scale); }
    bool isOfANote() const { return is(Kind::Note, Kind::NoteLine, Kind::NoteBox); }

    QString get(const Word& key, const Word& otherwise = {}) const;
    QStringList all(const Word& key) const;
    bool has(const Word& key) const { return !get(key).isEmpty(); }
    bool isOn(const Word& key) const { return get(key) == u"yes"; }
    // The numbers of one line, parted by blanks.
    QList<double> numbers(const Word& key) const;
    Fields fields(const Word& key) const;
    // Throws when there is none.
    Field field(const Word& key) const;
    void set(const Word& key, const Word& value);

    Format formatOf(const Path& path) const;
    void setFormat(const Path& path, const Format& format);
    // With what was chosen for that part, and what the part takes from the whole.
    Look formatted(Look look, const Path& path) const;

    QStringList kept(const Word& key) const { return state.value(key); }
    QString keptText(const Word& key, const Word& otherwise = {}) const
    {
        return kept(key).value(0, otherwise);
    }
    // No values forget the key.
    void keep(const Word& key, const QStringList& values);
    void keepText(const Word& key, const Word& value) { keep(key, {value}); }
    // Rows of texts.
    QList<QStringList> keptRows(const Word& key) const;
    void keepRows(const Word& key, const QList<QStringList>& rows);
};
using Objects = std::vector<Object>;

// Puts some values of a field, a text each, under one name; the group is that name, then its members. The
// object keeps it, and a variable brings it into the queries.
void groupValues(Object& object, Field& field, const QStringList& group);
QList<QStringList> groupsOf(const Object& object, const Field& field);

// With its line and its box.
void addNote(Objects& objects, const Object& note);
// The objects of a dashboard's file, with those that captions, notes and embedded sheets bring along. Throws
// a `Fault` that says what is wrong with the file.
Objects readObjects(const Repository& repository, const QString& path);

}  // namespace sample
