/*
 * Gives several townspeople something of their own on top of a plain role: a sale list, festival
 * greetings, a present, or the story of a villa. The overrides call their base first and then add
 * their part. The villa's story runs over several days, from enough popularity to a letter, and
 * from the end of a show to a task.
 */
#include "social/roles/Idler.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "dialog/FateManager.h"
#include "economy/Offers.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "items/Giving.h"
#include "social/mail/MailManager.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/events/MidAutumnEvent.h"
#include "tasks/quests/HouseTasks.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(Idler);
REGISTER_COMPONENT(SpecialWorker);
REGISTER_COMPONENT(ChirstmasMan);
REGISTER_COMPONENT(MidAutumnVisitor);
REGISTER_COMPONENT(Hujiaowangguan);
REGISTER_COMPONENT(Lin_Ke);
REGISTER_COMPONENT(GaoZhenZhang);

// The limit itself is enough: the letter is held back at 599 and can go out at 600.
constexpr int kPopularEnoughForVilla = 600;

}  // namespace

void SpecialWorker::Describe(Fields& fields) {
  Worker::Describe(fields);
  FIELDS(_scenePosPairArr);
}

// ---- Guests of the festivals

void ChirstmasMan::Init(Ref<PawnController> pawn) {
  Idler::Init(pawn);
  Guarded([this] { resolveSaleItemConfig(); }, [this] { return Path(); });
}

// Uses the config named by _txt_saleitem_config, so that field has to be filled before Init runs.
void ChirstmasMan::resolveSaleItemConfig() {
  _allSaleItemList = CommonBuyItem::ReadAll(
      GameDataAssetConfigFile::LoadTextAsset(_txt_saleitem_config).At("chirtmas_man_sale_item_config"));
}

void ChirstmasMan::Describe(Fields& fields) {
  Idler::Describe(fields);
  FIELDS(_txt_saleitem_config);
}

bool MidAutumnVisitor::IsSeasonActive() { return MidAutumnEvent::IsSeasonActive(); }

std::string MidAutumnVisitor::GetGreeting() const {
  const std::vector<std::string>& greetings = MidAutumnEvent::Settings().greetings;
  // An empty list has nothing to draw from, hence the fixed greeting.
  return greetings.empty() ? "月圆人团圆，中秋快乐！" : Random::OneOf(greetings);
}

// ---- Those with a present

void Hujiaowangguan::OnFirstKnown() {
  Worker::OnFirstKnown();
  Give("shou_bin_xing_deng_guan");
}

void Lin_Ke::Init(Ref<PawnController> pawn) {
  Idler::Init(pawn);
  OnOwnTrigger("give_toutao", "Lin_Ke", [] { Give("lao_hu_tou_tao"); });
}

// ---- The mayor

void GaoZhenZhang::Init(Ref<PawnController> pawn) {
  Idler::Init(pawn);
  Messages().AddListener(
      MESSAGE_TYPE::ON_SHOW_END, [this](const AH_Message& message) { onShowEnd(message); }, "Gao_Zhen_Zhang",
      this);
}

// Hears of other shows too, which must pass without effect. The two that matter each add a
// different task.
void GaoZhenZhang::onShowEnd(const AH_Message& message) {
  const std::string show = message.Param<std::string>(0);
  if (show == "plot_house_0") PlayerTaskManager::OfPlayer()->AddTask("beach_villa");
  if (show == "plot_house_1")
    PlayerTaskManager::OfPlayer()->AddTask(std::make_shared<HouseOwnerTask>("house_own", "sea_valley"));
}

void GaoZhenZhang::OnNewDay() {
  Idler::OnNewDay();
  // The order matters. IsFirstTime is asked only once the player is popular enough, so the
  // mornings before that don't use up the single letter.
  if (Player()->_val_popularty.ThisValInt() < kPopularEnoughForVilla ||
      !Story().IsFirstTime("has_send_houseplot_mail"))
    return;
  MailManager::instance->AddMailToPlayer(MailManager::CreateMail(
      "gao_zhen_zhang", "梨花湾旁有个小别墅，你应该见过吧。\n有空来一趟吗？我有些话需要跟你说。"));
}

}  // namespace seaside
