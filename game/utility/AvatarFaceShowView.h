// A skin's showcase: skeletons and particles, put together as its downloaded configuration says.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/Node.h"

/// Waits for the art while it is on screen. Whoever shows it places and scales it.
class AvatarFaceShowView : public Layer {
public:
    static std::shared_ptr<AvatarFaceShowView> create(std::string faceName);

    void onEnter() override;
    void onExit() override;

private:
    using Configuration = std::map<std::string, std::string, std::less<>>;

    /// False while there is no configuration.
    bool read();
    void build(const Configuration& configuration);

    std::string faceName_;
    int waiting_ = 0;
};

/// Shows the skins of "FACE,X,Y,SCALE|FACE,...", as events name them, in place of what the node held.
void showFaces(Node& place, std::string_view faces);
