/*
 * Runs a tree as counts first and hanging objects second. TreeItem keeps the numbers of leaves,
 * fruit and flowers, which change with the day, the season and shaking, and SyncDrops passes them
 * to TreeItemBody, which adds or removes objects until they match. The day update changes the
 * counts even without a body, and they are hung once one is generated. Hits arrive in OnResponse,
 * which shakes the tree and then damages it; OnDead drops some fruit and gives the rewards.
 */
#include "farm/TreeItem.h"

#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Templates.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "homes/festive/NewYearObjects.h"
#include "player/tools/HI_DianZuan.h"
#include "player/tools/HI_LionHead.h"
#include "player/tools/HandTools.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/effects/TimingEffect.h"
#include "world/objects/CoinItem.h"
#include "world/objects/DropItem.h"

#include <algorithm>
#include <numbers>

namespace seaside {

namespace {

REGISTER_COMPONENT(TreeItem);
REGISTER_COMPONENT(TreeItemBody);

constexpr int kMostFruit = 6, kMostFlowers = 100;
constexpr float kShakeSeconds = 0.06f;

Season ThisSeason() { return Clock().GetSeason(); }
// Relies on Random::Int leaving out its upper bound, and needs a count above 0.
size_t RandomIndex(size_t count) { return static_cast<size_t>(Random::Int(0, static_cast<int>(count))); }

}  // namespace

void GenDropInfo::Describe(Fields& fields) { FIELDS(_edges); }

void DropConfig::Describe(Fields& fields) { FIELDS(_drop_id, _col_gradient_list, size_range); }

// What hangs on it

void TreeItemBody::SyncDrops(Object& stage, int stageIndex, int leaves, int fruits, int flowers) {
  Sync(_leaves, stage, stageIndex, leaves);
  Sync(_fruits, stage, stageIndex, fruits);
  Sync(_flowers, stage, stageIndex, flowers);
}

// The host merely fills the stage parameter: with counts of 0, nothing is hung on it.
void TreeItemBody::ClearAllDrops() { SyncDrops(Host(), 0, 0, 0, 0); }

void TreeItemBody::Sync(Drops& drops, Object& stage, int stageIndex, int number) {
  // The number must not be negative, or the loop would erase from an empty list. Trimming comes
  // before the return below, so surplus objects go even if this stage has no lines.
  for (; std::ssize(drops.shown) > number; drops.shown.erase(drops.shown.begin()))
    if (drops.shown.front()) drops.shown.front()->Host().Destroy();
  if (drops.config._drop_id.empty() || stageIndex >= std::ssize(_genDropInfoList)) return;
  const auto& edges = _genDropInfoList[static_cast<size_t>(stageIndex)]._edges;
  const bool areLeaves = &drops == &_leaves;
  // Leaves are dealt to the edges in turn, so three edges get them in the order 0, 1, 2, 0, while
  // fruit and flowers pick edges at random. The check for empty edges also prevents a remainder by
  // zero.
  for (size_t i = 0; !edges.empty() && std::ssize(drops.shown) < number; ++i)
    Hang(drops, stage, edges[areLeaves ? i % edges.size() : RandomIndex(edges.size())],
         areLeaves && stageIndex == 0 ? 0.8f : 1);
}

void TreeItemBody::Hang(Drops& drops, Object& stage, const std::vector<Vec2>& edge, float scale) {
  const Ref<DropItem> drop = Templates::instance().Create(drops.config._drop_id, stage)->Get<DropItem>();
  scale *= Random::Real(drops.config.size_range.x, drops.config.size_range.y);
  drop->Host().SetLocalScale({scale, scale});
  // A season without a gradient in the list leaves the template's own tint.
  if (const auto season = static_cast<size_t>(ThisSeason()); season < drops.config._col_gradient_list.size())
    drop->Host().Get<SpriteRenderer>()->SetTint(drops.config._col_gradient_list[season].At(Random::Real()));
  // An edge of four points has three segments, so each edge needs at least two points.
  const size_t segment = RandomIndex(edge.size() - 1);
  const Vec2 from = edge.at(segment), way = edge.at(segment + 1) - from;
  drop->Host().SetLocalPosition(Vec3(from + way * Random::Real()));
  // The result is the direction of the segment, give or take 45 degrees: (1, 0) gives -90 + 90 =
  // 0, and (0, 1) gives 0 + 90 = 90.
  drop->_start_angle =
      std::atan2(-way.x, way.y) * 180 / std::numbers::pi_v<float> + 90 + Random::Real(-45, 45);
  drop->Host().SetLocalRotation(drop->_start_angle);
  drop->Init();
  drops.shown.push_back(drop);
}

int TreeItemBody::FallFruits(int number) {
  int fallen = 0;
  for (; fallen < number && !_fruits.shown.empty(); ++fallen) {
    // This is a copy, not a reference into the list, so it still points to the chosen fruit after
    // the erase.
    const Ref<DropItem> fruit = _fruits.shown[RandomIndex(_fruits.shown.size())];
    std::erase(_fruits.shown, fruit);
    CoinItem::CreateCoinItem(fruit->_OwnBegItemId, fruit->Host().Position(), 0.1f);
    fruit->Host().Destroy();
  }
  return fallen;
}

void TreeItemBody::Describe(Fields& fields) {
  FIELDS(_genDropInfoList);
  fields("_dropconfig_leave", _leaves.config);
  fields("_dropconfig_fruit", _fruits.config);
  fields("_dropconfig_flowers", _flowers.config);
}

// Its life

void TreeItem::InitFunc() {
  PlantItem::InitFunc();
  _deadWaitTime = 3;
  // Half of the full blood is there from the start and the other half comes with ripeness: at 0.5
  // the tree has 75%.
  SetIntBlood(IntBloodCopy() * 0.5f + IntBloodCopy() * Ripe() * 0.5f);
  G_Time& time = Clock();
  time.dayUpdate.Add(this, [this] { onDayUpdate(); });
  // A new season hangs everything again, because tints and the winter leaf count are only chosen
  // at that time.
  time.onSeasonUpdate.Add(this, [this] { OnThisIndexUpdate(); });
}

void TreeItem::AddRipe(float hours) {
  PlantItem::AddRipe(hours);
  // Matches the half in InitFunc: a tenth of the growth adds 5% of the full blood. The hours count
  // on a ripe tree as well, so it goes on healing.
  SetIntBlood(IntBlood() + ShareOfGrowth(RipeAddRatio() * hours) * 0.5f * IntBloodCopy());
}

int TreeItem::FullLeaves() const {
  if (_setLeaveNumberList.empty()) return 0;
  // Uses the ripeness, because the stage is only known while the tree has a body.
  return _setLeaveNumberList[static_cast<size_t>(Ripe() *
                                                 static_cast<float>(_setLeaveNumberList.size() - 1))];
}

void TreeItem::onDayUpdate() {
  const Season season = ThisSeason();
  // Out of season all fruit goes at once. In season a fully grown tree has a 30% chance each day
  // of one more, until it has six.
  if (!Contains(_reward_season_list, season))
    GenFruit(-_fruitNumber);
  else if (Ripe() >= 1 && Random::Real() < 0.3f && _fruitNumber < kMostFruit)
    GenFruit(1);
  // The limit is checked before adding, so a day's flowers can go a little past it. With 20 full
  // leaves it is 6, and a tree with 5 flowers still gets more.
  if (season != _flower_season)
    GenFlower(-_flowerNumber);
  else if (_flowerNumber < Truncate(static_cast<float>(FullLeaves()) * 0.3f))
    GenFlower(Random::Int(2, 4));
}

void TreeItem::GenFruit(int number) {
  _fruitNumber += number;
  SyncDrops();
}

void TreeItem::GenFlower(int number) {
  _flowerNumber += number;
  SyncDrops();
}

void TreeItem::FallFruits(int number) {
  // Subtracts only what really fell. The crown has already removed those objects, so no SyncDrops
  // is needed, and without a crown the count stays as it is.
  if (const Ref<TreeItemBody> crown = Crown()) _fruitNumber -= crown->FallFruits(number);
}

// Its body

Ref<TreeItemBody> TreeItem::Crown() const { return Stage() ? TBody()->Host().Get<TreeItemBody>() : nullptr; }
Ref<Animator> TreeItem::TAnimator() const { return Stage() ? Stage()->Get<Animator>() : nullptr; }

void TreeItem::OnGenerateBody() {
  // This also hangs the drops, through updateRipeSprite and OnThisIndexUpdate. The new stage's
  // animator then has to be told the present status.
  PlantItem::OnGenerateBody();
  PlayStatus();
}

void TreeItem::OnThisIndexUpdate() {
  // SyncDrops only evens out numbers, so without clearing, objects would stay on the previous
  // stage and keep last season's colours.
  if (const Ref<TreeItemBody> crown = Crown()) crown->ClearAllDrops();
  // A full count of 20 becomes 18 to 22, and in winter a tenth of that.
  _leaveNumber = Truncate(static_cast<float>(FullLeaves()) * Random::Real(0.9f, 1.1f));
  if (ThisSeason() == Season::WINTER_) _leaveNumber /= 10;
  SyncDrops();
}

void TreeItem::SyncDrops() {
  if (const Ref<TreeItemBody> crown = Crown())
    crown->SyncDrops(*Stage(), ThisIndex(), _leaveNumber, _fruitNumber, _flowerNumber);
}

void TreeItem::SetThisActionStatus(TreeActionStatus status) {
  if (std::exchange(_treeActionStatus, status) == status) return;
  PlayStatus();
  if (status != TreeActionStatus::Shake) return;
  Sequence().Wait(kShakeSeconds).Call(this, [this] {
    // The tree may have been felled during the wait, and going back to normal would then replace
    // the dead animation.
    if (_treeActionStatus == TreeActionStatus::Shake) SetThisActionStatus(TreeActionStatus::Normal);
  });
}

void TreeItem::PlayStatus() {
  const Ref<Animator> animator = TAnimator();
  if (!animator) return;
  if (_treeActionStatus == TreeActionStatus::Normal)
    animator->CrossFade("normal", 0.1f);
  else
    animator->CrossFade(_treeActionStatus == TreeActionStatus::Shake ? "shake" : "dead", 0.05f);
}

// Shaking and felling it

void TreeItem::Shake() {
  SetThisActionStatus(TreeActionStatus::Shake);
  FallFruits(Random::Int(1, 3));
}

void TreeItem::BeShake() {
  if (IsDead()) return;
  Shake();
  PlaySound("tree_shake");
}

// The pointer can shake any tree.
std::optional<CommonOption> TreeItem::GetPlantItemOption() {
  if (_fruitNumber < 1 || IsDead()) return std::nullopt;
  // The option can outlive the tree, so the reference is checked again when it is chosen, and
  // BeShake checks again for death.
  return CommonOption("收获", [tree = Ref<TreeItem>(this)] {
    if (tree) tree->BeShake();
  });
}

bool TreeItem::IsProtectedFrom(const Object& tool) const {
  const Ref<BaseScene> scene = Host().GetAbove<BaseScene>();
  return scene && scene->IsCity() && PawnManager::instance->CheckIsPlayer(tool.GetAbove<PawnController>());
}

void TreeItem::OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) {
  PlantItem::OnResponse(enterObj, collisionPoint);
  const Ref<HI_Tool> tool = ToolOf<HI_Futou, HI_DaBanShou, HI_DianZuan>(*enterObj);
  // A hoe plows beside trees.
  if (!tool && !enterObj->Get<HI_Chutou>() && !IsProtectedFrom(*enterObj))
    Refuse(*enterObj, "砍树要用斧头。QuickMart的工具售货机有卖");
  // A dance head or an explosion passes without a tool: it shakes the tree and makes chips but
  // does no damage.
  if (IsDead() || (!tool && !enterObj->Get<HI_DanceHead>() && !enterObj->Get<ExplosionObj>())) return;
  if (_isOwningByPlayer && enterObj->Get<HI_DianZuan>())  // the drill runs on while its holder walks
    return CommonUIUtils::AddQuickMsgInDeltaTime("电钻不伤自己种的树，要砍就用斧头");
  if (tool) tool->OnHitItem();
  PlaySound("be_attack_0");
  if (tool && IsProtectedFrom(*enterObj)) {
    // The mark is on the tool, so while it is set, further hits cost no popularity. Either way the
    // tree is neither shaken nor damaged.
    if (std::exchange(tool->_isFined, true)) return;
    CommonUIUtils::AddQuickMsg("不能随意砍伐城镇里的树木哦!<color=red>(人气-10)</color>", 3);
    return Player()->_val_popularty.AddVal(-10);
  }
  // Shaking comes before the damage, because a fatal blow leads to OnDead, whose dead status a
  // later shake would overwrite.
  Shake();
  if (tool) BeStruck(*tool);
  const Ref<Object> chips = TimingEffect::PlayAt("ChopVfx", Host().Position());
  if (chips && enterObj->Position().x < Host().Position().x) chips->SetLocalScale({-1, 1});
}

