// Effects whose art and players are the host's: stand-ins that keep their names, their timing and their end.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/Node.h"

class Texture;

/// How colours are mixed with what is behind them: the factors of both.
struct BlendFunc {
    int source = 1;
    int destination = 771;

    bool operator==(const BlendFunc&) const = default;
};

/// A particle effect by name.
class Particle : public Node {
public:
    static std::shared_ptr<Particle> create(std::string name);

    BlendFunc getBlendFunc() const { return blend_; }
    void setBlendFunc(BlendFunc blend) { blend_ = blend; }
    const std::string& getEffectName() const { return effect_; }
    /// Of its light, when it is strongest and when it has gone out.
    void setColors(Color4 start, Color4 end) { start_ = start, end_ = end; }
    /// Seconds that one play lasts; 0 for an effect that goes on, as all do that say nothing.
    void setDuration(float seconds) { duration_ = seconds; }
    /// One that doesn't tell its duration plays for a second then.
    void setAutoRemoveOnFinish(bool remove) { autoRemove_ = remove; }
    const Texture* getTexture() const;
    void onEnter() override;

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    bool isOver() const { return duration_ && *duration_ > 0 && age_ > *duration_; }
    bool hasColors() const { return start_ != Color4(); }
    bool isDrawnByAnother() const;

    std::string effect_;
    BlendFunc blend_;
    Color4 start_, end_;
    std::optional<float> duration_;
    float age_ = 0;
    int timer_ = 0;
    bool autoRemove_ = false;
};

/// Particles of one texture and one blend mode.
class ParticleBatch : public Node {
public:
    static std::shared_ptr<ParticleBatch> create(const Texture* texture);

    const Texture* getTexture() const { return texture_; }
    BlendFunc getBlendFunc() const { return blend_; }
    void setBlendFunc(BlendFunc blend) { blend_ = blend; }

private:
    const Texture* texture_ = nullptr;
    BlendFunc blend_;
};

struct SkeletonData;

/// A skeleton animation from its data file and atlas. Without them it is a soft light that lasts as long.
class SkeletonAnimation : public Node {
public:
    static std::shared_ptr<SkeletonAnimation> create(std::string dataFile, std::string atlasFile);
    bool isLoaded() const { return data_ != nullptr; }

    /// Answers the seconds that one play lasts.
    float setAnimation(int track, std::string name, bool loop);
    const std::string& getAnimation() const { return animation_; }
    /// At the end of an animation that doesn't loop.
    std::function<void()> finished;
    /// At the end of every pass, with the animation's name. Set it before the animation.
    std::function<void(const std::string& animation)> passed;

protected:
    void draw(Canvas& canvas, const Paint& paint) override;
    void prepare() override;

private:
    void build(const std::string& atlas);
    void pass();

    std::string animation_;
    std::shared_ptr<const SkeletonData> data_;
    std::vector<Node*> joints_;
    float seconds_ = 1;
    double started_ = 0;
    bool loop_ = false;
    int timer_ = 0;
};

/// A 3D figure in the user interface.
class ModelNode : public Node {
public:
    static std::shared_ptr<ModelNode> create(std::string model);

    /// Answers the seconds that one play lasts. One that doesn't loop is followed by the action before it.
    float playAction(std::string name, bool loop);
    void setTexture(std::string file) { texture_ = std::move(file); }
    /// Degrees about the three axes; at 180 about the second it looks straight ahead. A picture stands in for the figure,
    /// mirrored when it turns to its other side.
    void setRotation3D(float, float y, float) { isMirrored_ = y < 180; }
    const std::string& getTexture() const { return texture_; }

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    std::string model_, action_, texture_;
    bool isMirrored_ = false;
    int timer_ = 0;
};
