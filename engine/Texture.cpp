#include "engine/Texture.h"

#include <SDL_image.h>
#include <rapidjson/document.h>

#include <algorithm>
#include <filesystem>
#include <optional>

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/StandIns.h"

namespace {

/// The size that a PNG or JPEG file claims to have, in pixels; nothing for other files.
std::optional<std::pair<int, int>> claimedSize(std::string_view file) {
    // A byte past the end reads as 0, so the reads below need no bounds checks of their own.
    const auto byte = [&](std::size_t at) { return at < file.size() ? static_cast<std::uint8_t>(file[at]) : 0; };
    const auto two = [&](std::size_t at) { return byte(at) << 8 | byte(at + 1); };
    if (file.starts_with("\x89PNG")) {
        constexpr std::size_t kWidth = 16, kHeight = 20;
        // A side has four bytes, the highest first. If the upper two aren't 0, it becomes 65535,
        // which fits an int and still exceeds the limit in open(): 00 01 00 00 gives 65535, 00 00
        // 02 00 gives 512.
        const auto side = [&](std::size_t at) { return two(at) > 0 ? 0xffff : two(at + 2); };
        return std::pair(side(kWidth), side(kHeight));
    }
    if (!file.starts_with("\xff\xd8")) return std::nullopt;
    for (std::size_t at = 2; at + 9 < file.size() && byte(at) == 0xff;) {
        const int kind = byte(at + 1);
        if (kind == 0xff) {
            ++at;
            continue;
        }
        const bool isFrame = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
        // In a JPEG frame header the height stands before the width.
        if (isFrame) return std::pair(two(at + 7), two(at + 5));
        // The length counts its own two bytes but not the marker's: a length of 16 at offset 2
        // leads to 20. Even a length of 0 moves on by 2, so the loop ends.
        at += 2 + static_cast<std::size_t>(two(at + 2));
    }
    return std::nullopt;
}

/// A PNG whose chunks lead to its end inside the file. The reader of one that was cut off asks on for ever.
bool isWhole(std::string_view file) {
    // Around its data a chunk has 4 bytes of length, 4 of type and 4 of checksum.
    constexpr std::size_t kSignature = 8, kFrame = 12;
    if (!file.starts_with("\x89PNG")) return true;
    for (std::size_t at = kSignature; at + kFrame <= file.size();) {
        std::size_t length = 0;
        for (std::size_t i = 0; i < 4; ++i) length = length << 8 | static_cast<std::uint8_t>(file[at + i]);
        // The loop's condition keeps this difference from falling below 0. In a file of 100 bytes,
        // a chunk at 33 may hold 55 bytes of data; 56 means that it was cut off.
        if (length > file.size() - at - kFrame) return false;
        if (file.substr(at + 4, 4) == "IEND") return true;
        at += length + kFrame;
    }
    return false;
}

/// Empty when the file is broken.
Texture::Pixels decode(const std::string& file) {
    using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
    // The stream reads from `file` without copying it. The 1 below lets IMG_Load_RW close it, also
    // on failure.
    SDL_RWops* stream = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    Surface picture(stream ? IMG_Load_RW(stream, 1) : nullptr, SDL_FreeSurface);
    if (picture && picture->format->format != SDL_PIXELFORMAT_RGBA32)
        picture = Surface(SDL_ConvertSurfaceFormat(picture.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!picture) return {};

    const std::size_t row = static_cast<std::size_t>(picture->w) * 4;
    Texture::Pixels rgba(row * picture->h);
    for (int y = 0; y < picture->h; ++y) {
        // Rows of a surface may be padded: three pixels take 12 bytes, but with a pitch of 16 the
        // next row starts 4 bytes later.
        const auto* from =
            static_cast<const std::uint8_t*>(picture->pixels) + static_cast<std::size_t>(y) * picture->pitch;
        std::copy_n(from, row, rgba.data() + y * row);
    }
    return rgba;
}

/// A small file can claim a picture that no memory holds: its size is looked at first.
std::shared_ptr<Texture> open(const std::string& path) {
    // Both limits count: 8192 x 2048 just fits, 8192 x 4096 has sides that fit but twice the area.
    constexpr std::int64_t kLargestSide = 8192, kLargestArea = 4096 * 4096;
    std::optional<std::string> file = files::read(path);
    if (!file) return nullptr;
    const auto size = claimedSize(*file);
    const auto fits = [&](std::int64_t width, std::int64_t height) {
        return width <= kLargestSide && height <= kLargestSide && width * height <= kLargestArea;
    };
    if (!size || !fits(size->first, size->second) || !isWhole(*file)) {
        // load() logs IMG_GetError(), so the reason is left there.
        IMG_SetError(!size                             ? "it is neither PNG nor JPEG"
                     : fits(size->first, size->second) ? "it is cut off"
                                                       : "it is too large");
        return nullptr;
    }
    const auto [width, height] = *size;
    // The function owns the compressed bytes; rgba() drops it after its one call, and they go with
    // it.
    return std::make_shared<Texture>(width, height, [=, file = std::move(*file)] {
        Texture::Pixels rgba = decode(file);
        const std::size_t whole = std::size_t(width) * std::size_t(height) * 4;
        if (rgba.size() != whole) logging::warn("Picture " + path + " is broken: " + IMG_GetError());
        // Whoever reads the pixels relies on width * height * 4 bytes. What is missing becomes 0,
        // which is transparent: a broken 2 x 2 picture gives 16 zeros.
        rgba.resize(whole);
        return rgba;
    });
}

SpriteFramePtr frameOf(std::string name, std::shared_ptr<Texture> texture, Rect source) {
    auto frame = std::make_shared<SpriteFrame>();
    frame->name = std::move(name);
    frame->texture = std::move(texture);
    frame->source = source;
    frame->size = source.size();
    return frame;
}

}  // namespace

TextureCache& TextureCache::getInstance() {
    // Not deleted at exit, so that destructors of other static objects can still use it.
    static TextureCache& cache = *new TextureCache;
    return cache;
}

std::shared_ptr<Texture> TextureCache::load(const std::string& path) {
    if (const auto found = textures_.find(path); found != textures_.end()) return found->second;
    // A failure isn't stored: the next call reads the file again and logs again.
    std::shared_ptr<Texture> texture = open(path);
    if (!texture) {
        logging::warn("Picture " + path + " can't be read: " + IMG_GetError());
        return nullptr;
    }
    textures_.emplace(path, texture);
    return texture;
}

bool TextureCache::has(const std::string& path) const { return textures_.contains(path); }
void TextureCache::remove(const std::string& path) { textures_.erase(path); }

SpriteFrameCache& SpriteFrameCache::getInstance() {
    static SpriteFrameCache& cache = *new SpriteFrameCache;
    return cache;
}

void SpriteFrameCache::setArtFolder(std::string folder) {
    artFolder_ = std::move(folder);
    std::erase_if(frames_, [](const auto& entry) { return !entry.second->texture; });
}

/// Names also come from the server: none may lead out of the art folder.
std::shared_ptr<Texture> SpriteFrameCache::findPicture(std::string_view name) const {
    if (name.empty() || name.front() == '/' || name.find("..") != std::string_view::npos) return nullptr;
    const std::string folder = artFolder_.empty() ? files::dataPath() + "/art" : artFolder_;
    // The first file that exists decides: if it can't be loaded, the other endings aren't tried.
    for (const char* ending : {"", ".png", ".jpg"}) {
        const std::string path = folder + "/" + std::string(name) + ending;
        std::error_code ignored;
        if (std::filesystem::is_regular_file(path, ignored)) return TextureCache::getInstance().load(path);
    }
    return nullptr;
}

SpriteFramePtr SpriteFrameCache::get(std::string_view name) {
    if (const auto found = frames_.find(name); found != frames_.end()) return found->second;
    SpriteFramePtr frame;
    if (const std::shared_ptr<Texture> texture = findPicture(name)) {
        frame = frameOf(std::string(name), texture, {0, 0, float(texture->width), float(texture->height)});
    } else {
        auto missing = std::make_shared<SpriteFrame>();
        missing->name = name;
        missing->standIn = standIns::kindOf(name);
        missing->size = standIns::sizeOf(name, missing->standIn);
        frame = missing;
    }
    return frames_.emplace(name, std::move(frame)).first->second;
}

bool SpriteFrameCache::has(std::string_view name) { return get(name)->texture != nullptr; }

bool SpriteFrameCache::addSheet(const std::string& path) {
    if (sheets_.contains(path)) return true;
    const std::optional<std::string> text = files::read(path);
    rapidjson::Document sheet;
    // The iterative parser keeps deeply nested JSON from using up the call stack.
    if (!text || sheet.Parse<rapidjson::kParseIterativeFlag>(text->data(), text->size()).HasParseError() ||
        !sheet.IsObject() || !sheet.HasMember("picture") || !sheet["picture"].IsString() ||
        !sheet.HasMember("frames") || !sheet["frames"].IsObject()) {
        logging::warn("Sheet " + path + " is missing or broken");
        return false;
    }
    Sheet added;
    // The picture's path is relative to the sheet: "ui/main.json" with "main.png" gives
    // "ui/main.png".
    added.picture = (std::filesystem::path(path).parent_path() / sheet["picture"].GetString()).string();
    added.texture = TextureCache::getInstance().load(added.picture);
    if (!added.texture) return false;

    const Rect whole{0, 0, float(added.texture->width), float(added.texture->height)};
    for (const auto& [name, numbers] : sheet["frames"].GetObject()) {
        float place[4] = {};
        bool good = numbers.IsArray() && numbers.Size() == 4;
        for (int i = 0; good && i < 4; ++i) {
            good = numbers[i].IsNumber();
            if (good) place[i] = numbers[i].GetFloat();
        }
        const Rect source{place[0], place[1], place[2], place[3]};
        // A bad frame is skipped and the rest still load: in a picture 128 wide, x 100 with width
        // 60 ends at 160 and is left out.
        good = good && source.width > 0 && source.height > 0 && source.x >= 0 && source.y >= 0 &&
               source.x + source.width <= whole.width && source.y + source.height <= whole.height;
        if (!good) {
            logging::warn("Sheet " + path + ": frame " + name.GetString() + " lies outside of its picture");
            continue;
        }
        added.names.emplace_back(name.GetString());
        addFrame(name.GetString(), added.texture, source);
    }
    sheets_.emplace(path, std::move(added));
    return true;
}

void SpriteFrameCache::removeSheet(const std::string& path) {
    const auto found = sheets_.find(path);
    if (found == sheets_.end()) return;
    // Taken out of the map before it is erased; its texture is needed below to tell this sheet's
    // frames from others.
    const Sheet removed = std::move(found->second);
    sheets_.erase(found);
    for (const std::string& name : removed.names) {
        // Another sheet may have brought a frame of the same name since.
        const auto frame = frames_.find(name);
        if (frame != frames_.end() && frame->second->texture == removed.texture) frames_.erase(frame);
    }
    TextureCache::getInstance().remove(removed.picture);
}

void SpriteFrameCache::addFrame(std::string name, std::shared_ptr<Texture> texture, Rect source) {
    SpriteFramePtr frame = frameOf(name, std::move(texture), source);
    frames_.insert_or_assign(std::move(name), std::move(frame));
}

// The textures stay in TextureCache, and sheets must be added again.
void SpriteFrameCache::clear() {
    frames_.clear();
    sheets_.clear();
}
