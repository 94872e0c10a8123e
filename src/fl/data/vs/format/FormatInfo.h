#pragma once

#include "fl/data/TableDataPath.h"
#include "fl/data/vs/format/VSCompositeFormat.h"

namespace fl {

// The formats of an object and of its parts, by data path, in the order in which they came.
class FormatInfo : public XMLCloneable, public AssetObject, public DataSerializable, public platform::HasText
{
    CLASS_NAME(FormatInfo, XMLCloneable, "quorvane.fl.data.vs.FormatInfo",
               "quorvane.uql.viewsheet.FormatInfo")
public:
    // None when there is none for the path. A part that looks like its object is asked for with `isAlone`
    // false: its default layer then takes over the object's looks, with every call, since those may have
    // changed.
    Ref<VSCompositeFormat> getFormat(const TableDataPath& path, bool isAlone = true) const;
    // None removes it. An equal path keeps its place.
    void setFormat(const Ref<TableDataPath>& path, const Ref<VSCompositeFormat>& format);
    // The paths themselves.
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

    Ref<VSCompositeFormat> find(const TableDataPath& path) const;

    std::vector<Entry> entries_;
};

}  // namespace fl
