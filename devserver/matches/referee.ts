import { randomInt } from "node:crypto";
import type { Clock } from "../../src/core/clock";
import { createBotSeatDriver } from "../../src/device/botSeatDriver";
import type { DeviceProfile } from "../../src/device/profiles";
import { applySeatAction } from "../../src/device/seatAction";
import { rankWithForfeits, resultWithForfeits } from "../../src/match/device/forfeits";
import { turnClockPolicy } from "../../src/match/device/turnClock";
import type { MoveRequest, StatePush } from "../../src/match/online/records";
import type { BotEntry } from "../../src/runtime/bots/entry";
import type { BotLevel } from "../../src/runtime/bots/strategy";
import type { MatchEndedPayload } from "../../src/runtime/contract";
import { newRandomState, openRandomStream } from "../../src/runtime/random";
import type { GameRules, TableOptions } from "../../src/runtime/rules/gameRules";
import { firstLegalAction } from "../../src/runtime/rules/legalActions";
import {
  type GameMove,
  type GameResult,
  type GameState,
  MAX_MISSED_TURNS,
  type PlayerId,
  RESIGN_INTENT,
} from "../../src/runtime/rules/state";
import { publicView, viewFor } from "../../src/runtime/rules/views";
import { refuse } from "../routeGroup";
import { TURN_TIMES } from "./turnTimes";

/**
 * Runs one match: applies the game's rules, runs its clocks, and deals with players who don't move.
 */
export interface Referee {
  readonly result: GameResult;
  readonly ended: MatchEndedPayload | null;
  /**
   * The full state, including what is hidden from players. Use `push` for anything that is sent
   * out.
   */
  readonly state: GameState;
  /** Players who may act now. */
  readonly actors: readonly PlayerId[];
  /** Players who resigned or were removed, in that order. */
  readonly out: readonly PlayerId[];
  /** Starts the clocks: all players have arrived, or the wait for them has ended. */
  open(): void;
  /** The state as this player may see it; null gives the public view. */
  push(viewer: PlayerId | null): StatePush;
  /**
   * Throws a `Refusal` if the move is not accepted. A repeated request returns the first answer.
   */
  move(playerId: PlayerId, request: MoveRequest): MoveAnswer;
  /**
   * Stops the timer and the bots without reporting a result.
   */
  close(): void;
}

interface MoveAnswer {
  /** The player has given up their seat with this move. */
  forfeited: boolean;
}

/** What changed the state. */
export interface RefereeAction {
  /** Null when no player caused it. */
  actor: PlayerId | null;
  /**
   * The type of the move, or `open`, `phase`, `forfeit` or `timeout` for changes made by the
   * referee.
   */
  type: string;
  /**
   * True if the referee acted because the player did not.
   */
  standIn: boolean;
}

export interface RefereeSetup {
  matchId: string;
  engine: GameRules;
  profile: Pick<DeviceProfile, "turnModel" | "turnSeconds" | "presentation" | "capacity">;
  players: readonly PlayerId[];
  bots: readonly PlayerId[];
  options?: TableOptions;
  loadBot?: () => Promise<BotEntry>;
  botPower?: { level: BotLevel; budgetMs: number };
  clock: Clock;
  /** Called after every change. The end of the match is reported by `onEnded`. */
  onChange(action: RefereeAction): void;
  /**
   * Follows the `onChange` of the action that ended the match; during that call `ended` is still
   * null.
   */
  onEnded(payload: MatchEndedPayload): void;
}

/**
 * Extra time for moves that are still on their way at the deadline. With turns of 30 seconds, the
 * timer fires after 31.
 */
const LATE_MOVE_MS = 1000;
/**
 * Bounds the loop in `standInFor`, in case a turn of several actions doesn't come to an end.
 */
const MAX_STAND_INS = 40;
/** Inactivity limit for games without a turn clock. */
const IDLE_STRIKE_MS = 30_000;
/** Players whose time runs out within this time of each other count as late together. */
const SAME_MOMENT_MS = 500;

