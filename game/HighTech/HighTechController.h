// The advanced research: what the player has researched, and the queue that runs.
#pragma once

#include <map>
#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

/// One research, as configured and as far as the player has come.
struct HighTechData {
    int level = 0;
    /// In seconds; 0 while it is not running.
    double finishTime = 0;
    /// What each level gives, by level and effect number.
    std::map<int, std::map<int, double>> effects;
};

class HighTechController : public Controller<HighTechController> {
public:
    void initServerData(const Dictionary& login);

    // The host's queue of a research was cut short, ended or was cancelled.
    void endCDSearch(const Dictionary& queue);
    void endFinishSearch(const std::string& researchId);
    void endCancelSearch(const Dictionary& queue);

    /// Nothing for an unknown id.
    const HighTechData* getScienceDataById(const std::string& researchId) { return find(researchId); }

    const std::map<std::string, HighTechData>& getHighTechInfo() {
        if (!isBuilt_) build();
        return researches_;
    }

private:
    void build();
    HighTechData* find(const std::string& researchId);
    void updateScience(const Dictionary& science);

    std::map<std::string, HighTechData> researches_;
    /// What the login brought, until the first question builds the tree.
    Array sciences_;
    bool isBuilt_ = false;
};
