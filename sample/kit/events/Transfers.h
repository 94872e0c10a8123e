#pragma once

#include "sample/kit/events/Session.h"
#include "sample/kit/wire/HttpServer.h"

namespace sample {

// A request for a picture or a file of an open sheet, or an upload.
struct Transfer
{
    // A parameter of the address; empty when it is missing.
    std::function<QString(const Word& name)> parameter;
    const QByteArray& body;
    Store& store;
    const Sheet& sheet;
};

// Throws a `Fault` when there is nothing to send.
HttpAnswer answerTo(const Transfer& transfer);

}  // namespace sample
