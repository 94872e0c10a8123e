/*
 * Widens a place inside a number or date to the whole run of digits and joining marks around it,
 * one direction per function.
 */
#include "platform/text/WrittenNumbers.h"

namespace platform {

namespace {

bool isOfNumber(QChar character)
{
    return character.isDigit() || QStringView(u".,:/-+%'\u2019").contains(character);
}

bool isInNumber(QStringView text, qsizetype place)
{
    // One digit beside the place is enough: in "3.14" both sides of the point count, but between
    // two dots of "..." nothing does.
    return place > 0 && place < text.size() && isOfNumber(text[place - 1]) && isOfNumber(text[place]) &&
           (text[place - 1].isDigit() || text[place].isDigit());
}

}  // namespace

qsizetype numberBegin(QStringView text, qsizetype from, qsizetype place)
{
    if (isInNumber(text, place)) {
        while (place > from && isOfNumber(text[place - 1]))
            --place;
    }
    return place;
}

qsizetype numberEnd(QStringView text, qsizetype place)
{
    if (isInNumber(text, place)) {
        while (place < text.size() && isOfNumber(text[place]))
            ++place;
    }
    return place;
}

}  // namespace platform
