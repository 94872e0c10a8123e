/*
 * Sets up a runtime viewsheet pane inside a scroller on a stage of 2048 by 1536, for benches that
 * feed it server answers. A bench collects commands in an Answer with addCommand, passes the
 * packed reply to carryOut and gets back a sheet whose frame is already painted. Commands find the
 * pane by one ID, which the constructor also uses to enter the pane in the context. The members
 * are public so that benches can move the pointer, scroll or inspect objects, and then call
 * finishFrame themselves.
 */
#pragma once

#include "fl/control/AssetCommand.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "mobile/MobileEVPane.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/MobileInitalizer.h"
#include "platform/control/pane/Scroller.h"
#include "platform/display/Frames.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "sample/kit/wire/Answer.h"

namespace bench {

// An empty sheet on a tablet, on a stage of its own.
class Sheet
{
public:
    static constexpr int kWidth = 2048;
    static constexpr int kHeight = 1536;

    Sheet()
    {
        mobile::MobileInitalizer::init();
        stage->resize(kWidth, kHeight);
        pane->setAnalyzerContext(context);
        pane->setID(platform::Text::fromUtf8(kId));
        pane->setEntry(platform::make<fl::AssetEntry>(fl::AssetEntry::GLOBAL_SCOPE, fl::AssetEntry::VIEWSHEET,
                                                      u"Bench"));
        // 260 rows of 18 pixels make 4680, about three times the height of the stage, which leaves
        // room to scroll. 30 columns of 70 make 2100, just over its width.
        pane->setGrid(platform::make<platform::ListObject<double>>(std::vector<double>(260, 18)),
                      platform::make<platform::ListObject<double>>(std::vector<double>(30, 70)));
        pane->setMode(fl::ViewsheetConstants::VIEWSHEET_RUNTIME_MODE);
        // Needs the ID set above, since the pane is entered under it.
        context->setContext(pane->getID(), pane);
        scroller->setContent(pane);
        scroller->setExplicitSize(kWidth, kHeight);
        stage->application().addElement(scroller);
        finishFrame();
    }
    ~Sheet()
    {
        // Goes by the pane's ID and so runs while the pane is still whole; the members are
        // released after this body.
        context->removeContext(pane->getID());
        pane->clear();
    }

    // By its name without "Command".
    static void addCommand(sample::Answer& answer, const char* name, sample::Element info)
    {
        sample::Element command = sample::sheetCommand(name, {{"__ID__", kId}, {"mode", 2}});
        sample::put(command, "info", std::move(info));
        answer.add(std::move(command));
    }

    void carryOut(const QByteArray& answer)
    {
        const auto root = platform::make<fl::AssetCommand>();
        // Set before parsing, because no later step here hands the commands to the context. The
        // callback uses this sheet, which outlives the local root.
        root->setCallback(
            [&](const platform::Ref<fl::AssetCommand>& command) { context->executeCommand(command, {}); });
        root->parseXML(fl::Xml::parse(platform::inflate(answer)).child("body").firstElement());
        finishFrame();
    }
    // Pending work runs first and the stage is painted after it, so the picture shows the changes
    // just made.
    void finishFrame()
    {
        platform::Frames::run();
        stage->renderer().paint();
    }

    const platform::Ref<platform::Stage> stage = platform::make<platform::Stage>();
    const platform::Ref<mobile::MobileExploreViewContext> context =
        platform::make<mobile::MobileExploreViewContext>();
    const platform::Ref<mobile::MobileEVPane> pane = platform::make<mobile::MobileEVPane>();
    const platform::Ref<platform::Scroller> scroller = platform::make<platform::Scroller>();

private:
    // Shared by the pane and each command; with two different values a command would name a pane
    // that the context doesn't know.
    static constexpr char kId[] = "sheet";
};

}  // namespace bench
