/*
 * Plays through the economy over the server's own routes: `/api` calls act as the player,
 * `/__platform` calls produce match results, gems and jumps in time. One server serves all tests,
 * and its clock only moves forward, so each test starts at whatever time the previous one left
 * behind. Tests that depend on days or weeks therefore first move to a known point with `goTo`. A
 * new sign-in before each test keeps balances and missions apart.
 */
import { afterAll, beforeAll, beforeEach, expect, it } from "vitest";
import { seededRandom } from "../../src/runtime/bots/budget";
import { nowSeconds } from "../clock";
import { DAY_S, startOfWeek, weekAt } from "../season/calendar";
import { startTestServer, type TestPlayer, type TestServer } from "../testServer";

let server: TestServer;
let me: TestPlayer;
beforeAll(async () => {
  server = await startTestServer();
});
beforeEach(async () => {
  me = await server.signIn();
});
afterAll(() => server.close());

const call = (method: string, path: string) =>
  server.call(method, `/api${path}`, undefined, me.token);
const read = async (path: string) => (await call("GET", path)).data;
const gems = async () => (await read("/economy/wallet")).wallet.balances.gem;
const control = (path: string) => server.call("POST", `/__platform${path}`);
const play = (score: 0 | 1, count = 1, game = "") =>
  control(`/results?player=${me.publicId}&score=${score}&count=${count}&game=${game}`);
/**
 * Rounds up, so that the server's clock has reached `at` and is not a fraction of a second short
 * of it. A time in the past has no effect, because the clock can't go back.
 */
const goTo = (at: number) => control(`/clock?seconds=${Math.ceil(at - nowSeconds())}`);
const nextWeek = () => startOfWeek(weekAt(nowSeconds()) + 1);
const waiting = async (after = "") => read(`/economy/missions${after && `?after=${after}`}`);

/**
 * Claims what is complete on the first page of missions and collects the refusals instead of
 * failing, so that tests can expect either none or a certain one.
 */
async function claimAll(): Promise<string[]> {
  const { missions } = await waiting();
  const refusals: string[] = [];
  for (const { id, complete, claimed } of missions) {
    if (!complete || claimed) continue;
    const { status, data } = await call("POST", `/economy/missions/${id}/claim`);
    if (status !== 200) refusals.push(data.message);
  }
  return refusals;
}

async function itemOf(slug: string) {
  const { items } = await read("/store");
  return items.find((item: { slug: string }) => item.slug === slug);
}

it("the balance matches the reported changes after a thousand random claims and purchases", async () => {
  // The fixed seed makes each run draw the same sequence of random numbers.
  const random = seededRandom(7);
  const pick = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)]!;
  let [expected, refused, bought] = [0, 0, 0];

  const buy = async (path: string, price: number) => {
    const { status } = await call("POST", `${path}/buy`);
    if (status === 200) [expected, bought] = [expected - price, bought + 1];
    return status;
  };
  // Picks from all listed missions, complete or not, so that many claims are refused. A refusal
  // has no `awarded` and adds nothing.
  const claim = async () => {
    const mission = pick((await waiting()).missions as { id: string }[]);
    const { status, data } = await call("POST", `/economy/missions/${mission.id}/claim`);
    expected += data.awarded?.gem ?? 0;
    return status;
  };
  // Claims are listed twice, to be drawn in two of seven moves. About one move in seven shifts the
  // clock, by four hours on average: some 140 jumps or 24 days in all, enough to pass through
  // several weekly caps.
  const moves: (() => Promise<number>)[] = [
    claim,
    claim,
    async () => {
      const { status, data } = await call("POST", "/economy/rewards/daily");
      expected += data.reward?.gem ?? 0;
      return status;
    },
    async () => {
      const { id, prices } = pick(
        (await read("/store")).items as Awaited<ReturnType<typeof itemOf>>[],
      );
      return buy(`/store/items/${id}`, prices.gem.paid);
    },
    async () => {
      const [{ id, price }] = (await read("/store")).offers;
      return buy(`/store/offers/${id}`, price.paid);
    },
    async () => (await play(pick([0, 1] as const))).status,
    async () => (await control(`/clock?seconds=${Math.floor(random() * 8 * 3600)}`)).status,
  ];
  for (let done = 0; done < 1000; done++) {
    const before = expected;
    const status = await pick(moves)();
    expect(await gems()).toBe(expected);
    if (status >= 400) {
      refused += 1;
      // Together with the check of the balance above, this shows that a refused move neither
      // reports nor moves any gems.
      expect(expected).toBe(before);
    }
  }
  // Without enough refusals, purchases and remaining gems, the loop would have proved little.
  expect(Math.min(refused, bought, expected)).toBeGreaterThan(5);
  // The sum of the single movements must give the same balance as the wallet.
  const { data: ledger } = await server.call("GET", `/__platform/ledger?player=${me.publicId}`);
  expect(ledger.reduce((sum: number, entry: { gems: number }) => sum + entry.gems, 0)).toBe(
    expected,
  );
});

