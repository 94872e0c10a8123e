#include "platform/data/ByteReader.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

QByteArray hex(const char* digits)
{
    return QByteArray::fromHex(digits);
}

}  // namespace

TEST(ByteReader, ReadsBigEndianValuesWithinALimit)
{
    ByteReader bytes(hex("FF FFFE FFFE 80000001 3FC00000 C004000000000000 02 00"));
    EXPECT_EQ(bytes.readInt8(), -1);
    EXPECT_EQ(bytes.readInt16(), -2);
    EXPECT_EQ(bytes.readUInt16(), 65534);
    EXPECT_EQ(bytes.readInt32(), -2147483647);
    EXPECT_EQ(bytes.readFloat32(), 1.5f);
    EXPECT_EQ(bytes.readFloat64(), -2.5);
    EXPECT_TRUE(bytes.readFlag());
    EXPECT_FALSE(bytes.readFlag());
    EXPECT_EQ(bytes.left(), 0);

    bytes.setPosition(1);
    bytes.setLimit(4);
    bytes.readInt16();
    EXPECT_EQ(bytes.left(), 1);
    bytes.setLimit(23);
    EXPECT_EQ(bytes.readUInt16(), 65534);
    bytes.setLimit(6);
    EXPECT_THROW(bytes.readInt16(), ReadError);
    // A reader that has failed once stays failed.
    EXPECT_THROW(bytes.readInt8(), ReadError);
    EXPECT_THROW(bytes.setPosition(0), ReadError);
    EXPECT_TRUE(bytes.hasFailed());
}

TEST(ByteReader, ReadsTexts)
{
    const std::pair<const char*, Text> cases[] = {
        {"0000", u""},
        {"0003 4142C3", u"AB\uFFFD"},
        {"0002 C3A4", u"\u00e4"},
        {"0003 41C080", Text(QString(u'A') + QChar(0))},
        {"0006 EDA0BD EDB880", u"\U0001F600"},
        {"0004 F09F9880", u"\U0001F600"},
        {"0003 EDA0BD", Text(QString(QChar(0xD83D)))},
        {"0004 80F88041", u"\uFFFD\uFFFD\uFFFDA"},
        {"0004 F7BFBFBF", u"\uFFFD"},
    };
    for (const auto& [bytes, text] : cases)
        EXPECT_EQ(ByteReader(hex(bytes)).readText(), text) << bytes;
}

TEST(ByteReader, ReadsLongTextsInPieces)
{
    const std::pair<const char*, Text> cases[] = {
        {"FFFFFFFF", Text()},
        {"00000000 0000", u""},
        {"00000003 0001 41 0002 4243", u"ABC"},
        {"00000002 0003 EDA0BD 0003 EDB880", u"\U0001F600"},
    };
    for (const auto& [bytes, text] : cases) {
        ByteReader reader(hex(bytes));
        EXPECT_EQ(reader.readLongText(), text) << bytes;
        EXPECT_EQ(reader.left(), 0);
    }
    for (const char* bytes : {"00000000", "00000001 0002 4142", "00000002 0001 41 0000 0001 42",
                              "00000002 0000 0002 4142", "FFFFFFFE", "7FFFFFFF 0001 41", "00000002 0001 41"})
        EXPECT_THROW(ByteReader(hex(bytes)).readLongText(), ReadError) << bytes;
}

TEST(ByteReader, BelievesNoCountThatItsDataCannotHold)
{
    EXPECT_EQ(ByteReader(hex("00000002 11223344")).readCount(2), 2);
    EXPECT_THROW(ByteReader(hex("00000003 11223344")).readCount(2), ReadError);
    EXPECT_THROW(ByteReader(hex("FFFFFFFF 11")).readCount(), ReadError);
    EXPECT_THROW(ByteReader(hex("11")).readBytes(-1), ReadError);
}

TEST(Packing, RestoresWhatItPackedAndRefusesTheRest)
{
    const QByteArray plain = QByteArray("abc\0def", 7).repeated(100000);
    const QByteArray packed = deflate(plain);
    EXPECT_LT(packed.size(), 10000);
    EXPECT_EQ(inflate(packed), plain);
    EXPECT_EQ(inflate(deflate(QByteArray())), QByteArray());

    QByteArray damaged = packed;
    damaged[damaged.size() - 1] = char(damaged.back() + 1);
    for (const QByteArray& bytes : {QByteArray(), QByteArray("x"), packed.left(packed.size() - 5), damaged})
        EXPECT_THROW(inflate(bytes), ReadError);
    EXPECT_EQ(inflate(packed, plain.size()), plain);
    EXPECT_THROW(inflate(packed, plain.size() - 1), ReadError);
}
