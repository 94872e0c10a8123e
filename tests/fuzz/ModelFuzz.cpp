#include "fl/XMLCloneable.h"
#include "fl/data/DataClasses.h"
#include "fl/data/graph/ChartClasses.h"
#include "fl/data/vs/ViewsheetClasses.h"
#include "fl/util/Elements.h"

#include <cstdlib>

using namespace fl;

namespace {

QByteArray written(const Xml& element)
{
    const auto model = Tool::createObject<XMLCloneable>(element);
    return model ? model->writeXML(Xml("fuzz")).write() : QByteArray();
}

}  // namespace

// The element of a model. In a document, and again and again, it reads as in a tree that was built.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    static const bool isReady =
        (registerChartClasses(), registerDataClasses(), registerViewsheetClasses(), true);
    const Xml document = Xml::parse("<all>" + QByteArray(data, qsizetype(size)).repeated(3) + "</all>");
    if (!isReady || !document)
        return 0;
    for (const Xml& element : elements(document)) {
        if (written(element) != written(element.clone()))
            std::abort();
    }
    return 0;
}
