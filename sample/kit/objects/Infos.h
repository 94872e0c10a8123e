#pragma once

#include "sample/kit/objects/Refs.h"
#include "sample/kit/sheet/Sheet.h"
#include "sample/kit/wire/Look.h"

namespace sample {

// What the client is told about an object. Throws for a variable, which it never sees.
Element infoOf(const Sheet& sheet, const Object& object);
// The same about the sheet itself.
Element viewsheetInfoOf(const Sheet& sheet);
Element ownInfoOf(const Sheet& sheet);

// An info while it is written: it begins with what all objects have.
struct Info : Element
{
    Info(const Sheet& sheet, const Object& object, const QString& kind);

    // In pixels, and in cells of the grid below them.
    void place(const QRect& box);
    void dress(const Look& look, const Path& path = {Path::Whole});
    // On paper, below its title.
    void dressAsCard();
    // The table that its data comes from, as the client knows it.
    QString sourceOf() const;
    // That, and which objects follow the finger on it.
    void bind();

    const Sheet& sheet;
    const Object& object;
};

}  // namespace sample
