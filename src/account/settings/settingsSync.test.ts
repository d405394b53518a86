// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { ApiRequestOptions, ApiResult } from "@/core/requests/request";
import { createListeners } from "@/core/store";
import { carriesSettings, markSettingsCarry } from "./settingsCarry";
import { createSettingsSync } from "./settingsSync";

/**
 * Has no `sound` or `haptics`, so tests can tell whether a reverted change leaves anything behind.
 */
const DEVICE = { appearance: { locale: "en" }, audio: { music: true } };
const device = () => JSON.parse(localStorage.getItem("tarnivo.settings") ?? "null");

// Several calls of `open` in one test share these storages like tabs or later visits, so they must
// start afresh for each test.
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  localStorage.setItem("tarnivo.settings", JSON.stringify(DEVICE));
});

/** A server whose answers the test controls, with a changeable session. */
function open(signedIn: string | null, deviceOnly = false) {
  let held = signedIn;
  // A session counts as registered unless it carries the mark at this moment. Tests of an
  // unfinished sign-up must therefore call `markSettingsCarry` before `open`, or start signed out.
  let finishedSignUp = signedIn !== null && !carriesSettings(signedIn);
  const tokens = createListeners();
  const registrations = createListeners();
  const clock = createManualClock();
  // In the order of sending. Tests answer by index, so they can also answer a later request first.
  const requests: { options?: ApiRequestOptions; answer(result: ApiResult): Promise<void> }[] = [];
  const sync = createSettingsSync(deviceOnly, {
    request: (_path, options) =>
      new Promise((resolve) =>
        requests.push({
          options,
          async answer(result) {
            resolve(result);
            // Waits for a real timer, not the manual clock, so that the promise callbacks after
            // the answer have run before the test goes on.
            await new Promise((done) => setTimeout(done));
          },
        }),
      ),
    token: { get: () => held, subscribe: tokens.add },
    registration: { isRegistered: () => finishedSignUp, subscribe: registrations.add },
    recovery: { clock, usable: () => true, onUsable: () => () => {} },
  });
  // Starts at once, so for a registered session `requests[0]` exists as soon as `open` returns.
  const stop = sync.start();
  return {
    requests,
    clock,
    stop,
    dismissError: sync.dismissError,
    record: () => sync.record.get(),
    update: sync.update,
    reload: sync.reload,
    setToken(token: string | null) {
      held = token;
      tokens.notify();
    },
    finishSignUp() {
      finishedSignUp = true;
      registrations.notify();
    },
  };
}

/**
 * `more` adds fields beside `settings`, such as `schema`.
 */
const ok = (settings: unknown, more = {}): ApiResult => ({
  status: 200,
  ok: true,
  data: { settings, ...more },
});
const failed = (data: unknown = null): ApiResult => ({ status: 500, ok: false, data });
/**
 * Status 0 means that no response came, so the server may or may not have the change. `failed` is
 * a definite answer, and the tests expect different results for the two.
 */
const LOST: ApiResult = { status: 0, ok: false, data: null };

test("the account's settings replace the device's and are stored on it", async () => {
  const { requests, record } = open("1|a");
  expect(record()).toMatchObject({ status: "loading", values: DEVICE });
  await requests[0]!.answer(ok({ audio: { sound: false } }));
  expect(record()).toMatchObject({ status: "ready", serverValues: { audio: { sound: false } } });
  // The stored settings are replaced, not merged: the language and `music` of `DEVICE` are gone.
  expect(device()).toEqual({ audio: { sound: false } });
});

test("leaves out the settings of a newer server that this version can't show", async () => {
  const { requests, record } = open("1|a");
  const sound = { key: "sound", type: "boolean", default: true };
  // Covers each kind of unusable entry: a group that is null, a group without a list, a setting of
  // an unknown type and a setting that is null. Only `sound` remains, and `privacy` gets an empty
  // list.
  const schema = [
    null,
    { group: "privacy" },
    { group: "audio", settings: [{ key: "theme", type: "colour", default: "red" }, null, sound] },
  ];
  await requests[0]!.answer(ok({}, { schema }));
  expect(record().schema).toEqual([
    { group: "privacy", settings: [] },
    { group: "audio", settings: [sound] },
  ]);
});

