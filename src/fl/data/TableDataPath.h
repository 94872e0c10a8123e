#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Comparable.h"
#include "fl/util/NamedKey.h"

namespace fl {

// Names one part of a table or of another object: its header, its detail rows, a group, a title, or the
// object as a whole. Within that part it stands for a row, for a column or, with neither flag, for a cell.
// Formats, highlights and hyperlinks are kept by these paths.
class TableDataPath : public XMLCloneable,
                      public Comparable,
                      public DataSerializable,
                      public NamedKey,
                      public platform::HasText
{
    CLASS_NAME(TableDataPath, XMLCloneable, "quorvane.fl.data.TableDataPath", "quorvane.report.TableDataPath")
public:
    static constexpr int HEADER = 256;
    static constexpr int DETAIL = 512;
    static constexpr int TRAILER = 1024;
    static constexpr int GRAND_TOTAL = TRAILER;
    static constexpr int GROUP_HEADER = 2048;
    static constexpr int SUMMARY = 4096;
    static constexpr int UNKNOWN = 8192;
    static constexpr int TITLE = 16384;
    static constexpr int CALENDAR_TITLE = TITLE | 1;
    static constexpr int YEAR_CALENDAR = TITLE | 2;
    static constexpr int MONTH_CALENDAR = TITLE | 4;
    static constexpr int OBJECT = 32768;
    // An object as a whole.
    static const Ref<TableDataPath> OBJECTPATH;

    // A path to a row.
    explicit TableDataPath(double level = -1, double type = DETAIL, double index = 0)
        : level(level), index(index), row(true), type(type)
    {}

    void clear();
    // Whether the part is neither a header nor detail, nor a group, a summary or a total.
    bool isSpecial() const;
    // The same part, whatever its data type.
    bool isSame(const TableDataPath& other) const;
    bool equals(const Value& other) const override;
    QString keyName() const override;
    double compareTo(const Value&) const override { return 0; }

    // What the user reads of a path: "Group Header-2", "Cell" and "A-B".
    Text getPathTypeString() const;
    Text getTypeString() const;
    Text getPathString() const;
    Text toText() const override;

    bool parseXML(const Xml& element) override;
    bool parseData(ByteReader& bytes) override;

    // The level of a group header or a summary; -1 for none.
    double level;
    // Tells rows apart that the texts in `path` don't name.
    double index;
    bool col = false;
    bool row;
    double type;
    // A name of `XSchema`.
    Text dtype = u"string";
    // What names the column or the cell within its part; a member may be none.
    List<Text> path = make<ListObject<Text>>();

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
