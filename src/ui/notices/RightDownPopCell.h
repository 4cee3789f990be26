#pragma once
#include "engine/scene/Component.h"
#include "ui/notices/RightDownPopInfo.h"

namespace seaside {

class AlphaGroup;
class GButton;
class GText;
class Image;

// One notice in the lower right corner.
class RightDownPopCell : public Component {
 public:
  const std::shared_ptr<RightDownPopInfo>& PopInfo() const { return _popInfo; }
  void SetPopInfo(std::shared_ptr<RightDownPopInfo> info);
  bool CanBeReceived() const { return _popInfo->_on_receive && !_hasBeenDestroyed; }
  void Receive();
  void SetHasKey(bool hasKey);  // whether the "TakeOffer" key accepts what it offers
  void DestroyMe();             // runs the refuse callback and fades out

  void OnStart() override;
  void Describe(Fields& fields) override;

 private:
  void UpdateUI();
  void Leave();  // removes the notice from the panel's list

  std::shared_ptr<RightDownPopInfo> _popInfo;
  Ref<GButton> btn_receive, btn_refuse;
  Ref<Object> _key;
  Ref<GText> txt_title, txt_desc;
  Ref<Image> img_sprite;
  bool _hasBeenDestroyed = false;
  Ref<AlphaGroup> _canvasGroup;
};

}  // namespace seaside
