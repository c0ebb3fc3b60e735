/*
 * Measures and fills the rows of the catalogue. CatalogueEntry works out a row's height from its
 * data alone, so that the table can ask for it without a cell; refreshCell() then shows either a
 * header or a piece, and showLines() stretches the background to that height and stacks the
 * attributes. labelNum() has to count the same lines that showLines() adds, or the list and its
 * background no longer fit. equipId_ stays empty for a header, which keeps it from being tapped.
 */
#include "game/equipment/NewEquip/NewEquipListCell.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "NewEquipLabelCell_ui.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/equipment/NewEquip/CatalogueColors.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"

namespace {

// The fixed attributes are in numbered fields, "show1" to "show6", with "para", "num" and "nummin"
// of the same number.
constexpr int kFixed = 6;
// The height of one attribute line, and of a piece's row before it grows.
constexpr float kLine = 22, kPiece = 250;

/// Only the attributes of these are told by their configuration; of others the materials decide.
bool tellsAttributes(const std::string& equipId) {
    constexpr int kPlainType = 2;
    return host::EquipmentController::getEquipInfoById(equipId).getType() == kPlainType;
}

class NewEquipLabelCell : public Node {
public:
    static std::shared_ptr<NewEquipLabelCell> create(const std::string& name, const std::string& value,
                                                     std::optional<Color3> color) {
        auto cell = std::make_shared<NewEquipLabelCell>();
        if (!NewEquipLabelCell_ui::create(*cell)) return nullptr;
        // Used for the name when the quality has no colour; the value then keeps the colour of the
        // layout.
        constexpr Color3 kUnknownQuality{158, 130, 100};
        cell->ui->m_Label1->setString(name);
        cell->ui->m_Label1->setColor(color.value_or(kUnknownQuality));
        cell->ui->m_Label3->setString(value);
        if (color) cell->ui->m_Label3->setColor(*color);
        return cell;
    }
    std::shared_ptr<NewEquipLabelCell_ui> ui;
};

/// "+1.00%~+3.00%" for an attribute with a range.
std::string valueOf(const Dictionary& piece, const std::string& line) {
    // Only the first effect in "para" decides how the numbers are written. Without "num" there is
    // no value at all, and without "nummin" the highest stands alone.
    const auto effects = CCCommonUtilsForLua::splitString(piece.text("para" + line), "|");
    if (effects.empty() || !piece.has("num" + line)) return "";
    const auto written = [&](const std::string& field) { return effectValue(effects[0], piece.number(field)); };
    const std::string highest = written("num" + line);
    return piece.has("nummin" + line) ? written("nummin" + line) + "~" + highest : highest;
}

}  // namespace

// Needs a piece, so size() deals with headers first. A "show" field counts even when its text is
// empty, since it still takes a line: a "ran_num" of 2 with "show1" to "show3" gives 5.
int CatalogueEntry::labelNum() const {
    int lines = static_cast<int>(piece->fields.number("ran_num"));
    for (int i = 1; i <= kFixed; ++i) lines += piece->fields.has("show" + std::to_string(i));
    return lines;
}

Size CatalogueEntry::size() const {
    constexpr int kPlainLines = 5;
    constexpr float kWidth = 640, kHeader = 50;
    if (!piece) return {kWidth, kHeader};
    // Seven lines give 250 + 2 * 22 = 294. Five or fewer stay at 250, as max() keeps the row from
    // shrinking.
    return {kWidth, kPiece + kLine * static_cast<float>(std::max(0, labelNum() - kPlainLines))};
}

void NewEquipListCell::refreshCell(const CatalogueEntry& entry) {
    equipId_ = entry.piece ? entry.piece->id : "";
    setContentSize(entry.size());
    // A cell is filled again for other entries, so both parts are switched each time.
    ui->node_bg->setVisible(entry.piece != nullptr);
    ui->mTitleNode->setVisible(!entry.piece);
    if (!entry.piece) {
        ui->mTitleLbl->setString(getLang(entry.header == CatalogueEntry::Header::OutOfReach ? "720139" : "720138"));
        return;
    }
    const Dictionary piece = entry.piece->fields;
    // The last digit of the id is the quality, counted from 0: an id ending in 4 has the fifth
    // colour.
    const int quality = Value(equipId_).integer() % 10;

    constexpr float kIcon = 100;
    ui->m_iconNode->removeAllChildren();
    if (piece.integer("suit_id") != 0)
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(quality)), kIcon);
    addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(piece.text("icon") + ".png", CCLoadSpriteType_EQUIP), kIcon);
    ui->m_nameLabel->setString(getLang(piece.text("name")));
    // One less than ColorGold, because the quality counts from 0. Names of this quality are white
    // instead of in their own colour.
    constexpr int kGold = ColorGold - 1;
    ui->m_nameLabel->setColor(quality == kGold ? colors::kWhite : qualityColor(quality).value_or(colors::kHeading));
    ui->m_lvLabel->setString(getLang("102272", piece["level"]));

    const bool isSuperior = piece.number("superior") != 0;
    ui->m_pSprite20->setVisible(isSuperior);
    ui->m_pSuperiorLabel->setString(isSuperior ? getLang("221029") : "");
    showLines(entry, quality);
}

void NewEquipListCell::showLines(const CatalogueEntry& entry, int quality) {
    constexpr Size kGround{624, 240}, kList{596, 110};
    const Dictionary piece = entry.piece->fields;
    // How far the row exceeds a plain one. At 44, the background moves up by 44 and both grounds
    // become 44 higher, which keeps them in step with size().
    const float growth = entry.size().height - kPiece;
    ui->node_bg->setPositionY(growth);
    ui->m_bgSprite1->setContentSize(kGround.width, kGround.height + growth);
    ui->m_listbg2->setContentSize(kList.width, kList.height + growth);
    ui->m_listNode->removeAllChildren();

    const bool isPlain = tellsAttributes(equipId_);
    ui->m_pTipLabel->setString(isPlain ? "" : getLang("4001021"));
    // The list has been emptied by now, so a reused cell shows no lines of its previous piece
    // beside the tip.
    if (!isPlain) return;
    float y = 0;
    const auto add = [&](const std::string& name, const std::string& value, std::optional<Color3> color) {
        const auto line = NewEquipLabelCell::create(name, value, color);
        if (!line) return;
        // Lines hang downwards from the node: the first at -22, the second at -44. A line that
        // couldn't be created returns earlier and leaves no gap.
        line->setPosition(0, y -= kLine);
        ui->m_listNode->addChild(line);
    };
    const auto addRandom = [&] { add(getLang("111655"), "+ ? ?", Color3{255, 92, 92}); };
    for (int i = 1; i <= kFixed; ++i) {
        const std::string line = std::to_string(i);
        if (!piece.has("show" + line)) continue;
        // A field that is there but empty stands for an attribute still to be rolled, and looks
        // like those counted by "ran_num".
        if (const std::string name = piece.text("show" + line); name.empty()) addRandom();
        else add(getLang(name), valueOf(piece, line), qualityColor(quality));
    }
    for (int i = 0; i < static_cast<int>(piece.number("ran_num")); ++i) addRandom();
}

void NewEquipListCell::onTap(float, float) {
    if (!equipId_.empty()) openFull("EquipmentCreateView", {Value(equipId_).integer()});
}
