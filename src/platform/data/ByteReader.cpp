/*
 * Reads big-endian numbers, texts and raw bytes from an array, front to back, and packs and
 * unpacks data with zlib. The reads go through `take`, which checks the count, moves the position
 * and returns a pointer into the array. A failure sets a flag before it throws, and from then on
 * reads and changes of position or limit fail too, so nobody reads on from a wrong place.
 */
#include "platform/data/ByteReader.h"

#include <algorithm>
#include <bit>
#include <zlib.h>

#include <QtEndian>

namespace platform {

namespace {

// The length of the UTF-8 sequence that a byte starts, 0 for one that starts none.
int sequenceLength(unsigned char first)
{
    if (first < 0x80)
        return 1;
    // Bytes from 0x80 to 0xBF continue a sequence and can't start one.
    if (first < 0xC0 || first >= 0xF8)
        return 0;
    return first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
}

// Reads the server's variant of UTF-8: U+0000 in two bytes, and each half of a surrogate pair in three, so
// that a text has the same number of units as on the server. A damaged sequence gives U+FFFD.
QString decode(const char* data, int size)
{
    const auto* bytes = reinterpret_cast<const unsigned char*>(data);
    // ASCII is the same in Latin-1, so such a text needs no decoding.
    if (std::all_of(bytes, bytes + size, [](unsigned char c) { return c < 0x80; }))
        return QString::fromLatin1(data, size);

    QString text;
    text.reserve(size);
    for (int i = 0; i < size;) {
        const int length = sequenceLength(bytes[i]);
        // The mask keeps the payload of the first byte: for 0xE2 with length 3 it is 0x0F and
        // leaves 2. The bytes 0x82 and 0xAC then make it 0x20AC.
        char32_t c = length > 1 ? bytes[i] & (0x7F >> length) : bytes[i];
        int used = 1;
        // Stops at a byte that doesn't continue the sequence, and that byte is read as a new
        // start: 0xE2 0x82 0x41 gives U+FFFD and then A.
        while (used < length && i + used < size && (bytes[i + used] & 0xC0) == 0x80)
            c = c << 6 | (bytes[i + used++] & 0x3F);
        i += used;
        // `used` is at least 1, so a byte that starts no sequence, with length 0, ends up here as
        // well.
        if (used != length || c > 0x10FFFF)
            text += QChar(QChar::ReplacementCharacter);
        else if (c < 0x10000)
            text += QChar(char16_t(c));
        else
            text.append(QChar(QChar::highSurrogate(c))).append(QChar(QChar::lowSurrogate(c)));
    }
    return text;
}

}  // namespace

ByteReader::ByteReader(QByteArray bytes) : bytes_(std::move(bytes)), limit_(int(bytes_.size())) {}

void ByteReader::fail(const char* what)
{
    failed_ = true;
    throw ReadError(what);
}

const char* ByteReader::take(int count)
{
    if (failed_ || count < 0 || count > left())
        fail("the data ends early");
    const char* data = bytes_.constData() + position_;
    position_ += count;
    return data;
}

std::int8_t ByteReader::readInt8()
{
    return std::int8_t(*take(1));
}

std::int16_t ByteReader::readInt16()
{
    return qFromBigEndian<std::int16_t>(take(2));
}

std::uint16_t ByteReader::readUInt16()
{
    return qFromBigEndian<std::uint16_t>(take(2));
}

std::int32_t ByteReader::readInt32()
{
    return qFromBigEndian<std::int32_t>(take(4));
}

float ByteReader::readFloat32()
{
    return std::bit_cast<float>(qFromBigEndian<std::uint32_t>(take(4)));
}

double ByteReader::readFloat64()
{
    return std::bit_cast<double>(qFromBigEndian<std::uint64_t>(take(8)));
}

bool ByteReader::readFlag()
{
    return *take(1) != 0;
}

Text ByteReader::readText()
{
    const int size = readUInt16();
    return Text(decode(take(size), size));
}

Text ByteReader::readLongText()
{
    const int count = readInt32();
    if (count == -1)
        return {};
    // `count` is in UTF-16 units, and a unit takes at least one byte, so a count above the bytes
    // left can't be right.
    if (count < -1 || count > left())
        fail("a text is longer than its data");

    QString text;
    // Pieces have a 16-bit length, so a long text comes in several. The body runs once even for a
    // count of 0, since an empty text still has one piece, which must then be empty.
    do {
        const Text piece = readText();
        if (piece.isEmpty() && count > 0)
            fail("a text has an empty piece");
        text += piece.string();
    } while (text.size() < count);
    if (text.size() > count)
        fail("a text is longer than announced");
    return Text(text);
}

QByteArray ByteReader::readBytes(int count)
{
    const char* data = take(count);
    return QByteArray(data, count);
}

int ByteReader::readCount(int leastSize)
{
    const int count = readInt32();
    // Dividing avoids the overflow that a product could have. With 20 bytes left and at least 8
    // for an entry, a count of up to 2 passes.
    if (count < 0 || count > left() / std::max(leastSize, 1))
        fail("a count is larger than its data");
    return count;
}

void ByteReader::setPosition(int position)
{
    if (failed_ || position < 0 || position > limit_)
        fail("a position outside the data");
    position_ = position;
}

void ByteReader::setLimit(int limit)
{
    // Checked against the whole array and not the old limit, so a limit that was narrowed for a
    // section can be widened again.
    if (failed_ || limit < position_ || limit > bytes_.size())
        fail("a limit outside the data");
    limit_ = limit;
}

QByteArray deflate(const QByteArray& plain)
{
    // The bound covers the worst case. `compress` then puts the real length into `size`, and the
    // array is cut to it.
    uLongf size = compressBound(uLong(plain.size()));
    QByteArray packed(qsizetype(size), Qt::Uninitialized);
    compress(reinterpret_cast<Bytef*>(packed.data()), &size,
             reinterpret_cast<const Bytef*>(plain.constData()), uLong(plain.size()));
    packed.resize(qsizetype(size));
    return packed;
}

QByteArray inflate(const QByteArray& packed, qsizetype most)
{
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.constData()));
    stream.avail_in = uInt(packed.size());
    if (inflateInit(&stream) != Z_OK)
        throw std::bad_alloc();
    // Frees zlib's state on every way out, also when an error is thrown below.
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, &inflateEnd);

    QByteArray plain;
    int state = Z_OK;
    // With 100 packed bytes the buffer grows from 1024 to 2048 and so on. If `most` is 1500, the
    // second round gets 1501 bytes; filling them all ends the loop and is reported as too large.
    while (state == Z_OK && plain.size() <= most) {
        const qsizetype size = plain.size();
        // A buffer with one byte more than allowed shows whether there is more.
        plain.resize(std::min(std::max<qsizetype>({size * 2, packed.size() * 4, 1024}), most + 1));
        stream.next_out = reinterpret_cast<Bytef*>(plain.data()) + size;
        stream.avail_out = uInt(plain.size() - size);
        state = ::inflate(&stream, Z_NO_FLUSH);
        plain.resize(qsizetype(stream.total_out));
    }
    if (plain.size() > most)
        throw ReadError("the inflated data is too large");
    // Input that breaks off gets here too: zlib returns `Z_BUF_ERROR` when it can make no
    // progress, which ends the loop.
    if (state != Z_STREAM_END)
        throw ReadError("the packed data is damaged");
    return plain;
}

}  // namespace platform
