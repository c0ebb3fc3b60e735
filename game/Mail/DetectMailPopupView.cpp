/*
 * Builds the popup of a scouting mail as a list of blocks that runs downwards. refreshView decides
 * between two contents: a lone header when the mail's type is MAIL_DETECT, or a header followed by
 * the sections made from the scout report. The blocks share listHeight_, the y at which the next
 * one starts, and it falls with each block, so the order of the calls is the order on the screen.
 * onShareClick stands apart from the list: it sends the report to the chat and notes in the mail
 * when the next share may come.
 */
#include "game/Mail/DetectMailPopupView.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/Mail/DetectCells.h"
#include "game/Mail/DetectHeaders.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/ChatController.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/Json.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"

namespace {

// The events in MailEvents.cpp ask Screens for this view by the same name, so the two texts have
// to change together.
const ScreenRows screens{
    {"DetectMailPopupView", creates<&DetectMailPopupView::create>, {"mail_scouting"}, Shown::Full},
};

constexpr float kWidth = 640;

// The anchor decides which end of the text x means: with 0 the text starts at x, with 1 it ends
// there. The row needs its size beforehand, since its height gives the middle line.
void addText(Node& row, const std::string& text, float x, float anchor, std::string_view name) {
    constexpr float kFont = 22;
    auto label = Label::create(text, kFont);
    label->setAnchorPoint(anchor, 0.5F);
    label->setPosition(x, row.getContentSize().height / 2);
    label->setColor(colors::kInk);
    label->setName(name);
    row.addChild(label);
}

NodePtr makeRow(float height) {
    auto row = Node::create();
    row->setContentSize(kWidth, height);
    return row;
}

/// A place for a picture at the left end of a row.
Node& addPlace(Node& row, float size) {
    // This is the centre of the place, not its left edge: a place of 70 reaches from 40 to 110 and
    // so stays clear of the names at 150.
    constexpr float kAt = 75;
    auto place = Node::create();
    place->setContentSize(size, size);
    place->setAnchorPoint(0.5F, 0.5F);
    place->setPosition(kAt, row.getContentSize().height / 2);
    row.addChild(place);
    return *place;
}

// Names start at 150 and amounts end at 600, which leaves 40 free at the right of a row of 640.
constexpr float kNameAt = 150, kAmountAt = 600;

// Goods are looked up by the item id in "bv"; for other types the type alone gives picture and
// name, with 0 as the id. A missing amount is shown as "0".
NodePtr otherReward(const Dictionary& reward) {
    constexpr float kHeight = 74, kGoods = 70;
    const int type = reward.integer("t");
    const NodePtr row = makeRow(kHeight);
    const std::string item = reward.text("bv");
    if (type == R_GOODS) CCCommonUtilsForLua::createGoodsIcon(item, &addPlace(*row, kGoods), {kGoods, kGoods});
    else
        addPicture(addPlace(*row, kHeight), CCLoadSprite::createSprite(RewardController::getPicByType(type, 0)),
                   kHeight);
    const std::string name =
        type == R_GOODS ? CCCommonUtilsForLua::getNameById(item) : RewardController::getNameByType(type, 0);
    addText(*row, name, kNameAt, 0, "m_nameText");
    addText(*row, reward.text("v", "0"), kAmountAt, 1, "m_numText");
    return row;
}

}  // namespace

// Gives nullptr when initView fails, so callers have to check the result.
std::shared_ptr<DetectMailPopupView> DetectMailPopupView::create(const std::string& mailUid) {
    auto view = std::make_shared<DetectMailPopupView>();
    return view->initView(mailUid) ? view : nullptr;
}

bool DetectMailPopupView::initView(const std::string& mailUid) {
    const MailInfo mail = MailController::getMailInfoByMailUid(mailUid);
    // The mail is checked first, so no layout is made for an unknown uid. After this line ui can
    // be used.
    if (!mail || !DetectMailPopupView_ui::create(*this, ViewType::OwnTitle)) return false;
    CCLoadSprite::loadDynamicResourceByName("dragonCave");
    setFrame(*ui, mailUid);
    setTitles("", mail.fromName());
    showContent();
    return true;
}

