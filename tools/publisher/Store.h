#pragma once
#include <cstdint>
#include <string>
#include <type_traits>
#include <vector>

struct sqlite3;

namespace publisher {

/// What the services remember, in one SQLite database. From any thread.
class Store {
public:
    /// An empty name keeps everything in memory.
    explicit Store(const std::string& file);
    ~Store();
    Store(const Store&) = delete;

    using Row = std::vector<std::string>;
    /// Runs one statement and gives its rows: `Ask("SELECT name FROM files WHERE owner = ?", owner)`. Throws
    /// `std::runtime_error`.
    template <class... Values>
    std::vector<Row> Ask(const char* statement, const Values&... values) {
        return Run(statement, {Text(values)...});
    }
    /// Runs all statements of a text, such as those that make a service's tables.
    void Prepare(const char* statements);

private:
    template <class T>
    static std::string Text(const T& value) {
        if constexpr (std::is_arithmetic_v<T>) {
            return std::to_string(value);
        } else {
            return std::string(value);
        }
    }
    std::vector<Row> Run(const char* statement, const std::vector<std::string>& values);

    sqlite3* database = nullptr;
};

}
