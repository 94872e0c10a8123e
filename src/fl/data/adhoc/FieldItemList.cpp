/*
 * Keeps fields in named folders and turns them into record trees and lists for display. Folders
 * come from the server's XML or from addFields(), and both go through ensureFolder(), which keeps
 * the inherited list of names in step with the folders. The views are built anew on each call and
 * hold copies of the fields, while getField() and getQueryFields() hand out the stored ones. The
 * received XML is kept beside the folders and is what gets written back.
 */
#include "fl/data/adhoc/FieldItemList.h"

#include "fl/data/BindingFields.h"
#include "fl/data/graph/XAggregateRef.h"
#include "fl/data/ws/AggregateRef.h"

namespace fl {

namespace {

Text viewOf(const Ref<DataRef>& field)
{
    const Text view = field->toView();
    return view.isFilled() ? view : field->toString();
}

// Inside its folder a column needs no entity.
Text labelIn(const Text& folder, const Ref<DataRef>& field)
{
    // With the folder "Orders" the view "Orders.Price" is cut by 7 characters to "Price". This
    // relies on the view starting with the folder's view and one separator; a column without an
    // entity, or with a source, keeps its full view.
    const Text view = viewOf(field);
    const auto* column = as<BaseField>(field);
    const bool isCut = column && column->getEntity() && !column->getSource(true);
    return isCut ? Text(view.string().mid(folder.length() + 1)) : view;
}

// A measure of two columns reads like "Correlation(Price, Quantity)", and one without a second
// column like "Sum(Price)". An AggregateRef gives its own text, and other fields just their name.
Text expressionOf(const Ref<DataRef>& field)
{
    if (const auto* measure = as<XAggregateRef>(field)) {
        const Ref<DataRef> second = measure->getSecondaryColumn();
        const Ref<AggregateFormula> formula = measure->getFormula();
        return (formula ? formula->getName() : Text()) + u"(" + field->getName() +
               (second ? u", " + second->getName() : Text()) + u")";
    }
    return as<AggregateRef>(field) ? field->toString() : field->getName();
}

Ref<Record> nodeOf(const Text& label, const Text& description)
{
    return recordOf({{u"label", label}, {u"description", description.orElse(u"")}});
}

}  // namespace

int FieldItemList::indexOf(const Text& name) const
{
    const auto found = std::find_if(folders_.begin(), folders_.end(),
                                    [&](const Folder& folder) { return folder.name == name; });
    return found == folders_.end() ? -1 : int(found - folders_.begin());
}

// A folder that exists is returned untouched: the view and description given here count only for a
// new one. The reference points into the vector, so it must not be used after another folder has
// been added.
FieldItemList::Folder& FieldItemList::ensureFolder(const Text& name, const Text& view,
                                                   const Text& description)
{
    if (const int index = indexOf(name); index >= 0)
        return folders_[std::size_t(index)];
    addItem(name);
    return folders_.emplace_back(Folder{name, view, description, {}});
}

void FieldItemList::addFields(const Text& name, const List<Ref<DataRef>>& fields)
{
    Folder& folder = ensureFolder(name, name, u"");
    // A folder that was there loses its entries and description but keeps its place, and its name
    // isn't listed twice.
    folder = {name, name, u"", {}};
    for (const Ref<DataRef>& field : *fields)
        folder.entries.push_back({field, {}});
}

void FieldItemList::clear()
{
    ItemList::clear();
    folders_.clear();
    // Writing after this gives an empty "Fields" element instead of what was received earlier.
    received_ = Xml("Fields");
}

// Only attributes are compared, across all folders, so equal names in different entities clash. A
// field that is itself in the list clashes with itself.
bool FieldItemList::isFieldNameValid(const Ref<DataRef>& field) const
{
    return std::none_of(folders_.begin(), folders_.end(), [&](const Folder& folder) {
        return std::any_of(folder.entries.begin(), folder.entries.end(), [&](const Entry& entry) {
            return entry.field->getAttribute() == field->getAttribute();
        });
    });
}

// The list is new but the fields in it are the stored ones, so a change to one shows in the
// folder. Without the folder the list is empty.
List<Ref<DataRef>> FieldItemList::getQueryFields() const
{
    const auto fields = make<ListObject<Ref<DataRef>>>();
    if (const int index = indexOf(u"Query Fields"); index >= 0) {
        for (const Entry& entry : folders_[std::size_t(index)].entries)
            fields->add(entry.field);
    }
    return fields;
}

Ref<DataRef> FieldItemList::getField(const Text& name, int index) const
{
    const int place = indexOf(name);
    // The folder is tested first, since its entries can be counted only once it is known to exist.
    if (place < 0 || index < 0 || index >= int(folders_[std::size_t(place)].entries.size()))
        return {};
    const Ref<DataRef>& field = folders_[std::size_t(place)].entries[std::size_t(index)].field;
    return as<Field>(field) ? field : Ref<DataRef>();
}

Ref<ValueList> FieldItemList::getTreeModel(const Text& name) const
{
    const auto nodes = make<ValueList>();
    // The record is taken back from the list, so that the name and later the data are put on the
    // node the list holds.
    const auto add = [&](const Text& name, const Text& label, const Text& description) {
        nodes->add(nodeOf(label, description));
        const Ref<Record> node = nodes->items().back().record();
        node->put(u"name", name);
        return node;
    };
    if (!name) {
        for (const Folder& folder : folders_)
            add(folder.name, folder.name, folder.description);
    } else if (const int index = indexOf(name); index >= 0) {
        // The copy keeps changes made through the tree away from the stored field. A folder name
        // that isn't known gives an empty list.
        for (const auto& [field, description] : folders_[std::size_t(index)].entries)
            add(field->toString(), viewOf(field), description)->put(u"data", cloneOf(field));
    }
    return nodes;
}

Ref<ValueList> FieldItemList::toView() const
{
    const auto nodes = make<ValueList>();
    for (const Folder& folder : folders_) {
        // Names come from positions, counted before the node is added: the second field of the
        // first folder is "folder_0_field_1".
        const Text name = u"folder_" + platform::numberText(nodes->size());
        const auto fields = make<ValueList>();
        for (const auto& [field, description] : folder.entries) {
            const Ref<Record> node = nodeOf(viewOf(field), description);
            node->put(u"name", name + u"_field_" + platform::numberText(fields->size()));
            node->put(u"data", cloneOf(field));
            node->put(u"expression", expressionOf(field));
            const auto* aggregate = as<AggregateRef>(field);
            // Only aggregates get this entry. It is false for an XAggregateRef that is no
            // AggregateRef.
            if (aggregate || as<XAggregateRef>(field))
                node->put(u"useragg", aggregate && aggregate->isUserCreate());
            fields->add(node);
        }
        const Ref<Record> node = nodeOf(folder.view, folder.description);
        node->put(u"name", name);
        node->put(u"children", fields);
        nodes->add(node);
    }
    return nodes;
}

Ref<ValueList> FieldItemList::toDataProvider() const
{
    const auto nodes = make<ValueList>();
    for (const Folder& folder : folders_) {
        const auto fields = make<ValueList>();
        for (const auto& [field, description] : folder.entries) {
            const Ref<Record> node = nodeOf(labelIn(folder.view, field), description);
            // The key holds the folder's name, not its view, and the position from 0, the two
            // values that getField() takes. "Table^1" is thus the second field of "Table".
            node->put(u"data", folder.name + u"^" + platform::numberText(fields->size()));
            node->put(u"expression", field->getName());
            fields->add(node);
        }
        const Ref<Record> node = nodeOf(folder.view, folder.description);
        node->put(u"children", fields);
        nodes->add(node);
    }
    return nodes;
}

// The folders are flattened in their order, and neither their names nor the descriptions are
// passed on.
Ref<ValueList> FieldItemList::toFieldsList() const
{
    const auto nodes = make<ValueList>();
    for (const Folder& folder : folders_) {
        for (const Entry& entry : folder.entries)
            nodes->add(recordOf({{u"label", viewOf(entry.field)}, {u"data", cloneOf(entry.field)}}));
    }
    return nodes;
}

bool FieldItemList::parseXML(const Xml& element)
{
    clear();
    // A copy, taken before anything is read, so it also keeps the elements that are skipped below.
    received_ = element.clone();
    for (const Xml& child : elements(element)) {
        // Two elements of the same name end up in one folder, under the view and description of
        // the first.
        Folder& folder =
            ensureFolder(child.attribute("name"), child.attribute("view"), child.attribute("description"));
        for (const Xml& field : elements(child)) {
            if (!field.hasAttribute("class"))
                continue;
            // A field whose class nobody registered is left out.
            Ref<DataRef> ref;
            // A failure stops the reading at once, and the folders filled so far stay.
            if (!AbstractDataRef::readDataRef(field, ref))
                return false;
            if (ref)
                folder.entries.push_back({ref, field.attribute("description")});
        }
    }
    return true;
}

}  // namespace fl
