/*
 * Manages one push registration, whose stored record holds a revision, a marker and a pending tap.
 * A page registers in two steps: a claim sets a new revision and empties the marker, then a commit
 * for that revision fills it. Messages and taps count only while their generation is that of the
 * marker. A tap stays in the record until a page takes it or the record is renewed, and an open
 * window is also told directly. All calls pass through one queue, so the steps of one never mix
 * with those of another.
 */
import { fieldsOf } from "@/core/reading";
import { isUuid, MAX_BODY, MAX_TITLE, type PushPayload, readPushPayload } from "@/push/pushMessage";
import type { PushMarker, PushRecords, PushWorkerRecord } from "./pushRecord";

/** System notifications, which also arrive while no page is open. */
export interface Push {
  /** Replies to a page of this site. */
  answer(message: Record<string, unknown>): Promise<unknown>;
  /**
   * This and `clicked` resolve even if a step fails.
   */
  received(data: { json(): unknown } | null): Promise<void>;
  clicked(notification: { data: unknown; close(): void }): Promise<void>;
  /** Call this when the browser has cancelled the subscription. */
  lost(): Promise<void>;
}

export interface PushScope {
  records: PushRecords;
  windows(): Promise<readonly Window[]>;
  openWindow(path: string): Promise<unknown>;
  show(title: string, options: object): Promise<void>;
  closeShown(): Promise<void>;
  unsubscribe(): Promise<void>;
  now(): number;
}

interface Window {
  focused: boolean;
  visibilityState: string;
  focus(): Promise<unknown>;
  postMessage(message: object): void;
}

/**
 * A tap expires at exactly this age, because the comparison is strict.
 */
const TAP_LASTS_MS = 120_000;
const SESSION = /^\d{1,20}$/;

