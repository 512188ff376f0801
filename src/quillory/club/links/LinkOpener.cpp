#include "quillory/club/links/LinkOpener.h"

#include "quillory/base/browser/QuilInAppBrowser.h"
#include "quillory/base/device/QuilURLHandler.h"

namespace Quillory::Subscription {

void LinkOpener::TryOpen(const std::string& link, bool forceOpenExternally) {
    if (forceOpenExternally) return QuilURLHandler::OpenAppStore(link);
    IABrowser::QuilInAppBrowser::instance().OpenURL(link);
}

}