test("ignores responses without settings", async () => {
  const { requests, record, clock } = open("1|a");
  // A success without data counts as a failed load. The first attempt and the ones after 1000 and
  // 3000 ms all get this answer, and only then is the status `error`.
  for (const pause of [1000, 3000, 0]) {
    await requests.at(-1)!.answer({ status: 200, ok: true, data: null });
    await clock.advance(pause);
  }
  expect(record()).toMatchObject({ status: "error", values: DEVICE });
  expect(device()).toEqual(DEVICE);
});

test("reverts a refused change and shows the server's reason if it has a text", async () => {
  const { requests, record, update } = open("1|a");
  await requests[0]!.answer(ok(DEVICE));

  const saved = update({ audio: { sound: false } });
  // The change is visible before the server answers, and `music` from the same group remains.
  expect(record()).toMatchObject({
    saving: true,
    values: { audio: { sound: false, music: true } },
  });
  // The errors are listed under group and key, joined by a dot; the entry in the list is the text
  // key to show.
  await requests[1]!.answer(failed({ errors: { "audio.sound": ["settings.errors.invalid"] } }));
  expect(await saved).toBe(false);
  expect(record()).toMatchObject({
    saving: false,
    values: DEVICE,
    error: "settings.errors.invalid",
  });
});

test("reverts both of two changes that fail", async () => {
  const { requests, record, update } = open("1|a");
  await requests[0]!.answer(ok(DEVICE));
  void update({ audio: { sound: false } });
  // This change is made on top of the unconfirmed first one, so reverting it must not bring back
  // `sound: false`.
  void update({ audio: { haptics: false } });
  await requests[1]!.answer(failed());
  await requests[2]!.answer(failed());
  expect(record()).toMatchObject({ saving: false, error: "settings.errors.generic" });
  expect(record().values).toEqual(DEVICE);
});

test("a late failure doesn't revert a newer change that was saved", async () => {
  const { requests, record, update } = open("1|a");
  await requests[0]!.answer(ok(DEVICE));
  void update({ audio: { sound: false } });
  void update({ audio: { haptics: false } });
  const saved = { audio: { sound: false, haptics: false } };
  // The newer change is answered first, and its answer confirms both values. The failure of the
  // older one must then leave `sound` alone.
  await requests[2]!.answer(ok(saved));
  await requests[1]!.answer(failed());
  void update({ audio: { music: false } });
  await requests[3]!.answer(failed());
  // The third change fails and falls back to the last confirmed answer. That answer has no
  // `music`, so the value from `DEVICE` doesn't return either.
  expect(record().values).toEqual(saved);
});

test("a switch that is pressed three times in a row keeps its last position", async () => {
  const { requests, record, update } = open("1|a");
  await requests[0]!.answer(ok({ audio: { sound: true } }));
  for (const sound of [false, true, false]) void update({ audio: { sound } });
  await requests[1]!.answer(ok({ audio: { sound: false } }));
  // The answer to the second press says true while the third is still open, so it must not move
  // the switch.
  await requests[2]!.answer(ok({ audio: { sound: true } }));
  expect(record().values.audio!.sound).toBe(false);
  // A lost response keeps the change, so the switch stays at false here as well.
  await requests[3]!.answer({ status: 0, ok: false, data: null });
  expect(record().values.audio!.sound).toBe(false);
});

test("a switch keeps its last position while an earlier offline change of it is being sent", async () => {
  // With `deviceOnly` the change is only stored, so the next `open` for this player has it still
  // to send.
  await open("1|a", true).update({ audio: { sound: false } });
  const { requests, record, update } = open("1|a");
  for (const sound of [true, false]) void update({ audio: { sound } });
  await requests[0]!.answer(ok({ audio: { sound: false } }));
  // This answer says true, but the last press was false and hasn't been answered yet.
  await requests[1]!.answer(ok({ audio: { sound: true } }));
  expect(record().values.audio!.sound).toBe(false);
});

