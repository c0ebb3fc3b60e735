// Writes a typed binding, NAME_ui.h, for every layout file: layoutc LAYOUTS OUTPUT
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "engine/LayoutSchema.h"

using layout::Document;
using layout::Element;

namespace {

// The index has to be a valid one: a negative number would become a huge offset in the cast.
const Element& memberOf(const Document& document, std::int32_t index) {
    return document.elements[static_cast<std::size_t>(index)];
}

/// A button that only shows, hides or starts members needs no method.
bool actsByItself(const Document& document, std::string_view function) {
    // This goes by the order of layout::Key: Show and every key declared after it count as an
    // element's own action, so a new key must be placed with that in mind.
    const auto acts = [&](std::int32_t element) {
        return std::ranges::any_of(document.hooks, [&](const layout::Hook& hook) {
            return hook.element == element && hook.attribute.key >= layout::Key::Show;
        });
    };
    // A timeline's call has no element that could act instead, so it needs the method in any case.
    const bool timed = std::ranges::any_of(document.scopes, [&](const layout::Scope& scope) {
        return std::ranges::any_of(scope.timelines, [&](const layout::Timeline& timeline) {
            return std::ranges::any_of(timeline.calls, [&](const layout::Call& c) { return c.function == function; });
        });
    });
    // One button without an action of its own is enough to need the method. If two buttons name
    // onOk and only one of them also shows something, the result is false.
    return !timed && std::ranges::all_of(document.hooks, [&](const layout::Hook& hook) {
        const bool calls = hook.attribute.key == layout::Key::Click || hook.attribute.key == layout::Key::Change;
        return !calls || hook.attribute.text != function || acts(hook.element);
    });
}

/// Calls the owner's method with what it wants to know.
void writeCall(std::ostream& out, std::size_t index, std::string_view name, bool isNeeded) {
    // The written case prefers the method with (sender, event) to the one without arguments. When
    // the owner has neither, the case does nothing, unless the method is needed.
    out << "            case " << index << ":\n"
        << "                if constexpr (requires { owner." << name << "(sender, event); }) owner." << name
        << "(sender, event);\n"
        << "                else if constexpr (requires { owner." << name << "(); }) owner." << name << "();\n";
    // The condition depends on the template's parameter, so the assertion fails only for an owner
    // that lacks the method and not for the header as such.
    if (isNeeded)
        out << "                else static_assert(!sizeof(Owner), \"a button or timeline calls " << name
            << ": write it as a public method that takes (Node* sender, int event) or nothing\");\n";
    out << "                break;\n";
}

std::string bindingOf(const Document& document) {
    const std::string name = std::string(document.name) + "_ui";
    // The set names each header once and in a fixed order, so the same layout gives the same text
    // and main can leave the file alone.
    std::set<std::string_view> headers;
    for (std::int32_t member : document.members) headers.insert(layout::ruleOf(memberOf(document, member).kind).header);

    // All elements are searched, not only the members: a table that is no member still brings in
    // the table methods.
    const bool hasTables = std::any_of(document.elements.begin(), document.elements.end(),
                                       [](const Element& element) { return element.kind == layout::Kind::Table; });

    std::ostringstream out;
    out << "// Made from " << document.file << " by layoutc: change that file.\n#pragma once\n\n"
        << "#include \"Editor/ScreenBinding.h\"\n";
    if (hasTables) out << "#include \"Editor/TableViewSmoker.h\"\n";
    for (std::string_view header : headers) out << "#include \"" << header << "\"\n";
    out << "\nclass " << name << " : public ScreenBinding {\npublic:\n"
        << "    /// Loads the layout into `owner`, which gets its `ui`. Nothing when that fails.\n"
        << "    template <class Owner>\n"
        << "    static std::shared_ptr<" << name
        << "> create(Owner& owner, ViewType viewType = ViewType::Titled, std::optional<Size> viewSize = {}) {\n"
        << "        return createBinding<" << name << ">(owner, viewType, viewSize);\n    }\n";
    if (hasTables) {
        out << "\n    /// Shows a Cell for each row, which its refreshCell(row) or refreshCell(row, idx) fills.\n"
            << "    template <class Cell, class Rows>\n"
            << "    void setTableViewDataSource(TableView* table, Rows rows) {\n"
            << "        TableViewSmoker::refreshTableView<Cell>(*this, table, std::move(rows));\n    }\n"
            << "    /// The same for rows that changed: the list stays where it is.\n"
            << "    template <class Cell, class Rows>\n"
            << "    void updateTableViewDataSource(TableView* table, Rows rows) {\n"
            << "        TableViewSmoker::refreshTableView<Cell>(*this, table, std::move(rows), true);\n    }\n";
    }
    if (!document.members.empty()) out << "\n";
    for (std::int32_t index : document.members) {
        const Element& member = memberOf(document, index);
        out << "    " << layout::ruleOf(member.kind).nodeClass << "* " << member.id << " = nullptr;\n";
    }
    out << "\n    static constexpr LayoutInfo kLayout{\"" << document.name << "\", " << document.signature << "u};\n";
    if (!document.functions.empty()) {
        out << "\n    template <class Owner>\n"
            << "    static void callOwner([[maybe_unused]] Owner& owner, int function, [[maybe_unused]] Node* sender, "
               "[[maybe_unused]] int event) {\n"
            << "        switch (function) {\n";
        // The case number is the function's place in document.functions, and callOwner has to be
        // called with that same number.
        for (std::size_t i = 0; i < document.functions.size(); ++i) {
            const std::string_view function = document.functions[i];
            writeCall(out, i, function, !actsByItself(document, function));
        }
        out << "        }\n    }\n";
    }
    if (!document.members.empty()) {
        out << "\nprivate:\n    void setMembers(const Members& members) override {\n";
        // The number is the place in document.members, not the element's index: members 4 and 9
        // are fetched as 0 and 1.
        for (std::size_t i = 0; i < document.members.size(); ++i) {
            const Element& member = memberOf(document, document.members[i]);
            out << "        members.get(" << i << ", " << member.id << ");\n";
        }
        out << "    }\n";
    }
    out << "};\n";
    return out.str();
}

// A file that is missing or can't be opened counts as different, so it gets written.
bool isThere(const std::filesystem::path& path, const std::string& content) {
    std::ifstream stream(path, std::ios::binary);
    return stream && std::string(std::istreambuf_iterator<char>(stream), {}) == content;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fputs("usage: layoutc LAYOUTS OUTPUT\n", stderr);
        return 2;
    }
    const layout::Library library(arguments[1]);
    const std::filesystem::path output = arguments[2];
    std::error_code error;
    // The error code keeps this from throwing; a folder that can't be made shows up below, when a
    // binding can't be written.
    std::filesystem::create_directories(output, error);

    // A fault in a sub-layout shows once, not for every layout that holds it.
    std::set<std::string> errors(library.errors().begin(), library.errors().end());
    for (const auto& [name, file] : library.files()) {
        const Document document = library.read(name);
        errors.insert(document.errors.begin(), document.errors.end());
        // A faulty layout gets no new binding and an earlier one stays as it was, but the loop
        // goes on, so one run reports the faults of all layouts.
        if (!document.errors.empty()) continue;
        const std::filesystem::path path = output / (name + "_ui.h");
        const std::string content = bindingOf(document);
        // An unchanged header keeps its time stamp, so a build that goes by time stamps needn't
        // compile its users again.
        if (isThere(path, content)) continue;
        std::ofstream stream(path, std::ios::binary);
        // Without the flush a full disk could go unnoticed, since the text may still be in the
        // buffer when the stream is tested.
        if (!(stream << content).flush()) errors.insert(path.string() + ":1: error: can't write the binding");
    }
    for (const std::string& line : errors) std::fprintf(stderr, "%s\n", line.c_str());
    return errors.empty() ? 0 : 1;
}
