#pragma once
#include "dialog/FeatureDialog.h"

#include <functional>
#include <string_view>

namespace seaside {

// What each of the townspeople says and offers when the player talks to them. The menus are in menus/.
class PeopleDialogGenerator {
 public:
  using Selections = FeatureDialog::Selections;
  // Gets the options that everybody has; the last of them leaves.
  using OnInvokePeopleDialogFunc = std::function<void(Ref<PlayerState> fromstate, Selections addSelections)>;

  static OnInvokePeopleDialogFunc GetPeopleDialogInvokeFunc(std::string_view nameId);  // empty for strangers
  // The menu; or, off duty, the first meeting.
  static void InvokeNormalInteractDialog(const OnInvokePeopleDialogFunc& builder, Ref<PlayerState> fromstate,
                                         Selections addSelections);

  // The answer to a gift: 2 is a good one, 1 a plain one, all others are bad.
  static OnInvokePeopleDialogFunc GetPeopleReceiveGiftInvokeFunc(Ref<PlayerState> fromstate, int loveGift);
  static void invoke_receive_gift_func(Ref<PlayerState> fromstate, int loveGift);

  // The two menus that most others end in: off duty, and in a shop.
  static void invoke_not_working_func(Ref<PlayerState> fromstate, Selections addSelections);
  static void invoke_simple_worker_func(Ref<PlayerState> fromstate, Selections addSelections);
};

}  // namespace seaside
