#pragma once

#include "sample/kit/Repository.h"

namespace sample {

// What the server answers to the events of a client that is logged in: commands for the client to run.
class Events
{
public:
    explicit Events(const QString& folder)
        : folder_(folder), repository_(folder + QStringLiteral("/dashboards"))
    {}

    // The last part of an event's class: "GetPortalListEvent".
    static QString nameOf(const Element& event);
    static bool wantsBinary(const QString& name);

    std::vector<Element> answer(const Element& event, const QString& user) const;

private:
    Element list(const Element& event, const QString& user) const;
    Element open(const Element& event) const;

    QString folder_;
    Repository repository_;
};

}  // namespace sample
