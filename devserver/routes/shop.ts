/*
 * Connects the store's calls with the economy's functions. The handlers find the account and pass
 * on the current time, while prices, ownership and wearing are left to those functions. Buying is
 * the one action here that depends on the store being switched on; looking, equipping and using
 * what a player has don't check it.
 */
import type { Account } from "../accounts";
import { nowSeconds } from "../clock";
import { SLOTS } from "../economy/looks";
import { itemBy } from "../economy/shelf";
import { buyBundle, buyItem, inventoryAnswer, shopAnswer, startBooster } from "../economy/shop";
import { takeOff, wear } from "../economy/wardrobe";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { createStatusBoard, mustBeOn } from "../statusBoard";

export default function shop(platform: Platform): RouteGroup {
  const status = platform.part(createStatusBoard);

  // Makes a handler for buying from either sale function. The status is checked before the sale,
  // so a store that is switched off refuses before the account is touched.
  const selling = (sell: (account: Account, id: string, now: number) => void) => (call: Call) => {
    const { account } = signedIn(call);
    mustBeOn(status, "store");
    sell(account, call.params.id!, nowSeconds());
    // The receipt is the newest ledger entry, so a sale function has to add its entry before it
    // returns and has to throw when it refuses.
    return { receipt: account.belongings.ledger.at(-1) };
  };

  return {
    calls: {
      "GET /store": (call) => shopAnswer(signedIn(call).account, nowSeconds()),
      "GET /store/inventory": (call) => inventoryAnswer(signedIn(call).account, nowSeconds()),
      "POST /store/items/:id/buy": selling(buyItem),
      "POST /store/offers/:id/buy": selling(buyBundle),
      "POST /store/items/:id/equip": (call) => {
        const { account } = signedIn(call);
        const slug = itemBy("id", call.params.id)?.slug ?? "";
        return { appearance: wear(account, slug, nowSeconds()) };
      },
      "DELETE /store/loadout/:slot": (call) => {
        const { account } = signedIn(call);
        // The search turns free text from the path into one of the known slots. For any other
        // text, refuse runs while the arguments are evaluated, before takeOff is called.
        const slot = SLOTS.find((each) => each === call.params.slot);
        return { appearance: takeOff(account, slot ?? refuse(404, { message: "No such slot" })) };
      },
      "POST /store/items/:id/consume": (call) => {
        startBooster(signedIn(call).account, call.params.id!, nowSeconds());
      },
      "POST /store/frame-events": (call) => void signedIn(call),
    },
  };
}
