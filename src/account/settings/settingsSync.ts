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
  /** Changes settings at once; answers false when the server refused or a newer change decides. */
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
  /** What holds without the changes that the server has yet to answer. */
  let settled = storedValues();
  const record = createStore<SettingsRecord>({ values: settled, ...sessionStart() });

  const loads = createAnswerOrder();
  const saves = createAnswerOrder();
  /** Saves and what is carried over belong to the session in which they began. */
  const sessions = createAnswerOrder();
  /** Only the last change tells how it ended. */
  let lastChange: SettingsPatch | null = null;
  let savesUnderWay = 0;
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

  /** Puts the waiting changes over what holds, here and on the device. */
  function show(next: Partial<SettingsRecord> = {}): void {
    const values = mergeSettingsPatch(settled, unsentSettings(token.get()));
    change({ ...next, values });
    writeStoredJson(DEVICE_KEY, values);
  }

  /**
   * Takes what the server answered, when it is an answer about settings at all. `known` is the
   * schema that holds when the answer brings none.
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
    const isNews = loads.askAnew();
    const owner = token.get();
    if (deviceOnly || !owner || carriesSettings(owner)) {
      change({ schema: null, serverValues: null, status: "ready" });
      return;
    }
    change({ status: "loading" });
    // What was changed while nothing could be sent goes first, or the server's values would undo it.
    const waiting = unsentSettings(owner);
    if (Object.keys(waiting).length > 0) {
      const { ok, status } = await save(waiting);
      if (ok) dropUnsent(owner, waiting);
      else if (!isRetryable(status)) dropUnsent(owner, withoutLanguage(waiting));
      if (!isNews()) return;
    }
    const result = await request(SERVER_PATH);
    if (!isNews()) return;
    if (result.ok && take(result.data, null)) change({ error: null });
    else change({ status: "error", error: settingsErrorKey(result.data) });
  }

  async function save(body: SettingsPatch | SettingsValues): Promise<ApiResult> {
    const result = await request(SERVER_PATH, { method: "PATCH", body });
    // The sign-in page of a hotspot is no answer of ours.
    return result.ok && !settingsIn(result.data) ? { status: 0, ok: false, data: null } : result;
  }

  async function update(patch: SettingsPatch): Promise<boolean> {
    if (patch.notifications?.push === false) pushTurnedOff.tell();
    const owner = token.get();
    if (owner) keepUnsent(owner, patch);
    else settled = mergeSettingsPatch(settled, patch);
    show({ error: null });
    if (deviceOnly || !owner) return true;

    loads.renew(); // what a running load brings would undo this change
    savesUnderWay += 1;
    lastChange = patch;
    const isNews = saves.ask();
    const isSameSession = sessions.ask();
    change({ saving: true });
    const result = await save(patch);
    if (!isSameSession()) return false;

    savesUnderWay -= 1;
    change({ saving: savesUnderWay > 0 });
    const newest = lastChange === patch;
    if (result.ok) {
      dropUnsent(owner, patch);
      if (!isNews(true)) return false;
      take(result.data, record.get().schema);
      return newest;
    }
    const unanswered = result.status === 0;
    if (!unanswered) {
      dropUnsent(owner, withoutLanguage(patch));
      show();
    }
    if (newest) {
      // A load that this save cut short has no answer either, so the screen offers to load again.
      const status = record.get().status === "loading" ? "error" : record.get().status;
      change({ status, error: unanswered ? null : settingsErrorKey(result.data) });
    }
    return unanswered && newest;
  }

  /** Gives a new account the sound and language of this device, once. */
  async function carry(): Promise<void> {
    const owner = token.get();
    if (deviceOnly || carrying || !registration.isRegistered(owner) || !carriesSettings(owner)) {
      return;
    }
    carrying = true;
    const isSameSession = sessions.ask();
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

  /** Another tab has changed settings: they hold here too, and a load under way is out of date. */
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
          sessions.renew();
          savesUnderWay = 0;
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
        loads.renew();
        for (const stop of stops) stop();
      };
    },
    reload: () => void load(),
    update,
    dismissError: () => change({ error: null }),
  };
}

const settingsIn = (data: unknown) => or(isRecord, null)(fieldsOf(data).settings);

/** A change as the server refuses it: nobody is thrown back into a language they can't read. */
function withoutLanguage(patch: SettingsPatch): SettingsPatch {
  const { locale: _, ...appearance } = patch.appearance ?? {};
  return { ...patch, appearance };
}

function storedValues(): SettingsValues {
  return sanitizeSettingValues(readStoredJson(DEVICE_KEY, null));
}
