import { randomUUID } from "node:crypto";
import { DEVICE_PROFILES, type DeviceProfile } from "../../src/device/profiles";
import type { PlayerCard } from "../../src/domain/people";
import type { MatchSeat } from "../../src/match/matchSeat";
import type { MatchSnapshot, StatePush } from "../../src/match/online/records";
import { decide } from "../../src/runtime/bots/decide";
import type { BotEntry } from "../../src/runtime/bots/entry";
import type { BotStrategy } from "../../src/runtime/bots/strategy";
import type { MatchEndedPayload } from "../../src/runtime/contract";
import type { GameRules } from "../../src/runtime/rules/gameRules";
import type { GameState, PlayerId } from "../../src/runtime/rules/state";
import { type Account, cardOf } from "../accounts";
import { nowSeconds, serverClock } from "../clock";
import type { Platform } from "../routeGroup";
import { publishToUser } from "../userChannel";
import { countAction, type Effort } from "./effort";
import { type History, openHistory, recordAction } from "./history";
import { createReferee, type Referee, type RefereeAction } from "./referee";

/** A player at a table: an account, or one of this server's bots. */
export interface Seated {
  id: number;
  card: PlayerCard;
  account: Account | null;
}

export interface Match {
  id: string;
  gameId: string;
  profile: DeviceProfile;
  seats: readonly Seated[];
  source: "matchmaking" | "party";
  /** Whether the result changes the players' standings. */
  rated: boolean;
  startedAt: number;
  finishedAt: number | null;
  referee: Referee;
  history: History;
  /** How much each player has taken part. */
  efforts: Map<PlayerId, Effort>;
  /** Current and highest number of spectators; `version` counts the changes. */
  audience: { count: number; peak: number; version: number };
}

export interface Matches {
  /** Whether new matches between strangers are rated. */
  rating: { on: boolean };
  /** Minimum length of a turn in new matches, for tests on slow machines. */
  patience: { seconds: number };
  byId: Map<string, Match>;
  start(gameId: string, players: readonly Seated[], source: Match["source"]): Promise<Match>;
  /** The match that this player is still in. */
  runningOf(account: Account, gameId?: string): Match | undefined;
  snapshot(match: Match, viewer: Account | null): MatchSnapshot;
  /** Called when a player has subscribed to the match's channel. */
  arrive(match: Match, account: Account): void;
  /** Called with every new match, before its players are notified. */
  onStarted: Set<(match: Match) => void>;
  /** Called with the public view of every new state. */
  onChanged: Set<(match: Match, push: StatePush) => void>;
  onEnded: Set<(match: Match, end: MatchEndedPayload) => void>;
}

const rulesOf = import.meta.glob<GameRules>("../../src/games/*/rules.ts", { import: "default" });
const strategyOf = import.meta.glob<BotStrategy>("../../src/games/*/strategy.ts", {
  import: "strategy",
});

/** The match starts after this time even if players are missing. */
const MAX_WAIT_MS = 10_000;
/** Matches between bots are only for watching, and should take little of this server's time. */
const AMONG_BOTS = { level: "easy", budgetMs: 20 } as const;

export function hasRules(gameId: string): boolean {
  return fileOf(gameId, "rules") in rulesOf;
}

