#pragma once
#include <optional>
#include <string>

#include "engine/authored/Record.h"
#include "engine/net/Http.h"
#include "quillory/Quillory.h"

namespace Quillory {

/// One form posted to the club's server.
class Request {
public:
    using Form = engine::Http::Fields;
    /// A yes or no in a form.
    static const char* Flag(bool value) { return value ? "1" : "0"; }

    struct Reply {
        bool success = false;
        std::string text;

        /// Nothing when the post failed or the text is no such record.
        template <class T>
        std::optional<T> As() const {
            if (!success) return {};
            try {
                return engine::ReadRecord<T>(text);
            } catch (const engine::JsonError& error) {
                LogUnreadable(error);
                return {};
            }
        }
    };
    /// Fails at once without an address.
    static Task<Reply> Post(std::string url, Form form);

private:
    static void LogUnreadable(const engine::JsonError& error);
};

}
