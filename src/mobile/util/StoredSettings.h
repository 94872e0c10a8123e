#pragma once

#include "mobile/Platform.h"

#include <QByteArray>

// Settings that are kept on the device, encrypted. A write gives false when it could not be saved.
namespace mobile::MobileTool {

// "" when the key holds nothing.
QByteArray loadValue(const Text& key);
// Empty bytes remove the key. Without `mayReplace`, an existing value is left as it is.
bool storeValue(const Text& key, const QByteArray& bytes, bool mayReplace = true);
// False while what is stored can't be read, and seems to be empty.
bool canLoad();
// Calls back once, when a write has failed; at once if one has failed already since the store was opened.
void whenStoringFails(Callback<> call);

// A text after its length in bytes. An empty text isn't stored.
QByteArray getByteArray(const Text& text);
Text loadStringValue(const Text& key);
bool storeStringValue(const Text& key, const Text& text, bool mayReplace = true);

Value loadObjectValue(const Text& key);
bool storeObjectValue(const Text& key, const Value& object, bool mayReplace = true);

// The name of the last user to log in.
Text getUserName();
// A password belongs to a name and to the server that it was entered for. No other server ever gets it.
Text getPassword(const Text& name);
bool storePassword(const Text& name, const Text& password);
// The language that the user has chosen, as a record with `label` and `value`.
Ref<Record> getLocale();
bool isAutoUpdate();

}  // namespace mobile::MobileTool
