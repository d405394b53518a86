/*
 * Drives real browser pages through whole matches and checks that play, chat, results and searches
 * hold up against lost connections, reloads, Back, second tabs and a change of account. The
 * helpers create players and bring them to a table. A test then disturbs one page, by going
 * offline, intercepting its requests or dispatching browser events, and waits for what the players
 * should see. Where a rival needs no screen, the test acts for them through the API with their
 * token. Within a test the order matters, because each turn builds on the marks already on the
 * board.
 */
import type { Page, Route } from "playwright-core";
import { beforeAll, expect, inject, it } from "vitest";
import { launchBrowser } from "./browser";
import {
  call,
  concede,
  openConcession,
  openMatch,
  openPlayer,
  phoneOf,
  runningMatch,
  signUp,
  startMatch,
} from "./players";
import { emptyCells, marksOn, playTurn, seeMarks } from "./tictactoe";

launchBrowser();

/**
 * Vitest hands this value over from its setup, so the address is known before any test runs.
 */
const url = inject("builtUrl");

const shell = (page: Page) => page.getByTestId("game-shell");
/**
 * A string matches any part of a button's name, in either case. Several buttons may match, and
 * Playwright refuses to act on an ambiguous locator, hence `first`.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();

/** Until a visit has been counted, a reload opens its first address again. */
const isCounted = (page: Page) => page.waitForURL(`${url}/`);

/** Opens the rival's page from the table. */
async function lookAtProfile(page: Page, name: string): Promise<void> {
  await button(page, `Open ${name}'s profile`).tap();
  await button(page, "Full profile").tap();
  await page.getByRole("heading", { name }).waitFor();
}

beforeAll(async () => {
  await call("POST", "/__platform/bots?after=600");
});

it("two people play a match to its end and a rematch, despite lost connections and reloads", async () => {
  const sara = await openPlayer("Sara");
  const omid = await openPlayer("Omid");
  const players = [sara, omid] as const;
  for (const page of players) await page.goto(`${url}/g/tictactoe/quick`);
  for (const page of players) await emptyCells(page).first().waitFor();
  // The number follows the marks on the board: after turn 4 below, one more press makes 5. Both
  // boards had to be open before this, or the first turn could have no page to play on.
  await playTurn(players, 1);
  await playTurn(players, 2);

  // A player who was offline sees the moves made in the meantime.
  await omid.context().setOffline(true);
  await emptyCells(omid).first().press("Enter");
  await omid.waitForTimeout(5000);
  await omid.context().setOffline(false);
  await playTurn(players, 3);
  await sara.goto(`${url}/g/tictactoe/quick`);
  await emptyCells(sara).first().waitFor();
  // The table must announce a slow move before it reaches the server.
  for (const page of players) {
    // Holds the request until the announcement is on the page. If the text never appears, the wait
    // times out and the move isn't sent, so the turn can't succeed without it.
    const sendOnceAnnounced = async (route: Route) => {
      await page.getByText("Confirming your move…").waitFor();
      await route.continue();
    };
    await page.route("**/moves", sendOnceAnnounced);
  }
  // The result is the page whose turn comes next, which the steps below rely on.
  const next = await playTurn(players, 4);
  for (const page of players) await page.unroute("**/moves");

  // The server accepts the move but its response is lost. The player continues in another tab.
  const loseAnswer = async (route: Route) => {
    // `fetch` performs the real request, so the server records the move. `abort` then shows the
    // page a network failure instead of the answer.
    await route.fetch();
    await route.abort();
  };
  // Limited to one request, so whatever the page sends to this address afterwards gets through
  // normally.
  await next.route("**/moves", loseAnswer, { times: 1 });
  await emptyCells(next).first().press("Enter");
  await seeMarks(players, 5);
  // A page in the same context shares the storage and cookies, so this tab belongs to the same
  // player.
  const tab = await next.context().newPage();
  await tab.goto(`${url}/g/tictactoe/quick`);
  await emptyCells(tab).first().waitFor();
  // `next` made mark 5, so the other player makes mark 6. Mark 7 then falls to the new tab, which
  // shows that it can play and not just watch.
  await playTurn(players, 6);
  await seeMarks([tab], 6);
  await emptyCells(tab).first().press("Enter");
  await seeMarks([...players, tab], 7);
  await tab.close();

  // Omid's question stays open on purpose while Sara ends the match. The check for zero further
  // down proves that it doesn't carry over into the rematch.
  const question = await openConcession(omid);
  await question.waitFor();
  await concede(sara);
  await button(omid, "Rematch").tap();
  // The offer of a rematch stays visible offline.
  const accept = button(sara, /^Accept and play/);
  await accept.waitFor();
  await sara.context().setOffline(true);
  await expect.poll(() => accept.isDisabled()).toBe(true);
  await sara.context().setOffline(false);
  // `tap` waits until the button is enabled again, so no separate wait for the connection is
  // needed.
  await accept.tap();
  for (const page of players) {
    // Zero marks tell the new board from the finished one, which still had marks on it.
    await expect.poll(() => marksOn(page)).toBe(0);
    await shell(page).waitFor();
  }
  expect(await question.count()).toBe(0);
  await playTurn(players, 1);
});

