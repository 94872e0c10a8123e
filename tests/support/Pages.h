#pragma once

#include <QByteArrayList>

namespace test {

// What is written on each page of a PDF, in the codes of its fonts. Equal texts in one font have equal codes.
QByteArrayList textsIn(const QByteArray& pdf);

}  // namespace test
