#include "engine/motion/Particles.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Tween.h"
#include "engine/art/Atlas.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/TexturePages.h"

#include <cmath>
#include <numbers>
#include <random>

COMPONENT(Particles);

static float Between(ParticleKind::Range range) {
    // Not Random(): tests repeat its numbers, and the battle must get the same ones whatever effects play.
    static std::minstd_rand random;
    return range.from + (range.to - range.from) * std::uniform_real_distribution<float>()(random);
}

static Vec2 Direction(float degrees) { return Transform::Of({}, degrees, {1, 1}) * Vec2{1, 0}; }

void Particles::Fields(FieldList& field) {
    Drawable::Fields(field);
    field("kind", kind_);
    field("sprite", sprite_);
    field("delay", delay_);
    field("manual", manual_);
}

void Particles::OnCreate() {
    looks_ = &ParticleKind::Get(kind_);
    if (sprite_.empty()) sprite_ = looks_->sprite;
    duration_ = looks_->duration;
    burst_ = looks_->burst;
}

void Particles::OnShow() {
    if (!manual_) Begin();
}

void Particles::OnHide() {
    plays_ = false;
    particles_.clear();
}

void Particles::Play() {
    for (Particles* each : object().GetInChildren<Particles>())
        if (each->Showing()) each->Begin();
}

void Particles::Begin() {
    // A new effect begins when it's shown, and again when its maker has aimed it: the particles of the first
    // time are dropped.
    if (plays_ && time_ == 0) particles_.clear();
    plays_ = true;
    time_ = -delay_;
    due_ = 0;
    if (delay_ <= 0) Emit(burst_);
    RequestRedraw();
}

void Particles::Stop() {
    for (Particles* each : object().GetInChildren<Particles>()) each->plays_ = false;
}

void Particles::SetShape(Vec2 scale, float degrees) { shape_ = Transform::Of({}, degrees, scale); }

void Particles::SetSpace(WeakRef<Object> space) {
    space_ = space;
    particles_.clear();
}

void Particles::Emit(int count) {
    const Transform place = Space().WorldTransform().Inverse() * object().WorldTransform();
    const auto along = [](const Transform& t, Vec2 way) { return t * way - Vec2{t.x, t.y}; };
    const float scale = std::hypot(place.a, place.b);
    for (int i = 0; i < count; ++i) {
        const Vec2 spread{Between({-1, 1}) * looks_->spread.x, Between({-1, 1}) * looks_->spread.y};
        const Vec2 at = shape_ * (looks_->at + spread);
        const float angle = Between(looks_->angle), away = std::hypot(at.x, at.y);
        Vec2 velocity = Direction(angle) * Between(looks_->speed);
        if (away > 0) velocity += at * (looks_->radial * radial_ / away);
        particles_.push_back({.at = place * at,
                              .velocity = along(place, velocity),
                              .floor = (place * Vec2{0, looks_->floor}).y,
                              .size = Between(looks_->size) * scale,
                              .rotation = Between(looks_->rotation),
                              .spin = Between(looks_->spin),
                              .age = 0,
                              .life = std::max(Between(looks_->life), 0.01f)});
    }
}

void Particles::OnFrame() {
    if (!plays_ && particles_.empty()) return;
    sinceMove_ += float(Clock::Delta()) * speed_;
    if (sinceMove_ < looks_->step) return;
    const float seconds = std::exchange(sinceMove_, 0);
    Move(seconds);
    if (plays_ && time_ < 0) {
        time_ = std::min(time_ + seconds, 0.f);
        if (time_ == 0) Emit(burst_);
    } else if (plays_) {
        due_ += looks_->rate * seconds;
        Emit(int(due_));
        due_ -= std::floor(due_);
        time_ += seconds;
        if (time_ >= duration_) {
            time_ = 0;
            plays_ = looks_->loop;
            if (plays_) Emit(burst_);
        }
    }
    RequestRedraw();
}

void Particles::Move(float seconds) {
    for (Particle& particle : particles_) {
        particle.age += seconds;
        particle.velocity.y += looks_->gravity * seconds;
        particle.velocity = particle.velocity * std::exp(-looks_->drag * seconds);
        particle.at += particle.velocity * seconds;
        particle.rotation += particle.spin * seconds;
        if (particle.at.y >= particle.floor || particle.velocity.y >= 0) continue;
        particle.at.y = particle.floor;
        particle.velocity = particle.velocity * Vec2{0.6f, -0.42f};
        particle.spin *= 0.5f;
    }
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
}

// ---- looks

/// Makes the picture of a particle that is one unit high.
void Particles::RebuildQuads() {
    revision_ = TexturePages::Revision();
    picture_.clear();
    const Picture sprite = Atlas::Common().Get(sprite_);
    if (!sprite) return;
    // Painted for a particle of average size, halfway through its life.
    const float height = (looks_->size.from + looks_->size.to) / 2 * (1 + std::max(looks_->grow, 1.f)) / 2;
    AddPicture(picture_, sprite, Rect::Around({}, sprite.size * (height / sprite.size.y)));
    for (Quad& quad : picture_)
        for (Vertex& corner : quad.corners) corner.at = corner.at * (1 / height);
}

Rect Particles::Bounds() const {
    if (particles_.empty()) return {};
    Rect area = Rect::Around(particles_.front().at, {});
    for (const Particle& particle : particles_) {
        const float reach =
            2 * particle.size * std::max(looks_->grow, 1.f); // pictures may be wider than high
        area = area.Including(Rect::Around(particle.at, {reach, reach}));
    }
    return Space().WorldTransform() * area;
}

void Particles::Draw(Canvas& canvas, float alpha) {
    if (revision_ != TexturePages::Revision()) RebuildQuads();
    quads_.clear();
    for (const Particle& particle : particles_) {
        const float part = particle.age / particle.life;
        const float size = particle.size * (1 + (looks_->grow - 1) * Eased(Ease::OutQuad, part));
        const float left = looks_->fade > 0 ? std::min((1 - part) / looks_->fade, 1.f) : 1;
        const SDL_Color color = ToBytes({1, 1, 1, left});
        float rotation = particle.rotation;
        if (looks_->ahead)
            rotation +=
                std::atan2(particle.velocity.y, particle.velocity.x) * 180 / std::numbers::pi_v<float> - 90;
        const Transform place = Transform::Of(particle.at, rotation, {size, size});
        for (Quad quad : picture_) {
            for (Vertex& corner : quad.corners) {
                corner.at = place * corner.at;
                corner.color = color;
            }
            quads_.push_back(quad);
        }
    }
    canvas.Draw(quads_, Space().WorldTransform(), GetColor().WithAlpha(alpha), false);
}
