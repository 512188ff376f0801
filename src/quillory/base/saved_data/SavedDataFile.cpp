#include "quillory/base/saved_data/SavedDataFile.h"

#include "engine/authored/Record.h"
#include "engine/files/Files.h"
#include "engine/text/Utf8.h"
#include "quillory/base/saved_data/ErrorReports.h"

using engine::Files;
using engine::Json;

namespace Quillory {

namespace {

constexpr std::size_t PaddedLength = 100000;

}

std::string WithoutQuoteEscapes(std::string_view value) {
    std::string plain;
    for (std::size_t from = 0; from < value.size();) {
        const std::size_t quote = value.find('"', from);
        if (quote == value.npos) {
            plain += value.substr(from);
            break;
        }
        if (quote == from || value[quote - 1] != '\\') return std::string(value);
        plain += value.substr(from, quote - 1 - from);
        plain += '"';
        from = quote + 1;
    }
    return plain;
}

SavedPairs SavedDataParserPairs::ToDictionary() const {
    SavedPairs dictionary;
    for (const auto& [key, value] : pairs) dictionary.Set(key, value);
    return dictionary;
}

std::string SavedDataFile::GenerateJSON(const SavedPairs& dictionary) {
    std::string text;
    text.reserve(PaddedLength);
    text += "{\n\t\"pairs\":[";
    std::string_view separator;
    for (const auto& [key, value] : dictionary) {
        text += separator;
        text += "\n\t\t{\n\t\t\t\"k\":" + Json(key).Write() +
                ",\n\t\t\t\"v\":" + Json(WithoutQuoteEscapes(value)).Write() + "\n\t\t}";
        separator = ",";
    }
    text += "\n\t]\n}";
    return text;
}

void SavedDataFile::AddPadding(std::string& text) {
    const std::size_t length = engine::Utf16Length(text);
    if (length >= PaddedLength) return;
    text += '\n';
    text.append(PaddedLength - length - 1, ' ');
}

void SavedDataFile::Write(std::string text, const std::filesystem::path& folder) {
    const auto main = folder / SAVED_DATA_FILE;
    const auto temporary = folder / SAVED_DATA_FILE_TEMP;
    AddPadding(text);
    std::filesystem::create_directories(folder);
    Files::Write(temporary, text);
    if (!IsJsonFileValid(temporary)) return;
    std::error_code isNoFile;
    if (std::filesystem::is_regular_file(main, isNoFile)) {
        Files::Replace(temporary, main, folder / SAVED_DATA_FILE_BACKUP);
    } else {
        Files::Write(main, text);
    }
}

bool SavedDataFile::IsJsonFileValid(const std::filesystem::path& path) {
    try {
        const auto text = Files::ReadText(path);
        if (!text) {
            ErrorReports::Send("SavedData::IsJsonFileValid: saved data doesn't exists");
            return false;
        }
        engine::ReadRecord<SavedDataParserPairs>(*text);
        return true;
    } catch (const std::exception& error) {
        ErrorReports::Send(std::string("SavedData::IsJsonFileValid: ") + error.what());
        return false;
    }
}

std::optional<SavedDataParserPairs> SavedDataFile::ReadSavedData(const std::filesystem::path& path) {
    try {
        const auto text = Files::ReadText(path);
        if (text) return engine::ReadRecord<SavedDataParserPairs>(*text);
    } catch (const std::exception& error) {
        ErrorReports::Send("SavedData::GetSavedData: Failed To read " + path.native() + " " + error.what());
    }
    return {};
}

SavedDataParserPairs SavedDataFile::GetSavedData(const std::filesystem::path& folder) {
    for (const auto name : {SAVED_DATA_FILE, SAVED_DATA_FILE_TEMP, SAVED_DATA_FILE_BACKUP})
        if (auto read = ReadSavedData(folder / name)) return std::move(*read);
    return {};
}

}
