/*
 * Turns the table's offers into submitted bot moves. An offer goes to `consider`, which may start
 * an `Ask`; `think` gets the decision and sets the pause, and `send` submits the move and handles
 * the answer. A refusal leads through `retry` to a new ask or to the fallback move. A seat's ask
 * passes from `thinking` to `inFlight` when its move is submitted, and replacing or removing its
 * entry there is what ends older asynchronous work. `lastOffer` lets a seat catch up with changes
 * that came while its move was in flight.
 */
import { systemClock } from "@/core/clock";
import { seededRandom } from "@/runtime/bots/budget";
import { canonicalJson } from "@/runtime/bots/canonicalJson";
import { errorText } from "@/runtime/bots/errorText";
import { type BotRunner, createBotRunner } from "@/runtime/bots/runner";
import type { BotDecision, BotRequest } from "@/runtime/bots/strategy";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { type BotSeatDriver, type BotSeatOptions, LOAD_CAP_MS, type SeatOffer } from "./botSeats";
import { botThinkMs } from "./pacing";
import { mixSeed } from "./seeds";

const BUDGET_MS = 700;
const NODE_BUDGET = 2_000_000;
/**
 * Counts the first request too: one choice and two replacements.
 */
const MAX_ATTEMPTS = 3;
/** Gives the pauses other random numbers than the decisions. */
const PACING_SEED_MIX = 0x5f2d1c9b;

export const NO_BOT_SEATS: BotSeatDriver = {
  isBot: () => false,
  offer() {},
  warmUp() {},
  cancel() {},
  dispose() {},
};

/** A request to the bot for one move. A newer one for the same seat replaces it. */
interface Ask {
  playerId: PlayerId;
  seq: number;
  state: GameState;
  /** Starts at 1. */
  attempts: number;
  /** Refused moves as canonical JSON. */
  avoid: readonly string[];
  /** True if the seat acts again directly after its own action. */
  continuing: boolean;
  /**
   * Set only while the pause runs. Whoever replaces or removes the ask must call it first.
   */
  stopPacing?: () => void;
}

/**
 * Asks the game's bot for a move for each bot seat that must act, waits as long as a person would
 * think, and plays the move. After every wait it checks that the request is still current.
 */
