#pragma once
#include "dialog/FeatureDialog.h"

#include <functional>
#include <string_view>

namespace seaside {

// What each townsperson says and offers when the player talks to them. The menus are in menus/.
class PeopleDialogGenerator {
 public:
  using Selections = FeatureDialog::Selections;
  // Gets the common options. The last one ends the talk.
  using OnInvokePeopleDialogFunc = std::function<void(Ref<PlayerState> fromstate, Selections addSelections)>;

  // Empty for people without a menu.
  static OnInvokePeopleDialogFunc GetPeopleDialogInvokeFunc(std::string_view nameId);
  static bool IsStranger(Ref<PlayerState> person);  // whether the player hasn't met that person yet
  static void GetToKnow(Ref<PlayerState> person);
  // Opens the menu. Strangers who are off duty introduce themselves instead, or before it if a task sends the
  // player to them.
  static void InvokeNormalInteractDialog(const OnInvokePeopleDialogFunc& builder, Ref<PlayerState> fromstate,
                                         Selections addSelections);

  // The answer to a gift: 2 for a good one, 1 for a plain one, anything else for a bad one.
  static OnInvokePeopleDialogFunc GetPeopleReceiveGiftInvokeFunc(Ref<PlayerState> fromstate, int loveGift);
  static void invoke_receive_gift_func(Ref<PlayerState> fromstate, int loveGift);

  // The two menus that most others use: off duty, and in a shop.
  static void invoke_not_working_func(Ref<PlayerState> fromstate, Selections addSelections);
  static void invoke_simple_worker_func(Ref<PlayerState> fromstate, Selections addSelections);
};

}  // namespace seaside
