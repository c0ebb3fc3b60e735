// Art that the host has downloaded: the hammer of the golden eggs, the mark of the whole server's buffs, and the figures
// that stand for the civilizations.
#include <filesystem>
#include <string>

#include "engine/Files.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"

static void addDownloads(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const std::string from = files::dataPath() + "/art/", to = files::writablePath() + "/dresource/";
    std::error_code error;
    std::filesystem::create_directories(to + "Spine/other", error);
    const auto load = [&](const std::string& file, const std::string& as) {
        std::filesystem::copy_file(from + file, to + as, std::filesystem::copy_options::overwrite_existing, error);
    };
    for (const char* file :
         {"Spine/other/zadan.json", "GoldEggHammer.atlas", "GoldEggHammer.png", "skeleton.json",
          "sk_TimeLimitBuffCell_face.atlas", "sk_TimeLimitBuffCell_face.png", "race_mid.atlas", "race_vik.atlas",
          "race_jp.atlas", "hero_body_12.png", "hero_body_53509.png", "hero_body_11.png"})
        load(file, file);
    for (const char* civilization : {"race_mid.json", "race_vik.json", "race_jp.json"})
        load("race_figure.json", civilization);
}

static const LocalPart part(addDownloads);
