#include "quillory/club/links/LinkOpener.h"

#include "engine/text/Uri.h"
#include "quillory/base/browser/QuilInAppBrowser.h"
#include "quillory/base/device/QuilURLHandler.h"
#include "quillory/base/logging/QuilLogger.h"

namespace Quillory::Subscription {

void LinkOpener::TryOpen(const std::string& link, bool forceOpenExternally) {
    if (!IsWebAddress(link))
        return QuilLogger::LogWarning("\"" + link + "\" is not opened, since it is no address of the web.");
    if (forceOpenExternally) return QuilURLHandler::OpenAppStore(link);
    IABrowser::QuilInAppBrowser::instance().OpenURL(link);
}

bool LinkOpener::IsWebAddress(const std::string& link) {
    const auto uri = engine::Uri::Parse(link);
    return uri && (uri->scheme == "http" || uri->scheme == "https");
}

}
