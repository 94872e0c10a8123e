/*
 * Finds list items by typed letters, which are collected in one record shared by the controls and
 * begun anew for another control or after a pause.
 */
#include "platform/control/list/TypeAhead.h"

#include "platform/base/Clock.h"
#include "platform/control/list/Items.h"

namespace platform {

namespace {

constexpr double kPause = 1000;  // ms

struct Typed
{
    const Object* control = nullptr;
    QString text;
    double time = 0;
};

}  // namespace

int indexOfTyped(const Object& control, const AnyList& items, char16_t letter, int selected)
{
    static Typed& typed = *new Typed();
    const double now = Clock::now();
    if (typed.control != &control || now - typed.time > kPause)
        typed.text.clear();
    typed = {&control, typed.text + QChar(letter), now};

    // With Berlin, Bern and Bonn, "b" selects Berlin and a second "b" starts one further and finds
    // Bern. An "o" after a single "b" makes "bo", which starts at the selected item itself, so
    // that it stays while it matches.
    const bool isSame = typed.text.count(QChar(letter), Qt::CaseInsensitive) == typed.text.size();
    const QString start = isSame ? QString(QChar(letter)) : typed.text;
    const int first = isSame ? selected + 1 : std::max(selected, 0);
    for (int i = 0; i < items.size(); ++i) {
        const int index = (first + i) % items.size();
        if (QString(labelOf(items.valueAt(index)).string()).remove(u' ').startsWith(start, Qt::CaseInsensitive))
            return index;
    }
    return -1;
}

}  // namespace platform
