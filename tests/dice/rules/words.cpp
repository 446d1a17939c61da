/*
 * Checks that news from the server about trade and pets leads to something that the player can
 * read. Each handler decides whether a message calls for words and, if so, notes what it was
 * about. At the next frame the count of words shown is compared with that of the frame before, and
 * the rule fails if it hasn't moved. Which words appeared isn't examined, only that some did.
 */
#include <memory>

#include "dice/rules.h"
#include "features/messages/message_catalog.h"
#include "net/guard/duels.h"
#include "net/records/capes.h"
#include "net/records/entities.h"
#include "net/records/exchange.h"
#include "net/records/market.h"
#include "net/records/own_character.h"
#include "net/records/pet_orders.h"
#include "net/records/pets.h"
#include "net/records/stall_network.h"
#include "net/records/stalls.h"
#include "rules/market.h"
#include "rules/stalls.h"

namespace dice {
namespace {

constexpr std::uint8_t Things = 1;  // the category of their messages

// A code counts only if the catalog has a message with a key for it. For other codes there is no
// text that he could be expected to read.
bool IsKnown(std::uint8_t category, std::uint16_t code) {
  const features::GameMessage* message = features::FindGameMessage(category, code);
  return message && !message->Key.empty();
}
bool IsRefusal(const net::Result& result, std::uint8_t category) {
  return !result.Done() && IsKnown(category, result.Code);
}

// What the server says about a deal or a pet, he reads at once: that something is sold, and why
// something can't be.
void ReadsWhatIsSaid(Witness& see) {
  struct Heard {
    std::uint64_t Words = 0;  // as they were after the last frame
    std::string What;         // that came since; empty: nothing
  };
  const auto heard = std::make_shared<Heard>();
  // Registers a handler for the type that the given function takes. The plus before each lambda
  // turns it into a plain function pointer, without which the template couldn't deduce Message.
  const auto tells = [&]<class Message>(const char* what, bool (*says)(const Message&)) {
    see.Hears<Message>([heard, what, says](const Message& message) {
      // A later message in the same frame replaces an earlier one, so one new text is enough for
      // both.
      if (says(message)) heard->What = what;
    });
  };
  // A successful end must be told whatever its code; a failed one only if its code has a text.
  tells(
      "an exchange has ended",
      +[](const net::ExchangeEnded& end) { return end.Success || IsKnown(Things, end.Code); });
  tells(
      "nobody exchanges with him",
      +[](const net::ExchangeOpened& opened) { return IsRefusal(opened.Result, Things); });
  tells(
      "he can't exchange",
      +[](const net::ExchangeError& error) { return IsKnown(Things, error.Code); });
  tells(
      "his stall has sold something", +[](const net::StallSaleMade&) { return true; });
  tells(
      "the network has sold something", +[](const net::NetworkSale&) { return true; });
  tells(
      "the network has its price", +[](const net::NetworkFee&) { return true; });
  tells(
      "he can't open a stall", +[](const net::StallOpened& answer) {
        return IsRefusal(answer.Result, rules::StallMessages);
      });
  tells(
      "he can't change his stall", +[](const net::StallUpdated& answer) {
        return IsRefusal(answer.Result, rules::StallMessages);
      });
  tells(
      "he can't visit a stall", +[](const net::StallEntered& answer) {
        return IsRefusal(answer.Result, rules::StallMessages);
      });
  tells(
      "he can't buy at a stall", +[](const net::StallBought& answer) {
        // The code itself chooses the category: up to and including JustChanged it is looked up
        // among the purchase messages, above that among those of stalls.
        return IsRefusal(answer.Result, answer.Result.Code <= rules::JustChanged
                                            ? rules::PurchaseMessages
                                            : rules::StallMessages);
      });
  tells(
      "he can't buy in the network", +[](const net::NetworkBought& answer) {
        return IsRefusal(answer.Result, answer.Result.Code <= rules::JustChanged
                                            ? rules::PurchaseMessages
                                            : rules::StallMessages);
      });
  tells(
      "a stall won't",
      +[](const net::StallError& error) { return IsKnown(rules::StallMessages, error.Code); });
  tells(
      "the market won't",
      +[](const net::MarketError& error) { return IsKnown(rules::MarketMessages, error.Code); });
  tells(
      "the market has done something",
      +[](const net::MarketResult& result) { return !result.TextKey.empty(); });
  tells(
      "the market has sold something",
      +[](const net::MarketSold& sold) { return !sold.Things.empty(); });
  tells(
      "a pet won't come", +[](const net::PetSummonMessage& told) {
        return IsKnown(net::PetSummonMessage::Messages, told.Code);
      });
  tells(
      "a pet won't", +[](const net::PetError&) { return true; });
  tells(
      "a pet can't be set so", +[](const net::PetSettingsAnswer& told) { return !told.Done(); });
  tells(
      "a pet doesn't do it", +[](const net::PetCommandAnswer& told) {
        constexpr std::uint8_t Fights = 4;
        // A refused attack is expected to be told only if its code has a text, while a refusal of
        // any other order always is.
        return !told.Done() &&
               (told.Command != net::PetCommandAnswer::Order::Attack || IsKnown(Fights, told.Code));
      });
  // Registered directly, because the functions given to tells capture nothing and couldn't reach
  // the session. Capes of other characters are passed over by their id.
  see.Hears<net::CapeChanged>([heard, &see](const net::CapeChanged& changed) {
    if (changed.UniqueId == see.Client.Session().OwnCharacter().UniqueId)
      heard->What = "he has changed his cape";
  });
  see.EachFrame([heard, &see] {
    const std::uint64_t words = see.Words();
    // Taken out before the test, so each message is judged in one frame only and can't be blamed
    // on a later one.
    const std::string what = std::exchange(heard->What, {});
    // If the count was 41 after the last frame and is still 41, the message went unread; 42 would
    // do. The exchange comes first in the condition, so the count is renewed even when nothing was
    // said. While the count is 0, nothing is judged.
    if (std::exchange(heard->Words, words) == words && words != 0 && !what.empty())
      see.Fail("The server says that " + what + ", and he reads nothing of it");
  });
}

constexpr Rule Rows[] = {ReadsWhatIsSaid};

}  // namespace

std::span<const Rule> WordRules() {
  return Rows;
}

}  // namespace dice
