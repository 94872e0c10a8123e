#pragma once

#include "fl/Platform.h"

// The codings in which texts and bytes travel inside other texts. None gives none.
namespace fl::Tool {

// "a/b" as "a[2f]b": for query values and for texts that the server decodes itself. With `all` every
// character is coded.
Text byteEncode(const Text& text, bool all = false);
Text byteDecode(const Text& text);

Text encodeCDATA(const Text& text);
Text decodeCDATA(const Text& text);

// Keeps carriage returns inside one line.
Text encodeNL(const Text& text);
Text decodeNL(const Text& text);

// Angle brackets as character references, and decimal references as their characters.
Text escapeHtmlText(const Text& text);
Text convertHTMLSymbol(const Text& text);
// For a text between quotes of that kind in a script.
Text toConstantInJavaScript(const Text& text, const Text& quote);

// Pairs of the digits 0-9 and A-F. A wrong digit gives a wrong byte.
QByteArray decodeToByteArray(const Text& hex);

// Hides a password from a casual look, no more: nothing may store or send one this way. The mask is a
// setting; without one the text stays as it is.
Text hashPassword(const Text& password, const QByteArray& mask);
Text unhashPassword(const Text& text, const QByteArray& mask);

}  // namespace fl::Tool