export function createMatches(platform: Platform): Matches {
  const rating = { on: true };
  const patience = { seconds: 0 };
  const byId = new Map<string, Match>();
  const onStarted: Matches["onStarted"] = new Set();
  const onChanged: Matches["onChanged"] = new Set();
  const onEnded: Matches["onEnded"] = new Set();
  const arrived = new WeakMap<Match, Set<Account>>();

  async function start(gameId: string, players: readonly Seated[], source: Match["source"]) {
    const engine = await rulesOf[fileOf(gameId, "rules")]!();
    const known = DEVICE_PROFILES[gameId]!;
    const turnSeconds = Math.max(known.turnSeconds, patience.seconds);
    const profile = { ...known, turnSeconds };
    const id = randomUUID();
    const loadBot = botOf(gameId);
    const hasPeople = players.some(isPerson);
    const referee = createReferee({
      matchId: id,
      engine,
      profile,
      clock: serverClock,
      players: players.map((player) => player.id),
      bots: players.filter((player) => !isPerson(player)).map((player) => player.id),
      ...(loadBot && { loadBot }),
      ...(!hasPeople && { botPower: AMONG_BOTS }),
      onChange: (action) => publish(match, action),
      onEnded(end) {
        match.finishedAt = nowSeconds();
        // Unrated matches only keep their result.
        if (!match.rated) match.history.events = [];
        platform.publish(`presence-match.${id}`, "match.ended", end);
        for (const listener of onEnded) listener(match, end);
      },
    });
    const match: Match = {
      id,
      gameId,
      profile,
      seats: players,
      source,
      referee,
      // Matches between bots are not rated.
      rated: rating.on && source === "matchmaking" && players.some(({ account }) => account),
      startedAt: nowSeconds(),
      finishedAt: null,
      efforts: new Map(),
      history: openHistory(profile, referee.push(null).state as GameState, serverClock.now()),
      audience: { count: 0, peak: 0, version: 0 },
    };
    byId.set(id, match);
    arrived.set(match, new Set());
    serverClock.after(hasPeople ? MAX_WAIT_MS : 0, match.referee.open);
    for (const listener of onStarted) listener(match);
    for (const { account } of players) {
      if (account) publishToUser(platform, account, "match.found", { matchId: id, gameId });
    }
    return match;
  }

  function publish(match: Match, action: RefereeAction): void {
    const { referee, profile, seats, id } = match;
    const push = referee.push(null);
    const missed = (action.actor !== null && push.missedTurns?.[action.actor]) || 0;
    countAction(match.efforts, action, missed);
    recordAction(match.history, profile, action, {
      position: push.state as GameState,
      missed,
      atMs: serverClock.now(),
    });
    platform.publish(`presence-match.${id}`, "state.updated", push);
    for (const listener of onChanged) listener(match, push);
    if (!profile.hiddenInformation) return;
    for (const { id: playerId, account } of seats) {
      if (!account) continue;
      publishToUser(platform, account, "match.private", { matchId: id, ...referee.push(playerId) });
    }
  }

  return {
    rating,
    patience,
    byId,
    start,
    onStarted,
    onChanged,
    onEnded,
    runningOf: (account, gameId) =>
      [...byId.values()].findLast(
        (match) =>
          !match.referee.ended &&
          (!gameId || match.gameId === gameId) &&
          match.seats.some((seat) => seat.account === account && !isOut(match, seat)),
      ),
    snapshot(match, viewer) {
      const { referee, seats, source, profile } = match;
      const me = seats.find(({ account }) => account !== null && account === viewer);
      const { ended } = referee;
      const { count, peak } = match.audience;
      return {
        ...referee.push(me?.id ?? null),
        players: seatsOf(match),
        presenceSeats: seats.flatMap((seated, index) => (isPerson(seated) ? [index] : [])),
        turnSeconds: profile.turnSeconds,
        rated: match.rated,
        source,
        status: statusOf(match),
        result: ended?.rankings ?? [],
        winnerId: ended?.winnerId ?? null,
        resultTiers: ended?.tiers ?? null,
        spectators: { count, peak },
      };
    },
    arrive(match, account) {
      const here = arrived.get(match)!.add(account);
      if (match.seats.every((seat) => !isPerson(seat) || here.has(seat.account!))) {
        // Deferred, so that the player's subscription is confirmed first.
        serverClock.after(0, match.referee.open);
      }
    },
  };
}

/** Whether this player sends their own moves, rather than the server choosing them. */
function isPerson({ account }: Seated): boolean {
  return account !== null && !account.automatic;
}

export function statusOf({ referee: { ended } }: Match): "active" | "finished" | "abandoned" {
  if (!ended) return "active";
  return ended.reason === "timeout" ? "abandoned" : "finished";
}

function isOut({ referee }: Match, { id }: Seated): boolean {
  return referee.out.includes(id);
}

/** The seats as everybody may see them. */
export function seatsOf(match: Match): MatchSeat[] {
  return match.seats.map((seated, seat) => {
    const { online: _online, lastSeen: _lastSeen, ...card } = seated.card;
    return { ...card, userId: seated.id, seat, isBot: !seated.account, out: isOut(match, seated) };
  });
}

export function seatedAccount(account: Account): Seated {
  return {
    id: account.id,
    account,
    // A getter, because name and looks can change during a match.
    get card() {
      return cardOf(account);
    },
  };
}

/** The server has no page to keep responsive, so its bots run without a worker. */
function botOf(gameId: string): (() => Promise<BotEntry>) | undefined {
  const load = strategyOf[fileOf(gameId, "strategy")];
  return (
    load &&
    (async () => {
      const strategy = await load();
      return { gameId, decide: async () => (request) => decide(strategy, request) };
    })
  );
}

function fileOf(gameId: string, name: string): string {
  return `../../src/games/${gameId}/${name}.ts`;
}
