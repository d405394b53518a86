// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { getFresh } from "@/core/requests/readCache";
import { sessionToken } from "@/core/session/sessionToken";
import { ToastContext } from "@/ui/toasts/useToast";
import { readStoreCatalog } from "./shopRecords";
import { type Purchase, usePurchase } from "./usePurchase";
import { loadWallet } from "./wallet";

vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);

const BOUGHT = "economy.store.bought";
const FAILED = "economy.errors.generic";

let shown: Purchase;

function Shop() {
  // Refreshes the same "/store" entry that `latestShop` reads, from which the purchase learns
  // whether a lasting item is owned.
  const reload = async () => (await getFresh("/store")).ok;
  shown = usePurchase({ refreshing: false, failed: false, reload }, () => {});
  return null;
}

// The player starts with 100 gems. For a lasting item only ownership counts, so 80 gems left after
// a price of 50 is still a success. For a consumable only the balance counts: 50 is below 100, so
// it was bought; 100 isn't.
it.each([
  { paid: 50, gemsAfter: 50, ownedAfter: true, toast: BOUGHT },
  { paid: 50, gemsAfter: 100, ownedAfter: false, toast: FAILED },
  { paid: 50, gemsAfter: 80, ownedAfter: true, toast: BOUGHT },
  { paid: 50, gemsAfter: 50, ownedAfter: false, consumable: true, toast: BOUGHT },
  { paid: 50, gemsAfter: 100, ownedAfter: false, consumable: true, toast: FAILED },
  { paid: 0, gemsAfter: 100, ownedAfter: true, toast: BOUGHT },
  { paid: 0, gemsAfter: 100, ownedAfter: false, toast: FAILED },
])("finds out whether a purchase with a lost response has succeeded: %j", async (happened) => {
  const { paid, gemsAfter, ownedAfter, toast, consumable = false } = happened;
  let gem = 100;
  const theme = {
    id: "7",
    slug: "board-night",
    consumable,
    owned: false,
    prices: { gem: { paid } },
  };
  // Plays a server that handles the purchase and then loses the response: the POST sets the new
  // balance before it throws, and later reads show the state afterwards.
  vi.stubGlobal("fetch", async (address: string, { method = "GET" } = {}) => {
    if (method === "POST") {
      gem = gemsAfter;
      throw new TypeError("The line is gone");
    }
    if (address.includes("/wallet")) return Response.json({ wallet: { balances: { gem } } });
    return Response.json({ items: [{ ...theme, owned: ownedAfter }], offers: [] });
  });
  expect(await toastAfterBuying(theme)).toBe(toast);
});

it("says that the store is switched off", async () => {
  // Everything is answered with 403, even the wallet. That is an answer and not a lost response,
  // so its message is shown without asking `recall`.
  vi.stubGlobal("fetch", async () =>
    Response.json({ message: "switches.off.store" }, { status: 403 }),
  );
  expect(await toastAfterBuying({ id: "7", slug: "board-night" })).toBe("switches.off.store");
});

async function toastAfterBuying(sold: object): Promise<unknown> {
  sessionToken.set("1|a");
  // The balance must be in the store before buying, because the purchase compares the reloaded
  // balance with the one held at the press.
  await loadWallet();
  const toasts: unknown[] = [];
  const root = createRoot(document.createElement("div"));
  await act(async () =>
    root.render(
      <ToastContext value={({ messageKey }) => void toasts.push(messageKey)}>
        <Shop />
      </ToastContext>,
    ),
  );
  const [item] = readStoreCatalog({ items: [sold] }).items;
  await act(async () => shown.buyItem(item!, "Night"));
  // After a lost response, the toast comes only when the wallet and the shop have been reloaded.
  await act(() => vi.waitFor(() => expect(toasts).toHaveLength(1)));
  return toasts[0];
}
