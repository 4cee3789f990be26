/*
 * Lets the player ask a mirror in the scene for an opinion on the clothes they wear, or take the
 * challenge of the day. InitFunc prepares the options, and selecting the mirror shows them under a
 * greeting. Both options collect the worn clothes, let StyleMirrorSystem judge them and show its
 * text in a dialog. The challenge is checked once before the prompt and again on acceptance, and
 * its result is recorded in PlayerState under the key of the day. Texts that come back empty are
 * replaced by the mirror's own messages.
 */
#include "social/clothing/SII_StyleMirror.h"

#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "social/clothing/ClothingTagManager.h"
#include "social/clothing/StyleMirrorSystem.h"
#include "tables/ItemConfig.h"
#include "tables/WordConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_StyleMirror);

StyleMirrorSystem& Critic() { return InGameManager::instance->TStyleMirrorSystem(); }

std::string Or(const std::string& text, const std::string& whenEmpty) {
  return text.empty() ? whenEmpty : text;
}

OutfitSnapshot OutfitOf(const PlayerState& wearer) {
  return StyleMirrorSystem::BuildSnapshotFromItems(SII_StyleMirror::CollectEquippedClothing(wearer),
                                                   Clothes());
}

// Returns null after telling the player that the mirror can't be used, so callers just stop
// without a message of their own.
Ref<PlayerState> PlayerOrExcuse() {
  const Ref<PlayerController> controller = PawnManager::instance->MainController();
  if (controller && controller->Player()) return controller->Player();
  CommonUIUtils::AddQuickMsg("暂时无法使用魔镜。");
  return nullptr;
}

}  // namespace

void SII_StyleMirror::InitFunc() {
  SceneInteractItem::InitFunc();
  // The callbacks run after InitFunc has returned, so they hold a Ref and not a bare `this`.
  const Ref<SII_StyleMirror> self = this;
  // Assigns the whole list, so it must come after the base call and before the way out is added.
  _sceneInteractOptionList = {{_mirrorOptionName, [self] { self->EvaluateMirrorFeedback(); }},
                              {_challengeOptionName, [self] { self->ShowDailyChallengePrompt(); }}};
  // The entry can be missing from the table, in which case the fixed word below is used.
  const WordConfig* cancel = WordConfig::GetData("cancel");
  if (_showLeaveOption)
    _sceneInteractOptionList.push_back(WayOut({cancel ? cancel->content : "离开", [] {}}));
}

void SII_StyleMirror::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) {
  OnSceneInteractItemSeletetedUpdateOptions(pawn);
  // Works on a copy. The options for this pawn would otherwise pile up in the member list with
  // each visit.
  std::vector<CommonOption> options = _sceneInteractOptionList;
  for (const CommonOption& option : GetSceneItemCommonOptions(pawn)) options.push_back(option);
  // With a single option the dialog can be skipped and the option run at once, but only if both
  // the mirror's setting and the caller allow it.
  if (!_showOptionsIfOnlyOneOption && options.size() == 1 && enableDirectInvokeOption)
    return options[0].optionCallback();
  CommonUIUtils::AddDownDialog(GetTxtName(), Or(Critic().GetRandomGreeting(), _defaultGreeting), "", options,
                               "StyleMirror_Greeting_" + std::to_string(UUID()), /*forceshow=*/true);
}

// Gives the item ids of the worn clothes and ignores other equipment. A wearer without an
// equipment bag counts as wearing nothing.
std::vector<std::string> SII_StyleMirror::CollectEquippedClothing(const PlayerState& wearer) {
  std::vector<std::string> ids;
  if (!wearer.EquipBeg()) return ids;
  for (const auto& item : wearer.EquipBeg()->GetAllBegItems())
    if (item->Config().ItemType == BegItemType::CLOTH_) ids.push_back(item->itemId);
  return ids;
}

void SII_StyleMirror::EvaluateMirrorFeedback() {
  if (const Ref<PlayerState> player = PlayerOrExcuse())
    ShowMirrorDialog(Or(Critic().EvaluateOutfit(OutfitOf(*player)).Text, _fallbackMessage));
}

