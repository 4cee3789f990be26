/*
 * Delivers messages to listeners and keeps both lists stable while a delivery runs. SendMessage
 * either calls the listeners at once or parks the message in msgTickAdd, which Tick moves to
 * _messageQueue after its own deliveries. Changes to listeners wait in listeners_toAdd and
 * listeners_toDelete until updateListenersList may merge them. The flag _inSendMessage decides
 * between now and later in both cases.
 */
#include "core/MessageDispatcher.h"

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/time/Time.h"

namespace seaside {

void AH_Message::ReportKind(size_t index) const {
  Log::Error("message " + message_type + ": argument " + std::to_string(index) + " is of another type");
}

// A nested send is parked, so listeners are never called recursively through here.
void MessageDispatcher::SendMessage(const AH_Message& message) {
  if (_inSendMessage || message.waitTime > 0) {
    msgTickAdd.push_back(message);
    return;
  }
  _inSendMessage = true;
  for (const auto& listener : _listeners)
    if (listener->message_type == message.message_type && !listener->owner.IsGone())
      Guarded([&] { listener->onMessageFunction(message); },
              [&] { return message.message_type + " -> " + listener->globalType; });
  // Must be cleared before the update, which does nothing while the flag is set.
  _inSendMessage = false;
  updateListenersList();
}

void MessageDispatcher::AddListener(const std::string& type, onMessage callback,
                                    const std::string& globalType, Owner owner) {
  if (FindListener(type, globalType)) {
    Log::Error("重复listener ： " + globalType);
    return;
  }
  listeners_toAdd.push_back(std::make_shared<AH_Listener>(type, std::move(callback), globalType, owner));
  updateListenersList();
}

// A listener still waiting to be added is just dropped from that list. One already active is
// marked, and can still hear the message being sent.
void MessageDispatcher::removeListener(const std::string& type, const std::string& globalType) {
  Log::Info("remove listener : " + globalType);
  if (const auto listener = FindListener(type, globalType)) {
    if (std::erase(listeners_toAdd, listener) == 0) listeners_toDelete.push_back(listener);
  } else {
    Log::Warning("不含该listener！");
  }
  updateListenersList();
}

// Skips listeners that are marked or whose owner is gone, so a name can be used again before the
// old entry is erased.
std::shared_ptr<MessageDispatcher::AH_Listener> MessageDispatcher::FindListener(
    const std::string& type, const std::string& globalType) const {
  for (const Listeners* list : {&_listeners, &listeners_toAdd})
    for (const auto& listener : *list)
      if (listener->globalType == globalType && listener->message_type == type && !listener->owner.IsGone() &&
          !Contains(listeners_toDelete, listener))
        return listener;
  return nullptr;
}

// Deletion goes by pointer, so a new listener with the name of a removed one survives.
void MessageDispatcher::updateListenersList() {
  if (_inSendMessage) {
    Log::Warning("发送信息时无法更新listenerlist");
    return;
  }
  _listeners.insert(_listeners.end(), listeners_toAdd.begin(), listeners_toAdd.end());
  std::erase_if(_listeners, [this](const auto& listener) {
    return listener->owner.IsGone() || Contains(listeners_toDelete, listener);
  });
  listeners_toAdd.clear();
  listeners_toDelete.clear();
}

// With frames of 0.02 seconds, a wait of 0.03 goes to 0.01 and then to -0.01, when it is due. The
// stable sort keeps messages with equal waits in their order.
void MessageDispatcher::Tick() {
  for (AH_Message& message : _messageQueue) message.waitTime -= Time::instance().Frame();
  std::stable_sort(_messageQueue.begin(), _messageQueue.end(),
                   [](const AH_Message& a, const AH_Message& b) { return a.waitTime < b.waitTime; });
  const auto waiting = std::find_if(_messageQueue.begin(), _messageQueue.end(),
                                    [](const AH_Message& message) { return message.waitTime > 0; });
  const std::vector<AH_Message> due(_messageQueue.begin(), waiting);
  _messageQueue.erase(_messageQueue.begin(), waiting);
  for (const AH_Message& message : due) SendMessage(message);
  // Appended last, so new messages aren't counted down or delivered in this same tick.
  _messageQueue.insert(_messageQueue.end(), msgTickAdd.begin(), msgTickAdd.end());
  msgTickAdd.clear();
}

}  // namespace seaside
