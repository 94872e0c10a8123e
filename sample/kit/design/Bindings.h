#pragma once

#include "sample/kit/sheet/Object.h"
#include "sample/kit/sheet/Source.h"

namespace sample {

// Where an object takes its data from. On the client it is part of the object's info. On the server it is
// written as in the file of any dashboard.
struct Binding
{
    // A field that is used, the name that an author has given it, and its groups of values. Each group begins
    // with its name, followed by its members.
    struct Use
    {
        QString name;
        QString alias = {};
        QList<QStringList> groups = {};

        bool operator==(const Use&) const = default;
    };

    // The name of the table that authors see.
    QString source = {};
    // The fields by their keys: "column", "x", "measure" and others.
    QMap<QString, QList<Use>> uses = {};

    bool operator==(const Binding&) const = default;
};

// Reads the binding from an info of the client. Throws when it can't be shown.
Binding bindingIn(const Object& object, const Element& info);
// Binds an object. Throws when there is no such table or column. As long as something is missing, the object
// stays empty.
void bind(Object& object, const Binding& binding, const QList<Source>& sources);

}  // namespace sample
