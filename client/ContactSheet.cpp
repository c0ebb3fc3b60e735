/*
 * Lays out entries in a grid and saves each page of up to 16 as a picture. writeContactSheets()
 * builds a tree of nodes for the page and gives addEntry() the top left corner of each cell; that
 * places the name and, through addPicture(), the pictures with their frames. Only then is the tree
 * drawn on a canvas and saved. Positions count upwards from the bottom, so going down a page means
 * subtracting.
 */
#include "client/ContactSheet.h"

#include <algorithm>

#include "engine/Canvas.h"
#include "engine/Files.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"

namespace {

constexpr int kColumns = 4;
constexpr int kRowsPerPage = 4;
constexpr Size kLarge{240, 426};
// Two small ones and the gap between them are as high as a large one: 2 * 209 + 8 = 426.
constexpr Size kSmall{160, 209};
constexpr float kGap = 8;
constexpr float kNameHeight = 30;
// Comes to 432 by 472.
constexpr Size kCell{kLarge.width + kSmall.width + 4 * kGap, kLarge.height + kNameHeight + 2 * kGap};
constexpr Color4 kGround{24, 26, 32, 255};

/// A little outside of what it shows, so that it hides nothing.
void addFrame(Node& picture, Rect marked) {
    constexpr Color4 kColor{255, 64, 64, 255};
    constexpr float kLine = 3;
    // The mark is measured from the top, nodes from the bottom. In a picture 400 high, a mark at y
    // 50 with height 20 has its top at 350, and the frame reaches from 327 to 353.
    const float top = picture.getContentSize().height - marked.y;
    const Rect outside{marked.x - kLine, top - marked.height - kLine, marked.width + 2 * kLine,
                       marked.height + 2 * kLine};
    const auto add = [&](Vec2 at, Size size) {
        const auto line = LayerColor::create(kColor, size);
        line->setPosition(at);
        picture.addChild(line);
    };
    add({outside.x, outside.y}, {outside.width, kLine});
    add({outside.x, outside.y + outside.height - kLine}, {outside.width, kLine});
    add({outside.x, outside.y}, {kLine, outside.height});
    add({outside.x + outside.width - kLine, outside.y}, {kLine, outside.height});
}

/// As large as it fits into the place, hanging from its top left corner.
void addPicture(Node& to, const std::string& file, Vec2 topLeft, Size place, const std::optional<Rect>& marked) {
    // A picture that is new or gone has an empty path on one side; its place in the cell stays
    // blank.
    if (!files::exists(file)) return;
    const std::shared_ptr<Texture> texture = TextureCache::getInstance().load(file);
    if (!texture) return;
    const Size size{static_cast<float>(texture->width), static_cast<float>(texture->height)};
    auto frame = std::make_shared<SpriteFrame>();
    frame->texture = texture;
    frame->source = {0, 0, size.width, size.height};
    frame->size = size;
    auto sprite = Sprite::create(SpriteFramePtr(frame));
    sprite->setAnchorPoint(0, 1);
    fitInto(*sprite, place);
    sprite->setPosition(topLeft);
    // The frame is a child of the sprite and measured in the picture's own pixels, so the mark
    // needs no conversion to the size shown.
    if (marked) addFrame(*sprite, *marked);
    to.addChild(std::move(sprite));
}

/// Fills a cell whose top left corner is given.
void addEntry(Node& to, const SheetEntry& entry, Vec2 corner) {
    auto name = Label::create(entry.name, 18);
    name->setDimensions({kCell.width - 2 * kGap, kNameHeight});
    name->setAlignment(HAlign::Left);
    name->setShrinkToFit(true);
    name->setAnchorPoint(0, 1);
    name->setPosition(corner + Vec2{kGap, -kGap / 2});
    to.addChild(std::move(name));

    Vec2 at = corner + Vec2{kGap, -kGap - kNameHeight};
    if (entry.pictures.size() == 2) {
        // Each half is (432 - 24) / 2 = 204 wide. The step to the right is taken even when a
        // picture is missing, so the second one keeps its side.
        constexpr Size kHalf{(kCell.width - 3 * kGap) / 2, kLarge.height};
        for (const std::string& picture : entry.pictures) {
            addPicture(to, picture, at, kHalf, entry.marked);
            at.x += kHalf.width + kGap;
        }
        return;
    }
    for (std::size_t i = 0; i < entry.pictures.size(); ++i) {
        addPicture(to, entry.pictures[i], at, i == 0 ? kLarge : kSmall, entry.marked);
        // The first small one stands right of the large one, the next below it.
        at = i == 0 ? at + Vec2{kLarge.width + kGap, 0} : at + Vec2{0, -kSmall.height - kGap};
    }
}

}  // namespace

void writeContactSheets(const std::string& path, const std::vector<SheetEntry>& entries) {
    constexpr std::size_t kPage = kColumns * kRowsPerPage;
    for (std::size_t first = 0; first < entries.size(); first += kPage) {
        const std::size_t count = std::min(kPage, entries.size() - first);
        const auto columns = static_cast<float>(std::min<std::size_t>(count, kColumns));
        // Rounded up: 5 entries take (5 + 3) / 4 = 2 rows. A last page with fewer entries shrinks
        // to what it holds.
        const auto rows = static_cast<float>((count + kColumns - 1) / kColumns);
        const Size size{columns * kCell.width, rows * kCell.height};
        auto page = LayerColor::create(kGround, size);
        for (std::size_t i = 0; i < count; ++i) {
            const auto column = static_cast<float>(i % kColumns), row = static_cast<float>(i / kColumns);
            addEntry(*page, entries[first + i], {column * kCell.width, size.height - row * kCell.height});
        }
        Canvas canvas(size);
        canvas.begin(size);
        page->visit(canvas, {Transform{}, Color4{}});
        const std::size_t dot = path.rfind('.');
        // The first page keeps the plain name; the one that starts at entry 16 gets "-2". The
        // number goes before the last dot, so "hero.bag.png" becomes "hero.bag-2.png". The path
        // has to contain a dot, or the second substr() throws.
        const std::string number = first == 0 ? "" : "-" + std::to_string(first / kPage + 1);
        savePicture(canvas, path.substr(0, dot) + number + path.substr(dot));
    }
}
