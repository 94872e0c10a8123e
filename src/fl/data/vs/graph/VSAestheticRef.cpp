/*
 * Reads and writes the field of a role together with its runtime ref.
 */
#include "fl/data/vs/graph/VSAestheticRef.h"

#include "fl/util/Fields.h"

namespace fl {

void VSAestheticRef::describe(Fields& f)
{
    f.plainElement("VSAestheticRef");
    f.received().child("view", view_);
    AbstractAestheticRef::describe(f);
    f.received().within("rdataRef", [&] { f.kept().object("dataRef", rdataRef_); });
    // Runs after the ref is read, so that `getRTDataRef` gives a `VSDataRef` or none.
    if (!as<VSDataRef>(rdataRef_))
        rdataRef_.reset();
}

}  // namespace fl
