#pragma once
#include "player/tools/HI_Tool.h"

namespace seaside {

class FarmLandBlock;

// A thing decides by the class of the tool how it reacts to a hit. So most of these classes add little or
// nothing.

// A hoe. Its holder can't run. A swing plows the ground only if it hits no weed or crop.
class HI_Chutou : public HI_Tool {
 public:
  Ref<FarmLandBlock> _ground;  // that this swing has reached

  void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void OnHitItem() override;

 protected:
  std::string_view WhyInVain() const override;
  void OnMiss() override;
};

class HI_Liandao : public HI_Tool {};  // a sickle
class HI_Tieqiu : public HI_Tool {};   // a shovel

// A heavy tool. Each hit gives experience for the body, and a little for the mind.
class HI_HeavyTool : public HI_Tool {
 public:
  void OnHitItem() override;
};
class HI_Futou : public HI_HeavyTool {};        // an axe
class HI_Gaozi : public HI_HeavyTool {};        // a pickaxe
class HI_DaBanShou : public HI_HeavyTool {};    // a big wrench
class HI_Sanchaji : public HI_HeavyTool {};     // a trident
class HI_Buchongwang : public HI_HeavyTool {};  // an insect net

// A cleaning tool that removes dust.
class HI_CleanTool : public HI_Tool {
 public:
  float CleanAttackVal() const { return _cleanAttackVal; }  // for each hit
  void Describe(Fields& fields) override;

 private:
  float _cleanAttackVal = 0.3f;
};

// A broom.
class HI_Saoba : public HI_CleanTool {
 public:
  void OnHitItem() override;
};

// A racket. What it hits flies away.
class HI_Yumaoqiupai : public HI_Tool {
 public:
  void OnHitItem(Ref<Object> beHitObj) override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> record_pos_down, record_pos_up;
};

class HI_Book : public HandedItem {};
class HI_Jianshi : public HandedItem {};  // an arrow on the string

// A thing that is carried with both arms.
class HI_BigItem : public HandedItem {
 public:
  std::vector<CommonOption> GetHandItemOptions() override;
};

}  // namespace seaside
