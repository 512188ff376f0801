#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/objects/routines/Task.h"

namespace engine {

struct HttpTransfer;

enum class HttpOutcome {
    Running,
    Success,
    ConnectionError,  ///< nobody answered, or the answer broke off
    ProtocolError,    ///< the server answered with an error status; its body is there
    DataError,        ///< the answer came and was too large, or could not be decoded
    StorageError,     ///< the answer came, and this device could not store it
};

struct HttpOptions {
    std::vector<std::pair<std::string, std::string>> headers;
    /// Where the body of a successful answer goes, all or nothing. Without it the body is kept in memory. One
    /// that would take more than half of the free room is not fetched.
    std::filesystem::path file;
    /// Seconds for the whole request.
    double timeout = 600;
    /// A connection on which nothing has moved for so many seconds is dead.
    int maximumSilence = 60;
    /// Bytes of the body, unpacked. An answer that goes on is given up: a small packed one could fill a
    /// phone's memory, and JSON takes several times its length once it is read.
    std::uint64_t maximumSize = 4 << 20;
};

/// A request on its way, or its answer. Copies stand for the same request, which goes on when all of them are
/// gone.
///
/// It can be polled, or awaited in a `Task`; either way it is done at the start of a frame.
class HttpRequest {
public:
    HttpRequest() = default;

    bool IsDone() const { return Outcome() != HttpOutcome::Running; }
    HttpOutcome Outcome() const;
    bool HasSucceeded() const { return Outcome() == HttpOutcome::Success; }

    // --- once it is done -------------------------------------------------------------------------
    /// Empty after a success.
    const std::string& Error() const;
    /// 404 when the server has no such page. 0 when nobody answered.
    int Status() const;
    /// Empty when the answer has no such header. Names are the same in any case.
    std::string_view Header(std::string_view name) const;
    const std::string& Body() const;
    /// The body without a byte-order mark.
    std::string_view Text() const;

    /// Gives up a running request, which then ends with a connection error, or the body of a finished one.
    void Dispose();

    /// Gives the answered request: `const HttpRequest answer = co_await Http::Get(url);`
    auto operator co_await() const {
        struct Awaiter : detail::OutcomeAwaiter<void> {
            std::shared_ptr<HttpTransfer> transfer;
            HttpRequest await_resume() const { return HttpRequest(transfer); }
        };
        return Awaiter{Done().operator co_await(), transfer};
    }

private:
    friend class Http;
    friend struct HttpTransfer;
    explicit HttpRequest(std::shared_ptr<HttpTransfer> transfer) : transfer(std::move(transfer)) {}
    const OneShot<void>& Done() const;

    std::shared_ptr<HttpTransfer> transfer;
};

/// Starts requests to http and https addresses, from any thread. Redirects are followed.
class Http {
public:
    using Fields = std::vector<std::pair<std::string, std::string>>;
    struct FilePart {
        std::string field;
        std::string fileName;
        std::string contentType;
        std::string contents;
    };

    static HttpRequest Get(std::string_view url, HttpOptions options = {});
    /// Fields in this order, repeated names included.
    static HttpRequest PostForm(std::string_view url, const Fields& fields, HttpOptions options = {});
    static HttpRequest Post(std::string_view url, std::string body, std::string_view contentType,
                            HttpOptions options = {});
    static HttpRequest PostFile(std::string_view url, const FilePart& part, HttpOptions options = {});
};

/// The bytes behind "file://" and a path, for pictures that were stored before. Nothing when the file is
/// missing or does not lie in the data folder.
std::optional<std::string> ReadFileUrl(std::string_view url);

}
