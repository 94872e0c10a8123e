/*
 * Carries the requests that open, list, search and change the assets of the repository, and a few
 * about worksheet contents. Plain arguments go under keys in the constructor. Lists of entries and
 * of variable values are fields, written as XML nodes of their own. The tree requests build on one
 * another, from EntriesEvent through RefreshTreeEvent to its variants, and each level adds its
 * keys to those below. A request that changes assets takes a finished RefreshTreeEvent and stores
 * it inside itself, so that one has to be made first.
 */
#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/control/OpenSheetEvent.h"

namespace fl {

class AssetEntry;
class VariableValue;

// Requests for the repository of assets. A request that changes it carries, as `event`, the refresh of the
// tree that is to follow.

// Opens a worksheet for editing.
class OpenWorksheetEvent : public OpenSheetEvent
{
    CLASS_NAME(OpenWorksheetEvent, OpenSheetEvent, "quorvane.fl.control.ws.event.OpenWorksheetEvent",
               "quorvane.report.composition.event.OpenWorksheetEvent")
public:
    using OpenSheetEvent::OpenSheetEvent;
};

// Adds nothing but its name. It serves as a base, also for EntriesEvent, and so decides which
// requests count as repository events.
class AssetRepositoryEvent : public AssetEvent
{
    CLASS_NAME(AssetRepositoryEvent, AssetEvent, "quorvane.fl.control.AssetRepositoryEvent",
               "quorvane.report.composition.AssetRepositoryEvent")
};

// The base of requests with a list of entries. No list at all means something else than an empty one.
template <class Base>
class EntriesEvent : public Base
{
    // Has one name only, with none for the server. The classes derived from it bring their own.
    CLASS_NAME(EntriesEvent, Base, "quorvane.fl.control.ws.event.EntriesEvent")
public:
    explicit EntriesEvent(const List<Ref<AssetEntry>>& entries = {}) : entries(entries) {}

    // Public, so it can be changed after the event is made. What counts is its state when
    // writeContents runs.
    List<Ref<AssetEntry>> entries;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

// Asks for the tree with the given folders open.
class RefreshTreeEvent : public EntriesEvent<AssetRepositoryEvent>, public BinaryEvent
{
    // EntriesEvent without arguments is the name inherited from the base, here
    // EntriesEvent<AssetRepositoryEvent>. In ChangeAssetEvent the same word means
    // EntriesEvent<AssetEvent>.
    CLASS_NAME(RefreshTreeEvent, EntriesEvent, "quorvane.fl.control.ws.event.RefreshTreeEvent",
               "quorvane.report.composition.event.RefreshTreeEvent")
public:
    explicit RefreshTreeEvent(const List<Ref<AssetEntry>>& entries = {});
};

// The same for a node that the user opens and whose contents are still to come.
class RefreshTreeEvent2 : public RefreshTreeEvent
{
    CLASS_NAME(RefreshTreeEvent2, RefreshTreeEvent, "quorvane.fl.control.ws.event.RefreshTreeEvent2",
               "quorvane.report.composition.event.RefreshTreeEvent2")
public:
    // The two flags are sent even when false, but the selector only when it is a number.
    explicit RefreshTreeEvent2(const List<Ref<AssetEntry>>& entries = {}, bool folderInclude = false,
                               bool showReportScope = false, double selector = kNaN);
};

// A full tree refresh with one more key, so it also has the flags that RefreshTreeEvent sets.
class RefreshDataSourceTreeEvent : public RefreshTreeEvent
{
    CLASS_NAME(RefreshDataSourceTreeEvent, RefreshTreeEvent,
               "quorvane.fl.control.ws.event.RefreshDataSourceTreeEvent",
               "quorvane.report.composition.event.RefreshDataSourceTreeEvent")
public:
    explicit RefreshDataSourceTreeEvent(const List<Ref<AssetEntry>>& entries = {},
                                        const Text& dataSource = {})
        : RefreshTreeEvent(entries)
    {
        putObject(u"dataSource", dataSource);
    }
};

// Asks for a tree of the assets that match a text; `entries` are the folders of the result to show open.
class SearchTreeEvent : public EntriesEvent<AssetRepositoryEvent>
{
    CLASS_NAME(SearchTreeEvent, EntriesEvent, "quorvane.fl.control.ws.event.SearchTreeEvent",
               "quorvane.report.composition.event.SearchTreeEvent")
public:
    explicit SearchTreeEvent(const Text& searched = {}, bool withoutQueries = false,
                             bool withoutWorksheets = false, const List<Ref<AssetEntry>>& entries = {})
        : EntriesEvent(entries)
    {
        putObject(u"searchString", searched);
        // The flags say what to leave out: true for withoutQueries disables queries, and the
        // defaults search everything these two control.
        putFlag(u"queryDisable", withoutQueries);
        putFlag(u"wsDisable", withoutWorksheets);
    }
};

class AddFolderEvent : public AssetEvent
{
    CLASS_NAME(AddFolderEvent, AssetEvent, "quorvane.fl.control.ws.event.AddFolderEvent",
               "quorvane.report.composition.event.AddFolderEvent")
public:
    explicit AddFolderEvent(const Text& name = {}, const Value& parent = {},
                            const Ref<RefreshTreeEvent>& refresh = {})
    {
        putObject(u"name", name);
        putObject(u"parent", parent);
        // The refresh is stored as a whole event under this key. With no refresh given the key is
        // still put, with an empty reference.
        putObject(u"event", refresh);
    }

