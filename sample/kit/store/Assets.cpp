#include "sample/kit/store/Assets.h"

using namespace Qt::StringLiterals;

namespace sample {

Element assetEntry(Scope scope, Asset type, const QString& path, Words properties)
{
    Element entry =
        element("assetEntry",
                {{"class", "quorvane.uql.asset.AssetEntry"}, {"scope", int(scope)}, {"type", int(type)}});
    addProperties(entry.addTexts({{"path", path}}).add(element("properties")), properties);
    return entry;
}

void addProperties(Element& entry, Words properties)
{
    Element& list = *std::ranges::find(entry.children, u"properties"_s, &Element::name);
    for (const auto& [key, value] : properties)
        list.add(element("property").addTexts({{"key", key}, {"value", value}}));
}

bool isOf(const Element& entry, Asset type)
{
    return entry.attribute(u"type") == Word(int(type));
}

QString propertyOf(const Element& entry, QStringView key)
{
    for (const Element& property : entry.child(u"properties").children) {
        if (property.child(u"key").text == key)
            return property.child(u"value").text;
    }
    return {};
}

Element treeNode(Element entry, std::vector<Element> nodes)
{
    return element("node", {{"requested", true}})
        .add(element("entry").add(std::move(entry)))
        .add({u"nodes"_s, {}, std::move(nodes)});
}

Element assetTree(std::vector<Element> nodes)
{
    return element("assetTreeModel", {{"class", "quorvane.report.composition.AssetTreeModel"}})
        .add(element("rootNode")
                 .add(treeNode(assetEntry(Scope::Temporary, Asset::Folder, u"/"_s), std::move(nodes))));
}

}  // namespace sample
