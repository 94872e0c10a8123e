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
    // For the client, an annotation consists of three objects.
    Note,
    NoteLine,
    NoteBox
};

// What users have changed in an object, such as its selection, sorting or value. Bookmarks and undo points
// store copies of this.
using State = QMap<QString, QStringList>;

// An object on a sheet, as plain data.
struct Object
{
    Kind kind;
    // The name. Inside an embedded sheet, it begins with the name of that sheet and a dot.
    QString name;
    // The lines of its section in the file. A key may occur several times.
    Pairs settings = {};
    State state = {};
    // In pixels of the client's screen.
    QRect box = {};
    // The formats that an author has chosen for the object and its parts.
    QList<std::pair<Path, Format>> formats = {};
    // Tells it apart from all others, also after an author has given it another name.
    int id = newId();

    // Whether the object is of any of these kinds.
    bool is(std::same_as<Kind> auto... kinds) const { return ((kind == kinds) || ...); }
    bool isTable() const
    {
        return is(Kind::Table, Kind::Form, Kind::Embedded, Kind::Crosstab, Kind::Freehand);
    }
    bool isSelection() const { return is(Kind::List, Kind::Tree, Kind::Range, Kind::Calendar); }
    // Whether users can give it a value.
    bool isInput() const
    {
        return is(Kind::Combo, Kind::Radios, Kind::Checks, Kind::Slider, Kind::Spinner, Kind::Input,
                  Kind::Variable);
    }
    bool isMeter() const { return is(Kind::Gauge, Kind::Thermometer, Kind::Cylinder, Kind::Scale); }
    bool isOfANote() const { return is(Kind::Note, Kind::NoteLine, Kind::NoteBox); }

    QString get(const Word& key, const Word& otherwise = {}) const;
    QStringList all(const Word& key) const;
    bool has(const Word& key) const { return !get(key).isEmpty(); }
    bool isOn(const Word& key) const { return get(key) == u"yes"; }
    // The numbers in a line, which are separated by blanks.
    QList<double> numbers(const Word& key) const;
    Fields fields(const Word& key) const;
    // Throws when there is no such field.
    Field field(const Word& key) const;
    void set(const Word& key, const Word& value);

    Format formatOf(const Path& path) const;
    void setFormat(const Path& path, const Format& format);
    // Adds the format that was chosen for a part, and what the part inherits from the object.
    Look formatted(Look look, const Path& path) const;

    QStringList kept(const Word& key) const { return state.value(key); }
    QString keptText(const Word& key, const Word& otherwise = {}) const
    {
        return kept(key).value(0, otherwise);
    }
    // An empty list removes the key.
    void keep(const Word& key, const QStringList& values);
    void keepText(const Word& key, const Word& value) { keep(key, {value}); }
    // Several rows of texts.
    QList<QStringList> keptRows(const Word& key) const;
    void keepRows(const Word& key, const QList<QStringList>& rows);

    static int newId();
};
using Objects = std::vector<Object>;

// Gives another object its new name in a state that refers to it.
void renameIn(State& state, const QString& from, const QString& to);
// Combines some values of a field under one name. The group consists of that name and its members. It is
// stored in the object, and passed to queries as a variable.
void groupValues(Object& object, Field& field, const QStringList& group);
QList<QStringList> groupsOf(const Object& object, const Field& field);

// Adds an annotation with its line and its box.
void addNote(Objects& objects, const Object& note);
// Reads the objects of a dashboard, including those for captions, annotations and embedded sheets. Throws a
// `Fault` that explains what is wrong with the file.
Objects readObjects(const Repository& repository, const QString& path);

}  // namespace sample
