/*
 * Calls a ByteReader in an order that the input itself chooses. After each call neither the
 * position nor the bytes left may be negative, whatever limit or position was read from the data.
 * A call may throw ReadError, but the reader must then say that it has failed.
 */
#include "platform/data/ByteReader.h"

#include <cstdlib>

using namespace platform;

// The first byte says how many calls there are; each of them follows in one byte, then the data.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    // Up to 15 calls. With a first byte of 3 and ten bytes in all, bytes 1 to 3 choose the calls
    // and the last six are the data. An empty input gives 0 calls and is sent back by the next
    // check.
    const std::size_t calls = size ? std::size_t(data[0] & 0x0F) : 0;
    if (size < calls + 1)
        return 0;
    ByteReader bytes(QByteArray(data + 1 + calls, qsizetype(size - 1 - calls)));
    try {
        for (std::size_t i = 1; i <= calls; ++i) {
            // Only the low three bits count, so every byte is a valid call: 0 and 8 both read a
            // text.
            switch (data[i] & 7) {
                case 0:
                    bytes.readText();
                    break;
                case 1:
                    bytes.readLongText();
                    break;
                case 2:
                    bytes.readBytes(bytes.readCount());
                    break;
                case 3:
                    bytes.setLimit(bytes.readInt32());
                    break;
                case 4:
                    bytes.setPosition(bytes.readInt16());
                    break;
                case 5:
                    bytes.readFloat64();
                    break;
                case 6:
                    bytes.readFlag();
                    break;
                case 7:
                    bytes.readUInt16();
                    break;
            }
            if (bytes.left() < 0 || bytes.position() < 0)
                std::abort();
        }
    } catch (const ReadError&) {
        if (!bytes.hasFailed())
            std::abort();
    }
    return 0;
}
