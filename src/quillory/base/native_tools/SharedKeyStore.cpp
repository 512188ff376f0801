// How `QuilTools` keeps values in the store that all apps of the publisher share on a device.
#include "quillory/base/native_tools/QuilTools.h"

using Quillory::Utils::QuilToolsAsyncData;

namespace Quillory {

std::map<std::string, std::deque<Routine>> QuilTools::pending_operations;
std::vector<QuilToolsAsyncData> QuilTools::receivedAsyncValues;

void QuilTools::SetValue(const std::string& key, const std::string& value) {
    const std::string encrypted_key = aes->Encrypt(key);
    bridge->SetValue(encrypted_key, aes->Encrypt(value));
}

std::string QuilTools::GetValue(const std::string& key, const std::string& default_value) {
    try {
        return aes->Decrypt(bridge->GetValue(aes->Encrypt(key), default_value));
    } catch (const std::exception&) {
        // The usual way of a missing value: the plug-in answers the default, which is no cipher text.
        return default_value;
    }
}

void QuilTools::RemoveValue(const std::string& key) {
    bridge->RemoveValue(aes->Encrypt(key));
}

void QuilTools::GetValueAsync(const std::string& key, Callback<const std::string&> callback,
                              const std::string& default_value) {
    if (!Schedule(key, ReadValue(key, callback, default_value))) callback(default_value);
}

void QuilTools::SetValueAsync(const std::string& key, const std::string& value, Callback<bool> callback) {
    if (!Schedule(key, WriteValue(key, value, callback))) callback(false);
}

namespace {

/// The oldest answer to this operation on this key.
std::optional<QuilToolsAsyncData> Take(std::vector<QuilToolsAsyncData>& answers, std::string_view operation,
                                       std::string_view key) {
    const auto found = std::ranges::find_if(answers, [&](const QuilToolsAsyncData& answer) {
        return answer.key == key && answer.operation == operation;
    });
    if (found == answers.end()) return {};
    QuilToolsAsyncData answer = std::move(*found);
    answers.erase(found);
    return answer;
}

}

Routine QuilTools::ReadValue(std::string key, Callback<const std::string&> callback,
                             std::string default_value) {
    const auto encrypted_key = engine::Background(EncryptAsync(key));
    co_await Until([encrypted_key] { return encrypted_key.IsDone(); });

    bridge->GetValueAsync(encrypted_key.Result(), default_value);
    auto answer = Take(receivedAsyncValues, QuilToolsAsyncData::EVENT_GET, encrypted_key.Result());
    while (!answer) {
        co_await NextFrame;
        answer = Take(receivedAsyncValues, QuilToolsAsyncData::EVENT_GET, encrypted_key.Result());
    }
    co_await NextFrame;

    const auto value = engine::Background(DecryptAsync(answer->value, default_value));
    co_await Until([value] { return value.IsDone(); });
    co_await NextFrame;

    // One who fails with the answer does not keep the others waiting.
    engine::Guarded("the reader of a shared value", [&] { callback(value.Result()); });
    OnOperationEnded(key);
}

Routine QuilTools::WriteValue(std::string key, std::string value, Callback<bool> callback) {
    const auto encrypted_key = engine::Background(EncryptAsync(key));
    const auto encrypted_value = engine::Background(EncryptAsync(value));
    co_await Until(
        [encrypted_key, encrypted_value] { return encrypted_key.IsDone() && encrypted_value.IsDone(); });

    bridge->SetValueAsync(encrypted_key.Result(), encrypted_value.Result());
    while (!Take(receivedAsyncValues, QuilToolsAsyncData::EVENT_SET, encrypted_key.Result()))
        co_await NextFrame;
    co_await NextFrame;
    co_await NextFrame;

    engine::Guarded("the writer of a shared value", [&] { callback(true); });
    OnOperationEnded(key);
}

bool QuilTools::Schedule(const std::string& key, Routine operation) {
    if (!Object().IsActiveInHierarchy()) return false;
    auto& operations = pending_operations[key];
    operations.push_back(std::move(operation));
    if (operations.size() == 1) Run(std::move(operations.front()));
    return true;
}

void QuilTools::OnOperationEnded(const std::string& key) {
    auto& operations = pending_operations.at(key);
    operations.pop_front();
    if (operations.empty()) {
        pending_operations.erase(key);
    } else {
        Run(std::move(operations.front()));
    }
}

std::function<std::string()> QuilTools::EncryptAsync(std::string text) const {
    return [aes = aes, text = std::move(text)]() -> std::string {
        try {
            return aes->Encrypt(text);
        } catch (const std::exception&) {
            return {};
        }
    };
}

std::function<std::string()> QuilTools::DecryptAsync(std::string text, std::string default_) const {
    return [aes = aes, text = std::move(text), default_ = std::move(default_)] {
        try {
            return aes->Decrypt(text);
        } catch (const std::exception&) {
            return default_;
        }
    };
}

void QuilTools::OnDestroy() {
    if (instance != this) return;
    // Nobody will go on with them, and they hold on to this component.
    pending_operations.clear();
}

}
