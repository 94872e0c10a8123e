#pragma once

#include "fl/control/AssetCommand.h"
#include "fl/data/graph/ChartClasses.h"
#include "fl/gui/Initializers.h"
#include "fl/gui/vs/command/ViewsheetMessages.h"
#include "fl/util/Elements.h"
#include "fl/util/SimpleMap.h"

#include <string>

namespace fl {

// Values as a test reads them: none is "-", a list "[a,b]", a record "{a=1 b=2}", a wire object its class.
inline std::string shown(const Value& value)
{
    std::string parts;
    if (const auto list = value.object<platform::AnyList>()) {
        for (int i = 0; i < list->size(); ++i)
            parts += (i ? "," : "") + shown(list->valueAt(i));
        return "[" + parts + "]";
    }
    if (const Ref<Record> record = value.record()) {
        for (const auto& [key, field] : *record)
            parts += (parts.empty() ? "" : " ") + key.utf8() + "=" + shown(field);
        return "{" + parts + "}";
    }
    if (value.isObject() && !value.object<SimpleMap>())
        return std::string(value.object()->classInfo().bareName());
    return value ? textOf(value).utf8() : "-";
}

// The keys of a message in their order: "a=1 b=2".
inline std::string keysOf(const AssetContainer& message)
{
    const std::string keys = shown(message.map.copy());
    return keys.substr(1, keys.size() - 2);
}

inline void registerEverything()
{
    registerChartClasses();
    EVInitializer::init();
    registerObjectMessages();
    EAInitializer::init();
}

// A command as the server writes it, of keys such as "a=1 b=2" and further elements.
inline Ref<AssetCommand> commandOf(const QByteArray& name, const QByteArray& keys = {},
                                   const QByteArray& more = {})
{
    QByteArray xml = "<assetContainer class=\"quorvane.analytic.composition.command." + name + "\">";
    for (const QByteArray& pair : keys.split(' ')) {
        if (const qsizetype sign = pair.indexOf('='); sign > 0)
            xml += "<pairEntry><key>" + pair.first(sign) + "</key><value string=\"true\">" +
                   pair.sliced(sign + 1) + "</value></pairEntry>";
    }
    return Tool::createObject<AssetCommand>(Xml::parse(xml + more + "</assetContainer>"));
}

}  // namespace fl
