#pragma once
#include "engine/base/Random.h"
#include "engine/draw/Curve.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Picture.h"

#include <cstdint>
#include <vector>

namespace seaside {

// Many small pictures that move and fade: bubbles, sparks, rain. It starts when its object becomes active. A
// particle's position is calculated from its age, so invisible particles cost nothing.
class ParticleSystem : public Drawable {
 public:
  void Play();  // from the start
  void Stop();  // existing particles continue to their end
  bool IsPlaying() const;

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;
  void OnEnable() override;

 protected:
  struct Particle {
    double born;
    float life;
    Vec2 position, speed;  // at the start; relative to the object if `_follows` is set
    float size, angle, spin;
  };
  virtual bool Admit(Particle&) { return true; }  // can change a new particle, or refuse it

 private:
  void Emit(double now);
  void Add(double born, Vec2 origin);
  Vec2 PositionOf(const Particle& particle, float age) const;
  float Roll(Vec2 range);  // uses separate random numbers, so that particles never influence the game

  const Picture* _picture = nullptr;
  float _rate = 10;                // particles in a second
  int _burst = 0;                  // the number of particles at the start
  float _duration = 0;             // plays once for this many seconds; 0 means without an end
  Vec2 _life{1, 1};                // this and the following: from, to
  Vec2 _speed{1, 1};               // units a second
  Vec2 _angle{90, 90};             // degrees; 90 is up
  Vec2 _spin;                      // degrees a second
  Vec2 _particleSize{0.2f, 0.2f};  // units, the longer side
  Vec2 _area;                      // the particles start in a box of this size around the object
  float _gravity = 0;              // in units per second, each second
  Curve _sizeOverLife;
  Gradient _colorOverLife;
  bool _follows = false;  // existing particles move with the object
  bool _turns = false;    // turns the picture in the direction of the movement
  bool _isAdditive = false, _isUnlit = false;

  std::vector<Particle> _particles;
  double _start = 0, _end = 0, _seen = 0;  // _seen: all particles that started before this time exist
  Vec2 _seenAt;
  float _owed = 0;
  Lcg _chance{1};
};

}  // namespace seaside
