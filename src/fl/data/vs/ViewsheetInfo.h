#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

class DefaultIdentity;
class UserAction;
class VSCSSFormat;

// The settings of a viewsheet as a whole. Those that the client has no use for go back as they came.
class ViewsheetInfo : public XMLCloneable, public AssetObject, public platform::HasText
{
    CLASS_NAME(ViewsheetInfo, XMLCloneable, "quorvane.fl.data.vs.ViewsheetInfo",
               "quorvane.uql.viewsheet.ViewsheetInfo")
public:
    static constexpr int GENERATION_ON_DEMAND = 1;
    static constexpr int GENERATION_ON_SCHEDULE = 2;

    // Materialised views: none, in the database, or embedded.
    static constexpr int NONE_MV = 0;
    static constexpr int DB_MV = 1;
    static constexpr int EMBEDDED_MV = 2;

    ViewsheetInfo();

    // How a running sheet fits the screen.
    bool isScaleToScreen() const { return scalesToScreen_; }
    void setScaleToScreen(bool flag) { scalesToScreen_ = flag; }
    bool isFitToWidth() const { return fitsToWidth_; }
    void setFitToWidth(bool flag) { fitsToWidth_ = flag; }
    // What the style sheet says of the sheet.
    const Ref<VSCSSFormat>& getCSSFormat() const { return cssFormat_; }
    // A frame that the designer dots around what is to fit; in pixels.
    bool isTemplateEnabled() const { return hasTemplate_; }
    void setTemplateEnabled(bool flag) { hasTemplate_ = flag; }
    double getTemplateWidth() const { return templateWidth_; }
    void setTemplateWidth(double width) { templateWidth_ = width; }
    double getTemplateHeight() const { return templateHeight_; }
    void setTemplateHeight(double height) { templateHeight_ = height; }

    // Whether a running sheet is brought up to date by itself, and after how many seconds. The server may say
    // 0.
    bool isUpdateEnabled() const { return isUpdated_; }
    void setUpdateEnabled(bool flag) { isUpdated_ = flag; }
    int getTouchInterval() const { return touchInterval_; }
    void setTouchInterval(int seconds) { touchInterval_ = seconds; }

    // Whether the user isn't asked for the sheet's variables, and the names of those that are never asked
    // for.
    bool isDisableParameterSheet() const { return asksNoVariables_; }
    void setDisableParameterSheet(bool flag) { asksNoVariables_ = flag; }
    const List<Text>& getDisVariables() const { return disabledVariables_; }
    void setDisVariables(const List<Text>& names) { disabledVariables_ = names; }
    void addDisVariable(const Text& name) { disabledVariables_->add(name); }
    // False when the name isn't there.
    bool removeDisVariable(const Text& name);
    bool isDisVariable(const Text& name) const { return disabledVariables_->contains(name); }

    bool isWarningIfNotHitMV() const { return warnsOfMissedMV_; }
    void setWarningIfNotHitMV(bool flag) { warnsOfMissedMV_ = flag; }
    double getMVType() const { return mvType_; }
    bool isMVOnDemand() const { return isMVOnDemand_; }
    void setMVOnDemand(bool flag) { isMVOnDemand_ = flag; }

    // The scripts that run when the sheet initialises and when it loads, and the author's actions.
    bool isScriptEnabled() const { return isScriptEnabled_; }
    void setScriptEnabled(bool flag) { isScriptEnabled_ = flag; }
    const Text& getOnInit() const { return initScript_; }
    void setOnInit(const Text& script) { initScript_ = script; }
    const Text& getOnLoad() const { return loadScript_; }
    void setOnLoad(const Text& script) { loadScript_ = script; }
    const List<Ref<UserAction>>& getUserActions() const { return actions_; }

    bool isComposedDashboard() const { return isComposed_; }
    void setComposedDashboard(bool flag) { isComposed_ = flag; }
    // Whether the designer works without live data.
    bool isMetadata() const { return isMetadata_; }
    void setMetadata(bool flag) { isMetadata_ = flag; }
    double getDesignMaxRows() const { return maxRows_; }
    void setDesignMaxRows(double rows) { maxRows_ = rows; }
    bool isOnReport() const { return isOnReport_; }
    void setOnReport(bool flag) { isOnReport_ = flag; }
    const Text& getDescription() const { return description_; }
    void setDescription(const Text& text) { description_ = text; }
    // The alias travels beside the info.
    const Text& getAlias() const { return alias_; }
    void setAlias(const Text& alias) { alias_ = alias; }

    double getGenerationType() const { return generationType_; }
    void setGenerationType(double type) { generationType_ = type; }
    double getRefreshRate() const { return refreshRate_; }
    void setRefreshRate(double rate) { refreshRate_ = rate; }
    const Text& getScheduleCycle() const { return cycle_; }
    void setScheduleCycle(const Text& cycle) { cycle_ = cycle; }
    const List<Ref<DefaultIdentity>>& getScheduleIdentities() const { return identities_; }
    void setScheduleIdentities(const List<Ref<DefaultIdentity>>& identities) { identities_ = identities; }

    // Ids by column, and ids of localised texts by component. None as the id removes an entry.
    List<Text> getFilterColumns() const { return keysOf(filterIDs_); }
    Text getFilterID(const Text& column) const { return filterIDs_->get(column.view()); }
    void setFilterID(const Text& column, const Text& id);
    void clearFilterIDs() { filterIDs_->clear(); }
    List<Text> getLocalComponents() const { return keysOf(localIDs_); }
    Text getLocalID(const Text& component) const { return localIDs_->get(component.view()); }
    void setLocalID(const Text& component, const Text& id);
    void clearLocalIDs() { localIDs_->clear(); }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    static List<Text> keysOf(const Map<Text>& ids);

    bool isComposed_ = false;
    bool isOnReport_ = true;
    Text description_;
    double mvType_ = NONE_MV;
    double generationType_ = GENERATION_ON_DEMAND;
    double refreshRate_ = 0;
    Text cycle_ = u"Weekly";
    List<Ref<DefaultIdentity>> identities_;
    Map<Text> filterIDs_ = make<MapObject<Text>>();
    Map<Text> localIDs_ = make<MapObject<Text>>();
    bool isUpdated_ = false;
    int touchInterval_ = 1;
    bool asksNoVariables_ = true;
    bool isMetadata_ = false;
    Text alias_;
    Text initScript_;
    Text loadScript_;
    double maxRows_ = 0;
    bool warnsOfMissedMV_ = true;
    bool hasTemplate_ = false;
    double templateWidth_ = 0;
    double templateHeight_ = 0;
    List<Text> disabledVariables_ = make<ListObject<Text>>();
    bool isScriptEnabled_ = true;
    bool scalesToScreen_ = false;
    bool fitsToWidth_ = false;
    bool isMVOnDemand_ = false;
    Ref<VSCSSFormat> cssFormat_;
    List<Ref<UserAction>> actions_;
};

}  // namespace fl
