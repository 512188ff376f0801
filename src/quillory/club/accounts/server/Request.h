#pragma once
#include <optional>
#include <string>

#include "engine/authored/Record.h"
#include "engine/net/Http.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// One form posted for a parent's account.
class Request {
public:
    using Form = engine::Http::Fields;
    /// A yes or no in a form.
    static const char* Flag(bool value) { return value ? "1" : "0"; }

    struct Reply {
        bool success = false;
        std::string text;
        /// Why it failed, for developers.
        std::string error;
        /// The server's own; 0 when nobody answered.
        int status = 0;

        explicit operator bool() const { return success; }
        /// The server has said no. After any other failure it may have done what it was asked for.
        bool IsRefused() const { return 400 <= status && status < 500; }
        /// It will say so however often it is asked.
        bool IsRefusedForGood() const;

        /// Nothing when the post failed or the text is no such record.
        template <class T>
        std::optional<T> As() const {
            return success ? Read<T>(text) : std::nullopt;
        }
    };
    /// Fails at once without an address or without anything to post.
    static Task<Reply> Post(std::string url, Form form);
    /// Seconds until a post fails that nobody answers: a little less than a parent is kept waiting.
    static inline double longestWait = 14;
    /// Somebody has answered, whatever it was.
    static inline Event<> OnAnswered;

    /// Nothing when an answer is no such record. It may repeat what was posted or hold a token, so that no
    /// part of it is ever logged.
    template <class T>
    static std::optional<T> Read(const std::string& answer) {
        try {
            return engine::ReadRecord<T>(answer);
        } catch (const engine::JsonError&) {
            LogUnreadable(answer.size());
            return {};
        }
    }

private:
    static void LogUnreadable(std::size_t length);
};

}
