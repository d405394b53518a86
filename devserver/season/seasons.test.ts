/*
 * Plays two-player matches over the API of a running test server and checks what the endpoints
 * report about ranks, heights, seasons and alliances. The server is started once and shared, so
 * accounts, standings and clock shifts carry over from test to test, and each test signs in
 * players of its own. `begin` pairs two players and returns the functions that play the match out
 * and wait for its rank.
 */
import { afterAll, beforeAll, expect, it } from "vitest";
import { nowSeconds } from "../clock";
import { next, startTestServer, type TestPlayer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

/**
 * Returns just the body, so a refusal comes back as its message. Where the status matters, the
 * tests use `server.call` directly.
 */
async function ask(player: TestPlayer, method: string, path: string, body?: object) {
  return (await server.call(method, `/api${path}`, body, player.token)).data;
}

/**
 * Starts a match of two. The returned function makes that many moves for each player, then lets the
 * first one resign.
 */
async function begin(players: [loser: TestPlayer, winner: TestPlayer]) {
  await ask(players[0], "POST", "/matchmaking/queue", { gameId: "tictactoe" });
  const { matchId } = await ask(players[1], "POST", "/matchmaking/queue", { gameId: "tictactoe" });
  const path = `/matches/${matchId}`;
  const play = async (moves: number) => {
    for (let played = 0; played < moves * 2; played++) {
      // Read anew before each move, because a move is sent with the current `seq` and the turn
      // changes. With `play(2)` this gives four moves, too few to win tic-tac-toe, so the
      // resignation decides the match.
      const { seq, state } = await ask(players[0], "GET", path);
      const mover = players.find(({ id }) => id === state.turn)!;
      const move = { type: "move", ...state.legalMoves[0] };
      await ask(mover, "POST", `${path}/moves`, { move, seq });
    }
    const { seq } = await ask(players[0], "GET", path);
    await ask(players[0], "POST", `${path}/moves`, { move: { type: "resign" }, seq });
  };
  const rank = async (player: TestPlayer) => {
    const answer = () => server.call("GET", `/api${path}/rank`, undefined, player.token);
    // The endpoint answers 202 until the result is ready, hence the polling.
    await expect.poll(async () => (await answer()).status).toBe(200);
    return (await answer()).data;
  };
  return { path, play, rank };
}

it("every endpoint reports the same values for a rated match", async () => {
  const [loser, winner] = [await server.signIn(), await server.signIn()];
  const { path, play, rank } = await begin([loser, winner]);
  await play(2);
  expect(await ask(winner, "GET", `${path}/rewards`)).toEqual({ state: "pending" });
  const pending = await server.call("GET", `/api${path}/rank`, undefined, winner.token);
  expect(pending.status).toBe(202);

  const earned = await rank(winner);
  const { standing, guide, breaths } = await ask(winner, "GET", "/seasons/current");
  // Between two new players, no factor changes the guide's basic step.
  const altitudeCm = guide.bands[0].winCm;
  expect(earned).toMatchObject({
    decision: "accepted",
    ascent: { beforeCm: 0, afterCm: altitudeCm },
  });
  // One win costs 0.1 of the day's breath for this game, which leaves 0.9.
  expect(breaths).toEqual({ tictactoe: 1 - guide.breath.winCost });
  expect(standing).toMatchObject({
    xp: 25,
    ascent: { altitudeCm, place: 1, results: 1 },
    ranks: { tictactoe: { points: earned.total, provisional: true, matches: 1 } },
  });
  const board = (await server.call("GET", "/api/seasons/current/ascent")).data;
  // The loser is the second entry: one accepted result is enough to be listed, even at height 0.
  // The empty object also fixes the number of entries at two.
  expect(board.entries).toMatchObject([{ player: { publicId: winner.publicId }, altitudeCm }, {}]);
  const { data: profile } = await server.call("GET", `/api/public/players/${winner.publicId}`);
  expect(profile).toMatchObject({ standing, stats: { games: 1, wins: 1, winRate: 100 } });
  const lost = await rank(loser);
  // From an equal start s, the loser drops by as much as the winner gains: if the winner has s +
  // d, then 2s - (s + d) is s - d.
  expect(lost.total).toBe(2 * lost.before - earned.total);

  const daily = "/economy/rewards/daily";
  expect(await ask(winner, "POST", daily)).toEqual({ reward: { claimed: true, gem: 5, step: 1 } });
  expect(await ask(winner, "POST", daily)).toEqual({
    message: "economy.errors.daily_already_claimed",
  });
  expect((await ask(winner, "GET", "/economy/wallet")).wallet.balances.gem).toBe(5);
});

it("an alliance's altitude is a tenth of its members' total, once they have been in it for three days", async () => {
  const [loser, winner] = [await server.signIn(), await server.signIn()];
  const colors = { primary: "teal", secondary: "red", ink: "gold", rim: "gold" };
  const flag = { shape: "shield", pattern: "split", symbol: "star", ...colors };
  const founding = { name: "Climbers", tag: "climbers", joinPolicy: "open", flag };
  const { alliance } = await ask(winner, "POST", "/alliances", founding);
  const { play, rank } = await begin([loser, winner]);
  await play(2);
  const { ascent } = await rank(winner);
  const group = () => ask(winner, "GET", `/alliances/${alliance.id}/ascent`);
  const own = { counted: false, countsFrom: expect.any(Number), altitudeCm: ascent.afterCm };
  // The founder has just joined, so the winner's height shows in `own` but isn't counted in the
  // alliance yet.
  expect(await group()).toMatchObject({ altitudeCm: 0, rank: null, members: [], own });

  // One hour more than the 72 that a member has to wait.
  await server.call("POST", `/__platform/clock?seconds=${73 * 3600}`);
  // The divisor stays 10 with a single climber, so 15,000 cm becomes 1,500.
  const altitudeCm = ascent.afterCm / 10;
  expect(await group()).toMatchObject({ altitudeCm, rank: 1, own: { counted: true } });
  const { data: board } = await server.call("GET", "/api/seasons/current/alliances");
  expect(board).toMatchObject({ entries: [{ alliance: { id: alliance.id }, altitudeCm }] });
});

it("an immediate resignation changes nobody's rank", async () => {
  const players = [await server.signIn(), await server.signIn()] as const;
  const { path, play, rank } = await begin([...players]);
  await play(0);
  for (const player of players) {
    expect(await rank(player)).toMatchObject({ decision: "insufficient", delta: 0, ascent: null });
    expect(await ask(player, "GET", `${path}/rewards`)).toMatchObject({
      reason: "seat_not_payable",
    });
    expect((await ask(player, "GET", "/seasons/current")).standing.ascent.results).toBe(0);
  }
});

it("a match counts for the season in which it started, and a season ends after its last match", async () => {
  const players = [await server.signIn(), await server.signIn()] as const;
  const [, winner] = players;
  const advance = (seconds: number) => server.call("POST", `/__platform/clock?seconds=${seconds}`);
  const current = () => ask(winner, "GET", "/seasons/current");
  const { season } = await current();
  // Leaves 60 seconds, which round up to one day left.
  await advance(season.endsAt - nowSeconds() - 60);
  expect((await current()).season).toMatchObject({ key: season.key, daysLeft: 1 });
  const { play, rank } = await begin([...players]);
  // Now a minute into the next season, with a match that began in the old one.
  await advance(120);
  await play(2);
  const { total, ascent } = await rank(winner);

  const following = await current();
  expect(following.season).toMatchObject({ startsAt: season.endsAt, recognitionState: "live" });
  // Height starts anew with the season, whereas `xp` and skill points carry over; the late match
  // isn't among the new season's matches.
  expect(following.standing).toMatchObject({
    xp: 25,
    ascent: { altitudeCm: 0, results: 0 },
    ranks: { tictactoe: { points: total, season: { matches: 0 } } },
  });
  const results = () => ask(winner, "GET", "/seasons/results");
  const settling = { key: season.key, recognitionState: "settling" };
  expect(await results()).toMatchObject({ entries: [], settling });

  const channel = server.connect(winner.token).subscribe(`private-App.Models.User.${winner.id}`);
  await next(channel, "pusher:subscription_succeeded");
  // Listening starts before the clock moves, so the event can't be missed.
  const recognized = next(channel, "season.recognized");
  // Brings the time to about 3,660 seconds after the end, past the hour in which results stay
  // open.
  await advance(3600);
  expect(await recognized).toMatchObject({ seasonKey: season.key });
  const entry = { altitudeCm: ascent.afterCm, place: expect.any(Number), honor: null, wins: 1 };
  expect(await results()).toMatchObject({ entries: [entry], settling: null });
  const { data: hall } = await server.call("GET", "/api/seasons/hall");
  expect(hall).toMatchObject({ entries: [{ season: { key: season.key } }], nextCursor: null });
});
