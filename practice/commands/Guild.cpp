/*
 * Plays the guild side of the game for one player, with the other members made up. The guild and
 * its members lie in the account's own data, reached through Guild and Me. A command usually
 * changes them and ends in SendGuild, which first catches up on the days gone by, then refills the
 * shop, may let an applicant in, and sends it all, battle included. Nothing runs between calls:
 * donations, applicants and shop seasons are worked out from stored times.
 */
#include <algorithm>
#include <tuple>

#include "data/types/GuildTypes.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/GuildBattle.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::GuildJoinMehod;

constexpr int64_t kHour = 3600000, kGuildPoint = 9;
constexpr const char* kTooLittle = "33059";

// A sample guild that can be found, looked at and joined.
Map SampleGuild() {
  return {{"_id", "g1"},      {"name", "Lanterns"},
          {"level", 3},       {"maxHeadCount", 24},
          {"joinMethod", 0},  {"language", "en"},
          {"memberCount", 3}, {"createDate", Call::Now() - 400 * kDay}};
}
// The figures follow from level and authority: Orla at level 24 gets 240 points and 9600 in total.
// A lower authority is a higher rank, and 0 is the master.
Map Member(int64_t uidUser, const char* nickname, int64_t authority, int64_t level) {
  return {{"uidUser", uidUser},
          {"nickname", nickname},
          {"authority", authority},
          {"joinDate", Call::Now() - 90 * kDay},
          {"level", level},
          {"point", level * 10},
          {"totalPoint", level * 400},
          {"lastActionTime", Call::Now() - authority * kHour}};
}
Map NewMember(int64_t uidUser, const char* nickname, int64_t authority, int64_t level) {
  Map one = Member(uidUser, nickname, authority, level);
  one["point"] = one["totalPoint"] = 0;
  one["joinDate"] = one["lastActionTime"] = Call::Now();
  return one;
}
Map SampleMembers() {
  return {{"901", Member(901, "Orla", 0, 24)},
          {"902", Member(902, "Teo", 1, 18)},
          {"903", Member(903, "Mika", 3, 9)}};
}
// Completes a guild that is only sketched. Most values are replaced, but createDate is inserted
// and so keeps a date already there: the sample guild stays 400 days old, a new one starts now.
Map Details(Map guild, const Value& name, const Value& language) {
  guild["name"] = name;
  guild["language"] = language;
  guild["introduction"] = "";
  guild["rule"] = "";
  guild["joinLevel"] = 1;
  guild.insert({"createDate", Call::Now()});
  guild["coin"] = 100;
  // The storages, and the tower that battles need.
  const Map storage{{"level", 1}, {"point", 60}};
  // The keys are building ids. The hall, 1, isn't among them because its level is the guild's own;
  // the level of 7 sets how many slots a battle has.
  guild["building"] =
      Map{{"2", storage}, {"3", storage}, {"4", storage}, {"7", Map{{"level", 1}, {"point", 0}}}};
  guild["guildResearchSkill"] = Map();
  return guild;
}

Value& Guild(Call& c) {
  Value& guild = c.account.own["guild"];
  if (guild.isNull()) throw std::runtime_error("the player has no guild");
  return guild;
}
Value& Me(Call& c) { return Entry(c.account.own["guildMembers"], {c.account.uidUser}); }
void Enter(Call& c, Map guild, Map members, int64_t authority) {
  members[Key(c.account.uidUser)] =
      NewMember(c.account.uidUser, c.Name().c_str(), authority, c.User("level").AsInt());
  c.account.own["guild"] = std::move(guild);
  c.account.own["guildMembers"] = std::move(members);
}
const Value& Upgrade(Call& c, int64_t level) { return c.world.Row("GuildUpgrade", level); }

// The guild's shop has new goods every week.
void RefillShop(Call& c) {
  Map& me = Me(c).AsMap();
  if (Number(me["shopReset"]) > Call::Now()) return;
  int64_t last = 1;
  for (const auto& [_, goods] : c.world.Rows("GuildShop"))
    last = std::max(last, Cell(goods, "Season"));
  // The highest season in the table is the length of the cycle. With four seasons, nothing yet
  // becomes 1, 3 becomes 4, and 4 becomes 1 again.
  me["shopSeason"] = Number(me["shopSeason"]) % last + 1;
  me["shopReset"] = Call::Now() + 7 * kDay;
  Map bought;  // the game keeps what this leaves out
  if (const Value& old = me["shopList"]; old.isMap())
    for (const auto& [goods, count] : old.AsMap()) bought[goods] = 0;
  me["shopList"] = std::move(bought);
}

