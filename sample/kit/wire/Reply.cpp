/*
 * Builds the XML trees of the client's maps, lists and commands, and packs finished trees into
 * reply bytes. A command is made first, objects are put into it, and several commands are gathered
 * under one root, which reply then wraps in a message. Success and failure share that envelope and
 * differ in one flag of its head; the binary failure has no envelope.
 */
#include "sample/kit/wire/Reply.h"

#include "sample/kit/wire/Coding.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

QByteArray message(bool isSuccessful, Element body)
{
    // The body is renamed here, so callers can leave its name empty.
    body.name = u"body"_s;
    const Element head{
        u"head"_s, {}, {textElement(u"__successful__"_s, isSuccessful ? u"true"_s : u"false"_s)}};
    const Element root{u"xmlMessage"_s, {}, {head, std::move(body)}};
    return packed((u"<?xml version=\"1.0\" encoding=\"utf-8\"?>"_s + root.toXml()).toUtf8());
}

Element pair(const QString& key, Element value)
{
    return {u"pairEntry"_s, {}, {textElement(u"key"_s, key), std::move(value)}};
}

}  // namespace

Element itemMap(const Pairs& pairs)
{
    Element map{u"map"_s, {{u"classname"_s, u"quorvane.util.ItemMap"_s}}};
    for (const auto& [key, value] : pairs) {
        const Element item{u"item"_s, {}, {textElement(u"key"_s, key), textElement(u"value"_s, value)}};
        map.children.push_back(item);
    }
    return map;
}

Element itemList(std::vector<Element> items)
{
    return {u"list"_s, {{u"classname"_s, u"quorvane.util.ItemList"_s}}, std::move(items)};
}

Element textList(const QStringList& texts)
{
    Element list = itemList({});
    for (const QString& text : texts)
        list.add(textElement("item", escaped(text)));
    return list;
}

Element command(const QString& className, const Pairs& texts)
{
    Element command{u"assetContainer"_s, {{u"class"_s, className}}};
    for (const auto& [key, text] : texts) {
        // A text is marked with string "true" and stands directly in the value; put marks an
        // object with "false" and nests it.
        const Element value{
            u"value"_s, {{u"string"_s, u"true"_s}, {u"class"_s, u"java.lang.String"_s}}, {}, text};
        command.children.push_back(pair(key, value));
    }
    return command;
}

void put(Element& command, const Word& key, Element object)
{
    // The class must be read before the object is moved into the value. Maps and lists carry it as
    // "classname", so an itemList is entered with the class quorvane.util.ItemList.
    QString className = object.attribute(u"class");
    if (className.isEmpty())
        className = object.attribute(u"classname");
    const Element value{
        u"value"_s, {{u"string"_s, u"false"_s}, {u"class"_s, className}}, {std::move(object)}};
    command.children.push_back(pair(key, value));
}

Element commands(std::vector<Element> list, const Pairs& texts)
{
    Element root = command(u"quorvane.report.composition.AssetCommand"_s, texts);
    // The list comes after the entries of the root's own texts, and keeps the order in which it
    // was given.
    root.children.push_back({u"commands"_s, {}, std::move(list)});
    return root;
}

QByteArray reply(const Element& content)
{
    Element body;
    // Content without a name means that there is nothing to say, and the body stays empty.
    if (!content.name.isEmpty())
        body.children.push_back(content);
    return message(true, body);
}

QByteArray failure(const QString& text)
{
    return message(false, {{}, {}, {}, text});
}

QByteArray binaryFailure(const QString& text)
{
    // The zero byte comes before the text and is packed together with it.
    return packed(QByteArray(1, '\0') + piece(text));
}

}  // namespace sample
