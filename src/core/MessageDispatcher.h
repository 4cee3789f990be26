#pragma once
#include "engine/base/Owner.h"

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

// A message: one of the types in MESSAGE_TYPE, and the arguments.
class AH_Message {
 public:
  AH_Message(std::string type, std::vector<std::any> params = {}, float waitTime = 0)
      : message_type(std::move(type)), waitTime(waitTime), addparams(std::move(params)) {}

  std::string message_type;
  float waitTime;  // the seconds until it is delivered
  std::vector<std::any> addparams;

  // Returns the argument at `index`, or an empty T if there is none. Texts are sent as std::string, scene
  // objects as Ref<Object> or as a Ref to the class that the sender names, records as std::shared_ptr.
  template <class T>
  T Param(size_t index) const {
    if (index >= addparams.size()) return T();
    if (const T* value = std::any_cast<T>(&addparams[index])) return *value;
    ReportKind(index);
    return T();
  }

 private:
  void ReportKind(size_t index) const;
};

// Sends messages between the parts of a running game. Listeners are called at once, in the order in which
// they were added; one that fails is logged, and the others still hear the message. Messages that a listener
// sends are delivered in the next tick, and listeners that it adds or removes change when the send is over.
class MessageDispatcher {
 public:
  using onMessage = std::function<void(const AH_Message&)>;

  void SendMessage(const AH_Message& message);
  // `globalType` names the listener; it must be unique for each message type. The listener is removed
  // together with its owner.
  void AddListener(const std::string& type, onMessage callback, const std::string& globalType, Owner owner);
  void removeListener(const std::string& type, const std::string& globalType);
  // Runs once a frame: counts the delays down and delivers the messages that are due.
  void Tick();

 private:
  struct AH_Listener {
    std::string message_type;
    onMessage onMessageFunction;
    std::string globalType;
    Owner owner;
  };
  using Listeners = std::vector<std::shared_ptr<AH_Listener>>;
  // Looks up a listener as if the waiting additions and removals were done.
  std::shared_ptr<AH_Listener> FindListener(const std::string& type, const std::string& globalType) const;
  void updateListenersList();

  Listeners _listeners, listeners_toAdd, listeners_toDelete;
  bool _inSendMessage = false;
  std::vector<AH_Message> msgTickAdd, _messageQueue;
};

}  // namespace seaside
