#include "platform/store/SharedStore.h"

#include "platform/base/Clock.h"
#include "platform/base/Guard.h"
#include "platform/store/Files.h"
#include "platform/store/ObjectForm.h"
#include "platform/store/StoreFile.h"

#include <map>

#include <QGuiApplication>

namespace platform {

namespace {

constexpr double kSaveDelay = 1000;

}  // namespace

struct SharedStore::State
{
    explicit State(const Text& name) : file(name) {}

    StoreFile file;
    Ref<Record> values = make<Record>();
    // The content of the file.
    QByteArray saved;
    Ref<Timer> saving;
    QMetaObject::Connection whenHidden;
    QMetaObject::Connection atExit;
};

Ref<SharedStore> SharedStore::open(const Text& name)
{
    // The stores by their paths; null for one that couldn't be opened.
    static std::map<QString, Ref<SharedStore>>& stores = *new std::map<QString, Ref<SharedStore>>;
    const Text fileName = Files::safeName(name + u".shared");
    const QString path = StoreFile(fileName).path().string();
    if (const auto known = stores.find(path); known != stores.end())
        return known->second;
    Ref<SharedStore>& store = stores[path];
    guarded([&] { store = make<SharedStore>(fileName); });
    return store;
}

SharedStore::SharedStore(const Text& name) : state_(std::make_unique<State>(name))
{
    const std::optional<QByteArray> content = state_->file.read();
    if (!content)
        throw std::runtime_error("the shared store can't be read");
    const std::optional<Value> kept = content->isEmpty() ? Value(state_->values) : readObjectForm(*content);
    const Ref<Record> record = kept ? kept->record() : Ref<Record>();
    if (!record && !state_->file.keepAside())
        throw std::runtime_error("the shared store is damaged");
    if (record) {
        state_->values = record;
        state_->saved = *content;
    }

    state_->saving = make<Timer>(kSaveDelay, 1, Callback<>(this, [this] { flush(); }));
    state_->whenHidden = QObject::connect(qGuiApp, &QGuiApplication::applicationStateChanged, qGuiApp,
                                          [this](Qt::ApplicationState state) {
                                              if (state != Qt::ApplicationActive)
                                                  flush();
                                          });
    state_->atExit = QObject::connect(qGuiApp, &QCoreApplication::aboutToQuit, qGuiApp, [this] { flush(); });
}

SharedStore::~SharedStore()
{
    QObject::disconnect(state_->whenHidden);
    QObject::disconnect(state_->atExit);
}

Value SharedStore::get(const Text& key) const
{
    return state_->values->get(key.view());
}

void SharedStore::put(const Text& key, const Value& value)
{
    if (value.isNone())
        state_->values->remove(key.view());
    else
        state_->values->put(key, value);
    state_->saving->start();
}

bool SharedStore::flush()
{
    state_->saving->stop();
    // Lists and records may have changed without a call of `put`.
    const QByteArray content = objectForm(state_->values);
    if (content == state_->saved)
        return true;
    if (!state_->file.write(content))
        return false;
    state_->saved = content;
    return true;
}

}  // namespace platform
