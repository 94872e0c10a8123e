#include "fl/data/AssetEntry.h"
#include "fl/data/BindingFields.h"
#include "fl/data/TableDataPath.h"

#include <gtest/gtest.h>

using namespace fl;

// Without a catalogue every key shows as itself.

TEST(DescriptionsTest, EntriesTellWhereTheyLie)
{
    using E = AssetEntry;
    struct Case
    {
        double scope, type;
        Text path, described, withAlias;
    };
    const Case cases[] = {
        {E::GLOBAL_SCOPE, E::VIEWSHEET, u"Sales/Q1", u"Global Viewsheet/Sales/Q1",
         u"Global Viewsheet/Sales/First"},
        {E::USER_SCOPE, E::WORKSHEET, u"Q1", u"My Worksheet/Q1", u"My Worksheet/First"},
        {E::QUERY_SCOPE, E::FOLDER, u"/", u"Data Source", u"Data Source"},
        {3, E::VIEWSHEET, u"a", {}, {}},
    };
    for (const Case& c : cases) {
        const auto entry = make<AssetEntry>(c.scope, c.type, c.path);
        entry->setAlias(u"First");
        EXPECT_EQ(entry->getDescription(), c.described);
        EXPECT_EQ(entry->getAssetDescription(true), c.withAlias);
    }
    const auto preview = make<AssetEntry>(E::TEMPORARY_SCOPE, E::VIEWSHEET, u"a");
    preview->setObjProperty(u"preview", u"true");
    EXPECT_EQ(preview->getDescription(), u"Preview New Viewsheet/a");
    preview->setDescription(u"D");
    EXPECT_EQ(preview->getDescription(), u"D");

    const auto field = make<BaseField>();
    field->setSource(u"1^128^__NULL__^Sales");
    EXPECT_EQ(field->getSourceDescription(true), u"Global Viewsheet/Sales");
    EXPECT_FALSE(field->getSourceDescription());
}

TEST(DescriptionsTest, PartsOfATableShowTheirPlace)
{
    EXPECT_EQ(make<TableDataPath>()->toText(), u"Detail Row-0");
    EXPECT_EQ(make<TableDataPath>(-1, TableDataPath::TITLE)->toText(), u" Row-0");
    EXPECT_EQ(make<TableDataPath>(-1, TableDataPath::MONTH_CALENDAR)->toText(), u"Detail");
    const auto cell = make<TableDataPath>(2, TableDataPath::GROUP_HEADER);
    cell->row = false;
    cell->path = listOf<Text>({u"A", u"B"});
    EXPECT_EQ(cell->toText(), u"Group Header-2 Cell [A-B]");
    cell->level = -1;
    EXPECT_EQ(cell->getPathTypeString(), u"Group Header");
}