it("a reload after a match doesn't search for another opponent", async () => {
  const [player] = await startMatch("tictactoe", "Ava", "Kian");
  const page = await phoneOf(player);
  await page.goto(`${url}/g/tictactoe/quick`);
  await emptyCells(page).first().waitFor();
  await concede(page);
  await button(page, "Rematch").waitFor();
  await isCounted(page);
  await page.reload();
  // This message has to appear in place of a new search, although the address opened first was the
  // one that looks for a match.
  await page.getByText(/^That game has already finished/).waitFor();
});

it("Back and a reload show the result, and an open offer of a rematch", async () => {
  const [player, rival] = await startMatch("tictactoe", "Ava", "Kian");
  const page = await phoneOf(player);
  await page.goto(`${url}/g/tictactoe/quick`);
  await emptyCells(page).first().waitFor();
  const match = `/api/matches/${await runningMatch(player)}`;
  // The resignation is the first move sent in this match, so its `seq` is 1.
  const resigns = { move: { type: "resign" }, seq: 1 };
  // Back returns to the match, although it is over by now.
  await lookAtProfile(page, "Kian");
  // The rival resigns while the player is looking at the profile, so the match ends when its board
  // is not on the screen.
  await call("POST", `${match}/moves`, resigns, rival.token);
  await button(page, "Back").tap();
  await page.getByText("You won the match").first().waitFor();
  await isCounted(page);
  await page.reload();
  await button(page, "Rematch").waitFor();
  await call("POST", `${match}/rematch`, {}, rival.token);
  await button(page, /^Accept and play/).waitFor();
  // The offer must come from the server this time, since the reload discards what the page had
  // received.
  await page.reload();
  await button(page, /^Accept and play/).tap();
  await emptyCells(page).first().waitFor();
});

it("Back and a reload also show the result of a match among friends", async () => {
  const [host, friend] = [await signUp("Ava"), await signUp("Kian")];
  const page = await phoneOf(host);
  await page.goto(`${url}/g/tictactoe/room/new`);
  // The room's code is found by its form, six capitals or digits such as `AB12CD`, because its
  // value is different from run to run.
  const code = (
    await page
      .locator("bdi", { hasText: /^[A-Z0-9]{6}$/ })
      .first()
      .innerText()
  ).trim();
  await call("POST", "/api/party/join", { code }, friend.token);
  await emptyCells(page).first().waitFor();
  await lookAtProfile(page, "Kian");
  // The match is looked up only now, after the friend has joined and the board has appeared.
  const moves = `/api/matches/${await runningMatch(friend)}/moves`;
  await call("POST", moves, { move: { type: "resign" }, seq: 1 }, friend.token);
  await button(page, "Back").tap();
  const next = button(page, "Start the next round");
  await next.tap();
  await emptyCells(page).first().waitFor();
  await concede(page);
  await next.waitFor();
  // The second round ended by the host's own concession, so the reload covers a lost round as well
  // as the won one before it.
  await page.reload();
  await next.waitFor();
});

it("returning to a match doesn't wait for the list of games", async () => {
  const [player] = await startMatch("tictactoe", "Ava", "Kian");
  const page = await phoneOf(player);
  // The handler neither continues nor aborts the request, so the list stays pending for the whole
  // test. The board can only appear if nothing waits for it.
  await page.route("**/api/games", () => {});
  await page.goto(`${url}/g/tictactoe/quick?resume=1`);
  await emptyCells(page).first().waitFor();
});

it("a stopped balloon counts even if the page reloads before the stop is sent", async () => {
  const [player] = await startMatch("balloon", "Ava", "Kian");
  const page = await phoneOf(player);
  await page.goto(`${url}/g/balloon/quick?resume=1`);
  // The page starts without a controlling service worker on a first visit. Waiting here makes sure
  // that one is in place before the stop and the reload.
  await page.waitForFunction(() => navigator.serviceWorker.controller !== null);
  await button(page, "Start").tap();
  await page.getByText("It could pop any moment!").first().waitFor();
  await button(page, "Stop!").tap();
  await button(page, "Locked in").waitFor();
  await page.reload();
  // The pattern accepts both labels, so a forgotten stop fails at once with "Start" instead of
  // running into a timeout.
  expect(await button(page, /^(Start|Locked in)$/).textContent()).toBe("Locked in");
});

it("a page restored by the browser doesn't continue its search", async () => {
  const page = await openPlayer("Ava");
  await page.goto(`${url}/g/hex/quick`);
  await button(page, "Cancel search").waitFor();
  // Browsers fire these two events with `persisted` set when they put a page in the back/forward
  // cache and take it out again. Dispatching them gives the page the same signals without a real
  // navigation.
  await page.evaluate(() => {
    for (const type of ["pagehide", "pageshow"]) {
      dispatchEvent(new PageTransitionEvent(type, { persisted: true }));
    }
  });
  await button(page, "Find opponents").waitFor();
});

