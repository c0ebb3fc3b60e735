// Art that the host has downloaded: the hammer of the golden eggs, the mark of the whole server's buffs.
#include <filesystem>

#include "engine/Files.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"

static void addDownloads(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const std::string from = files::dataPath() + "/art/", to = files::writablePath() + "/dresource/";
    std::error_code error;
    std::filesystem::create_directories(to + "Spine/other", error);
    for (const char* file : {"Spine/other/zadan.json", "GoldEggHammer.atlas", "GoldEggHammer.png", "skeleton.json",
                             "sk_TimeLimitBuffCell_face.atlas", "sk_TimeLimitBuffCell_face.png"}) {
        std::filesystem::copy_file(from + file, to + file, std::filesystem::copy_options::overwrite_existing, error);
    }
}

static const LocalPart part(addDownloads);
