/*
 * Keeps a slider, a text box and a chosen amount in step, and sends that many away after a
 * question. The slider leads: typing, adding and clearing set its share, its handler turns the
 * share into m_hireNum, and refreshNum shows the result. The kind is asked anew at each step, so
 * the limit follows what is at home. start has to come first, as it makes everything that the
 * other methods use.
 */
#include "game/soldier/Dismissal.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/command/fireandcomman.h"
#include "game/utility/CountChoice.h"
#include "host/YesNoDialog.h"

void Dismissal::start(const Controls& controls, std::function<ArmyInfo()> kind) {
    constexpr int kMostCharacters = 12;
    controls_ = controls;
    kind_ = std::move(kind);

    const auto slider = Slider::create(controls.sliderContainer->getContentSize());
    slider->setName("m_trainSlider");
    slider->setFrames("huadongtiao3.png", "huadongtiao4.png", "huadongtiao1.png");
    slider->setAnchorPoint(0, 0);
    // The handlers hold this object by its bare address, so it has to outlive the slider and the
    // box.
    slider->addHandler(kValueChanged, [this](Node*, int) { sliderCallBack(); });
    slider->addHandler(kTouchDown, [this](Node*, int) { m_editOpen = false; });
    controls.sliderContainer->addChild(slider);
    // The container owns the slider from here on; this pointer is good only as long as it does.
    m_trainSlider = slider.get();

    const auto box = EditBox::create(controls.editBoxNode->getContentSize(), "frame_3.png");
    box->setName("m_editBox");
    box->setAnchorPoint(0, 0);
    box->setInput(EditBox::Input::Number);
    box->setMaxLength(kMostCharacters);
    box->setText("0");
    box->began = [this] { m_editOpen = true; };
    box->changed = [this] { editBoxTextChanged(); };
    // Leaving the box counts as the return key does.
    box->ended = [this] { editBoxReturn(); };
    controls.editBoxNode->addChild(box);
    m_editBox = box.get();
    refreshNum();
}

void Dismissal::sliderCallBack() {
    // With 300 at home a share of 0.5 makes 150.
    m_hireNum = static_cast<std::int64_t>(exact(m_trainSlider->getValue() * static_cast<double>(kind_().free())));
    refreshNum();
}

void Dismissal::refreshNum() {
    const std::int64_t free = kind_().free();
    // The upper limit is at least 0, because clamp needs its limits in order. If 80 were chosen
    // and 50 are left, 50 remain.
    m_hireNum = std::clamp<std::int64_t>(m_hireNum, 0, std::max<std::int64_t>(free, 0));
    m_editBox->setText(CC_CMDITOA(m_hireNum));
    controls_.okBtn->setEnabled(m_hireNum > 0);
    controls_.count->setString(CC_CMDITOA(free));
    m_trainSlider->setTouchEnabled(free > 0);
}

void Dismissal::follow() {
    refreshNum();
    // The same amount is another share of a new total: 50 is half of 100, but a quarter of 200.
    setShare(static_cast<double>(m_hireNum));
}

void Dismissal::setShare(double amount) {
    const std::int64_t free = kind_().free();
    // With nobody at home there is no share to work out, and dividing would fail.
    m_trainSlider->setValue(free > 0 ? amount / static_cast<double>(free) : 0);
}

void Dismissal::add(int more) {
    m_editOpen = false;
    // Adding 10 to 30 of 100 sets the share to 0.4.
    setShare(m_trainSlider->getValue() * static_cast<double>(kind_().free()) + more);
}

void Dismissal::clear() { m_trainSlider->setValue(0); }

void Dismissal::editBoxTextChanged() { groupThousands(*m_editBox); }

void Dismissal::editBoxReturn() { setShare(groupedNumber(*m_editBox)); }

void Dismissal::ask(const Node* screen) {
    m_editOpen = false;
    if (m_hireNum <= 0) return;
    YesNoDialog::show(getLang(kind_().isArmy() ? "102317" : "102318"), tied(screen, [this] { goToDismissAction(); }));
}

void Dismissal::goToDismissAction() {
    const ArmyInfo kind = kind_();
    // Asked again, since the kind or the amount may have changed while the question was open.
    if (!kind || m_hireNum <= 0) return;
    std::make_shared<fireandcomman>(kind.armyId(), m_hireNum, kind.isArmy() ? "army.fire" : "fort.destory")->send();
    // The choice goes back to none at once, without waiting for the reply.
    clear();
}
