#pragma once
#include <memory>

#include "quillory/club/catalogue/GamesTabAssets.h"
#include "quillory/club/games/GamesTabPage.h"

namespace Quillory::Subscription::UI {

/// The page that a games tab opens with. It is filled once its pictures are there.
class GamesListPage : public GamesTabPage {
public:
    virtual void Setup(std::shared_ptr<GamesTabAssets> assets) = 0;
    virtual void Dispose() = 0;

protected:
    void OnEnable() override { EnabledStateChaged(); }
    void OnDisable() override { EnabledStateChaged(); }
};

}
