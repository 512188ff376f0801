#include "engine/net/HttpTransfer.h"

#include <mutex>
#include <thread>

namespace engine {

namespace {

/// Addresses are sent as they stand, but for what cannot stand in one.
std::string WithoutForbidden(std::string_view url) {
    std::string allowed;
    for (const char c : url) {
        const auto byte = static_cast<unsigned char>(c);
        if (byte <= 0x20 || byte >= 0x7F ||
            std::string_view("\"<>\\^`{|}").find(c) != std::string_view::npos) {
            constexpr char digits[] = "0123456789ABCDEF";
            allowed += {'%', digits[byte >> 4], digits[byte & 15]};
        } else {
            allowed += c;
        }
    }
    return allowed;
}

/// The thread on which all requests run.
class Transfers {
public:
    static Transfers& Get() {
        static Transfers transfers;
        return transfers;
    }

    void Start(std::shared_ptr<HttpTransfer> transfer) {
        {
            const std::lock_guard lock(mutex);
            starting.push_back(std::move(transfer));
        }
        curl_multi_wakeup(multi);
    }

    void GiveUp(const std::shared_ptr<HttpTransfer>& transfer) {
        {
            const std::lock_guard lock(mutex);
            unwanted.push_back(transfer);
        }
        curl_multi_wakeup(multi);
    }

private:
    using List = std::vector<std::shared_ptr<HttpTransfer>>;

    Transfers() : multi(curl_multi_init()), thread([this] { Serve(); }) {}

    ~Transfers() {
        {
            const std::lock_guard lock(mutex);
            isEnding = true;
        }
        curl_multi_wakeup(multi);
        thread.join();
        curl_multi_cleanup(multi);
    }

    void Serve() {
        while (TakeOrders()) {
            int runningCount = 0;
            curl_multi_perform(multi, &runningCount);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
                const auto found = std::ranges::find(running, message->easy_handle, &HttpTransfer::easy);
                End(*found, message->data.result);
            }
            curl_multi_poll(multi, nullptr, 0, 60'000, nullptr);
        }
        while (!running.empty()) End(running.back(), CURLE_ABORTED_BY_CALLBACK);
    }

    /// False when the game ends.
    bool TakeOrders() {
        List started;
        List ended;
        {
            const std::lock_guard lock(mutex);
            if (isEnding) return false;
            started.swap(starting);
            ended.swap(unwanted);
        }
        for (auto& transfer : started) {
            curl_multi_add_handle(multi, transfer->easy);
            running.push_back(std::move(transfer));
        }
        for (const auto& transfer : ended)
            if (std::ranges::find(running, transfer) != running.end())
                End(transfer, CURLE_ABORTED_BY_CALLBACK);
        return true;
    }

    void End(std::shared_ptr<HttpTransfer> transfer, CURLcode result) {
        std::erase(running, transfer);
        curl_multi_remove_handle(multi, transfer->easy);
        transfer->Finish(result);
        const auto work = std::move(transfer->work);  // until it is posted
        Post([transfer = std::move(transfer)] {
            transfer->outcome = transfer->result;
            transfer->done.Set();
        });
    }

    CURLM* multi;
    std::mutex mutex;
    List starting;
    List unwanted;
    bool isEnding = false;
    List running;  // the thread's own
    std::thread thread;
};

}

HttpTransfer::HttpTransfer(std::string_view url, HttpOptions given)
    : easy(curl_easy_init()), options(std::move(given)) {
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
    set(CURLOPT_URL, WithoutForbidden(url).c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 20L);
    set(CURLOPT_ACCEPT_ENCODING, "");

    set(CURLOPT_TIMEOUT_MS, std::max(1L, static_cast<long>(options.timeout * 1000)));  // 0 is no limit
    set(CURLOPT_CONNECTTIMEOUT, static_cast<long>(options.maximumSilence));
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(options.maximumSilence));
    set(CURLOPT_TCP_KEEPALIVE, 1L);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);

    set(CURLOPT_ERRORBUFFER, errorText);
    set(CURLOPT_WRITEFUNCTION, &Receive);
    set(CURLOPT_WRITEDATA, static_cast<void*>(this));

    for (const auto& [name, value] : options.headers) AddHeader(name + ": " + value);
    AddHeader("Expect:");  // large bodies are sent at once, not after a second of waiting for a "continue"
}

