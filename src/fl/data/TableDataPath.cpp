/*
 * Addresses a part of a table by type, level, index, row or column flag and a path of names, and
 * turns that address into a comparison, a key and a text for the user. Both ways of reading clear
 * the object first, so one that is reused carries nothing over. The comparison and the key use the
 * same fields and have to change together.
 */
#include "fl/data/TableDataPath.h"

#include "fl/ContextManager.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"
#include "fl/util/XSchema.h"

namespace fl {

using platform::numberText;
using platform::toInt32;

const Ref<TableDataPath> TableDataPath::OBJECTPATH = make<TableDataPath>(-1, OBJECT);

void TableDataPath::clear()
{
    level = -1;
    index = 0;
    col = row = false;
    type = DETAIL;
    dtype = XSchema::STRING;
    // A filled list is replaced and not emptied, so whoever else holds it keeps its items.
    if (!path->isEmpty())
        path = make<ListObject<Text>>();
}

bool TableDataPath::isSpecial() const
{
    return type != HEADER && type != DETAIL && type != TRAILER && type != GROUP_HEADER && type != SUMMARY;
}

bool TableDataPath::isSame(const TableDataPath& other) const
{
    // The data type is left out: paths that differ only in dtype are the same.
    return type == other.type && level == other.level && index == other.index && col == other.col &&
           row == other.row && path->items() == other.path->items();
}

QString TableDataPath::keyName() const
{
    QString name;
    // The space after each number keeps neighbours apart; without it 1, 12 and 11, 2 would run
    // together.
    for (const double number : {type, level, index, double(col), double(row)})
        name += numberText(number).string() + u' ';
    // The length before each part keeps the key unambiguous whatever the parts contain: "ab", "c"
    // gives "2:ab1:c", while "a", "bc" gives "1:a2:bc".
    for (const Text& part : *path)
        name += (part ? QString::number(part.length()) : QString()) + u':' + part.string();
    return name;
}

bool TableDataPath::equals(const Value& other) const
{
    const Ref<TableDataPath> path = other.object<TableDataPath>();
    return path && isSame(*path);
}

Text TableDataPath::getPathTypeString() const
{
    const auto ofLevel = [&](const Text& key) {
        const Text text = ContextManager::getString(key);
        // Level 1 adds "-1" to the text; a negative level, as clear sets it, adds nothing.
        return level >= 0 ? text + u"-" + numberText(level) : text;
    };
    switch (toInt32(type)) {
        case HEADER:
        case CALENDAR_TITLE:
            return ContextManager::getString(u"Header");
        case DETAIL:
        case YEAR_CALENDAR:
        case MONTH_CALENDAR:
            return ContextManager::getString(u"Detail");
        case GRAND_TOTAL:
            return ContextManager::getString(u"Grand Total");
        case GROUP_HEADER:
            return ofLevel(u"Group Header");
        case SUMMARY:
            return ofLevel(u"Summary");
    }
    return u"";
}

Text TableDataPath::getTypeString() const
{
    // The row flag wins if both flags are set.
    if (row)
        return ContextManager::getString(u"Row");
    return ContextManager::getString(col ? Text(u"Column") : Text(u"Cell"));
}

Text TableDataPath::getPathString() const
{
    return Tool::arrayToString(path, u"-");
}

Text TableDataPath::toText() const
{
    if (type == CALENDAR_TITLE || type == YEAR_CALENDAR || type == MONTH_CALENDAR)
        return getPathTypeString();
    const Text text = getPathTypeString() + u" " + getTypeString();
    if (!path->isEmpty())
        return text + u" [" + getPathString() + u"]";
    // The index shows only for a row without a path, for example "Detail Row-2".
    return row ? text + u"-" + numberText(index) : text;
}

bool TableDataPath::parseXML(const Xml& element)
{
    // Clearing comes first, so a read that fails can't leave parts of the former address behind.
    clear();
    return XMLCloneable::parseXML(element);
}

bool TableDataPath::parseData(ByteReader& bytes)
{
    clear();
    return readData(bytes);
}

void TableDataPath::describe(Fields& f)
{
    f.required("Invalid table data path node found: ").plainElement("tableDataPath");
    f.required("Invalid level node found!").filled().child("level", level);
    f.required("Invalid index node found!").filled().child("index", index);
    f.required("Invalid col node found!").child("col", col);
    f.required("Invalid row node found!").child("row", row);
    f.required("Invalid type node found!").filled().child("type", type);
    f.required("Invalid dtype node found!").kept().child("dtype", dtype);
    f.required("Invalid path node found: ").always().filled().list("path", "aPath", path);
}

}  // namespace fl
