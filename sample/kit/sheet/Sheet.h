#pragma once

#include "sample/kit/sheet/Layout.h"
#include "sample/kit/store/Database.h"

#include <QHash>

namespace sample {

// A dashboard that somebody has open.
struct Sheet
{
    QString id;
    QString path;
    QString user;
    Database& data;
    // The lines of its file above the first object.
    Pairs settings;
    Objects objects;
    // The states with which it opens for somebody who has no bookmarks.
    QHash<QString, State> initial = {};
    Screen screen = {};
    int height = 0;
    bool showsNotes = true;
    // How often it has been updated by its interval: ":Tick" in its queries.
    int ticks = 0;
    // An author has made it, and is at work on it.
    bool isDesigned = false;
    bool isEdited = false;
    // Of a preview: how the client knows it, and the id of the sheet that it shows.
    Element entry = {};
    QString previewed = {};
    // How an author has laid it out for paper.
    Element printLayout = {};

    // Earlier and later states of the objects; the one at `point` is the present.
    std::vector<Objects> history = {};
    qsizetype point = -1;
    // Of one that is edited: where it was saved, or -1 when undoing and redoing no longer lead there.
    qsizetype savedPoint = 0;
    // The kinds of the objects that the client has, by their names.
    QHash<QString, Kind> shown = {};
    // What it has of each, to tell which ones have changed.
    QHash<QString, QString> sent = {};

    QString title() const { return path.section(u'/', -1); }
    // Both throw when there is none.
    const Object& object(const QString& name) const;
    Object& object(const QString& name);
    std::vector<const Object*> childrenOf(const Object& parent) const;
    // Whether it is that object, or lies in it at any depth.
    bool isWithin(const Object& object, const QString& name) const;
    // It, or what it lies in, shows only as a tip.
    bool isHidden(const Object& object) const;

    // The values of its inputs and variables, and the groups that an author has made of values.
    Variables variables() const;
    Query query(const QString& sql, const QVariantList& values = {}) const
    {
        return {sql, values, variables()};
    }
    // What a line stands for: the first column of a query that begins with SELECT, else its parts.
    QStringList valuesOf(const QString& line) const;

    void layOut();
    QHash<QString, State> states() const;
    void restore(const QHash<QString, State>& states);
    // Makes the present an undo point unless it is one, and forgets what could be redone.
    void remember();
    // Back or forward; nothing happens beyond the ends.
    void step(int steps);
};

}  // namespace sample
