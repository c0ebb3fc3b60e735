/*
 * Keeps the rows that features register in one list sorted by name, and builds a screen from the
 * row found there. Each row gets its feature from the path of the source file that registered it.
 * Answers that a screen gives to call-backs made by Args go to a single listener, which is shared
 * by all screens.
 */
#include "CommonLib/Screens.h"

#include "engine/Log.h"

namespace {

// Made at first use, so it exists even when another file's static object sets it before main.
std::function<void(const Values&)>& answerListener() {
    static std::function<void(const Values&)> listener;
    return listener;
}

/// "game/gift" for a file of that folder, whatever folder the project lies in.
std::string_view featureOf(std::string_view file) {
    // Must match where this file lies: its length is cut off the compiler's path to find the
    // project's root. With "/p/CommonLib/Screens.cpp" the root is "/p/", and
    // "/p/game/gift/GiftView.cpp" gives "game/gift". A file without a folder gives an empty text.
    constexpr std::string_view kHere = "CommonLib/Screens.cpp";
    const std::string_view here = std::source_location::current().file_name();
    const std::string_view root = here.substr(0, here.size() - kHere.size());
    if (file.starts_with(root)) file.remove_prefix(root.size());
    const std::size_t slash = file.rfind('/');
    return slash == std::string_view::npos ? std::string_view() : file.substr(0, slash);
}

}  // namespace

Size Args::extent(std::size_t i) const {
    const Array pair = array(i);
    const Value width = pair.empty() ? dictionary(i)["width"] : pair[0];
    const Value height = pair.empty() ? dictionary(i)["height"] : pair[1];
    return {static_cast<float>(width.number()), static_cast<float>(height.number())};
}

void Args::setListener(std::function<void(const Values&)> listener) { answerListener() = std::move(listener); }

void Args::report(Values answers) {
    // Without a listener the answers are dropped.
    if (answerListener()) answerListener()(answers);
}

// Rows are added by static objects in other files, whose order of construction isn't fixed; a
// local static is ready for whichever comes first.
Screens& Screens::getInstance() {
    static Screens screens;
    return screens;
}

void Screens::add(std::span<const ScreenRow> rows, std::string_view file) {
    // A copy, because the feature is filled in and the given rows are const. The copy still views
    // the name's characters, so these must outlive the table.
    for (ScreenRow row : rows) {
        row.feature = featureOf(file);
        // Inserting at the lower bound keeps the list sorted, which the binary search in `find`
        // relies on. When a name comes twice, the first row stays and the second is only logged.
        const auto at = std::lower_bound(rows_.begin(), rows_.end(), row.name,
                                         [](const ScreenRow& a, std::string_view name) { return a.name < name; });
        if (at != rows_.end() && at->name == row.name) {
            logging::warn("two screens are named " + std::string(row.name));
        } else {
            rows_.insert(at, row);
        }
    }
}

const ScreenRow* Screens::find(std::string_view name) const {
    const auto at = std::lower_bound(rows_.begin(), rows_.end(), name,
                                     [](const ScreenRow& a, std::string_view wanted) { return a.name < wanted; });
    return at != rows_.end() && at->name == name ? &*at : nullptr;
}

// The pointers, like the one from `find`, hold until the next `add`, which may move the rows.
std::vector<const ScreenRow*> Screens::all() const {
    std::vector<const ScreenRow*> result;
    for (const ScreenRow& row : rows_) result.push_back(&row);
    return result;
}

std::shared_ptr<Node> Screens::create(std::string_view name, const Args& arguments) const {
    const ScreenRow* row = find(name);
    if (!row) {
        logging::warn("there is no screen " + std::string(name) + " yet");
        return nullptr;
    }
    return row->create(arguments);
}