test("a load that started before a change doesn't undo it", async () => {
  const { requests, record, update } = open("1|a");
  const saved = update({ audio: { music: false } });
  // The load was sent before the change, so its `music: true` is out of date.
  await requests[0]!.answer(ok({ audio: { music: true } }));
  expect(record().values.audio).toEqual({ music: false });
  await requests[1]!.answer(ok({ audio: { music: false } }));
  expect(await saved).toBe(true);
  expect(record().status).toBe("ready");
});

test("running requests of a session don't affect the next one", async () => {
  const { requests, record, update, setToken } = open("1|a");
  await requests[0]!.answer(ok(DEVICE));
  const saved = update({ audio: { music: false } });
  setToken(null);
  await requests[1]!.answer(ok({ audio: { music: true, sound: false } }));
  // The server accepted the change, but the session it belonged to is over. The promise gives
  // false, and the answer's `sound` doesn't reach the values either.
  expect(await saved).toBe(false);
  expect(record()).toMatchObject({ status: "ready", saving: false, serverValues: null });
  expect(record().values.audio).toEqual({ music: false });
});

test("a new account gets only the sound and language settings of this device", async () => {
  const { requests, record, setToken, finishSignUp } = open(null);
  markSettingsCarry("7|new");
  setToken("7|new");
  // The token alone isn't enough: until the sign-up is finished, nothing is sent and the device's
  // settings are used.
  expect(requests).toHaveLength(0);
  expect(record().status).toBe("ready");

  finishSignUp();
  expect(record().status).toBe("loading");
  const { body } = requests[0]!.options!;
  expect(Object.keys(body as object)).toEqual(["appearance", "audio"]);
  expect(body).toMatchObject({ appearance: { locale: "en" }, audio: { music: true } });
  await requests[0]!.answer(ok(body));
  // The mark has served its purpose once the server has accepted the settings.
  expect(carriesSettings("7|new")).toBe(false);
});

test("during sign-up, no tab replaces this device's settings with the new account's defaults", async () => {
  markSettingsCarry("7|new");
  const { requests, record, update, finishSignUp } = open("7|new");
  markSettingsCarry(null); // like in another tab
  // Saved on the device only, which already counts as success during the sign-up.
  expect(await update({ audio: { sound: false } })).toBe(true);
  expect(requests).toHaveLength(0);

  finishSignUp();
  // A repeated notification must not send a second request.
  finishSignUp();
  expect(requests).toHaveLength(1);
  expect(record().status).toBe("loading");
  // The first request sends the change made during the sign-up. A load in its place would bring
  // the new account's defaults.
  expect(requests[0]!.options).toMatchObject({
    method: "PATCH",
    body: { audio: { sound: false } },
  });
});

test("sends offline changes once, before loading the server's values", async () => {
  const table = open("1|a", true);
  await table.update({ audio: { sound: false } });
  await table.update({ appearance: { guidance: "off" } });

  const { requests, record } = open("1|a");
  // Both stored changes go out together in one request.
  expect(requests[0]!.options).toMatchObject({
    method: "PATCH",
    body: { audio: { sound: false }, appearance: { guidance: "off" } },
  });
  await requests[0]!.answer({ status: 0, ok: false, data: null });
  await requests[1]!.answer(ok({ audio: { sound: true, haptics: false } }));
  // The sending was lost, so the unsent `sound: false` still wins over the loaded true, while
  // `haptics` comes from the server.
  expect(record().values.audio).toEqual({ sound: false, haptics: false });

  // The next visit sends the change again. This time it is accepted, so the `sound: true` loaded
  // afterwards counts.
  const later = open("1|a");
  await later.requests[0]!.answer(ok({}));
  await later.requests[1]!.answer(ok({ audio: { sound: true } }));
  expect(later.record().values).toEqual({ audio: { sound: true } });
  // A request without a method is a load: nothing is left to send.
  expect(open("1|a").requests[0]!.options?.method).toBeUndefined();
});

