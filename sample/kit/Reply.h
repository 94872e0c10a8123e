#pragma once

#include "sample/kit/Element.h"

namespace sample {

using Pairs = std::vector<std::pair<QString, QString>>;

// `<name>text</name>`
Element textElement(const QString& name, const QString& text);
// Texts under keys, as the client's "ItemMap" reads them.
Element itemMap(const Pairs& pairs);
// Objects that name their classes, as the client's "ItemList" reads them.
Element itemList(std::vector<Element> items);

// A command for the client with the texts that it carries.
Element command(const QString& className, const Pairs& texts = {});
// Adds an object that names its class.
void put(Element& command, const QString& key, Element object);
// The answer to an event: commands that the client runs one after the other.
Element commands(std::vector<Element> list);

// Replies as they go out, packed. The text of a failure is what the user sees. Some events are answered in
// binary.
QByteArray reply(const Element& content = {});
QByteArray failure(const QString& text);
QByteArray binaryReply(const Element& commands);
QByteArray binaryFailure(const QString& text);

}  // namespace sample
