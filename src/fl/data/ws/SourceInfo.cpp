#include "fl/data/ws/SourceInfo.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

Text withPrefix(const Text& prefix, const Text& name)
{
    return prefix.isFilled() ? prefix + u"." + name : name;
}

}  // namespace

SourceInfo::SourceInfo(double type, const Text& prefix, const Text& source, const Text& queryFolder)
    : type_(type), prefix_(prefix.orElse(u"")), source_(source.orElse(u""))
{
    if (queryFolder.isFilled())
        setObjProperty(QUERY_FOLDER, queryFolder);
}

void SourceInfo::setObjProperty(const Text& key, const Text& value)
{
    Tool::putText(properties_, key, value);
}

void SourceInfo::checkValidity() const
{
    const bool needsPrefix = type_ != QUERY && type_ != LOCAL_QUERY;
    if (needsPrefix && !prefix_)
        trace(u"Prefix is null!");
    else if (!source_)
        trace(u"Source is null!");
}

Text SourceInfo::toView() const
{
    return type_ == NONE ? source_ : withPrefix(prefix_, withPrefix(getObjProperty(QUERY_FOLDER), source_));
}

bool SourceInfo::equals(const Value& other) const
{
    const Ref<SourceInfo> info = other.object<SourceInfo>();
    return info && platform::sameNumber(info->type_, type_) && info->toText() == toText();
}

Text SourceInfo::toText() const
{
    return withPrefix(prefix_, source_);
}

void SourceInfo::describe(Fields& f)
{
    f.element("sourceInfo");
    f.required().attribute("type", type_);
    f.child("prefix", prefix_);
    f.child("source", source_);

    // The server has more properties, of which it wants none back.
    const Map<Text> properties = f.isReading() ? make<MapObject<Text>>() : properties_;
    f.within("properties", [&] { f.entries("property", "key", "value", properties); });
    if (f.isReading()) {
        for (const Text& key : {Text(QUERY_FOLDER), Text(WORKSHEET_CUBE)})
            setObjProperty(key, properties->get(key.view()));
    }
}

}  // namespace fl
