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
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/requests/request";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { createListeners, createStore, patchStore, type Store } from "@/core/store";
import type { SettingsPatch, SettingsSchema, SettingsValues } from "@/domain/settingsTypes";
import { carriesSettings, markSettingsCarry } from "./settingsCarry";
import {
  mergeSettingsPatch,
  normalizeSettings,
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
const NO_ANSWER = { status: 0, ok: false, data: null } as const;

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
  let isStarted = false;
  let cancelLoad = () => {};

  function sessionStart() {
    return {
      schema: null,
      serverValues: null,
      status: token.get() && !deviceOnly ? ("loading" as const) : ("ready" as const),
      error: null,
      saving: false,
    };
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

  /** Applies an answer, whose schema is optional. */
  function take(data: unknown): void {
    const { settings, schema } = fieldsOf(data);
    settled = sanitizeSettingValues(settings);
    show({
      serverValues: settled,
      status: "ready",
      schema: Array.isArray(schema) ? schema : record.get().schema,
    });
  }

  async function ask(options?: ApiRequestOptions): Promise<ApiResult> {
    const result = await request(SERVER_PATH, options);
    // A Wi-Fi login page answers all requests.
    return result.ok && !isRecord(fieldsOf(result.data).settings) ? NO_ANSWER : result;
  }

  const save = (body: SettingsPatch | SettingsValues) => ask({ method: "PATCH", body });

  /**
   * Sends unsent changes and loads the account's settings. Returns whether both succeeded at once
   * or after a few quick retries. If not, slower retries continue in the background.
   */
  async function load(): Promise<boolean> {
    cancelLoad();
    const owner = token.get();
    const isNew = carriesSettings(owner);
    if (!isStarted || deviceOnly || !owner || (isNew && !registration.isRegistered(owner))) {
      change({ schema: null, serverValues: null, status: "ready" });
      return true;
    }
    if (isNew) {
      // A new account gets this device's sound and language settings.
      const { appearance, audio } = normalizeSettings(record.get().values);
      keepUnsent(owner, { appearance, audio });
      markSettingsCarry(null);
      change({ serverValues: null, status: "loading" });
    }

    const outcome = await new Promise<ReadOutcome<null> | null>((resolve) => {
      const { retry, dispose } = createReadRecovery(
        {
          read: () => exchange(owner),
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
    // Shown once: retries in the background don't repeat it.
    if (outcome?.ok === false && record.get().status === "error") {
      change({ error: settingsErrorKey(fieldsOf(outcome).data) });
    }
    return outcome?.ok === true;
  }

  async function exchange(owner: string): Promise<ReadOutcome<null>> {
    const isUsable = loads.begin();
    // Changes are sent first; otherwise the server's values would undo them.
    const waiting = unsentSettings(owner);
    const sent = Object.keys(waiting).length > 0 ? await save(waiting) : null;
    const isUnsent = sent?.ok === false && isRetryable(sent.status);
    if (sent && !isUnsent) {
      dropUnsent(owner, sent.ok ? waiting : withoutLanguage(waiting), underWay);
    }
    if (!isUsable()) return NO_ANSWER;
    const result = await ask();
    if (!isUsable()) return NO_ANSWER;
    if (!result.ok) {
      if (!record.get().serverValues) change({ status: "error" });
      return result;
    }
    if (record.get().status === "error") change({ error: null });
    take(result.data);
    return isUnsent ? sent : { ok: true, value: null };
  }

  async function update(patch: SettingsPatch): Promise<boolean> {
    if (patch.notifications?.push === false) pushTurnedOff.notify();
    const owner = token.get();
    if (owner) keepUnsent(owner, patch);
    else settled = mergeSettingsPatch(settled, patch);
    show({ error: null });
    if (deviceOnly || !owner) return true;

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
    loads.outdateAll(); // a running load would undo the change, so it starts again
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
          change(sessionStart());
          void load();
        }),
        registration.subscribe(() => {
          if (carriesSettings(token.get())) void load();
        }),
        listenTo(globalThis.window, "storage", (event) => {
          if ((event as StorageEvent).key === DEVICE_KEY) followOtherTab();
        }),
      ];
      isStarted = true;
      void load();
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
