/*
 * Creates particles when it is drawn and works out where they are from their age. Play clears
 * everything and adds the burst; after that, Draw calls Emit, which adds what has become due since
 * the last time and drops what has outlived its life, and then builds four vertices for each
 * visible particle. `_seen` and `_seenAt` remember when and where Emit last ran, so a gap between
 * draws is filled afterwards.
 */
#include "engine/draw/ParticleSystem.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"

#include <limits>
#include <numbers>

namespace seaside {

namespace {

REGISTER_COMPONENT(ParticleSystem);
// Four vertices for each make 16000, which 16-bit indices can still count.
constexpr size_t kMost = 4000;  // in the air at once
constexpr double kEver = std::numeric_limits<double>::infinity();

double Now() { return Time::IsRunning() ? Time::instance().Now() : 0; }
Vec2 Toward(float degrees) {
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  return {std::cos(angle), std::sin(angle)};
}

}  // namespace

void ParticleSystem::OnEnable() {
  Drawable::OnEnable();
  Play();
}

void ParticleSystem::Play() {
  _particles.clear();
  _start = _seen = Now();
  _end = _duration > 0 ? _start + _duration : kEver;
  _seenAt = Host().Position();
  _owed = 0;
  for (int i = 0; i < _burst; ++i) Add(_start, _seenAt);
}

// Never moves the end to a later time, so stopping a system that has already run out changes
// nothing.
void ParticleSystem::Stop() { _end = std::min(_end, Now()); }

// A particle born right at the end can still live for the longest life. Without an end the sum
// stays infinite.
bool ParticleSystem::IsPlaying() const { return IsActive() && Now() < _end + _life.y; }

float ParticleSystem::Roll(Vec2 range) {
  // The divisor is 2^24, up to which a float holds every whole number exactly.
  return Lerp(range.x, range.y, static_cast<float>(_chance.Next() >> 8) / 16777216.f);
}

void ParticleSystem::Add(double born, Vec2 origin) {
  if (_particles.size() >= kMost) return;
  Particle particle;
  particle.born = born;
  particle.life = std::max(Roll(_life), 0.01f);
  particle.position = {Roll({-_area.x / 2, _area.x / 2}), Roll({-_area.y / 2, _area.y / 2})};
  particle.speed = Toward(Roll(_angle)) * Roll(_speed);
  particle.size = Roll(_particleSize);
  particle.angle = _spin == Vec2{} ? 0 : Roll({0, 360});
  particle.spin = Roll(_spin);
  // These particles stay in the world and no longer depend on the object once they are born, so
  // its place, direction and size are applied now. For those that follow, Draw applies them each
  // time.
  if (!_follows) {
    const Affine& place = Host().ToWorld();
    particle.position = origin + place.ApplyDirection(particle.position);
    particle.speed = place.ApplyDirection(particle.speed);
    particle.size *= std::abs(Host().Scale().y);
  }
  // Comes last, so that Admit sees the final values, in the world or relative to the object.
  if (Admit(particle)) _particles.push_back(particle);
}

// All particles since it was last seen, on the way that the object took meanwhile.
void ParticleSystem::Emit(double now) {
  const Vec2 here = Host().Position();
  // After a minute out of view with a longest life of 1 second, only the last second is made up
  // for. After Stop, `until` lies before `from` and nothing more is added.
  const double until = std::min(now, _end), from = std::max(_seen, now - _life.y);  // older ones are gone
  if (until > from && _rate > 0) {
    const double last = _seen;
    // Fractions carry over: at a rate of 10 and 60 frames a second, each frame owes a sixth of a
    // particle, and about every sixth frame adds one.
    _owed += static_cast<float>(until - from) * _rate;
    const int count = Truncate(_owed);
    _owed -= static_cast<float>(count);
    for (int i = 0; i < count; ++i) {
      // Spreads the births evenly, so they don't come in clumps: two in 0.2 seconds are born after
      // 0.1 and 0.2.
      const double born = from + (until - from) * (i + 1) / count;
      // The way is measured from the last time seen, not from `from`, because `_seenAt` belongs to
      // that time.
      Add(born, Lerp(_seenAt, here, static_cast<float>((born - last) / std::max(now - last, 1e-6))));
    }
  }
  _seen = now;
  _seenAt = here;
  std::erase_if(_particles, [now](const Particle& particle) { return now - particle.born >= particle.life; });
}

Vec2 ParticleSystem::PositionOf(const Particle& particle, float age) const {
  return particle.position + particle.speed * age + Vec2{0, -_gravity * age * age / 2};
}

// Assumes the worst case of every range instead of looking at the particles, because those that
// are due don't exist until Draw. In the world it includes the last place too, as new ones appear
// along the way from there.
Box ParticleSystem::Bounds() const {
  const Vec2 scale = Host().Scale(), here = Host().Position();
  const float largest = std::max(std::abs(scale.x), std::abs(scale.y));
  const float flight = std::max(std::abs(_speed.x), std::abs(_speed.y)) * _life.y * largest;
  const float fall = std::abs(_gravity) * _life.y * _life.y / 2;
  const float reach = Length(_area) / 2 * largest + flight + fall + _particleSize.y * largest;
  Box bounds{here, here};
  if (!_follows) bounds.Include(_seenAt);
  return {bounds.min - Vec2{reach, reach}, bounds.max + Vec2{reach, reach}};
}

void ParticleSystem::Draw(Painter& painter, Color light) {
  const double now = Now();
  Emit(now);
  if (_particles.empty()) return;
  const Picture& picture = _picture ? *_picture : Pictures::instance().Get("white");
  // Half the extent for a longer side of 1: a picture of 64 by 32 gives 0.5 by 0.25.
  const Vec2 shape = picture.size * (0.5f / std::max(picture.size.x, picture.size.y));
  const Color tint = Tint() * (_isUnlit || _isAdditive ? Color{1, 1, 1, light.a} : light);
  const Affine place = _follows ? Host().ToWorld() : Affine();
  std::vector<Vertex> vertices;
  std::vector<uint16_t> indices;
  vertices.reserve(_particles.size() * 4);
  indices.reserve(_particles.size() * 6);
  for (const Particle& particle : _particles) {
    const auto age = static_cast<float>(now - particle.born);
    const float share = age / particle.life;
    const Color color = _colorOverLife.At(share) * tint;
    const Vec2 half = shape * (particle.size * _sizeOverLife.At(share));
    if (color.a <= 0 || half.x <= 0) continue;
    const Vec2 at = PositionOf(particle, age);
    // The speed at this age, which is the derivative of PositionOf; both must change together.
    const Vec2 flight = particle.speed + Vec2{0, -_gravity * age};
    Vec2 right = _turns && Length(flight) > 0 ? flight * (1 / Length(flight))
                                              : Toward(particle.angle + particle.spin * age);
    const Vec2 up = Vec2{-right.y, right.x} * half.y;
    right = right * half.x;
    const auto first = static_cast<uint16_t>(vertices.size());
    // The lower corners get v = 1, because y points up in the world and down in the picture.
    vertices.push_back({place.Apply(at - right - up), {0, 1}, color});
    vertices.push_back({place.Apply(at + right - up), {1, 1}, color});
    vertices.push_back({place.Apply(at + right + up), {1, 0}, color});
    vertices.push_back({place.Apply(at - right + up), {0, 0}, color});
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<uint16_t>(first + corner));
  }
  if (!vertices.empty())
    painter.Triangles(picture, vertices, indices, _isAdditive ? Blend::Add : Blend::Normal);
}

void ParticleSystem::Describe(Fields& fields) {
  Drawable::Describe(fields);
  fields("sprite", _picture);
  fields("rate", _rate);
  fields("burst", _burst);
  fields("duration", _duration);
  fields("life", _life);
  fields("speed", _speed);
  fields("angle", _angle);
  fields("spin", _spin);
  fields("size", _particleSize);
  fields("area", _area);
  fields("gravity", _gravity);
  fields("sizeOverLife", _sizeOverLife);
  fields("colorOverLife", _colorOverLife);
  fields("follows", _follows);
  fields("turns", _turns);
  fields("additive", _isAdditive);
  fields("unlit", _isUnlit);
  fields.Call("Play", [this] { Play(); });
  fields.Call("Stop", [this] { Stop(); });
}

}  // namespace seaside
