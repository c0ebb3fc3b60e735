// The lord's record: his talent pages, as the host and the game server know them.
#pragma once

#include <string>

#include "local/LocalObject.h"

class LocalHost;

/// His "levels" stand by page and talent; the talents themselves are rows of the configuration group "sk".
class Lord : public LocalObject {
public:
    static constexpr int kPages = 2;

    explicit Lord(LocalHost& host);
    static std::shared_ptr<Lord> of(LocalHost& host);

    Value getProperty(std::string_view name) override;
    void tell(std::string_view path, const Value& value) override;

    /// Builds the pages anew from the trees that he has; levels stay.
    void rebuild();
    /// By tree and talent.
    Dictionary page(int page);
    Dictionary talent(const std::string& id, int page);
    int level(const std::string& id, int page) { return talent(id, page).integer("level"); }
    /// Every earlier talent that it waits for is at its highest level.
    bool isOpen(const std::string& id, int page);
    int spentIn(const std::string& tree, int page);
    /// Of his level, and those that he won beside it.
    int allPoints() const;
    int freePoints(int page);
    std::string field(const std::string& talent, std::string_view name) const;
    int cost(const std::string& talent) const;

private:
    LocalHost& host_;
};
