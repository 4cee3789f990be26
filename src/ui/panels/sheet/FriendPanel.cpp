/*
 * Shows the townspeople as a sorted list of cells and the details of the selected one. ShowPanel
 * ranks everybody but the player, fills the cells and selects the first, and SetTFriendCell passes
 * each choice on to the details. Relations have a direction: hearts, name tags and attitude come
 * from the person's relation to the player, while the daily gift count comes from the player's
 * relation to the person. Selecting the current cell again does nothing, so HidePanel clears the
 * selection to make the next showing fill the details anew.
 */
#include "ui/panels/sheet/FriendPanel.h"

#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "engine/scene/Fields.h"
#include "engine/ui/ScrollView.h"
#include "social/SocialManager.h"
#include "social/roles/Romance.h"
#include "tables/PeopleMannerConfig.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/CellList.h"
#include "ui/cells/CellParts.h"
#include "ui/cells/PropertyCell.h"
#include "ui/tooltips/FloatWindowPanel.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(FriendCell);
REGISTER_COMPONENT(FriendInfoPanel);
REGISTER_COMPONENT(FriendPanel);

constexpr const char* kHiddenAttitude = "与{0}的友好度达到1心才能查看";
constexpr float kTenHearts = 10 * PlayerFetter::kHeart;
// The text of kHiddenAttitude promises the attitude at one heart, so the two must change together.
constexpr int kFriendlyToSeeAttitude = PlayerFetter::kHeart;

// The person comes first in the lookup: this is what they think of the player. If there is no
// relation yet, a blank one is returned, so callers needn't check for null. The result is a copy,
// and changes to it don't reach the social data.
PlayerFetter RelationOf(const PlayerState& person) {
  const auto relation = Social().GetPlayerFetter(person.PlayerNameId(), Player()->PlayerNameId());
  return relation ? *relation : PlayerFetter("", "");
}

// People without an AIController or generation data count as not marriageable.
bool CanMarry(const PlayerState& person) {
  const Ref<AIController> mind = person.Host().Get<AIController>();
  return mind && mind->_pawnGenData && mind->_pawnGenData->_canMarry;
}

std::string NameOf(const PlayerState& person) {
  const PlayerFetter relation = RelationOf(person);
  if (!relation._is_know) return "???";
  const IngameTownActivityManager& calendar = InGameManager::instance->IngameTownActivityMgr();
  // Tags have a rank: lover, then engaged, then single. A marriageable person who is engaged to
  // the player therefore shows as engaged, not single.
  const bool isEngaged =
      calendar.IsInMarrageLastDay() && calendar.MarriagePlayerNameId() == person.PlayerNameId();
  return person.PeopleName() + GText::GetLocalizeText(relation._is_lover ? "[爱人]"
                                                      : isEngaged        ? "[订婚]"
                                                      : CanMarry(person) ? "[单身]"
                                                                         : "");
}

}  // namespace

// ---- The cell

void FriendCell::SetTPawn(Ref<PlayerState> pawn) {
  _pawn = pawn;
  if (!pawn) return;
  const PlayerFetter relation = RelationOf(*pawn);
  _img_people->SetSprite(pawn->PlayerNameId());
  _txt_name->SetText(NameOf(*pawn));
  // Scales friendliness so that ten hearts fill the whole row, however many images it has. With
  // five images, seven hearts give 7 * 5 / 10 = 3.5: three images are full, the fourth is half
  // full and the fifth is empty. People the player doesn't know show none.
  const float hearts = relation._is_know ? static_cast<float>(relation._friendly) *
                                               static_cast<float>(_love_list.size()) / kTenHearts
                                         : 0;
  for (size_t i = 0; i < _love_list.size(); ++i) {
    _love_list[i]->SetFillAmount(Clamp01(hearts - static_cast<float>(i)));
    _love_list[i]->SetTint(relation._is_lover ? col_lovers : col_normal);
  }
}

void FriendCell::Describe(Fields& fields) {
  TitleToggleCell::Describe(fields);
  FIELDS(_img_people, _txt_name, _love_list, col_normal, col_lovers);
}

// ---- The details

void FriendInfoPanel::Init() {
  const auto explain = [self = Ref(this)](Ref<GButton> button, const char* text) {
    FloatWindowPanel::ShowInfoUnderPointer(button, [self, text] {
      const std::string name = self->txt_name->Text();
      return FloatInfo{GText::GFormat("{0}对你的态度", {name}), GText::GFormat(text, {name})};
    });
  };
  explain(_question_attitude, kHiddenAttitude);
  explain(_btn_totalManner,
          "对你的态度是由{0}个人的喜好以及与你一起经历的事情造成的,每到新的一天,{0}"
          "对你的友好度都会根据当前态度的数值进行变化");
}

void FriendInfoPanel::Show(Ref<PlayerState> person) {
  _root->SetActive(static_cast<bool>(person));
  if (!person) return;
  img_head->SetSprite(person->PlayerNameId());
  txt_name->SetText(NameOf(*person));
  img_male->SetActive(person->Gender());
  img_female->SetActive(!person->Gender());
  _cell_kaixin->SetTProperty(&person->_val_mood);
  _cell_hungry->SetTProperty(&person->_val_full);
  _cell_energy->SetTProperty(&person->_val_energy);
  ShowAttitude(*person);
  ShowNextStep(*person);
}

