#pragma once

#include <QByteArray>
#include <QString>

namespace sample {

// Compression with zlib, which both sides use. The second function returns an empty array when the data isn't
// compressed, or is far too large for a message.
QByteArray packed(const QByteArray& plain);
QByteArray unpacked(const QByteArray& packed);

// The XML in a message of the client. It is preceded by its length and the number of its pieces.
QByteArray documentOf(const QByteArray& message);
// A document within a binary answer: the number of pieces, followed by the pieces.
QByteArray inPieces(const QString& document);
// A single piece: its length in bytes, followed by UTF-8.
QByteArray piece(const QString& text);

// Without the characters that would command a terminal.
QString printable(const QString& text);

// In addresses, and in the texts of repository entries, "a/b" is written as "a[2f]b".
QString escaped(const QString& text);
QString unescaped(const QString& text);

}  // namespace sample
