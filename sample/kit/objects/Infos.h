#pragma once

#include "sample/kit/objects/Refs.h"
#include "sample/kit/sheet/Sheet.h"
#include "sample/kit/wire/Look.h"

namespace sample {

// The info of an object, which the client shows. Throws for a variable, since the client never sees those.
Element infoOf(const Sheet& sheet, const Object& object);
// The infos of the sheet itself.
Element viewsheetInfoOf(const Sheet& sheet);
Element ownInfoOf(const Sheet& sheet);

// An info that is being written. It begins with the properties that all objects have.
struct Info : Element
{
    Info(const Sheet& sheet, const Object& object, const QString& kind);

    // Writes the place in pixels and in cells of the grid.
    void place(const QRect& box);
    void dress(const Look& look, const Path& path = {Path::Whole});
    // Gives the object a white card below its title.
    void dressAsCard();
    // The client's name for the table that the data comes from.
    QString sourceOf() const;
    // Writes that name, and which objects follow the pointer.
    void bind();

    const Sheet& sheet;
    const Object& object;
};

}  // namespace sample
