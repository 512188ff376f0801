// Pages for the browser, one for each file of `documents/pages`.
#include "Service.h"

namespace publisher {

namespace {

void SendPage(const Request& request, Response& response, const House& house) {
    response.set_content(house.Document("pages/" + request.matches[1].str() + ".html"),
                         "text/html; charset=utf-8");
}

/// As the publisher's site has them. The game embeds them in its own browser.
void SendPolicy(const Request& request, Response& response, const House& house) {
    const bool isTerms = request.matches[1] == "terms";
    response.set_content(house.Document(isTerms ? "pages/terms.html" : "pages/privacy.html"),
                         "text/html; charset=utf-8");
}

const Offered offered{{
    .settings = R"({
        "publisher_site": "{address}",
        "club_site_url": "{address}/pages/club-",
        "privacy_policy_quillory": "{address}/pages/privacy",
        "privacy_policy_bramblekin": "{address}/pages/privacy",
        "privacy_policy_corvallo": "{address}/pages/privacy",
        "privacy_policy_marrowind": "{address}/pages/privacy"
    })",
    .routes = {{"GET", "/pages/([a-z-]+)", &SendPage},
               {"GET", "/(terms|privacy_policy)(/embeded)?", &SendPolicy}},
}};

}

}
