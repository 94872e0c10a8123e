#include "fl/data/TableDataPath.h"

#include "fl/data/XSchema.h"
#include "fl/util/Fields.h"

namespace fl {

const Ref<TableDataPath> TableDataPath::OBJECTPATH = make<TableDataPath>(-1, OBJECT);

void TableDataPath::clear()
{
    level = -1;
    index = 0;
    col = row = false;
    type = DETAIL;
    dtype = XSchema::STRING;
    path = make<ListObject<Text>>();
}

bool TableDataPath::isSpecial() const
{
    return type != HEADER && type != DETAIL && type != TRAILER && type != GROUP_HEADER && type != SUMMARY;
}

bool TableDataPath::isSame(const TableDataPath& other) const
{
    return type == other.type && level == other.level && index == other.index && col == other.col &&
           row == other.row && path->items() == other.path->items();
}

bool TableDataPath::equals(const Value& other) const
{
    const Ref<TableDataPath> path = other.object<TableDataPath>();
    return path && isSame(*path);
}

bool TableDataPath::parseXML(const Xml& element)
{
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
