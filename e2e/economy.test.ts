/*
 * Follows one reward from the mission that earns it to the frame that a friend sees. Calls to the
 * server first prepare the friendship, the result and 110 gems; after that, two phones go through
 * the screens. The steps build on each other: the claim raises 110 gems to 120, and the purchase
 * brings them to 0.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { barriersOn, SCREEN_RULES } from "./accessibility";
import { launchBrowser } from "./browser";
import { call, phoneOf, signUp } from "./players";

launchBrowser();

const url = inject("builtUrl");
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();

it("a completed mission pays once, the gems buy a frame, and a friend sees it", async () => {
  const [me, friend] = [await signUp("Sara"), await signUp("Omid")];
  await call("POST", `/api/friends/${me.publicId}`, undefined, friend.token);
  await call("POST", `/api/friends/${friend.publicId}/accept`, undefined, me.token);
  await call("POST", `/__platform/results?player=${me.publicId}&score=1`);
  await call("POST", `/__platform/gems?player=${me.publicId}&count=110`);

  const [sara, omid] = [await phoneOf(me), await phoneOf(friend)];
  await sara.goto(`${url}/missions`);
  await button(sara, /^110 Gems/).waitFor();
  await button(sara, "1 reward ready").tap();
  // The second click must not pay again, which would show 130 gems, nor bring up a refusal.
  await sara.getByRole("button", { name: "Claim", exact: true }).dblclick();
  await sara.getByText("10 gems", { exact: true }).waitFor();
  await button(sara, /^120 Gems/).waitFor();
  expect(await sara.getByText("You've already claimed this one.").count()).toBe(0);
  expect(await barriersOn(sara, SCREEN_RULES)).toEqual([]);

  await sara.goto(`${url}/shop`);
  await button(sara, "Buy: Jade leaves").tap();
  await button(sara, "Equip now").tap();
  await button(sara, /^0 Gems/).waitFor();
  await sara.getByRole("dialog").waitFor({ state: "detached" });
  expect(await barriersOn(sara, SCREEN_RULES)).toEqual([]);

  const seen = omid.locator("main [data-style=frame-jade]");
  await omid.goto(`${url}/friends`);
  // The frame has to be seen once, or its absence at the end would prove nothing.
  await seen.first().waitFor();
  await sara.goto(`${url}/inventory`);
  await button(sara, /^Remove/).tap();
  await sara.getByText("Frame removed.").waitFor();
  expect(await barriersOn(sara, SCREEN_RULES)).toEqual([]);
  await omid.reload();
  // Until the list has loaded again there is no frame either, so the name must appear before
  // counting.
  await omid.getByText("Sara").first().waitFor();
  await expect.poll(() => seen.count()).toBe(0);
});