export function createBotSeatDriver(options: BotSeatOptions): BotSeatDriver {
  const { gameId, matchId, seats, players, pacing, submit, fallback, loadSource } = options;
  const { seed = 1, budgetMs = BUDGET_MS, clock = systemClock } = options;
  if (seats.length === 0 || !loadSource) return NO_BOT_SEATS;

  const thinking = new Map<PlayerId, Ask>();
  // Moves that were submitted and not answered yet. An answer counts only if its own ask is still
  // stored here.
  const inFlight = new Map<PlayerId, Ask>();
  let lastOffer: SeatOffer | null = null;
  let runner: BotRunner | null = null;
  // Shared by all seats and `warmUp`, so that the code is loaded once. Null again after a failed
  // load.
  let loading: Promise<BotRunner | null> | null = null;
  let disposed = false;
  // The ids that were last reported, joined. It starts empty, so no empty list is reported before
  // a bot thinks.
  let shownThinking = "";

  function consider(playerId: PlayerId, { seq, turn, actors, views, actor }: SeatOffer): void {
    const state = views[playerId];
    if (!state || !actors.includes(playerId)) {
      drop(playerId);
      return;
    }
    // The seat must not choose a second move before the first is answered. `send` looks at the
    // newest offer afterwards.
    if (inFlight.has(playerId)) return;
    const isThinking = thinking.has(playerId);
    // Another player's action doesn't restart the pause. A null actor or the seat's own action
    // does, because the ask may rest on an outdated state.
    if (isThinking && actor !== null && actor !== playerId) return;
    const holdsTurn = turn === playerId;
    if (!holdsTurn && !pacing.independentSeats && !isThinking) return;
    const continuing =
      actor === playerId && (pacing.independentSeats || (pacing.multiActionTurns && holdsTurn));
    begin({ playerId, seq, state, attempts: 1, avoid: [], continuing });
  }

  function begin(ask: Ask): void {
    // Without this, the timer of the replaced ask would keep running for nothing.
    thinking.get(ask.playerId)?.stopPacing?.();
    thinking.set(ask.playerId, ask);
    showThinking();
    void think(ask);
  }

  function drop(playerId: PlayerId): void {
    thinking.get(playerId)?.stopPacing?.();
    thinking.delete(playerId);
    showThinking();
  }

  // Compares the object, not the sequence number, because a new ask can have the same number after
  // a cancellation or a lost answer.
  const isCurrent = (ask: Ask) => !disposed && thinking.get(ask.playerId) === ask;

  async function think(ask: Ask): Promise<void> {
    const thinker = runner ?? (await awaitRunner());
    // The seat may have been dropped, asked anew or cancelled during the wait. The same check
    // follows each later wait.
    if (!isCurrent(ask)) return;
    if (!thinker) {
      if (fallback) playOwnMove(ask, "strategy unavailable");
      return;
    }
    const request = requestFor(ask);
    const decision = await thinker.decide(request);
    if (!isCurrent(ask)) return;

    if (!decision) {
      // The answer was lost with its worker. Ask again, because the seat counts as thinking, and
      // later offers wouldn't wake it.
      if (ask.attempts < MAX_ATTEMPTS) askAgain(ask);
      else giveUp(ask, "strategy gave no answer");
      return;
    }
    if (decision.status === "none") {
      giveUp(ask, "strategy offered no action for an owed seat");
      return;
    }
    // A failed decision may still carry a move, which is then played like any other.
    if (decision.status === "failed") report(decision.reason, ask.seq);
    const { move } = decision;
    if (!move) {
      giveUp(ask, "strategy produced no move");
      return;
    }

    const play = () => {
      if (isCurrent(ask)) void send(ask, move, decision);
    };
    // The time spent on deciding counts towards the pause: with a pause of 1000 ms and a decision
    // that took 300 ms, 700 ms are left.
    const left = pauseFor(ask, request, decision) - (clock.now() - request.askedAt);
    // After a refused move, the pause is over already. After a lost answer, it's still to come.
    if (ask.avoid.length > 0 || left <= 0) play();
    else ask.stopPacing = clock.after(left, play);
  }

  // Must be called after the code has loaded, because `askedAt` starts the pause and loading time
  // shouldn't shorten it. The seed depends on player, sequence number and attempt, so a
  // replacement is decided with another seed. A player missing from `players` gets seat 0.
  function requestFor({ playerId, seq, state, attempts, avoid }: Ask): BotRequest {
    const level = options.levels?.[playerId];
    return {
      gameId,
      matchId,
      seq,
      askedAt: clock.now(),
      playerId,
      seat: Math.max(0, players.indexOf(playerId)),
      state,
      seed: mixSeed(seed, playerId, seq, attempts),
      budgetMs,
      nodeBudget: NODE_BUDGET,
      ...(avoid.length > 0 && { avoid: [...avoid] }),
      ...(level && { level }),
    };
  }

  function pauseFor(
    { continuing }: Ask,
    request: BotRequest,
    decision: Exclude<BotDecision, { status: "none" }>,
  ): number {
    // Only a decided move has an effort and a planned time. For a failed decision both are
    // undefined.
    const { effort, thinkMs } = decision.status === "move" ? decision : {};
    const random = seededRandom(request.seed ^ PACING_SEED_MIX);
    return botThinkMs(pacing.handoverMs, decision.options, effort, thinkMs, continuing, random);
  }

  async function send(ask: Ask, move: GameMove, decision?: BotDecision): Promise<void> {
    const { playerId } = ask;
    // Entered before `drop` and `submit`, because either can lead to a new offer at once, and
    // `consider` must already see the seat as busy.
    inFlight.set(playerId, ask);
    drop(playerId);
    // Read before submitting. If it is 2 and offer 3 arrives during the wait, the last line
    // considers offer 3.
    const seqBefore = lastOffer?.seq ?? ask.seq;
    const answer = await submit(playerId, move);
    // After a cancellation the answer no longer matters, and a newer move of this seat has its own
    // entry.
    if (disposed || inFlight.get(playerId) !== ask) return;
    inFlight.delete(playerId);

    if (answer === "refused") retry(ask, move);
    if (answer !== "accepted") return;
    // Replacements have a higher attempt number and the table's own move has no decision, so
    // neither is reported as the bot's choice.
    if (ask.attempts === 1 && decision?.status === "move") {
      const { assessment } = decision;
      options.onPlayed?.({ playerId, ...(assessment && { assessment }) });
    }
    if (lastOffer && lastOffer.seq > seqBefore) consider(playerId, lastOffer);
  }

  function retry(ask: Ask, refused: GameMove): void {
    const { playerId, attempts } = ask;
    const refusedText = canonicalJson(refused);
    if (attempts >= MAX_ATTEMPTS) {
      const reason = `strategy offered ${attempts} illegal moves`;
      const own = fallback?.(playerId);
      // Stops the cycle: the table's move also comes back here if it is refused, and then equals
      // `refusedText`.
      if (own && canonicalJson(own) !== refusedText) playOwnMove(ask, reason, own);
      else report(`${reason}; leaving the seat to the turn clock`, ask.seq);
      return;
    }
    askAgain(ask, [...ask.avoid, refusedText]);
  }

  /** Asks again, for the current position. */
  function askAgain(ask: Ask, avoid = ask.avoid): void {
    // The table may have moved on since the ask began. Without a newer view, the ask keeps its old
    // number and state.
    const state = lastOffer?.views[ask.playerId];
    const position = lastOffer && state ? { seq: lastOffer.seq, state } : {};
    begin({ ...ask, ...position, attempts: ask.attempts + 1, avoid });
  }

  function giveUp(ask: Ask, reason: string): void {
    if (fallback) playOwnMove(ask, reason);
    else drop(ask.playerId);
  }

  /** Counts as the last attempt, so that the seat isn't asked again if the move is refused. */
  function playOwnMove(ask: Ask, reason: string, move = fallback?.(ask.playerId) ?? null): void {
    report(`${reason}; playing the table's own legal move`, ask.seq);
    if (move) void send({ ...ask, attempts: MAX_ATTEMPTS }, move);
    else drop(ask.playerId);
  }

  /**
   * Waits for the bot's code to load. With a fallback move available, it waits for `LOAD_CAP_MS` at
   * most.
   */
  function awaitRunner(): Promise<BotRunner | null> {
    loading ??= loadRunner().then((loaded) => {
      // Lets the next turn try again. A successful load stays stored.
      if (!loaded) loading = null;
      return loaded;
    });
    // With no move to play instead, giving up early would gain nothing.
    if (!fallback) return loading;
    let stopCap = () => {};
    const cap = new Promise<null>((resolve) => {
      stopCap = clock.after(LOAD_CAP_MS, () => resolve(null));
    });
    // The cap ends only this wait. Loading continues, and a late success still provides the runner
    // for later turns.
    return Promise.race([loading, cap]).finally(stopCap);
  }

  async function loadRunner(): Promise<BotRunner | null> {
    try {
      const entry = await loadSource!();
      // `dispose` has already run and found no runner, so one created now would never be disposed
      // of.
      if (disposed) return null;
      runner = createBotRunner(entry, options.onDiagnostic, clock);
      return runner;
    } catch (error) {
      report(`bot chunk unavailable: ${errorText(error)}`, lastOffer?.seq ?? 0);
      return null;
    }
  }

  function report(reason: string, seq: number): void {
    options.onDiagnostic?.({ gameId, matchId, seq, reason });
  }

  function showThinking(): void {
    // Sorted as numbers, since the default order would put 10 before 2.
    const ids = [...thinking.keys()].sort((a, b) => a - b);
    const text = ids.join();
    if (disposed || text === shownThinking) return;
    shownThinking = text;
    options.onThinking?.(ids);
  }

  function cancel(): void {
    for (const playerId of thinking.keys()) thinking.get(playerId)!.stopPacing?.();
    thinking.clear();
    // Moves that are already submitted can't be taken back, but their answers are ignored from
    // here on.
    inFlight.clear();
    lastOffer = null;
    showThinking();
    runner?.cancelAll();
  }

  return {
    isBot: (playerId) => seats.includes(playerId),
    offer(offer) {
      if (disposed) return;
      // Stored before the seats are considered, because it must be kept even for a seat that can't
      // react yet.
      lastOffer = offer;
      for (const playerId of seats) consider(playerId, offer);
    },
    warmUp() {
      void awaitRunner().then((loaded) => loaded?.warmUp());
    },
    cancel,
    dispose() {
      // Set first, so that `cancel` doesn't report an empty list of thinking players.
      disposed = true;
      cancel();
      runner?.dispose();
    },
  };
}
