#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class PlayerState;
struct MirrorChallenge;
struct OutfitSnapshot;

// The magic mirror. It comments on the player's outfit, and gives some charm for a day to players who pass
// its challenge.
class SII_StyleMirror : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void EvaluateMirrorFeedback();
  void ShowDailyChallengePrompt();
  void ExecuteDailyChallenge(PlayerState& player);
  static std::vector<std::string> CollectEquippedClothing(const PlayerState& wearer);

  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  // Returns none if there is no challenge now, and tells the player why.
  const MirrorChallenge* OpenChallenge(PlayerState& player);
  std::string BuildChallengePrompt(const MirrorChallenge& challenge) const;
  void ShowMirrorDialog(const std::string& text);

  std::string _mirrorTitle = "风格魔镜";
  std::string _mirrorOptionName = "照照看";
  std::string _challengeOptionName = "风格挑战";
  std::string _challengeDialogTitle = "每日风格挑战";
  std::string _challengeAcceptOption = "立即挑战";
  std::string _challengeDeclineOption = "我再搭配一下";
  std::string _challengeUnavailableMessage = "魔镜今天还在酝酿灵感，稍后再来看看吧。";
  std::string _challengeCompletedMessage = "今日的风格挑战已经完成，记得明天再来。";
  std::string _challengeRewardHint = "<color=#FF9A3C>完成挑战可获得魅力加成（0~3），持续一天。</color>";
  std::string _challengeResultFallback = "魔镜轻轻晃动，似乎想让你明天再来试试。";
  std::string _defaultGreeting = "魔镜亮起，请展示你的今日穿搭吧。";
  std::string _fallbackMessage = "镜面还在酝酿灵感，但它对你的勇气比了个心。";
  bool _showLeaveOption = true;
};

}  // namespace seaside
