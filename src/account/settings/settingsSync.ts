import { listenTo } from "@/core/events";
import { isRecord } from "@/core/isRecord";
import { fieldsOf } from "@/core/reading";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import {
  createReadRecovery,
  isRetryable,
  type ReadOutcome,
  type RecoveryWorld,
} from "@/core/requests/readRecovery";
import {
  type ApiRequestOptions,
  type ApiResult,
  apiRequest,
  NO_ANSWER,
} from "@/core/requests/request";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { createListeners, createStore, patchStore, type Store } from "@/core/store";
import type { SettingsPatch, SettingsSchema, SettingsValues } from "@/domain/settingsTypes";
import { carriesSettings, markSettingsCarry } from "./settingsCarry";
import {
  mergeSettingsPatch,
  normalizeSettings,
  readSettingsSchema,
  sanitizeSettingValues,
  settingsErrorKey,
} from "./settingsValues";
import { dropUnsent, keepUnsent, unsentSettings } from "./unsentSettings";

/** Settings on this device, and their state on the server. */
export interface SettingsRecord {
  values: SettingsValues;
  /** The server's schema; null until loaded. */
  schema: SettingsSchema | null;
  /** The account's last known values; null without a session. */
  serverValues: SettingsValues | null;
  status: "loading" | "ready" | "error";
  /** Text key of the last error. */
  error: string | null;
  saving: boolean;
}

export interface SettingsSync {
  record: Pick<Store<SettingsRecord>, "get" | "subscribe">;
  /** Loads the account's settings and follows the session. Returns a function that stops. */
  start(): () => void;
  reload(): Promise<void>;
  /**
   * Changes settings immediately. Resolves to false if the server refused, or a newer change
   * replaced this one.
   */
  update(patch: SettingsPatch): Promise<boolean>;
  dismissError(): void;
}

/** Fires when the player has turned push messages off. */
export const pushTurnedOff = createListeners();

/** Dependencies, so that tests can replace them. */
export interface SettingsWorld {
  request: (path: string, options?: ApiRequestOptions) => Promise<ApiResult>;
  token: { get(): string | null; subscribe(listener: () => void): () => void };
  registration: {
    isRegistered(token: string | null): boolean;
    subscribe(listener: () => void): () => void;
  };
  recovery?: RecoveryWorld;
}

const browser: SettingsWorld = { request: apiRequest, token: sessionToken, registration };

const DEVICE_KEY = "tarnivo.settings";
const SERVER_PATH = "/me/settings";

