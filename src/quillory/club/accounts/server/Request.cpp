#include "quillory/club/accounts/server/Request.h"

#include "quillory/base/logging/QuilLogger.h"

namespace Quillory {

Task<Request::Reply> Request::Post(std::string url, Form form) {
    if (url.empty()) co_return Reply{};
    const engine::HttpRequest answer = co_await engine::Http::PostForm(url, form);
    Reply reply{answer.HasSucceeded(), std::string(answer.Text())};
    // The answers of an error status may repeat what was posted.
    if (!reply.success)
        QuilLogger::LogWarning("Request.Post error:\n" + url + "\n" + answer.Error() + ", " +
                               std::to_string(reply.text.size()) + " bytes");
    co_return reply;
}

void Request::LogUnreadable(const engine::JsonError& error) {
    QuilLogger::LogException(error);
}

}
