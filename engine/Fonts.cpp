/*
 * Finds the font that has a character, and measures and opens fonts by their place in `kFaces`.
 * `glyph` looks into a cache by page and on a miss calls `choose`, which tries one face after
 * another with `take`. Every opened font comes from `Library::open`, which keeps a few sizes of
 * each face and weight and loads the mapped file when it needs another. Since these fonts are
 * shared and resized, what `open` hands out should be used before the next call, and `glyph` and
 * `measure` can make such calls, too.
 */
#include "engine/Fonts.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/Files.h"
#include "engine/Log.h"

namespace fonts {
namespace {

struct Face {
    const char* regular;
    const char* bold;
    const char* script;  ///< by which the font chooses its letter forms
};

// Places in the table below.
enum : std::uint8_t {
    kLatin,
    kArabic,
    kHebrew,
    kChinese,
    kMoreChinese,
    kKorean,
    kThai,
    kDevanagari,
    kBengali,
    kTamil,
    kTelugu,
    kGeorgian,
    kArmenian,
    kBurmese,
    kKhmer,
    kLao,
    // Counts the script fonts: from this place to the end of the table all are fonts for signs,
    // tried in turn. A new script needs its row in `kFaces` at the same place as here, before this
    // one.
    kFirstSign,
};

// The first one is asked for everything that no script claims, the last ones for signs.
constexpr Face kFaces[] = {
    {"NotoSans-Regular", "NotoSans-Bold", "Latn"},
    {"NotoSansArabic-Regular", "NotoSansArabic-Bold", "Arab"},
    {"NotoSansHebrew-Regular", "NotoSansHebrew-Bold", "Hebr"},
    {"DroidSansFallbackFull", "DroidSansFallbackFull", "Hani"},
    {"NotoSansCJK-Regular", "NotoSansCJK-Bold", "Hani"},
    {"NanumGothic", "NanumGothicBold", "Hang"},
    {"NotoSansThai-Regular", "NotoSansThai-Bold", "Thai"},
    {"NotoSansDevanagari-Regular", "NotoSansDevanagari-Bold", "Deva"},
    {"NotoSansBengali-Regular", "NotoSansBengali-Bold", "Beng"},
    {"NotoSansTamil-Regular", "NotoSansTamil-Bold", "Taml"},
    {"NotoSansTelugu-Regular", "NotoSansTelugu-Bold", "Telu"},
    {"NotoSansGeorgian-Regular", "NotoSansGeorgian-Bold", "Geor"},
    {"NotoSansArmenian-Regular", "NotoSansArmenian-Bold", "Armn"},
    {"NotoSansMyanmar-Regular", "NotoSansMyanmar-Bold", "Mymr"},
    {"NotoSansKhmer-Regular", "NotoSansKhmer-Bold", "Khmr"},
    {"NotoSansLao-Regular", "NotoSansLao-Bold", "Laoo"},
    {"NotoSansSymbols-Regular", "NotoSansSymbols-Bold", "Zyyy"},
    {"NotoSansSymbols2-Regular", "NotoSansSymbols2-Regular", "Zyyy"},
    {"NotoSansMath-Regular", "NotoSansMath-Regular", "Zyyy"},
    {"DejaVuSans", "DejaVuSans-Bold", "Zyyy"},
};

struct Range {
    char32_t first, last;
    std::uint8_t face;
    bool shaped;
};

// Must stay sorted and free of overlaps, because `rangeOf` decides at the first range that ends at
// or after the character. Both ends belong to a range.
constexpr Range kRanges[] = {
    {0x0530, 0x058F, kArmenian, false},  {0x0590, 0x05FF, kHebrew, false},   {0x0600, 0x08FF, kArabic, true},
    {0x0900, 0x097F, kDevanagari, true}, {0x0980, 0x09FF, kBengali, true},   {0x0B80, 0x0BFF, kTamil, true},
    {0x0C00, 0x0C7F, kTelugu, true},     {0x0E00, 0x0E7F, kThai, false},     {0x0E80, 0x0EFF, kLao, false},
    {0x1000, 0x109F, kBurmese, true},    {0x10A0, 0x10FF, kGeorgian, false}, {0x1780, 0x17FF, kKhmer, true},
    {0x2E80, 0xA4CF, kChinese, false},   {0xAC00, 0xD7AF, kKorean, false},   {0xF900, 0xFAFF, kChinese, false},
    {0xFB1D, 0xFB4F, kHebrew, false},    {0xFB50, 0xFDFF, kArabic, true},    {0xFE30, 0xFE4F, kChinese, false},
    {0xFE70, 0xFEFF, kArabic, true},     {0xFF00, 0xFFEF, kChinese, false},  {0x20000, 0x3FFFF, kChinese, false},
};

const Range* rangeOf(char32_t character) {
    for (const Range& range : kRanges) {
        // 0x0A05 lies past 0x09FF and stops at the range that ends at 0x0BFF; that one begins at
        // 0x0B80, so no script claims it.
        if (character <= range.last) return character >= range.first ? &range : nullptr;
    }
    return nullptr;
}

/// A font file in memory, mapped so that only what is used of it is read.
struct File {
    const void* data = nullptr;
    std::size_t size = 0;
};

File map(const std::string& path) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    struct stat about {};
    void* data = MAP_FAILED;
    // An empty file can't be mapped. The mapping outlasts the closed file, and nothing here undoes
    // it, since open fonts go on reading from it.
    if (fstat(file, &about) == 0 && about.st_size > 0)
        data = mmap(nullptr, about.st_size, PROT_READ, MAP_PRIVATE, file, 0);
    ::close(file);
    return data == MAP_FAILED ? File{} : File{data, static_cast<std::size_t>(about.st_size)};
}

/// Every installed font file by its name without ending. Takes a while, so the usual places are tried first.
std::unordered_map<std::string, std::string> search() {
    std::vector<std::string> folders{"/usr/share/fonts", "/usr/local/share/fonts"};
    if (const char* home = std::getenv("HOME")) folders.push_back(std::string(home) + "/.local/share/fonts");
    std::unordered_map<std::string, std::string> found;
    for (const std::string& folder : folders) {
        std::error_code error;
        // The calls that take `error` report a failure there: a missing folder is passed over, and
        // a failure inside one ends only that folder.
        for (std::filesystem::recursive_directory_iterator
                 file(folder, std::filesystem::directory_options::skip_permission_denied, error),
             end;
             !error && file != end; file.increment(error)) {
            const std::filesystem::path& path = file->path();
            const std::string ending = path.extension().string();
            // The first file of a name wins, so the shared folders go before the user's own.
            if (ending == ".ttf" || ending == ".otf" || ending == ".ttc")
                found.emplace(path.stem().string(), path.string());
        }
    }
    return found;
}

class Library {
public:
    // Never destroyed: texts held by other statics may still be measured at the end of the program.
    static Library& get() {
        static Library& library = *new Library;
        return library;
    }

