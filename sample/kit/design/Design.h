#pragma once

#include "sample/kit/sheet/Layout.h"
#include "sample/kit/sheet/Source.h"

namespace sample {

// What a viewsheet made by an author has in addition to its objects. The objects are those of any dashboard,
// except that each has a line "at", which is counted from the corner of the sheet.
struct Design
{
    // The entry of the table or worksheet that the viewsheet is based on, and the tables that it offers.
    Element base;
    QList<Source> sources;
    // The layouts, as the client has written them.
    Element layouts;
    // The paths of columns for which the author has changed whether they are measures.
    QHash<QString, bool> measures = {};
};

struct SavedDesign
{
    Design design;
    Objects objects;
};

// A viewsheet that an author has open, in addition to its `Sheet`.
struct Draft
{
    Design design;
    // What this author knows to be saved under its path. Until it is saved for the first time, the path is
    // only a title.
    QByteArray saved = {};

    bool isNamed() const { return !saved.isEmpty(); }
};

// The kinds of screens that there are layouts for, and what a new sheet has: an empty layout for each, and
// one for paper.
Element devices();
Element newLayouts();
// The layout for a screen of that width in dp, unless it is empty. If there is none, the result has no name.
const Element& layoutFor(const Element& layouts, double width);
bool isFilled(const Element& layout);
// The objects as a layout for a device has them; as they are when it is empty.
Objects arrangedFor(const Objects& objects, const Element& layout);

}  // namespace sample
