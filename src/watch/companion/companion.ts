import type { Clock } from "@/core/clock";
import { newHexKey } from "@/core/hexKey";
import { isCount } from "@/core/numbers";
import { fieldsOf, or } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import type { ApiResult, apiRequest } from "@/core/requests/request";
import { createStore, patchStore, type Store } from "@/core/store";
import {
  type CheerKind,
  type CompanionMemory,
  type PendingCheer,
  type Prediction,
  parsePrediction,
} from "@/match/online/companion/records";
import { errorMessageOf, isNotWatchableKey } from "@/match/online/refusals";

export type CheerStatus = "sent" | "wait" | "busy" | "spent" | "failed" | "lost";

/** State of the drawer, which is dropped when it closes; see also `CompanionMemory`. */
export interface CompanionView {
  load: "loading" | "ready" | "failed";
  /** The device's current time, updated only while something visible depends on it. */
  now: number;
  /** The side whose prediction is being sent. */
  predicting: number | null;
  predictionFailed: boolean;
  status: CheerStatus | null;
}

export interface CompanionSetting {
  matchId: string;
  memory: Store<CompanionMemory>;
  /** Sequence number of the match. */
  seq(): number;
  /** Converts a server time in epoch seconds to this device's clock. */
  localTime(seconds: number): number;
  /** The match is over or can't be watched any more. */
  onStale(): void;
}

export interface CompanionWorld {
  clock: Clock;
  request: typeof apiRequest;
  track(kind: "vote" | "cheer"): void;
}

/** A spectator's predictions and cheers while the drawer is open. */
export interface Companion {
  view: Pick<Store<CompanionView>, "get" | "subscribe">;
  /** Returns a function that closes it. Answers that arrive later only change the memory. */
  open(): () => void;
  load(): Promise<void>;
  /** Whether predictions are still accepted. */
  isOpen(): boolean;
  predict(side: number): Promise<void>;
  takeSide(side: number): void;
  cheer(kind: CheerKind): Promise<void>;
  /** Sends the cheer again whose answer was lost, with the same key. */
  sendAgain(): Promise<void>;
}

const CHEER_RETRY_MS = 1000;
/** Longer timers would fire immediately. */
const MAX_TIMER_MS = 24 * 3600 * 1000;

/** Whether predictions are still accepted. */
export function isStillOpen(
  { open, closesAt, closesAtSeq }: Prediction,
  now: number,
  seq: number,
  localTime: CompanionSetting["localTime"],
): boolean {
  return (
    open &&
    (closesAt === null || now < localTime(closesAt)) &&
    (closesAtSeq === null || seq < closesAtSeq)
  );
}

