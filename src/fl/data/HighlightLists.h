#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/SimpleMap.h"

namespace fl {

class TableDataPath;

// A list that goes back to the server as it came, whatever was changed in it.
class ReceivedList : public XMLCloneable
{
    CLASS_NAME(ReceivedList, XMLCloneable, "quorvane.fl.data.ReceivedList")
public:
    Ref<ValueList> values = make<ValueList>();

    void clear() { values->clear(); }
    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;

protected:
    // None for an element that can't be read, which ends the read.
    virtual Value readItem(const Xml& element) const { return {}; }

private:
    Xml received_;
};

// The parts of a table that can have highlights, as `TableDataPath`.
class PathItemList : public ReceivedList
{
    CLASS_NAME(PathItemList, ReceivedList, "quorvane.fl.data.PathItemList")
public:
    bool contains(const Ref<TableDataPath>& path) const;

protected:
    Value readItem(const Xml& element) const override;
};

// The fonts that a highlight can have, as records with `label` and `data`, both the name.
class FontItemList : public ReceivedList
{
    CLASS_NAME(FontItemList, ReceivedList, "quorvane.fl.data.FontItemList")
protected:
    Value readItem(const Xml& element) const override;
};

// For each part of a table the fields that the conditions of its highlights can test. Never sent back.
class HLFieldItemList : public XMLCloneable
{
    CLASS_NAME(HLFieldItemList, XMLCloneable, "quorvane.fl.data.HLFieldItemList")
public:
    // From `TableDataPath` to a list of fields.
    SimpleMap map;

    void clear() { map.clear(); }
    bool parseXML(const Xml& element) override;
};

}  // namespace fl
