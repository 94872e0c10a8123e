#pragma once

#include "sample/kit/sheet/Layout.h"
#include "sample/kit/store/Database.h"

#include <QHash>

namespace sample {

// What the client knows of an object.
struct Shown
{
    Kind kind;
    int id;
    bool operator==(const Shown&) const = default;
};

// A dashboard that a user has open.
struct Sheet
{
    QString id;
    QString path;
    QString user;
    Database& data;
    // The lines of the file above its first object.
    Pairs settings;
    Objects objects;
    // The states with which it opens for users without bookmarks.
    QHash<QString, State> initial = {};
    Screen screen = {};
    int height = 0;
    bool showsNotes = true;
    // How often the sheet has been updated automatically. Queries can use it as ":Tick".
    int ticks = 0;
    // Whether an author has made the sheet, and whether it is being edited now.
    bool isDesigned = false;
    bool isEdited = false;
    // For a preview: its entry on the client, and the id of the sheet that it shows.
    Element entry = {};
    QString previewed = {};
    // How an author has laid it out for paper.
    Element printLayout = {};

    // Earlier and later states of the objects. The one at `point` is the present one.
    std::vector<Objects> history = {};
    qsizetype point = -1;
    // For an edited sheet: the undo point that was saved last, or -1 when it can no longer be reached.
    qsizetype savedPoint = 0;
    // The objects that the client has, by name.
    QHash<QString, Shown> shown = {};
    // What was last sent for each object, to find out which ones have changed.
    QHash<QString, QString> sent = {};
    // The rows of forms and embedded tables as the client has them, by name. Its row numbers mean these,
    // whatever others have stored since.
    QHash<QString, QList<QStringList>> sentRows = {};
    // What takes back all edits of an embedded table, by its name.
    QHash<QString, QList<Query>> resets = {};

    QString title() const { return path.section(u'/', -1); }
    // Both throw when there is no such object.
    const Object& object(const QString& name) const;
    Object& object(const QString& name);
    std::vector<const Object*> childrenOf(const Object& parent) const;
    // Whether it is the object of that name, or lies inside it at any depth.
    bool isWithin(const Object& object, const QString& name) const;
    // Whether the object, or a container around it, only shows as a tip.
    bool isHidden(const Object& object) const;

    // The values of inputs and variables, and the groups that an author has made of values. Those of the
    // object's own dashboard come before others with the same names.
    Variables variablesFor(const Object& object) const;
    Query queryFor(const Object& object, const QString& sql, const QVariantList& values = {}) const
    {
        return {sql, values, variablesFor(object)};
    }
    // The values that a line of the object stands for: the first column of the result if it begins with
    // SELECT, otherwise its parts.
    QStringList valuesOf(const Object& object, const QString& line) const;
    // What an input begins with.
    QStringList firstValuesOf(const Object& object) const;

    void layOut();
    // How high a group of buttons, or the card around it, must be for its labels.
    int heightForLabels(const Object& object, int width) const;
    // The states of all objects, which also hold the annotations themselves. Restoring them replaces those.
    QHash<QString, State> states() const;
    void restore(const QHash<QString, State>& states);
    // Adds an undo point if something has changed, which ends redoing.
    void remember();
    // Undoes or redoes a number of steps, as far as there are any.
    void step(int steps);
};

}  // namespace sample
