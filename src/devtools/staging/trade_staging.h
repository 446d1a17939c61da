#pragma once

namespace devtools {

class Stage;

// "-fakestallnet": the stall network is there without a server, with made-up goods; its value
// "town" refuses every search. "-fakestallnetregister": it is there for the own stall.
// "-fakestallnetopen" opens it after a while. "-fakeopenmarket": somebody has brought to the market
// what lies in the own bag; "-fakeopenmarketpage 1" and "-fakeopenmarketbox buy" show a tab of it
// and a question there.
void AddTradeStaging(Stage& stage);

}  // namespace devtools
