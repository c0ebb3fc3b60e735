/*
 * Builds a skin's showcase from a text file in the download folder. On entering, the view tries to
 * read the file at once and, failing that, again every three seconds until it succeeds or leaves
 * the screen. read() turns the lines into keys and values, and build() adds the skeletons and then
 * the particles as children. showFaces() makes one such view for each entry of a list.
 */
#include "game/utility/AvatarFaceShowView.h"

#include <algorithm>
#include <sstream>

#include "CommonLib/Format.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/Files.h"
#include "game/utility/Skeletons.h"
#include "host/ParticleController.h"

namespace {

constexpr auto kFolder = "skinparticle/";

// A field that isn't there counts as 0, so shorter lines can leave out trailing coordinates.
float number(const std::vector<std::string>& fields, std::size_t i) {
    return i < fields.size() ? static_cast<float>(tonumber(fields[i])) : 0;
}

NodePtr createParticle(const std::vector<std::string>& fields) {
    // A "1" in the fifth field means that the first names a particle of ParticleController;
    // otherwise it names a file in the download folder, and a name that safeName() turns down
    // gives no particle.
    const bool isBuiltIn = fields.size() > 4 && fields[4] == "1";
    if (isBuiltIn) return ParticleController::createParticle(fields[0]);
    const auto name = files::safeName(fields[0]);
    return name ? ParticleController::createFromDownload(files::writablePath() + "/dresource/" + kFolder + *name)
                : nullptr;
}

const ScreenRows screens{
    {"AvatarFaceShowView", creates<&AvatarFaceShowView::create>, {"castle_face"}, Shown::Node},
};

}  // namespace

std::shared_ptr<AvatarFaceShowView> AvatarFaceShowView::create(std::string faceName) {
    auto view = std::make_shared<AvatarFaceShowView>();
    view->faceName_ = std::move(faceName);
    view->setAnchorPoint(0, 0);
    return view;
}

void AvatarFaceShowView::onEnter() {
    constexpr float kSeconds = 3;
    // Children that were built stay when the view leaves the screen, so coming back must not build
    // them a second time.
    if (!getChildren().empty() || read()) return;
    waiting_ = schedule(
        [this](float) {
            if (read()) unschedule(waiting_);
        },
        kSeconds);
}

void AvatarFaceShowView::onExit() { unschedule(waiting_); }

bool AvatarFaceShowView::read() {
    const auto name = files::safeName(faceName_);
    const auto text =
        name ? files::read(files::writablePath() + "/dresource/" + kFolder + *name + ".config") : std::nullopt;
    // False makes onEnter() keep its timer running, so the file is looked for again.
    if (!text) return false;
    Configuration configuration;
    std::istringstream lines(*text);
    for (std::string line; std::getline(lines, line);) {
        const std::size_t first = line.find('=');
        if (first == line.npos) continue;
        // The value ends at a second "=" if there is one: "skeletoncnt=2=x" gives "2". Without
        // one, find() returns npos, the length stays huge and substr() takes the rest of the line.
        configuration[line.substr(0, first)] = line.substr(first + 1, line.find('=', first + 1) - first - 1);
    }
    // A file without a single pair is treated like a missing one and tried again.
    if (configuration.empty()) return false;
    build(configuration);
    return true;
}

void AvatarFaceShowView::build(const Configuration& configuration) {
    /// The lines that a count announces, each as its fields; missing ones are left out.
    const auto linesOf = [&](const std::string& key) {
        std::vector<std::vector<std::string>> lines;
        const auto* count = findIn(configuration, key + "cnt");
        // No face has more: a wrong number must not hold the game up.
        constexpr double kMost = 1000;
        const double announced = count ? tonumber(*count) : 0;
        // Limited before the cast, because converting a double that doesn't fit into an int is
        // undefined. Zero, negative numbers and NaN give no lines.
        const int last = announced > 0 ? static_cast<int>(std::min(announced, kMost)) : 0;
        // Lines are numbered from 1: "skeletoncnt" of 2 looks up "skeleton1" and "skeleton2".
        for (int i = 1; i <= last; ++i) {
            if (const auto* line = findIn(configuration, key + std::to_string(i))) {
                lines.push_back(splitString(*line, ","));
            }
        }
        return lines;
    };

    // Particles are placed as seen from the origin of the last skeleton.
    Vec2 origin;
    for (const auto& fields : linesOf("skeleton")) {
        if (fields.size() < 4) continue;
        // Taken before the skeleton is made, so it applies even if that fails. Fields of 10 and
        // -20 give an origin of (-10, 20), and a particle at (5, 5) lands on (-5, 25).
        origin = {-number(fields, 3), -number(fields, 4)};
        const auto data = files::safeName(fields[0]), atlas = files::safeName(fields[1]);
        const NodePtr skeleton =
            data && atlas ? createDownloadedSkeleton(kFolder + *data + ".json", *atlas + ".atlas", fields[2]) : nullptr;
        if (!skeleton) continue;
        addChild(skeleton);
    }
    for (const auto& fields : linesOf("par")) {
        const NodePtr particle = fields.empty() ? nullptr : createParticle(fields);
        if (!particle) continue;
        particle->setPosition(origin + Vec2{number(fields, 1), number(fields, 2)});
        addChild(particle);
    }
}

void showFaces(Node& place, std::string_view faces) {
    place.removeAllChildren();
    for (const auto& fields : splitRows(faces, "|", ",")) {
        if (fields.empty() || fields[0].empty()) continue;
        const auto face = AvatarFaceShowView::create(fields[0]);
        face->setPosition(number(fields, 1), number(fields, 2));
        // Set only when given, since number() would return 0 for a missing scale and the face
        // would vanish.
        if (fields.size() > 3) face->setScale(number(fields, 3));
        place.addChild(face);
    }
}
