#pragma once
#include "platform/CloudObjects.h"

namespace seaside {

// Records on a server that uses JSON. GET ADDRESS/CLASS returns an array of objects, each with its
// "objectId". GET ADDRESS/CLASS/ID returns one of them. POST to the former and PUT to the latter store
// fields.
class HttpCloudObjects : public CloudObjects {
 public:
  HttpCloudObjects(std::string address, std::string key)
      : _address(std::move(address)), _key(std::move(key)) {}

  float seconds = 15;  // the request fails after this time

  void Fetch(const std::string& className, const std::string& objectId, Owner owner,
             Done<CloudObject> done) override;
  void Query(const std::string& className, Owner owner, Done<std::vector<CloudObject>> done) override;
  void Store(const std::string& className, CloudObject object, Owner owner, Done<Nothing> done) override;

 private:
  template <class T>
  void Ask(const std::string& method, const std::string& place, const Json& body, Owner owner, Done<T> done,
           T (*read)(const Json& answer));

  std::string _address, _key;  // the key is secret and must not appear in logs
};

}  // namespace seaside
