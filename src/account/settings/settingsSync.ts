import { listenTo } from "@/core/events";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, or } from "@/core/reading";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { isRetryable } from "@/core/requests/readRecovery";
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
}

const browser: SettingsWorld = { request: apiRequest, token: sessionToken, registration };

const DEVICE_KEY = "tarnivo.settings";
const SERVER_PATH = "/me/settings";

export function createSettingsSync(
  deviceOnly: boolean,
  { request, token, registration }: SettingsWorld = browser,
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
  let carrying = false;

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

  /**
   * Applies an answer, if it contains settings. `known` is the schema to use if the answer has
   * none.
   */
  function take(data: unknown, known: SettingsSchema | null): boolean {
    const settings = settingsIn(data);
    if (!settings) return false;
    const { schema } = data as { schema?: SettingsSchema };
    settled = sanitizeSettingValues(settings);
    show({
      serverValues: settled,
      status: "ready",
      schema: Array.isArray(schema) ? schema : known,
    });
    return true;
  }

  async function load(): Promise<void> {
    const isUsable = loads.beginNew();
    const owner = token.get();
    if (deviceOnly || !owner || carriesSettings(owner)) {
      change({ schema: null, serverValues: null, status: "ready" });
      return;
    }
    change({ status: "loading" });
    // Send offline changes first; otherwise the server's values would undo them.
    const waiting = unsentSettings(owner);
    if (Object.keys(waiting).length > 0) {
      const { ok, status } = await save(waiting);
      if (ok) dropUnsent(owner, waiting, underWay);
      else if (!isRetryable(status)) dropUnsent(owner, withoutLanguage(waiting), underWay);
      if (!isUsable()) return;
    }
    const result = await request(SERVER_PATH);
    if (!isUsable()) return;
    if (result.ok && take(result.data, null)) change({ error: null });
    else change({ status: "error", error: settingsErrorKey(result.data) });
  }

  async function save(body: SettingsPatch | SettingsValues): Promise<ApiResult> {
    const result = await request(SERVER_PATH, { method: "PATCH", body });
    // A Wi-Fi login page answers all requests.
    return result.ok && !settingsIn(result.data) ? { status: 0, ok: false, data: null } : result;
  }

  async function update(patch: SettingsPatch): Promise<boolean> {
    if (patch.notifications?.push === false) pushTurnedOff.notify();
    const owner = token.get();
    if (owner) keepUnsent(owner, patch);
    else settled = mergeSettingsPatch(settled, patch);
    show({ error: null });
    if (deviceOnly || !owner) return true;

    loads.outdateAll(); // discards a running load, which would undo this change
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
    if (result.ok) {
      dropUnsent(owner, patch, later);
      if (!isUsable(true)) return false;
      take(result.data, record.get().schema);
      return newest;
    }
    const unanswered = result.status === 0;
    if (!unanswered) {
      dropUnsent(owner, withoutLanguage(patch), later);
      show();
    }
    if (newest) {
      // A load that was cancelled by this save has no result, so offer to load again.
      const status = record.get().status === "loading" ? "error" : record.get().status;
      change({ status, error: unanswered ? null : settingsErrorKey(result.data) });
    }
    return unanswered && newest;
  }

  /** Copies this device's sound and language settings to a new account, once. */
  async function carry(): Promise<void> {
    const owner = token.get();
    if (deviceOnly || carrying || !registration.isRegistered(owner) || !carriesSettings(owner)) {
      return;
    }
    carrying = true;
    const isSameSession = sessions.begin();
    const { appearance, audio } = normalizeSettings(record.get().values);
    const saved = await update({ appearance, audio });
    if (!isSameSession()) return;
    carrying = false;
    if (saved) markSettingsCarry(null);
  }

  function begin(): void {
    void load();
    void carry();
  }

  /** Another tab has changed the settings: apply them, and restart a running load. */
  function followOtherTab(): void {
    settled = storedValues();
    change({ values: settled });
    if (record.get().status === "loading") void load();
  }

  return {
    record,
    start() {
      const stops = [
        token.subscribe(() => {
          sessions.outdateAll();
          underWay = [];
          carrying = false;
          settled = record.get().values;
          change(sessionStart());
          begin();
        }),
        registration.subscribe(() => void carry()),
        listenTo(globalThis.window, "storage", (event) => {
          if ((event as StorageEvent).key === DEVICE_KEY) followOtherTab();
        }),
      ];
      begin();
      return () => {
        loads.outdateAll();
        for (const stop of stops) stop();
      };
    },
    reload: load,
    update,
    dismissError: () => change({ error: null }),
  };
}

const settingsIn = (data: unknown) => or(isRecord, null)(fieldsOf(data).settings);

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
