/*
 * Runs one roll of the reels as a chain of states. `Reset` deals the tags and waits, the first
 * press starts the movement in `OnFrame`, and the second one calls `finishRoll`, which aligns the
 * reels, collects the board and has it scored in two passes. After the second pass the state is
 * final and `onScored` fires; another roll needs a new `Reset`. The points gather in `thisCount`,
 * which can start above zero.
 */
#include "player/growth/InspirationReels.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/ClockManager.h"
#include "core/time/G_Time.h"
#include "engine/assets/Templates.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/cells/InspirationCell.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(InspirationReels);

// After `Reset`, cell 5 lies on the line and cells 0 to 4 lie below it.
constexpr int kBelowLine = 5;                     // the cells of a reel below the line, before the roll
// `kMiddleTo` is exclusive: cells 4 to 7 are meant, from one row below the line to two above it.
constexpr int kMiddleFrom = 4, kMiddleTo = 8;     // the cells of a reel that are filled first
constexpr int kMiddleSteps = 39, kAllSteps = 48;  // of the steps of filling, the first ones fill the middle

float HeightOf(const InspirationTagUICell& cell) { return Rect::Of(cell.Host())->AnchoredPosition().y; }

void SetHeight(const InspirationTagUICell& cell, float height) {
  Rect& rect = *Rect::Of(cell.Host());
  rect.SetAnchoredPosition({rect.AnchoredPosition().x, height});
}

}  // namespace

// The names follow the order of the enum's values.
std::vector<const char*> NamesOf(RollState) { return {"WAIT_", "ROLLING_", "COMPUTE_", "FINIHSED_"}; }

void InspirationReels::Init() {
  btn_roll->onClick.Add(this, [this] { Press(); });
  btn_roll->onEnter.Add(this, [] { PlaySound("select"); });
}

std::vector<std::string> InspirationReels::initTagList(std::vector<std::string> source) {
  std::vector<std::string> places(kReels * kCells);
  // The steps take the reels in turn. The middle has 4 * 4 = 16 places, so steps 16 to 38 find
  // none free and use up no tag, and the last nine steps choose among all free cells. At most 16 +
  // 9 = 25 tags are placed; which ones is left to chance when there are more.
  for (int step = 0; step < kAllSteps && !source.empty(); ++step) {
    const bool isMiddle = step < kMiddleSteps;
    std::vector<size_t> free;
    for (int cell = isMiddle ? kMiddleFrom : 0; cell < (isMiddle ? kMiddleTo : kCells); ++cell)
      if (const auto place = static_cast<size_t>(step % kReels * kCells + cell); places[place].empty())
        free.push_back(place);
    if (free.empty()) continue;
    const auto tag = source.begin() + Random::Int(0, static_cast<int>(source.size()));
    places[Random::OneOf(free)] = *tag;
    source.erase(tag);
  }
  return places;
}

// The window behind the reels shows the street as it is now; in dreams it is always night.
void InspirationReels::ShowWindow() {
  std::string look =
      _scene != InspirationScene::SLEEP_ && ClockManager::instance->IsDay() ? "reel_board_day" : "reel_board";
  if (Clock().GetSeason() == Season::WINTER_) look += "_winter";
  board->SetSprite(look);
}

void InspirationReels::Reset(InspirationScene scene, int maxCount, int startCount) {
  _scene = scene;
  ShowWindow();
  // At least 1, because `ShowCount` divides by it.
  maxInspirationCount = std::max(maxCount, 1);
  thisCount = startCount;
  rollState = RollState::WAIT_;
  const std::vector<std::string> tags =
      initTagList(InGameManager::instance->InspirationTagMgr().GetAllInspirationList());
  for (size_t i = 0; i < tags.size(); ++i) {
    // Cells are created at the first `Reset` and reused afterwards. Places without a tag get a
    // cell too, so each reel has all its `kCells`.
    if (i == allInspirationTagUICellList.size())
      allInspirationTagUICellList.push_back(
          Templates::instance().Create("InspirationTagUICell", node_reels)->Get<InspirationTagUICell>());
    InspirationTagUICell& cell = *allInspirationTagUICellList[i];
    cell.SetTInspirationTag(tags[i]);
    // For i = 17 this gives reel 1 and row 0: the cell lies on the line, and with a width of 96
    // its x is -48. The 1.5 centres the four reels.
    const auto reel = static_cast<float>(i / kCells), row = static_cast<float>(i % kCells) - kBelowLine;
    Rect::Of(cell.Host())
        ->SetAnchoredPosition({(reel - 1.5f) * cellWidth, downCellHeight + row * cellHeight});
  }
  btn_roll->Host().SetActive(true);
  btn_roll->SetTxt("开始");
  txt_maxcount->SetText(std::to_string(maxInspirationCount));
  ShowCount(0);
}

