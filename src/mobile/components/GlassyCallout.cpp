/*
 * Opens a callout no larger than the stage and closes it on Escape, a system button, a press
 * beside it or the loss of its owner. `open` registers the handlers for the stage and the owner,
 * and `close` takes the same ones back. Apart from that, the callout fetches its texts once it has
 * been created.
 */
#include "mobile/components/GlassyCallout.h"

#include "fl/control/CatalogHandler.h"
#include "mobile/skins/GlassyCalloutSkin.h"
#include "platform/display/Stage.h"

namespace mobile {

using platform::Stage;

GlassyCallout::GlassyCallout()
{
    listen(on::creationComplete, Handler(this, &GlassyCallout::created));
    listen(on::pressBeside, Handler(this, &GlassyCallout::pressedBeside));
}

List<Text> GlassyCallout::getIDs() const
{
    return listOf<Text>({});
}

void GlassyCallout::created()
{
    const Ref<fl::CatalogHandler> request = make<fl::CatalogHandler>();
    request->putAll(getIDs());
    // `populate` comes second, so that it finds the texts in place.
    request->executeCommunication({this, [this](fl::XMLWebHandler&) {
                                       platform::guarded([this] { localize(); });
                                       platform::guarded([this] { populate(); });
                                   }});
}

void GlassyCallout::open(platform::DisplayObject* owner, platform::PopUps::Mode mode)
{
    // An open callout is left alone, so its handlers aren't registered twice.
    if (isOpen())
        return;
    setMaxWidth(Stage::current()->width());
    setMaxHeight(Stage::current()->height());
    Callout::open(owner, mode);
    if (owner)
        owner->listen(on::removedFromStage, Handler(this, &GlassyCallout::ownerLeft));
    stage()->listen(on::keyDown, Handler(this, &GlassyCallout::keyPressed));
    for (const Stage::Button button : {Stage::Button::back, Stage::Button::home}) {
        stage()->onButton(button, this, [this, button] {
            close();
            // For HOME it is false, since the system leaves the program anyway.
            return button == Stage::Button::back;
        });
    }
}

void GlassyCallout::close(bool commit, const Value& data)
{
    // Done before `Callout::close`, while the stage and the opener can still be reached. Either
    // may be missing, such as the opener when `open` got no owner.
    if (Stage* stage = this->stage()) {
        stage->unlisten(on::keyDown, Handler(this, &GlassyCallout::keyPressed));
        stage->offButton(Stage::Button::back, this);
        stage->offButton(Stage::Button::home, this);
    }
    if (platform::DisplayObject* owner = opener())
        owner->unlisten(on::removedFromStage, Handler(this, &GlassyCallout::ownerLeft));
    Callout::close(commit, data);
}

// Escape does what BACK does: it closes the callout that was opened last.
void GlassyCallout::keyPressed(platform::KeyEvent& event)
{
    if (event.code != platform::key::escape)
        return;
    event.take(*this);
    // This goes through the button instead of calling `close`, since each open callout listens for
    // the key, and the one that hears it first need not be the topmost.
    stage()->pressButton(Stage::Button::back);
}

Ref<platform::Skin> GlassyCallout::makeSkin() const
{
    return make<GlassyCalloutSkin>();
}

}  // namespace mobile
