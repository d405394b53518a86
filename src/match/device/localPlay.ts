/*
 * Lets several players share one device at a table that the device itself referees. Each accepted
 * action or missed turn yields an envelope with a sequence number, which goes to the screen either
 * directly or after a cover that hides the next player's hand. One timer serves both the turn
 * clock and the delay before the cover. When a turn runs out, a substitute plays it, and its moves
 * take the same path as those of the players. The session must open the play once before anything
 * is shown or any clock runs.
 */
import { fnv1a } from "@/core/fnv1a";
import { sessionToken } from "@/core/session/sessionToken";
import { localSlotKey } from "@/device/checkpoints/slotKeys";
import { requiresPrivacyHandoff, type TurnModel } from "@/device/profiles";
import { canonicalJson } from "@/runtime/bots/canonicalJson";
import type { TableOptions } from "@/runtime/rules/gameRules";
import {
  FINISHED_PHASE,
  type GameMove,
  MAX_MISSED_TURNS,
  type PlayerId,
} from "@/runtime/rules/state";
import { lateBots } from "./lateBots";
import {
  createLocalTable,
  hasTimedPhases,
  type LocalEnvelope,
  type LocalTable,
  restoreLocalTable,
  type StandInTurn,
} from "./localTable";
import { reportableToken, reportEnd } from "./reports";
import type { SeatedContext, SeatedKind, SeatedPlay } from "./seatedKind";
import { turnOf } from "./tableRecord";

/** How long players see the result of their move before the board is covered. */
const MOVE_VISIBLE_MS = 500;

export function localTables(
  gameId: string,
  seats: number,
  turnModel: TurnModel,
  options: TableOptions = {},
): SeatedKind<LocalTable> {
  // New and restored tables get the same limits, so a reload doesn't change how many turns a seat
  // may miss.
  const rules = { turnModel, maxMissedTurns: MAX_MISSED_TURNS };
  return {
    mode: "local",
    boundary: "local-boot",
    slotKey: localSlotKey(gameId, seats),
    // The clock here belongs to one seat at a time, which can't express a phase that ends for all
    // players at once.
    canReferee: (engine) => !hasTimedPhases(engine),
    create: (engine, stream, now) =>
      createLocalTable({ engine, seats, stream, now, options, ...rules }),
    restore: (engine, saved, now) => restoreLocalTable(engine, rules, saved, now),
    snapshot: (table) => table.snapshot(),
    isFinished: (table) => table.isFinished(),
    startPlay: playOnOneDevice,
  };
}

/**
 * What the envelope doesn't say about its own cause, and what the display needs to know.
 */
interface Delivery {
  /** The seat whose action led to this state; null if the state was only reopened. */
  actor: PlayerId | null;
  /** A bot is playing a missed turn, and hasn't finished it. */
  standIn?: boolean;
  /** Restarts the turn clock. */
  freshWindow?: boolean;
  /**
   * Comes in with a player's intent and goes back to the board with the state that resulted from
   * it.
   */
  answers?: number;
}

