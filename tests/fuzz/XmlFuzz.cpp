#include "platform/data/Xml.h"

#include <cstdlib>

using namespace platform;

// A tree that was read can be written and read again. The first time may lose what no document can hold, but
// from then on nothing changes.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    const Xml tree = Xml::parse(QByteArray(data, qsizetype(size)));
    if (!tree)
        return 0;
    const QByteArray first = tree.write();
    const QByteArray second = Xml::parse(first).write();
    if (second.isEmpty() || Xml::parse(second).write() != second)
        std::abort();

    Xml other("other");
    other.append(tree);
    tree.anyText();
    if (other.firstElement().clone().write() != first)
        std::abort();
    return 0;
}
