#pragma once

#include "engine/draw/Quad.h"
#include "engine/motion/ParticleKind.h"
#include "engine/ui/Drawable.h"

/// Coins, sparks, smoke: many small pictures that fly and fade.
class Particles : public Drawable {
public:
    /// Begins anew, together with all particles that hang below this object.
    void Play();
    /// No more come; those that fly go on to their end.
    void Stop();

    void SetSpeed(float speed) { speed_ = speed > 0 ? speed : 0; } // of its time
    void SetDuration(float seconds) { duration_ = seconds; }
    void SetFirstBurst(int count) { burst_ = count; }
    /// Stretches and turns the place that they come from, as seen from this object.
    void SetShape(Vec2 scale, float degrees);
    /// For kinds that fly outwards or, as those that are aimed at this object, inwards.
    void SetRadialSpeed(float factor) { radial_ = factor; }
    /// Particles move with this object and not with their own: coins that lie on the passing ground.
    void SetSpace(Ref<Object> space);

    Rect Bounds() const override;
    void Draw(Canvas& canvas, float alpha) override;
    void OnCreate() override;
    void OnShow() override;
    /// Those that fly are gone, and don't turn up when it shows again.
    void OnHide() override { particles_.clear(); }
    void OnFrame() override;
    void Fields(FieldList& field) override;

private:
    struct Particle {
        Vec2 at;
        Vec2 velocity;
        float floor; // where it bounces
        float size, turn, spin;
        float age, life;
    };

    void Begin();
    void Emit(int count);
    void Move(float seconds);
    const Object& Space() const { return space_ ? *space_ : object(); }
    void Dress();

    // from the scene file
    std::string kind_;
    std::string sprite_; // in place of the kind's own
    float delay_ = 0;    // seconds of its time until it begins
    bool waits_ = false; // for Play; else it plays each time it becomes visible

    const ParticleKind* looks_ = nullptr;
    float speed_ = 1;
    float duration_ = 0;
    int burst_ = 0;
    Transform shape_;
    float radial_ = 1;
    Ref<Object> space_;

    bool plays_ = false;
    float time_ = 0; // below 0 until the delay is over
    float due_ = 0;  // parts of the next one of a stream
    float rest_ = 0; // seconds since they moved
    std::vector<Particle> particles_;
    std::vector<Quad> picture_; // of a height of 1
    std::vector<Quad> quads_;
    int revision_ = -1;
};
