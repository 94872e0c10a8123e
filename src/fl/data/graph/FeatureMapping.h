#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// How the values of a field were matched to the features of a map, each of which has a code.
class FeatureMapping : public XMLCloneable,
                       public AssetObject,
                       public platform::HasEquals,
                       public platform::HasText
{
    CLASS_NAME(FeatureMapping, XMLCloneable, "quorvane.fl.data.graph.FeatureMapping",
               "quorvane.uql.viewsheet.graph.FeatureMapping")
public:
    const Text& getID() const { return id_; }
    void setID(const Text& id) { id_ = id; }
    const Text& getAlgorithm() const { return algorithm_; }
    void setAlgorithm(const Text& algorithm) { algorithm_ = algorithm; }
    // The kind of the features.
    const Text& getType() const { return type_; }
    void setType(const Text& type) { type_ = type; }
    int getLayer() const { return layer_; }
    void setLayer(int layer) { layer_ = layer; }

    // The code of each value that is settled. Without a code the value is removed.
    void addMapping(const Text& value, const Text& code);
    void removeMapping(const Text& value) { addMapping(value, {}); }
    const Map<Text>& getMappings() const { return mappings_; }
    void setMappings(const Map<Text>& mappings) { mappings_ = mappings; }
    // The codes of each value that fits several.
    const Map<List<Text>>& getDupMapping() const { return duplicates_; }
    void setDupMapping(const Map<List<Text>>& duplicates) { duplicates_ = duplicates; }

    // Compares all but the duplicates. The order of the values counts.
    bool equals(const Value& other) const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    void describeDuplicates(Fields& f);

    Text id_;
    Text algorithm_;
    Text type_;
    std::int32_t layer_ = 0;
    Map<Text> mappings_ = make<MapObject<Text>>();
    Map<List<Text>> duplicates_ = make<MapObject<List<Text>>>();
};

// Where a geographic field stands on a map.
class GeographicOption : public XMLCloneable, public AssetObject, public platform::HasEquals
{
    CLASS_NAME(GeographicOption, XMLCloneable, "quorvane.fl.data.graph.GeographicOption",
               "quorvane.uql.viewsheet.graph.GeographicOption")
public:
    const Ref<FeatureMapping>& getMapping() const { return mapping_; }
    void setMapping(const Ref<FeatureMapping>& mapping) { mapping_ = mapping; }
    // The layer as the author chose it.
    const Text& getLayerValue() const { return layerValue_; }
    void setLayerValue(const Text& layer) { layerValue_ = layer; }

    bool equals(const Value& other) const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<FeatureMapping> mapping_;
    Text layerValue_;
};

}  // namespace fl