// Says whether the storage is full then.
bool Store(Call& c, int64_t idStorage, int64_t points) {
  Value& storage = Entry(Guild(c), {"building", idStorage});
  // The storage's own level sets its capacity, and what goes beyond is lost: 950 points and 100
  // more with room for 1000 leave 1000 and return true, as does reaching 1000 exactly.
  const int64_t most = Cell(Upgrade(c, Cell(storage, "level")), "StorageCapacity"),
                sum = Cell(storage, "point") + points;
  storage.AsMap()["point"] = std::min(sum, most);
  return sum >= most;
}
// What a gift is worth to the guild.
int64_t Thank(Value& member, int64_t amount, int64_t times = 1) {
  // Only whole hundreds count: a gift of 10000 is worth 40 + 100 = 140, and `times` multiplies
  // that for several equal gifts.
  const int64_t thanks = (40 + amount / 100) * times;
  for (const char* points : {"point", "totalPoint"})
    member.AsMap()[points] = Cell(member, points) + thanks;
  return thanks;
}
// The other members come by and donate every day. The chat tells of some.
void PassDays(Call& c) {
  constexpr int64_t kGift = 10, kTold = 3;
  Value& until = c.account.own["guildDonationsUntil"];
  if (until.isNull()) until = Call::Now();
  const int64_t days = (Call::Now() - until.AsInt()) / kDay;
  if (days < 1) return;
  // Moves on by whole days, not to the present, so the remainder still counts later: after two and
  // a half days two are paid out and the half stays.
  until = until.AsInt() + days * kDay;
  Map& members = c.account.own["guildMembers"].AsMap();
  const int64_t others = std::ssize(members) - 1;
  // Each of the others gives 10 points a day to each storage, so two others over three days bring
  // 60 to each.
  for (const int64_t idStorage : {2, 3, 4}) Store(c, idStorage, days * others * kGift);
  int64_t hours = 0;
  for (auto it = members.begin(); it != members.end(); ++it) {
    Map& member = it.value().AsMap();
    member["lastActionTime"] = Call::Now() - ++hours * kHour;
    if (Cell(member, "uidUser") == c.account.uidUser) continue;
    Thank(it.value(), kGift * 1000, days);
    // The count includes the player, so only two gifts are told when he is among the first three.
    // One message stands for all the days.
    if (hours > kTold) continue;
    TellGuild(c, "donateStockForGuildMsg",
              Map{{"doer", member["nickname"]},
                  {"doerLv", member["level"]},
                  {"authority", member["authority"]},
                  {"idItem", 21 + hours % 3},
                  {"amount", kGift * 1000}});
  }
}

// One at a time they ask to join, the next one a day after the last was answered. Whoever isn't a
// member may ask again.
constexpr int64_t kFirstPerson = 904;
// The place in this list gives uid and level: Pell at 3 has uid 907 and asks at level 7 + 3 * 3 =
// 16. Changing the order would give saved members' uids to other names.
constexpr const char* kPeople[] = {
    "Nia",  "Bram",  "Sela",   "Pell",  "Jorun", "Ada",   "Corin", "Edda", "Finn",   "Greta",
    "Hale", "Ines",  "Jasper", "Kira",  "Lowen", "Mirel", "Nils",  "Oda",  "Piers",  "Quill",
    "Runa", "Sten",  "Tamsin", "Ulf",   "Vera",  "Wim",   "Yara",  "Zeno", "Anselm", "Brenna",
    "Cato", "Dagny", "Emmer",  "Frida", "Gorm",  "Hedy",  "Ivo"};
constexpr struct {
  const char *english, *korean;
} kRequests[] = {
    {"I fight every day. May I join?", "매일 전투에 참여합니다. 가입해도 될까요?"},
    {"My Tarn would stand well in your tower.", "제 타른이 길드의 탑을 든든히 지킬 겁니다."},
    {"A friend told me of you.", "친구에게 이 길드 이야기를 들었습니다."}};

