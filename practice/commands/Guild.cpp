#include "practice/GameServer.h"

namespace Practice {
namespace {

// A sample guild that can be found, looked at and asked to join.
Map SampleGuild() {
  return {{"_id", "g1"},     {"name", "Lanterns"}, {"level", 3},      {"maxHeadCount", 20},
          {"joinMethod", 0}, {"language", "en"},   {"memberCount", 7}};
}

void SendGuild(Call& c) {
  const Value& guild = c.account.own["guild"];
  c.Send("guildInfo", guild);
  if (guild.isNull()) return;
  const std::string uid = std::to_string(c.account.uidUser);
  c.Send("guildMember", Map{{uid, Map{{"uidUser", c.account.uidUser},
                                      {"nickname", c.User("nickname")},
                                      {"authority", 0},
                                      {"joinDate", Call::Now()},
                                      {"level", c.User("level")},
                                      {"lastActionTime", Call::Now()}}}});
}

const Command getGuildData("getGuildData", "", SendGuild);
const Command getGuildInfo("getGuildInfo", "gid", [](Call& c) {
  c.Send("reviewGuild", Map{{"guildInfo", SampleGuild()}, {"guildMember", Map()}});
});
const Command suggestGuild("suggestGuild", "lang",
                           [](Call& c) { c.Send("suggestGuild", Map{{"g1", SampleGuild()}}); });
const Command searchGuild("searchGuild", "name", [](Call& c) {
  const bool isFound = c.param.at("name") == SampleGuild().at("name");
  c.Send("searchGuild", isFound ? Map{{"g1", SampleGuild()}} : Map());
});
const Command createGuild("createGuild", "name lang", [](Call& c) {
  c.account.own["guild"] = Map{{"_id", "g" + std::to_string(c.account.uidUser)},
                               {"name", c.param.at("name")},
                               {"level", 1},
                               {"maxHeadCount", 20},
                               {"introduction", ""},
                               {"rule", ""},
                               {"joinLevel", 1},
                               {"joinMethod", 0},
                               {"createDate", Call::Now()},
                               {"language", c.param.at("lang")},
                               {"coin", 0},
                               {"building", Map()},
                               {"guildResearchSkill", Map()}};
  SendGuild(c);
});
const Command secedeGuild("secedeGuild", "gid", [](Call& c) { c.account.own.erase("guild"); });
const Command reqSignUpGuild("reqSignUpGuild", "gid msg");
const Command getReqUser("getReqUser", "reqId", [](Call& c) { c.Send("guildReqUser", Map()); });
const Command acceptMember("acceptMember", "gid reqId",
                           [](Call& c) { c.Send("guildReqUser", Map()); });
const Command denyMemberReq("denyMemberReq", "gid reqId",
                            [](Call& c) { c.Send("guildReqUser", Map()); });
const Command changeAuthority("changeAuthority", "gid targetUid targetAuthority", SendGuild);
const Command exileMember("exileMember", "gid targetUid", SendGuild);
const Command changeGuildSetting("changeGuildSetting", "gid introduction rule joinLevel joinMethod",
                                 [](Call& c) {
                                   Value& guild = c.account.own["guild"];
                                   for (const char* name :
                                        {"introduction", "rule", "joinLevel", "joinMethod"})
                                     guild.AsMap()[name] = c.param.at(name);
                                   c.Send("guildInfo", guild);
                                 });
const Command donateStockForGuild("donateStockForGuild", "gid idItem donationNum isCash");
const Command upgradeGuildBuilding("upgradeGuildBuilding", "gid idBuilding");
const Command upgradeGBResearchSkill("upgradeGBResearchSkill", "gid idSkill");
const Command buyItemInGuildShop("buyItemInGuildShop", "gid shopKey count");

void SendBattle(Call& c) {
  c.Send("guildBattleData", Map{{"gid", c.param.at("gid")},
                                {"coin", 0},
                                {"placement", 0},
                                {"brokenState", 0},
                                {"attack", 0},
                                {"defense", 0},
                                {"retry", 0},
                                {"tarnSlot", Map()}});
}
const Command setTarnInSlot("setTarnInSlot", "gid idSlot idTarn towerList", SendBattle);
const Command removeTarnInSlot("removeTarnInSlot", "gid idSlot", SendBattle);
const Command modifyTarnOrderInSlot("modifyTarnOrderInSlot", "gid changeOrder", SendBattle);
const Command completeOrganizeGuildBattle("completeOrganizeGuildBattle", "gid", SendBattle);
const Command reOrganizeGuildBattle("reOrganizeGuildBattle", "gid", SendBattle);
const Command getTargetGuildList("getTargetGuildList", "gid",
                                 [](Call& c) { c.Send("guildBattleTargetList", Map()); });
const Command getTargetGuildDetailInfo("getTargetGuildDetailInfo", "gid targetGid");
const Command shareTargetGuild("shareTargetGuild", "gid targetGid idSearch epNum");
const Command deleteShareTargetGuild("deleteShareTargetGuild", "gid targetGid");
const Command getGuildBattleLog("getGuildBattleLog", "gid", [](Call& c) {
  c.Send("guildBattleAttackLog", List());
  c.Send("guildBattleDefenseLog", List());
});
const Command getGuildBattleFullyLog("getGuildBattleFullyLog", "gid",
                                     [](Call& c) { c.Send("guildBattleFullyLog", List()); });
const Command getGuildBattleDefenseLog("getGuildBattleDefenseLog", "gid",
                                       [](Call& c) { c.Send("guildBattleDefenseLog", List()); });
const Command guildBattleRanking("guildBattleRanking", "", [](Call& c) {
  c.Send("guildBattleRanking",
         Map{{"completed", 0}, {"idSeason", 1}, {"guildBattleRanking", List()}});
});

}  // namespace
}  // namespace Practice
