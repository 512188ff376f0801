#include "quillory/analytics/service/QuilPulseEvent.h"

#include "engine/files/Json.h"
#include "quillory/base/native_tools/InstallRefererData.h"

namespace Quillory::QuilPulsePackage {

namespace {

/// Writes one object, pair by pair.
class ObjectWriter {
public:
    explicit ObjectWriter(std::string& text) : text(text) { text += '{'; }
    void Close() { text += '}'; }

    void operator()(std::string_view key, const std::string& value) {
        Key(key);
        text += engine::Json(value).Write();
    }
    void operator()(std::string_view key, std::int64_t value) { (*this)(key, std::to_string(value)); }
    template <class T>
    void operator()(std::string_view key, const std::optional<T>& value) {
        if (value) (*this)(key, *value);
    }
    void operator()(std::string_view key, const std::optional<EventParameters>& parameters) {
        if (!parameters) return;
        Key(key);
        ObjectWriter inner(text);
        for (const auto& [name, value] : *parameters) inner(name, value);
        inner.Close();
    }

private:
    void Key(std::string_view key) {
        if (!std::exchange(isFirst, false)) text += ',';
        text += engine::Json(key).Write() + ':';
    }

    std::string& text;
    bool isFirst = true;
};

}

void QuilPulseEvent::SetInstallSourceData(const std::optional<InstallRefererData>& data) {
    const InstallRefererData source = data.value_or(InstallRefererData());
    installSourceName = source.name;
    installSourceMedium = source.medium;
    installSourceSource = source.source;
}

void QuilPulseEvent::InvokeResultAction(SendResult result) const {
    if (!sendResultAction) return;
    sendResultAction(result == SendResult::Success && isTrimmed ? SendResult::SuccessTrimmed : result);
}

std::string QuilPulseEvent::ToJson() const {
    std::string text;
    AppendJson(text);
    return text;
}

void QuilPulseEvent::AppendJson(std::string& text) const {
    ObjectWriter write(text);
    write("t", timeStamp);
    write("it", installTimeStamp);
    write("uid", userID);
    write("sn", sessionNumber);
    write("aid", appID);
    write("av", appVersionCode);
    write("ev", eventName);
    write("c", country);
    write("p", platform);
    write("did", deviceID);
    write("qpmaj", majorVersion);
    write("qpmin", minorVersion);
    write("istn", installSourceName);
    write("istm", installSourceMedium);
    write("ists", installSourceSource);
    write("abid", abTestId);
    write("abv", abTestVariantId);
    write("ep", eventParameters);
    write("dt", deviceType);
    write.Close();
}

}
