#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/data/vs/table/VSTableLens.h"
#include "platform/data/ByteReader.h"
#include "tests/sheets/support/Overtaken.h"
#include "tests/sheets/tables/Tables.h"

using namespace tables;
using fl::VSTableLens;

namespace {

const QByteArray kTwoCells = QByteArray::fromHex(
    "00000002000000010000000000000141010000000100000002000000000000000000000000000000000100000000000002000248"
    "6901010000"
    "0000000000010100800000010000020001000001000100012B00000000000000000100000001000000000000000100014C000175"
    "0101000010"
    "01008888880000000000000000");

Ref<VSTableLens> read(const QByteArray& data)
{
    const auto lens = make<VSTableLens>();
    platform::ByteReader bytes(data);
    lens->parseData(bytes);
    return lens;
}

}  // namespace

TEST(Block, ReadsTextsLinksSpansAndBorders)
{
    const Ref<VSTableLens> lens = read(kTwoCells);
    ASSERT_EQ(lens->getColCount(), 2);
    ASSERT_EQ(lens->getRowCount(), 1);
    EXPECT_EQ(lens->getCell(0, 0)->obj, u"Hi");
    EXPECT_EQ(lens->getCell(0, 0)->value, u"Hi");
    EXPECT_EQ(lens->getHyperlink(0, 0)->link, u"u");

    const VSTableLens::Cell& second = *lens->getCell(0, 1);
    EXPECT_TRUE(!second.obj && !second.value && second.editable);
    EXPECT_EQ(second.spanWidth, 2);
    EXPECT_EQ(second.drillOp, u"+");
    EXPECT_FALSE(lens->getFormat(0, 1));
    EXPECT_EQ(lens->getLineCount(0), 1);
    EXPECT_EQ(lens->getBottomBorders()[0].color, 0x888888);
    EXPECT_FALSE(lens->getCell(1, 0));
}

TEST(Block, TheCountOfFormerRowsSaysNothingOfTheseRows)
{
    Overtaken<ScriptedSheet> sheet;
    sheet.open({tableInfo("Table", 1)});
    sheet.answer(u"VSRefreshEvent"_s, {load(blockOf(1, 0, 50), false)});
    int counts = 0;
    sheet.on(u"LoadTableLensCountEvent"_s,
             [&](const Sent&, sample::Answer& answer) { answer.add(count(++counts == 1 ? 200 : 400)); });
    sheet.delay("LoadTableLensCountEvent");
    for (int filter = 0; filter < 2; ++filter) {
        sheet.step(100);
        sheet.analyzer().fireRefreshEvent();
        sheet.settle();
    }
    sheet.arrive();
    EXPECT_EQ(gridOf(sheet.view(u"T"_s)).getModel()->getRowCount(), 399);

    // Rows that come unasked are counted, too.
    sheet.run({load(blockOf(1, 0, 50), false)});
    EXPECT_EQ(counts, 3);
    EXPECT_EQ(gridOf(sheet.view(u"T"_s)).getModel()->getRowCount(), 399);
}

TEST(Block, IsRefusedWhereverItIsCut)
{
    for (qsizetype size = 1; size < kTwoCells.size(); ++size)
        EXPECT_THROW(read(kTwoCells.first(size)), platform::ReadError) << size;
}
