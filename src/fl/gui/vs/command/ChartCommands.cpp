#include "fl/gui/vs/command/ChartCommands.h"

#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/graph/dialog/ChartHelper.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/util/Boxed.h"
#include "fl/util/Codings.h"
#include "fl/util/Elements.h"
#include "fl/util/ItemList.h"
#include "fl/widget/window/Alert2.h"

namespace fl {

namespace {

// Reads a block, which begins with its length.
QByteArray readBlock(ByteReader& bytes)
{
    return bytes.readBytes(bytes.readCount());
}

// Reads a size of the binary form. Each part of that form begins with a flag, which is true when the part is
// absent.
std::optional<Dimension> readSize(ByteReader& bytes)
{
    if (bytes.readFlag())
        return {};
    const double width = bytes.readFloat64();
    return Dimension(width, bytes.readFloat64());
}

std::optional<Dimension> readSize(const Xml& element)
{
    return element ? std::optional(Dimension::parse(element.text())) : std::nullopt;
}

ChartEditPane* editorOf(VSContext& sheet)
{
    return as<ChartEditPane>(sheet.getAnalyzerContext()->getChartEditPane());
}

void refreshEditor(VSContext& sheet, void (ChartEditPane::*refresh)())
{
    if (ChartEditPane* editor = EVPane::of(sheet).design().isChartEditingMode() ? editorOf(sheet) : nullptr)
        (editor->*refresh)();
}

}  // namespace

void SetChartAreaCommand::execute(VSContext& sheet)
{
    const Ref<VSObject> view = info_ ? EVPane::of(sheet).getObject(info_->getAbsoluteName()) : nullptr;
    auto* chart = as<VSChart>(view);
    if (!chart)
        return;
    if (const SheetChanges* account = EVPane::of(sheet).changes();
        account && account->hasChangedSince(info_->getAbsoluteName())) {
        // The view that asked for the areas takes only these, too.
        info_ = nullptr;
    } else if (!view->isFloating()) {
        // Otherwise the view would answer its new info by asking for the areas again.
        info_->setGetArea(false);
        view->setAssemblyInfo(info_);
    }
    if (!isAsked_ && getText(u"refresh") == u"false") {
        chart->setChartArea(area_ ? readArea() : nullptr);
        isAreaSet_ = true;
    }
}

Value SetChartAreaCommand::getData() const
{
    const Ref<ChartArea> area = isAreaSet_ ? nullptr : readArea();
    const auto data = listOf<Value>({area ? Value(area) : Value(false)});
    for (const Value& part : {boxed(contentSize_), boxed(legendsSize_), Value(info_)}) {
        if (part)
            data->add(part);
    }
    return data;
}

// Reads the tree of areas. Without any bytes it is empty; if they are damaged, there is none.
Ref<ChartArea> SetChartAreaCommand::readArea() const
{
    Ref<ChartArea> read;
    platform::guarded([&] {
        const auto area = make<ChartArea>();
        if (area_) {
            ByteReader bytes(*area_);
            area->parseData(bytes);
        }
        read = area;
    });
    return read;
}

bool SetChartAreaCommand::parseContents(const Xml& element)
{
    if (const Xml area = element.child("ChartArea")) {
        // The first four bytes repeat how many follow.
        area_ = Tool::decodeToByteArray(area.text()).mid(4);
    }
    contentSize_ = readSize(element.child("contentSize"));
    legendsSize_ = readSize(element.child("legendsSize"));
    info_ = Tool::parseXNode<ChartVSAssemblyInfo>(element, "chartInfo");
    return ViewsheetCommand::parseContents(element);
}

// Gives true, since no other commands follow.
bool SetChartAreaCommand::parseContents2(ByteReader& bytes)
{
    if (!bytes.readFlag())
        area_ = readBlock(bytes);
    contentSize_ = readSize(bytes);
    legendsSize_ = readSize(bytes);
    if (bytes.readFlag())
        return true;

    info_ = make<ChartVSAssemblyInfo>();
    info_->setZoomed(bytes.readFlag());
    info_->setBrushed(bytes.readFlag());
    info_->parseXML(Xml::parse(readBlock(bytes)));
    return true;
}

void RefreshChartTreeCommand::execute(VSContext& sheet)
{
    refreshEditor(sheet, &ChartEditPane::refreshTreePane);
}

void RefreshChartAestheticCommand::execute(VSContext& sheet)
{
    refreshEditor(sheet, &ChartEditPane::refreshAestheticPane);
}

void RefreshChartDataCommand::execute(VSContext& sheet)
{
    refreshEditor(sheet, &ChartEditPane::refreshDataPane);
}

void VSChartTrapCommand::execute(VSContext& sheet)
{
    const Ref<Object> pane = sheet.getAnalyzerContext()->getChartEditPane();
    auto* editor = as<ChartEditPane>(pane);
    if (!editor)
        return;

    const auto before = getObject(u"info").object<VSAssemblyInfo>();
    const auto fields = getObject(u"fields").object<ItemList>();
    // All sheets share the editor, which is about the one in front.
    const auto answered = [=, asker = Weak(&EVPane::of(sheet))](int answer) {
        const Ref<AnalyzerContext> context = asker ? asker->getAnalyzerContext() : nullptr;
        if (before && context && EVPane::current(*context) != asker.get())
            context->setCurrentSheet(asker->getEntry());
        // By now it may edit another chart than the one with the trap.
        const Ref<VSObject> edited = editor->getVSObject();
        const bool isEdited = edited && edited->getVSContext() == asker.get() &&
                              (!before || edited->getName() == before->getAbsoluteName());
        if (answer != Answer::UNDO) {
            if (isEdited)
                editor->setGrayedOutFields(fields ? fields->toArray() : make<ValueList>());
            return;
        }
        const Ref<VSObject> chart = isEdited ? edited
                                    : asker  ? asker->getBaseObject(before->getAbsoluteName())
                                             : nullptr;
        if (chart)
            chart->setAssemblyInfo(before);
        if (!isEdited)
            return;
        editor->updateHelper();
        if (ChartHelper* helper = editor->getChartHelper())
            helper->dataChanged();
    };
    if (before)
        TrapAlert::show({pane.get(), answered});
    else
        answered(Answer::KEEP_AND_CONTINUE);
}

}  // namespace fl
