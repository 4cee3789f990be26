#include "items/ItemTools.h"

#include "characters/PawnManager.h"
#include "core/ClockManager.h"
#include "core/CommonSoundPlayer.h"
#include "core/GText.h"
#include "core/InGameManager.h"
#include "dialog/FeatureDialog.h"
#include "dialog/FeatureDialogManager.h"
#include "items/BegItem.h"
#include "tables/ItemConfig.h"
#include "tables/WordConfig.h"

namespace seaside::items {

Ref<PlayerState> Player() { return PawnManager::instance->MainController()->_player; }

std::shared_ptr<TBeg> MainBag() { return Player()->MainBeg(); }

std::shared_ptr<BegItem> NewStack(std::string id, int number) {
  const auto stack = std::make_shared<BegItem>(std::move(id));
  stack->number = number;
  return stack;
}

std::string NameOf(std::string_view itemId) {
  const ItemConfig* row = ItemConfig::GetData(itemId);
  return row ? GText::GetLocalizeText(row->textName) : std::string(itemId);
}

std::string Word(std::string_view id) {
  const WordConfig* row = WordConfig::GetData(id);
  return row ? row->content : std::string(id);
}

int Now() { return ClockManager::instance ? ClockManager::instance->G_Time().SecondTimeStamp() : 0; }

void PlaySound(std::string_view id) { CommonSoundPlayer::instance->PlayShot(id, 0.55f); }

std::shared_ptr<FeatureDialog> PageOf(std::string_view family, bool withReply) {
  const auto page = InGameManager::instance->FeatureDialogMgr().GetRandomFeatureDialog(family, withReply);
  return page ? page : std::make_shared<FeatureDialog>("……");
}

void Think(std::shared_ptr<FeatureDialog> page) {
  InGameManager::instance->FeatureDialogMgr().InvokeDownDialog(std::move(page), Word("self"), Player());
}

void Think(std::string text) { Tell(std::move(text), Word("self")); }

void Tell(std::string text, std::string_view speaker) {
  InGameManager::instance->FeatureDialogMgr().InvokeDownDialogByRawContent(text, speaker, Player());
}

}  // namespace seaside::items
