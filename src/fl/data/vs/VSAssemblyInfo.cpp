/*
 * Maps one viewsheet object's settings to and from XML through a single describe(): design values
 * and layout first, then the runtime state under received(). The object's own format isn't a field
 * here but an entry in the held FormatInfo, filed under OBJECTPATH.
 */
#include "fl/data/vs/VSAssemblyInfo.h"

#include "fl/data/vs/format/FormatInfo.h"
#include "fl/util/Fields.h"
#include "fl/util/Hyperlink.h"
#include "fl/util/Texts.h"

namespace fl {

const Ref<TableDataPath>& VSAssemblyInfo::OBJECTPATH = TableDataPath::OBJECTPATH;

// getFormat() and setFormat() dereference formatInfo_ unchecked, so it must exist from the start
// and setFormatInfo() must be given a real one.
VSAssemblyInfo::VSAssemblyInfo() : formatInfo_(make<FormatInfo>()) {}

Ref<VSCompositeFormat> VSAssemblyInfo::getFormat() const
{
    return formatInfo_->getFormat(*OBJECTPATH);
}

void VSAssemblyInfo::setFormat(const Ref<VSCompositeFormat>& format)
{
    formatInfo_->setFormat(OBJECTPATH, format);
}

bool VSAssemblyInfo::isActionVisible(const Text& name) const
{
    // An action without a label is refused before the hidden list is looked at.
    return name.isFilled() && !hiddenActions_->contains(name);
}

void VSAssemblyInfo::describe(Fields& f)
{
    AssemblyInfo::describe(f);

    f.pair("pixelX", "pixelY", pixelPosition_);
    f.pair("layoutX", "layoutY", layoutPosition_);
    f.pair("layoutWidth", "layoutHeight", layoutSize_);
    f.filled().attribute("zIndex", zIndex_, 0);
    f.unlessFalse().attribute("scriptEnabled", isScriptEnabled_);
    f.child("description", description_);
    f.child("visible", visibleValue_);
    f.child("enabled", enabledValue_);
    f.child("absoluteName", absoluteName_);
    f.within("embedded", [&] { f.attribute("embedded", isEmbedded_); });
    f.wrapped("hyperLink", hyperlink_);
    f.joined("actionNames", u"^", hiddenActions_);
    f.made().object("formatInfo", formatInfo_);
    f.child("script", script_);

    // These values hold at run time only.
    f.received().within("visible", [&] { f.attribute("value", isVisible_); });
    // Shares its element with the design value above: `enabledValue_` is the child itself, the
    // runtime state its `value` attribute.
    f.received().within("enabled", [&] { f.attribute("value", isEnabled_); });
    f.received().within("visible2", [&] { f.attribute("value", isVisible2_); });
    f.received().pair("scaleX", "scaleY", scalePosition_);
    f.received().pair("scaleWidth", "scaleHeight", scaleSize_);
}

Ref<Object> VSAssemblyInfo::clone() const
{
    const Ref<Object> copy = AssemblyInfo::clone();
    auto& info = static_cast<VSAssemblyInfo&>(*copy);
    // describe() takes these two flags only under received(), so they are carried over by hand.
    info.isEnabled_ = isEnabled_;
    info.isVisible_ = isVisible_;
    return copy;
}

Text VSAssemblyInfo::toText() const
{
    const QString name = serverName().string();
    // "a.b.TextInfo" gives "TextInfo"; without a dot lastIndexOf() is -1, and mid(0) keeps the
    // whole name.
    return Text(name.mid(name.lastIndexOf(u'.') + 1)) + u": " +
           Tool::bracketed({enabledValue_, isEnabled_, visibleValue_, isVisible_, zIndex_, script_,
                            formatInfo_->toText()});
}

}  // namespace fl
