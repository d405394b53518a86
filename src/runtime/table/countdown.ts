import { attempt, type Table } from "./table";
import { NO_PHASE } from "./tableState";

const URGENT_MS = 5000;
const SECOND_MS = 1000;
const RING_LENGTH = 2 * Math.PI * 20;

/**
 * If a larger share of the time is left, the clock has restarted and the warning can come again.
 */
const FRESH_CLOCK = 0.9;

/**
 * Paints the countdown and schedules the next paint: every frame if there is a ring, otherwise when
 * the displayed seconds or the urgency can change. Stops without a deadline.
 */
export function paintCountdown(table: Table): void {
  table.cancelPaint();
  if (!table.host) return;
  const phase = table.phaseDeadline;
  const deadline = phase?.closesAtMs ?? table.deadline;
  let nextPaintMs = Number.POSITIVE_INFINITY;
  if (deadline !== null) {
    const remaining = deadline - table.serverNow();
    const threshold = table.cfg.urgentMs ?? URGENT_MS;
    const span = phase ? phase.closesAtMs - phase.opensAtMs : table.turnMs;
    paintRing(table, remaining, threshold, span);
    checkUrgency(table, remaining, threshold, span);
    if (remaining > 0) nextPaintMs = msToNextChange(remaining, threshold);
  }
  paintPhase(table);
  // The callbacks above may have unmounted the table.
  if (!table.host || nextPaintMs === Number.POSITIVE_INFINITY) return;
  const next = table.timerFill ? nextFrame : nextPaintMs;
  table.cancelPaint = table.later(next, () => paintCountdown(table));
}

function nextFrame(run: () => void): () => void {
  const frame = requestAnimationFrame(run);
  return () => cancelAnimationFrame(frame);
}

/** Milliseconds until the displayed seconds change or the turn becomes urgent. */
function msToNextChange(remaining: number, threshold: number): number {
  const nextSecond = remaining % SECOND_MS || SECOND_MS;
  return remaining > threshold ? Math.min(nextSecond, remaining - threshold) : nextSecond;
}

function paintRing({ timerFill }: Table, remaining: number, threshold: number, span: number): void {
  if (!timerFill) return;
  const left = span > 0 ? Math.min(Math.max(remaining / span, 0), 1) : 0;
  timerFill.style.strokeDashoffset = `${RING_LENGTH * (1 - left)}`;
  const urgent = remaining > 0 && remaining <= threshold;
  timerFill.closest(".qeb-timer")?.classList.toggle("qeb-timer--urgent", urgent);
}

function paintPhase(table: Table): void {
  const phase = table.phaseDeadline;
  const left = phase ? Math.max(0, phase.closesAtMs - table.serverNow()) : null;
  const paint =
    phase && left !== null
      ? [phase.key, phase.closesAtMs, Math.ceil(left / SECOND_MS)].join(":")
      : NO_PHASE;
  if (paint === table.phaseClockPaint) return;
  table.phaseClockPaint = paint;
  table.onPhaseClockTick(left, phase);
}

/** Enables the warning when a player of this device has to act. */
export function settleUrgency(table: Table): void {
  const mine = urgencyIsMine(table);
  if (mine !== table.urgencyMine) table.urgencyArmed = mine;
  table.urgencyMine = mine;
}

/** Warns once per turn, when the remaining time reaches the threshold. */
function checkUrgency(table: Table, remaining: number, threshold: number, span: number): void {
  if (!table.urgencyMine) return;
  if (remaining > span * FRESH_CLOCK) table.urgencyArmed = true;
  if (!table.urgencyArmed || remaining <= 0 || remaining > threshold) return;
  table.urgencyArmed = false;
  attempt(() => table.host?.haptic("light"));
  attempt(() => table.onTurnUrgent());
}

/** True if a player of this device must act now. */
function urgencyIsMine(table: Table): boolean {
  const { host, state } = table;
  const presentation = table.presentation?.();
  if (!presentation || !state || !host || table.spectating()) return false;
  if (presentation.outcome(state) !== null) return false;
  const active = presentation.activeSeats(state);
  return presentation
    .seats(state)
    .some(({ seat, playerId }) => active.includes(seat) && table.controls(playerId));
}