it("of two simultaneous purchases, one succeeds and the other is refused with a reason", async () => {
  await control(`/gems?player=${me.publicId}&count=500`);
  // Two wins complete daily missions and also count as the finished ranked match that the daily
  // reward asks for.
  await play(1, 2);
  const { missions } = await waiting();
  const ready = missions.find(({ complete }: { complete: boolean }) => complete);
  const { id } = await itemOf("frame-jade");
  const cases = [
    [`/economy/missions/${ready.id}/claim`, "mission_already_claimed"],
    ["/economy/rewards/daily", "daily_already_claimed"],
    [`/store/items/${id}/buy`, "item_already_owned"],
  ] as const;
  for (const [path, refusal] of cases) {
    const answers = await Promise.all([call("POST", path), call("POST", path)]);
    // Either request may win, so the answers are sorted by status: 200 comes before the refusal.
    const [won, lost] = answers.sort((one, other) => one.status - other.status);
    expect([won!.status, lost!.data.message]).toEqual([200, `economy.errors.${refusal}`]);
  }
});

it("two lost ranked matches a day earn enough for a first item on the fourth day", async () => {
  // Starts on a Thursday, so that a new week begins in between.
  await goTo(nextWeek() + 5 * DAY_S);
  for (let day = 1; day <= 4; day++) {
    // Two losses complete the daily `play_matches` mission, which pays 10 gems a day and thus 40
    // in four days. The daily reward adds to that.
    await play(0, 2);
    await call("POST", "/economy/rewards/daily");
    expect(await claimAll()).toEqual([]);
    await control(`/clock?seconds=${DAY_S}`);
  }
  const { id } = await itemOf("name-rose");
  expect((await call("POST", `/store/items/${id}/buy`)).status).toBe(200);
});

