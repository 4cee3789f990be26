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

// A value of a character with a lower and an upper limit, such as the energy. Clothes, skills and states can
// scale its gains, its losses and its maximum; each of them uses its own key.
class ManProperty {
 public:
  using PropertyValChangeFunc = std::function<void(int)>;
  struct RatioChange {
    // 0.2 means a fifth more.
    float _changeAddRatioVal = 0, _changeDeleteRatioVal = 0, _changeMaxValRatio = 0;
  };

  ManProperty() = default;
  ManProperty(float min, float max, float value, std::string propertyId = "")
      : _propertyId(std::move(propertyId)), _thisVal(value), _minVal(min), _maxVal(max) {}

  Ref<PlayerState> _pawn;                // none for plain factors
  std::string _propertyId;               // the picture of the floating numbers; empty: no numbers
  PropertyValChangeFunc _valChangeFunc;  // called with the change of the whole number

  float ThisVal() const { return _thisVal; }
  int ThisValInt() const { return Truncate(_thisVal); }
  void SetThisVal(float value);  // limited to the bounds
  float MinVal() const { return _minVal; }
  int MinValInt() const { return Truncate(_minVal); }
  void SetMinVal(float value) { _minVal = value; }
  float MaxVal() const;  // with all factors
  int MaxValInt() const { return Truncate(MaxVal()); }
  void SetMaxVal(float value) { _maxVal = value; }  // without the factors
  float addValRatio() const;
  float deleteValRatio() const;

  // Changes the value by `val` times the factor for gains or losses. For the player's own values a number can
  // float up: `playEffect` shows the whole change, `playStepEffect` shows each step to another whole number.
  void AddVal(float val, bool playEffect = false, bool playStepEffect = false);

  // The value itself isn't adjusted until its next change. A second change with the same key is ignored.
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
