#pragma once

#include "mobile/Platform.h"

#include <QByteArray>

// What is kept on the device from one run to the next, sealed. A write is false when it could not be saved.
namespace mobile::MobileTool {

// "" when the key holds nothing.
QByteArray loadValue(const Text& key);
// Empty bytes remove the key. Without `mayReplace` a value that is there stays.
bool storeValue(const Text& key, const QByteArray& bytes, bool mayReplace = true);
// Calls back once, when the first write has failed; at once when one has since the store was opened.
void whenStoringFails(Callback<> call);

// A text stands behind its length in bytes; an empty one is not kept.
QByteArray getByteArray(const Text& text);
Text loadStringValue(const Text& key);
bool storeStringValue(const Text& key, const Text& text, bool mayReplace = true);

Value loadObjectValue(const Text& key);
bool storeObjectValue(const Text& key, const Value& object, bool mayReplace = true);

// Who logged in last.
Text getUserName();
// A password belongs to a name and to the server that it was entered for: no other one ever gets it.
Text getPassword(const Text& name);
bool storePassword(const Text& name, const Text& password);
// The language that was chosen, with `label` and `value`.
Ref<Record> getLocale();
bool isAutoUpdate();

}  // namespace mobile::MobileTool
