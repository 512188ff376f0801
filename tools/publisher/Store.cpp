#include "Store.h"

#include <sqlite3.h>

#include <memory>
#include <stdexcept>

namespace publisher {

namespace {

/// Another game may run with the same store.
constexpr int LongestWait = 5000;

void Check(sqlite3* database, int result) {
    if (result != SQLITE_OK && result != SQLITE_ROW && result != SQLITE_DONE)
        throw std::runtime_error(std::string("The store: ") + sqlite3_errmsg(database));
}

}

Store::Store(const std::string& file) {
    const int result = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &database);
    if (result != SQLITE_OK) {
        const std::string reason = sqlite3_errmsg(database);
        sqlite3_close(database);
        throw std::runtime_error(file + " cannot be opened: " + reason);
    }
    sqlite3_busy_timeout(database, LongestWait);
    Prepare("PRAGMA synchronous = OFF;");
    // Of several that start with a new store, one changes it for all. The others are refused without a wait.
    sqlite3_exec(database, "PRAGMA journal_mode = WAL;", nullptr, nullptr, nullptr);
}

Store::~Store() {
    sqlite3_close(database);
}

void Store::Prepare(const char* statements) {
    Check(database, sqlite3_exec(database, statements, nullptr, nullptr, nullptr));
}

std::vector<Store::Row> Store::Run(const char* statement, const std::vector<std::string>& values) {
    sqlite3_stmt* prepared = nullptr;
    Check(database, sqlite3_prepare_v2(database, statement, -1, &prepared, nullptr));
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> kept(prepared, &sqlite3_finalize);
    for (std::size_t i = 0; i < values.size(); ++i)
        Check(database, sqlite3_bind_text64(prepared, static_cast<int>(i) + 1, values[i].data(),
                                            values[i].size(), SQLITE_STATIC, SQLITE_UTF8));

    std::vector<Row> rows;
    int result;
    while ((result = sqlite3_step(prepared)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(prepared); ++column) {
            const void* bytes = sqlite3_column_blob(prepared, column);
            row.emplace_back(static_cast<const char*>(bytes), sqlite3_column_bytes(prepared, column));
        }
    }
    Check(database, result);
    return rows;
}

}
