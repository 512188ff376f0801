#pragma once

namespace Quillory::IABrowser {

/// What a page in the in-app browser may do.
struct DisplayOptions {
    /// Lead away from the address that was opened.
    bool navigation_enabled = false;
    /// Let its reader fill in forms.
    bool input_html_tags_enabled = false;

    /// As the configuration has it now; nothing is allowed without one.
    static DisplayOptions GetDefaultOptions();
};

}
