#pragma once

#include "fl/control/Contexts.h"
#include "fl/util/SimpleMap.h"
#include "platform/net/Http.h"

#include <optional>

namespace fl {

// One exchange with the server: a message goes out, its reply comes back, and the callback is told. An
// attempt that fails or takes too long is made again, unless the server may have done what must not be done
// twice. The exchange keeps itself alive until it has ended.
//
// Without a callback it is sent once and forgotten.
class XMLWebHandler : public Object
{
    CLASS_NAME(XMLWebHandler, Object, "quorvane.fl.control.XMLWebHandler")
public:
    static constexpr int RETRY_LIMIT = 3;      // attempts in all, the first one included
    static constexpr double TIMEOUT = 120000;  // milliseconds for one attempt

    // How it ended.
    static constexpr int TRANSACTION_SUCCESSFUL = 0;
    static constexpr int TRANSACTION_FAILED = -1;    // the server says so, or its reply can't be read
    static constexpr int COMMUNICATION_FAILED = -2;  // no reply
    static constexpr int UNKNOWN = -3;               // under way
    static constexpr int SESSION_FAILED = -4;        // the server has forgotten the login

    using Over = Callback<XMLWebHandler&>;

    // `over` may be called before this returns.
    void executeCommunication(Over over = {});
    // Makes one attempt and reads no reply; `ended` is called whatever came of it.
    void sendOnce(Callback<> ended);
    // Ends the exchange as one that got no reply.
    void cancelCommunication();
    // Lets go of the request, the reply and the callbacks.
    virtual void clear();

    // What is sent: the value of "op" in the address, with further parameters behind it, the properties of
    // the head, and an element "body".
    void setHandler(const Text& handler) { handler_ = handler; }
    void setOperation(const Text& operation) { operation_ = operation; }
    SimpleMap& getReqHeadMap() { return reqHeadMap_; }
    void setReqBody(const Xml& body) { reqBody_ = body; }
    // Nothing is sent while this context's screen can't reach the server.
    void setContext(AnalyzerContext* context) { context_ = context; }

    // What came back: properties of the head, and the body as an element or as bytes.
    int getState() const { return state_; }
    // Why the connection was refused as unsafe, such as for the server's certificate; none when it wasn't.
    const Text& getRefusal() const { return refusal_; }
    // What answered in the server's place, such as a redirection; none when nothing did.
    const Text& getDiversion() const { return diversion_; }
    const SimpleMap& getResHeadMap() const { return resHeadMap_; }
    const Xml& getResBody() const { return resBody_; }
    ByteReader* getResData() { return resData_ ? &*resData_ : nullptr; }

    // Bytes of the packed message and of the unpacked reply.
    double uploadSize() const { return uploadSize_; }
    double downloadSize() const { return downloadSize_; }
    int tryCount() const { return tryCount_; }
    // Whether an attempt has reached the server, which may have done what it says.
    bool hasArrived() const { return hasArrived_; }

    // Requests and pictures under way, which `closeAll` ends without a word.
    static void registerLoader(const IRef<platform::Abortable>& load);
    static void completeLoader(const IRef<platform::Abortable>& load);
    static void closeAll();

protected:
    // Whether the server may do it twice.
    virtual bool mayRepeat() const { return true; }
    // Whether nobody could tell if it was done when its answer gets lost.
    virtual bool isUnsure() const { return false; }
    // One attempt. A subclass sets first what it sends.
    virtual void executeCommunication0();
    // Whether the reply comes in binary form.
    virtual bool isBinaryEvent() const { return operation_ == u"getChartArea"; }
    // Bytes received and bytes in all, while requests are timed.
    virtual void progress(double loaded, double total) {}
    // The reply has been read; the callback is next.
    virtual void processOver() {}

    // Ends without having sent anything.
    void finish(int state);
    void setState(int state) { state_ = state; }

private:
    enum class End { complete, ioFailure, securityFailure };

    Text address() const;
    QByteArray message() const;
    void timeOut();
    void communicationOver(End end);
    void readReply(const QByteArray& packed);
    void readBinary(const QByteArray& reply);
    void readDocument(const QByteArray& reply);

    // Chosen when the first attempt was made: all others go there, too.
    Text server_;
    Text handler_;
    Text operation_;
    SimpleMap reqHeadMap_;
    Xml reqBody_;
    Weak<AnalyzerContext> context_;

    int state_ = TRANSACTION_SUCCESSFUL;
    Text refusal_;
    Text diversion_;
    SimpleMap resHeadMap_;
    Xml resBody_;
    std::optional<ByteReader> resData_;

    Over over_;
    Callback<> ended_;
    Ref<platform::HttpLoad> loader_;
    Ref<Timer> loaderTimer_;
    int tryCount_ = 0;
    bool hasArrived_ = false;
    bool isRepeated_ = false;
    double uploadSize_ = 0;
    double downloadSize_ = 0;
};

}  // namespace fl
