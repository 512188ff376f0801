#pragma once
#include <optional>
#include <string>

#include "engine/authored/Record.h"
#include "quillory/Quillory.h"

namespace Quillory {

enum class FileTaskCode { NotCompleted = 0, Success = 1, FileNotFound = 2, Error = 3 };

/// Reads and writes whole text files on other threads and answers on the main thread, in a later frame. What
/// is asked of one file happens in the order of asking; different files do not wait for each other.
///
/// One component of the first scene serves the whole process. An empty path is answered at once with
/// `FileNotFound`.
class FileWrapper : public engine::Component {
public:
    using OnFileSavedCallback = Callback<FileTaskCode>;
    using OnFileReadCallback = Callback<FileTaskCode, const std::string&>;

    /// The text is empty unless the code is `Success`.
    static void ReadFileAsync(const std::string& path, OnFileReadCallback callback);
    static void WriteFileAsync(const std::string& path, std::string contents,
                               OnFileSavedCallback callback = {});
    /// Makes the file if there is none.
    static void AppendFileAsync(const std::string& path, std::string contents,
                                OnFileSavedCallback callback = {});

    /// Writes a record (see engine/authored/Record.h) as JSON.
    template <class T>
    static void Serialize(const std::string& path, T record, OnFileSavedCallback callback) {
        WriteMade(
            path, [record = std::move(record)] { return engine::WriteRecord(record).Write(); }, callback);
    }
    /// Nothing when the file cannot be read or is no such record.
    template <class T>
    static void Deserialize(const std::string& path, Callback<const std::optional<T>&> callback) {
        const auto record = std::make_shared<std::optional<T>>();
        ReadInto(
            path, [record](const std::string& text) { *record = engine::ReadRecord<T>(text); },
            [record, callback] { callback(*record); });
    }

    static Ref<FileWrapper> instance;

protected:
    void OnWake() override;

private:
    static void WriteMade(const std::string& path, std::function<std::string()> toText,
                          OnFileSavedCallback callback);
    static void ReadInto(const std::string& path, std::function<void(const std::string&)> fromText,
                         std::function<void()> finished);
};

}
