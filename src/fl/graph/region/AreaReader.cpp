/*
 * Reads the basic parts of a chart's area tree from a byte stream: counts, numbers, texts,
 * rectangles and objects named by class. Counts are checked against limits or the bytes left
 * before room is made for them, and a failed check goes to bytes.fail().
 */
#include "fl/graph/region/AreaReader.h"

#include "fl/Class2.h"

namespace fl {

namespace {

// An axis nests one container for each of its dimensions.
constexpr int kDeepest = 64;
constexpr int kMostTexts = 1'000'000;

}  // namespace

int AreaReader::readCountOrNone(int leastSize)
{
    // A negative count is read as none.
    const int count = std::max(bytes.readInt32(), 0);
    return checkGrid(1, count, leastSize);
}

std::vector<int> AreaReader::readInts(int count)
{
    std::vector<int> numbers(std::size_t(checkGrid(1, count, 4)));
    for (int& number : numbers)
        number = bytes.readInt32();
    return numbers;
}

std::vector<Text> AreaReader::readTexts()
{
    const int count = bytes.readCount(2);
    if (count > kMostTexts)
        bytes.fail("a chart has too many texts");
    std::vector<Text> texts(static_cast<std::size_t>(count));
    for (Text& text : texts)
        text = bytes.readText();
    return texts;
}

platform::Rect AreaReader::readRect()
{
    // Braces evaluate from left to right, which keeps the four reads in stream order; arguments of
    // a function call would not ensure that.
    return {bytes.readFloat64(), bytes.readFloat64(), bytes.readFloat64(), bytes.readFloat64()};
}

int AreaReader::checkGrid(double rows, double columns, int leastSize)
{
    const auto isCount = [](double count) { return count >= 0 && count <= std::numeric_limits<int>::max(); };
    // The product is formed in double, where 50000 * 50000 can't overflow as it would in int. NaN
    // fails isCount(), as its comparisons are false.
    if (!isCount(rows) || !isCount(columns) ||
        std::trunc(rows) * std::trunc(columns) * leastSize > bytes.left())
        bytes.fail("a count is larger than its data");
    return int(rows) * int(columns);
}

Ref<Object> AreaReader::create(const platform::ClassInfo& kind)
{
    Text name = bytes.readText();
    auto found = std::ranges::find_if(known_, [&](const auto& entry) { return entry.first == name; });
    if (found == known_.end()) {
        const platform::ClassInfo* type = Class2::forName(name.utf8());
        // A name that isn't found is kept too, with a null type, so Class2 is asked once for each
        // name.
        found = known_.emplace(known_.end(), std::move(name), type);
    }
    const platform::ClassInfo* type = found->second;
    if (!type || !type->isA(kind))
        bytes.fail("a chart area names a class that can't stand there");
    return type->make();
}

AreaReader::Level::Level(AreaReader& reader) : reader_(reader)
{
    if (reader.depth_ == kDeepest)
        reader.bytes.fail("chart areas are nested too deeply");
    ++reader.depth_;
}

}  // namespace fl
