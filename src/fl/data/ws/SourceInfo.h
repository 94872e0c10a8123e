#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// Where the data of a table, a chart or another object comes from.
class SourceInfo : public XMLCloneable,
                   public AssetObject,
                   public platform::HasEquals,
                   public platform::HasText
{
    CLASS_NAME(SourceInfo, XMLCloneable, "quorvane.fl.data.ws.SourceInfo", "quorvane.uql.asset.SourceInfo")
public:
    static constexpr int NONE = -1;
    static constexpr int QUERY = 0;
    static constexpr int MODEL = 1;
    static constexpr int REPORT = 2;
    static constexpr int PARAMETER = 3;
    static constexpr int LOCAL_QUERY = 4;
    static constexpr int CUBE = 5;
    static constexpr int EMBEDDED_DATA = 6;
    // A table of a worksheet.
    static constexpr int ASSET = 7;
    static constexpr int PHYSICAL_TABLE = 8;
    // Another object of the viewsheet.
    static constexpr int VS_ASSEMBLY = 64;

    // Properties: the folder of a query, and "true" for a worksheet that is a cube.
    static constexpr char16_t QUERY_FOLDER[] = u"__query_folder__";
    static constexpr char16_t WORKSHEET_CUBE[] = u"wsCube";

    explicit SourceInfo(double type = QUERY, const Text& prefix = u"", const Text& source = u"",
                        const Text& queryFolder = {});

    double getType() const { return type_; }
    void setType(double type) { type_ = type; }
    // The data source, or what else holds the source.
    const Text& getPrefix() const { return prefix_; }
    void setPrefix(const Text& prefix) { prefix_ = prefix; }
    const Text& getSource() const { return source_; }
    void setSource(const Text& source) { source_ = source; }
    Text getObjProperty(const Text& key) const { return properties_->get(key.view()); }
    // None as the value removes the property.
    void setObjProperty(const Text& key, const Text& value);

    // Traces what is missing.
    void checkValidity() const;
    bool isEmpty() const { return type_ == NONE || source_.isNoneOrEmpty(); }
    // "datasource.folder.query"
    Text toView() const;

    // Compares all but the properties.
    bool equals(const Value& other) const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    double type_;
    Text prefix_;
    Text source_;
    Map<Text> properties_ = make<MapObject<Text>>();
};

}  // namespace fl
