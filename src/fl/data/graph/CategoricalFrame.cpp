/*
 * Converts a list of category values to indexed XML elements and back, for numbers and for texts.
 * Both overloads of describeCategories share one template, and the overloaded read and write
 * helpers choose the conversion by the type of the member. Members are written in order but read
 * back by their index, so the elements may come in any order.
 */
#include "fl/data/graph/CategoricalFrame.h"

#include "fl/util/Fields.h"

namespace fl::detail {

namespace {

void read(const Xml& item, double& value)
{
    value = platform::readInt(item.attributeBytes("value"));
}

void read(const Xml& item, Text& value)
{
    value = item.attribute("value");
}

Text write(double value)
{
    // NaN marks an unset number and becomes an empty Text.
    return std::isnan(value) ? Text() : platform::numberText(value);
}

Text write(const Text& value)
{
    return value;
}

template <class V>
void describe(Fields& f, const char* list, const char* item, std::vector<V>& values, FirstAttribute first)
{
    f.within(list, [&] {
        Xml parent = f.xml();
        if (f.isWriting()) {
            for (std::size_t i = 0; i < values.size(); ++i) {
                Xml element = parent.append(item);
                if (first == FirstAttribute::value)
                    element.setAttribute("value", write(values[i]));
                element.setAttribute("index", i);
                element.setAttribute("value", write(values[i]));
            }
            return;
        }
        const std::vector<Xml> elements = parent.childrenNamed(item);
        V unset;
        // Gives what a missing attribute reads as, for members that no element fills.
        read(Xml(), unset);
        // The count of elements sets the size: indexes 0, 1 and 5 give three members, where 5 is
        // dropped and member 2 stays unset.
        values.assign(elements.size(), unset);
        for (const Xml& element : elements) {
            const double index = platform::readInt(element.attributeBytes("index"));
            if (index >= 0 && index < double(values.size()))
                read(element, values[std::size_t(index)]);
        }
    });
}

}  // namespace

void describeCategories(Fields& f, const char* list, const char* item, std::vector<double>& values,
                        FirstAttribute first)
{
    describe(f, list, item, values, first);
}

void describeCategories(Fields& f, const char* list, const char* item, std::vector<Text>& values,
                        FirstAttribute first)
{
    describe(f, list, item, values, first);
}

}  // namespace fl::detail
