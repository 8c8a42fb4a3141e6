#pragma once

class Account;
struct LocalizeString;
struct RewardItem;

/// Sends back, by a letter to the player, what he has paid for something that he owns already. Nothing for a price
/// below 1.
void SendRefund(Account& account, const LocalizeString& title, const LocalizeString& body, const RewardItem& price);