// Buttons come first because they depend on the mail alone; title, header and sections follow. A
// mail from the chat can be neither deleted nor shared here, and notices and barbarian reports
// cannot be shared.
void DetectMailPopupView::refreshView() {
    const MailInfo mail = getMail();
    const bool isScouted = mail.type() == MAIL_DETECT;
    const bool isBarbarian = mail.pointType() == WorldCityType::Barbarian;
    const bool isFromChat = mail.get<bool>("isFromChat");
    ui->m_deleteBtn->setVisible(!isFromChat);
    ui->m_shareBtn->setVisible(!isFromChat && !isScouted && !isBarbarian);
    // With the share button hidden, the delete button moves to the middle of the bar.
    if (!ui->m_shareBtn->isVisible()) ui->m_deleteBtn->setPositionX(ui->m_downNode->getContentSize().width / 2);
    if (isScouted) {
        showTitle(mail, "140181", mail.get<std::string>("title"));
        addHeader(DetectedByPlayerCell::create(getMailUid()));
        return;
    }
    showTitle(mail, "140180", getLang("105527"));
    addHeader(DetectPlayerInfoCell::create(getMailUid()));
    const Dictionary report = mail.detectReport();
    // Without report data the popup keeps its title and header and gets no sections.
    if (report.empty()) return;
    addBarbarianRewards(report);
    addResources(report);
    addCityDefence(report, isBarbarian);
    addArmyInfo(report, mail.pointType());
    addAllianceHelpInfo(report);
    addFortInfo(report);
    addTowerInfo(report);
    addScience(report);
    addProtection(report);
    addRallyInfo(report);
    addGeneralSkills(report);
}

// Throne and trebuchet get a title that names the place, made by putting the place's text into
// ofTile; other tiles get the usual title.
void DetectMailPopupView::showTitle(const MailInfo& mail, const char* ofTile, const std::string& usual) {
    const WorldCityType tile = mail.pointType();
    const char* place = tile == WorldCityType::Throne      ? "110172"
                        : tile == WorldCityType::Trebuchet ? "110081"
                                                           : nullptr;
    setTitles(place ? getLang(ofTile, getLang(place)) : usual, mail.fromName());
}

void DetectMailPopupView::addHeader(const std::shared_ptr<Layer>& header) {
    if (!header) return;
    const float height = header->getContentSize().height;
    // A header extends upwards from its position, unlike a section, whose top is at its origin, so
    // its height is taken off first. From listHeight_ 0, a header of 200 is placed at -200 and the
    // next block starts at -205.
    header->setPosition(0, listHeight_ - height);
    addBlock(header);
    listHeight_ -= height + kGap;
}

// Closes a section and leaves the gap below it. Call it once, after the last row has been
// appended.
void DetectMailPopupView::endBlock(const MailCommonBg& section) {
    endSection(section);
    listHeight_ -= kGap;
}

void DetectMailPopupView::addCaptions(const std::string& left, const std::string& right) {
    if (const auto section = addSection("", left, right)) endBlock(*section);
}

// Both kinds of reward share one section, plain drops above the others. The section is left out
// only if there are no drops and the report has no "otherReward".
void DetectMailPopupView::addBarbarianRewards(const Dictionary& report) {
    constexpr float kHeight = 40, kLeft = 40;
    const Array drops = report.array("barbarionReward");
    if (drops.empty() && !report.has("otherReward")) return;
    const auto section = addSection(getLang("165002"));
    if (!section) return;
    for (const Dictionary& drop : drops.records()) {
        const NodePtr row = makeRow(kHeight);
        addText(*row, CCCommonUtilsForLua::getNameById(drop.text("t")) + getLang("165000"), kLeft, 0, "m_nameText");
        addText(*row, drop.text("v", "0"), kAmountAt, 1, "m_numText");
        section->appendChild(row, kHeight);
    }
    const Array others = report.array("otherReward");
    // Runs from the last reward to the first. The index is tested before it is lowered, so an
    // unsigned i ends properly at 0: three rewards give 2, 1, 0, and an empty array gives no pass.
    for (std::size_t i = others.size(); i-- > 0;) section->append(otherReward(others[i].dictionary()));
    endBlock(*section);
}

// Lists the resources from last to first and adds up the heights of the cells that were really
// made, because the shield cover has to fit exactly over them.
void DetectMailPopupView::addResources(const Dictionary& report) {
    constexpr float kFont = 24, kTextWidth = 600;
    constexpr std::uint8_t kHalf = 127;
    if (!report.has("resource")) return;
    const Array resources = RewardController::getRewardArr(report["resource"]);
    if (resources.empty()) return;
    const auto section = addSection(getLang("114126"), "", getLang("114127"));
    if (!section) return;
    float height = 0;
    for (std::size_t i = resources.size(); i-- > 0;) {
        const Dictionary resource = resources[i].dictionary();
        const auto cell =
            MailRewardPreviewCell::create(resource.integer("type"), resource["notCollect"], resource["value"]);
        if (!cell) continue;
        section->append(cell);
        height += cell->getContentSize().height;
    }
    // The rows fill the space from 0 down to -height, so the cover has its lower edge at -height.
    // With three rows of 50 it spans -150 to 0 and the text sits at -75. The z orders 1 and 2 keep
    // the cover above the rows and the text above the cover.
    if (report.dictionary("resource").boolean("isResourceShieldState")) {
        auto cover = LayerColor::create({0, 0, 0, kHalf}, {kWidth, height});
        cover->setPosition(0, -height);
        section->ui->m_bg->addChild(cover, 1);
        auto text = Label::create(getLang("103766"), kFont);
        text->setName("m_shieldText");
        text->setDimensions({kTextWidth, 0});
        text->setPosition(kWidth / 2, -height / 2);
        section->ui->m_bg->addChild(text, 2);
    }
    endBlock(*section);
}