export function createCompanion(setting: CompanionSetting, world: CompanionWorld): Companion {
  const { matchId, memory } = setting;
  const { clock, request, track } = world;
  const path = `/matches/${pathSegment(matchId)}`;
  const view = createStore<CompanionView>({
    load: memory.get().prediction ? "ready" : "loading",
    now: clock.now(),
    predicting: null,
    predictionFailed: false,
    status: null,
  });
  let shown = false;
  let cancelTick = () => {};

  const show = (change: Partial<CompanionView>) => patchStore(view, change);
  const remember = (change: Partial<CompanionMemory>) => patchStore(memory, change);

  function isOpen(): boolean {
    const { prediction } = memory.get();
    const { localTime } = setting;
    return !!prediction && isStillOpen(prediction, view.get().now, setting.seq(), localTime);
  }

  /** Sets a timer for the next second of a wait, or for the end of predictions. */
  function armTick(): void {
    cancelTick();
    if (!shown) return;
    const { waitUntil, prediction } = memory.get();
    const now = clock.now();
    const delays = [];
    if (waitUntil > now) delays.push((waitUntil - now) % 1000 || 1000);
    if (prediction?.closesAt && isOpen()) {
      delays.push(Math.max(0, setting.localTime(prediction.closesAt) - now));
    }
    if (delays.length > 0) {
      cancelTick = clock.after(Math.min(...delays, MAX_TIMER_MS), () => {
        show({ now: clock.now() });
        armTick();
      });
    }
  }

  function takePrediction(prediction: Prediction): void {
    remember({ prediction, side: memory.get().side ?? prediction.choice });
  }

  async function load(): Promise<void> {
    show({ load: memory.get().prediction ? "ready" : "loading" });
    const answer = await request(`${path}/prediction`);
    if (!shown) return;
    const prediction = answer.ok ? parsePrediction(answer.data) : null;
    const known = memory.get().prediction;
    if (prediction) {
      // This answer may have been sent before the spectator's own prediction arrived.
      const isOlder = prediction.choice === null && known !== null && known.choice !== null;
      if (!isOlder) takePrediction(prediction);
      show({ load: "ready" });
    } else if (isStaleAnswer(answer)) {
      setting.onStale();
    } else {
      show({ load: known ? "ready" : "failed" });
    }
  }

  async function predict(side: number): Promise<void> {
    if (view.get().predicting !== null || !isOpen()) return;
    const before = memory.get().prediction;
    show({ predicting: side, predictionFailed: false });
    const answer = await request(`${path}/prediction`, { body: { side } });
    show({ predicting: null });
    const prediction = answer.ok ? parsePrediction(answer.data) : null;
    if (prediction) {
      if (before?.choice === null && prediction.choice !== null) track("vote");
      takePrediction(prediction);
    } else if (isRefusal(answer, 409, "watch.errors.vote_closed")) {
      if (before) remember({ prediction: { ...before, open: false } });
    } else if (isStaleAnswer(answer)) {
      setting.onStale();
    } else {
      show({ predictionFailed: true });
    }
  }

  async function cheer(kind: CheerKind): Promise<void> {
    const { pending } = memory.get();
    const side = cheeredSide(memory.get());
    if (side === null) return;
    const isSame = pending?.kind === kind && pending.side === side;
    await send(isSame ? pending : { key: newHexKey(), kind, side });
  }

  async function send(pending: PendingCheer): Promise<void> {
    const { prediction, sending } = memory.get();
    const seat = prediction?.sides.find(({ side }) => side === pending.side)?.seats[0];
    if (seat === undefined || sending) return;
    remember({ pending, sending: true });
    show({ status: null });
    const { kind, key } = pending;
    const post = () => request(`${path}/cheers`, { body: { kind, seat, key } });
    let answer = await post();
    if (isLostAnswer(answer) && shown) {
      await new Promise<void>((resolve) => clock.after(CHEER_RETRY_MS, resolve));
      if (shown) answer = await post();
    }
    const { status, ...change } = readCheerAnswer(answer, clock.now());
    remember({ ...change, sending: false });
    show({ status, now: clock.now() });
    if (status === "sent") track("cheer");
    if (isStaleAnswer(answer)) setting.onStale();
  }

  return {
    view,
    open() {
      shown = true;
      const stopFollowing = memory.subscribe(armTick);
      show({ now: clock.now() });
      armTick();
      void load();
      return () => {
        shown = false;
        stopFollowing();
        cancelTick();
      };
    },
    load,
    isOpen,
    predict,
    takeSide: (side) => remember({ side }),
    cheer,
    async sendAgain() {
      const { pending } = memory.get();
      if (pending) await send(pending);
    },
  };
}

/** Returns the side that a cheer goes to, or null if none is chosen. */
export function cheeredSide({ prediction, side }: CompanionMemory): number | null {
  const sides = prediction?.sides ?? [];
  return sides.length === 1 ? sides[0]!.side : side;
}

/** Null until the server has told the limit. */
export function cheersLeft({ used, limit }: CompanionMemory): number | null {
  return used === null || limit === null ? null : Math.max(0, limit - used);
}

/** Returns the seconds until the next cheer is allowed. */
export function secondsToWait({ waitUntil }: CompanionMemory, now: number): number {
  return Math.max(0, Math.ceil((waitUntil - now) / 1000));
}

type CheerNews = Partial<CompanionMemory> & { status: CheerStatus | null };

function readCheerAnswer(answer: ApiResult, now: number): CheerNews {
  const { used, limit, retryAfter } = fieldsOf(answer.data);
  const counts = isCount(used) && isCount(limit) ? { used, limit } : null;
  const waitUntil = now + or(isCount, 0)(retryAfter) * 1000;
  if (answer.ok) {
    const spent = counts !== null && counts.used >= counts.limit;
    return { status: "sent", ...counts, pending: null, waitUntil, spent };
  }
  if (isRefusal(answer, 429, "watch.errors.cheer_wait")) {
    return { status: "wait", ...counts, pending: null, waitUntil };
  }
  if (answer.status === 429) {
    const { retryAfter: seconds } = answer;
    return { status: "busy", pending: null, waitUntil: seconds ? now + seconds * 1000 : 0 };
  }
  if (isRefusal(answer, 409, "watch.errors.cheer_spent")) {
    return { status: "spent", ...counts, pending: null, spent: true };
  }
  if (isLostAnswer(answer)) return { status: "lost" };
  return { status: isStaleAnswer(answer) ? null : "failed", pending: null };
}

function isRefusal({ status, data }: ApiResult, expected: number, message: string): boolean {
  return status === expected && errorMessageOf(data) === message;
}

function isStaleAnswer(answer: ApiResult): boolean {
  const closed = answer.status === 403 && isNotWatchableKey(errorMessageOf(answer.data));
  return closed || isRefusal(answer, 409, "watch.errors.ended");
}

/** The server may have counted the cheer. */
function isLostAnswer({ status }: ApiResult): boolean {
  return status === 0 || status === 503;
}
