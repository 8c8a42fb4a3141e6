// For scripts: what comes into the purse, what is in it, and what boxes hold.
#include <set>

#include "engine/driver/Driver.h"
#include "engine/widgets/pointer/Inspect.h"
#include "game/account/Account.h"
#include "game/core/Prelude.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/shelves/QX_BuyItemBtn.h"
#include "game/shop/shelves/QX_ShopLeftTap.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/LegibleCommands.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/QX_Game_TabList.h"

namespace {

// Throws where there is no account, so commands can use the result unchecked. Some call it for
// this check alone and drop the result.
Account& TheAccount() {
  if (!Account::isSetInst()) throw DriverError("no account is loaded");
  return *Account::Inst;
}

REWARD_TYPE Kind(const std::string& word) {
  std::string name = word;
  for (char& letter : name) letter = char(std::toupper(letter));
  // The word is tried as typed and then in capitals: gold is looked up as gold and as GOLD. A name
  // with small letters of its own, such as View_Ad, has to be typed exactly.
  for (const std::string& known : {word, name})
    if (auto type = RewardTypeOf(known)) return *type;
  throw DriverError(word + " is no kind of reward: GOLD, DUNGEON_TICKET, SHOP_BUFF and so on, or its number");
}

std::vector<std::string> Purse(Account& account) {
  std::vector<std::string> lines;
  for (auto& [type, asset] : account.assets->Data())
    lines.push_back(fmt::format("{} {}", NameOf(type), asset.Value().ToOriginString(true)));
  for (REWARD_TYPE type : TicketBaseMap::kinds) {
    // Used unchecked, so the account must hold a ticket for each entry of TicketBaseMap::kinds.
    TicketBase& ticket = *account.ticket->TryGetValue(type);
    // 0 means that no further ticket is being waited for, and the last part of the line is left
    // out.
    std::int64_t next = ticket.Remain();
    lines.push_back(fmt::format("{} {} of {}, {} free{}", NameOf(type), ticket.Count(), ticket.Desc().Max,
                                ticket.GetBaseCount(), next ? fmt::format(", the next in {} s", next) : ""));
  }
  for (auto& [index, boost] : account.shops->Owned()) {
    auto* row = Excel::SheetList::Inst->dic_ShopBuff->TryGetValue(index);
    // Kind and name come from the sheet, so a boost without a row there is skipped.
    if (!row) continue;
    // The account may own several boosts of one kind. The group answers with the row in force for
    // that kind, and the same pointer means that it is this one.
    bool isChosen = account.shops->buffGroup.UpdateShopBuffControl(ShopBuff::Status(row->BuffType)) == row;
    // UnLimited has to be tested before IsRunning, which is true for such a boost as well and
    // would print a time that has no meaning for it.
    lines.push_back(fmt::format("boost {} ({}) {}{}", index, std::string(row->BuffName),
                                boost.UnLimited     ? "for ever"
                                : boost.IsRunning() ? fmt::format("{} s", boost.TTL.Left())
                                                    : "ended",
                                isChosen ? ", in force" : ""));
  }
  return lines;
}

/// What counts as the same: weapons of one grade, everything else by its kind and id.
std::string NameOf(const RewardItem& item) {
  // The value of a weapon is its key in dic_Arms. Named by grade, different weapons of grade 3
  // fall under one key in the maps of buy and box.
  if (item.Type() == REWARD_TYPE::WEAPON)
    return fmt::format("weapon of grade {}", (*Excel::SheetList::Inst->dic_Arms)[item.value].Grade);
  return item.value ? fmt::format("{} {}", NameOf(item.Type()), item.value) : NameOf(item.Type());
}

Excel::ShopType Shop(const std::string& word) {
  // The position in this list is the number of the ShopType, so the order must follow the enum:
  // vip and 2 both give ShopType(2).
  constexpr const char* names[] = {"shop", "boosts", "vip", "kingdom", "guild", "raid", "infinity"};
  for (int i = 0; const char* name : names) {
    if (word == name || word == std::to_string(i)) return Excel::ShopType(i);
    i++;
  }
  throw DriverError(word + " is no shop: " + fmt::format("{}", fmt::join(names, ", ")));
}

std::string PriceOf(ShopBoxMap& purchases, const Excel::ShopInfo& product) {
  switch (product.PriceType()) {
    case REWARD_TYPE::View_Ad:
      return "an ad";
    case REWARD_TYPE::CashPayment:
      return "nothing";
    // The price is worked out for the product but paid in gold, so the currency is written out
    // instead of taken from the price type.
    case REWARD_TYPE::BLACKTICKET_GOLD_PRICE:
      return purchases.GetBlackTicketPrice(product).ToOriginString(true) + " GOLD";
    default:
      return purchases.GetBuyPrice(product).ToOriginString(true) + " " + NameOf(product.PriceType());
  }
}

const DriverCommand shopCommands[] = {
    // What a confirmed purchase does; an ad counts as watched.
    {"buy SHOP ID\na confirmed purchase in shop, boosts, vip, kingdom, guild, raid or infinity: what it cost, what "
     "came, or why not",
     [](Driver& driver, Words words) -> Answer {
       ShopBoxMap& purchases = *TheAccount().shopBoxMap;
       Excel::ShopType shop = Shop(words.next());
       int id = int(words.number());
       auto bought = purchases.BuyItemRewardGet(shop, id);
       // A refusal ends the command before anything is counted, with the reason that the purchase
       // gave.
       if (!bought.refusal.empty()) return "refused: " + bought.refusal;
       driver.frames(1);
       std::map<std::string, BigIntegerExtend> came;
       // Items with the same name are added up: two weapons of grade 3, each with a count of 1,
       // give the single line "came 2 weapon of grade 3".
       for (const RewardItem& item : bought.rewards) came[NameOf(item)] += item.count;
       std::vector<std::string> lines{
           bought.price > 0 ? fmt::format("charged {} {}", bought.price.ToOriginString(true), NameOf(bought.currency))
                            : "charged nothing"};
       for (auto& [name, count] : came) lines.push_back(fmt::format("came {} {}", count.ToOriginString(true), name));
       // Asked only after the purchase, so this is what the next one would cost, also where the
       // price changes from one to the next.
       lines.push_back("next for " +
                       PriceOf(purchases, *Excel::SheetList::Inst->dic_ShopProduct->ShopInfo->TryGetValue(shop, id)));
       return lines;
     }},
    {"give KIND COUNT [ID]\ngive GOLD 500, give WEAPON 3 1005, give CHARACTER 1 1002, give SHOP_BUFF 1800 11 (seconds, "
     "boost)",
     [](Driver& driver, Words words) -> Answer {
       TheAccount();
       REWARD_TYPE type = Kind(words.next());
       BigIntegerExtend count = words.next();
       // The count is typed before the ID but stands after it in the reward: give WEAPON 3 1005
       // becomes the value 1005 with the count 3. Without an ID the value is 0.
       if (!RewardAddControl::ApplyRewardItem({int(type), words.empty() ? 0 : int(words.number()), count}))
         throw DriverError("nobody can be given " + NameOf(type));
       driver.frames(1);
       return "given";
     }},
    {"reward [ICON] KIND COUNT [ID], ...\ngives a list and shows it: reward GOLD 500, DIAMOND 10; with "
     "Icon_GradeFixBox03 before it in a box to open",
     [](Driver& driver, Words words) -> Answer {
       TheAccount();
       std::vector<RewardItem> rewards;
       std::string icon, list = words.rest();
       // Only the first word can be an icon, and its prefix tells it from a kind of reward. What
       // follows it is the list.
       if (list.starts_with("Icon_")) {
         Words box(list);
         icon = box.next();
         list = box.rest();
       }
       for (std::string_view left = list; !left.empty();) {
         // Without a comma the entry reaches to the end of the text, and neither step may pass
         // that end. "GOLD 500, DIAMOND 10" gives an entry of 8 characters and drops 9; the last
         // entry has 11, so 11 are dropped and not 12.
         std::size_t end = std::min(left.find(','), left.size());
         Words entry(left.substr(0, end));
         left.remove_prefix(std::min(end + 1, left.size()));
         REWARD_TYPE type = Kind(entry.next());
         BigIntegerExtend count = entry.next();
         rewards.emplace_back(int(type), entry.empty() ? 0 : int(entry.number()), count);
       }
       QX_RewardGetPanel::ViewRewardPopup(std::move(rewards), icon, "");
       driver.frames(1);
       return "given";
     }},
    // As a screen or a mode takes it: refused when there is not enough.
    {"spend KIND [COUNT]\ntakes it out of the purse",
     [](Driver& driver, Words words) -> Answer {
       Account& account = TheAccount();
       REWARD_TYPE type = Kind(words.next());
       BigIntegerExtend count = words.empty() ? "1" : words.next();
       if (account.ticket->TryGetValue(type)) {
         // Tickets go one by one, and the error comes at the first that is missing: with 3 tickets
         // and a count of 5, three are spent before it.
         for (BigIntegerExtend used; used < count; used += 1)
           if (!account.TryUseTicket(type)) throw DriverError("there is no ticket left");
       } else {
         PriceAsset& asset = account.assets->Assets(type);
         // Here the whole amount is checked beforehand, so a refusal takes nothing.
         if (!asset.CheckCost(count)) throw DriverError("there is not enough of it");
         asset.Calculator(count);
       }
       driver.frames(1);
       return "spent";
     }},
    {"legible-shelves PICTURE\n`legible-pages` for all categories of the shop, and `legible-questions` for what they "
     "sell",
     [](Driver& driver, Words words) -> Answer {
       std::string picture = words.next();
       std::vector<std::string> lines;
       int seen = 0;
       std::vector<TabItemList> tabs;
       // All tabs are collected before the first is chosen, because choosing one changes what is
       // shown. A tab is listed once, however many nodes show it.
       for (auto& one : engine::allShown(driver.world()))
         if (auto* tab = one.node->get<QX_Game_TabItem>(); tab && !std::ranges::count(tabs, tab->Tab()))
           tabs.push_back(tab->Tab());
       for (TabItemList tab : tabs) {
         // The shop panel listens for this event and changes its tab; the frames after it give the
         // new categories time to appear.
         GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(tab));
         driver.frames(30);
         // Held as Ref, since many frames pass before the last one has its turn. Below, a shelf
         // that is gone or hidden by then is skipped.
         std::vector<Ref<QX_ShopLeftTap>> shelves;
         // What is shown may be a part inside a shelf button, so the search goes upwards, and
         // several parts can lead to the same shelf.
         for (auto& one : engine::allShown(driver.world()))
           if (auto* shelf = one.node->findUp<QX_ShopLeftTap>(); shelf && !std::ranges::count(shelves, shelf))
             shelves.emplace_back(shelf);
         for (auto& shelf : shelves) {
           if (!shelf || !shelf->node().active()) continue;
           // Counts on across the tabs, so no two shelves share a picture name. With PICTURE shop,
           // the third shelf gets shop-3, and its first question shop-3-buy1.
           seen++;
           for (const char* command : {"legible-pages", "legible-questions"}) {
             // Chosen anew for each command, so the second does not start from where the first has
             // left the screen.
             shelf->OnClick_Tap();
             driver.frames(60);
             GatherFaults(driver, fmt::format("{} {}-{}", command, picture, seen), lines);
           }
         }
       }
       return lines;
     }},
    {"legible-questions PICTURE\n`legible` for what is asked before each purchase that the screen offers, with a "
     "picture of each: PICTURE-buy1.png and on",
     [](Driver& driver, Words words) -> Answer {
       std::string picture = words.next();
       std::vector<std::string> lines;
       std::set<std::string> asked;
       // The page on screen is always done once, and further ones as long as turn reports a new
       // page. The set asked lives outside the loop, so a button seen on two pages is pressed
       // once.
       do {
         for (auto& one : engine::allShown(driver.world())) {
           auto* button = one.node->get<QX_BuyItemBtn>();
           // A press goes to a point on the screen, so a covered button would pass it to whatever
           // lies above.
           if (!button || !button->IsEnable() || !engine::whatCovers(one).empty()) continue;
           // insert reports whether the key is new. The size of the set then numbers the button
           // and its picture; a button that opens neither dialog leaves a gap in the numbers.
           if (!asked.insert(one.path + one.node->parent()->name()).second) continue;
           Vec2 middle = one.rect.centre();
           driver.run(fmt::format("press {} {}", middle.x, middle.y));
           driver.frames(3);
           driver.run("release");
           driver.frames(40);
           // The button may open either dialog or none. An open one is closed after its check, as
           // it would lie over the buttons still to come.
           for (UI_PANEL question : {UI_PANEL::QX_BuyItemInfoPanel, UI_PANEL::QX_BuyTurboInfoPanel}) {
             if (!UICtrl::Inst->IsActivePanel(question)) continue;
             GatherFaults(driver, fmt::format("legible-pages {}-buy{}", picture, asked.size()), lines);
             UICtrl::Inst->EndPanel(question);
             driver.frames(20);
           }
         }
       } while (driver.run("turn") == "turned");
       return lines;
     }},
    {"wallet\nbalances, tickets and boosts", [](Driver&, Words) -> Answer { return Purse(TheAccount()); }},
    {"box ID TIMES\nopens a box and counts what was in it, but gives nothing",
     [](Driver&, Words words) -> Answer {
       TheAccount();
       // The two are read from left to right, first the box and then the times.
       int box = int(words.number()), times = int(words.number());
       auto& boxes = *Excel::SheetList::Inst->dic_ArmsBox;
       if (!boxes.ContainsBox(box)) throw DriverError("there is no such box");
       std::map<std::string, std::pair<int, BigIntegerExtend>> won;
       for (int i = 0; i < times; i++)
         for (const RewardItem& item : boxes.GetBoxReward(box)) {
           // A new name starts at 0. Finds are counted and not openings, so a share can pass 100
           // %: 20 finds in 10 openings show as 200.00 %.
           auto& [often, sum] = won[NameOf(item)];
           often++, sum += item.count;
         }
       std::vector<std::string> lines;
       // With 0 times nothing was won, and the division by times is never reached.
       for (auto& [name, counts] : won)
         lines.push_back(fmt::format("{}: {} times ({:.2f} %), {} in all", name, counts.first,
                                     100. * counts.first / times, counts.second.ToBaseString()));
       return lines;
     }},
};

}  // namespace
