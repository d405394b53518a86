import type { Page, Route } from "playwright-core";
import { expect, inject, it } from "vitest";
import { barriersOn, SCREEN_RULES } from "./accessibility";
import { launchBrowser } from "./browser";
import { call, openPlayer } from "./players";

launchBrowser();

/** Three phones load a board, on a machine that has other work. */
const PATIENT = { timeout: 60_000 };

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();

it("lets somebody follow a match to its end, foresee it and cheer", async () => {
  const url = inject("builtUrl");
  await call("POST", "/__platform/bots?after=600");
  const sara = await openPlayer("09120000091", "Sara");
  const omid = await openPlayer("09120000092", "Omid");
  const fan = await openPlayer("09120000093", "Nika");
  for (const page of [sara, omid]) await page.goto(`${url}/g/tictactoe/quick`);
  await button(sara, /^Row 1.*empty$/).waitFor(PATIENT);
  await fan.goto(`${url}/live`);
  await button(fan, /^Watch Advanced Tic-Tac-Toe: .*Sara/).tap(PATIENT);

  const drawer = fan.getByRole("dialog", { name: "Cheers and predictions" });
  await button(fan, "Cheers and predictions").tap(PATIENT);
  await drawer.getByRole("button", { name: "Sara" }).first().tap(PATIENT);
  await drawer.getByRole("progressbar", { name: /Sara.*100%.*Your pick/ }).waitFor();
  expect(await barriersOn(fan, SCREEN_RULES)).toEqual([]);
  const loseAnswer = async (route: Route) => {
    await route.fetch();
    await route.fulfill({ status: 503 });
  };
  await fan.route("**/cheers", loseAnswer, { times: 1 });
  await drawer.getByRole("button", { name: "Bravo" }).tap();
  await drawer.getByText("Your cheer arrived · 9 cheers left").waitFor();
  await drawer.getByRole("button", { name: "Close" }).tap();
  await button(sara, "1 person watching").waitFor();

  await button(omid, "Game options").tap(PATIENT);
  await button(omid, /^Concede/).tap();
  await omid.getByRole("dialog").getByRole("button", { name: "Concede" }).last().tap();
  await fan.getByText("Your prediction was right").waitFor(PATIENT);
  await sara.getByText("Spectators cheered you on once").waitFor(PATIENT);
}, 300_000);
