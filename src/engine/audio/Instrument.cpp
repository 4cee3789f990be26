/*
 * Synthesizes one note as a row of mono samples. Play makes the row and lets each source that the
 * instrument uses add to it: wavetables, struck partials, a plucked string and noise. Then the
 * filters and the envelope change the sum in place. Gain, pan, reverb and release are left to the
 * caller, who has to ask for enough seconds to include the release. The seed decides all chance,
 * so equal arguments give equal samples.
 */
#include "engine/audio/Instrument.h"

#include "engine/audio/Sound.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace seaside {

namespace {

constexpr int kRate = Sound::kRate;
constexpr double kTurn = 2 * std::numbers::pi;
constexpr size_t kBlock = 32;   // samples between changes of pitch and filter
constexpr int kTableBits = 11;  // a wave's period in samples
constexpr int kTable = 1 << kTableBits;
constexpr double kGone = 6.907755;  // e to the minus this is a thousandth: not heard any more

double Frequency(double pitch) { return 440 * std::exp2((pitch - 69) / 12); }

// A chance of its own for each note, the same in every run.
struct Noise {
  Lcg numbers;
  float operator()() {
    return static_cast<float>(static_cast<int32_t>(numbers.Next())) * (1.f / 2147483648.f);
  }
};

// The language builds a local static once, even if several threads arrive together.
const std::array<float, kTable>& SineTable() {
  static const std::array<float, kTable> table = [] {
    std::array<float, kTable> sine;
    for (int i = 0; i < kTable; ++i) sine[i] = static_cast<float>(std::sin(kTurn * i / kTable));
    return sine;
  }();
  return table;
}

// A wavetable: one period of the mixed waves, built from as many harmonics as the pitch leaves room for.
using Period = std::array<float, kTable + 1>;
void Build(const Instrument& instrument, double frequency, Period& period) {
  const auto& sine = SineTable();
  // At 440 Hz this gives 27 harmonics, the highest at 11880 Hz; from 250 Hz down the limit of 48
  // holds. Harmonics above half the sample rate would fold back as false tones.
  const int most = std::clamp(static_cast<int>(12000 / frequency), 1, 48);
  period.fill(0);
  for (int h = 1; h <= most; ++h) {
    const float n = static_cast<float>(h);
    float level = instrument.saw * 0.6f / n;
    if (h == 1) level += instrument.sine;
    if (h % 2 == 1)
      level += instrument.square * 0.8f / n + instrument.triangle * (h % 4 == 1 ? 0.9f : -0.9f) / (n * n);
    if (level == 0) continue;
    // Harmonic h walks through the sine h entries at a time. The mask wraps the index, which works
    // because the table's size is a power of two.
    for (int i = 0; i < kTable; ++i) period[i] += level * sine[(i * h) & (kTable - 1)];
  }
  // The extra entry lets the interpolation read one place past the last index without wrapping.
  period[kTable] = period[0];
}

void AddWaves(const Instrument& instrument, double pitch, double goal, double seconds, uint32_t seed,
              std::vector<float>& out) {
  Period period;
  // The highest pitch of a slide sets the number of harmonics, since one table serves the whole
  // note.
  Build(instrument, Frequency(std::max({pitch, goal, pitch + instrument.bend})), period);
  const int copies = instrument.detune != 0 ? 3 : 1;
  uint32_t phase[3];
  Noise noise{seed};
  for (uint32_t& start : phase) start = copies == 1 ? 0 : static_cast<uint32_t>(noise() * 2e9f);
  const bool moves = pitch != goal || instrument.bend != 0 || instrument.vibrato != 0;
  uint32_t step[3] = {};
  for (size_t begin = 0; begin < out.size(); begin += kBlock) {
    if (begin == 0 || moves) {
      const double time = static_cast<double>(begin) / kRate;
      double now = pitch + (goal - pitch) * std::min(1.0, time / seconds);
      // The offset fades exponentially: after `bendSeconds` a twentieth of it is left.
      if (instrument.bend != 0) now += instrument.bend * std::exp(-3 * time / instrument.bendSeconds);
      if (instrument.vibrato != 0)  // comes in slowly, as a player's does
        now += instrument.vibrato / 100 * std::min(1.0, time * 2) *
               std::sin(kTurn * instrument.vibratoSpeed * time);
      for (int i = 0; i < copies; ++i) {
        const double cents = copies == 1 ? 0 : (i - 1) * instrument.detune;
        // The full range of 32 bits stands for one period, so the phase wraps by itself when it
        // overflows. The limit keeps the pitch below half the sample rate.
        step[i] = static_cast<uint32_t>(std::min(0.49, Frequency(now + cents / 100) / kRate) * 4294967296.0);
      }
    }
    const size_t end = std::min(begin + kBlock, out.size());
    const float level = copies == 1 ? 1.f : 0.5f;
    for (int copy = 0; copy < copies; ++copy) {
      uint32_t at = phase[copy];
      for (size_t i = begin; i < end; ++i) {
        // The upper 11 bits choose the table entry, the lower 21 tell how far it is to the next.
        const uint32_t index = at >> (32 - kTableBits);
        const float part =
            static_cast<float>(at & ((1u << (32 - kTableBits)) - 1)) * (1.f / (1u << (32 - kTableBits)));
        out[i] += level * (period[index] + (period[index + 1] - period[index]) * part);
        at += step[copy];
      }
      phase[copy] = at;
    }
  }
}

// Modal synthesis: each partial is a resonator that was struck once. Two products a sample, four partials
// side by side.
void AddPartials(const Instrument& instrument, double pitch, std::vector<float>& out) {
  const double frequency = Frequency(pitch);
  for (size_t first = 0; first < instrument.partials.size(); first += 4) {
    double turn[4] = {}, loss[4] = {}, last[4] = {}, before[4] = {};
    double longest = 0;
    for (size_t i = 0; i < 4 && first + i < instrument.partials.size(); ++i) {
      const Vec3 partial = instrument.partials[first + i];
      const double angle = kTurn * frequency * partial.x / kRate;
      // A partial too close to half the sample rate, or without a duration, keeps its zeros and
      // stays silent.
      if (angle >= 0.9 * std::numbers::pi || partial.z <= 0) continue;
      const double fade = std::exp(-kGone / (partial.z * kRate));
      turn[i] = 2 * fade * std::cos(angle);
      loss[i] = fade * fade;
      last[i] = 0;
      // The value before the first sample is chosen so that the resonator starts at 0 and then
      // gives loudness * fade^n * sin(n * angle), with no click at the beginning.
      before[i] = -partial.y * std::sin(angle) / fade;
      longest = std::max<double>(longest, partial.z);
    }
    // At 1.2 times its duration the longest partial of the four is down to about a quarter of a
    // thousandth, so the rest is skipped.
    const size_t end = std::min(out.size(), static_cast<size_t>(longest * 1.2 * kRate));
    for (size_t n = 0; n < end; ++n) {
      double sum = 0;
      for (int i = 0; i < 4; ++i) {
        sum += last[i];
        const double next = turn[i] * last[i] - loss[i] * before[i];
        before[i] = last[i];
        last[i] = next;
      }
      out[n] += static_cast<float>(sum);
    }
  }
}

// Karplus-Strong: a wave runs along the string and loses a little, its highs first, each time it comes by.
void AddString(const Instrument& instrument, double pitch, uint32_t seed, std::vector<float>& out) {
  const double frequency = Frequency(pitch);
  const float smooth = 0.08f + 0.42f * Clamp01(instrument.soft);
  const double period = kRate / frequency - smooth;  // the smoothing holds the wave back by that much
  // The line holds whole samples and an allpass supplies the rest, which the 0.3 keeps between 0.3
  // and 1.3 at ordinary pitches. A period of 100.5 gives 100 and 0.5, one of 100.1 gives 99 and
  // 1.1. Without this, high notes would be out of tune.
  const size_t length = std::max<size_t>(2, static_cast<size_t>(period - 0.3));
  const float rest = static_cast<float>(period - static_cast<double>(length));
  const float tune = (1 - rest) / (1 + rest);
  // The wave comes by `frequency` times a second, so these losses multiply to a thousandth after
  // `ring` seconds.
  const float loss = static_cast<float>(std::exp(-kGone / (frequency * std::max(0.05f, instrument.ring))));
  // Pulled aside near its end and let go, with a touch of nail.
  std::vector<float> line(length);
  Noise noise{seed};
  constexpr double kPulledAt = 0.22;
  const float soft = Clamp01(instrument.soft), scratch = 0.25f * (1 - soft);
  float mean = 0;
  for (size_t i = 0; i < length; ++i) {
    const double x = (static_cast<double>(i) + 0.5) / static_cast<double>(length);
    const double place = x < kPulledAt ? x / kPulledAt : (1 - x) / (1 - kPulledAt);
    const double speed = x < kPulledAt ? 1 - kPulledAt : -kPulledAt;  // has more highs than the place
    line[i] =
        Lerp(static_cast<float>(1.2 * speed), static_cast<float>(2 * place - 1), soft) + scratch * noise();
    mean += line[i] / static_cast<float>(length);
  }
  // A constant part is no tone and would push the whole note off zero.
  for (float& value : line) value -= mean;
  float last = 0, allpassIn = 0, allpassOut = 0;
  size_t at = 0;
  for (float& sample : out) {
    const float value = line[at];
    sample += instrument.string * value;
    const float smoothed = loss * ((1 - smooth) * value + smooth * last);
    last = value;
    allpassOut = tune * (smoothed - allpassOut) + allpassIn;
    allpassIn = smoothed;
    line[at] = allpassOut;
    if (++at == length) at = 0;
  }
}

// Two-pole low-pass (a state-variable filter) and one-pole high-pass.
void Filter(const Instrument& instrument, std::vector<float>& out) {
  if (instrument.lowpass > 0) {
    const double from = instrument.lowpass, to = instrument.lowpassTo > 0 ? instrument.lowpassTo : from;
    // Resonance 1 still leaves a twentieth of the damping, so the filter rings but dies away.
    const float damping = 1.42f * (1 - 0.95f * Clamp01(instrument.resonance));
    float low = 0, band = 0, a1 = 0, a2 = 0, a3 = 0;
    for (size_t begin = 0; begin < out.size(); begin += kBlock) {
      const double share =
          std::min(1.0, static_cast<double>(begin) / kRate / std::max(0.001f, instrument.sweep));
      if (begin == 0 || (from != to && share < 1)) {
        // The sweep moves in equal ratios, as the ear hears pitch: halfway from 400 to 1600 Hz it
        // is at 800. The upper limit stays below half the sample rate, where the tangent grows
        // without bound.
        const double cut = std::clamp(from * std::pow(to / from, share), 20.0, 0.45 * kRate);
        const float g = static_cast<float>(std::tan(std::numbers::pi * cut / kRate));
        a1 = 1 / (1 + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
      }
      const size_t end = std::min(begin + kBlock, out.size());
      for (size_t i = begin; i < end; ++i) {
        const float v3 = out[i] - low;
        const float v1 = a1 * band + a2 * v3;
        const float v2 = low + a2 * band + a3 * v3;
        band = 2 * v1 - band;
        low = 2 * v2 - low;
        out[i] = v2;
      }
    }
  }
  if (instrument.highpass > 0) {
    // A one-pole low-pass follows the slow part of the signal, and subtracting it leaves the
    // highs.
    const float part = static_cast<float>(1 - std::exp(-kTurn * instrument.highpass / kRate));
    float low = 0;
    for (float& sample : out) {
      low += part * (sample - low);
      sample -= low;
    }
  }
}

// The envelope, and the tremolo on top.
void Shape(const Instrument& instrument, std::vector<float>& out) {
  const size_t attack = std::min(out.size(), static_cast<size_t>(instrument.attack * kRate));
  for (size_t i = 0; i < attack; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(attack);
    // Rises in an S-curve that is flat at both ends, so neither the start nor the join to the
    // decay has a corner.
    out[i] *= share * share * (3 - 2 * share);
  }
  if (instrument.decay > 0) {
    // After `decay` seconds about 2 percent of the way down to `sustain` remains.
    const float fade = static_cast<float>(std::exp(-4 / (instrument.decay * kRate)));
    float rest = 1;
    for (size_t i = attack; i < out.size(); ++i) {
      out[i] *= instrument.sustain + (1 - instrument.sustain) * rest;
      rest *= fade;
    }
  }
  // Swings between full loudness and 1 - `tremolo`, beginning at full: 0.4 goes down to 0.6 and
  // back.
  if (instrument.tremolo > 0) {
    const double angle = kTurn * instrument.tremoloSpeed / kRate;
    for (size_t i = 0; i < out.size(); ++i)
      out[i] *=
          1 - instrument.tremolo * 0.5f * static_cast<float>(1 - std::cos(angle * static_cast<double>(i)));
  }
}

}  // namespace

void Instrument::Describe(Fields& fields) {
  FIELDS(sine, triangle, saw, square, noise, string, partials, ring, soft, detune, vibrato, vibratoSpeed,
         tremolo, tremoloSpeed, bend, bendSeconds, lowpass, lowpassTo, sweep, highpass, resonance, attack,
         decay, sustain, release, gain, pan, far, strum, octave);
}

std::vector<float> Instrument::Play(float pitch, float glidesTo, double seconds, uint32_t seed) const {
  std::vector<float> out(static_cast<size_t>(seconds * kRate));
  // Only the waves can glide; partials and the string stay at the first pitch.
  const double from = pitch + 12 * octave, to = glidesTo + 12 * octave;
  if (sine + triangle + saw + square > 0) AddWaves(*this, from, to, seconds, seed, out);
  if (!partials.empty()) AddPartials(*this, from, out);
  if (string > 0) AddString(*this, from, seed, out);
  if (noise > 0) {
    Noise next{seed};
    for (float& sample : out) sample += noise * next();
  }
  Filter(*this, out);
  // Comes after the filters, so that the envelope also covers their ringing.
  Shape(*this, out);
  return out;
}

}  // namespace seaside
