#pragma once

#include "sample/kit/wire/Element.h"

namespace sample {

// Texts under keys, as the client's "ItemMap" reads them.
Element itemMap(const Pairs& pairs);
// Objects that name their classes, as the client's "ItemList" reads them.
Element itemList(std::vector<Element> items);
Element textList(const QStringList& texts);

// A command for the client with the texts that it carries.
Element command(const QString& className, const Pairs& texts = {});
// Adds an object that names its class.
void put(Element& command, const Word& key, Element object);
// The answer to an event: commands that the client runs one after the other.
Element commands(std::vector<Element> list, const Pairs& texts = {});

// Replies as they go out, packed. The text of a failure is what the user sees. Some events are answered in
// binary.
QByteArray reply(const Element& content = {});
QByteArray failure(const QString& text);
QByteArray binaryFailure(const QString& text);

}  // namespace sample