// Gives one applicant at most, worked out anew from the count of answers, so the same person shows
// until he is answered, as long as members and settings stay. Nobody asks if the guild is private
// or full, if the player's authority is above 1, or within a day of the last answer.
Map Applicants(Call& c) {
  const Map& members = c.account.own["guildMembers"].AsMap();
  if (GuildJoinMehod::Private == Cell(Guild(c), "joinMethod") ||
      std::ssize(members) >= Cell(Guild(c), "maxHeadCount") || Cell(Me(c), "authority") > 1 ||
      Call::Now() < Number(c.account.own["guildAnswerTime"]) + kDay)
    return {};
  const int64_t answered = Number(c.account.own["guildAnswers"]);
  const auto& request = kRequests[answered % std::ssize(kRequests)];
  const bool isKorean = *Guild(c).Find("language") == "ko";
  // Starts at the count of answers and wraps round. With three answers, a join level of 1 and 907
  // and 908 as members, places 3 and 4 are skipped and Ada at place 5 asks, at level 22.
  for (int64_t i = 0; i < std::ssize(kPeople); ++i) {
    const int64_t who = (answered + i) % std::ssize(kPeople);
    const int64_t level = 7 + 3 * (who % 8);
    const std::string uidUser = Key(kFirstPerson + who);
    if (members.contains(uidUser) || level < Cell(Guild(c), "joinLevel")) continue;
    return {{uidUser, Map{{"_id", "r" + Key(answered)},
                          {"uidUser", kFirstPerson + who},
                          {"gid", *Guild(c).Find("_id")},
                          {"nickname", kPeople[who]},
                          {"level", level},
                          {"msg", isKorean ? request.korean : request.english},
                          {"actionTime", Call::Now()}}}};
  }
  return {};
}
void Answer(Call& c, bool isAccepted, const char* news) {
  const Map all = Applicants(c);
  if (all.empty()) return;
  const auto& [uid, applicant] = *all.begin();
  if (isAccepted)
    c.account.own["guildMembers"].AsMap()[uid] = NewMember(
        std::stoll(uid), applicant.Find("nickname")->AsText().c_str(), 3, Cell(applicant, "level"));
  TellGuild(c, news,
            Map{{"reqId", *applicant.Find("_id")},
                {"target", *applicant.Find("nickname")},
                {"targetLv", *applicant.Find("level")},
                {"msg", *applicant.Find("msg")}});
  // Accepted or not, the answer moves the line on to the next person and starts the day of waiting
  // that Applicants checks.
  c.account.own["guildAnswers"] = Number(c.account.own["guildAnswers"]) + 1;
  c.account.own["guildAnswerTime"] = Call::Now();
}

// Takes it from the guild's storages, as far as the row of the table says.
void PayFromStorages(Call& c, int64_t cost, const Value& row, const char* flags) {
  // The caller's prefix and the name here make the column: "UpgradeRes_" and "Dark" give
  // "UpgradeRes_Dark". Each storage whose flag isn't 0 pays the full cost; it isn't shared out
  // between them.
  constexpr const char* kStorages[][2] = {{"2", "Dark"}, {"3", "Lumber"}, {"4", "Cubic"}};
  for (const auto& [id, name] : kStorages) {
    if (!Cell(row, std::string(flags) + name)) continue;
    Value& point = Entry(Guild(c), {"building", id, "point"});
    if (point.AsInt() < cost) throw ServerFault{kTooLittle};
    point = point.AsInt() - cost;
  }
}

const Command getGuildData("getGuildData", "", SendGuild);
const Command getGuildInfo("getGuildInfo", "gid", [](Call& c) {
  Map guild = SampleGuild();
  c.Send("reviewGuild",
         Map{{"guildInfo", Details(guild, guild["name"], "en")}, {"guildMember", SampleMembers()}});
});
const Command suggestGuild("suggestGuild", "lang",
                           [](Call& c) { c.Send("suggestGuild", Map{{"g1", SampleGuild()}}); });
