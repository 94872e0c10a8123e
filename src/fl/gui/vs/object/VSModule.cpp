#include "fl/gui/vs/object/VSModule.h"

#include "fl/control/CatalogHandler.h"
#include "fl/graph/VSChartInitializer.h"
#include "fl/gui/vs/command/ViewsheetMessages.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/object/container/ContainerViews.h"
#include "fl/gui/vs/object/input/InputViews.h"
#include "fl/gui/vs/object/output/ServerPictures.h"
#include "fl/gui/vs/object/output/VSTextObj.h"
#include "fl/gui/vs/object/selection/FilterViews.h"
#include "fl/gui/vs/object/shape/ShapeViews.h"
#include "fl/gui/vs/object/table/TableViews.h"

#include <unordered_map>

namespace fl {

namespace {

std::unordered_map<Text, const platform::ClassInfo*> views;
std::vector<Text> texts;

}  // namespace

void VSModule::init()
{
    registerObjectMessages();
    VSChartInitializer::init();

    texts.clear();
    addViews<VSObjectObj, VSTextObj>();
    addShapeViews();
    addFilterViews();
    addChartViews();
    addInputViews();
    addContainerViews();
    addPictureViews();
    addTableViews();

    addTexts(u"viewer.viewsheet.snapToGrid", u"null", u"Row", u"Headers", u"Column",
             u"viewer.viewsheet.acc.tableNoHeader", u"viewer.viewsheet.expression.noeffect", u"Crosstab",
             u"Formula Table", u"Multi-select", u"viewer.viewsheet.acc.timeTab", u"No Date Value",
             u"Date and Time", u"Date Input", u"Time Input", u"Hour", u"Minute", u"Second",
             u"viewer.viewsheet.acc.timeAMPM");
    addTexts(u"This dialog is not available.", u"This sheet has more objects than can be shown.");

    const Ref<CatalogHandler> request = make<CatalogHandler>();
    request->putAll(make<ListObject<Text>>(texts));
    // Nothing is left to do with the answer, but it is only read when there is a callback.
    request->executeCommunication([](XMLWebHandler&) {});
}

void VSModule::addView(const platform::ClassInfo& type)
{
    views[Text::fromUtf8(type.name)] = &type;
}

void VSModule::addText(const Text& key)
{
    texts.push_back(key);
}

Ref<VSObject> VSModule::createView(const Text& className)
{
    const auto found = views.find(className);
    return found == views.end() ? nullptr : Ref<VSObject>(as<VSObject>(found->second->make()));
}

}  // namespace fl
