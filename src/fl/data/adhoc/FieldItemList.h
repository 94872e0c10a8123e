#pragma once

#include "fl/util/ItemList.h"

namespace fl {

class DataRef;

// The fields that the formula editor offers, in folders. The list itself holds the folders' names.
class FieldItemList : public ItemList
{
    CLASS_NAME(FieldItemList, ItemList, "quorvane.fl.data.adhoc.FieldItemList")
public:
    // Replaces the folder of that name, or adds one.
    void addFields(const Text& folder, const List<Ref<DataRef>>& fields);
    void clear();

    // Whether no field has the attribute of this one.
    bool isFieldNameValid(const Ref<DataRef>& field) const;
    // The fields of the folder "Query Fields".
    List<Ref<DataRef>> getQueryFields() const;
    // None when there is no such one, and for a ref that is no `Field`.
    Ref<DataRef> getField(const Text& folder, int index) const;

    // A level of the tree: the folders, or the fields of one, as records with `name`, `label`, `description`
    // and, for a field, a copy of it as `data`.
    Ref<ValueList> getTreeModel(const Text& folder = {}) const;
    // The folders as records with `label`, `description` and `children`. In `toView` each node has a `name`,
    // and the node of a field a copy of it as `data`. In `toDataProvider` `data` is a key such as "Table^1".
    Ref<ValueList> toView() const;
    Ref<ValueList> toDataProvider() const;
    // All fields as records with `label` and, as `data`, a copy.
    Ref<ValueList> toFieldsList() const;

    // The list goes back as the server sent it, without what was added here.
    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override { return parent.append(received_.clone()); }

private:
    struct Entry
    {
        Ref<DataRef> field;
        Text description;
    };
    struct Folder
    {
        Text name;
        Text view;
        Text description;
        std::vector<Entry> entries;
    };
    // -1 when there is none.
    int indexOf(const Text& folder) const;
    Folder& ensureFolder(const Text& name, const Text& view, const Text& description);

    std::vector<Folder> folders_;
    Xml received_{"Fields"};
};

}  // namespace fl
