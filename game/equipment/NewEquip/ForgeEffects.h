// The smoke of the forge, and the burst when a piece is done. Particles that are mixed alike are drawn together.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Effects.h"

class ForgeEffects {
public:
    /// The nodes that they are shown in.
    ForgeEffects(Node* smoke, Node* burst);

    void showParticle();
    void removeParticle() { clear(smoke_); }
    /// The next one takes the place of the last.
    void playCrtEndParticle();

    /// One large particle in a node of its own.
    static void showIn(Node& node, std::string_view particle);

private:
    struct Batch {
        BlendFunc blend;
        Node* node;
    };
    struct Layer {
        Node* node;
        std::vector<Batch> batches = {};
    };
    static void add(Layer& layer, const std::string& particle, bool once);
    static void clear(Layer& layer);

    Layer smoke_, burst_;
};