const Command searchGuild("searchGuild", "name", [](Call& c) {
  const bool isFound = c.param.at("name") == SampleGuild().at("name");
  c.Send("searchGuild", isFound ? Map{{"g1", SampleGuild()}} : Map());
});
const Command createGuild("createGuild", "name lang", [](Call& c) {
  Pay(c, 11, c.world.Setting("GuildCreationGold"));
  Map guild{{"_id", "g" + Key(Call::Now())},
            {"level", 1},
            {"maxHeadCount", 20},
            {"joinMethod", ToInt(GuildJoinMehod::Approval)}};
  // A battle needs some, who found it together with the player.
  Map friends;
  // Places in kPeople with authority and level: Pell becomes 907 with authority 1, Jorun 908 with
  // authority 3. As they share uids with the applicants, neither asks to join while a member.
  for (const auto& [who, authority, level] : {std::tuple(3, 1, 8), {4, 3, 6}})
    friends[Key(kFirstPerson + who)] =
        NewMember(kFirstPerson + who, kPeople[who], authority, level);
  Enter(c, Details(std::move(guild), c.param.at("name"), c.param.at("lang")), std::move(friends),
        0);
  SendGuild(c);
});
const Command secedeGuild("secedeGuild", "gid", [](Call& c) {
  // The next one begins with nothing of this one's.
  Map left;
  // Whatever is stored for a guild, its battle and logs included, needs a name that begins with
  // "guild", or it would follow the player into the next one.
  for (const auto& [name, value] : c.account.own)
    if (!name.starts_with("guild")) left[name] = value;
  c.account.own = std::move(left);
});
const Command reqSignUpGuild("reqSignUpGuild", "gid msg", [](Call& c) {
  Map guild = SampleGuild();
  Enter(c, Details(guild, guild["name"], "en"), SampleMembers(), 3);
});
const Command getReqUser("getReqUser", "reqId", SendGuild);
const Command acceptMember("acceptMember", "gid reqId", [](Call& c) {
  Answer(c, true, "acceptSignUpMsg");
  SendGuild(c);
});
const Command denyMemberReq("denyMemberReq", "gid reqId", [](Call& c) {
  Answer(c, false, "denySignUpMsg");
  SendGuild(c);
});
const Command changeAuthority("changeAuthority", "gid targetUid targetAuthority", [](Call& c) {
  Value& member = Entry(c.account.own["guildMembers"], {c.Int("targetUid")});
  // Compared before the new value is written. A lower number is a rise, so going from 3 to 1 tells
  // "up".
  const bool isRise = c.Int("targetAuthority") < Cell(member, "authority");
  member.AsMap()["authority"] = c.param.at("targetAuthority");
  TellGuild(c, "changeAuthorityMsg",
            Map{{"rating", isRise ? "up" : "down"},
                {"authority", c.param.at("targetAuthority")},
                {"target", *member.Find("nickname")},
                {"targetLv", *member.Find("level")}});
  if (c.Int("targetAuthority") == 0) Entry(Me(c), {"authority"}) = 1;  // there is one master
  SendGuild(c);
});
const Command exileMember("exileMember", "gid targetUid", [](Call& c) {
  Map& members = c.account.own["guildMembers"].AsMap();
  const Value member = members.at(Key(c.Int("targetUid")));
  TellGuild(c, "exileMsg",
            Map{{"target", *member.Find("nickname")}, {"targetLv", *member.Find("level")}});
  members.erase(Key(c.Int("targetUid")));
  SendGuild(c);
});
// New settings work within the same call: once joinMethod is public, SendGuild can let the waiting
// applicant in at once, and a higher joinLevel passes over weaker ones.
void ChangeSettings(Call& c) {
  for (const char* name : {"introduction", "rule", "joinLevel", "joinMethod"})
    Entry(Guild(c), {name}) = c.param.at(name);
  TellGuild(c, "changeSettingMsg");
  SendGuild(c);
}
const Command changeGuildSetting("changeGuildSetting", "gid introduction rule joinLevel joinMethod",
                                 ChangeSettings);