export function createSettingsSync(
  deviceOnly: boolean,
  { request, token, registration, recovery }: SettingsWorld = browser,
): SettingsSync {
  /** The values without changes that the server hasn't confirmed yet. */
  let settled = storedValues();
  const record = createStore<SettingsRecord>({ values: settled, ...sessionStart() });

  const loads = createAnswerOrder();
  const saves = createAnswerOrder();
  /** Results of an earlier session are ignored. */
  const sessions = createAnswerOrder();
  /** Only the last change reports its result. */
  let lastChange: SettingsPatch | null = null;
  /** Changes that are being saved, in order. */
  let underWay: readonly SettingsPatch[] = [];
  /** False after stopping. A save that is answered later must not start a load. */
  let isStarted = false;
  let cancelLoad = () => {};

  /**
   * The session whose settings are synchronised, or null. During sign-up the account has only
   * default values, which must not replace this device's.
   */
  function account(): string | null {
    const held = token.get();
    return !deviceOnly && registration.isRegistered(held) ? held : null;
  }

  function sessionStart() {
    return {
      schema: null,
      serverValues: null,
      status: account() ? ("loading" as const) : ("ready" as const),
      error: null,
      saving: false,
    };
  }

  function startSession(): void {
    change(sessionStart());
    void load();
  }

  function change(next: Partial<SettingsRecord>): void {
    patchStore(record, next);
  }

  /** Applies the unconfirmed changes, and stores the result on the device. */
  function show(next: Partial<SettingsRecord> = {}): void {
    const values = mergeSettingsPatch(settled, unsentSettings(token.get()));
    change({ ...next, values });
    writeStoredJson(DEVICE_KEY, values);
  }

  /** Applies an answer. If it has no schema, the last one is kept. */
  function take(data: unknown): void {
    const { settings, schema } = fieldsOf(data);
    settled = sanitizeSettingValues(settings);
    show({
      serverValues: settled,
      status: "ready",
      schema: Array.isArray(schema) ? readSettingsSchema(schema) : record.get().schema,
    });
  }

  async function ask(options?: ApiRequestOptions): Promise<ApiResult> {
    const result = await request(SERVER_PATH, options);
    // Without settings, the answer came from a Wi-Fi login page, not from the server.
    return result.ok && !isRecord(fieldsOf(result.data).settings) ? NO_ANSWER : result;
  }

  const save = (body: SettingsPatch | SettingsValues) => ask({ method: "PATCH", body });

  /**
   * Sends unsent changes and loads the account's settings. Returns whether both succeeded, at once
   * or after a few quick retries. If the server can't be reached, slower retries follow in the
   * background.
   */
  async function load(): Promise<boolean> {
    cancelLoad();
    const owner = account();
    if (!isStarted || !owner) return true;
    if (carriesSettings(owner)) {
      // A new account gets this device's sound and language settings.
      const { appearance, audio } = normalizeSettings(record.get().values);
      keepUnsent(owner, { appearance, audio });
      markSettingsCarry(null);
    }

    const outcome = await new Promise<ReadOutcome<null> | null>((resolve) => {
      const { retry, dispose } = createReadRecovery(
        {
          read: () => sendAndLoad(owner),
          receive: resolve,
          changed() {},
          retryWhileFailed: true,
        },
        recovery,
      );
      cancelLoad = () => {
        loads.outdateAll();
        dispose();
        resolve(null);
      };
      retry();
    });
    // The error is shown once. Retries in the background don't show it again.
    if (outcome?.ok === false && !record.get().serverValues) {
      change({ status: "error", error: settingsErrorKey(outcome.data) });
    }
    return outcome?.ok === true;
  }

  async function sendAndLoad(owner: string): Promise<ReadOutcome<null>> {
    const isUsable = loads.begin();
    // Changes are sent first; otherwise the server's values would undo them.
    const waiting = unsentSettings(owner);
    const sent = Object.keys(waiting).length > 0 ? await save(waiting) : null;
    const mustResend = sent?.ok === false && isRetryable(sent.status);
    if (sent && !mustResend) {
      dropUnsent(owner, sent.ok ? waiting : withoutLanguage(waiting), underWay);
    }
    if (!isUsable()) return NO_ANSWER;
    const result = await ask();
    if (!isUsable()) return NO_ANSWER;
    if (!result.ok) return result;
    if (record.get().status === "error") change({ error: null });
    take(result.data);
    return mustResend ? sent : { ok: true, value: null };
  }

  async function update(patch: SettingsPatch): Promise<boolean> {
    if (patch.notifications?.push === false) pushTurnedOff.notify();
    const owner = token.get();
    if (owner) keepUnsent(owner, patch);
    else settled = mergeSettingsPatch(settled, patch);
    show({ error: null });
    if (!account()) return true;

    cancelLoad(); // a running load would undo this change
    underWay = [...underWay, patch];
    lastChange = patch;
    const isUsable = saves.begin();
    const isSameSession = sessions.begin();
    change({ saving: true });
    const result = await save(patch);
    if (!isSameSession()) return false;

    const later = underWay.slice(underWay.indexOf(patch) + 1);
    underWay = underWay.filter((each) => each !== patch);
    change({ saving: underWay.length > 0 });
    const newest = lastChange === patch;
    const unanswered = result.status === 0;
    if (result.ok) {
      dropUnsent(owner, patch, later);
      if (isUsable(true)) take(result.data);
    } else if (!unanswered) {
      dropUnsent(owner, withoutLanguage(patch), later);
      show(newest ? { error: settingsErrorKey(result.data) } : {});
    }
    const isIncomplete =
      !record.get().serverValues || Object.keys(unsentSettings(owner)).length > 0;
    if (underWay.length === 0 && isIncomplete) void load();
    return newest && (result.ok || unanswered);
  }

  /** Applies the settings that another tab has changed. */
  function followOtherTab(): void {
    // A running load would undo the change, so its answer is ignored and it is retried.
    loads.outdateAll();
    settled = storedValues();
    change({ values: settled });
  }

  return {
    record,
    start() {
      const stops = [
        token.subscribe(() => {
          sessions.outdateAll();
          underWay = [];
          settled = record.get().values;
          startSession();
        }),
        registration.subscribe(() => {
          // Also called each time the account is read, when its settings may have loaded already.
          const { status, serverValues } = record.get();
          if (status === "ready" && !serverValues) startSession();
        }),
        listenTo(globalThis.window, "storage", (event) => {
          if ((event as StorageEvent).key === DEVICE_KEY) followOtherTab();
        }),
      ];
      isStarted = true;
      startSession();
      return () => {
        isStarted = false;
        cancelLoad();
        for (const stop of stops) stop();
      };
    },
    async reload() {
      if (await load()) change({ error: null });
    },
    update,
    dismissError: () => change({ error: null }),
  };
}

/**
 * Keeps the language when the server refuses a change, so that nobody is left with one they can't
 * read.
 */
function withoutLanguage(patch: SettingsPatch): SettingsPatch {
  const { locale: _, ...appearance } = patch.appearance ?? {};
  return { ...patch, appearance };
}

function storedValues(): SettingsValues {
  return sanitizeSettingValues(readStoredJson(DEVICE_KEY, null));
}
