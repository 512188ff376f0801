#pragma once
#include <curl/curl.h>

#include <atomic>
#include <memory>
#include <optional>
#include <string>

#include "engine/files/FreshFile.h"
#include "engine/net/Http.h"
#include "engine/time/BackgroundWork.h"

namespace engine {

/// One request from its making to the end of its answer. Until `outcome` says otherwise it belongs to the
/// thread of the transfers, after that to the main thread.
struct HttpTransfer {
    HttpTransfer(std::string_view url, HttpOptions options);
    ~HttpTransfer();
    HttpTransfer(const HttpTransfer&) = delete;
    HttpTransfer& operator=(const HttpTransfer&) = delete;

    void AddHeader(const std::string& line);
    /// Hands the request to the thread of the transfers.
    static HttpRequest Start(std::shared_ptr<HttpTransfer> transfer);
    static void GiveUp(const std::shared_ptr<HttpTransfer>& transfer);

    /// Reads what curl knows of the answer and frees what only a running request needs.
    void Finish(CURLcode result);

    CURL* easy = nullptr;
    curl_slist* sentHeaders = nullptr;
    curl_mime* form = nullptr;
    std::string sentBody;
    HttpOptions options;
    std::optional<FreshFile> file;
    char errorText[CURL_ERROR_SIZE] = "";

    std::atomic<HttpOutcome> outcome = HttpOutcome::Running;
    HttpOutcome result = HttpOutcome::Running;
    long status = 0;
    std::string error;
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;
    std::uint64_t received = 0;
    OneShot<void> done;
    std::unique_ptr<WorkUnderWay> work = std::make_unique<WorkUnderWay>();

private:
    /// Bytes that the whole answer will have. 0 when the server doesn't say.
    std::uint64_t AnnouncedSize() const;
    bool IsTooLarge(std::size_t length);
    void CheckRoom() const;
    bool Store(std::string_view part, bool isLast = false);
    static std::size_t Receive(char* data, std::size_t size, std::size_t count, void* transfer);
};

}
