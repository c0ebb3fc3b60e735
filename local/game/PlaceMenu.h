// What can be done at a place: a title and up to five buttons around it, on the world map and in the city.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"

/// The name of the open menu, whatever it stands in.
constexpr char kPlaceMenu[] = "place_menu";

class PlaceMenu : public Node {
public:
    static constexpr int kSlots = 6;

    PlaceMenu();

    void setTitle(std::string_view title);
    void setTitleColor(Color3 color);
    void setIcon(std::string_view frame);
    /// Says more below the title.
    void setDetail(std::string_view detail);
    /// The round button beside the title; a star for what can be bookmarked.
    void setStar(std::function<void()> action, std::string picture = "tile_icon_star.png") {
        star_ = std::move(action), starPicture_ = std::move(picture), changed();
    }
    /// One button uses slot 1, two use 2 and 3, three use 1 to 3, four use 2 to 5.
    void setCount(int count);
    void setButton(int slot, std::string_view name);
    void setPicture(int slot, std::string_view frame);
    void setAction(int slot, std::function<void()> action);
    /// All at once, for menus of the host's own.
    struct Entry {
        std::string text;  ///< its id, which names the button, too: "place_host_arena"
        std::string picture;
        std::function<void()> action;
    };
    void setEntries(const std::vector<Entry>& entries);

private:
    struct Slot {
        std::string name;
        std::string picture = "icon_info.png";
        std::function<void()> action;
        std::string id = {};
    };
    void changed();
    void build();
    void addTitle();
    void addStar(Node& plate);
    void addButton(int slot);

    std::string title_, detail_, icon_;
    Color3 color_{255, 232, 190};
    std::function<void()> star_;
    std::string starPicture_;
    Slot slots_[kSlots + 1];
    int count_ = 0;
    bool isDirty_ = true;

protected:
    void prepare() override { build(); }
};