test("unsent changes are never sent for another player", async () => {
  await open("1|a", true).update({ audio: { sound: false } });
  // The stored change belongs to the player of the first token, so this one gets the server's
  // value.
  const { requests, record } = open("2|b");
  await requests[0]!.answer(ok({ audio: { sound: true } }));
  expect(record().values).toEqual({ audio: { sound: true } });
});

// Only without a response does the whole change remain, and without an error. With 503 and 422,
// `music` goes back to true, but the chosen language stays in both cases.
test.each([
  ["nothing is answered", 0, { appearance: { locale: "fa" }, audio: { music: false } }, null],
  [
    "the server is out of order",
    503,
    { appearance: { locale: "fa" }, audio: { music: true } },
    "settings.errors.generic",
  ],
  [
    "the server refuses it",
    422,
    { appearance: { locale: "fa" }, audio: { music: true } },
    "settings.errors.generic",
  ],
])("what remains of a change if %s", async (_, status, values, error) => {
  const { requests, record, update } = open("1|a");
  await requests[0]!.answer(ok(DEVICE));
  void update({ appearance: { locale: "fa" }, audio: { music: false } });
  await requests[1]!.answer({ status, ok: false, data: null });
  expect(record()).toMatchObject({ values, error, saving: false });
  expect(device()).toEqual(values);
});

test("two tabs keep each other's changes", async () => {
  const here = open("1|a");
  const there = open("1|a");
  await here.requests[0]!.answer(ok(DEVICE));
  await there.requests[0]!.answer(ok(DEVICE));
  void there.update({ audio: { sound: false } });
  // Sent by hand, because browsers report a storage change only to other windows, and both objects
  // live in the same one here.
  window.dispatchEvent(Object.assign(new Event("storage"), { key: "tarnivo.settings" }));
  void here.update({ audio: { haptics: false } });
  expect(device().audio).toEqual({ music: true, sound: false, haptics: false });
});

test("with `deviceOnly`, never sends a request", async () => {
  const { requests, record, update } = open("1|a", true);
  expect(await update({ appearance: { locale: "fa" } })).toBe(true);
  expect(requests).toHaveLength(0);
  expect(record()).toMatchObject({ status: "ready", error: null });
  expect(device().appearance).toEqual({ locale: "fa" });
});

test("a change whose response was lost is sent again until the server has it", async () => {
  const { requests, clock, update } = open("1|a");
  await requests[0]!.answer(ok(DEVICE));
  const body = { privacy: { allowLiveSpectating: false } };
  const saved = update(body);
  await requests[1]!.answer(LOST);
  // A lost response still counts as success for the caller, because the change is kept and sent
  // again.
  expect(await saved).toBe(true);
  for (const pause of [1000, 3000, 30_000, 100_000]) {
    const sentAgain = requests.at(-1)!;
    expect(sentAgain.options).toEqual({ method: "PATCH", body });
    await sentAgain.answer(pause === 100_000 ? ok(body) : LOST);
    await requests.at(-1)!.answer(ok(DEVICE));
    await clock.advance(pause);
  }
  // The first load and the first change make 2, and each of the four rounds adds the repeated
  // change and a load: 2 + 4 × 2 = 10. The last round succeeds, so another 100 seconds bring
  // nothing more.
  expect(requests).toHaveLength(10);
});

test("nothing is sent again after the provider has gone", async () => {
  const { requests, clock, update, stop } = open("1|a");
  await requests[0]!.answer(ok(DEVICE));
  void update({ audio: { sound: false } });
  // Stops while the change is still under way, so its loss is noticed only afterwards and must not
  // lead to a repetition.
  stop();
  await requests[1]!.answer(LOST);
  await clock.advance(100_000);
  expect(requests).toHaveLength(2);
});

