/*
 * Answers what a client asks about its account: the time, its own data, a fresh start, a nickname,
 * saved client data and more energy. Each constant binds a command's name and its parameters,
 * separated by spaces, to a function that works on the caller's account through Call; two have a
 * null function instead.
 */
#include "data/types/SpecialItemID.h"
#include "practice/Bonus.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/GuildBattle.h"
#include "practice/Seasons.h"
#include "practice/World.h"

namespace Practice {
namespace {

constexpr auto kGuide = Command::Header::Guide;

// These two are answered by the server itself.
const Command serverList("serverList", "", nullptr, kGuide);
const Command login("login", "idPlayer idApp did playerToken market deviceName gameCode", nullptr,
                    kGuide);

const Command getServerTime(
    "getServerTime", "", [](Call& c) { c.Send("time", Call::Now()); }, kGuide);
const Command getSimpleUserInfo(
    "getSimpleUserInfo", "idPlayer",
    [](Call& c) {
      c.Send("simpleUserInfo",
             Map{{"nickname", c.Name()}, {"level", 1}, {"actionTime", Call::Now()}});
    },
    kGuide);

const Command getUser("getUser", "platform isGuest local version", [](Call& c) {
  c.Send("user", c.account.user);
  c.Send("base", c.account.base);
  c.Send("pvpHeroPoint", Number(c.account.own["pvpHeroPoint"]));
  SendPvpSeason(c);
  SendWorldBossSeason(c);
  SendGuild(c);
  c.SendAttendance();
  SendBonusTimes(c);
});
// All begins anew, but what was paid for isn't delivered again.
const Command initUserData("initUserData", "", [](Call& c) {
  // Copied before own is replaced below, which drops all else in it.
  const Value delivered = c.account.own["delivered"];
  c.account.user = c.world.account, c.account.base = c.world.base;
  c.account.own = {{"delivered", delivered}};
});
const Command userNickname("userNickname", "nickname", [](Call& c) {
  c.ModifyUser(Map{{"nickname", c.param.at("nickname")}});
  // Guild data is sent after the name has changed, and just to a player who has a guild.
  if (!c.account.own["guild"].isNull()) SendGuild(c);
});
const Command setClientData(
    "setClientData",
    "subQuestData dailyQuestData areaClearFlags fatalSkillPoint isOpenArena isOpenDuel "
    "isDoneFirst4CoreEvoTracker chatBlockEndTime chatBlockIndex guildChatBlockEndTime "
    "guildChatBlockIndex arenaPlayedOnce",
    [](Call& c) { c.account.user.AsMap()["clientData"] = c.param; });
const Command energyPurchase("energyPurchase", "", [](Call& c) {
  const int64_t end = Number(c.User("energy", "buyTime"));
  // buyTime is when the count of purchases runs out. With 2 bought and that moment still ahead,
  // the third is paid for and row 3 gives the amount; once it has passed, counting starts again at
  // row 1 with a new end.
  const bool isToday = Call::Now() < end;
  const int64_t bought = isToday ? Number(c.User("energy", "buyCount")) : 0;
  PayForNext(c, "EnergyCost", bought);
  c.ModifyUser(Map{
      {"energy", Map{{"buyCount", bought + 1}, {"buyTime", isToday ? end : Call::Tomorrow()}}}});
  c.RewardItem(Tarn::SpecialItemID::Energy, Cell(c.world.Row("EnergyCost", bought + 1), "Amount"));
});

}  // namespace
}  // namespace Practice