    const Glyph& glyph(char32_t character, bool bold) {
        // Past the end of Unicode there is no page; the replacement character answers instead.
        if (character > 0x10FFFF) character = 0xFFFD;
        // 0x0416 is entry 22 of page 4. Pages are made when first asked for and never freed, so
        // the references handed out stay good.
        std::unique_ptr<Page>& page = pages_[bold][character / kPageSize];
        if (!page) page = std::make_unique<Page>();
        Entry& entry = (*page)[character % kPageSize];
        if (!entry.known) entry = {choose(character, bold), true};
        return entry.glyph;
    }

    TTF_Font* open(std::uint8_t face, bool bold, float pixels, bool rightToLeft) {
        // 12.5 pixels make 900 dots an inch, and a font of one point, 1/72 inch, is then 900 / 72
        // = 12.5 pixels large.
        const int resolution = std::max(1, static_cast<int>(std::lround(pixels * kPointsPerInch)));
        Opened* best = nullptr;
        int ofFace = 0;
        for (Opened& font : opened_) {
            if (font.face != face || font.bold != bold) continue;
            ++ofFace;
            // An exact size wins and stays; until one is found, the font unused for longest is
            // kept as the candidate to resize.
            if (!best || font.resolution == resolution || (best->resolution != resolution && font.used < best->used))
                best = &font;
        }
        // Below eight sizes of this face and weight another is opened; from then on the candidate
        // gets the new size.
        if (!best || (best->resolution != resolution && ofFace < kSizesKept)) {
            TTF_Font* font = load(face, bold, resolution);
            if (!font) return nullptr;
            best = &opened_.emplace_back(Opened{face, bold, resolution, 0, font});
        } else if (best->resolution != resolution) {
            TTF_SetFontSizeDPI(best->font, 1, resolution, resolution);
            best->resolution = resolution;
        }
        best->used = ++uses_;
        // Set at each call, as the same font serves both directions.
        TTF_SetFontDirection(best->font, rightToLeft ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
        return best->font;
    }

private:
    // A font of one point at this many dots an inch: the one way to ask for parts of a pixel.
    static constexpr float kPointsPerInch = 72;
    static constexpr float kMeasuredAt = 256;
    static constexpr int kSizesKept = 8;
    // Divides 0x110000 evenly into 4352 pages, so 0x10FFFF falls into the last.
    static constexpr std::size_t kPageSize = 256;

    struct Entry {
        Glyph glyph;
        bool known = false;
    };
    using Page = std::array<Entry, kPageSize>;
    struct Opened {
        std::uint8_t face;
        bool bold;
        int resolution;
        std::uint64_t used;
        TTF_Font* font;
    };

    Library()
        : pages_{std::vector<std::unique_ptr<Page>>(0x110000 / kPageSize),
                 std::vector<std::unique_ptr<Page>>(0x110000 / kPageSize)} {
        if (TTF_Init() != 0) {
            logging::warn(std::string("Fonts can't be used: ") + TTF_GetError());
            return;
        }
        if (!fileOf(kLatin, false).data) logging::warn("No font is installed: texts are shown as blocks");
    }

    const std::unordered_map<std::string, std::string>& installed() {
        if (!searched_) installed_ = search();
        // Also after a search that found nothing, so that it isn't repeated.
        searched_ = true;
        return installed_;
    }

    File find(const std::string& name) {
        // The client's own fonts go first, then the usual folders, and the long search only if all
        // of them fail.
        const std::string usual = "/usr/share/fonts/truetype/";
        for (const std::string& folder :
             {files::dataPath() + "/fonts/", usual + "noto/", usual + "droid/", usual + "dejavu/"}) {
            if (const File file = map(folder + name + ".ttf"); file.data) return file;
        }
        const auto found = installed().find(name);
        return found == installed().end() ? File{} : map(found->second);
    }

    const File& fileOf(std::uint8_t face, bool bold) {
        Source& source = sources_[face][bold];
        if (source.searched) return source.file;
        // Set before the search, so that a font which isn't there is looked for only once.
        source.searched = true;
        // A missing bold file falls back to the regular one: letters in the wrong weight rather
        // than none.
        for (const char* name : {bold ? kFaces[face].bold : kFaces[face].regular, kFaces[face].regular}) {
            source.file = find(name);
            if (source.file.data) return source.file;
        }
        // Any font is better than none.
        if (face == kLatin) {
            for (const auto& [name, path] : installed()) {
                source.file = map(path);
                if (source.file.data) break;
            }
        }
        return source.file;
    }

    TTF_Font* load(std::uint8_t face, bool bold, int resolution) {
        const File& file = fileOf(face, bold);
        if (!file.data) return nullptr;
        // The stream reads the mapped file without a copy, and the first 1 in the call below lets
        // the font close the stream.
        SDL_RWops* stream = SDL_RWFromConstMem(file.data, static_cast<int>(file.size));
        TTF_Font* font = stream ? TTF_OpenFontDPIRW(stream, 1, 1, resolution, resolution) : nullptr;
        if (!font) {
            logging::warn(std::string("Font ") + kFaces[face].regular + " can't be read: " + TTF_GetError());
            // Forgotten but still marked as searched, so later calls fail at once and warn no
            // more.
            sources_[face][bold].file = {};
            return nullptr;
        }
        TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
        TTF_SetFontScriptName(font, kFaces[face].script);
        return font;
    }

    Glyph choose(char32_t character, bool bold) {
        const Range* range = rangeOf(character);
        Glyph glyph;
        glyph.shaped = range && range->shaped;
        glyph.rightToLeft = range && (range->face == kArabic || range->face == kHebrew);
        // First the script's own font, for Chinese a second one, then the one for Latin, then the
        // signs. What no range claims, such as 0x2603, is asked of the Chinese font at last. If
        // none has it, the width is a guess: 0.26 of the size for a space, 0.55 for the rest.
        if (range && take(character, range->face, bold, glyph)) return glyph;
        if (range && range->face == kChinese && take(character, kMoreChinese, bold, glyph)) return glyph;
        if (take(character, kLatin, bold, glyph)) return glyph;
        for (std::uint8_t face = kFirstSign; face < std::size(kFaces); ++face) {
            if (take(character, face, bold, glyph)) return glyph;
        }
        if (!range && take(character, kChinese, bold, glyph)) return glyph;
        glyph.advance = character == ' ' ? 0.26f : 0.55f;
        return glyph;
    }

    bool take(char32_t character, std::uint8_t face, bool bold, Glyph& glyph) {
        // Measured at 256 pixels and kept as a share of the size: an advance of 141 gives about
        // 0.55, which is 11 at 20 pixels. `glyph` changes only on success, so a failed try leaves
        // nothing behind for the next.
        TTF_Font* font = open(face, bold, kMeasuredAt, false);
        int advance = 0;
        if (!font || !TTF_GlyphIsProvided32(font, character) ||
            TTF_GlyphMetrics32(font, character, nullptr, nullptr, nullptr, nullptr, &advance) != 0) {
            return false;
        }
        glyph.face = face;
        glyph.advance = float(advance) / kMeasuredAt;
        return true;
    }

    friend float fonts::measure(const std::string&, std::uint8_t, bool, bool);

    struct Source {
        File file;
        bool searched = false;
    };
    std::unordered_map<std::string, std::string> installed_;
    bool searched_ = false;
    std::array<std::array<Source, 2>, std::size(kFaces)> sources_;
    std::array<std::vector<std::unique_ptr<Page>>, 2> pages_;
    std::vector<Opened> opened_;
    std::uint64_t uses_ = 0;
};

}  // namespace

const Glyph& glyph(char32_t character, bool bold) { return Library::get().glyph(character, bold); }

float measure(const std::string& text, std::uint8_t face, bool bold, bool rightToLeft) {
    TTF_Font* font = Library::get().open(face, bold, Library::kMeasuredAt, rightToLeft);
    int width = 0, height = 0;
    // The whole text is measured at once, so that joined letters and kerning count, which a sum of
    // single advances would miss. Without a font it is 0.55 for each byte: 2.75 for five.
    if (!font || TTF_SizeUTF8(font, text.c_str(), &width, &height) != 0) return 0.55f * float(text.size());
    return float(width) / Library::kMeasuredAt;
}

// Null when the face has no font that can be read. The library keeps the font, so the caller must
// not close it.
_TTF_Font* open(std::uint8_t face, bool bold, float pixels, bool rightToLeft) {
    return Library::get().open(face, bold, pixels, rightToLeft);
}

}  // namespace fonts
