// The host's objects, a function a group: each makes its objects and registers them with `Host`.
#pragma once

class LocalHost;

/// `LuaController` and `CCCommonUtilsForLua`: texts, requests, hints, clocks, names, icons, device.
void addCommonServices(LocalHost& host);
/// `CCLoadSprite`, particles, skeletons, sounds and waiting markers.
void addDisplay(LocalHost& host);
/// `ZKHyperlinkText`: the host's rich text.
void addHyperlinkText(LocalHost& host);
/// `GlobalData`: the player, resources, clocks and reward definitions.
void addPlayerData(LocalHost& host);
/// `ToolController`: the item catalogue, the bag and the shop.
void addItems(LocalHost& host);
/// `EquipmentController`: what the player and the heroes wear.
void addEquipment(LocalHost& host);
/// The forge of equipment, and what the game server answers about it.
void addForge(LocalHost& host);
void addWorkshop(LocalHost& host);
void addCrystalGear(LocalHost& host);
void addKeyValueStore(LocalHost& host);
/// What the game server answers about heroes.
void addHeroes(LocalHost& host);
/// What it answers about the heroes' roulette.
void addGoldenEggs(LocalHost& host);
void addHeroRoulette(LocalHost& host);
/// What it answers about the gold wheel and its rankings.
void addGoldWheel(LocalHost& host);
/// `HeroTowerController`, and what the game server answers about sweeping the tower.
void addHeroTower(LocalHost& host);
/// What the game server answers about the heroes of the hero hall.
void addHeroHall(LocalHost& host);
/// What the game server answers about the battles that they fight by themselves.
void addIdleBattles(LocalHost& host);
void addHeroChallenges(LocalHost& host);
/// The researches that open places for heroes.
void addResearch(LocalHost& host);
/// What the game server answers about the advanced research, and the host's list of items that hurry a queue.
void addHighTech(LocalHost& host);
/// The lord's record, `GeneralManager`, and what the game server answers about talents and skills.
void addLord(LocalHost& host);
void addLordSkills(LocalHost& host);
/// `KnightTitleController`: the lord's titles and badges.
void addKnights(LocalHost& host);
/// What the game server answers about loadouts.
void addLoadouts(LocalHost& host);
/// Asks where on the world map a skill opens a new place to gather; `kind` is what the skill left to be placed.
void choosePlace(LocalHost& host, int kind);
/// What the game server answers about the wishing pool and the city's wall.
void addCityServer(LocalHost& host);
/// What the game server answers about the daily tasks, and about the newcomers' carnival.
void addDailyTasks(LocalHost& host);
void addCarnival(LocalHost& host);
/// What the game server answers about marked positions.
void addBookmarks(LocalHost& host);
/// `QueueController`: works that take time.
void addQueueController(LocalHost& host);
/// `FunBuildController`: buildings and statuses.
void addCity(LocalHost& host);
/// `ArmyController`, the icons of soldiers, and what the game server answers about troops.
void addTroops(LocalHost& host);
void addTroopCards(LocalHost& host);
/// `SceneController` with `WorldMapView`, and `WorldController`: scenes, tiles and marches.
void addWorld(LocalHost& host);
/// What the game server answers about the guardians that players place on the world map, and about their fortresses.
void addPlacing(LocalHost& host);
void addCivFortresses(LocalHost& host);
/// What the game server answers about the troops in the neutral land's buildings.
void addGarrisons(LocalHost& host);
void addNeutralPlaces(LocalHost& host);
/// `ImperialScene`: the city that the player sees, and the camera over it.
void addCityScene(LocalHost& host);
/// `ActivityController` and `WorldBossController`.
void addActivities(LocalHost& host);
/// `DragonController`, and what the game server answers about pet dragons.
void addDragons(LocalHost& host);
/// `QuestController`: the player's quests, moved on by his deeds.
void addQuests(LocalHost& host);
/// What the game server answers about the story chapters.
void addChapters(LocalHost& host);
/// `MailController`, and what mails show of players and troops.
void addMails(LocalHost& host);
/// `CCWebView`: a browser inside the game.
void addWebView(LocalHost& host);
/// `LiBaoController`: the gift packs on sale.
void addGiftPacks(LocalHost& host);
/// What the game server answers about training and curing.
void addArmy(LocalHost& host);
/// What the game server answers about the skills of the new army.
void addStrengthening(LocalHost& host);
/// Purchases with real money.
void addPayments(LocalHost& host);
/// `RewardController` and the objects that hand rewards out.
void addRewards(LocalHost& host);
/// `DynamicResourceController2`: downloaded packs.
void addContentPackages(LocalHost& host);
/// `AvatarController`: the catalogue of skins, what the player owns and what he wears.
void addSkins(LocalHost& host);
/// What the game server finds on the world map.
void addWorldSearch(LocalHost& host);
/// Alliances to join, with what the game server answers about them.
void addAlliances(LocalHost& host);
/// The host's own screens about alliances.
void addAllianceScreens(LocalHost& host);
/// What the game server does with the alliance's treasures.
void addAllianceTreasures(LocalHost& host);
/// `ScienceController`: what the player's alliance researches.
void addAllianceScience(LocalHost& host);
/// What the game server answers about the alliance's boss.
void addAllianceBoss(LocalHost& host);
/// `DailyActiveController`: the day's tasks and the boxes for their points.
void addDailyActive(LocalHost& host);
/// `PortActController`: what a new player gets on his first days.
void addSignIn(LocalHost& host);
/// The host's own screens of events, the lucky day, and what players share.
void addEventScreens(LocalHost& host);
/// What the game server answers about civilizations, their prestige and their score.
void addCivilizations(LocalHost& host);
/// The host's rankings, and what the game server answers about them.
void addRankings(LocalHost& host);
/// The arena: troops for it, an opponent, and the way to its server.
void addArena(LocalHost& host);
/// The neutral land: its cycle, and the way there and back.
void addNeutralLand(LocalHost& host);
/// The expedition: its stages, the points for the player's deeds, and its rewards.
void addExpedition(LocalHost& host);
/// The throne wars between servers: their clock, the way there and back, and what a throne gives.
void addThroneWars(LocalHost& host);
/// What the game server sells in the shops that the feature layer draws.
void addMall(LocalHost& host);
void addResourceBattle(LocalHost& host);
void addResourceFields(LocalHost& host);
void addThroneFight(LocalHost& host);
void addNeutralScore(LocalHost& host);
/// `ArmedRankController`, and what the game server answers about the military rank.
void addMilitaryRank(LocalHost& host);
/// `AchievementController`: achievements and medals.
void addAchievements(LocalHost& host);
/// `FriendsController`: friends, letters and the profiles of other players.
void addFriends(LocalHost& host);
/// The flowers and eggs of `GeneralManager`, and what the game server answers about them.
void addFlowers(LocalHost& host);
