#pragma once
#include "engine/base/Owner.h"

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

// One message on the bus: its type, one of MESSAGE_TYPE, and its arguments.
class AH_Message {
 public:
  AH_Message(std::string type, std::vector<std::any> params = {}, float waitTime = 0)
      : message_type(std::move(type)), waitTime(waitTime), addparams(std::move(params)) {}

  std::string message_type;
  float waitTime;  // seconds until it is delivered
  std::vector<std::any> addparams;

  // The argument at `index`, or an empty T when there is none or it is of another type. Texts travel as
  // std::string, scene things as Ref<Object> or Ref of the class that the sender names, records as
  // std::shared_ptr.
  template <class T>
  T Param(size_t index) const {
    const T* value = index < addparams.size() ? std::any_cast<T>(&addparams[index]) : nullptr;
    return value ? *value : T();
  }
};

// Lets the parts of a running game tell each other about events. Listeners are called at once, in the order
// of registration; what they send or change themselves waits until the send is over or for the next tick.
class MessageDispatcher {
 public:
  using onMessage = std::function<void(const AH_Message&)>;

  void SendMessage(const AH_Message& message);
  // `globalType` names the subscriber, unique for each type. With an owner the listener leaves with it.
  void AddListener(const std::string& type, onMessage callback, const std::string& globalType,
                   Owner owner = {});
  void removeListener(const std::string& type, const std::string& globalType);
  // Once a frame: counts delays down and delivers what is due.
  void Tick();

 private:
  struct AH_Listener {
    std::string message_type;
    onMessage onMessageFunction;
    std::string globalType;
    Owner owner;
  };
  using Listeners = std::vector<std::shared_ptr<AH_Listener>>;
  // As if all changes that wait were done.
  std::shared_ptr<AH_Listener> FindListener(const std::string& type, const std::string& globalType) const;
  void updateListenersList();

  Listeners _listeners, listeners_toAdd, listeners_toDelete;
  bool _inSendMessage = false;
  std::vector<AH_Message> msgTickAdd, _messageQueue;
};

}  // namespace seaside
