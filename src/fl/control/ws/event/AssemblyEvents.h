/*
 * Describes changes to the boxes of a worksheet as sets of keyed values, which the constructors
 * put in from their arguments. DragAssetEvent and ResizeWorksheetEvent also hold a list, which
 * doesn't go among those values: they override writeContents and parseContents to carry it as
 * child nodes. Keys vary between events for like things, such as `name` and `tname` for a box, so
 * check the event at hand before using one. Every constructor argument has a default, so an event
 * can be built empty.
 */
#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/util/Geometry.h"

namespace fl {

// A declaration is enough, because the header only holds references to entries. The source file
// includes the definition in order to parse them.
class AssetEntry;

// What makes, places and connects the boxes of a worksheet. Places and sizes are cells of its grid.

class NewEmbeddedTableEvent : public WorksheetEvent
{
    CLASS_NAME(NewEmbeddedTableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.NewEmbeddedTableEvent",
               "quorvane.report.composition.event.NewEmbeddedTableEvent")
public:
    // The cell and the size are flattened into four numbers with short keys: a table 3 wide and 5
    // high goes out with `w` 3 and `h` 5.
    explicit NewEmbeddedTableEvent(const Position& cell = {}, const Dimension& size = {})
    {
        putNumber(u"x", cell.x);
        putNumber(u"y", cell.y);
        putNumber(u"w", size.width);
        putNumber(u"h", size.height);
    }
};

// Several boxes fit in one event. Their names are joined with slashes under the singular key
// `name`, and one cell serves the whole group.
class CopyAssemblyEvent : public WorksheetEvent
{
    CLASS_NAME(CopyAssemblyEvent, WorksheetEvent, "quorvane.fl.control.ws.event.CopyAssemblyEvent",
               "quorvane.report.composition.event.CopyAssemblyEvent")
public:
    explicit CopyAssemblyEvent(const std::vector<Text>& names = {}, const Position& cell = {});
};

// Entries of the repository were dropped on the grid.
class DragAssetEvent : public WorksheetEvent
{
    CLASS_NAME(DragAssetEvent, WorksheetEvent, "quorvane.fl.control.ws.event.DragAssetEvent",
               "quorvane.report.composition.event.DragAssetEvent")
public:
    // Only the cell becomes keyed values here. The entries wait in the member until writeContents
    // puts them out as child nodes.
    explicit DragAssetEvent(const List<Ref<AssetEntry>>& entries = {}, const Position& cell = {})
        : entries_(entries)
    {
        putNumber(u"x", cell.x);
        putNumber(u"y", cell.y);
    }

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // A null list is left out of the XML. Parsing replaces the whole list and never adds to it.
    List<Ref<AssetEntry>> entries_;
};

// Holds the same three values as RotateTableEvent and ConvertEmbeddedEvent, so only the class
// tells these requests apart.
class MirrorAssemblyEvent : public WorksheetEvent
{
    CLASS_NAME(MirrorAssemblyEvent, WorksheetEvent, "quorvane.fl.control.ws.event.MirrorAssemblyEvent",
               "quorvane.report.composition.event.MirrorAssemblyEvent")
public:
    explicit MirrorAssemblyEvent(const Text& name = {}, const Position& cell = {})
    {
        putObject(u"name", name);
        putNumber(u"x", cell.x);
        putNumber(u"y", cell.y);
    }
};

class RotateTableEvent : public WorksheetEvent
{
    CLASS_NAME(RotateTableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.RotateTableEvent",
               "quorvane.report.composition.event.RotateTableEvent")
public:
    explicit RotateTableEvent(const Text& name = {}, const Position& cell = {})
    {
        putObject(u"name", name);
        putNumber(u"x", cell.x);
        putNumber(u"y", cell.y);
    }
};

class UnpivotTableEvent : public WorksheetEvent
{
    CLASS_NAME(UnpivotTableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.UnpivotTableEvent",
               "quorvane.report.composition.event.UnpivotTableEvent")
public:
    // An event built from a name and a cell alone carries `hcol` 1, and passing 2 as the last
    // argument makes it 2.
    explicit UnpivotTableEvent(const Text& name = {}, const Position& cell = {}, int headerColumns = 1)
    {
        putObject(u"name", name);
        putNumber(u"x", cell.x);
        putNumber(u"y", cell.y);
        putNumber(u"hcol", headerColumns);
    }
};

class ConvertEmbeddedEvent : public WorksheetEvent
{
    CLASS_NAME(ConvertEmbeddedEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ConvertEmbeddedEvent",
               "quorvane.report.composition.event.ConvertEmbeddedEvent")
public:
    explicit ConvertEmbeddedEvent(const Text& name = {}, const Position& cell = {})
    {
        putObject(u"name", name);
        putNumber(u"x", cell.x);
        putNumber(u"y", cell.y);
    }
};

// Built without names, it has no `names` value, which differs from a copy event, where the joined
// text is put in any case.
class RemoveAssemblyEvent : public WorksheetEvent
{
    CLASS_NAME(RemoveAssemblyEvent, WorksheetEvent, "quorvane.fl.control.ws.event.RemoveAssemblyEvent",
               "quorvane.report.composition.event.RemoveAssemblyEvent")
public:
    explicit RemoveAssemblyEvent(const std::vector<Text>& names = {});
};

class RenameAssemblyEvent : public WorksheetEvent
{
    CLASS_NAME(RenameAssemblyEvent, WorksheetEvent, "quorvane.fl.control.ws.event.RenameAssemblyEvent",
               "quorvane.report.composition.event.RenameAssemblyEvent")
public:
    // `oname` is the name before the change and `nname` the one after. Both arguments are texts,
    // so the compiler won't notice if they are swapped, and the event would then ask for the
    // opposite renaming.
    explicit RenameAssemblyEvent(const Text& from = {}, const Text& to = {})
    {
        putObject(u"oname", from);
        putObject(u"nname", to);
    }
};

// `parent` is the composite table that holds the box, if any.
class IconizeAssemblyEvent : public WorksheetEvent
{
    CLASS_NAME(IconizeAssemblyEvent, WorksheetEvent, "quorvane.fl.control.ws.event.IconizeAssemblyEvent",
               "quorvane.report.composition.event.IconizeAssemblyEvent")
public:
    // `iconized` is put for false as well as for true, so opening a box again is stated and not
    // just implied by a missing flag.
    explicit IconizeAssemblyEvent(const Text& name = {}, const Text& parent = {}, bool iconized = false)
    {
        putObject(u"name", name);
        putObject(u"parent", parent);
        putFlag(u"iconized", iconized);
    }
};

// Here `x` and `y` are a distance to move by, not a cell as in the copy event, and one offset
// serves all the names. A cell passed by mistake would be taken as a distance.
class MoveAssemblyEvent : public WorksheetEvent
{
    CLASS_NAME(MoveAssemblyEvent, WorksheetEvent, "quorvane.fl.control.ws.event.MoveAssemblyEvent",
               "quorvane.report.composition.event.MoveAssemblyEvent")
public:
    explicit MoveAssemblyEvent(const std::vector<Text>& names = {}, const Position& offset = {});
};

// The box goes under `tname`, and the sizes are spelled out as `width` and `height`, unlike the
// `w` and `h` of a new table.
class ResizeAssemblyEvent : public WorksheetEvent
{
    CLASS_NAME(ResizeAssemblyEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ResizeAssemblyEvent",
               "quorvane.report.composition.event.ResizeAssemblyEvent")
public:
    explicit ResizeAssemblyEvent(const Text& name = {}, const Dimension& size = {})
    {
        putObject(u"tname", name);
        putNumber(u"width", size.width);
        putNumber(u"height", size.height);
    }
};

// Sets how many pixels some rows or columns of the grid have.
class ResizeWorksheetEvent : public WorksheetEvent
{
    CLASS_NAME(ResizeWorksheetEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ResizeWorksheetEvent",
               "quorvane.report.composition.event.ResizeWorksheetEvent")
public:
    // One length applies to all the indexes. It is NaN unless given, so a missing length can be
    // told from 0. The indexes don't show whether they mean rows or columns, which is left to
    // `type`.
    explicit ResizeWorksheetEvent(const Text& type = {}, const Ref<ValueList>& indexes = {},
                                  double length = kNaN)
        : indexes_(indexes)
    {
        putObject(u"type", type);
        putNumber(u"length", length);
    }

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Written as `resizeNode` elements inside `resizeNodes`, beside the keyed values.
    Ref<ValueList> indexes_;
};

class ChangeDependencyEvent : public WorksheetEvent
{
    CLASS_NAME(ChangeDependencyEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ChangeDependencyEvent",
               "quorvane.report.composition.event.ChangeDependencyEvent")
public:
    // A link is named by its two ends, and only the target end can be changed. To lead a link from
    // A to C instead of B, pass source A, target B and new target C.
    explicit ChangeDependencyEvent(const Text& source = {}, const Text& target = {},
                                   const Text& newTarget = {})
    {
        putObject(u"source", source);
        putObject(u"target", target);
        putObject(u"newtarget", newTarget);
    }
};

class DeleteDependencyEvent : public WorksheetEvent
{
    CLASS_NAME(DeleteDependencyEvent, WorksheetEvent, "quorvane.fl.control.ws.event.DeleteDependencyEvent",
               "quorvane.report.composition.event.DeleteDependencyEvent")
public:
    // The ends have the keys `src` and `dest` here, not the `source` and `target` of
    // ChangeDependencyEvent.
    explicit DeleteDependencyEvent(const Text& source = {}, const Text& destination = {})
    {
        putObject(u"src", source);
        putObject(u"dest", destination);
    }
};

// Has no values of its own, so the class alone is the request.
class LayoutEvent : public WorksheetEvent
{
    CLASS_NAME(LayoutEvent, WorksheetEvent, "quorvane.fl.control.ws.event.LayoutEvent",
               "quorvane.report.composition.event.LayoutEvent")
};

class SetPrimaryAssemblyEvent : public WorksheetEvent
{
    CLASS_NAME(SetPrimaryAssemblyEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.SetPrimaryAssemblyEvent",
               "quorvane.report.composition.event.SetPrimaryAssemblyEvent")
public:
    // Names just the box that is to be primary, not the one that was so before.
    explicit SetPrimaryAssemblyEvent(const Text& name = {}) { putObject(u"name", name); }
};

// Switches whether an outer mirror follows its source.
class SetUpdateModeEvent : public WorksheetEvent
{
    CLASS_NAME(SetUpdateModeEvent, WorksheetEvent, "quorvane.fl.control.ws.event.SetUpdateModeEvent",
               "quorvane.report.composition.event.SetUpdateModeEvent")
public:
    // The mode wanted isn't sent, so the outcome depends on the mode the box has when the event is
    // handled.
    explicit SetUpdateModeEvent(const Text& name = {}) { putObject(u"name", name); }
};

// Carries the same single value as SetUpdateModeEvent, and the two differ by class alone.
class UpdateMirrorEvent : public WorksheetEvent
{
    CLASS_NAME(UpdateMirrorEvent, WorksheetEvent, "quorvane.fl.control.ws.event.UpdateMirrorEvent",
               "quorvane.report.composition.event.UpdateMirrorEvent")
public:
    explicit UpdateMirrorEvent(const Text& name = {}) { putObject(u"name", name); }
};

}  // namespace fl