void Donate(Call& c) {
  // The items 21 to 23 fill the storages 2 to 4, hence the 19. The amount comes from the setting
  // that ends in donationNum.
  const int64_t id = c.Int("idItem") - 19,
                amount = c.world.Setting("GuildDonationNum" + Key(c.Int("donationNum")));
  Demand(Call::Now() >= Cell(Me(c), "donateReset"));
  if (c.Int("isCash"))
    PayWithCash(c, c.Int("idItem"), amount);
  else
    Pay(c, c.Int("idItem"), amount);
  const bool isFull = Store(c, id, amount / 1000);
  Entry(Me(c), {"donateReset"}) = Call::Now() + c.world.Setting("GuildDonationCoolTime") * kHour;
  c.RewardItem(kGuildPoint, Thank(Me(c), amount));
  TellGuild(c, "donateStockForGuildMsg", Map{{"idItem", c.Int("idItem")}, {"amount", amount}});
  if (isFull) TellGuild(c, "notifyFullStockGuildResMsg", Map{{"idItem", c.Int("idItem")}});
  SendGuild(c);
}
const Command donateStockForGuild("donateStockForGuild", "gid idItem donationNum isCash", Donate);
const Command upgradeGuildBuilding("upgradeGuildBuilding", "gid idBuilding", [](Call& c) {
  const int64_t id = c.Int("idBuilding");
  Value& level = id == 1 ? Entry(Guild(c), {"level"}) : Entry(Guild(c), {"building", id, "level"});
  // The row of the level to be reached holds the price: going from 1 to 2 pays what row 2 says. A
  // null row means that there is no higher level.
  const Value& next = Upgrade(c, level.AsInt() + 1);
  Demand(!next.isNull(), Why::Done);
  // Payment comes before the level is raised, as a storage with too little throws and the level
  // must then stay.
  PayFromStorages(c,
                  Cell(next, id == 1   ? "HallUpCost"
                             : id == 7 ? "BattleTowerUpCost"
                                       : "StorageUpCost"),
                  c.world.Row("GuildBuilding", id), "UpgradeRes_");
  level = level.AsInt() + 1;
  TellGuild(c, "upgradeGuildBuildingMsg", Map{{"idBuilding", id}, {"buildingLv", level}});
  if (id == 1) Entry(Guild(c), {"maxHeadCount"}) = Cell(next, "MaxMember");
  SendGuild(c);
});
const Command upgradeGBResearchSkill("upgradeGBResearchSkill", "gid idSkill", [](Call& c) {
  const int64_t id = c.Int("idSkill");
  const int64_t type = Cell(c.world.Row("GBResearchSkill", id), "ResearchCostType");
  Value& level = Entry(Guild(c), {"guildResearchSkill", id});
  const int64_t next = level.isNull() ? 1 : level.AsInt() + 1;
  for (const auto& [key, cost] : c.world.Rows("GBResearchCost")) {
    if (Cell(cost, "CostType") != type || Cell(cost, "Level") != next) continue;
    // The rest is worked out here but written after the storages have paid, so a storage with too
    // little leaves the coin as it was.
    Value& coin = Entry(Guild(c), {"coin"});
    const int64_t left = coin.AsInt() - Cell(cost, "CostGuildCoinVal");
    if (left < 0) throw ServerFault{kTooLittle};
    PayFromStorages(c, Cell(cost, "CostResVal"), cost, "CostRes_");
    coin = left;
    level = next;
    return SendGuild(c);
  }
  throw ServerFault{kTooLittle};  // it is at its highest level
});
const Command buyItemInGuildShop("buyItemInGuildShop", "gid shopKey count", [](Call& c) {
  const Value& goods = c.world.Row("GuildShop", c.Int("shopKey"));
  const int64_t count = c.Int("count");
  Pay(c, Cell(goods, "CostItemID"), Cell(goods, "CostItemVal") * count);
  Open(c, Cell(goods, "ItemID"), count);
  Value& bought = Entry(Me(c), {"shopList", c.Int("shopKey")});
  bought = (bought.isNull() ? 0 : bought.AsInt()) + count;
  SendGuild(c);
});

}  // namespace

// What the caller gives wins, because insert doesn't replace: PassDays names another member as the
// doer, while Donate leaves that to the player's name and level. With a guildChat set, a guild is
// needed, since Guild throws without one.
void TellGuild(Call& c, const char* subType, Map news) {
  if (!guildChat) return;
  const Map all{{"cmd", "sysmsg"},  {"desType", "guild"},        {"subType", subType},
                {"doer", c.Name()}, {"doerLv", c.User("level")}, {"timestamp", Call::Now()}};
  for (const auto& entry : all) news.insert(entry);
  news.insert({"authority", Cell(Me(c), "authority")});
  guildChat(Guild(c).Find("_id")->AsText(), news);
}

// The order matters: PassDays comes before guildInfo so that the storages sent hold the donations,
// and the public sign-up before guildMember so that the newcomer is in the list. Without a guild
// the null is sent and nothing more.
void SendGuild(Call& c) {
  const Value& guild = c.account.own["guild"];
  if (!guild.isNull()) PassDays(c);
  c.Send("guildInfo", guild);
  if (guild.isNull()) return;
  RefillShop(c);
  Entry(Me(c), {"lastActionTime"}) = Call::Now();
  Entry(Me(c), {"level"}) = c.User("level");
  Entry(Me(c), {"nickname"}) = c.Name();
  if (GuildJoinMehod::Public == Cell(Guild(c), "joinMethod")) Answer(c, true, "signUpMsg");
  c.Send("guildMember", c.account.own["guildMembers"]);
  c.Send("guildReqUser", Applicants(c));
  SendGuildBattle(c);
}

}  // namespace Practice
