#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

class AssetEntry;

// How a designer arranges a sheet. Several names in one text are joined by "/". Positions and sizes are in
// cells of the grid.

class MoveVSAssemblyEvent : public ViewsheetEvent
{
    CLASS_NAME(MoveVSAssemblyEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.MoveVSAssemblyEvent",
               "quorvane.analytic.composition.event.MoveVSAssemblyEvent")
public:
    explicit MoveVSAssemblyEvent(const Text& names = {}, const Position& offset = {}, bool inPixels = false)
    {
        putObject(u"name", names);
        putPosition(offset);
        putFlag(u"pixel", inPixels);
    }
};

class ResizeVSAssemblyEvent : public ViewsheetEvent
{
    CLASS_NAME(ResizeVSAssemblyEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ResizeVSAssemblyEvent",
               "quorvane.analytic.composition.event.ResizeVSAssemblyEvent")
public:
    explicit ResizeVSAssemblyEvent(const Text& name = {}, const std::optional<Dimension>& size = {},
                                   const std::optional<Position>& position = {});
};

// `info` has the new ends of the line.
class ResizeLineVSAssemblyEvent : public ResizeVSAssemblyEvent
{
    CLASS_NAME(ResizeLineVSAssemblyEvent, ResizeVSAssemblyEvent,
               "quorvane.fl.control.vs.event.ResizeLineVSAssemblyEvent",
               "quorvane.analytic.composition.event.ResizeLineVSAssemblyEvent")
public:
    explicit ResizeLineVSAssemblyEvent(const Text& name = {}, const std::optional<Dimension>& size = {},
                                       const std::optional<Position>& position = {}, const Value& info = {})
        : ResizeVSAssemblyEvent(name, size, position)
    {
        putObject(u"info", info);
    }
};

// Pastes objects of the sheet `sourceID`.
class CopyVSAssemblyEvent : public ViewsheetEvent
{
    CLASS_NAME(CopyVSAssemblyEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.CopyVSAssemblyEvent",
               "quorvane.analytic.composition.event.CopyVSAssemblyEvent")
public:
    explicit CopyVSAssemblyEvent(const List<Text>& names = {}, const std::optional<Position>& position = {},
                                 const Text& sourceID = {}, bool cut = false);

    List<Text> names;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

// Drops entries of the repository on a cell, or at a place in a current-selection container.
class DragVSAssetEvent : public ViewsheetEvent
{
    CLASS_NAME(DragVSAssetEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.DragVSAssetEvent",
               "quorvane.analytic.composition.event.DragVSAssetEvent")
public:
    explicit DragVSAssetEvent(const List<Ref<AssetEntry>>& entries = {},
                              const std::optional<Position>& position = {}, const Text& container = {},
                              double index = 0);

    std::vector<Text> changedObjects() const override { return namesUnder({u"cname"}); }

    List<Ref<AssetEntry>> entries;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

class GroupVSAssemblyEvent : public ViewsheetEvent
{
    CLASS_NAME(GroupVSAssemblyEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GroupVSAssemblyEvent",
               "quorvane.analytic.composition.event.GroupVSAssemblyEvent")
public:
    explicit GroupVSAssemblyEvent(const List<Text>& names = {});
};

class RemoveVSAssemblyEvent : public ViewsheetEvent
{
    CLASS_NAME(RemoveVSAssemblyEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.RemoveVSAssemblyEvent",
               "quorvane.analytic.composition.event.RemoveVSAssemblyEvent")
public:
    explicit RemoveVSAssemblyEvent(const List<Text>& names = {}, bool removeChildren = true);

    bool parseXML(const Xml& element) override;
};

class ChangeVSTabEvent : public ViewsheetEvent
{
    CLASS_NAME(ChangeVSTabEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ChangeVSTabEvent",
               "quorvane.analytic.composition.event.ChangeVSTabEvent")
public:
    explicit ChangeVSTabEvent(const Text& tab = {}, const Text& source = {}, const Text& type = {},
                              const Text& target = {})
    {
        putObject(u"tabName", tab);
        putObject(u"sourceObjName", source);
        putObject(u"type", type);
        putObject(u"targetObjName", target);
    }