// Barbarians have their defence in the report itself, cities in its "resource" part. Without that
// part a city gets no line, rather than one made of defaults.
void DetectMailPopupView::addCityDefence(const Dictionary& report, bool isBarbarian) {
    if (!isBarbarian && !report.has("resource")) return;
    const Dictionary city = report.dictionary("resource");
    const double now = isBarbarian ? report.number("barbarionCurrentDef") : city.number("cityDefValue");
    const double full = isBarbarian ? report.number("barbarionTotalDef") : city.number("cityDefMax");
    addCaptions(getLang("102206"), CC_CMDITOA(now) + "/" + CC_CMDITOA(full));
}

void DetectMailPopupView::addScience(const Dictionary& report) {
    const Array sciences = report.array("science");
    if (sciences.empty()) return;
    const auto section = addSection(getLang("105532"));
    if (!section) return;
    NodePtr row;
    for (std::size_t i = 0; i < sciences.size(); ++i) {
        const std::string id = sciences[i].dictionary().text("id");
        const auto badge =
            MailItemCell::create(CCCommonUtilsForLua::getNameById(id), CCCommonUtilsForLua::getIcon(id), id);
        if (!badge) continue;
        const Size size = badge->getContentSize();
        const bool isLeft = i % 2 == 0;
        // A badge with an even index opens a new row and the next one joins it. If the very first
        // badge cannot be made, the second finds no row and opens one itself, still in the right
        // half.
        if (isLeft || !row) {
            row = makeRow(size.height);
            section->appendChild(row, size.height);
        }
        // Centres the badge on a quarter or three quarters of the width: a badge 200 wide starts
        // at 60 or at 380.
        badge->setPosition(kWidth * (isLeft ? 0.25F : 0.75F) - size.width / 2, 0);
        row->addChild(badge);
    }
    endBlock(*section);
}

void DetectMailPopupView::addProtection(const Dictionary& report) {
    constexpr float kHeight = 120, kPicture = 90;
    const double seconds = report.number("protectCD");
    // Zero seconds means no protection, so there is nothing to show.
    if (seconds == 0) return;
    const auto section = addSection("", getLang("101400"));
    if (!section) return;
    const NodePtr row = makeRow(kHeight);
    addPicture(addPlace(*row, kPicture), CCLoadSprite::createSprite("item500.png", CCLoadSpriteType_GOODS), kPicture);
    addText(*row, getLang("105805", format_time(seconds)), kNameAt, 0, "m_protectText");
    section->appendChild(row, kHeight);
    endBlock(*section);
}

void DetectMailPopupView::addGeneralSkills(const Dictionary& report) {
    if (!report.has("generalSkill")) return;
    const auto section = addSection("", getLang("102539"));
    if (!section) return;
    // The cell is given the mail's uid and not the report; the report only decides whether the
    // section appears.
    section->append(MailGeneralSkillCell::create(getMailUid()));
    endBlock(*section);
}

// "shareTime" in the mail holds the world time up to which sharing is blocked. Each refusal
// returns before the message is sent and before that time is changed.
void DetectMailPopupView::onShareClick() {
    constexpr double kPause = 599;
    constexpr int kAllianceChannel = 1, kReport = 5;
    const MailInfo mail = getMail();
    const Dictionary report = mail.detectReport();
    if (report.empty()) return;
    const double now = getWorldTime();
    const double left = mail.get<double>("shareTime") - now;
    if (left >= 0) {
        // Rounds down and adds one, so the hint never says 0 minutes: even with nothing left it
        // says 1. The block therefore ends only once the stored time has passed.
        const int minutes = static_cast<int>(std::floor(left / SEC_OF_MIN)) + 1;
        CCCommonUtilsForLua::flyHint(getLang("115276", minutes));
        return;
    }
    if (!report["user"].isDictionary()) return;
    const std::string name = nameWithAlliance(report.dictionary("user"));
    // The message goes out as finished text and also as its text key with the name as a JSON
    // argument; the report is referred to by the mail's uid.
    ChatController::sendCountryOldChatFromStandalone(kAllianceChannel, kReport, getLang("115297", name), "115297",
                                                     json::write(Dictionary{{"reportUid", mail.uid()}}),
                                                     json::write(Array{name}));
    mail.set("shareTime", now + kPause);
}
