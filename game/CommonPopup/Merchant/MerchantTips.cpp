/*
 * Shows one of the merchant's sayings in a scroll view and changes it every 90 seconds. create()
 * begins with a greeting, then a timer calls sayOther(), which picks an index other than the last,
 * and say() remembers it and sets the text.
 */
#include "game/CommonPopup/Merchant/MerchantTips.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Random.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/utility/ScrolledText.h"

namespace {

constexpr const char* kTips[] = {"104934", "104935", "104936", "104937", "104938", "104945", "104946", "104947"};
/// The merchant greets with one of the first tips; from then on he says only the others.
constexpr int kGreetings = 5, kOthers = 3;

}  // namespace

std::shared_ptr<MerchantTips> MerchantTips::create(Size size) {
    constexpr float kFont = 20;
    auto tips = std::make_shared<MerchantTips>();
    tips->setContentSize(size);
    auto view = ScrollView::create(size);
    auto label = Label::create("", kFont);
    label->setAnchorPoint(0, 1);
    label->setAlignment(HAlign::Left);
    label->setDimensions({size.width, 0});
    label->setColor({194, 158, 116});
    // The plain pointers are taken before the moves below hand the nodes to their parents, which
    // own them from then on.
    tips->view_ = view.get();
    tips->m_lblDialog = label.get();
    view->addChild(std::move(label));
    tips->addChild(std::move(view));
    tips->say(randomBelow(kGreetings));
    constexpr float kPause = 90;
    // The timer belongs to the node, so it captures a plain pointer; a shared one would keep the
    // node alive through its own timer.
    tips->schedule([tips = tips.get()](float) { tips->sayOther(); }, kPause);
    return tips;
}

void MerchantTips::sayOther() {
    const bool isFirst = m_lastIndex < kGreetings;
    // After a greeting any of the three will do. Later the step from the last one is 1 or 2,
    // modulo 3, so no saying follows itself: after tip 6 `other` is 2 or 3, which gives tip 7 or
    // 5.
    const int other = isFirst ? randomBelow(kOthers) : m_lastIndex - kGreetings + 1 + randomBelow(kOthers - 1);
    say(kGreetings + other % kOthers);
}

void MerchantTips::say(int tip) {
    m_lastIndex = tip;
    m_lblDialog->setString(getLang(kTips[tip]));
    showScrolled(*view_, *m_lblDialog);
}
