/*
 * Answers a set of dialogue calls with neutral results. Functions without a result do nothing,
 * yes-or-no questions get false, and makers of an option or a page return a plain new one.
 * Functions that return a people handler give one that does nothing when called.
 */
#include "dialog/FeatureDialogGroup.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/PeopleDialogGenerator.h"
#include "dialog/ShowSystem.h"

namespace seaside {

void FeatureDialogGroup::Init() {}
void FeatureDialogGroup::RunOnStart() {}
FeatureDialogGroup::FeatureDialogFunc FeatureDialogGroup::GetFeatureDialogFunc(std::string_view) {
  return {};
}
// Both numbers and both callbacks are dropped. The option carries its name and no action, so
// choosing it runs neither callback.
std::shared_ptr<FeatureSelection> FeatureDialogGroup::CreateBarginFightSelection(int, int, NormalDelegateFunc,
                                                                                 NormalDelegateFunc,
                                                                                 std::string name) {
  return FeatureSelection::CreateDelegateSelection(name);
}
std::shared_ptr<FeatureDialog> FeatureDialogGroup::CreatePromotionDialog(std::shared_ptr<BegItem>, int, int) {
  return std::make_shared<FeatureDialog>();
}
// The name isn't looked at. The result is a real function and not an empty one, so a caller that
// tests it first will still call it.
PeopleDialogGenerator::OnInvokePeopleDialogFunc PeopleDialogGenerator::GetPeopleDialogInvokeFunc(
    std::string_view) {
  return invoke_not_working_func;
}
void PeopleDialogGenerator::InvokeNormalInteractDialog(const OnInvokePeopleDialogFunc&, Ref<PlayerState>,
                                                       Selections) {}
PeopleDialogGenerator::OnInvokePeopleDialogFunc PeopleDialogGenerator::GetPeopleReceiveGiftInvokeFunc(
    Ref<PlayerState>, int) {
  return invoke_not_working_func;
}
void PeopleDialogGenerator::invoke_receive_gift_func(Ref<PlayerState>, int) {}
void PeopleDialogGenerator::invoke_not_working_func(Ref<PlayerState>, Selections) {}
void PeopleDialogGenerator::invoke_simple_worker_func(Ref<PlayerState>, Selections) {}
// False for a null tag too, because the pointer isn't read.
bool FeatureDialogManager::IsGiftableLoverClothing(const ClothingTag*) { return false; }
void FeatureDialogManager::HandleLoverClothGift(Ref<PlayerState>, std::shared_ptr<BegItem>) {}
bool FeatureDialogManager::CheckAndInvokeFinishTask(std::string_view) { return false; }
void ShowSystem::ReparseConfig(const std::vector<std::string>&) {}
void ShowSystem::BeginShow(std::string_view) {}
void ShowSystem::Tick(float) {}
void ShowSystem::Describe(Fields&) {}

}  // namespace seaside
