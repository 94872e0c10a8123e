#pragma once

#include "sample/kit/wire/Element.h"

namespace sample {

// The repository as authors see it: entries, and trees of them.

inline const QString kDataSource = QStringLiteral("Samples");

enum class Scope { Query = 0, Global = 1, User = 4, Temporary = 8 };

enum class Asset {
    Folder = 1,
    Worksheet = 2,
    Column = 12,
    Table = 21,
    DataSource = 69,
    Viewsheet = 128,
    PhysicalTable = 1281,
    Component = 2048,
    PhysicalColumn = 2304,
    RepositoryFolder = 4097,
    Shape = 16384,
};

Element assetEntry(Scope scope, Asset type, const QString& path, Words properties = {});
void addProperties(Element& entry, Words properties);
bool isOf(const Element& entry, Asset type);
// Empty when it is missing.
QString propertyOf(const Element& entry, QStringView key);

// An entry with everything below it.
Element treeNode(Element entry, std::vector<Element> nodes = {});
Element assetTree(std::vector<Element> nodes);

}  // namespace sample
