/*
 * Holds the settings of a whole viewsheet and moves them to and from XML with one describe() for
 * both directions. Attributes go first, then the id maps, lists and scripts, and last what is only
 * received. Reading needs steps that writing doesn't: old entries are cleared before new ones are
 * read, and actions are gathered apart and then appended.
 */
#include "fl/data/vs/ViewsheetInfo.h"

#include "fl/data/Identities.h"
#include "fl/data/vs/UserAction.h"
#include "fl/data/vs/format/VSCSSFormat.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

ViewsheetInfo::ViewsheetInfo()
    : identities_(make<ListObject<Ref<DefaultIdentity>>>()),
      cssFormat_(make<VSCSSFormat>()),
      actions_(make<ListObject<Ref<UserAction>>>())
{}

bool ViewsheetInfo::removeDisVariable(const Text& name)
{
    // Takes out one entry per call. addDisVariable() doesn't check for duplicates, so a name added
    // twice is still disabled after one removal that returned true.
    const int place = disabledVariables_->indexOf(name);
    if (place < 0)
        return false;
    disabledVariables_->removeAt(place);
    return true;
}

List<Text> ViewsheetInfo::keysOf(const Map<Text>& ids)
{
    // A new list, so a caller may remove entries from the map while walking through the keys.
    const auto keys = make<ListObject<Text>>();
    for (const auto& entry : *ids)
        keys->add(entry.key);
    return keys;
}

void ViewsheetInfo::setFilterID(const Text& column, const Text& id)
{
    Tool::putText(filterIDs_, column, id);
}

void ViewsheetInfo::setLocalID(const Text& component, const Text& id)
{
    Tool::putText(localIDs_, component, id);
}

void ViewsheetInfo::describe(Fields& f)
{
    f.element("viewsheetInfo");
    f.attribute("composed", isComposed_);
    f.attribute("report", isOnReport_);
    f.attribute("updateFlag", isUpdated_);
    f.unlessFalse().attribute("disableFlag", asksNoVariables_);
    f.attribute("touchInterval", touchInterval_);
    f.attribute("meta", isMetadata_);
    f.unlessFalse().attribute("warningIfNotHitMV", warnsOfMissedMV_);
    f.attribute("maxrows", maxRows_);
    f.attribute("scaleToScreen", scalesToScreen_);
    f.attribute("fitToWidth", fitsToWidth_);
    f.filled().oneLine().attribute("description", description_);
    f.attribute("gtype", generationType_);
    f.attribute("rate", refreshRate_);
    f.attribute("template", hasTemplate_);
    f.attribute("templateWidth", templateWidth_);
    f.attribute("templateHeight", templateHeight_);
    f.unlessFalse().attribute("scriptEnabled", isScriptEnabled_);
    f.attribute("mvOnDemand", isMVOnDemand_);

    if (f.isReading()) {
        // An empty description that was read becomes an unset one, so both cases look alike
        // afterwards.
        if (description_.isEmpty())
            description_ = {};
        // A list that the element has replaces the old one, even when it is empty.
        if (f.xml().child("idmap"))
            clearFilterIDs();
        // Clearing has to come before the entries are read below. When the element is absent, the
        // old entries stay.
        if (f.xml().child("localMap"))
            clearLocalIDs();
        if (f.xml().child("disVariables"))
            disabledVariables_ = make<ListObject<Text>>();
    }
    f.entries("idmap", "filter", "column", "id", filterIDs_);
    f.entries("localMap", "localize", "column", "textId", localIDs_);
    f.list("identities", "defaultIdentity", identities_);
    f.child("initScript", initScript_);
    f.child("loadScript", loadScript_);
    f.child("cycle", cycle_);
    f.list("disVariables", "disName", disabledVariables_);
    // Actions that are read are added to those that are here.
    List<Ref<UserAction>> actions = f.isReading() ? make<ListObject<Ref<UserAction>>>() : actions_;
    // Writing uses the real list; reading fills a temporary one, so the actions already here
    // aren't touched. With two here and three read, five remain, and reading the same element
    // again adds its actions once more.
    f.always().list("actions", "VSCustomizedAction", actions);
    if (f.isReading())
        actions_->items().insert(actions_->end(), actions->begin(), actions->end());

    f.received().kept().object("VSCSSFormat", cssFormat_);
    f.received().attribute("mv", mvType_);
    // Must follow the reading of both `mvOnDemand` and `mv`: an embedded view, type 2, turns the
    // flag on even if the attribute said false. Types 0 and 1 leave it as read.
    if (f.isReading() && mvType_ == EMBEDDED_MV)
        isMVOnDemand_ = true;
}

Text ViewsheetInfo::toText() const
{
    return Tool::bracketed({isComposed_, isOnReport_, isUpdated_, asksNoVariables_, isMetadata_,
                            warnsOfMissedMV_, description_, Tool::mapToString(filterIDs_),
                            Tool::mapToString(localIDs_), generationType_, refreshRate_, initScript_,
                            loadScript_, cycle_, identities_, hasTemplate_, templateWidth_, templateHeight_,
                            isScriptEnabled_});
}

}  // namespace fl