    // Doing this twice would ask for a second folder of the same name, so it must not be repeated.
    bool isRepeatable() const override { return false; }
};

// Makes an asset of a worksheet's object that was dropped on a folder.
class AddAssetEvent : public WorksheetEvent
{
    CLASS_NAME(AddAssetEvent, WorksheetEvent, "quorvane.fl.control.ws.event.AddAssetEvent",
               "quorvane.report.composition.event.AddAssetEvent")
public:
    explicit AddAssetEvent(const Text& object = {}, const Value& parent = {}, const Text& name = {},
                           const Ref<RefreshTreeEvent>& refresh = {})
    {
        // Easily mixed up: "name" is the object in the worksheet, and the name for the new asset
        // goes under "wname".
        putObject(u"name", object);
        putObject(u"parent", parent);
        putObject(u"wname", name);
        putObject(u"event", refresh);
    }

    // The request makes something in the repository from the worksheet's object, so it leaves no
    // point in the worksheet.
    bool leavesPoint() const override { return false; }
};

// Identifies the asset by its entry, so "name" is the new name and not the one to look for.
class RenameAssetEvent : public AssetRepositoryEvent
{
    CLASS_NAME(RenameAssetEvent, AssetRepositoryEvent, "quorvane.fl.control.ws.event.RenameAssetEvent",
               "quorvane.report.composition.event.RenameAssetEvent")
public:
    explicit RenameAssetEvent(const Value& entry = {}, const Text& name = {},
                              const Ref<RefreshTreeEvent>& refresh = {}, bool reAlias = false)
    {
        putObject(u"entry", entry);
        putObject(u"name", name);
        putObject(u"event", refresh);
        putFlag(u"reAlias", reAlias);
    }

    bool isRepeatable() const override { return false; }
};

// Moves assets into a folder.
class ChangeAssetEvent : public EntriesEvent<AssetEvent>
{
    // Based on AssetEvent and not on AssetRepositoryEvent, unlike the tree requests. That is why
    // the source file instantiates EntriesEvent for two bases.
    CLASS_NAME(ChangeAssetEvent, EntriesEvent, "quorvane.fl.control.ws.event.ChangeAssetEvent",
               "quorvane.report.composition.event.ChangeAssetEvent")
public:
    explicit ChangeAssetEvent(const Value& parent = {}, const List<Ref<AssetEntry>>& entries = {},
                              const Ref<RefreshTreeEvent>& refresh = {})
        : EntriesEvent(entries)
    {
        putObject(u"parent", parent);
        putObject(u"event", refresh);
    }

    bool isRepeatable() const override { return false; }
};

// Takes a single entry as a keyed value, where ChangeAssetEvent takes a list as contents.
class RemoveAssetEvent : public AssetRepositoryEvent
{
    CLASS_NAME(RemoveAssetEvent, AssetRepositoryEvent, "quorvane.fl.control.ws.event.RemoveAssetEvent",
               "quorvane.report.composition.event.RemoveAssetEvent")
public:
    explicit RemoveAssetEvent(const Value& entry = {}, const Ref<RefreshTreeEvent>& refresh = {})
    {
        putObject(u"entry", entry);
        putObject(u"event", refresh);
    }

    bool isRepeatable() const override { return false; }
};

// A new worksheet: empty, from an SQL query or from an uploaded file. The server spells the class otherwise.
class NewWorkSheetEvent : public AssetEvent
{
    CLASS_NAME(NewWorkSheetEvent, AssetEvent, "quorvane.fl.control.ws.event.NewWorkSheetEvent",
               "quorvane.report.composition.event.NewWorksheetEvent")
public:
    static constexpr char16_t SQL_QUERY[] = u"newSqlQuery";
    static constexpr char16_t UPLOADED_FILE[] = u"uploadFile";

    // The argument is the key here, not the value. NewWorkSheetEvent(SQL_QUERY) puts "newSqlQuery"
    // with the text "true", so pass one of the two constants above and not a name for the sheet.
    explicit NewWorkSheetEvent(const Text& source = {}) { putObject(source, u"true"); }
};

class GetTableColumnsEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(GetTableColumnsEvent, WorksheetEvent, "quorvane.fl.control.ws.event.GetTableColumnsEvent",
               "quorvane.report.composition.event.GetTableColumnsEvent")
public:
    explicit GetTableColumnsEvent(const Value& table = {}) { putObject(u"tableEntry", table); }
};

class RefreshAssemblyTreeEvent : public GridEvent, public QueryEvent
{
    CLASS_NAME(RefreshAssemblyTreeEvent, GridEvent, "quorvane.fl.control.ws.event.RefreshAssemblyTreeEvent",
               "quorvane.report.composition.event.RefreshAssemblyTreeEvent")
public:
    // The id goes through setID and not under a key, and the base is GridEvent and not
    // WorksheetEvent.
    explicit RefreshAssemblyTreeEvent(const Text& id = {}) { setID(id); }
};

// Answers the prompts for the variables of a worksheet.
class CollectVariablesOverEvent : public WorksheetEvent
{
    CLASS_NAME(CollectVariablesOverEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.CollectVariablesOverEvent",
               "quorvane.report.composition.event.CollectVariablesOverEvent")
public:
    explicit CollectVariablesOverEvent(const List<Ref<VariableValue>>& values = {}, const Text& name = {},
                                       bool recursive = false)
        : values(values)
    {
        putObject(u"name", name);
        putFlag(u"recursive", recursive);
    }

    // Null and empty differ here as well: without a list no "values" node is written, with an
    // empty one it is. Parsing replaces the list.
    List<Ref<VariableValue>> values;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

}  // namespace fl