    std::vector<Text> changedObjects() const override
    {
        return namesUnder({u"tabName", u"sourceObjName", u"targetObjName"});
    }
    bool isDataEvent() const override { return false; }
};

class RenameVSAssemblyEvent : public ViewsheetEvent
{
    CLASS_NAME(RenameVSAssemblyEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.RenameVSAssemblyEvent",
               "quorvane.analytic.composition.event.RenameVSAssemblyEvent")
public:
    explicit RenameVSAssemblyEvent(const Text& from = {}, const Text& to = {})
    {
        putObject(u"oname", from);
        putObject(u"nname", to);
    }

    std::vector<Text> changedObjects() const override { return namesUnder({u"oname"}); }
};

class ChangeLockEvent : public ViewsheetEvent
{
    CLASS_NAME(ChangeLockEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ChangeLockEvent",
               "quorvane.analytic.composition.event.ChangeLockEvent")
public:
    ChangeLockEvent() = default;
    explicit ChangeLockEvent(const Text& name, bool locked = false)
    {
        putObject(u"name", name);
        putFlag(u"locked", locked);
    }
};

class ChangeLayerIndexEvent : public ViewsheetEvent
{
    CLASS_NAME(ChangeLayerIndexEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ChangeLayerIndexEvent",
               "quorvane.analytic.composition.event.ChangeLayerIndexEvent")
public:
    explicit ChangeLayerIndexEvent(const Text& names = u"", const Text& indexes = u"")
    {
        putObject(u"names", names);
        putObject(u"idxes", indexes);
    }
};

class SetPrimaryVSAssemblyEvent : public ViewsheetEvent
{
    CLASS_NAME(SetPrimaryVSAssemblyEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.SetPrimaryVSAssemblyEvent",
               "quorvane.analytic.composition.event.SetPrimaryVSAssemblyEvent")
public:
    explicit SetPrimaryVSAssemblyEvent(const Text& names = {}) { putObject(u"names", names); }

    bool isDataEvent() const override { return false; }
};

// Answered by a message, of the level of an error when `assembly` has that name already.
class CheckDuplicateNameEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(CheckDuplicateNameEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.CheckDuplicateNameEvent",
               "quorvane.analytic.composition.event.CheckDuplicateNameEvent")
public:
    explicit CheckDuplicateNameEvent(const Text& name = {}, const Text& assembly = {})
    {
        putObject(u"name", name);
        putObject(u"assembly", assembly);
    }

    bool isDataEvent() const override { return false; }
};

// Gives one length to the rows or columns whose indexes are `nodes`. Without a length, `nodes` are the sizes
// of all rows or columns.
class ResizeViewsheetEvent : public ViewsheetEvent
{
    CLASS_NAME(ResizeViewsheetEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ResizeViewsheetEvent",
               "quorvane.analytic.composition.event.ResizeViewsheetEvent")
public:
    explicit ResizeViewsheetEvent(const Text& type = {}, const Ref<ValueList>& nodes = {},
                                  double length = kNaN);

    Ref<ValueList> nodes;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

// A text that was typed into a cell, over `span` columns.
class NewTextEvent : public ViewsheetEvent
{
    CLASS_NAME(NewTextEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.NewTextEvent",
               "quorvane.analytic.composition.event.NewTextEvent")
public:
    explicit NewTextEvent(const Text& text = {}, double span = 1, const Position& cell = {})
    {
        putObject(u"data", textOf(text));
        putNumber(u"span", span);
        putPosition(cell);
    }
};

// Asks what depends on objects that are about to be removed.
class GetDependingVSAssemblyEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(GetDependingVSAssemblyEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetDependingVSAssemblyEvent",
               "quorvane.analytic.composition.event.GetDependingVSAssemblyEvent")
public:
    explicit GetDependingVSAssemblyEvent(const Text& names = {}) { putObject(u"names", names); }

    bool isDataEvent() const override { return false; }
};

// Asks for the infos that new elements of a print layout are copies of.
class LoadInfoDictionaryEvent : public AssetEvent, public QueryEvent
{
    CLASS_NAME(LoadInfoDictionaryEvent, AssetEvent, "quorvane.fl.control.vs.event.LoadInfoDictionaryEvent",
               "quorvane.analytic.composition.event.LoadInfoDictionaryEvent")
};

}  // namespace fl
