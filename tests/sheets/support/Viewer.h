#pragma once

#include "tests/sheets/support/Player.h"
#include "tests/sheets/support/SampleClient.h"

namespace mobile {

// A player of one dashboard on a touch screen, who leaves it at any moment.
class Viewer : public SampleClient, public Player
{
public:
    Viewer(const QString& sheet, unsigned seed, double width = 1024, double height = 768);

protected:
    virtual bool isReady() const { return true; }
    // Called when the sheet begins anew.
    virtual void reopened() { deeds.begin(stored()); }
    // Called when the user is back from another sheet, which a link had opened above this one.
    virtual void cameBack() {}

    bool isOnTheSheet() override;
    void comeBack() override;
    void wait() override;
    void hearAll() override { settle(); }
    void press(const QString& button) override { harness.tapText(button); }
    void slowDown() override { server.setDelay(below(60)); }
    // Whether it shows, maybe below a question or the sign that something loads.
    bool showsTheSheet() const;

    // Whether the sheet's toolbar or an object's offers it, maybe behind "More".
    bool offers(const QString& label);
    bool tapAction(const QString& label);
    // Opens a form or a list on a good connection, and there what these labels lead to.
    bool openBy(const QString& action, const QStringList& labels = {});
    // Maybe does nothing for a moment, in the midst of a gesture, and reads what comes.
    void hesitate();
    // Leaves by the bar, by the device's own button, or for the sheet of a link that another program opens.
    void leave();
    void turn();
    void refresh();
    // Makes a change, takes it back and makes it again by the sheet's own steps, of which each is one.
    void stepBackAndForth(const std::function<void()>& change);

private:
    const QString sheet_;
};

}  // namespace mobile
