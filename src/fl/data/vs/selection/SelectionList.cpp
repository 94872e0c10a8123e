/*
 * Holds the values that a selection offers and reads them from XML or from bytes. In both cases
 * the values are read first and the formats gathered by index, and only then does each value get
 * the format it names. Lookup by label uses a map built on demand, which has to be cleared
 * whenever the values change. Nodes among the values hold lists of their own, so reading bytes
 * recurses, and Room counts the values of all levels together.
 */
#include "fl/data/vs/selection/SelectionList.h"

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/util/Fields.h"

namespace fl {

namespace {

// The fewest bytes that a value and a format take.
constexpr int kLeastValue = 22;
constexpr int kLeastFormat = 100;
constexpr int kMostValues = 500'000;

// Exists while a list is read. Nested lists share the room that a device has.
class Room
{
public:
    Room(ByteReader& bytes, int values)
    {
        // Only the outermost list starts from 0. The destructor lowers the depth but not the
        // count, so sibling lists add up too.
        const int before = depth_ == 0 ? 0 : values_;
        // Subtracts from the limit, since before + values could overflow. With 300,000 values
        // counted, a nested list may bring at most 200,000.
        if (values > kMostValues - before)
            bytes.fail("a selection has too many values");
        values_ = before + values;
        ++depth_;
    }
    ~Room() { --depth_; }
    Room(const Room&) = delete;
    Room& operator=(const Room&) = delete;

private:
    static inline int depth_ = 0;
    static inline int values_ = 0;
};

}  // namespace

SelectionList::SelectionList() : values_(make<ListObject<Ref<SelectionValue>>>()) {}

void SelectionList::setSelectionValues(const List<Ref<SelectionValue>>& values)
{
    values_ = values;
    places_.clear();
}

void SelectionList::addSelectionValue(const Ref<SelectionValue>& value)
{
    if (!values_)
        values_ = make<ListObject<Ref<SelectionValue>>>();
    values_->add(value);
    places_.clear();
}

Ref<SelectionValue> SelectionList::getSelectionValue(int index) const
{
    return index >= 0 && index < getSelectionValueCount() ? values_->at(index) : Ref<SelectionValue>();
}

Ref<SelectionValue> SelectionList::getSelectionValue(const Text& label) const
{
    // Changes made through this class leave the map empty, and it is built here. Since emplace
    // keeps an existing entry, the first of two equal labels wins.
    if (places_.empty()) {
        for (int i = 0; i < getSelectionValueCount(); ++i)
            places_.emplace(values_->at(i)->getLabel(), i);
    }
    const auto found = places_.find(label);
    // Checks the bounds again, as the shared list may have shrunk from outside.
    return found == places_.end() ? Ref<SelectionValue>() : getSelectionValue(found->second);
}

void SelectionList::append(const SelectionList& page)
{
    // Collects into a new list, so that holders of either old one don't see it grow. The counts
    // are then those of the page alone, while the measure bounds stay.
    const auto values = make<ListObject<Ref<SelectionValue>>>();
    for (const SelectionList* list : {static_cast<const SelectionList*>(this), &page}) {
        if (list->values_)
            values->items().insert(values->end(), list->values_->begin(), list->values_->end());
    }
    setSelectionValues(values);
    omitted_ = page.omitted_;
    loaded_ = page.loaded_;
}

void SelectionList::giveFormats(const Formats& formats)
{
    if (!values_)
        return;
    for (const Ref<SelectionValue>& value : *values_) {
        // Without an index, the value keeps the format it has. An index that the map lacks clears
        // it.
        if (value->getFormatIndex() < 0)
            continue;
        const auto found = formats.find(value->getFormatIndex());
        value->setFormat(found == formats.end() ? Ref<VSCompositeFormat>() : found->second);
    }
}

void SelectionList::describe(Fields& f)
{
    f.element("SelectionList");
    f.received().real().attribute("mmin", measureMin_);
    f.received().real().attribute("mmax", measureMax_);
    if (f.isReading() && !f.xml().child("selectionValues"))
        return f.fail();
    f.always().byClass().list("selectionValues", "VSValue", values_);
    f.received().child("omitted", omitted_);
    f.received().child("loaded", loaded_);
    if (!f.isReading())
        return;

    // The values were read straight into the field, past the setter that clears the map.
    places_.clear();
    Formats formats;
    for (const Xml& element : named(f.xml(), "cellFormat")) {
        const Xml format = element.child("VSCompositeFormat");
        if (!format)
            continue;
        Ref<VSCompositeFormat>& entry =
            formats[platform::toInt32(platform::readInt(element.attributeBytes("index")))];
        entry = make<VSCompositeFormat>();
        entry->parseXML(format);
    }
    giveFormats(formats);
}

bool SelectionList::parseData(ByteReader& bytes)
{
    const XMLTool::Nesting nesting(bytes);
    measureMin_ = bytes.readFloat64();
    measureMax_ = bytes.readFloat64();

    const auto values = make<ListObject<Ref<SelectionValue>>>();
    const int count = bytes.readCount(kLeastValue);
    const Room room(bytes, count);
    values->items().reserve(std::size_t(count));
    for (int i = 0; i < count; ++i) {
        // A text before each value tells its class: "c" for a node, which can bring its own list,
        // anything else for a plain value.
        const bool isNode = bytes.readText() == u"c";
        const Ref<SelectionValue> value = isNode ? make<CompositeSelectionValue>() : make<SelectionValue>();
        value->parseData(bytes);
        values->add(value);
    }
    setSelectionValues(values);

    loaded_ = bytes.readInt32();
    // A count of 0 or less leaves omitted_ as it was.
    if (const int omitted = bytes.readInt32(); omitted > 0)
        omitted_ = omitted;

    Formats formats;
    for (int left = bytes.readCount(kLeastFormat); left > 0; --left) {
        Ref<VSCompositeFormat>& format = formats[bytes.readInt32()];
        format = make<VSCompositeFormat>();
        format->parseData(bytes);
    }
    // Reaches only the direct values. Nested lists have given out their own formats by now, so
    // equal indexes in two lists don't mix.
    giveFormats(formats);
    return true;
}

Ref<Object> SelectionList::clone() const
{
    const Ref<Object> copy = XMLCloneable::clone();
    static_cast<SelectionList&>(*copy).loaded_ = loaded_;
    return copy;
}

Text SelectionList::toText() const
{
    QStringList values;
    for (int i = 0; i < getSelectionValueCount(); ++i)
        values << values_->at(i)->toText().string();
    return u"[" + Text(values.join(u',')) + u"]";
}

}  // namespace fl
