#pragma once
#include "engine/base/Vector.h"

#include <cstdint>
#include <vector>

namespace seaside {

class Fields;

// The sound of an instrument. All values are 0 unless the content sets them.
struct Instrument {
  // The sources of the sound, and the loudness of each
  float sine = 0, triangle = 0, saw = 0, square = 0, noise = 0;
  float string = 0;            // a plucked string; see `ring` and `soft`
  std::vector<Vec3> partials;  // for bells and wood: [factor for the pitch, loudness, duration in seconds]

  float ring = 2;          // the duration of a plucked string in seconds
  float soft = 0.4f;       // 0: hard like steel, 1: soft like felt
  float detune = 0;        // the difference between three copies of the wave, in cents
  float vibrato = 0;       // the strength in cents
  float vibratoSpeed = 5;  // how often in a second
  float tremolo = 0;       // the strength from 0 to 1
  float tremoloSpeed = 5;
  float bend = 0;  // each note starts this many semitones off and slides to its pitch
  float bendSeconds = 0.1f;

  // Filters, in Hz. The low-pass filter changes to `lowpassTo` within `sweep` seconds.
  float lowpass = 0, lowpassTo = 0, sweep = 0.2f, highpass = 0;
  float resonance = 0;  // 0 to 1

  // The loudness over time, in seconds. `sustain` is the share that remains after `decay`
  float attack = 0.002f, decay = 0, sustain = 1, release = 0.1f;

  // The position in the mix
  float gain = 1;
  float pan = 0;    // -1 left, 1 right
  float far = 1;    // the strength of the reverb
  float strum = 0;  // seconds between the notes of a chord
  float octave = 0;

  void Describe(Fields& fields);
  // Calculates one note without its release. Pitches are in semitones; 69 is A at 440 Hz. Can be called on
  // any thread.
  std::vector<float> Play(float pitch, float glidesTo, double seconds, uint32_t seed) const;
};

}  // namespace seaside
