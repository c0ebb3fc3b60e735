// The rows that list a force in reports: troops, dragons and heroes.
#pragma once

#include <string>

#include "MailArmyInfoCell_ui.h"
#include "game/Mail/MailCommonBg.h"
#include "host/Value.h"

/// What the rows share: their layout, and the record that they show.
class MailForceCell : public Layer {
public:
    MailForceCell() { setAnchorPoint(0, 0); }
    virtual void refreshView() = 0;

    std::shared_ptr<MailArmyInfoCell_ui> ui;

protected:
    template <class Cell>
    static std::shared_ptr<Cell> createCell(const Dictionary& info) {
        auto cell = std::make_shared<Cell>();
        if (!MailArmyInfoCell_ui::create(*cell)) return nullptr;
        cell->info_ = info;
        cell->refreshView();
        return cell;
    }
    void showLevel(const std::string& level);
    void showPicture(const std::string& frame, float size);

    Dictionary info_;
};

/// "armId", "num", "starLevel", "isAbout" (the count is a guess) and perhaps "race".
class MailArmyInfoCell : public MailForceCell {
public:
    static std::shared_ptr<MailArmyInfoCell> create(const Dictionary& info) {
        return createCell<MailArmyInfoCell>(info);
    }
    void refreshView() override;
};

/// "itemId" and "intimacy", the dragon's friendship points.
class MailDragonInfoCell : public MailForceCell {
public:
    static std::shared_ptr<MailDragonInfoCell> create(const Dictionary& info) {
        return createCell<MailDragonInfoCell>(info);
    }
    void refreshView() override;
};

/// "itemId" and "level".
class MailHeroInfoCell : public MailForceCell {
public:
    static std::shared_ptr<MailHeroInfoCell> create(const Dictionary& info) {
        return createCell<MailHeroInfoCell>(info);
    }
    void refreshView() override;
};

/// A soldier's picture with the badge of its stars: "icon", "size", "star" and "grey".
class MailArmyInfoIcon : public Node {
public:
    static std::shared_ptr<MailArmyInfoIcon> create(const Dictionary& info);
};

/// The rows of a force, as reports tell of it.
void addDragon(MailCommonBg& section, const Array& dragons);
void addHero(MailCommonBg& section, const Dictionary& hero);