export function createPush(scope: PushScope): Push {
  const { records, closeShown } = scope;
  let last: Promise<unknown> = Promise.resolve();

  /** Runs the steps one at a time, in the order of the calls. */
  function inTurn<Result>(step: () => Promise<Result>): Promise<Result> {
    const turn = last.then(step);
    // The queue continues from a promise that can't reject; otherwise one failed step would keep
    // all later ones from running.
    last = turn.catch(() => {});
    return turn;
  }

  /** Like `inTurn`, but ignores errors. */
  const quietly = (step: () => Promise<unknown>) => inTurn(step).then(noop, noop);

  async function answer(message: Record<string, unknown>): Promise<unknown> {
    const { type, revision, expectedRevision, nextRevision, generation } = message;
    if (type === "PUSH_STATE") {
      const { revision: now, marker } = await records.read();
      // A null generation means that no commit has followed the latest claim or reset.
      return { revision: now, generation: marker?.generation ?? null };
    }
    if (type === "PUSH_CLAIM" && isUuid(revision)) {
      // If two pages claim with the same expected revision, the first one changes it and the
      // second gets false.
      const isClaimed = await records.change(
        (record) => record.revision === expectedRevision && renew(record, revision),
      );
      if (isClaimed) await closeShown();
      return isClaimed;
    }
    const marker = readMarker(message.marker);
    if (type === "PUSH_COMMIT" && isUuid(revision) && marker) {
      return records.change((record) => {
        // A newer claim, a clear or a lost subscription has changed the revision, which makes this
        // commit void.
        if (record.revision !== revision) return false;
        record.marker = marker;
        return true;
      });
    }
    if (type === "PUSH_CLEAR" && isUuid(nextRevision)) {
      const isCleared = await records.change((record) => {
        // Either value is enough. The type checks matter: without a marker, a missing generation
        // would otherwise equal the missing one in the record.
        const isMeant =
          (typeof revision === "string" && record.revision === revision) ||
          (typeof generation === "string" && record.marker?.generation === generation);
        return isMeant && renew(record, nextRevision);
      });
      if (isCleared) await Promise.all([closeShown(), scope.unsubscribe()]);
      return isCleared;
    }
    if (type === "PUSH_TAKE") return takeTap(message);
    return false;
  }

  async function takeTap({ sessionRef, generation }: Record<string, unknown>) {
    let taken: PushPayload | null = null;
    await records.change((record) => {
      const { marker, pending } = record;
      if (!marker || marker.sessionRef !== sessionRef || marker.generation !== generation) {
        return false;
      }
      // An expired tap isn't returned, but the next line still removes it.
      if (pending && scope.now() - pending.at < TAP_LASTS_MS) taken = pending.payload;
      record.pending = null;
      return pending !== null;
    });
    return taken;
  }

  async function isOurs({ generation }: PushPayload): Promise<boolean> {
    return (await records.read()).marker?.generation === generation;
  }

  return {
    // A failed step gets an object as its reply, which a page can tell from false, the reply to a
    // refused or unknown message.
    answer: (message) => inTurn(() => answer(message)).catch(() => ({ error: "storage" })),
    received: (data) =>
      quietly(async () => {
        // Data that can't be parsed throws here, and `quietly` drops the message.
        const message = data?.json();
        const payload = readPushPayload(message);
        const { title, body } = fieldsOf(message);
        if (!payload || !isLine(title, MAX_TITLE) || !isLine(body, MAX_BODY)) return;
        if (!(await isOurs(payload))) return;
        const windows = await scope.windows();
        // Hidden windows get the payload too; only the sound depends on a window being seen.
        for (const window of windows) window.postMessage({ type: "QEB_PUSH", payload });
        const isSeen = windows.some(
          ({ focused, visibilityState }) => focused && visibilityState === "visible",
        );
        await scope.show(title, {
          body,
          icon: "/icons/icon-192.png",
          // A new notification replaces the previous one.
          tag: "tarnivo-notification",
          silent: isSeen,
          renotify: !isSeen,
          data: payload,
        });
      }),
    clicked: (notification) =>
      quietly(async () => {
        // Closed before the checks, so that it disappears even if its tap is ignored.
        notification.close();
        const payload = readPushPayload(notification.data);
        if (!payload) return;
        // Stored for a page that is still starting.
        const isKept = await records.change((record) => {
          if (record.marker?.generation !== payload.generation) return false;
          // A later tap replaces one that wasn't taken yet.
          record.pending = { payload, at: scope.now() };
          return true;
        });
        if (!isKept) return;
        const windows = await scope.windows();
        // Prefers the focused window, otherwise takes the first in the list.
        const window = windows.find(({ focused }) => focused) ?? windows[0];
        if (!window) return scope.openWindow("/notifications");
        // Some browsers refuse this. The page gets the tap anyway.
        await window.focus().catch(noop);
        window.postMessage({ type: "QEB_PUSH_TAP", payload });
      }),
    lost: () =>
      quietly(async () => {
        // The random revision makes a commit for the earlier one fail.
        await records.change((record) => renew(record, crypto.randomUUID()));
        await closeShown();
      }),
  };
}

/**
 * Drops the marker and the tap together with the old revision. Returns true so that it can end a
 * condition in a `change` callback.
 */
function renew(record: PushWorkerRecord, revision: string): true {
  Object.assign(record, { revision, marker: null, pending: null });
  return true;
}

/**
 * Builds a new object from the three checked fields, so nothing else from a page's message reaches
 * the record.
 */
function readMarker(value: unknown): PushMarker | null {
  const { v, sessionRef, generation } = fieldsOf(value);
  const isValid = v === 1 && typeof sessionRef === "string" && SESSION.test(sessionRef);
  return isValid && isUuid(generation) ? { v, sessionRef, generation } : null;
}

/** Refuses control characters, such as line breaks. */
function isLine(value: unknown, longest: number): value is string {
  // The length counts UTF-16 units, so an emoji may count as two or more.
  if (typeof value !== "string" || value === "" || value.length > longest) return false;
  return ![...value].some((mark) => mark < " " || mark === "\x7f");
}

const noop = () => {};
