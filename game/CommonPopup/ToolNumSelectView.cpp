#include "game/CommonPopup/ToolNumSelectView.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/debug.h"
#include "game/LiBao/LibaoCommonFunc.h"
#include "game/hero/HeroManager.h"
#include "host/CCCommonUtilsForLua.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ToolController.h"

namespace {

/// The arguments from `at` on, in the order in which screens are opened with them.
ToolNumSelectView::Options optionsFrom(const Args& args, std::size_t at) {
    ToolNumSelectView::Options options{.useTitle = args.text(at),
                                       .useButtonName = args.text(at + 1),
                                       .messagePosted = args.text(at + 3),
                                       .singlePoint = args.number(at + 4)};
    if (args.value(at + 2).isNumber()) options.showChanges = args.number(at + 2);
    return options;
}

const ScreenRow screens[] = {
    {"ToolNumSelectView",
     [](const Args& args) {
         return ToolNumSelectView::create(args.value(0), args.integer(1), args.value(2),
                                          static_cast<ToolType>(args.integer(3)), optionsFrom(args, 4));
     },
     {"200500", 6, Value(), 3, "190401", "190369", 750, "civilization_donate_message", 100}},
    {"NewToolNumSelectView",
     [](const Args& args) {
         return NewToolNumSelectView::create(args.value(0), args.integer(1), args.integer(2), args.value(3),
                                             static_cast<ToolType>(args.integer(4)), optionsFrom(args, 5));
     },
     {"200500", 2, 6, Value(), 4, "221006", "102137", Value(), "change.paper.sel"}},
};
const ScreenRows rows(screens);

}  // namespace

std::shared_ptr<ToolNumSelectView> ToolNumSelectView::create(const ItemId& itemId, int maxNum, const Value& target,
                                                             ToolType useType, const Options& options) {
    auto view = std::make_shared<ToolNumSelectView>();
    return view->open(itemId, 1, maxNum, target, useType, options) ? view : nullptr;
}

std::shared_ptr<NewToolNumSelectView> NewToolNumSelectView::create(const ItemId& itemId, int minNum, int maxNum,
                                                                   const Value& target, ToolType useType,
                                                                   const Options& options) {
    auto view = std::make_shared<NewToolNumSelectView>();
    return view->open(itemId, minNum, maxNum, target, useType, options) ? view : nullptr;
}

bool ToolNumSelectView::open(const ItemId& itemId, int minNum, int maxNum, const Value& target, ToolType useType,
                             const Options& options) {
    if (!ToolNumSelectForLua_ui::create(*this)) return false;
    setHDPanelFlag(true);
    enlargeOnTablet(ui->m_mainNode);
    watchOutside(ui->m_touchNode, Closes::OnReleaseOutside);

    itemId_ = itemId;
    target_ = target;
    useType_ = useType;
    options_ = options;
    if (const ToolInfo tool = ToolController::getToolInfoForLua(itemId.number())) goodUuid_ = tool.uuid();
    else MyPrint("ToolNumSelectView getToolInfo fail with itemId ", itemId.text());

    choice_.start(*ui->m_barNode, *ui->m_editNode, minNum, maxNum);
    choice_.changed = [this] { changeTitle(choice_.count()); };
    ui->m_numMaxText->setString("/" + std::to_string(choice_.most()));
    // A hero can't be fed with what the player hasn't got.
    ui->m_useBtn->setEnabled(choice_.most() > 0 && !(useType == ToolType::HeroExp && goodUuid_.empty()));
    CCCommonUtilsForLua::setButtonTitle(ui->m_useBtn,
                                        getLang(options_.useButtonName.empty() ? "169631" : options_.useButtonName));
    setTitle();
    return true;
}

void ToolNumSelectView::setTitle() {
    if (options_.useTitle.empty()) {
        ui->m_infoLabel->setString(getLang("104955", LibaoCommonFunc::itemName(itemId_)));
    } else if (useType_ == ToolType::EquipmentPaper) {
        ui->m_infoLabel->setString(getLang(options_.useTitle, LibaoCommonFunc::itemName(itemId_)));
    } else if (options_.showChanges) {
        changeTitle(choice_.count());
    } else {
        ui->m_infoLabel->setString(getLang(options_.useTitle));
    }
}

void ToolNumSelectView::changeTitle(int count) {
    if (options_.useTitle.empty() || useType_ == ToolType::EquipmentPaper || !options_.showChanges) return;
    ui->m_infoLabel->setString(getLang(options_.useTitle, count * options_.singlePoint, *options_.showChanges));
}

void ToolNumSelectView::onUseClick() {
    const int count = choice_.count();
    switch (useType_) {
        case ToolType::HeroExp:
            if (HeroManager::getInstance().addHeroExp(target_.integer(), goodUuid_, count)) closeSelf();
            break;
        case ToolType::HeroFragment: break;
        case ToolType::PrestigeDonate:
            if (const ToolInfo tool = ToolController::getToolInfoByIdForLua(itemId_)) {
                answer({{"count", count}, {"itemUUid", tool.uuid()}});
            }
            break;
        case ToolType::EquipmentPaper: answer({{"id", itemId_.text()}, {"num", count}}); break;
    }
}

void ToolNumSelectView::answer(const Dictionary& choice) {
    if (!options_.messagePosted.empty()) CCSafeNotificationCenter::postNotification(options_.messagePosted, choice);
    closeSelf();
}
