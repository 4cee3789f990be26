#pragma once
#include "engine/base/Json.h"
#include "engine/base/Numbers.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

#include <functional>
#include <string>
#include <string_view>

namespace seaside {

class Fields;
class PlayerState;

// One bounded value of a character, like its energy. Clothes, skills and states scale what it gains and loses
// and how much it can hold, each under a key of its own.
class ManProperty {
 public:
  using PropertyValChangeFunc = std::function<void(int)>;
  struct RatioChange {
    float _changeAddRatioVal = 0, _changeDeleteRatioVal = 0, _changeMaxValRatio = 0;  // 0.2: a fifth more
  };

  ManProperty() = default;
  ManProperty(float min, float max, float value, std::string propertyId = "")
      : _propertyId(std::move(propertyId)), _thisVal(value), _minVal(min), _maxVal(max) {}

  Ref<PlayerState> _pawn;                // none for plain ratios
  std::string _propertyId;               // the picture of its floating numbers; empty: it shows none
  PropertyValChangeFunc _valChangeFunc;  // hears by how much the whole number changed

  float ThisVal() const { return _thisVal; }
  int ThisValInt() const { return Truncate(_thisVal); }
  void SetThisVal(float value);  // kept within the bounds
  float MinVal() const { return _minVal; }
  int MinValInt() const { return Truncate(_minVal); }
  void SetMinVal(float value) { _minVal = value; }
  float MaxVal() const;  // with all ratios
  int MaxValInt() const { return Truncate(MaxVal()); }
  void SetMaxVal(float value) { _maxVal = value; }  // before the ratios
  float addValRatio() const;
  float deleteValRatio() const;

  // Changes it by `val` times the ratio for gains or losses. For the player's own values a number may float
  // up: with `playEffect` the change asked for, with `playStepEffect` a step from one whole number to
  // another.
  void AddVal(float val, bool playEffect = false, bool playStepEffect = false);

  // The value itself stays as it is until it changes next. A key that is taken keeps its first change.
  void AddRatioChange(std::string_view key, RatioChange change);
  void RemoveRatioChange(std::string_view key) { _ratioChangeDict.Remove(key); }

  Json ToJson() const;
  void FromJson(const Json& json);
  void Describe(Fields& fields);

 private:
  float Ratio(float RatioChange::*part) const;

  float _thisVal = 0, _minVal = 0, _maxVal = 0;
  OrderedMap<std::string, RatioChange> _ratioChangeDict;
};

}  // namespace seaside
