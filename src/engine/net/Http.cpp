#include "engine/net/Http.h"

#include "engine/files/Files.h"
#include "engine/net/HttpTransfer.h"
#include "engine/text/Uri.h"

namespace engine {

HttpOutcome HttpRequest::Outcome() const {
    return transfer->outcome;
}

const std::string& HttpRequest::Error() const {
    return transfer->error;
}

int HttpRequest::Status() const {
    return static_cast<int>(transfer->status);
}

std::string_view HttpRequest::Header(std::string_view name) const {
    for (const auto& [key, value] : transfer->headers)
        if (curl_strnequal(key.c_str(), name.data(), name.size()) && key.size() == name.size()) return value;
    return {};
}

const std::string& HttpRequest::Body() const {
    return transfer->body;
}

std::string_view HttpRequest::Text() const {
    const std::string_view body = transfer->body;
    return body.substr(body.starts_with("\xEF\xBB\xBF") ? 3 : 0);
}

void HttpRequest::Dispose() {
    if (!transfer) return;
    if (IsDone()) {
        transfer->body = {};
    } else {
        HttpTransfer::GiveUp(transfer);
    }
}

const OneShot<void>& HttpRequest::Done() const {
    return transfer->done;
}

HttpRequest Http::Get(std::string_view url, HttpOptions options) {
    return HttpTransfer::Start(std::make_shared<HttpTransfer>(url, std::move(options)));
}

HttpRequest Http::PostForm(std::string_view url, const Fields& fields, HttpOptions options) {
    std::string body;
    for (const auto& [name, value] : fields) {
        if (!body.empty()) body += '&';
        body += EscapeUriData(name) + '=' + EscapeUriData(value);
    }
    return Post(url, std::move(body), "application/x-www-form-urlencoded", std::move(options));
}

HttpRequest Http::Post(std::string_view url, std::string body, std::string_view contentType,
                       HttpOptions options) {
    auto transfer = std::make_shared<HttpTransfer>(url, std::move(options));
    transfer->AddHeader("Content-Type: " + std::string(contentType));
    transfer->sentBody = std::move(body);
    curl_easy_setopt(transfer->easy, CURLOPT_POSTFIELDSIZE_LARGE,
                     static_cast<curl_off_t>(transfer->sentBody.size()));
    curl_easy_setopt(transfer->easy, CURLOPT_POSTFIELDS, transfer->sentBody.data());
    return HttpTransfer::Start(std::move(transfer));
}

HttpRequest Http::PostFile(std::string_view url, const FilePart& part, HttpOptions options) {
    auto transfer = std::make_shared<HttpTransfer>(url, std::move(options));
    transfer->form = curl_mime_init(transfer->easy);
    curl_mimepart* sent = curl_mime_addpart(transfer->form);
    curl_mime_name(sent, part.field.c_str());
    curl_mime_filename(sent, part.fileName.c_str());
    curl_mime_type(sent, part.contentType.c_str());
    curl_mime_data(sent, part.contents.data(), part.contents.size());
    curl_easy_setopt(transfer->easy, CURLOPT_MIMEPOST, transfer->form);
    return HttpTransfer::Start(std::move(transfer));
}

std::optional<std::string> ReadFileUrl(std::string_view url) {
    constexpr std::string_view scheme = "file://";
    if (!url.starts_with(scheme)) return {};
    const auto path = std::filesystem::weakly_canonical(url.substr(scheme.size()));
    const auto inside = path.lexically_relative(std::filesystem::weakly_canonical(DataFolder::Get()));
    if (inside.empty() || *inside.begin() == "..") return {};
    return Files::Read(path);
}

}
