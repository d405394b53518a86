import { randomInt } from "node:crypto";
import type { BrowserContextOptions, Locator, Page } from "playwright-core";
import { inject } from "vitest";
import { openPhone } from "./browser";

const url = inject("builtUrl");

/** Calls the platform server directly, as another player's phone would. */
export async function call<Answer>(
  method: string,
  path: string,
  body?: object,
  token?: string,
  server = url,
) {
  const headers = {
    "Content-Type": "application/json",
    ...(token && { Authorization: `Bearer ${token}` }),
  };
  const answer = await fetch(server + path, {
    method,
    headers,
    body: body && JSON.stringify(body),
  });
  return (await answer.text().then((text) => text && JSON.parse(text))) as Answer;
}

/** A random number, because journeys run in parallel on one server. */
export const newNumber = () => `0912${randomInt(1_000_000, 10_000_000)}`;

/** Signs in on the Persian screen for phone numbers. With `name`, also completes a sign-up. */
export async function signIn(page: Page, phone: string, name?: string): Promise<void> {
  await page.getByLabel("شماره موبایل").fill(phone);
  await page.keyboard.press("Enter");
  await typeCode(page);
  if (!name) return;
  await page.getByLabel("نام نمایشی").fill(name);
  await page.keyboard.press("Enter");
}

/** Enters the sign-in code, which the local server shows on the page. */
export async function typeCode(page: Page, written = (code: string) => code): Promise<void> {
  await page.getByLabel("کد ورود").and(page.locator(":focus")).waitFor();
  const code = await page.locator(".auth-flow code").innerText();
  await page.keyboard.type(written(code.trim()));
}

export interface Player {
  phone: string;
  token: string;
  publicId: string;
}

/** A phone on which a new player is signed in. */
export async function openPlayer(name: string): Promise<Page> {
  return await phoneOf(await signUp(name));
}

/**
 * Two phones in one match. It is started directly, because matchmaking could pick players of
 * another journey.
 */
export async function openMatch(gameId: string, ...names: [string, string]) {
  const [one, other] = await startMatch(gameId, ...names);
  const pages = [await phoneOf(one), await phoneOf(other)] as const;
  await Promise.all(pages.map((page) => page.goto(`${url}/g/${gameId}/quick?resume=1`)));
  return pages;
}

/** Starts a match between two new players, whose phones aren't open. */
export async function startMatch(gameId: string, ...names: [string, string]) {
  const players = [await signUp(names[0]), await signUp(names[1])] as const;
  const seats = players.map(({ publicId }) => `player=${publicId}`).join("&");
  await call("POST", `/__platform/match?game=${gameId}&${seats}`);
  return players;
}

/** Opens the question before a concession. Returns the button that confirms it. */
export async function openConcession(page: Page): Promise<Locator> {
  const button = (name: string | RegExp) => page.getByRole("button", { name }).first();
  await button("Game options").tap();
  await button(/^Concede/).tap();
  return page.getByRole("dialog").getByRole("button", { name: "Concede" }).last();
}

export const concede = async (page: Page) => (await openConcession(page)).tap();

/** Returns the id of the match that a player is in. */
export async function runningMatch({ token }: Player): Promise<string> {
  const path = "/api/matches/active";
  return (await call<{ matchId: string }>("GET", path, undefined, token)).matchId;
}

export async function signUp(name: string): Promise<Player> {
  const phone = newNumber();
  const { dev_code: code } = await call<{ dev_code: string }>("POST", "/api/auth/otp/request", {
    phone,
  });
  const { token } = await call<{ token: string }>("POST", "/api/auth/otp/verify", { phone, code });
  await call("PATCH", "/api/me/profile", { name, onboarding: true }, token);
  await call("PATCH", "/api/me/settings", { appearance: { locale: "en" } }, token);
  const { publicId } = await call<Player>("GET", "/api/user", undefined, token);
  return { phone, token, publicId };
}

export async function phoneOf({ token }: Player, options?: BrowserContextOptions): Promise<Page> {
  const page = await openPhone("about:blank", options);
  await page.context().addInitScript((held) => {
    // The initial `about:` page has no storage.
    if (location.protocol !== "about:") localStorage.setItem("tarnivo.token", held);
  }, token);
  return page;
}
