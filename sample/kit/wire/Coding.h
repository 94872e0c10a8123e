#pragma once

#include <QByteArray>
#include <QString>

namespace sample {

// zlib, as both sides pack their bodies. Empty for what isn't packed.
QByteArray packed(const QByteArray& plain);
QByteArray unpacked(const QByteArray& packed);

// The XML text of a client's message: its length, the number of pieces, then the pieces.
QByteArray documentOf(const QByteArray& message);
// A document inside a binary reply: the number of pieces, then the pieces.
QByteArray inPieces(const QString& document);
// One piece: its length in bytes, then UTF-8.
QByteArray piece(const QString& text);

// "a/b" travels as "a[2f]b" in addresses, and in the texts of repository entries.
QString escaped(const QString& text);
QString unescaped(const QString& text);

}  // namespace sample