void InspirationReels::Press() {
  PlaySound("click");
  if (rollState == RollState::ROLLING_) return finishRoll();
  // While the points are counted, and after that, a press only makes its sound.
  if (rollState != RollState::WAIT_) return;
  rollState = RollState::ROLLING_;
  btn_roll->SetTxt(_stopText);
}

void InspirationReels::OnFrame() {
  if (rollState == RollState::ROLLING_) Move(Time::instance().Frame());
}

void InspirationReels::Move(float seconds) {
  // A cell that sinks below this height goes up by a whole reel, which closes the loop. With a
  // cell height of 80, one at 401 below the line reappears 559 above it.
  const float lowest = downCellHeight - kBelowLine * cellHeight;
  for (size_t i = 0; i < allInspirationTagUICellList.size(); ++i) {
    const InspirationTagUICell& cell = *allInspirationTagUICellList[i];
    // `at` throws if a reel has no speed, so the list needs an entry for each reel.
    const float height = HeightOf(cell) + lineSpeedList.at(i / kCells) * seconds;
    SetHeight(cell, height < lowest ? height + kCells * cellHeight : height);
  }
}

void InspirationReels::finishRoll() {
  // Set first, so that no further press or frame moves the reels while they are scored.
  rollState = RollState::COMPUTE_;
  btn_roll->Host().SetActive(false);
  Move(Time::instance().Frame());
  thisRolledTagUICellList.clear();
  for (auto reel = allInspirationTagUICellList.begin(); reel != allInspirationTagUICellList.end();
       reel += kCells) {
    // The cell nearest to the line is put exactly on it and the whole reel moves along: if it is
    // 30 too low, all cells of the reel go up by 30.
    const auto onLine = std::ranges::min_element(
        reel, reel + kCells, {},
        [this](const Ref<InspirationTagUICell>& cell) { return std::abs(HeightOf(*cell) - downCellHeight); });
    const float shift = downCellHeight - HeightOf(**onLine);
    for (int i = 0; i < kCells; ++i) SetHeight(*reel[i], HeightOf(*reel[i]) + shift);
    // Collects upwards from the line. The reel is a loop, so cell 11 is followed by cell 0. The
    // board thus runs reel by reel, from bottom to top, and `getNearTagAdd` relies on this order.
    for (int row = 0; row < InspirationTagManager::kSide; ++row)
      thisRolledTagUICellList.push_back(reel[(onLine - reel + row) % kCells]);
  }
  computeRoll(true);
  Sequence().Wait(0.8f).Call(this, [this] { computeRoll(false); }).Wait(0.5f).Call(this, [this] {
    // Set before the event, so that listeners already see the final state.
    rollState = RollState::FINIHSED_;
    onScored();
  });
}

void InspirationReels::computeRoll(bool isFirst) {
  InspirationTagManager::Board board;
  for (const Ref<InspirationTagUICell>& cell : thisRolledTagUICellList)
    board.push_back(cell->TInspirationTag());
  // Points brought in from the start also make the sound in the first pass.
  bool hasScored = isFirst && thisCount != 0;
  for (size_t i = 0; i < board.size(); ++i) {
    // In the first pass this call changes the player's mood and energy as well, so it must happen
    // just once for each cell.
    const int points =
        InGameManager::instance->InspirationTagMgr().GetAddVal(board, static_cast<int>(i), _scene, isFirst);
    if (points == 0) continue;
    thisCount += points;
    hasScored = true;
    const Ref<Object> number = Templates::instance().Create("Effect_Number", node_cell);
    number->SetPosition(thisRolledTagUICellList[i]->Host().Position());
    number->GetBelow<Label>()->SetText(std::to_string(points));
    Sequence().Wait(1).Call(number, [number] { number->Destroy(); });
  }
  if (hasScored) PlaySound("idea_0", 0.9f);
  ShowCount(0.5f);
}

void InspirationReels::AddCount(int points) {
  thisCount += points;
  ShowCount(0);
}

void InspirationReels::ShowCount(float seconds) {
  txt_count->SetText(std::to_string(thisCount));
  // The bar stops at full, the text doesn't: 45 of 30 points fill the bar and still read 45.
  const float share = Clamp01(static_cast<float>(thisCount) / static_cast<float>(maxInspirationCount));
  if (seconds == 0) return fill_This->SetFillAmount(share);
  Sequence().Tween(
      this, share, seconds, [this] { return fill_This->FillAmount(); },
      [this](float now) { fill_This->SetFillAmount(now); });
}

void InspirationReels::Describe(Fields& fields) {
  FIELDS(board, btn_roll, _stopText, fill_This, txt_count, txt_maxcount, node_reels, node_cell, lineSpeedList,
         downCellHeight, cellHeight, cellWidth);
  fields.Read("rollState", [this] { return rollState; });
  fields.Read("thisCount", [this] { return thisCount; });
}

}  // namespace seaside