export function createReferee(setup: RefereeSetup): Referee {
  const { engine, profile, players, bots, botPower, clock } = setup;
  const { gameId, timedPhases } = engine;
  const { turnModel } = profile;
  const { handoverMs } = profile.presentation;
  const stream = openRandomStream(newRandomState());
  const { untimed = false, standInMove, restAfter } = TURN_TIMES[gameId] ?? {};
  // Decides which clock applies. Without timed phases or turns, `deadlineMs` stays null and the
  // idle limit counts instead.
  const hasTurns = !timedPhases && !untimed;
  let state = engine.initialState(players, setup.options ?? {}, stream.random);
  let seq = 1;
  /** `seq` at the last change of the position. Clock starts and resignations raise only `seq`. */
  let positionSeq = 1;
  let opened = false;
  let closed = false;
  let deadlineMs: number | null = null;
  let ended: MatchEndedPayload | null = null;
  let stopTimer = () => {};
  // The order matters for the final ranking. Callers see this same array, so it grows under their
  // eyes.
  const out: PlayerId[] = [];
  const strikes = new Map<PlayerId, number>();
  // `seq` after the last action made by or for each player. In simultaneous games, requests are
  // checked against this, so that an opponent's action doesn't make them stale.
  const ownMoves = new Map<PlayerId, number>();
  const standInSeqs = new Set<number>();
  // When the idle limit last started for each player: at the opening, their own last action or
  // their last missed turn.
  const lastSeen = new Map<PlayerId, number>();
  /** Each player's last accepted request, to recognise repetitions. */
  const taken = new Map<PlayerId, { sent: string; answer: MoveAnswer }>();

  const driver = createBotSeatDriver({
    gameId,
    matchId: setup.matchId,
    seats: bots,
    players,
    clock,
    pacing: { ...turnModel, handoverMs },
    async submit(playerId, move) {
      if (ended || closed) return "refused";
      return act(playerId, move, false) ? "refused" : "accepted";
    },
    fallback: (playerId) => firstLegalAction(engine.legalActions(state, playerId)),
    ...(setup.loadBot && { loadSource: setup.loadBot }),
    ...(botPower && {
      budgetMs: botPower.budgetMs,
      levels: Object.fromEntries(bots.map((bot) => [bot, botPower.level])),
    }),
    // Random, so that two tables of the same game play differently.
    seed: randomInt(2 ** 31),
  });

  const isOver = () => ended !== null;
  const actors = () => (isOver() ? [] : engine.currentActors(state));
  const result = (): GameResult =>
    ended
      ? {
          finished: true,
          rankings: ended.rankings,
          draw: ended.winnerId === null,
          tiers: ended.tiers ?? [],
        }
      : { finished: false, rankings: [], draw: false, tiers: [] };

  function push(viewer: PlayerId | null): StatePush {
    return {
      state: viewer === null ? publicView(engine, state) : viewFor(engine, state, viewer),
      seq,
      // Not rounded, because rounding up would lengthen the turn.
      deadline: deadlineMs === null || isOver() ? null : deadlineMs / 1000,
      phaseDeadline: timedPhases?.phaseDeadline(state) ?? null,
      serverTimeMs: clock.now(),
      missedTurns: Object.fromEntries([...strikes].filter(([, count]) => count > 0)),
    };
  }

  /** Applies an action. Returns the key of an error, or null. */
  function act(actor: PlayerId, move: GameMove, standIn: boolean): string | null {
    const before = state;
    const action = applySeatAction(engine, state, stream, actor, move, clock.now(), standIn);
    if (action.outcome === "refused") return action.key;
    // Accepted, but there is nothing to report, so `seq`, clocks and missed turns stay as they
    // are.
    if (action.outcome === "unchanged") return null;
    state = action.state;
    // Stored before `seq` rises, so it names the position in which the player was late. If that
    // was 3, a move sent for 3 can be refused as `turn_expired`.
    if (standIn) standInSeqs.add(seq);
    else strikes.delete(actor);
    seq += 1;
    positionSeq = seq;
    ownMoves.set(actor, seq);
    if (!standIn) lastSeen.set(actor, clock.now());
    // Must come before `afterAction`, because listeners send out the deadline and `goOn` sets the
    // timer by it.
    moveClock(before, actor, move);
    afterAction({ actor, type: move.type, standIn });
    return null;
  }

  function moveClock(before: GameState, actor: PlayerId, move: GameMove): void {
    if (!hasTurns || !opened) return;
    const step = turnClockPolicy(engine, turnModel, before, state, actor);
    const rest = restAfter?.(state, move) ?? 0;
    // A rest restarts the turn even if the policy would not. With turns of 30 seconds and a rest
    // of 2000 ms, the deadline is 32 seconds from now.
    if (step === "restart" || rest > 0)
      deadlineMs = clock.now() + rest + profile.turnSeconds * 1000;
    else if (step === "continue" && deadlineMs !== null) deadlineMs += handoverMs;
  }

  function afterAction(action: RefereeAction): void {
    const ruled = engine.checkResult(state);
    // Listeners get the final position before `finish` reports the end.
    setup.onChange(action);
    if (ruled.finished && !ended) {
      const { rankings, draw, tiers } = resultWithForfeits(ruled, out);
      finish({ rankings, winnerId: draw ? null : rankings[0]!, tiers });
    }
    goOn(action.actor);
  }

  function finish({ tiers, ...payload }: MatchEndedPayload): void {
    // Set before `onEnded` is called, so that listeners already find the match over. `out` is
    // copied because the payload must not change with it.
    ended = {
      ...payload,
      ...(tiers && tiers.length > 0 && { tiers }),
      ...(out.length > 0 && { left: [...out] }),
    };
    stopTimer();
    driver.dispose();
    setup.onEnded(ended);
  }

  /** Gives the bots their turn, and sets a timer for the next deadline. */
  function goOn(actor: PlayerId | null): void {
    // Clearing the old timer first keeps at most one pending, however often the state changes.
    stopTimer();
    if (isOver() || closed || !opened) return;
    const owing = actors();
    const now = clock.now();
    // Bots that may not act yet get no view now. Their waiting time goes into the timer below, so
    // that they are offered the turn later.
    const waits = bots.map((bot) => engine.actionNotBeforeMs?.(state, bot) ?? 0);
    const thinkers = bots.filter(
      (bot, index) => owing.includes(bot) && !out.includes(bot) && waits[index]! <= now,
    );
    driver.offer({
      seq,
      turn: Number.isInteger(state.turn) ? state.turn : null,
      actors: owing,
      views: Object.fromEntries(thinkers.map((bot) => [bot, viewFor(engine, state, bot)])),
      actor,
    });
    const ats = [nextWake(owing), ...waits.filter((at) => at > now)].filter((at) => at !== null);
    // The earliest time wins, and one that has already passed gives a delay of 0.
    if (ats.length > 0) stopTimer = clock.after(Math.max(0, Math.min(...ats) - now), wake);
  }

  function nextWake(owing: readonly PlayerId[]): number | null {
    if (timedPhases) return timedPhases.phaseDeadline(state)?.closesAtMs ?? null;
    // Nobody is expected to return to a seat that was given up, so its turn is played after a
    // short pause instead of a full turn.
    if (owing.some((player) => out.includes(player))) return clock.now() + handoverMs;
    if (hasTurns) return deadlineMs === null ? null : deadlineMs + LATE_MOVE_MS;
    const waiting = owing.map((player) => (lastSeen.get(player) ?? 0) + IDLE_STRIKE_MS);
    return waiting.length > 0 ? Math.min(...waiting) : null;
  }

  function wake(): void {
    if (isOver() || closed) return;
    if (timedPhases) {
      // A phase change sets the next timer itself through `afterAction`. If no phase was due, that
      // is left to do here.
      if (!advanceDue()) goOn(null);
      return;
    }
    const late = actors().filter((player) => out.includes(player) || isLate(player));
    // All late players are handled together, so that the order of seats doesn't decide who loses.
    const struckOut = late.filter((player) => !out.includes(player) && strike(player));
    if (struckOut.length > 0 && giveUp(struckOut, "timeout")) return;
    // Includes players who were just removed, as the others still need their turn to be played.
    for (const player of late) if (!isOver()) standInFor(player);
    if (!isOver()) goOn(null);
  }

  function isLate(player: PlayerId): boolean {
    if (hasTurns) return deadlineMs !== null && clock.now() >= deadlineMs;
    // With a limit of 30,000 ms and 500 ms of tolerance, a player idle for 29,600 ms is late
    // together with one who has reached the limit.
    return clock.now() - (lastSeen.get(player) ?? 0) >= IDLE_STRIKE_MS - SAME_MOMENT_MS;
  }

  /** Counts a missed turn. Returns true if it was the last one allowed. */
  function strike(player: PlayerId): boolean {
    const count = (strikes.get(player) ?? 0) + 1;
    strikes.set(player, count);
    // Starts the idle limit afresh; otherwise the player would be late again at once.
    lastSeen.set(player, clock.now());
    return count >= MAX_MISSED_TURNS;
  }

  /** Removes players, who then share a place. Returns true if that ends the match. */
  function giveUp(leaving: readonly PlayerId[], reason?: "timeout"): boolean {
    const gone = out.length;
    for (const player of leaving) {
      out.push(player);
      // `positionSeq` stays as it is, so moves that others have already sent remain valid.
      seq += 1;
      setup.onChange({ actor: player, type: "forfeit", standIn: false });
    }
    const left = players.filter((each) => !out.includes(each));
    if (left.length > 1) return false;
    finish({
      rankings: rankWithForfeits(players, out),
      winnerId: left[0] ?? null,
      ...(leaving.length > 1 && {
        tiers: [...left.map(() => 1), leaving.length, ...Array<number>(gone).fill(1)],
      }),
      ...(reason && { reason }),
    });
    return true;
  }

  /** Plays the turn of an absent player. */
  function standInFor(player: PlayerId): void {
    const turn = state.moveNumber;
    const before = seq;
    for (let times = 0; times < MAX_STAND_INS; times++) {
      // Stops once the turn has passed on, so that a player who is to act again in the next turn
      // gets time for it.
      if (isOver() || !actors().includes(player) || state.moveNumber !== turn) break;
      const move = firstLegalAction(engine.legalActions(state, player));
      if (!move || (standInMove && move.type !== standInMove) || act(player, move, true)) break;
      if (!turnModel.multiActionTurns) break;
    }
    if (isOver()) return;
    // If no move could be made for the player, their time starts again.
    if (hasTurns && isLate(player)) deadlineMs = clock.now() + profile.turnSeconds * 1000;
    if (seq > before) return;
    seq += 1;
    setup.onChange({ actor: player, type: "timeout", standIn: true });
  }

  function advanceDue(): boolean {
    const open = timedPhases?.phaseDeadline(state);
    // Called by the timer and before a move is taken, so a move that arrives ahead of the timer
    // still can't enter a closed phase.
    if (!timedPhases || !open || clock.now() < open.closesAtMs) return false;
    state = timedPhases.advancePhase(state, clock.now(), stream.random);
    seq += 1;
    positionSeq = seq;
    afterAction({ actor: null, type: "phase", standIn: false });
    return true;
  }

  function requireFresh(playerId: PlayerId, { move, seq: seen, round }: MoveRequest): void {
    const stale = (code: string) => refuse(409, { message: `matches.errors.${code}` });
    if (round !== undefined && state.round !== undefined && round !== state.round) {
      stale("stale_round");
    }
    if (turnModel.kind === "simultaneous") {
      // Otherwise a request may name any `seq` since the position last changed. After the opening
      // that is 1 or 2; after the first move, 3.
      if (seen < (ownMoves.get(playerId) ?? 0)) stale("stale_position");
    } else if (move.type !== RESIGN_INTENT && (seen < positionSeq || seen > seq)) {
      const playedFor = [...standInSeqs].some((played) => played >= seen);
      stale(playedFor ? "turn_expired" : "stale_position");
    }
  }

  function take(playerId: PlayerId, request: MoveRequest): MoveAnswer {
    if (!players.includes(playerId)) refuse(403, { message: "matches.errors.forbidden" });
    if (out.includes(playerId)) refuse(403, { message: "matches.errors.forfeited_seat" });
    if (isOver()) refuse(409, { message: "matches.errors.finished" });
    // The move was meant for the phase that has just closed, so it is refused, while the change of
    // phase stands.
    if (advanceDue()) refuse(422, { error: `${gameId}.errors.stale_phase` });
    requireFresh(playerId, request);
    const teams = profile.capacity.seating === "teams";
    // Here the match can go on without the player. With two players or teams, the resignation goes
    // to the rules as a move.
    if (request.move.type === RESIGN_INTENT && players.length > 2 && !teams) {
      giveUp([playerId]);
      // `giveUp` sets no timer, and the player may have been the one to move. If the match has
      // ended, this does nothing more.
      goOn(playerId);
      return { forfeited: true };
    }
    const error = act(playerId, request.move, false);
    if (error) refuse(422, { error });
    return { forfeited: false };
  }

  return {
    get result() {
      return result();
    },
    get ended() {
      return ended;
    },
    get state() {
      return state;
    },
    get actors() {
      return actors();
    },
    out,
    open() {
      // Both the last arrival and the end of the wait can call this, so a second call must not
      // restart the clocks.
      if (opened || closed) return;
      opened = true;
      const now = clock.now();
      if (timedPhases) state = timedPhases.initializeClock(state, now);
      else if (hasTurns) deadlineMs = now + profile.turnSeconds * 1000;
      for (const player of players) lastSeen.set(player, now);
      seq += 1;
      afterAction({ actor: null, type: "open", standIn: false });
    },
    push,
    move(playerId, request) {
      const sent = JSON.stringify(request);
      const last = taken.get(playerId);
      // Checked before anything else, because a repeated move would look stale or come after the
      // end. Refused requests are not remembered, as `take` throws before they are stored.
      if (last?.sent === sent) return last.answer;
      const answer = take(playerId, request);
      taken.set(playerId, { sent, answer });
      return answer;
    },
    close() {
      closed = true;
      stopTimer();
      driver.dispose();
    },
  };
}
