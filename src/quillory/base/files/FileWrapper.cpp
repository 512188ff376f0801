#include "quillory/base/files/FileWrapper.h"

#include <mutex>
#include <queue>

#include "engine/files/Files.h"
#include "engine/time/Threads.h"
#include "quillory/base/logging/QuilLogger.h"

using engine::Files;

namespace Quillory {

Ref<FileWrapper> FileWrapper::instance;

namespace {

/// One requested operation, in the hands of another thread until it has ended.
struct FileData {
    std::string path;
    /// What to write, or what was read.
    std::string contents;
    FileTaskCode code = FileTaskCode::NotCompleted;
};
using Operation = std::function<FileTaskCode(FileData&)>;

FileTaskCode Read(FileData& data) {
    auto text = Files::ReadText(data.path);
    if (!text) return FileTaskCode::FileNotFound;
    data.contents = std::move(*text);
    return FileTaskCode::Success;
}

FileTaskCode Write(FileData& data) {
    Files::Write(data.path, data.contents);
    return FileTaskCode::Success;
}

FileTaskCode Append(FileData& data) {
    Files::Append(data.path, data.contents);
    return FileTaskCode::Success;
}

FileTaskCode Perform(FileData& data, const Operation& operation) {
    try {
        return operation(data);
    } catch (const std::exception& error) {
        QuilLogger::LogError("The file " + data.path + " failed with error: " + error.what());
        data.contents.clear();
        return FileTaskCode::Error;
    }
}

std::mutex mutex;
/// By path. The first of each is under way; a path without any is not there.
std::unordered_map<std::string, std::queue<std::function<void()>>> pending_operations;

void RunFirst(const std::string& path) {
    std::unique_lock lock(mutex);
    auto& queue = pending_operations.at(path);
    const auto operation = queue.front();
    lock.unlock();
    operation();
    lock.lock();
    queue.pop();
    if (queue.empty()) {
        pending_operations.erase(path);
    } else {
        engine::RunInBackground([path] { RunFirst(path); });
    }
}

void AddTaskToList(const std::string& path, std::function<void()> operation) {
    const std::lock_guard lock(mutex);
    auto& queue = pending_operations[path];
    queue.push(std::move(operation));
    if (queue.size() == 1) engine::RunInBackground([path] { RunFirst(path); });
}

using OnEnded = std::function<void(FileTaskCode, const std::string& contents)>;

Routine Run(std::shared_ptr<FileData> data, Operation operation, OnEnded onEnded) {
    engine::Answer<> done;
    AddTaskToList(data->path, [data, operation, tell = Action(done)] {
        data->code = Perform(*data, operation);
        engine::Post(tell);
    });
    co_await done;
    onEnded(data->code, data->contents);
}

void Start(const std::string& path, std::string contents, Operation operation, OnEnded onEnded) {
    if (path.empty()) return onEnded(FileTaskCode::FileNotFound, {});
    auto data = std::make_shared<FileData>();
    data->path = path;
    data->contents = std::move(contents);
    FileWrapper::instance->Run(Run(std::move(data), std::move(operation), std::move(onEnded)));
}

OnEnded WithoutContents(FileWrapper::OnFileSavedCallback callback) {
    return [callback = std::move(callback)](FileTaskCode code, const std::string&) { callback(code); };
}

const engine::Registered<FileWrapper> registered{"FileWrapper"};

}

void FileWrapper::OnWake() {
    if (instance) return Object().DestroyNow();
    instance = this;
    Object().SetParent(nullptr);
    Object().SetPersistent();
}

void FileWrapper::ReadFileAsync(const std::string& path, OnFileReadCallback callback) {
    Start(path, {}, &Read, std::move(callback));
}

void FileWrapper::WriteFileAsync(const std::string& path, std::string contents,
                                 OnFileSavedCallback callback) {
    Start(path, std::move(contents), &Write, WithoutContents(std::move(callback)));
}

void FileWrapper::AppendFileAsync(const std::string& path, std::string contents,
                                  OnFileSavedCallback callback) {
    Start(path, std::move(contents), &Append, WithoutContents(std::move(callback)));
}

void FileWrapper::WriteMade(const std::string& path, std::function<std::string()> toText,
                            OnFileSavedCallback callback) {
    const auto makeAndWrite = [toText = std::move(toText)](FileData& data) {
        data.contents = toText();
        return data.contents.empty() ? FileTaskCode::Error : Write(data);
    };
    Start(path, {}, makeAndWrite, WithoutContents(std::move(callback)));
}

void FileWrapper::ReadInto(const std::string& path, std::function<void(const std::string&)> fromText,
                           std::function<void()> finished) {
    const auto readAndConvert = [fromText = std::move(fromText)](FileData& data) {
        const FileTaskCode code = Read(data);
        if (code == FileTaskCode::Success) fromText(data.contents);
        return code;
    };
    Start(path, {}, readAndConvert,
          [finished = std::move(finished)](FileTaskCode, const std::string&) { finished(); });
}

}
