#pragma once

#include "fl/Platform.h"
#include "platform/display/Geometry.h"

#include <vector>

namespace fl {

// What the records of an area tree are made of. Nothing that the block says is trusted: whatever can't be
// true ends the read with a ReadError, before memory is taken for it.
class AreaReader
{
public:
    explicit AreaReader(ByteReader& bytes) : bytes(bytes) {}

    ByteReader& bytes;

    // Some lists have a negative count when they have no items.
    int readCountOrNone(int leastSize);
    std::vector<int> readInts(int count);
    std::vector<int> readInts() { return readInts(bytes.readCount(4)); }
    std::vector<Text> readTexts();
    // The first reads a text after a flag that is true when the text is absent, the second one after a flag
    // that is true when it is there.
    Text readTextUnlessFlag() { return bytes.readFlag() ? Text() : bytes.readText(); }
    Text readTextIfFlag() { return bytes.readFlag() ? bytes.readText() : Text(); }
    platform::Rect readRect();
    // The number of cells of a grid. Throws a ReadError when the bytes left can't hold them.
    int checkGrid(double rows, double columns, int leastSize);

    // An empty object of the class that is named next, which must be a T.
    template <class T>
    Ref<T> create()
    {
        return Ref<T>::adopt(static_cast<T*>(create(T::kClass).take()));
    }

    // Lives while an area reads what it holds, and throws a ReadError when areas are nested too deeply.
    class Level
    {
    public:
        explicit Level(AreaReader& reader);
        ~Level() { --reader_.depth_; }

    private:
        AreaReader& reader_;
    };

private:
    Ref<Object> create(const platform::ClassInfo& kind);

    int depth_ = 0;
    // A tree names few classes, each of them thousands of times.
    std::vector<std::pair<Text, const platform::ClassInfo*>> known_;
};

}  // namespace fl
