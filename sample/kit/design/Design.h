#pragma once

#include "sample/kit/sheet/Layout.h"
#include "sample/kit/sheet/Source.h"

namespace sample {

// What a viewsheet that an author makes has besides its objects. Those are the ones of any dashboard, each
// with a line "at" that counts from the sheet's corner.
struct Design
{
    // The entry of the table or worksheet that it is built on, and the tables that this brings.
    Element base;
    QList<Source> sources;
    // As the client wrote them.
    Element layouts;
    // Whether a column is offered as a measure, by its path, where the author has changed that.
    QHash<QString, bool> measures = {};
};

struct SavedDesign
{
    Design design;
    Objects objects;
};

// One that an author has open, beside its sheet.
struct Draft
{
    Design design;
    // Until it is first saved, its path is only a title.
    bool isNamed = false;
};

// The kinds of screens that there are layouts for, and what a new sheet has: an empty layout for each, and
// one for paper.
Element devices();
Element newLayouts();
// Nameless when there is none, with anything in it, for a screen of that width in dp.
const Element& layoutFor(const Element& layouts, double width);
// The objects as a layout for a device has them; as they are when it is empty.
Objects arrangedFor(const Objects& objects, const Element& layout);

}  // namespace sample