it("a new week resets rewards, goals and limits, and keeps unclaimed rewards", async () => {
  await goTo(nextWeek());
  await play(0);
  // The loss has to come first: it arms `comeback`, which the first win then completes. Ten wins
  // also complete the weekly missions for matches, wins and the winning streak.
  await play(1, 10);
  await call("POST", "/economy/rewards/daily");
  const { missions: before } = await waiting();
  const { weekly } = (await read("/economy/wallet")).wallet;

  // The weekly cap is reached: the step counts but pays nothing, and a mission's reward has to
  // wait.
  await control(`/gems?player=${me.publicId}&count=${weekly.remaining}&earned`);
  await control(`/clock?seconds=${DAY_S}`);
  await play(0);
  await play(1, 2);
  expect((await waiting()).streak).toMatchObject({ claimable: true, gem: 0 });
  const { data } = await call("POST", "/economy/rewards/daily");
  expect(data.reward).toEqual({ claimed: true, gem: 0, step: 2 });
  // Rewards without gems can still be claimed at the cap; those with gems are refused and stay
  // open for the next week.
  expect(await claimAll()).toContain("economy.errors.weekly_cap_reached");

  await goTo(nextWeek());
  const first = await waiting();
  expect(first.streak).toMatchObject({ week: { claimed: 0 }, gem: 5, blockedBy: "ranked_finish" });
  const running = first.missions.filter(({ deferred }: { deferred: boolean }) => !deferred);
  expect(running).toHaveLength(before.length);
  expect(running.every(({ progress }: { progress: number }) => progress === 0)).toBe(true);
  // Nine goals have seven kinds, since `play_matches` and `win_matches` exist both per day and per
  // week.
  const kinds = new Set(running.map(({ kind }: { kind: string }) => kind));
  expect(kinds.size).toBe(7);

  // At least eight rewards are left: three daily ones from each of the two days, and the weekly
  // ones for matches and wins. A page holds six, so a second page is needed, and it is the last.
  const second = await waiting(first.pendingNextCursor);
  expect(second.pendingNextCursor).toBeNull();
  const old = [...first.missions, ...second.missions].filter(({ deferred }) => deferred);
  // No reward may appear on both pages.
  expect(new Set(old.map(({ id }) => id)).size).toBe(old.length);
  expect(second.missions.length).toBeGreaterThan(0);
  // The new week has a new allowance, so the rewards that the cap held back are now paid.
  expect(await claimAll()).toEqual([]);
});

it("shows everybody what a player wears until it is taken off or its loan ends", async () => {
  const friend = await server.signIn();
  const seen = async () =>
    (await server.call("GET", `/api/users/${me.publicId}`, undefined, friend.token)).data
      .appearance;
  await control(`/gems?player=${me.publicId}&count=500`);
  const { id } = await itemOf("frame-jade");
  const equip = `/store/items/${id}/equip`;
  expect((await call("POST", equip)).data.message).toBe("economy.errors.item_not_owned");
  await call("POST", `/store/items/${id}/buy`);
  await call("POST", equip);
  expect(await seen()).toMatchObject({ frame: "frame-jade", expiresAt: null });
  await call("DELETE", "/store/loadout/frame");
  expect(await seen()).toMatchObject({ frame: null });

  // Three wins in a row complete the weekly `win_streak`, whose reward is a frame on loan for 48
  // hours.
  await play(1, 3);
  const { missions } = await waiting();
  const { id: streak } = missions.find(({ kind }: { kind: string }) => kind === "win_streak");
  const { loan } = (await call("POST", `/economy/missions/${streak}/claim`)).data.awarded;
  await call("POST", `/store/items/${loan.id}/equip`);
  expect(await seen()).toMatchObject({
    frame: loan.item,
    expiresAt: Date.parse(loan.until) / 1000,
  });
  // Goes exactly to the end of the loan, not past it: a look is already gone in the second in
  // which its loan ends.
  await goTo(Date.parse(loan.until) / 1000);
  expect(await seen()).toMatchObject({ frame: null });
  expect((await call("POST", `/store/items/${loan.id}/equip`)).status).toBe(422);
});

it("a booster doubles a match's experience for its hour, and can't be combined with another one", async () => {
  await control(`/gems?player=${me.publicId}&count=100`);
  const { id } = await itemOf("booster-xp-1h");
  // Buys two, so that the second use is refused because of the active booster and not for lack of
  // one.
  for (let count = 0; count < 2; count++) await call("POST", `/store/items/${id}/buy`);
  const use = () => call("POST", `/store/items/${id}/consume`);
  expect((await use()).status).toBe(204);
  expect((await use()).data.message).toBe("economy.errors.effect_already_active");
  expect((await play(1)).data.xp).toEqual({ base: 25, bonus: 25, bonusSource: "booster" });
  await control("/clock?seconds=3600");
  expect((await play(1)).data.xp).toEqual({ base: 25, bonus: 0, bonusSource: null });
  const { consumables, boost } = await read("/store/inventory");
  // One booster is left, so the refused attempt has not used it up.
  expect([consumables[0].quantity, boost]).toEqual([1, null]);
});
