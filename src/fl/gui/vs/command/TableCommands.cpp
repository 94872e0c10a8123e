#include "fl/gui/vs/command/TableCommands.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/table/VSTableLens.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Codings.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/Elements.h"

namespace fl {

namespace {

constexpr double kRecountAfter = 1'000;

Ref<VSTableLens> readBlock(ByteReader& bytes)
{
    const auto block = make<VSTableLens>();
    block->parseData(bytes);
    return block;
}

}  // namespace

void LoadTableLensCommand::execute(VSContext& sheet)
{
    const Text name = getText(u"name");
    const Ref<VSObject> view = EVPane::of(sheet).getObject(name);
    const auto info = getObject(u"info").object<VSAssemblyInfo>();
    if (view && info && !view->canShow(*info))
        return;
    const SheetChanges* account = EVPane::of(sheet).changes();
    if (view && info && !(account && account->hasChangedSince(name))) {
        // An info that comes with rows leaves out the script.
        if (const Ref<VSAssemblyInfo>& old = view->getAssemblyInfo(); old && old->getScript())
            info->setScript(old->getScript());
        if (view->isFloating())
            EVPane::of(sheet).tips().keepPlace(*info);
        view->setAssemblyInfo(info);
    }
    if (block_)
        sheet.loadTableLens(name, getInt(u"mode"), getInt(u"start"), getInt(u"num"), getFlag(u"completed"),
                            block_);
    else if (view)
        view->setPending(false);
}

bool LoadTableLensCommand::parseContents(const Xml& element)
{
    if (const Xml embedded = element.child("embedded")) {
        ByteReader bytes(Tool::decodeToByteArray(embedded.text()));
        platform::guarded([&] { block_ = readBlock(bytes); });
    }
    return ViewsheetCommand::parseContents(element);
}

bool LoadTableLensCommand::parseContents2(ByteReader& bytes)
{
    // The flag is true when there is no block. No other commands follow.
    if (!bytes.readFlag())
        block_ = readBlock(bytes);
    return true;
}

void LoadTableLensCountCommand::execute(VSContext& sheet)
{
    const Text name = getText(u"name");
    sheet.setTableLensCount(name, getInt(u"count"), getFlag(u"changed"));

    EVPane* pane = &EVPane::of(sheet);
    const auto recount = [pane, name, completed = getFlag(u"completed")] {
        if (auto* table = as<VSTableData>(pane->getObject(name)))
            table->loadTableLensCount(completed);
    };
    Tool::invokeLater({pane, recount}, kRecountAfter);
}

void EditTableCellsCommand::execute(VSContext& sheet)
{
    if (auto* table = as<VSTable>(EVPane::of(sheet).getObject(getText(u"name")))) {
        for (const Cell& cell : cells_)
            table->editCell(cell.row, cell.col, cell.text);
    }
}

bool EditTableCellsCommand::parseContents(const Xml& element)
{
    for (const Xml& cell : named(element.child("cells"), "cell")) {
        const double row = platform::readInt(cell.attributeBytes("row"));
        const double col = platform::readInt(cell.attributeBytes("col"));
        if (row >= 0 && col >= 0)
            cells_.push_back(
                {platform::toInt32(row), platform::toInt32(col), Tool::parseVNode(cell, "text")});
    }
    return ViewsheetCommand::parseContents(element);
}

}  // namespace fl
