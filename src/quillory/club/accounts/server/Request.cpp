#include "quillory/club/accounts/server/Request.h"

#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

Task<Request::Reply> Request::Post(std::string url, Form form) {
    if (url.empty() || form.empty()) co_return Reply{};
    const engine::HttpRequest answer = co_await engine::Http::PostForm(url, form, {.timeout = longestWait});
    Reply reply{answer.HasSucceeded(), std::string(answer.Text()), answer.Error(), answer.Status()};
    if (!reply.success)
        QuilLogger::LogWarning("Request.Post error:\n" + url + "\n" + reply.error + ", " +
                               std::to_string(reply.text.size()) + " bytes");
    OnAnswered();
    co_return reply;
}

bool Request::Reply::IsRefusedForGood() const {
    constexpr int TOO_LATE = 408, TOO_MANY = 429;
    return IsRefused() && status != TOO_LATE && status != TOO_MANY;
}

void Request::LogUnreadable(std::size_t length) {
    QuilLogger::LogError("An answer for the club cannot be read: " + std::to_string(length) + " bytes");
}

}
