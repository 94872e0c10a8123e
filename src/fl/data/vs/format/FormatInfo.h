#pragma once

#include "fl/data/TableDataPath.h"
#include "fl/data/vs/format/VSCompositeFormat.h"

#include <QHash>

namespace fl {

// The formats of an object and of its parts, by data path, in the order in which they came.
class FormatInfo : public XMLCloneable, public AssetObject, public DataSerializable, public platform::HasText
{
    CLASS_NAME(FormatInfo, XMLCloneable, "quorvane.fl.data.vs.FormatInfo",
               "quorvane.uql.viewsheet.FormatInfo")
public:
    // None when the path has no format. With `isAlone` false the path is a part that looks like its object:
    // with every call its default layer takes over the object's looks, since those may have changed.
    Ref<VSCompositeFormat> getFormat(const TableDataPath& path, bool isAlone = true) const;
    // None as the format removes it. An equal path keeps its place.
    void setFormat(const Ref<TableDataPath>& path, const Ref<VSCompositeFormat>& format);
    // The paths themselves, not copies. Whoever changes one does so before calling anything else here.
    std::vector<Ref<TableDataPath>> getPaths() const;

    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    bool parseData(ByteReader& bytes) override;
    Text toText() const override;

private:
    struct Entry
    {
        Ref<TableDataPath> path;
        Ref<VSCompositeFormat> format;
    };

    // -1 where there is none.
    int placeOf(const TableDataPath& path) const;
    void forgetPlaces() const;
    Ref<VSCompositeFormat> find(const TableDataPath& path) const;

    std::vector<Entry> entries_;
    // The places of the first `indexed_` entries, by the names of their paths. It is made when there are
    // many.
    mutable QHash<QString, int> places_;
    mutable int indexed_ = 0;
};

}  // namespace fl
