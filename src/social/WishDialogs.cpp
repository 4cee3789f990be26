// The talks that townspeople start, and the effects of the player's answers.
#include "ai/AIController.h"
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/save/DataTranslateTool.h"
#include "dialog/DialogContentManager.h"
#include "dialog/Talk.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_Bed.h"
#include "items/bags/BegItem.h"
#include "minigames/CardFightSystem.h"
#include "player/PlayerController.h"
#include "social/SocialManager.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

// Like the functions below, it has the plain signature that Ask expects for the yes answer.
void GoToBed(PlayerState& lover) {
  Social().AddFriendly(lover, 10);
  SII_Bed::SleepHere();
}

void Kiss(PlayerState& lover) {
  Social().AddFriendly(lover, 10);
  Hero().Kiss(lover.Host().Get<AIController>());
}

void GiveMassage(PlayerState& lover) {
  lover.Controller()->BeMassage(Hero());
  Social().AddFriendly(lover, 30);
}

void GetMassage(PlayerState& lover) { Hero().BeMassage(lover.Controller()); }

// The outcome comes later, through the callback. It holds its own Ref to the partner, as the
// reference parameter belongs to a call that may be over by then.
void Debate(PlayerState& lover) {
  CardFightSystem::instance->CreateNewFight(
      lover, "辩论切磋", Random::Int(20, 40), [lover = Ref(lover)](bool won) {
        DialogContentManager::InvokeDialogContent(won ? "pratice_tanpan_success" : "pratice_tanpan_failed",
                                                  lover);
        // Winning brings 40 and losing costs 20; agreeing to the debate changes nothing by itself.
        Social().AddFriendly(*lover, won ? 40 : -20);
      });
}

}  // namespace

// Like the constructors below, it sets up the answers itself. They aren't saved, so a loaded wish
// gets them back by being built again from its id.
SocialManager::SleepTogetherDialog::SleepTogetherDialog(std::string person)
    : PlayerWishDialog(std::move(person)) {
  Ask("好呀", GoToBed, "我还不想睡", -10, AnswerKind::Costly);
}
SocialManager::KissDialog::KissDialog(std::string person) : PlayerWishDialog(std::move(person)) {
  Ask("来吧！", Kiss, "不了吧", -20);
}
SocialManager::NeedMassageDialog::NeedMassageDialog(std::string person)
    : PlayerWishDialog(std::move(person)) {
  Ask("来吧！", GiveMassage, "我也很累", -30, AnswerKind::Costly);
}
SocialManager::NegotationDialog::NegotationDialog(std::string person) : PlayerWishDialog(std::move(person)) {
  Ask("来吧！", Debate, "不了吧", -20, AnswerKind::Costly);
}
SocialManager::MassageDialog::MassageDialog(std::string person) : PlayerWishDialog(std::move(person)) {
  Ask("来吧！", GetMassage, "不了吧", -6);
}

// The ids must equal what GetId returns, spelling included, because saves hold them. Callers have
// to test for null, the result for an unknown id.
SocialManager::Wish SocialManager::CreateWishDialogById(std::string_view id, const std::string& person) {
  if (id == "player_wish") return std::make_shared<PlayerWishDialog>(person);
  if (id == "sleep_together") return std::make_shared<SleepTogetherDialog>(person);
  if (id == "kiss") return std::make_shared<KissDialog>(person);
  if (id == "need_massage") return std::make_shared<NeedMassageDialog>(person);
  if (id == "negotation") return std::make_shared<NegotationDialog>(person);
  if (id == "massage") return std::make_shared<MassageDialog>(person);
  return nullptr;
}

void SocialManager::PlayerWishDialog::Ask(const char* yes, void (*onYes)(PlayerState&), const char* no,
                                          int changeOnNo, AnswerKind kindOfYes) {
  // Captures the id instead of the wish or the pawn. The wish has left its queue when it is said,
  // so the answers must not depend on it; the person is looked up when one is chosen.
  const auto person = [id = _playerNameId] { return PawnManager::instance->GetPlayerByPeopleNameId(id); };
  const auto refuse = [=] {
    // changeOnNo is added as it stands, so callers pass a negative number to make a refusal cost
    // friendship.
    Social().AddFriendly(*person(), changeOnNo);
    DialogContentManager::InvokeDialogContent("reply_refuse", person());
  };
  _selections = {talk::Option(yes, [=] { onYes(*person()); }), talk::Option(Costly(WayOut({no, refuse})))};
  _selections.front()->kind = kindOfYes;
}

bool SocialManager::PlayerWishDialog::HasTag(std::string_view tag) const { return Contains(_tag_list, tag); }

void SocialManager::PlayerWishDialog::OnInvoke() {
  // The exchange empties the list while handing it over, so a second call doesn't give the
  // presents again.
  CommonUIUtils::AddItemToPlayer(std::exchange(_give_begItem_list, {}), /*isRightDownPop=*/true);
}

// Writes the wish with its second half joined on by '&', the mark at which AddPlayerWishDialog
// splits. A first half "a" with the rest "b" is saved as "a&b".
Json SocialManager::PlayerWishDialog::ArchiveSave() {
  Json json =
      Json::MakeObject({{"id", GetId()},
                        {"dialog_content", _dialog_content + (_rest ? '&' + _rest->_dialog_content : "")},
                        {"beg_item_list", Json::MakeArray()}});
  for (const auto& item : _give_begItem_list) json["beg_item_list"].Push(item->ToJson());
  // Written only if there is one; a missing entry means any time when loading.
  if (_time_section) json["time_section"] = _time_section->ArchiveSave();
  json["tag_list"] = DataTranslateTool::StrListToJson(_tag_list);
  return json;
}

void SocialManager::PlayerWishDialog::ArchiveLoad(const Json& json) {
  // Takes the line whole, perhaps with its '&'. Splitting it is left to AddPlayerWishDialog, which
  // must therefore run after this.
  _dialog_content = json.Get("dialog_content", "");
  _give_begItem_list.clear();
  for (const Json& item : json["beg_item_list"].Items())
    _give_begItem_list.push_back(BegItem::CreateBegItemFromJson(item));
  if (json.Has("time_section")) _time_section.emplace().ArchiveLoad(json["time_section"]);
  DataTranslateTool::JsonToStrList(_tag_list, json["tag_list"]);
}

}  // namespace seaside
