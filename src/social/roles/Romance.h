#pragma once
#include "social/roles/Worker.h"

#include <climits>

namespace seaside {

class FeatureDialog;
class HouseState;
struct DialogContent;

// How the player can win a townsperson's love, and what life together is like: which gifts matter, and what a
// partner says and gives. The data is a script in content/texts/romances.
class Romance {
 public:
  using Ids = std::vector<std::string>;
  // The townsperson's tag on a day whose evening is spent out, if they are the player's partner.
  static constexpr const char* kGoesOut = "evening_out";
  // The next line with its triggers, the next line without them, or any line.
  enum class Reply { Line, Accost, Split };

  // Something that a partner prepares for the player: a line, sometimes with a present or a question.
  struct Moment {
    int from = INT_MIN, upTo = INT_MAX;  // the range of the friendship
    float chance = 1;
    std::string kind = "player_wish";            // the kind of wish
    std::string line;                            // a situation; "{0}" stands for an item of the list
    std::string otherwise;                       // the situation to use if the first has no line
    bool anyLine = false, anyOtherwise = false;  // a random line instead of the one that was said least often
    bool warnsOfNoLine = false;
    std::string gives;  // the list from which the present comes
    bool givesWhatItNames = false;
    std::vector<int> count;  // smallest and largest number; empty means one
    std::vector<int> hours;  // from the first to the last hour; empty means any time
    std::string tag;
    bool cleans = false;        // cleans the home, at once
    int dustAbove = -1;         // only if the home has more dust than this
    bool isForMorning = false;  // prepared in the night before
    std::shared_ptr<Moment> halfTheTime, andThen;

    void Describe(Fields& fields);
  };
  using Choice = std::vector<Moment>;  // the first moment that is possible is used

  // A gift with a special answer. All given conditions must be true.
  struct Favourite {
    std::string item, tag;
    Ids without;  // these are tags
    bool atMealTime = false;
    int priceAbove = -1;
    int adds = 0;
    std::string line;

    bool Fits(const BegItem& gift) const;
    void Describe(Fields& fields);
  };

  // A gift of so many of one of these flowers is a proposal to live together.
  struct Confession {
    static constexpr int kFlowers = 27;
    Ids items, tags;  // the player reads the name of the first item
    int from = 0;     // the friendship that is needed
    Reply reply = Reply::Line, replyWhenTaken = Reply::Line;
    void Describe(Fields& fields);
  };

  struct Script {
    // Lists of items; "_giveBreakfastList" uses the list in the person's data.
    OrderedMap<std::string, Ids> lists;
    Choice morning, hour;
    std::vector<Choice> night, lateNight;
    bool judgesClothes = false;
    Confession confession;
    std::vector<Favourite> favourites;
    std::string warnsAs;  // if set, missing lines are logged under this name

    static Script Load(const std::string& nameId);  // throws if the script can't be read
    void Describe(Fields& fields);
  };

  void Init(Worker& role);
  void OnMorning();
  void OnHour();
  void OnNight();
  void OnLateNight();
  bool IsProposal(const BegItem& gift, int number) const;
  // Returns false if the gift isn't special.
  bool OnReceiveGift(const std::shared_ptr<BegItem>& item, int number);
  // What this evening brings. The social manager saves what is ready to be said.
  void Save(Json& json);
  void Load(const Json& json);

 private:
  bool IsInLove(const char* hook);
  void Choose(const Choice& choice);
  void Prepare(const Moment& moment);
  const DialogContent* FindLine(const Moment& moment, const std::string& item) const;
  Ref<HouseState> Home() const;
  bool JudgeClothes(const BegItem& gift);
  bool HearConfession(const BegItem& gift, int number);
  void Answer(bool saysYes);
  std::shared_ptr<FeatureDialog> Say(const std::string& scene, Reply how = Reply::Line) const;
  void Warn(const std::string& text) const;

  Ref<Worker> _role;
  Script _script;
  std::vector<Moment> _forMorning;
  const char* _hook = "";  // the name of the function that runs now
};

std::vector<const char*> NamesOf(Romance::Reply);

// The role of a townsperson whom the player can marry.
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
  bool IsProposal(const BegItem& gift, int number) const override {
    return _romance.IsProposal(gift, number);
  }
  bool OnReceiveGift(const std::shared_ptr<BegItem>& item, int number) override {
    return _romance.OnReceiveGift(item, number) || Role::OnReceiveGift(item, number);
  }
  Json ArchiveSave() override {
    Json json = Role::ArchiveSave();
    _romance.Save(json);
    return json;
  }
  void ArchiveLoad(const Json& json) override {
    Role::ArchiveLoad(json);
    _romance.Load(json);
  }

 private:
  Romance _romance;
};

}  // namespace seaside
