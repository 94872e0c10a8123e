/*
 * Declares the toolbar buttons for number formats on top of the text actions, so they follow the
 * same rules for charts and groups. Two of them only supply a kind to a shared toggle; the other
 * three compute a pattern in apply. The buttons don't know each other: they share nothing but the
 * format, and a toggle finds out about another button's change when it is next populated.
 */
#pragma once

#include "fl/XConstants.h"
#include "fl/gui/designer/format/FormatAction.h"

// A number format is a kind and a pattern, both design values.
namespace fl {

class NumberFormatAction : public TextFormatAction
{
public:
    bool hasDisabledIcon() const override { return true; }

protected:
    // Toggles also override populateFormat to show their state. The decimal actions pass false and
    // have no state to show.
    NumberFormatAction(AnalyzerContext* context, const Text& label, bool toggle, const Text& description)
        : TextFormatAction(context, label, {}, toggle, description)
    {}

    bool isSupported(VSObject& object, const FormatContainer& format) const override;
};

// Switches a kind that has no pattern on and off.
class FormatKindAction : public NumberFormatAction
{
protected:
    FormatKindAction(AnalyzerContext* context, const Text& kind, const Text& label, const Text& description)
        : NumberFormatAction(context, label, true, description), kind_(kind)
    {}

    void populateFormat(const FormatContainer& format) override;
    void apply(FormatContainer& format) override;

private:
    // Serves both ways: the button is on while the format has this kind, and a click then removes
    // it.
    const Text kind_;
};

// Either decimal action turns a currency format into the decimal kind with a currency pattern,
// after which this button no longer shows as on.
class CurrencyFormatAction : public FormatKindAction
{
    CLASS_NAME(CurrencyFormatAction, FormatAction, "quorvane.fl.gui.vs.action.CurrencyFormatAction")
public:
    explicit CurrencyFormatAction(AnalyzerContext* context = nullptr)
        : FormatKindAction(context, XConstants::CURRENCY_FORMAT, u"Currency Style",
                           u"fl.action.currencyFormatDes")
    {}
};

// Adding a decimal replaces this kind with a decimal pattern ending in a percent sign. Removing
// one leaves the percent kind as it is.
class PercentFormatAction : public FormatKindAction
{
    CLASS_NAME(PercentFormatAction, FormatAction, "quorvane.fl.gui.vs.action.PercentFormatAction")
public:
    explicit PercentFormatAction(AnalyzerContext* context = nullptr)
        : FormatKindAction(context, XConstants::PERCENT_FORMAT, u"Percent Style",
                           u"fl.action.percentFormatDes")
    {}
};

// Goes by the pattern and not by the kind. It shows as on only for the plain "#,##0", not for
// "#,##0.00".
class CommaAction : public NumberFormatAction
{
    CLASS_NAME(CommaAction, FormatAction, "quorvane.fl.gui.vs.action.CommaAction")
public:
    explicit CommaAction(AnalyzerContext* context = nullptr)
        : NumberFormatAction(context, u"Comma Style", true, u"fl.action.commaDescription")
    {}

protected:
    void populateFormat(const FormatContainer& format) override;
    void apply(FormatContainer& format) override;
};

// Has no upper limit: a decimal pattern gets one more zero with every click.
class IncreaseDecimalAction : public NumberFormatAction
{
    CLASS_NAME(IncreaseDecimalAction, FormatAction, "quorvane.fl.gui.vs.action.IncreaseDecimalAction")
public:
    explicit IncreaseDecimalAction(AnalyzerContext* context = nullptr)
        : NumberFormatAction(context, u"Increase Decimal", false, u"fl.action.increaseDecimalDes")
    {}

protected:
    void apply(FormatContainer& format) override;
};

// Stops having an effect once a decimal pattern has no decimals left.
class DecreaseDecimalAction : public NumberFormatAction
{
    CLASS_NAME(DecreaseDecimalAction, FormatAction, "quorvane.fl.gui.vs.action.DecreaseDecimalAction")
public:
    explicit DecreaseDecimalAction(AnalyzerContext* context = nullptr)
        : NumberFormatAction(context, u"Decrease Decimal", false, u"fl.action.decreaseDecimalDes")
    {}

protected:
    void apply(FormatContainer& format) override;
};

}  // namespace fl
