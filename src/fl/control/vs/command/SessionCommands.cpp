#include "fl/control/vs/command/SessionCommands.h"

#include "fl/ContextManager.h"
#include "fl/control/Contexts.h"

namespace fl {

namespace {

constexpr int kFonts = 300;
constexpr int kUserFormats = 400;

}  // namespace

void LoadFaceIDsCommand::execute(AnalyzerContext& context)
{
    for (const auto& [key, value] : map) {
        const double type = platform::readInt(key);
        if (!value.isText() || std::isnan(type))
            continue;
        const auto names = make<ListObject<Text>>();
        const Text joined = value.text();
        for (const QStringView name : joined.view().split(u';'))
            names->add(Text(name));

        if (type == kFonts) {
            ContextManager::setFonts(names);
            context.initFonts();
        } else if (type == kUserFormats) {
            ContextManager::setUserFormats(names);
        } else {
            context.setFaceIDs(int(type), names);
        }
    }
}

}  // namespace fl
