#pragma once
#include "social/roles/Worker.h"

#include <climits>

namespace seaside {

class HouseState;
struct DialogContent;

// How a townsperson can be won, and what life with that one is like: the gifts that mean something, and the
// moments that a lover has ready for the player. It plays a script of content/texts/romances.
class Romance {
 public:
  using Ids = std::vector<std::string>;
  enum class Reply {
    Line,
    Accost,
    Split
  };  // the line that is next, with its triggers; without them; any line

  // Something that a lover may have ready: a line, maybe a present, maybe a question.
  struct Moment {
    int from = INT_MIN, upTo = INT_MAX;  // friendliness
    float chance = 1;
    std::string kind = "player_wish";            // of wish
    std::string line;                            // a scene; "{0}" in it is something from the list
    std::string otherwise;                       // the scene for when the first has no line
    bool anyLine = false, anyOtherwise = false;  // by chance, not the one that was heard least
    bool warnsOfNoLine = false;
    std::string gives;  // one of that list
    bool givesWhatItNames = false;
    std::vector<int> count;  // least and most; else one
    std::vector<int> hours;  // first and last; else at any time
    std::string tag;
    bool cleans = false;        // the home, at once
    int dustAbove = -1;         // only in a home with more dust than this
    bool isForMorning = false;  // prepared at night
    std::shared_ptr<Moment> halfTheTime, andThen;

    void Describe(Fields& fields);
  };
  using Choice = std::vector<Moment>;  // the first that comes up, if any

  // A gift that has an answer of its own. All that is named must hold.
  struct Favourite {
    std::string item, tag;
    Ids without;  // tags
    bool atMealTime = false;
    int priceAbove = -1;
    int adds = 0;
    std::string line;

    bool Fits(const BegItem& gift) const;
    void Describe(Fields& fields);
  };

  // 27 of one of these flowers ask for a life together.
  struct Confession {
    Ids items, tags;
    int from = 0;  // friendliness
    Reply reply = Reply::Line, replyWhenTaken = Reply::Line;
    void Describe(Fields& fields);
  };

  struct Script {
    OrderedMap<std::string, Ids> lists;  // of items; "_giveBreakfastList" stands for those of its record
    Choice morning, hour;
    std::vector<Choice> night, lateNight;
    bool judgesClothes = false;
    Confession confession;
    std::vector<Favourite> favourites;
    std::string warnsAs;  // with a name here, what is missing is logged

    static Script Load(const std::string& nameId);  // throws when it can't be read
    void Describe(Fields& fields);
  };

  void Init(Worker& role);
  void OnMorning();
  void OnHour();
  void OnNight();
  void OnLateNight();
  bool OnReceiveGift(const std::shared_ptr<BegItem>& item, int number);  // false: nothing special

 private:
  bool IsInLove(const char* hook);
  void Choose(const Choice& choice);
  void Prepare(const Moment& moment);
  const DialogContent* FindLine(const Moment& moment, const std::string& item) const;
  Ref<HouseState> Home() const;
  bool JudgeClothes(const BegItem& gift);
  bool HearConfession(const BegItem& gift, int number);
  void Say(const std::string& scene, Reply how = Reply::Line) const;
  void Warn(const std::string& text) const;

  Ref<Worker> _role;
  Script _script;
  std::vector<Moment> _forMorning;
  const char* _hook = "";  // that runs now
};

std::vector<const char*> NamesOf(Romance::Reply);

// A role of somebody whom the player may marry.
template <class Role>
class Lovable : public Role {
 public:
  void Init(Ref<PawnController> pawn) override {
    Role::Init(pawn);
    _romance.Init(*this);
  }
  void OnNewDay() override {
    Role::OnNewDay();
    _romance.OnMorning();
  }
  void onNewHour() override {
    Role::onNewHour();
    _romance.OnHour();
  }
  void OnNightReturnHome() override {
    Role::OnNightReturnHome();
    _romance.OnNight();
  }
  void OnLateNightReturnHome() override {
    Role::OnLateNightReturnHome();
    _romance.OnLateNight();
  }
  bool OnReceiveGift(const std::shared_ptr<BegItem>& item, int number) override {
    return _romance.OnReceiveGift(item, number) || Role::OnReceiveGift(item, number);
  }

 private:
  Romance _romance;
};

}  // namespace seaside
