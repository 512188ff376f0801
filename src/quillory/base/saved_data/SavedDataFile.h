#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/authored/Fields.h"
#include "quillory/base/saved_data/SavedPairs.h"

namespace Quillory {

struct SavedDataParserPair {
    std::string k;
    std::string v;

    void Fields(engine::FieldVisitor& field) {
        field("k", k);
        field("v", v);
    }
};

struct SavedDataParserPairs {
    std::vector<SavedDataParserPair> pairs;

    /// Of a key that comes twice, the last value counts.
    SavedPairs ToDictionary() const;
    void Fields(engine::FieldVisitor& field) { field("pairs", pairs); }
};

/// The text of the saved-data file and the three files that hold it. Snapshots and earlier versions of the
/// app read and write the same bytes.
class SavedDataFile {
public:
    static constexpr std::string_view SAVED_DATA_FILE = "saved_data.json";
    /// Every text is written here first and takes the main file's place once it has proved readable.
    static constexpr std::string_view SAVED_DATA_FILE_TEMP = "saved_data_temp.json";
    /// The main file as it was before the latest save.
    static constexpr std::string_view SAVED_DATA_FILE_BACKUP = "saved_data_backup.json";

    static std::string GenerateJSON(const SavedPairs& dictionary);
    /// Fills the text with blanks, so that ordinary saves rewrite a file of the same size.
    static void AddPadding(std::string& text);

    /// Writes a generated text into a folder's files. From any thread, one at a time. Throws
    /// `std::filesystem::filesystem_error`; the main file is whole at every moment.
    static void Write(std::string text, const std::filesystem::path& folder);
    /// The main file or, where it cannot be read, the temporary or the backup one. Empty when none can.
    static SavedDataParserPairs GetSavedData(const std::filesystem::path& folder);

private:
    static bool IsJsonFileValid(const std::filesystem::path& path);
    static std::optional<SavedDataParserPairs> ReadSavedData(const std::filesystem::path& path);
};

/// A value as it was before a backslash was put before each of its quotes. Any other value comes back as it
/// is.
std::string WithoutQuoteEscapes(std::string_view value);

}