test("loads again after a failure, which is shown only if it lasts, and once", async () => {
  const { requests, record, clock, dismissError } = open("1|a");
  // During the first three attempts the status stays `loading` without an error; only the third
  // loss shows one.
  for (const pause of [1000, 3000, 0]) {
    expect(record()).toMatchObject({ status: "loading", error: null });
    await requests.at(-1)!.answer(LOST);
    await clock.advance(pause);
  }
  expect(record()).toMatchObject({ status: "error", error: "settings.errors.generic" });
  dismissError();
  await clock.advance(30_000);
  await requests.at(-1)!.answer(LOST);
  // Attempts go on every 30 seconds, but a dismissed error doesn't come back with the next
  // failure.
  expect(record().error).toBeNull();
  await clock.advance(30_000);
  await requests.at(-1)!.answer(ok(DEVICE));
  expect(record()).toMatchObject({ status: "ready", serverValues: DEVICE });
});

test("after a failed load, a change doesn't make the settings screens wait again", async () => {
  const { requests, record, update } = open("1|a");
  // Unlike a lost response, a 403 shows the error at the first failure.
  await requests[0]!.answer({ ...LOST, status: 403 });
  expect(record().status).toBe("error");
  void update({ audio: { sound: false } });
  await requests[1]!.answer(LOST);
  // The load, the change and one more request after the loss; that last one must not set the
  // status back to `loading`.
  expect(requests).toHaveLength(3);
  expect(record().status).toBe("error");
});

test("a running load doesn't undo a change that was made in another tab", async () => {
  const { requests, record, clock, reload } = open("1|a");
  await requests[0]!.answer(ok(DEVICE));
  void reload();
  const changed = { audio: { sound: false } };
  // Written past the sync object, as another tab would do it, while the reload is still open.
  localStorage.setItem("tarnivo.settings", JSON.stringify(changed));
  window.dispatchEvent(Object.assign(new Event("storage"), { key: "tarnivo.settings" }));
  await requests[1]!.answer(ok(DEVICE));
  expect(record().values).toEqual(changed);
  // The outdated answer was not used, so a new load follows after 1000 ms.
  await clock.advance(1000);
  await requests[2]!.answer(ok(changed));
  expect(record().serverValues).toEqual(changed);
});

test.each([
  ["lost", LOST],
  ["refused", failed()],
])(
  "loads the account's settings after a change during the first load was %s",
  async (_, answer) => {
    const { requests, record, update } = open("1|a");
    void update({ audio: { sound: false } });
    await requests[1]!.answer(answer);
    // A lost change is sent once more before the load, so there is one more request to answer.
    // After a refusal the load comes directly.
    if (answer === LOST) await requests[2]!.answer(ok(DEVICE));
    await requests.at(-1)!.answer(ok(DEVICE));
    expect(record()).toMatchObject({ status: "ready", serverValues: DEVICE });
    expect(record().error).toBe(answer === LOST ? null : "settings.errors.generic");
  },
);

test.each([0, 422, 503])(
  "a new account's settings are loaded even if they couldn't be sent: %i",
  async (status) => {
    markSettingsCarry("7|new");
    const { requests, record, finishSignUp } = open("7|new");
    finishSignUp();
    await requests[0]!.answer({ status, ok: false, data: null });
    // Whether the sending was lost, refused or put off, the next request loads the account's
    // settings.
    await requests[1]!.answer(ok(DEVICE));
    expect(record()).toMatchObject({ status: "ready", serverValues: DEVICE });
  },
);

test("settings can be changed even if the storage is full", async () => {
  // Reading still works and only writing throws, so the change has to live in memory.
  vi.stubGlobal("localStorage", {
    getItem: localStorage.getItem.bind(localStorage),
    setItem() {
      throw new Error("full");
    },
  });
  const { requests, record, update } = open("1|a");
  void update({ audio: { music: false } });
  expect(record().values.audio).toEqual({ music: false });
  // Even a lost response doesn't undo the change, although it couldn't be stored.
  await requests.at(-1)!.answer({ status: 0, ok: false, data: null });
  expect(record().values.audio).toEqual({ music: false });
  vi.unstubAllGlobals();
});
