#pragma once

#include "fl/Platform.h"

// The ways in which texts and bytes are encoded inside other texts. None gives none.
namespace fl::Tool {

// Turns "a/b" into "a[2f]b", for query values and for texts that the server decodes itself. With `all`, every
// character is encoded.
Text byteEncode(const Text& text, bool all = false);
Text byteDecode(const Text& text);

Text encodeCDATA(const Text& text);
Text decodeCDATA(const Text& text);

// Encodes carriage returns, so that the text stays on one line.
Text encodeNL(const Text& text);
Text decodeNL(const Text& text);

// The first turns angle brackets into character references, the second decimal references into their
// characters.
Text escapeHtmlText(const Text& text);
Text convertHTMLSymbol(const Text& text);
// Escapes a text that will stand between quotes of this kind in a script.
Text toConstantInJavaScript(const Text& text, const Text& quote);

// Reads pairs of hexadecimal digits, 0-9 and A-F. A wrong digit gives a wrong byte.
QByteArray decodeToByteArray(const Text& hex);

// Only hides a password from a casual glance, so nothing may be stored or sent this way. The mask is a
// setting; without one the text stays as it is.
Text hashPassword(const Text& password, const QByteArray& mask);
Text unhashPassword(const Text& text, const QByteArray& mask);

}  // namespace fl::Tool
