#pragma once
#include "engine/draw/Curve.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Picture.h"

#include <cstdint>
#include <vector>

namespace seaside {

// Many small pictures that rise, fall and fade: bubbles, sparks, rain. Starts whenever its object becomes
// active. Where each one is follows from its age, so that it costs nothing while no camera looks.
class ParticleSystem : public Drawable {
 public:
  void Play();  // from the start
  void Stop();  // those in the air finish their way
  bool IsPlaying() const;

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;
  void OnEnable() override;

 private:
  struct Particle {
    double born;
    float life;
    Vec2 position, speed;  // at birth; in the world, or around the object when they follow it
    float size, angle, spin;
  };
  void Bear(double now);
  void Add(double born, Vec2 origin);
  Vec2 PositionOf(const Particle& particle, float age) const;
  float Roll(Vec2 range);  // chance of its own: what is seen never changes what happens

  const Picture* _picture = nullptr;
  float _rate = 10;                // a second
  int _burst = 0;                  // at once, at the start
  float _duration = 0;             // plays once for so many seconds; 0 goes on
  Vec2 _life{1, 1};                // this and what follows: from, to
  Vec2 _speed{1, 1};               // units a second
  Vec2 _angle{90, 90};             // degrees; 90 is up
  Vec2 _spin;                      // degrees a second
  Vec2 _particleSize{0.2f, 0.2f};  // units, the longer side
  Vec2 _area;                      // where they start: a box of this size around the object
  float _gravity = 0;              // units a second, each second
  Curve _sizeOverLife;
  Gradient _colorOverLife;
  bool _follows = false;  // those in the air move with the object
  bool _turns = false;    // the picture looks where it flies
  bool _isAdditive = false, _isUnlit = false;

  std::vector<Particle> _particles;
  double _start = 0, _end = 0, _seen = 0;  // _seen: all born before then are there
  Vec2 _seenAt;
  float _owed = 0;
  uint32_t _chance = 1;
};

}  // namespace seaside
