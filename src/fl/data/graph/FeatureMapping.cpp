/*
 * Keeps how the values of a field were matched to map features, and compares that and carries it
 * as XML. A settled value has one code in the first map, while a value that fits several has a
 * list of codes in the second, which gets a nested element of its own. GeographicOption joins such
 * a mapping with the author's choice of layer.
 */
#include "fl/data/graph/FeatureMapping.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void FeatureMapping::addMapping(const Text& value, const Text& code)
{
    // removeMapping comes through here with no code, so putText does both the storing and the
    // removing.
    Tool::putText(mappings_, value, code);
}

bool FeatureMapping::equals(const Value& other) const
{
    // The entries are compared pair by pair, so a=1, b=2 differs from b=2, a=1, and lists of
    // unequal length differ too.
    const auto mapping = other.object<FeatureMapping>();
    return mapping && id_ == mapping->id_ && algorithm_ == mapping->algorithm_ && type_ == mapping->type_ &&
           layer_ == mapping->layer_ &&
           std::ranges::equal(*mappings_, *mapping->mappings_,
                              [](auto& a, auto& b) { return a.key == b.key && a.value == b.value; });
}

Text FeatureMapping::toText() const
{
    return u"FeatureMapping: " +
           Tool::bracketed({id_, type_, algorithm_, layer_, Tool::mapToString(mappings_)});
}

void FeatureMapping::describe(Fields& f)
{
    f.plainElement("FeatureMapping");
    f.kept().attribute("id", id_);
    f.kept().attribute("algorithm", algorithm_);
    f.kept().attribute("type", type_);
    f.kept().attribute("layer", layer_);
    // Reading starts from a new map, so that entries from before don't mix with those of the XML.
    if (f.isReading())
        mappings_ = make<MapObject<Text>>();
    // When writing, an empty map of duplicates leaves its element out.
    f.entries("mapping", "value", "geoCode", mappings_);
    if (f.isReading() || !duplicates_->isEmpty())
        f.within("dupmappings", [&] { describeDuplicates(f); });
}

// The element looks like this: <dupmapping>Portland<value>OR</value><value>ME</value></dupmapping>
void FeatureMapping::describeDuplicates(Fields& f)
{
    Xml list = f.xml();
    if (f.isWriting()) {
        for (const auto& [value, codes] : *duplicates_) {
            Xml element = list.append("dupmapping");
            element.appendText(value);
            for (const Text& code : *codes)
                element.append("value").appendText(code);
        }
        return;
    }
    duplicates_ = make<MapObject<List<Text>>>();
    for (const Xml& element : named(list, "dupmapping")) {
        const auto codes = make<ListObject<Text>>();
        for (const Xml& code : named(element, "value"))
            codes->add(code.text());
        // Without a value there is no key to file the codes under, so they are dropped.
        if (const Text value = element.text())
            duplicates_->put(value, codes);
    }
}

bool GeographicOption::equals(const Value& other) const
{
    const auto option = other.object<GeographicOption>();
    return option && looseEquals(mapping_, option->mapping_) && layerValue_ == option->layerValue_;
}

void GeographicOption::describe(Fields& f)
{
    f.plainElement("GeographicOption");
    f.kept().object("FeatureMapping", mapping_);
    f.child("layerValue", layerValue_);
}

}  // namespace fl
