// Reading books, and playing the piano.
#include "characters/Pawn.h"
#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/DurationEffectManager.h"
#include "dialog/Talk.h"
#include "homes/Uses.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/bags/BegItem.h"
#include "items/use/BookDataManager.h"
#include "player/PlayerController.h"
#include "player/growth/InspirationTagManager.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "player/growth/PlayInspirationManager.h"
#include "player/tools/HandedItem.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

// `energy` fills the {0} in `choice` and is also the price. `work` is the base that
// onFinishReadBook multiplies by quality and reading skill.
struct ReadingPace {
  const char* choice;
  int energy;
  float wait;  // real seconds until the time begins to fly
  int gameSeconds;
  float work;
};
// The deep reading costs twice the energy for twice the work (40 and 10 against 20 and 5), but
// takes three game hours instead of one.
constexpr ReadingPace kReadingPaces[] = {{"浅读一下（需要消耗{0}精力,一个小时左右的时间）", 20, 2, 3600, 5},
                                         {"深读（需要消耗{0}精力,三个小时左右的时间）", 40, 1.2f, 10800, 10}};

const BookDataManager& Books() { return TotalGameManager::instance->GameDataMgr().BookDataMgr(); }

// Always false, so that a caller can show the reason and give up in one statement.
bool Refuse(const PlayerState& who, std::string_view why) {
  CommonUIUtils::PlayerAddQuickMsg(who.Controller(), why);
  return false;
}

// How well it went is decided by a roll of the inspiration board.
void RollForQuality(Ref<PlayerState> reader, const std::shared_ptr<BegItem>& book, const ReadingPace& read) {
  const int needed = InGameManager::instance->InspirationTagMgr().ThisLevelVal();
  // Runs once the board has given a quality. The energy is paid here, at the end; BeginRead only
  // checks that there is enough.
  const auto finish = [reader, book, read](float quality) {
    if (!reader) return;
    book->_isInReading = false;
    reader->onFinishReadBook(book->itemId, read.work, quality);
    reader->_val_energy.AddVal(static_cast<float>(-read.energy));
    CommonUIUtils::PlayBlackOut(0.6f);
  };
  PlayInspirationManager::instance->BeginPlayInspiration(InspirationScene::LEARN_, needed, 2 * needed,
                                                         /*canAgain=*/true, finish,
                                                         talk::Stored("read_book_again"));
}

// Starts a chain that runs over many frames: a real wait, the game time flying by, a page of talk,
// the roll for quality, then onFinishReadBook. Nothing is locked or changed if the energy is too
// low.
void BeginRead(Ref<PlayerState> reader, const std::shared_ptr<BegItem>& book, const ReadingPace& read) {
  if (reader->_val_energy.ThisVal() < static_cast<float>(read.energy))
    return CommonUIUtils::AddQuickMsg("精力不足");
  // Released by RemoveLockPlayerInput in onFinishReadBook, as is the silence from HideMusic. A new
  // way out of the chain has to undo both.
  Hero().AddLockPlayerInput();
  book->_isInReading = true;
  if (const Ref<Object> held = Resources().InstanceObj(book->Config().HasHandItem))
    reader->Controller()->SetRightHandItem(held->Get<HandedItem>());
  reader->Controller()->SetSecondPState(SecondPawnState::Reading);
  CommonUIUtils::PlayBlackIn(1);
  uses::HideMusic(true);
  Sequence().Wait(read.wait).Call(reader, [=] {
    InGameManager::instance->DurationEffectMgr().BeginNewWork(read.gameSeconds, [=] {
      talk::Think(talk::Then(talk::Stored("read_book_begin"), [=] { RollForQuality(reader, book, read); }));
    });
  });
}

}  // namespace

// True means that the choice of pace was opened, not that anything was read. The refusals come
// first, and a missing skill is reported one at a time, the first in the book's list.
bool PlayerState::ReadBook(const std::shared_ptr<BegItem>& item) {
  if (GetBookProcess(item->itemId) >= 1) return Refuse(*this, "这本书已经读完了");
  if (IsInAbnormalState()) return Refuse(*this, "当前状态不良，无法阅读");
  if (_controller->OwnerPawn()->IsHeadInWater()) return Refuse(*this, "在水下不能看书！");
  const std::shared_ptr<BookData> book = Books().GetBookData(item->itemId);
  if (!book) return false;
  const PeopleSkillDataManager& skills = *PeopleSkillDataManager::instance;
  for (const std::string& id : book->_allNeedSkillList)
    if (!skills.CheckHasSkill(id))
      return Refuse(*this, GText::GetLocalizeText("当前能力还不足以读这本书") + "\n" +
                               GText::GFormat("需要<color=red>[{0}]</color>",
                                              {GText::GetLocalizeText(skills.GetSkillData(id)->skill_name)}));

  const talk::Page page = talk::Stored("read_book_choice", {ItemName(item->itemId)});
  // The stored page may bring options of its own; they make way for one option per pace, and the
  // way back is added when the page is shown.
  page->selection_list.clear();
  for (const ReadingPace& read : kReadingPaces)
    page->selection_list.push_back(talk::Costly(
        talk::Option(GText::GFormat(read.choice, {read.energy}),
                     [reader = Ref<PlayerState>(this), item, read] { BeginRead(reader, item, read); })));
  talk::Think(page, {talk::Option("返回")});
  return true;
}