function playOnOneDevice(table: LocalTable, context: SeatedContext): SeatedPlay {
  const { gameId, players } = table;
  const { clock, profile } = context;
  const { handoverMs } = profile.presentation;
  const turnMs = profile.turnSeconds * 1000;
  const matchId = `local:${gameId}:${table.key}`;
  // Read once, before any move of this session: a reopened game must cover the board first,
  // because it isn't known who holds the device.
  const resumed = table.current().seq > 0;

  // The highest sequence number delivered so far. It starts below 0 so that the first state of a
  // new table gets through.
  let lastSeq = -1;
  // The seat whose turn clock started last. It keeps the previous seat during a handover, and the
  // seat that missed its turn while a substitute plays.
  let clockSeat: PlayerId | null = null;
  // The seat on turn in the state shown last; null from the start of a handover until the device
  // is taken.
  let shownSeat: PlayerId | null = null;
  let deadline: number | null = null;
  let standIn: StandInTurn | null = null;
  /** Runs once the board's animations have finished. */
  let onBoardIdle: (() => void) | null = null;
  // Cancels the turn clock or the delay before the cover, whichever was started last.
  let stopTimer = () => {};
  let endReported = false;
  let token = reportableToken();
  const stopListening = sessionToken.subscribe(() => {
    token = null;
  });

  // Any player can miss a turn, so every seat is registered as a bot. The driver gets an offer
  // only while a substitute is needed.
  const bots = lateBots({
    gameId,
    matchId,
    seats: players,
    players,
    seed: fnv1a(table.key),
    submit: async (seat, move) => playMissedTurn(seat, move),
    fallback: (seat) => context.guard(() => table.fallback(seat)),
    pacing: { ...profile.turnModel, handoverMs },
    onDiagnostic: (diagnostic) => console.warn("[local-bot]", diagnostic),
    ...(context.loadBot && { loadSource: context.loadBot }),
    clock,
  });

  // Drops envelopes older than the screen. One with the same number only updates the missed and
  // forfeited turns, unless it restarts the clock of the seat that is still on turn.
  function deliver(envelope: LocalEnvelope, delivery: Delivery): void {
    const { state, seq, result, missedTurns, forfeited } = envelope;
    if (!context.isLive() || seq < lastSeq) return;
    const seat = turnOf(state);
    if (seq === lastSeq) {
      context.show({ missedTurns, forfeited });
      const sameTurn = !result.finished && seat === clockSeat && !standIn;
      if (envelope.clock === "restart" && sameTurn) {
        showState(envelope, { ...delivery, freshWindow: true });
      }
      return;
    }
    lastSeq = seq;
    stopTimer();
    // Without an actor, the state was merely reopened or caught up with, so a finished game isn't
    // reported again.
    if (result.finished && delivery.actor !== null) reportOnce(envelope);

    const turnMoves = !result.finished && !delivery.standIn && seat !== clockSeat;
    // Example: at a new table, clockSeat is null and resumed is false, so the first hand appears
    // directly. The same table reopened after three moves is covered first.
    const handsOver = turnMoves && (clockSeat !== null || resumed);
    if (handsOver && seat !== null && requiresPrivacyHandoff(profile)) {
      passDevice(envelope, delivery, seat);
    } else {
      showState(envelope, delivery, !delivery.standIn);
    }
  }

  /**
   * Shows the last move first, without any player's hidden cards, neither on the board nor
   * elsewhere on the page. Then covers the board until the next player confirms that they have the
   * device.
   */
  function passDevice(envelope: LocalEnvelope, delivery: Delivery, seat: PlayerId): void {
    const taken = () => {
      context.show({ handoff: null });
      if (context.isLive()) showState(envelope, delivery);
    };
    const cover = () => context.show({ revealing: false, handoff: { seat, taken } });
    const { state: shown, presentation } = context.view();
    // After a reload there is no last move on screen to look at.
    if (!shown) {
      cover();
      return;
    }
    const state = context.guard(() => table.conceal(envelope.state));
    if (!state) return;
    const { seq, missedTurns } = envelope;
    const { answers } = delivery;
    const active = presentation?.activeSeats(state).length ?? 0;
    // If several seats are active in the concealed state and the game reveals at once, the reveal
    // gets the longer handover time.
    const revealing = profile.turnModel.atomicReveal && active > 1;
    // Makes sendIntent refuse everything until the next player has taken the device.
    shownSeat = null;
    context.push(state, { seq, ...(answers !== undefined && { answers }) });
    context.show({ state, seq, missedTurns, deadline: null, revealing });
    onBoardIdle = () => {
      stopTimer = clock.after(revealing ? handoverMs : MOVE_VISIBLE_MS, cover);
    };
    // The board may be idle already, and then no further change would start the delay.
    runIfBoardIdle();
  }

  // Keeps the pending step while the board is missing or busy; the next board change tries again.
  // The step runs once and is then cleared.
  function runIfBoardIdle(): void {
    const presentation = context.presentation();
    if (!presentation || presentation.isBusy?.() || !context.isLive()) return;
    onBoardIdle?.();
    onBoardIdle = null;
  }

  function showState(envelope: LocalEnvelope, delivery: Delivery, startClock = true): void {
    const { state, seq, result, missedTurns, forfeited } = envelope;
    const { freshWindow = false, answers } = delivery;
    const seat = turnOf(state);
    if (startClock && !result.finished) {
      // Must come before clockSeat is overwritten, or each new seat would look like the same turn.
      deadline = nextDeadline(envelope, seat === clockSeat && !freshWindow);
      clockSeat = seat;
      stopTimer();
      stopTimer = clock.after(deadline - clock.now(), expire);
    } else {
      deadline = null;
    }
    shownSeat = seat;
    context.push(state, {
      seq,
      deadline,
      turnSeconds: profile.turnSeconds,
      // A missed turn is shown only after the bot has played it.
      ...(!standIn && { missedTurns }),
      ...(answers !== undefined && { answers }),
    });
    const isEndShown = state.phase === FINISHED_PHASE || (state.winner ?? null) !== null;
    // The state alone may not show that the game is over, for instance after a forfeit, so the
    // board is told separately.
    if (result.finished && !isEndShown) context.end(result);
    context.show({
      state,
      seq,
      deadline,
      missedTurns,
      // The forfeit that ended the game is part of its result.
      ...(result.reason !== "timeout" && { forfeited }),
      turnSeat: seat ?? context.view().turnSeat,
      result: result.finished ? result : null,
    });
  }

  // Example: with 12 seconds left and a handoverMs of 1000, "continue" gives the seat 13 seconds.
  // A new seat, a restart or a missing deadline gives the full time.
  function nextDeadline({ clock: step }: LocalEnvelope, sameTurn: boolean): number {
    if (sameTurn && deadline !== null && step !== "restart") {
      // The board needs this time to animate the action before the seat can continue.
      return step === "continue" ? deadline + handoverMs : deadline;
    }
    return clock.now() + turnMs;
  }

  function expire(): void {
    const seat = clockSeat;
    if (seat === null || standIn || !context.isLive()) return;
    const missed = context.guard(() => table.timeout(seat));
    if (!missed) return;
    // The table has moved on since this timer was set, so its current state is shown and nobody is
    // charged.
    if (missed.kind === "stale") {
      deliver(missed.envelope, { actor: null });
      return;
    }
    // An ordinary missed turn is saved only when the substitute has finished or given up; a
    // forfeit is saved at once.
    if (missed.kind !== "standIn" || missed.forfeited) context.save();
    deliver(missed.envelope, { actor: seat });
    if (missed.kind === "standIn") beginStandIn(missed.turn, missed.envelope);
  }

  function beginStandIn(turn: StandInTurn, envelope: LocalEnvelope): void {
    // Set before showState, which leaves out the missed turns while a substitute is playing.
    standIn = turn;
    stopTimer();
    context.show({ thinking: [turn.seat] });
    showState(envelope, { actor: null }, false);
    askSubstitute(null);
  }

  function askSubstitute(actor: PlayerId | null): void {
    // Nothing is asked while the page is hidden. The turn stays open, and resume asks again.
    if (!standIn || document.hidden || !context.isLive()) return;
    const { seat } = standIn;
    if (!context.loadBot) {
      queueMicrotask(() => {
        const move = context.guard(() => table.fallback(seat));
        if (move) playMissedTurn(seat, move);
        else restartTurn();
      });
      return;
    }
    const views = { [seat]: table.viewFor(seat) };
    bots.offer({ seq: table.current().seq, turn: seat, actors: [seat], views, actor });
  }

  // Accepts moves only for the seat whose missed turn is still open, so a bot's late answer
  // changes nothing.
  function playMissedTurn(seat: PlayerId, move: GameMove): "accepted" | "refused" | "failed" {
    const turn = standIn;
    if (!context.isLive() || turn?.seat !== seat) return "refused";
    const answer = context.guard(() => table.standIn(turn, move));
    if (!answer) return "failed";
    if (answer.outcome === "refused") {
      // If even the fallback move is refused, no bot can play this turn.
      const lastResort =
        canonicalJson(move) === canonicalJson(context.guard(() => table.fallback(seat)));
      // Any other refusal leaves the turn open for a different move.
      if (turn.done || lastResort) restartTurn();
      return "refused";
    }
    const { envelope } = answer;
    if (turn.done) {
      endStandIn();
      context.save();
      // Delivery waits until the caller has its answer. The fresh window matters if the same seat
      // is on turn again.
      queueMicrotask(() => deliver(envelope, { actor: seat, freshWindow: true }));
    } else {
      queueMicrotask(() => {
        deliver(envelope, { actor: seat, standIn: true });
        askSubstitute(seat);
      });
    }
    return "accepted";
  }

  /** No bot could play the missed turn: the seat gets its full time again. */
  function restartTurn(): void {
    if (!standIn || !context.isLive()) return;
    endStandIn();
    context.save();
    // The sequence number may be unchanged, in which case deliver wouldn't draw the state again.
    showState(table.current(), { actor: null, freshWindow: true });
  }

  function endStandIn(): void {
    standIn = null;
    bots.cancel();
    context.show({ thinking: [] });
  }

  function reportOnce({ result }: LocalEnvelope): void {
    if (endReported) return;
    endReported = true;
    reportEnd(table, result, 0, clock.now(), token);
  }

  const openOnce = () => {
    // Both open and begin lead here, but only the first call may deliver.
    if (lastSeq < 0) deliver(table.current(), { actor: null });
  };

  return {
    matchId,
    myPlayerId: null,
    open: openOnce,
    begin: openOnce,
    onBoardChange: runIfBoardIdle,
    sendIntent(intent, answers, ageMs) {
      const seat = turnOf(table.current().state);
      // Between an accepted move and its delivery, the table may already be on the next seat while
      // the old one is shown. A quick second tap is then refused instead of counting for the next
      // player.
      const handedOver = seat !== null && shownSeat === seat && clockSeat === seat;
      if (!handedOver || !context.isLive()) return "refused";
      if (standIn) {
        context.refuse(`${gameId}.errors.not_your_turn`);
        return "refused";
      }
      const answer = context.guard(() => table.play(seat, intent, ageMs));
      if (!answer) return "refused";
      if (answer.outcome === "refused") {
        context.refuse(answer.key);
        return "refused";
      }
      context.save();
      queueMicrotask(() => deliver(answer.envelope, { actor: seat, answers }));
      return "accepted";
    },
    // Leaves the missed turn open, so that resume can ask for a move again.
    pause: () => bots.cancel(),
    resume: () => askSubstitute(null),
    stop() {
      standIn = null;
      stopTimer();
      stopListening();
      bots.dispose();
    },
  };
}
