/*
 * Maps the three record operations to HTTP requests and turns the replies into Answers. Fetch,
 * Query and Store choose a method, a path and a reader, and Ask does the rest: it builds the
 * request, sends it and converts the body. Failures of the connection and of the conversion both
 * reach the caller as an error text, so a caller needs to check only Succeeded.
 */
#include "platform/HttpCloudObjects.h"

#include "engine/net/Http.h"

namespace seaside {

namespace {

// 4 << 20 is 4,194,304 bytes, or 4 MiB.
constexpr size_t kMostBytes = 4 << 20;

// A missing objectId throws, which Ask turns into an error. The fields keep the whole object,
// including its objectId.
CloudObject ReadObject(const Json& answer) { return {answer.At("objectId").AsText(), answer}; }

std::vector<CloudObject> ReadObjects(const Json& answer) {
  std::vector<CloudObject> objects;
  for (const Json& object : answer.Items()) objects.push_back(ReadObject(object));
  return objects;
}

// Class "Notes" with id "7" gives "/Notes/7", and without an id "/Notes".
std::string Place(const std::string& className, const std::string& objectId = {}) {
  const std::string place = "/" + Http::Escape(className);
  return objectId.empty() ? place : place + "/" + Http::Escape(objectId);
}

}  // namespace

template <class T>
void HttpCloudObjects::Ask(const std::string& method, const std::string& place, const Json& body, Owner owner,
                           Done<T> done, T (*read)(const Json& answer)) {
  // A null body means a request without content, as for GET.
  HttpRequest request = body.IsNull() ? HttpRequest{.method = method, .url = _address + place}
                                      : HttpRequest::WithJson(method, _address + place, body);
  if (!_key.empty()) request.headers.push_back({"Authorization", "Bearer " + _key});
  request.seconds = seconds;
  request.mostBytes = kMostBytes;
  Http::Send(std::move(request), std::move(owner), [done = std::move(done), read](const HttpCall& call) {
    Answer<T> answer;
    answer.code = call.Status();
    answer.error = call.Error();
    if (call.Succeeded() && read) {
      // An exception from the parser or the reader must not leave this callback. The code keeps
      // the HTTP status, so an answer can have the code 200 and still have failed.
      try {
        answer.value = read(Json::Parse(call.Body()));
      } catch (const std::exception& error) {
        answer.error = std::string("the server's answer makes no sense: ") + error.what();
      }
    }
    if (done) done(answer);
  });
}

// The id must not be empty, because the path would then be that of the whole class.
void HttpCloudObjects::Fetch(const std::string& className, const std::string& objectId, Owner owner,
                             Done<CloudObject> done) {
  Ask<CloudObject>("GET", Place(className, objectId), {}, std::move(owner), std::move(done), ReadObject);
}

void HttpCloudObjects::Query(const std::string& className, Owner owner, Done<std::vector<CloudObject>> done) {
  Ask<std::vector<CloudObject>>("GET", Place(className), {}, std::move(owner), std::move(done), ReadObjects);
}

void HttpCloudObjects::Store(const std::string& className, CloudObject object, Owner owner,
                             Done<Nothing> done) {
  // There is no reader for the reply, so the caller doesn't learn the id of a new record.
  const char* method = object.objectId.empty() ? "POST" : "PUT";
  Ask<Nothing>(method, Place(className, object.objectId), object.fields, std::move(owner), std::move(done),
               nullptr);
}

}  // namespace seaside
