#include "fl/util/ChartConfig.h"

#include "fl/ContextManager.h"
#include "fl/util/Codings.h"
#include "fl/util/ScriptCompletion.h"
#include "platform/display/Component.h"

namespace fl {

using platform::numberText;

namespace {

constexpr int kBuiltInShapes = ZandleConstants::H_LINE - ZandleConstants::CIRCLE + 1;

class Announced final : public ScriptNames
{
public:
    List<Text> getChartAPIs(const Text& key) const override { return chartAPIs->get(key.view()); }
    List<Text> getGlobalAPIs(const Text& key) const override { return globalAPIs->get(key.view()); }

    List<Text> imageShapes;
    const Map<List<Text>> chartAPIs = make<MapObject<List<Text>>>();
    const Map<List<Text>> globalAPIs = make<MapObject<List<Text>>>();
};

Announced& announced()
{
    static Announced& announced = *new Announced;
    return announced;
}

void putNames(const Map<List<Text>>& subjects, const Text& key, const List<Text>& names)
{
    ScriptNames::install(&announced());
    if (names)
        subjects->put(key, names);
    else
        subjects->remove(key.view());
}

Text builtInShape(int index)
{
    return numberText(ZandleConstants::CIRCLE + index);
}

}  // namespace

const std::array<Text, 6> ChartConfig::TRENDLINE_NAMES = {u"Linear",      u"Quadratic",   u"Cubic",
                                                          u"Exponential", u"Logarithmic", u"Power"};

Text ChartConfig::getTrendlineName(double kind)
{
    for (std::size_t i = 0; i < TRENDLINE_TYPES.size(); ++i) {
        if (TRENDLINE_TYPES[i] == kind)
            return ContextManager::getString(TRENDLINE_NAMES[i]);
    }
    return u"";
}

List<Text> ChartConfig::getShapes()
{
    const auto shapes = make<ListObject<Text>>();
    for (int i = 0; i < kBuiltInShapes; ++i)
        shapes->add(builtInShape(i));
    if (const List<Text>& images = announced().imageShapes)
        shapes->items().insert(shapes->end(), images->begin(), images->end());
    return shapes;
}

void ChartConfig::setImageShapes(const List<Text>& names)
{
    announced().imageShapes = names;
}

Value ChartConfig::getShapeSource(const platform::Component& chooser, const Text& shape)
{
    if (!shape || shape == numberText(ZandleConstants::NIL))
        return {};
    // Compares the whole text, since a picture on the server may be called "905 logo".
    for (int i = 0; i < kBuiltInShapes; ++i) {
        if (shape == builtInShape(i))
            return chooser.style(Name(u"shape" + numberText(i)));
    }
    const Text session = ContextManager::getSessionId();
    return ContextManager::getUri() + u"?op=viewsheetweb&operation=getShapeImage&shape=" +
           Tool::byteEncode(shape) + (session ? u"&sessionid=" + session : Text());
}

void ChartConfig::setChartAPIs(const Text& key, const List<Text>& names)
{
    putNames(getChartAPIs(), key, names);
}

void ChartConfig::setGlobalAPIs(const Text& key, const List<Text>& names)
{
    putNames(getGlobalAPIs(), key, names);
}

const Map<List<Text>>& ChartConfig::getChartAPIs()
{
    return announced().chartAPIs;
}

const Map<List<Text>>& ChartConfig::getGlobalAPIs()
{
    return announced().globalAPIs;
}

}  // namespace fl
