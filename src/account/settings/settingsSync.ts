import { registration } from "@/core/registration";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/request";
import { sessionToken } from "@/core/sessionToken";
import type { SettingsPatch, SettingsSchema, SettingsValues } from "@/core/settingsTypes";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { createListeners, createStore, type Store } from "@/core/store";
import { carriesSettings, markSettingsCarry } from "./settingsCarry";
import {
  mergeSettingsPatch,
  normalizeSettings,
  sanitizeSettingValues,
  settingsErrorKey,
} from "./settingsValues";

/** The settings of this device and what is known of the account's. */
export interface SettingsRecord {
  values: SettingsValues;
  /** What the server offers to set; null while it has not said. */
  schema: SettingsSchema | null;
  /** The values as the account last had them; null without a session. */
  serverValues: SettingsValues | null;
  status: "loading" | "ready" | "error";
  /** Text key of the last failure. */
  error: string | null;
  saving: boolean;
}

export interface SettingsSync {
  record: Pick<Store<SettingsRecord>, "get" | "subscribe">;
  /** Reads the account's settings and follows the session; answers how to stop. */
  start(): () => void;
  reload(): void;
  /** Changes settings at once and saves them; answers whether they were saved. */
  update(patch: SettingsPatch): Promise<boolean>;
  dismissError(): void;
}

/** Tells whoever delivers push messages that the player has just turned them off. */
export const pushTurnedOff = createListeners();

/** What the settings touch outside themselves. */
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
  const record = createStore<SettingsRecord>({
    values: sanitizeSettingValues(readStoredJson(DEVICE_KEY, null)),
    ...sessionStart(),
  });

  /** Each of these numbers tells a late answer that something newer has begun. */
  let session = 0;
  let newestLoad = 0;
  let newestSave = 0;
  /** The last save whose answer was taken; what older ones answer later changes nothing. */
  let settledSave = 0;
  let savesUnderWay = 0;
  /** The values before the first of several overlapping saves that failed. */
  let beforeFailure: SettingsValues | null = null;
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
    record.set({ ...record.get(), ...next });
    if (next.values) writeStoredJson(DEVICE_KEY, next.values);
  }

  /**
   * Takes what the server answered, when it is an answer about settings at all. `known` is the
   * schema that holds when the answer brings none.
   */
  function take(data: unknown, known: SettingsSchema | null): boolean {
    const { settings, schema } = (data ?? {}) as { settings?: unknown; schema?: SettingsSchema };
    if (typeof settings !== "object" || settings === null) return false;
    const values = sanitizeSettingValues(settings);
    change({
      values,
      serverValues: values,
      status: "ready",
      schema: Array.isArray(schema) ? schema : known,
    });
    return true;
  }

  async function load(): Promise<void> {
    newestLoad += 1;
    const mine = newestLoad;
    if (deviceOnly || !token.get() || carriesSettings(token.get())) {
      change({ schema: null, serverValues: null, status: "ready" });
      return;
    }
    change({ status: "loading" });
    const result = await request(SERVER_PATH);
    if (mine !== newestLoad) return;
    if (result.ok && take(result.data, null)) change({ error: null });
    else change({ status: "error", error: settingsErrorKey(result.data) });
  }

  async function update(patch: SettingsPatch): Promise<boolean> {
    if (patch.notifications?.push === false) pushTurnedOff.tell();
    const before = record.get().values;
    change({ values: mergeSettingsPatch(before, patch), error: null });
    if (deviceOnly || !token.get()) return true;

    newestLoad += 1; // what a running load brings would undo this change
    newestSave += 1;
    savesUnderWay += 1;
    const mine = newestSave;
    const mySession = session;
    change({ saving: true });
    const result = await request(SERVER_PATH, { method: "PATCH", body: patch });
    if (mySession !== session) return false;

    savesUnderWay -= 1;
    change({ saving: savesUnderWay > 0 });
    if (mine < settledSave) return false;
    if (!result.ok) beforeFailure ??= before;
    if (mine !== newestSave) return false;

    settledSave = mine;
    const restored = beforeFailure ?? before;
    beforeFailure = null;
    if (result.ok && take(result.data, record.get().schema)) return true;
    // A load that this save cut short has no answer either, so the screen offers to load again.
    const status = record.get().status === "loading" ? "error" : record.get().status;
    change({ values: restored, status, error: settingsErrorKey(result.data) });
    return false;
  }

  /** Gives a new account the sound and language of this device, once. */
  async function carry(): Promise<void> {
    const owner = token.get();
    if (deviceOnly || carrying || !registration.isRegistered(owner) || !carriesSettings(owner)) {
      return;
    }
    carrying = true;
    const mySession = session;
    const { appearance, audio } = normalizeSettings(record.get().values);
    const saved = await update({ appearance, audio });
    if (mySession !== session) return;
    carrying = false;
    if (saved) markSettingsCarry(null);
  }

  function begin(): void {
    void load();
    void carry();
  }

  return {
    record,
    start() {
      const stops = [
        token.subscribe(() => {
          session += 1;
          savesUnderWay = 0;
          beforeFailure = null;
          carrying = false;
          change(sessionStart());
          begin();
        }),
        registration.subscribe(() => void carry()),
      ];
      begin();
      return () => {
        newestLoad += 1;
        for (const stop of stops) stop();
      };
    },
    reload: () => void load(),
    update,
    dismissError: () => change({ error: null }),
  };
}
