#pragma once

#include "sample/kit/sheet/Object.h"
#include "sample/kit/sheet/Source.h"

namespace sample {

// Where an object takes its data from. The client edits it in the object's info; on the server it is the
// lines of any dashboard's object.
struct Binding
{
    // A field by its name, the new name that an author gives it, and the values that are grouped: each group's
    // name, then its members.
    struct Use
    {
        QString name;
        QString alias = {};
        QList<QStringList> groups = {};

        bool operator==(const Use&) const = default;
    };

    // The table, as authors see it.
    QString source = {};
    // By the keys of the lines: "column", "x", "measure" ...
    QMap<QString, QList<Use>> uses = {};

    bool operator==(const Binding&) const = default;
};

// As an info has it. Throws for what can't be shown.
Binding bindingIn(const Object& object, const Element& info);
// Throws for a table or a column that there isn't. What it still needs shows nothing until it is bound, too.
void bind(Object& object, const Binding& binding, const QList<Source>& sources);

}  // namespace sample
