#pragma once

#include "engine/draw/Quad.h"
#include "engine/motion/ParticleKind.h"
#include "engine/ui/Drawable.h"

/// Coins, sparks, smoke: many small pictures that fly and fade.
class Particles : public Drawable {
public:
    /// Plays from the beginning, together with all particles below this object. Does nothing to those that
    /// are hidden.
    void Play();
    /// Ends the stream of new particles, here and in all particles below this object. Those under way fly on
    /// to their end.
    void Stop();

    void SetSpeed(float speed) { speed_ = speed > 0 ? speed : 0; } // how fast its time runs
    void SetDuration(float seconds) { duration_ = seconds; }
    void SetBurst(int count) { burst_ = count; }
    /// Stretches and rotates the area that particles come from, as seen from this object.
    void SetShape(Vec2 scale, float degrees);
    /// Multiplies the speed at which particles fly away from this object, or towards it if they are aimed
    /// at it.
    void SetRadialSpeed(float factor) { radial_ = factor; }
    /// Makes particles move with another object instead of this one, as coins do that lie on the ground.
    void SetSpace(WeakRef<Object> space);

    Rect Bounds() const override;
    void Draw(Canvas& canvas, float alpha) override;
    void OnCreate() override;
    void OnShow() override;
    /// Ends at once, so that nothing of it turns up when it shows again.
    void OnHide() override;
    void OnFrame() override;
    void Fields(FieldList& field) override;

private:
    struct Particle {
        Vec2 at;
        Vec2 velocity;
        float floor; // where it bounces
        float size, rotation, spin;
        float age, life;
    };

    void Begin();
    void Emit(int count);
    void Move(float seconds);
    const Object& Space() const { return space_ ? *space_ : object(); }
    void RebuildQuads();

    // from the scene file
    std::string kind_;
    std::string sprite_;  // in place of the kind's own
    float delay_ = 0;     // seconds of its time until it begins
    bool manual_ = false; // waits for Play; else it plays each time it becomes visible

    const ParticleKind* looks_ = nullptr;
    float speed_ = 1;
    float duration_ = 0;
    int burst_ = 0;
    Transform shape_;
    float radial_ = 1;
    WeakRef<Object> space_;

    bool plays_ = false;
    float time_ = 0;      // below 0 until the delay is over
    float due_ = 0;       // how much of the next particle of a stream is due
    float sinceMove_ = 0; // seconds since the particles last moved
    std::vector<Particle> particles_;
    std::vector<Quad> picture_; // of a particle that is one unit high
    std::vector<Quad> quads_;
    int revision_ = -1;
};
