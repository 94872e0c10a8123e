#pragma once

#include "fl/XMLCloneable.h"
#include "fl/data/AssetConstants.h"
#include "fl/util/Comparable.h"

namespace fl {

// Names one asset of the server's repository: a viewsheet, a worksheet, a folder, a table, a column.
class AssetEntry : public XMLCloneable,
                   public AssetObject,
                   public Comparable,
                   public DataSerializable,
                   public platform::HasText
{
    CLASS_NAME(AssetEntry, XMLCloneable, "quorvane.fl.data.AssetEntry", "quorvane.uql.asset.AssetEntry")
public:
    // Scopes.
    static constexpr int QUERY_SCOPE = AssetConstants::QUERY_SCOPE;
    static constexpr int GLOBAL_SCOPE = AssetConstants::GLOBAL_SCOPE;
    static constexpr int REPORT_SCOPE = AssetConstants::REPORT_SCOPE;
    static constexpr int USER_SCOPE = AssetConstants::USER_SCOPE;
    static constexpr int TEMPORARY_SCOPE = AssetConstants::TEMPORARY_SCOPE;

    // Types are sets of bits. A composite one carries those of the types that it is made of.
    static constexpr int UNKNOWN = 0;
    static constexpr int FOLDER = 1;
    static constexpr int WORKSHEET = 2;
    static constexpr int DATA = 4;
    static constexpr int COLUMN = 8 | DATA;
    static constexpr int TABLE = 16 | DATA | FOLDER;
    static constexpr int QUERY = 32 | DATA | FOLDER;
    static constexpr int LOGIC_MODEL = 64 | QUERY;
    static constexpr int DATA_SOURCE = 64 | DATA | FOLDER;
    static constexpr int VIEWSHEET = 128;
    static constexpr int PHYSICAL = 256;
    static constexpr int PHYSICAL_FOLDER = 512 | PHYSICAL | FOLDER;
    static constexpr int PHYSICAL_TABLE = 1024 | PHYSICAL | FOLDER;
    static constexpr int PHYSICAL_COLUMN = 2048 | PHYSICAL;
    static constexpr int COMPONENT = 2048;
    static constexpr int REPOSITORY_FOLDER = 4096 | FOLDER;
    static constexpr int VIEWSHEET_SNAPSHOT = 8192 | VIEWSHEET;
    static constexpr int SHAPE = 16384;
    static constexpr int VARIABLE = 32768;
    static constexpr int DATA_SOURCE_FOLDER = 65536 | DATA_SOURCE | FOLDER;
    static constexpr int LOCAL_QUERY_FOLDER = 67108864 | FOLDER;
    static constexpr int REPORT_WORKSHEET_FOLDER = 134217728 | FOLDER;

    // Keys of properties.
    static constexpr char16_t REPORT_ID[] = u"report.id";
    static constexpr char16_t DATA_SOURCE_TYPE[] = u"datasource.type";
    static constexpr char16_t WORKSHEET_TYPE[] = u"worksheet.type";
    static constexpr char16_t SHEET_DESCRIPTION[] = u"worksheet.description";
    static constexpr char16_t REPORT_DATA_SOURCE[] = u"report.datasource";
    static constexpr char16_t PATH_ARRAY[] = u"entry.paths";
    static constexpr char16_t QUERY_TYPE[] = u"query.type";
    static constexpr char16_t CURRENT_QUERY[] = u"query.current";
    static constexpr char16_t CUBE_COL_TYPE[] = u"cube.column.type";
    // Their values.
    static constexpr char16_t NORMAL[] = u"normal";
    static constexpr char16_t PRE_AGGREGATE[] = u"pre_aggregate";
    static constexpr char16_t CUBE[] = u"cube";
    static constexpr int DIMENSIONS = 0;
    static constexpr int MEASURES = 1;
    static constexpr int DATE_DIMENSIONS = 2;

    // Only the user scope keeps the user.
    explicit AssetEntry(double scope = QUERY_SCOPE, double type = UNKNOWN, const Text& path = {},
                        const Text& user = {});
    static Ref<AssetEntry> createAssetEntry(const Xml& element);
    // From an identifier, as `toIdentifier` gives it.
    static Ref<AssetEntry> createAssetEntry0(const Text& identifier);

    double getScope() const { return scope; }
    double getType() const { return type; }
    const Text& getPath() const { return path; }
    const Text& getUser() const { return user; }
    const Text& getAlias() const { return alias; }
    void setAlias(const Text& text) { alias = text; }
    void setDescription(const Text& text) { description_ = text; }

    Text getObjProperty(const Text& key) const { return properties_->get(key.view()); }
    // None as the value removes the property.
    void setObjProperty(const Text& key, const Text& value);
    bool isReportDataSource() const { return !(getObjProperty(REPORT_DATA_SOURCE) == u"false"); }
    void setReportDataSource(bool flag) { setObjProperty(REPORT_DATA_SOURCE, platform::textOf(flag)); }
    // Copies all properties but those that tell where and how an entry is shown.
    void copyProperties(const AssetEntry& from);

    bool isRoot() const { return path == u"/"; }
    bool isFolder() const { return has(FOLDER); }
    bool isWorksheet() const { return has(WORKSHEET); }
    bool isViewsheet() const { return has(VIEWSHEET); }
    bool isVSSnapshot() const { return has(VIEWSHEET_SNAPSHOT); }
    bool isSheet() const { return isWorksheet() || isViewsheet(); }
    bool isData() const { return has(DATA); }
    bool isColumn() const { return type == COLUMN || type == PHYSICAL_COLUMN; }
    bool isTable() const { return type == TABLE; }
    bool isQuery() const { return type == QUERY; }
    bool isLogicModel() const { return type == LOGIC_MODEL; }
    bool isPhysicalFolder() const { return type == PHYSICAL_FOLDER; }
    bool isRepositoryFolder() const { return type == REPOSITORY_FOLDER; }
    bool isPhysicalTable() const { return type == PHYSICAL_TABLE; }
    bool isDataSource() const { return type == DATA_SOURCE; }
    bool isDataSourceFolder() const { return type == DATA_SOURCE_FOLDER; }
    bool isVariable() const { return type == VARIABLE; }
    bool isLocalQueryFolder() const { return type == LOCAL_QUERY_FOLDER; }
    bool isReportWorksheetFolder() const { return type == REPORT_WORKSHEET_FOLDER; }
    bool isLocalWorksheet() const { return isWorksheet() && scope == REPORT_SCOPE; }
    bool isLocalQuery() const { return isQuery() && scope == REPORT_SCOPE; }
    bool isEditable() const { return scope != QUERY_SCOPE && !isRoot(); }
    // The user scope needs a user, the report scope a report.
    bool isValid() const;

    // These three are found once: a later change of the entry doesn't show in them.
    Text toIdentifier() const;
    Text getParentPath() const;
    Ref<AssetEntry> getParent() const;

    Text getName() const;
    Text toString() const;
    // The description that it came with, else the localised one.
    Text getDescription() const;
    // "Global Viewsheet/Sales/Q1", with the alias in place of the name when asked for.
    Text getAssetDescription(bool useAlias) const;
    Text toText() const override { return toString(); }

    // Compares user, path, type and scope. An unset scope or type equals nothing.
    bool equals(const Value& other) const override;
    // Orders by kind and scope, then by path.
    double compareTo(const Value& other) const override;

    bool parseData(ByteReader& bytes) override;

    // NaN when unset.
    double scope;
    double type;
    Text user;
    // "/" is the root of the scope.
    Text path;
    Text alias;

protected:
    void describe(Fields& f) override;

private:
    bool has(int bits) const { return (platform::toInt32(type) & bits) == bits; }
    Text findParentPath() const;

    Text description_;
    Map<Text> properties_ = make<MapObject<Text>>();
    mutable Text identifier_;
    mutable Text parentPath_;
    mutable Ref<AssetEntry> parent_;
};

namespace Tool {

// Whether a measure can be added to that table of a cube, and whether that measure can be changed. Both are
// false without an entry.
bool couldCreateCubeMeasure(const Ref<AssetEntry>& entry);
bool couldEditCubeMeasure(const Ref<AssetEntry>& entry);

}  // namespace Tool

}  // namespace fl
