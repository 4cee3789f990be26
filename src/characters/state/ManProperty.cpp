/*
 * Keeps a number within its limits while keyed factors scale its gains, its losses and its
 * maximum. AddVal applies the factor, lets SetThisVal limit the result, and then reports the step
 * to the callback and to the floating numbers. Loading works on a copy that replaces the object at
 * the very end, so a record that throws halfway changes nothing.
 */
#include "characters/state/ManProperty.h"

#include "characters/state/PlayerState.h"
#include "core/save/ArchiveManager.h"
#include "engine/scene/Fields.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace seaside {

namespace {

// NaN has to be stopped here: its comparisons are false, so it would pass through the limits of
// SetThisVal unchanged.
float ReadNumber(const Json& json, const char* key) {
  const float value = json.At(key).AsFloat();
  if (!std::isfinite(value)) throw std::runtime_error(std::string("\"") + key + "\" is out of all bounds");
  return value;
}

}  // namespace

// The changes are added up, not multiplied: two changes of 0.2 give 1.4, not 1.44. Without changes
// the factor is 1.
float ManProperty::Ratio(float RatioChange::*part) const {
  float ratio = 1;
  for (const auto& [key, change] : _ratioChangeDict) ratio += change.*part;
  return ratio;
}
float ManProperty::addValRatio() const { return Ratio(&RatioChange::_changeAddRatioVal); }
float ManProperty::deleteValRatio() const { return Ratio(&RatioChange::_changeDeleteRatioVal); }
float ManProperty::MaxVal() const { return _maxVal * Ratio(&RatioChange::_changeMaxValRatio); }

// The maximum is applied last, so it wins if the factors push it below the minimum.
void ManProperty::SetThisVal(float value) { _thisVal = std::min(std::max(value, _minVal), MaxVal()); }

void ManProperty::AddVal(float val, bool playEffect, bool playStepEffect) {
  const int before = ThisValInt();
  // A factor below zero counts as zero, so that changes can't turn a loss into a gain.
  const float change = std::max(val > 0 ? addValRatio() : deleteValRatio(), 0.f) * val;
  SetThisVal(_thisVal + change);
  // Measured after the limits, so a gain at the maximum gives no step. A loss of 1 with a factor
  // of 1.5 takes 50.6 to 49.1, which is a step of -1.
  const int step = ThisValInt() - before;
  if (step != 0 && _valChangeFunc) _valChangeFunc(step);

  // The whole change is shown as it was before the limits. If it is less than one, the step can be
  // shown instead: 0.5 added to 10.7 shows 1, as the value reaches 11.2.
  const int shown = playEffect && Truncate(change) != 0 ? Truncate(change) : playStepEffect ? step : 0;
  if (shown != 0 && _pawn && _pawn->IsPlayer()) _pawn->AddPawnWordEffect(_propertyId, shown);
}

void ManProperty::AddRatioChange(std::string_view key, RatioChange change) {
  if (!_ratioChangeDict.Has(key)) _ratioChangeDict.Set(key, change);
}

Json ManProperty::ToJson() const {
  Json changes = Json::MakeArray();
  for (const auto& [key, change] : _ratioChangeDict)
    changes.Push(Json::MakeObject({{"key", key},
                                   {"change_add_ratio", change._changeAddRatioVal},
                                   {"change_delete_ratio", change._changeDeleteRatioVal},
                                   {"change_maxval_ratio", change._changeMaxValRatio}}));
  return Json::MakeObject({{"min", _minVal},
                           {"max", _maxVal},
                           {"this_val", _thisVal},
                           {"change_ratio_dict", std::move(changes)}});
}

void ManProperty::FromJson(const Json& json) {
  ManProperty read = *this;
  // Older saves hold bounds that were wrong.
  if (ArchiveManager::instance && ArchiveManager::instance->CheckHasUpdateTag("property_max_val_bug_fix")) {
    read._minVal = ReadNumber(json, "min");
    read._maxVal = ReadNumber(json, "max");
  }
  read._ratioChangeDict.Clear();
  for (const Json& change : json.At("change_ratio_dict").Items())
    read.AddRatioChange(change.At("key").AsText(),
                        {ReadNumber(change, "change_add_ratio"), ReadNumber(change, "change_delete_ratio"),
                         ReadNumber(change, "change_maxval_ratio")});
  // Comes after the bounds and the factors, because the limit depends on both. It doesn't call
  // `_valChangeFunc`, so loading isn't reported as a change.
  read.SetThisVal(ReadNumber(json, "this_val"));
  *this = std::move(read);
}

void ManProperty::Describe(Fields& fields) {
  fields("min", _minVal);
  fields("max", _maxVal);
  fields("value", _thisVal);
  fields("propertyId", _propertyId);
}

}  // namespace seaside