void FriendInfoPanel::ShowAttitude(PlayerState& person) {
  const PlayerFetter relation = RelationOf(person);
  // Exactly one heart is enough. Below it, the question button takes the place of the reasons.
  const bool isSeen = relation._friendly >= kFriendlyToSeeAttitude;
  _question_attitude->Host().SetActive(!isSeen);
  _txt_question->SetText(GText::GFormat(kHiddenAttitude, {relation._is_know ? person.PeopleName() : "???"}));
  int sum = 0;
  for (size_t i = 0; i < _allMannerList.size(); ++i) {
    const bool hasLine = isSeen && i < relation._mannerList.size();
    _allMannerList[i]->Host().SetActive(hasLine);
    if (!hasLine) continue;
    const PlayerFetter::Manner& manner = relation._mannerList[i];
    // The row is dereferenced directly, so each manner id in a relation must exist in the table.
    const std::string reason =
        GText::GetLocalizeText(PeopleMannerConfig::GetData(manner._manner_id)->Content);
    // The sign is part of the pattern, hence the absolute value: 5 becomes a green +5, and -3 a
    // red -3.
    _allMannerList[i]->SetText(
        CommonUIUtils::TranslateContent(reason, person) +
        Format(manner._thisMannerVal > 0 ? " <color=green>+{0}</color>" : " <color=red>-{0}</color>",
               {std::abs(manner._thisMannerVal)}));
    sum += manner._thisMannerVal;
  }
  // The sum covers just the lines shown, so a hidden attitude reads as a green + 0 and gives
  // nothing away. A sum of -4 is written as a minus, then a red 4.
  _txt_totalManner->SetText(
      Format("{0}{1}</color>", {sum < 0 ? "- <color=red>" : "+ <color=green>", std::abs(sum)}));
}

void FriendInfoPanel::ShowNextStep(const PlayerState& person) {
  // Here the player comes first, the reverse of RelationOf, because gifts are counted on the
  // giver's side. No relation counts as no gift today.
  const auto own = Social().GetPlayerFetter(Player()->PlayerNameId(), person.PlayerNameId());
  std::string advice = GText::GetLocalizeText(own && own->_dayGiftCount > 0
                                                  ? "今天已经送过礼物了，明天可以再送。"
                                                  : "每天可以送一次礼物，一次多送几份，友好度变化更大。");
  // The proposal hint appears just while a proposal makes sense: the person can marry, the player
  // has no lover, and it isn't the last day of a marriage already arranged.
  if (CanMarry(person) && !Social().GetHasLover(Player()->PlayerNameId()) &&
      !InGameManager::instance->IngameTownActivityMgr().IsInMarrageLastDay()) {
    const Romance::Confession wish = Romance::Script::Load(person.PlayerNameId()).confession;
    // The wish states friendliness in points, and dividing by kHeart turns it into hearts. Its
    // item list must not be empty, as the first item is named.
    advice += "\n" + GText::GFormat("友好度达到{0}心后，赠送{1} x{2}就能求婚，不能多也不能少。",
                                    {wish.from / PlayerFetter::kHeart, ItemName(wish.items.front()),
                                     Romance::Confession::kFlowers});
  }
  // The advice is blanked for strangers, whose name is still hidden too.
  _txt_next->SetText(RelationOf(person)._is_know ? advice : "");
}

void FriendInfoPanel::Describe(Fields& fields) {
  FIELDS(_root, img_male, img_female, img_head, txt_name, _txt_totalManner, _txt_next, _cell_kaixin,
         _cell_hungry, _cell_energy, _question_attitude, _txt_question, _btn_totalManner, _allMannerList);
}

// ---- The page

void FriendPanel::Init() {
  MainSubPanel::Init();
  _friendInfoPanel->Init();
}

void FriendPanel::ShowPanel() {
  MainSubPanel::ShowPanel();
  std::vector<Ref<PlayerState>> people = PawnManager::instance->AllPawns();
  std::erase(people, Player());
  // Sorts from high to low by friendliness, and at equal friendliness puts known people before
  // strangers. The sort is stable, so people who tie on both keep the order of AllPawns.
  std::ranges::stable_sort(people, std::greater(), [](const Ref<PlayerState>& person) {
    const PlayerFetter relation = RelationOf(*person);
    return std::pair(relation._friendly, relation._is_know);
  });
  ShowCells(_allFriendCellList, people.size(), "FriendCell", list->Content(), [this](Ref<FriendCell> cell) {
    cell->Init();
    cell->event_onSelect.Add(this, [this, cell] { SetTFriendCell(cell); });
  });
  // This loop and front() below rely on ShowCells having left at least one cell per person.
  for (size_t i = 0; i < people.size(); ++i) _allFriendCellList[i]->SetTPawn(people[i]);
  SetTFriendCell(people.empty() ? nullptr : _allFriendCellList.front());
}

void FriendPanel::HidePanel() {
  MainSubPanel::HidePanel();
  SetTFriendCell(nullptr);
}

void FriendPanel::SetTFriendCell(Ref<FriendCell> cell) {
  if (cell == _selectFriendCell) return;
  // The new cell is stored before the old one is unmarked, so a call for the same cell from within
  // SetIsSelect would end at the check above.
  if (const Ref<FriendCell> before = std::exchange(_selectFriendCell, cell)) before->SetIsSelect(false);
  if (cell) cell->SetIsSelect(true);
  _friendInfoPanel->Show(cell ? cell->TPawn() : nullptr);
}

void FriendPanel::Describe(Fields& fields) {
  MainSubPanel::Describe(fields);
  FIELDS(list, _friendInfoPanel);
}

}  // namespace seaside
