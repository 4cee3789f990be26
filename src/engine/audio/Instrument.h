#pragma once
#include "engine/base/Vector.h"

#include <cstdint>
#include <vector>

namespace seaside {

class Fields;

// What a note is made of. Everything is 0 unless the content says otherwise.
struct Instrument {
  // What sounds, and how much of each
  float sine = 0, triangle = 0, saw = 0, square = 0, noise = 0;
  float string = 0;            // plucked; `ring` and `soft` shape it
  std::vector<Vec3> partials;  // struck bells and wood: [times the pitch, how much, seconds until it is gone]

  float ring = 2;          // seconds until a string is gone
  float soft = 0.4f;       // 0 steel, 1 felt
  float detune = 0;        // cents between three copies of the waves
  float vibrato = 0;       // cents
  float vibratoSpeed = 5;  // times a second
  float tremolo = 0;       // 0 to 1
  float tremoloSpeed = 5;
  float bend = 0;  // semitones from which the waves come to their pitch
  float bendSeconds = 0.1f;

  // Filters, in Hz. The low-pass moves to `lowpassTo` and reaches it after `sweep` seconds.
  float lowpass = 0, lowpassTo = 0, sweep = 0.2f, highpass = 0;
  float resonance = 0;  // 0 to 1

  // Loudness in time, in seconds; `sustain` is the share that stays after `decay`
  float attack = 0.002f, decay = 0, sustain = 1, release = 0.1f;

  // Its place in the mix
  float gain = 1;
  float pan = 0;    // -1 left, 1 right
  float far = 1;    // its share of the room
  float strum = 0;  // seconds between the notes of a chord
  float octave = 0;

  void Describe(Fields& fields);
  // One note as samples, without its release. Pitches count semitones, 69 is the A of 440 Hz. Any thread.
  std::vector<float> Play(float pitch, float glidesTo, double seconds, uint32_t seed) const;
};

}  // namespace seaside
