/*
 * Runs a game of one person against bots: `botTables` says how such a game is created, restored
 * and saved, and `playWithBots` drives it while it is open. Moves of the person and of the bots go
 * through `submit` to the table, which alone changes the state. The envelope that comes back is
 * saved, then handed to `deliver`, which pushes it to the board, updates the display, offers the
 * turn to the bots and arms the timer for the next deadline. A bot's answer enters `submit` again,
 * so the cycle repeats until the result is finished.
 */
import { isRecord } from "@/core/isRecord";
import { sessionToken } from "@/core/session/sessionToken";
import { tokenId } from "@/core/session/tokenId";
import { botSlotKey } from "@/device/checkpoints/slotKeys";
import { botLevelsForTable } from "@/device/seats";
import type { BotLevel } from "@/runtime/bots/strategy";
import type { TableOptions } from "@/runtime/rules/gameRules";
import { firstLegalAction } from "@/runtime/rules/legalActions";
import { type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { takesBotLevel } from "../setup/botLevel";
import { type BotEnvelope, type BotTable, createBotTable, restoreBotTable } from "./botTable";
import { lateBots } from "./lateBots";
import { reportableToken, reportEnd } from "./reports";
import type { SeatedContext, SeatedKind, SeatedPlay } from "./seatedKind";
import { turnOf } from "./tableRecord";

export interface BotGame {
  table: BotTable;
  /**
   * Id of the session that started the game on this device. Null if the result must not be
   * reported.
   */
  reportSession: string | null;
}

/** Delay added to timers, so that the deadline has certainly passed when they fire. */
const SLACK_MS = 20;

/** `level` applies to new games only. */
export function botTables(
  gameId: string,
  seats: number,
  level: BotLevel,
  options: TableOptions = {},
): SeatedKind<BotGame> {
  // Read once, so that the id kept in a new game and the token that later reports it belong to the
  // same session.
  const token = reportableToken();
  const session = tokenId(token);
  return {
    mode: "bot",
    boundary: "device-bot",
    slotKey: botSlotKey(gameId, seats),
    create(engine, stream, now) {
      const setup = { engine, seats, bots: seats - 1, stream, now, options, level };
      // `clockAtMount` leaves the first phase's clock stopped until `begin`, so that loading
      // doesn't use up the player's time.
      return { table: createBotTable({ ...setup, clockAtMount: true }), reportSession: session };
    },
    restore(engine, saved, now) {
      const table = restoreBotTable(engine, saved, now);
      if (!table) return null;
      // Only the session that started the game on this device reports its result.
      const begunHere = isRecord(saved) && saved.reportSession === session;
      return { table, reportSession: begunHere ? session : null };
    },
    snapshot: ({ table, reportSession }) => ({ ...table.snapshot(), reportSession }),
    isFinished: ({ table }) => table.isFinished(),
    startPlay: (game, context) => playWithBots(game, context, token),
  };
}

function playWithBots(game: BotGame, context: SeatedContext, token: string | null): SeatedPlay {
  const { table } = game;
  const { gameId, person, machine } = table;
  const { clock, profile } = context;
  const matchId = `device:${gameId}:${table.key}`;
  // These cancel the latest timer of each sort. The empty functions let them be called before a
  // timer exists.
  let stopOffer = () => {};
  let stopClose = () => {};
  let stopIdle = () => {};
  let endReported = false;

  // Once the session changes, the game can't be reported. The next save stores the null as well,
  // so reopening doesn't undo this.
  const stopListening = sessionToken.subscribe(() => {
    game.reportSession = null;
  });

  const bots = lateBots({
    gameId,
    matchId,
    seats: machine,
    players: table.players,
    seed: table.decisionSeed,
    ...(takesBotLevel(gameId) && {
      levels: botLevelsForTable(profile.capacity, table.players, machine, table.level),
    }),
    submit: async (seat, move) => submit(seat, move),
    fallback: (seat) => context.guard(() => firstLegalAction(table.legalActions(seat))),
    pacing: { ...profile.turnModel, handoverMs: profile.presentation.handoverMs },
    onPlayed: context.botPlayed,
    onThinking: showThinking,
    onDiagnostic: (diagnostic) => console.warn("[local-bot]", diagnostic),
    ...(context.loadBot && { loadSource: context.loadBot }),
    clock,
  });

  /**
   * Clears `thinking` one tick late, so that the bot still counts as thinking until its move is on
   * the board.
   */
  function showThinking(thinking: PlayerId[]): void {
    // Cancels a clearing that is still pending, or it would wipe the seats that have just begun to
    // think.
    stopIdle();
    if (thinking.length > 0) context.show({ thinking });
    else stopIdle = clock.after(0, () => context.show({ thinking }));
  }

  // Returns the outcome at once; the new state follows in a microtask. `answers` travels with that
  // state to the board, and `ageMs` dates the move back to when the player acted.
  function submit(
    seat: PlayerId,
    move: GameMove,
    answers?: number,
    ageMs?: number,
  ): "accepted" | "refused" {
    const answer = context.isLive() ? context.guard(() => table.play(seat, move, ageMs)) : null;
    if (!answer) return "refused";
    const { envelope } = answer;
    if (envelope) {
      context.save();
      // A refused move with an envelope closed the phase, so there is a new state to deliver.
      const actor = answer.outcome === "accepted" ? seat : null;
      queueMicrotask(() => deliver(envelope, actor, answers));
    }
    if (answer.outcome === "refused" && seat === person) context.refuse(answer.key);
    return answer.outcome;
  }

  /** `actor` is null if the table itself caused the change. */
  function deliver(envelope: BotEnvelope, actor: PlayerId | null, answers?: number): void {
    if (!context.isLive()) return;
    push(envelope, answers);
    // Another move may have been played before this microtask ran. If seq 5 and 6 are both queued,
    // the board gets both, but only 6 is shown, offered to the bots and reported.
    if (envelope.seq !== table.seq) return;
    show(envelope);
    offer(envelope, actor);
    armClosing();
    if (envelope.result.finished) reportOnce(envelope);
  }

  function push({ state, seq, phaseDeadline = null }: BotEnvelope, answers?: number): void {
    context.push(state, { seq, phaseDeadline, ...(answers !== undefined && { answers }) });
  }

  function show({ state, seq, result }: BotEnvelope): void {
    // While `turnOf` names no seat, the display keeps the one it showed before.
    const turnSeat = turnOf(state) ?? context.view().turnSeat;
    context.show({ state, seq, turnSeat, result: result.finished ? result : null });
  }

  // Offers the turn only to seats that may act already, and tries again when the next one may.
  // With `now` at 1000 and a bot held back until 1500, the timer runs 500 + 20 = 520 ms. It then
  // reads the table afresh, since this envelope may be out of date.
  function offer({ state, seq, actors, views }: BotEnvelope, actor: PlayerId | null): void {
    stopOffer();
    if (document.hidden || !context.isLive()) return;
    const now = clock.now();
    const opensAt = (seat: PlayerId) =>
      (machine.includes(seat) ? table.notBefore(seat) : null) ?? 0;
    const early = actors.filter((seat) => opensAt(seat) > now);
    bots.offer({
      seq,
      turn: turnOf(state),
      actors: actors.filter((seat) => !early.includes(seat)),
      views,
      actor,
    });
    if (early.length === 0) return;
    const next = Math.min(...early.map(opensAt));
    stopOffer = clock.after(next - now + SLACK_MS, () => offer(table.current(), null));
  }

  function armClosing(): void {
    stopClose();
    const closesAt = table.closesAt();
    if (closesAt === null) return;
    // A deadline already past gives 0 + 20 ms, not a negative wait.
    const wait = Math.max(0, closesAt - clock.now()) + SLACK_MS;
    stopClose = clock.after(wait, closeDue);
  }

  function closeDue(): void {
    if (!context.isLive()) return;
    const closing = context.guard(() => table.close());
    // Nothing was due yet, so the timer is set again from the table's current deadline.
    if (!closing) {
      if (context.isLive()) armClosing();
      return;
    }
    const { playerId, result } = closing;
    if (result.outcome === "refused") {
      console.warn("the engine refused its own closing action", result.key);
      return;
    }
    context.save();
    deliver(result.envelope, playerId);
  }

  function reportOnce({ result }: BotEnvelope): void {
    if (endReported) return;
    endReported = true;
    // Read at the end and not at the start, because a change of session may have cleared it during
    // play.
    const reporter = game.reportSession === null ? null : token;
    reportEnd(table, result, machine.length, clock.now(), reporter);
  }

  return {
    matchId,
    myPlayerId: person,
    open: () => push(table.current()),
    begin() {
      // Starting the clock changes the state but not `seq`. It has to precede the save, since a
      // timed game without a running clock can't be restored, and the board needs a second push to
      // learn the deadline.
      const clockStarted = table.startClock();
      context.save();
      const envelope = table.current();
      if (clockStarted) push(envelope);
      show(envelope);
      offer(envelope, null);
      armClosing();
      bots.warmUp();
    },
    sendIntent(intent, ...command) {
      // Resigning is possible out of turn. Any other move out of turn is turned down here, without
      // a message to the player.
      const mayAct = intent.type === RESIGN_INTENT || table.current().actors.includes(person);
      return mayAct ? submit(person, intent, ...command) : "refused";
    },
    pause() {
      stopOffer();
      bots.cancel();
    },
    resume() {
      // Settles a deadline that passed during the pause first, so that the bots are offered the
      // turn that is open now.
      closeDue();
      if (context.isLive()) offer(table.current(), null);
    },
    stop() {
      stopOffer();
      stopClose();
      stopListening();
      bots.dispose();
      // Comes after `dispose`, so that it also cancels a clearing of `thinking` set off by it.
      stopIdle();
    },
  };
}