// With baseVal 5, finishVal 1 and a reading skill of 1, work is 5. A desk with a ratio of 0.2 adds
// a bonus of 1, so a book with a load of 50 gains 10% and 2% more.
void PlayerState::onFinishReadBook(const std::string& id, float baseVal, float finishVal) {
  const auto* desk = dynamic_cast<const SII_BookDesk*>(_controller->HoldPeopleItem().Get());
  const float bonus = desk ? _readSkillVal * (desk->EnvironmentAddRatio() * baseVal * finishVal) : 0;
  const float work = baseVal * finishVal * _readSkillVal;
  // Rounds to whole percent for the text only; AddBookWorkLoad receives the exact amount. The book
  // must exist here, which ReadBook has checked.
  const auto percent = [load = Books().GetBookData(id)->work_load](float part) {
    return Truncate(std::round(part / static_cast<float>(load) * 100));
  };
  // Below 0.5 is bad, from 0.5 to just under 1 is normal, and 1 or more is good.
  const talk::Page page = talk::Stored(finishVal < 0.5f ? "read_book_bad"
                                       : finishVal < 1  ? "read_book_normal"
                                                        : "read_book_good");
  page->content = GText::GetLocalizeText(page->content) +
                  GText::GFormat("\n书籍-<color=blue>{0}</color>阅读进度增加<color=red>{1}%</color>",
                                 {ItemName(id), percent(work)});
  if (bonus != 0)
    page->content +=
        GText::GFormat(",由于阅读环境良好，阅读进度额外增加<color=red>{0}%</color>", {percent(bonus)});
  // Experience comes from the work alone; the desk's bonus speeds up the book but not the skill.
  PeopleSkillDataManager::instance->AddGreenExp(work, /*exclude_ratio=*/false);
  // The held object is remembered now and destroyed when the page closes. The hand is emptied only
  // if it still holds that object, so something taken up in the meantime stays.
  page->_on_hide = [reader = _controller, held = _controller->RightHandItem()](bool) {
    if (!reader) return;
    if (reader->RightHandItem() == held) reader->SetRightHandItem(nullptr);
    if (held) Resources().DestoryInstanceObj(held);
    reader->SetSecondPState(SecondPawnState::None);
  };
  Hero().RemoveLockPlayerInput();
  talk::Think(page);
  AddBookWorkLoad(id, work + bonus);
  uses::HideMusic(false);
}

void PlayerState::AddBookWorkLoad(const std::string& id, float addWorkLoad) {
  const std::shared_ptr<BookData> book = Books().GetBookData(id);
  if (!book) return;
  // Creates the entry with the first reading of a book.
  RuntimeBookReadData& progress = _bookRuntimeDataDict[id];
  progress._book_id = id;
  // Progress is a share of the whole: 5 units of a load of 50 add 0.1, and 1 means finished.
  progress._this_process += addWorkLoad / static_cast<float>(book->work_load);
  // The flag keeps a book that can't be repeated from reporting its end twice.
  if (progress._this_process < 1 || progress._has_read_finished) return;
  progress._has_read_finished = !book->can_repeat;
  Books().OnBookReadFinished(id, this);  // the book still counts as read during this call
  // A repeatable book starts again from 0 and any surplus is lost: 1.3 becomes 0, not 0.3. The
  // entry is looked up afresh, so this doesn't depend on `progress` outlasting the call above.
  if (book->can_repeat) _bookRuntimeDataDict[id]._this_process = 0;
}

// Needs a seat at the piano and a normal state; the playing itself is a buff made from the item's
// id.
bool PlayerState::PlayPiano(const std::shared_ptr<BegItem>& item) {
  if (!dynamic_cast<const SII_Gangqin*>(_controller->HoldPeopleItem().Get()))
    return Refuse(*this, "请先坐在钢琴旁");
  if (IsInAbnormalState()) return Refuse(*this, "当前状态不佳，无法演奏");
  BuffMgr()->AddBuff(Buffs::CreatePlayPianoBuff(this, item->itemId), {"piano"});
  return true;
}

}  // namespace seaside