// Each row gives the ending of the title, the game of the running match and the button that leads
// back to it. The test always opens tictactoe, so in the `hex` row the match belongs to another
// game.
it.each([
  ["after an error", "tictactoe", "Try again"],
  ["from another game", "hex", "Back to your match"],
])("returning to a finished match doesn't start a search, %s", async (_, gameId, way) => {
  const [player] = await startMatch(gameId, "Ava", "Kian");
  const page = await phoneOf(player);
  const matchId = await runningMatch(player);
  const match = `**/api/matches/${matchId}`;
  // While this is in place the page can't load the match, so it doesn't learn that the match ends
  // below. It is removed before the tap, which then gets the real answer.
  await page.route(match, (route) => route.abort());
  await page.goto(`${url}/g/tictactoe/quick`);
  await button(page, way).waitFor();
  const resigns = { move: { type: "resign" }, seq: 1 };
  await call("POST", `/api/matches/${matchId}/moves`, resigns, player.token);
  await page.unroute(match);
  await button(page, way).tap();
  await page.getByText(/^That game has already finished/).waitFor();
});

it("a search doesn't continue by itself after a change of account", async () => {
  const [ava, kian] = [await signUp("Ava"), await signUp("Kian")];
  const page = await phoneOf(ava);
  await page.goto(`${url}/g/hex/quick`);
  await button(page, "Cancel search").waitFor();
  // A sleeping tab learns only of the last sign-in in another one.
  await page.evaluate((newValue) => {
    const key = "tarnivo.token";
    localStorage.setItem(key, newValue);
    // Browsers send `storage` only to other documents, not to the one that made the change, so the
    // event has to be dispatched by hand.
    dispatchEvent(new StorageEvent("storage", { key, newValue }));
  }, kian.token);
  await button(page, "Find opponents").waitFor();
});

it("a match continues after the connection has silently died, and failed moves are reported", async () => {
  const players = await openMatch("tictactoe", "Nima", "Roya");
  const [nima, roya] = players;
  let isSilent = false;
  // Only sockets opened after this call are routed, which is why the page reloads next. While
  // `isSilent` is set, messages are dropped in both directions but the socket stays open, so
  // neither side is told of a failure.
  await nima.routeWebSocket(/./, (socket) => {
    const server = socket.connectToServer();
    socket.onMessage((message) => void (isSilent || server.send(message)));
    server.onMessage((message) => void (isSilent || socket.send(message)));
  });
  await nima.reload();
  for (const page of players) await emptyCells(page).first().waitFor();
  // Brings the turn to Roya either way. If Roya is next after the first mark, `marks` is 1.
  // Otherwise Nima plays too and it is 2.
  const marks = (await playTurn(players, 1)) === roya ? 1 : 2;
  if (marks === 2) await playTurn(players, 2);

  // The browser would notice the dead connection only after half a minute, which is as long as a
  // turn.
  isSilent = true;
  await emptyCells(roya).first().press("Enter");
  // The limit lies well below the half minute named above, so the page must notice the dead
  // connection by itself.
  await expect.poll(() => marksOn(nima), { timeout: 15_000 }).toBe(marks + 1);

  const unanswered: Route[] = [];
  await nima.route("**/api/**", async (route) => {
    if (isSilent) unanswered.push(route);
    else await route.continue();
  });
  await emptyCells(nima).first().press("Enter");
  const said = (text: RegExp) => nima.getByText(text).last().waitFor();
  await said(/^Reconnecting/);
  await said(/^Your move has not been confirmed/);
  // Cleared before the held requests are aborted, so that anything the page sends in response
  // reaches the server.
  isSilent = false;
  for (const route of unanswered) await route.abort();
  // With `marks` at 1, Roya's move made 2 and Nima's repeated attempt makes 3.
  await playTurn(players, marks + 2);
});

it("two people at a table exchange texts, reactions and stickers", async () => {
  const [mina, reza] = await openMatch("tictactoe", "Mina", "Reza");
  for (const page of [mina, reza]) await emptyCells(page).first().waitFor();

  await button(mina, "Table chat").tap();
  await mina.getByPlaceholder("Message the table…").fill("Good luck!");
  await mina.keyboard.press("Enter");
  // The button's name contains the sender and the text, so finding it already proves that the
  // message arrived while the chat was closed.
  await button(reza, "Open chat, Mina said Good luck!").tap();
  const said = (page: Page) => page.getByRole("log", { name: "Messages" });
  // Other players' messages are also part of a text for screen readers, so this takes the last
  // match.
  const heard = (page: Page, text: string) => said(page).getByText(text).last().waitFor();
  await heard(reza, "Good luck!");
  await button(reza, "Hey, friend!").tap();
  await button(reza, "Open stickers").tap();
  await button(reza, "Love").tap();
  await heard(mina, "Hey, friend!");
  await said(mina).getByRole("img", { name: "Love" }).waitFor();

  await mina.getByRole("tab", { name: "React" }).tap();
  await button(mina, "Respect!").tap();
  await heard(reza, "Respect!");
});