HttpTransfer::~HttpTransfer() {
    curl_easy_cleanup(easy);
    curl_slist_free_all(sentHeaders);
    curl_mime_free(form);
}

void HttpTransfer::AddHeader(const std::string& line) {
    std::string oneLine = line;
    std::erase_if(oneLine, [](char c) { return c == '\r' || c == '\n' || c == '\0'; });
    sentHeaders = curl_slist_append(sentHeaders, oneLine.c_str());
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, sentHeaders);
}

HttpRequest HttpTransfer::Start(std::shared_ptr<HttpTransfer> transfer) {
    HttpRequest request(transfer);
    Transfers::Get().Start(std::move(transfer));
    return request;
}

void HttpTransfer::GiveUp(const std::shared_ptr<HttpTransfer>& transfer) {
    Transfers::Get().GiveUp(transfer);
}

std::size_t HttpTransfer::Receive(char* data, std::size_t size, std::size_t count, void* to) {
    auto& transfer = *static_cast<HttpTransfer*>(to);
    const std::size_t length = size * count;
    if (transfer.IsTooLarge(length)) return 0;
    long status = 0;
    curl_easy_getinfo(transfer.easy, CURLINFO_RESPONSE_CODE, &status);
    if (transfer.options.file.empty() || status >= 400) {
        transfer.body.append(data, length);
        return length;
    }
    return transfer.Store({data, length}) ? length : 0;
}

void HttpTransfer::Finish(CURLcode code) {
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    for (curl_header* header = nullptr; (header = curl_easy_nextheader(easy, CURLH_HEADER, -1, header));)
        headers.emplace_back(header->name, header->value);

    if (result != HttpOutcome::Running) {
        // It was too large or could not be stored.
    } else if (code != CURLE_OK) {
        result = code == CURLE_BAD_CONTENT_ENCODING ? HttpOutcome::DataError : HttpOutcome::ConnectionError;
        error = code == CURLE_ABORTED_BY_CALLBACK ? "The request was given up"
                : *errorText                      ? errorText
                                                  : curl_easy_strerror(code);
    } else if (status >= 400) {
        result = HttpOutcome::ProtocolError;
        error = "The server answered with status " + std::to_string(status);
    } else if (options.file.empty() || Store({}, true)) {
        result = HttpOutcome::Success;
    }
    file.reset();

    curl_easy_cleanup(std::exchange(easy, nullptr));
    curl_slist_free_all(std::exchange(sentHeaders, nullptr));
    curl_mime_free(std::exchange(form, nullptr));
    sentBody = {};
}

std::uint64_t HttpTransfer::AnnouncedSize() const {
    curl_off_t size = 0;
    curl_easy_getinfo(easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
    return static_cast<std::uint64_t>(std::max<curl_off_t>(size, 0));
}

bool HttpTransfer::IsTooLarge(std::size_t length) {
    received += length;
    if (std::max(AnnouncedSize(), received) <= options.maximumSize) return false;
    result = HttpOutcome::DataError;
    error = "The answer has more than " + std::to_string(options.maximumSize) + " bytes";
    body = {};
    return true;
}

/// A phone pays for what it fetches, also in vain. Half of the free room is left for what an archive holds.
void HttpTransfer::CheckRoom() const {
    std::error_code isUnknown;  // then there is enough
    const auto space = std::filesystem::space(options.file.parent_path(), isUnknown);
    if (AnnouncedSize() > space.available / 2)
        throw std::runtime_error("there is no room for " + std::to_string(AnnouncedSize()) + " bytes");
}

bool HttpTransfer::Store(std::string_view part, bool isLast) {
    try {
        if (!file) {
            CheckRoom();
            file.emplace(options.file);
        }
        file->Write(part);
        if (isLast) file->Finish();
        return true;
    } catch (const std::exception& failure) {
        result = HttpOutcome::StorageError;
        error = std::string("The answer was not stored: ") + failure.what();
        return false;
    }
}

}