void TreeItem::OnDead() {
  PlantItem::OnDead();
  FallFruits(Random::Int(0, 3));
  SetThisActionStatus(TreeActionStatus::Deading);
  PlaySound("tree_down");
  GenRewardItems();
}

void TreeItem::DropYield(Vec3) {
  FallFruits(_fruitNumber);
  GenRewardItems();
}

void TreeItem::GenRewardItems() {
  const Vec3 at = Host().Position() + Vec3(0, 1.2f);
  // Gathers once at 0 and once more for each quarter of growth: three times at 0.5, five times at
  // 1. The extra 0.01 lets the step that equals the ripeness count.
  for (float grown = 0; grown < Ripe() + 0.01f; grown += 0.25f)
    Yield::Gather(_ripeRewardConfigList, at, Yield::CropLuck());
  Yield::OfferGatheringTicket(at, "tree");
  PostCleared(MESSAGE_TYPE::ON_CLEAR_TREE);
}

void TreeItem::DescribeSave(SaveFields fields) {
  PlantItem::DescribeSave(fields);
  fields("fruit_number", _fruitNumber, 0, kMostFruit);
  fields("flower_number", _flowerNumber, 0, kMostFlowers);
  fields.Write("tree_action_status", static_cast<int>(_treeActionStatus));
}

// The action isn't saved: felled trees are in no save, and a shaken tree is still after loading.
void TreeItem::ArchiveLoad(const Json& json) {
  PlantItem::ArchiveLoad(json);
  // The stage update in PlantItem does nothing if the stage is unchanged, so the loaded counts are
  // applied here.
  SyncDrops();
}

void TreeItem::Describe(Fields& fields) {
  PlantItem::Describe(fields);
  FIELDS(_setLeaveNumberList, _reward_season_list, _flower_season, _fruitNumber);
  fields.Call("BeShake", [this] { BeShake(); });
}

}  // namespace seaside