void SII_StyleMirror::ShowMirrorDialog(const std::string& text) {
  CommonUIUtils::AddDownDialog(Or(_mirrorTitle, GetTxtName()), text);
}

// ---- The challenge of the day

const MirrorChallenge* SII_StyleMirror::OpenChallenge(PlayerState& player) {
  // Gives the challenge only if there is one and the player has no result for today's key.
  // Otherwise this method itself shows the reason, so callers return silently on null.
  const MirrorChallenge* challenge = Critic().GetDailyChallenge();
  if (challenge && !player.HasCompletedStyleMirrorChallenge(StyleMirrorSystem::GetCurrentDayKey()))
    return challenge;
  ShowMirrorDialog(challenge ? _challengeCompletedMessage : _challengeUnavailableMessage);
  return nullptr;
}

// Puts the title, description and reward hint on lines of their own. Empty ones are skipped
// without leaving a blank line, and the fallback appears only if nothing is left.
std::string SII_StyleMirror::BuildChallengePrompt(const MirrorChallenge& challenge) const {
  std::string prompt;
  for (const std::string& line : {challenge.Title, challenge.Description, _challengeRewardHint})
    if (!line.empty()) prompt += (prompt.empty() ? "" : "\n") + GText::GetLocalizeText(line);
  return Or(prompt, _challengeUnavailableMessage);
}

void SII_StyleMirror::ShowDailyChallengePrompt() {
  // The accept option below captures the player but not the challenge, because
  // ExecuteDailyChallenge fetches the current one itself.
  const Ref<PlayerState> player = PlayerOrExcuse();
  const MirrorChallenge* challenge = player ? OpenChallenge(*player) : nullptr;
  if (!challenge) return;
  // Costly, since there is one try a day.
  std::vector<CommonOption> options = {
      Costly({_challengeAcceptOption, [self = Ref(this), player] { self->ExecuteDailyChallenge(*player); }})};
  // An empty text for declining removes that option.
  if (!_challengeDeclineOption.empty()) options.push_back(WayOut({_challengeDeclineOption, [] {}}));
  CommonUIUtils::AddDownDialog(Or(_challengeDialogTitle, _mirrorTitle), BuildChallengePrompt(*challenge), "",
                               options, "StyleMirror_Challenge_" + std::to_string(UUID()),
                               /*forceshow=*/true);
}

void SII_StyleMirror::ExecuteDailyChallenge(PlayerState& player) {
  // Checked again, since the dialog may have stayed open into another day or the challenge may
  // have been done in the meantime. Without this, an old prompt could give a second result for the
  // same day.
  const MirrorChallenge* challenge = OpenChallenge(player);
  if (!challenge) return;
  const auto result = StyleMirrorSystem::EvaluateChallenge(*challenge, OutfitOf(player));
  // Capped before it is used, so the recorded bonus and the one shown to the player are the same.
  const int bonus = std::min(result.Bonus, PlayerState::kMostMirrorCharm);
  // Recorded whatever the level is, so a failed try also uses up the day.
  player.RecordStyleMirrorChallengeResult(StyleMirrorSystem::GetCurrentDayKey(), challenge->Id, bonus,
                                          static_cast<int>(result.Level));
  ShowMirrorDialog(Or(result.Text, _challengeResultFallback));
  // Without a positive bonus only the dialog appears.
  if (bonus > 0) CommonUIUtils::AddQuickMsg(GText::GFormat("魅力+{0}（持续一天）", {bonus}));
}

void SII_StyleMirror::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_mirrorTitle, _mirrorOptionName, _challengeOptionName, _challengeDialogTitle, _challengeAcceptOption,
         _challengeDeclineOption, _challengeUnavailableMessage, _challengeCompletedMessage,
         _challengeRewardHint, _challengeResultFallback, _defaultGreeting, _fallbackMessage,
         _showLeaveOption);
}

}  // namespace seaside
