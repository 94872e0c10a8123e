#pragma once

#include "sample/kit/wire/Element.h"

namespace sample {

// Texts under keys, in the form of the client's "ItemMap".
Element itemMap(const Pairs& pairs);
// Objects with the names of their classes, in the form of the client's "ItemList".
Element itemList(std::vector<Element> items);
Element textList(const QStringList& texts);

// A command with its texts.
Element command(const QString& className, const Pairs& texts = {});
// Adds an object together with the name of its class.
void put(Element& command, const Word& key, Element object);
// The answer to an event: commands that the client runs one after the other.
Element commands(std::vector<Element> list, const Pairs& texts = {});

// Compressed replies. The text of a failure is shown to the user. Some events need a binary answer.
QByteArray reply(const Element& content = {});
QByteArray failure(const QString& text);
QByteArray binaryFailure(const QString& text);

}  // namespace sample
