#pragma once

#include "fl/data/HighlightLists.h"

namespace fl {

class HighlightGroup;

// The highlights of a table by its parts, and what the server offers for editing them.
class TableHighlightAttr : public XMLCloneable
{
    CLASS_NAME(TableHighlightAttr, XMLCloneable, "quorvane.fl.data.TableHighlightAttr",
               "quorvane.report.internal.table.TableHighlightAttr")
public:
    // What highlights can use: fonts, parts of the table, and fields for each part. It comes apart from the
    // highlights.
    const Ref<FontItemList> afonts = make<FontItemList>();
    const Ref<PathItemList> apaths = make<PathItemList>();
    const Ref<HLFieldItemList> ahlflds = make<HLFieldItemList>();

    bool parseAvailableFonts(const Xml& element) { return afonts->parseXML(element); }
    bool parseAvailablePaths(const Xml& element) { return apaths->parseXML(element); }
    bool parseAvailableHLFields(const Xml& element) { return ahlflds->parseXML(element); }
    Ref<ValueList> getAvailableFields(const Ref<TableDataPath>& path) const;

    Ref<HighlightGroup> getHighlight(const Ref<TableDataPath>& path) const;
    // None takes the part's group out.
    void setHighlight(const Ref<TableDataPath>& path, const Ref<HighlightGroup>& group);
    // The groups of all parts.
    std::vector<Ref<HighlightGroup>> groups() const;
    // These two look at the default level of every group.
    bool containsHighlight(const Text& name) const;
    void removeHighlight(const Text& name);
    // "highlight1" and so on, the first that is free in every group.
    Text getNextName() const;
    void clear() { map_.clear(); }

    // A record for each highlight: `label`, `data` (a copy), `path` and `flds`.
    Ref<ValueList> toView() const;
    // The parts of the table as a tree of records with `label` and `children`. The record of a part also has
    // its path, as `data` and `path`, and a format for it, as `tfmt`.
    Ref<ValueList> toDataPathView() const;

    bool parseXML(const Xml& element) override;

protected:
    void describe(Fields& f) override;

private:
    bool readGroup(const Xml& element);

    // From `TableDataPath` to `HighlightGroup`.
    SimpleMap map_;
};

}  // namespace fl
