// What the player can do to a prisoner: insults, each with its rest, freedom, and the end once its time has come.
#pragma once

#include <array>
#include <string>

#include "engine/Node.h"
#include "game/hero/HeroManager.h"

class Button;
class Label;
class ProgressBar;
class Sprite;

/// The members that the sub-layout `PrisonerControls` gives to a screen.
class PrisonerControls {
public:
    template <class Ui>
    explicit PrisonerControls(const Ui& ui)
        : insults_{{{ui.m_insultBtn1, ui.m_insultLabel1, ui.m_hitSpr1, HeroInsultType::Lash, "164874"},
                    {ui.m_insultBtn2, ui.m_insultLabel2, ui.m_hitSpr2, HeroInsultType::Enslave, ""},
                    {ui.m_insultBtn3, ui.m_insultLabel3, ui.m_hitSpr3, HeroInsultType::Abuse, ""},
                    {ui.m_insultBtn4, ui.m_insultLabel4, ui.m_hitSpr4, HeroInsultType::ForcedConfession, "164875"}}},
          freeBtn_(ui.m_freeBtn),
          killBtn_(ui.m_killBtn),
          timeNode_(ui.m_timeNode),
          progress_(ui.m_progress),
          progressTxt_(ui.m_progressTxt),
          layout_(ui.nodeccb.get()) {}

    /// The key of a prisoner; any other text stands for a free place.
    void show(const std::string& key);
    const std::string& key() const { return key_; }
    /// Nothing for a free place, and once he has left.
    const HeroPrisoner* prisoner() const;
    /// Once a second, for what runs out.
    void update();

    /// What is seen of it stands at `at` in `place`, which nobody empties meanwhile.
    void insult(HeroInsultType type, Node& place, Vec2 at);
    /// False when there is nobody.
    bool setFree();
    bool execute();
    void showOwner() const;

private:
    struct Insult {
        Button* button;
        Label* label;
        Sprite* icon;
        HeroInsultType type;
        const char* textId;
    };
    void updateInsult(const Insult& insult, double rest) const;
    void updateExecution(const HeroPrisoner* prisoner, double now);

    std::array<Insult, 4> insults_;
    Button* freeBtn_;
    Button* killBtn_;
    Node* timeNode_;
    ProgressBar* progress_;
    Label* progressTxt_;
    Node* layout_;
    std::string key_;
    bool isHeld_ = false;
};

/// "(ALLIANCE)Name".
std::string ownerOf(const HeroPrisoner& prisoner);
