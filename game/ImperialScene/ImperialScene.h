// What the feature layer adds to the host's city: decorations, figures, reward boxes, the bounds of its camera and the
// ceremonies when a part of it opens.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/Node.h"
#include "game/ImperialScene/ImperialPoints.h"
#include "host/ImperialScene.h"

class ImperialNpcBase;
class ImperialRwdBox;
class ParticelBatchLayer;

/// Stands in the city's touch layer, and lives and ends with it. Positions are those of that layer.
class ImperialScene : public Node {
public:
    /// That of the current city; nothing while there is none.
    static std::shared_ptr<ImperialScene> getInstance();
    /// Sets a new city up. One that was set up before starts anew.
    static void initInLua(const host::ImperialScene& scene);

    void onEnter() override;

    /// Lets the camera over the parts of the city that are open.
    void configHFViewPort() const;
    /// The figure of the recall event, or nothing.
    Node* getRecallNpc() const;

    // Errands. The city places no workers or citizens yet: `npcs` is for whoever does.
    void checkNewCreateUpBuild();
    /// Sends the nearest free citizen to a box; false when there is none.
    bool callNpcGetRwd(const ImperialRwdBox* box);
    /// Sends a free worker to each side of a building; false when no side or no worker is left.
    bool sendWorkers(int buildingId, const BuildLocation& location);

    std::vector<std::shared_ptr<ImperialNpcBase>> npcs;

private:
    void onEnterTransitionFinish();
    void onGetDataInitEnd();
    void registerNotificationListener();
    /// Whatever this adds to the city goes with it when the city is set up anew.
    void addToCity(const NodePtr& node, int zOrder);
    void clearCity();

    // Decorations and figures.
    void addParticles();
    void addParticle(std::string_view name, Vec2 position);
    std::shared_ptr<ParticelBatchLayer> getParticleBatchLayerByZorder(int zOrder);
    void addSkeletons();
    void checkAndCreateNpc();
    void triggerActivity();
    void showRecallNpc() const;
    void placeGoldBox();
    void createGoldBoxNpc();
    void askForRewards() const;

    bool callFreeNpcGoBuild(int buildingId);

    // Reward boxes.
    void clearBaoxiangs();
    void refreshAllBaoxiang();
    void onGetRmvBaoxiang(int rwdIdx);

    void onGetOpenLeftSceneMsg();
    void onGetOpenHeroSceneMsg();
    void startCeremony();
    void dropCrowns();
    void fixBuildFenChengCartoon();
    void addKaiChengNpc();
    void removeKaiChengNpc();
    static void addTouchMask();

    host::ImperialScene scene_;
    std::weak_ptr<Node> touchLayer_;
    int RACE_TYPE_ = 0;
    std::vector<std::weak_ptr<Node>> added_;
    std::map<int, std::shared_ptr<ParticelBatchLayer>> parBatchLayers_;
    std::vector<std::shared_ptr<ImperialRwdBox>> baoxiangs_;
    /// Building sites that have their workers.
    std::vector<int> buildingIds_;
    NodePtr fenChengCartoonNode_;
    NodePtr kaichengnode_;
    std::weak_ptr<Node> recallNpc_;
};
