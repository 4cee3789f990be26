/*
 * Holds the managers of one running game and hands them out by reference, so that other code
 * reaches them through InGameManager::instance. The managers use the same path among themselves:
 * IngameCellManager fetches the MessageDispatcher from here when it adds its listeners, so the
 * dispatcher has to exist before that. It also names InGameManager as the owner of those
 * listeners, which ties their life to this object.
 */
#pragma once
#include "core/Singleton.h"

#include <memory>

namespace seaside {

// Forward declarations are enough, because a shared_ptr takes its deleter when it is given the
// object, not where it is destroyed. Code that calls a manager must include that manager's own
// header.
class BegManager;
class ClothingTagManager;
class DeadManager;
class DealManager;
class DeleveryManager;
class DurationEffectManager;
class FateManager;
class FeatureDialogManager;
class GameEventManager;
class IngameCellManager;
class IngameTownActivityManager;
class InspirationTagManager;
class InvestmentManager;
class ItemUseManager;
class MessageDispatcher;
class PawnDialogManager;
class PlayerGuideManager;
class RedDotManager;
class SmallShowManager;
class SocialManager;
class StyleMirrorSystem;
class SuitDataManager;
class TownTaskManager;
class WeatherManager;

// The root of a running game. It creates, starts, ticks and ends the managers that belong to one game.
class InGameManager : public SingletonManager<InGameManager> {
 public:
  // The accessors dereference their pointers without a check, so a manager must be created before
  // it is asked for. They are const but return a mutable manager, since const covers the pointer
  // and not its target. Don't keep a reference beyond the game it came from.
  MessageDispatcher& MsgDispatcher() const { return *_message_dispatcher; }
  GameEventManager& GameEventMgr() const { return *_game_event_manager; }
  DurationEffectManager& DurationEffectMgr() const { return *_durationEffectManager; }
  RedDotManager& RedDotMgr() const { return *_redDotMgr; }
  FateManager& FateMgr() const { return *_fateManager; }
  SmallShowManager& SmallShowMgr() const { return *_smallShowManager; }
  WeatherManager& WeatherMgr() const { return *_weatherManager; }
  BegManager& BegMgr() const { return *_begManager; }
  DeleveryManager& DeleveryMgr() const { return *_deleveryManager; }
  // Without the T, the method would have the name of its return type and hide that class in this
  // scope.
  IngameCellManager& TIngameCellManager() const { return *_ingameCellManager; }
  ItemUseManager& ItemUseMgr() const { return *_itemUseManager; }
  DealManager& DealMgr() const { return *_dealManager; }
  PawnDialogManager& PawnDialogMgr() const { return *_pawnDialogManager; }
  FeatureDialogManager& FeatureDialogMgr() const { return *_featureDialogManager; }
  SocialManager& SocialMgr() const { return *_socialManager; }
  DeadManager& DeadMgr() const { return *_deadManager; }
  InspirationTagManager& InspirationTagMgr() const { return *_inspirationTagManager; }
  PlayerGuideManager& PlayerGuideMgr() const { return *_playerGuideManager; }
  InvestmentManager& InvestmentMgr() const { return *_investmentManager; }
  IngameTownActivityManager& IngameTownActivityMgr() const { return *_ingameTownActivityManager; }
  TownTaskManager& TTownTaskManager() const { return *_townTaskManager; }
  ClothingTagManager& TClothTagManager() const { return *_clothTagManager; }
  StyleMirrorSystem& TStyleMirrorSystem() const { return *_styleMirrorSystem; }
  SuitDataManager& TSuitDataManager() const { return *_suitDataManager; }

  // Called by TotalGameManager, in this order.
  void Init() override;
  void LoadInGameRes();
  void StartGame();
  void EndGame();

  // Reads a plain flag and needs no manager, so it can be asked before they exist; it is false
  // until something sets it.
  bool UseFate() const { return _useFate; }

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void LoadSave();  // returns to the title screen if loading fails
  void ReleaseInGameRes();

  // Members are destroyed in reverse order, so the dispatcher's pointer, declared first, is the
  // last of these to be released.
  std::shared_ptr<MessageDispatcher> _message_dispatcher;
  std::shared_ptr<GameEventManager> _game_event_manager;
  std::shared_ptr<DurationEffectManager> _durationEffectManager;
  std::shared_ptr<RedDotManager> _redDotMgr;
  std::shared_ptr<FateManager> _fateManager;
  std::shared_ptr<SmallShowManager> _smallShowManager;
  std::shared_ptr<WeatherManager> _weatherManager;
  std::shared_ptr<BegManager> _begManager;
  std::shared_ptr<DeleveryManager> _deleveryManager;
  std::shared_ptr<IngameCellManager> _ingameCellManager;
  std::shared_ptr<ItemUseManager> _itemUseManager;
  std::shared_ptr<DealManager> _dealManager;
  std::shared_ptr<PawnDialogManager> _pawnDialogManager;
  std::shared_ptr<FeatureDialogManager> _featureDialogManager;
  std::shared_ptr<SocialManager> _socialManager;
  std::shared_ptr<DeadManager> _deadManager;
  std::shared_ptr<InspirationTagManager> _inspirationTagManager;
  std::shared_ptr<PlayerGuideManager> _playerGuideManager;
  std::shared_ptr<InvestmentManager> _investmentManager;
  std::shared_ptr<IngameTownActivityManager> _ingameTownActivityManager;
  std::shared_ptr<TownTaskManager> _townTaskManager;
  std::shared_ptr<ClothingTagManager> _clothTagManager;
  std::shared_ptr<StyleMirrorSystem> _styleMirrorSystem;
  std::shared_ptr<SuitDataManager> _suitDataManager;
  bool _useFate = false;  // whether the story runs
};

}  // namespace seaside
