// The welfare center's page of the special packs: the first page of the seven days' offers, with its lucky draw.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Sprite.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "host/CCLoadSprite.h"

namespace {

class integrateSpeGiftPackController : public WelfarePage {
public:
    bool checkOpen() const override { return true; }
    int getTipsCount() const override { return 0; }
    std::string getObjName() const override { return getLang("9000023"); }
    NodePtr getObjIcon() const override { return CCLoadSprite::createSprite("7dayIcon.png"); }
    NodePtr createView(Size size) const override {
        constexpr int kPage = 1;
        constexpr bool kOnlyDraw = true;
        return Screens::getInstance().create("SevenDayPage", {kPage, Array{size.width, size.height}, kOnlyDraw});
    }
};

const WelfarePageRow row("integrateSpeGiftPack", [] { return std::make_shared<integrateSpeGiftPackController>(); });

}  // namespace
