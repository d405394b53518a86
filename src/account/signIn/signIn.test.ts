import { beforeAll, beforeEach, describe, expect, it, vi } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { ApiRequestOptions, ApiResult } from "@/core/requests/request";
import type { TextStore } from "@/core/storage";
import { createListeners } from "@/core/store";
import type { CurrentUser } from "@/domain/people";
import { languageReady } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { createCodeReader } from "./oneTimeCode";
import { createSignIn, type SignInWorld } from "./signIn";
import { signInStepOf } from "./signInForm";

const CODE = "482913";

beforeAll(async () => {
  await languageReady;
  await loadTexts("auth");
});

function createTab(): TextStore {
  const kept = new Map<string, string>();
  return {
    get: (key) => kept.get(key) ?? null,
    set: (key, text) => kept.set(key, text).has(key),
    remove: (key) => kept.delete(key),
  };
}

/** A visitor, a server that sends `CODE`, and a phone that can read the message. */
function createVisitor({
  nameChosen = true,
  token = null as string | null,
  clock = createManualClock(),
  tab = createTab(),
} = {}) {
  const sessions = createListeners<string | null>();
  const registrations = createListeners();
  const registered = new Set<string>();
  const setToken = (next: string | null) => {
    token = next;
    sessions.notify(next);
  };
  const refusal = (status: number, error: string, retryAfter?: number) => ({
    ok: false,
    status,
    data: { error },
    retryAfter,
  });
  const server = {
    send: () => ({ data: { expiresIn: 300 } }) as Partial<ApiResult>,
    verify: (code: unknown) =>
      (code === CODE
        ? { data: { token: "7|secret", user: { publicId: "AB12CD", nameChosen } } }
        : refusal(422, "auth.otp.invalid")) as Partial<ApiResult>,
  };
  const sent: [path: string, body: unknown][] = [];
  const request = async (path: string, { body }: ApiRequestOptions = {}) => {
    sent.push([path, body]);
    const answer = path.endsWith("request")
      ? server.send()
      : path.endsWith("verify")
        ? server.verify((body as { code: string }).code)
        : {};
    return { ok: true, status: 200, data: null, ...answer };
  };
  let messageArrives = (_text: string) => {};
  const events = { onAuthenticated: vi.fn(), onSignedOut: vi.fn(), onSessionReplaced: vi.fn() };
  const flow = createSignIn(events, {
    request: request as SignInWorld["request"],
    clock,
    token: {
      get: () => token,
      set(next) {
        setToken(next);
        return true;
      },
      subscribe: sessions.add,
    },
    registration: {
      isRegistered: (held) => held !== null && registered.has(held),
      mark(held) {
        registered.add(held);
        registrations.notify();
      },
      subscribe: registrations.add,
    },
    tab,
    codeReader: createCodeReader(
      () =>
        new Promise((resolve) => {
          messageArrives = resolve;
        }),
      clock,
    ),
    ensureMe: async () => ({ me: { nameChosen } as CurrentUser, status: 200 }),
    reloadMe: vi.fn(async () => 200),
    async signOut() {
      setToken(null);
      return true;
    },
  });
  const leave = flow.begin();
  return {
    flow,
    leave,
    clock,
    server,
    sent,
    events,
    registered,
    setToken,
    refusal,
    readMessage: (text: string) => messageArrives(text),
    shown: () => ({ step: signInStepOf(flow.state.get()), ...flow.state.get() }),
    async askForCode() {
      flow.typePhone("۰۹۱۲ ۳۴۵ ۶۷۸۹");
      await flow.sendCode();
    },
  };
}

describe("signing in by a code", () => {
  it("submits a complete code automatically, but a refused one only once", async () => {
    const { flow, clock, askForCode, shown, sent, events } = createVisitor();
    await askForCode();
    expect(shown()).toMatchObject({ step: "code", target: "09123456789", resendIn: 60 });
    for (const text of ["000000", "00000", "000000"]) {
      flow.typeCode(text);
      await clock.advance(0);
    }
    expect(sent).toHaveLength(2);
    expect(shown().error).toBeNull();
    flow.typeCode("کد: ۴۸۲۹۱۳");
    await clock.advance(0);
    expect(events.onAuthenticated).toHaveBeenCalledOnce();
  });

  it("shows a friendly error after a wrong code and clears the field", async () => {
    const { flow, clock, askForCode, shown } = createVisitor();
    await askForCode();
    const { refocus } = shown();
    flow.typeCode("000000");
    await clock.advance(0);
    expect(shown()).toMatchObject({
      step: "code",
      code: "",
      busy: false,
      error: { where: "code", key: "auth.otp.invalid" },
    });
    expect(shown().refocus).toBeGreaterThan(refocus);
  });

  it.each([
    ["before the server has answered", true],
    ["after it", false],
  ])("reads the code from a text message that arrives %s", async (_, early) => {
    const { flow, clock, askForCode, readMessage, shown, events } = createVisitor();
    const asked = askForCode();
    if (early) readMessage(CODE);
    await asked;
    if (!early) {
      readMessage(CODE);
      await clock.advance(0);
    }
    await clock.advance(0);
    expect(events.onAuthenticated).toHaveBeenCalledOnce();
    expect(flow.state.get().code).toBe(CODE);
    expect(shown().busy).toBe(false);
  });

  it("ignores longer numbers in messages, and never overwrites typed digits", async () => {
    for (const [message, typed] of [
      ["4829137", ""],
      [CODE, "12"],
    ] as const) {
      const { flow, clock, askForCode, readMessage, shown } = createVisitor();
      await askForCode();
      if (typed) flow.typeCode(typed);
      readMessage(message);
      await clock.advance(0);
      expect(shown().code).toBe(typed);
    }
  });

  it("shows the waiting time that the server asks for", async () => {
    const { flow, clock, server, askForCode, shown, sent, refusal } = createVisitor();
    server.send = () => refusal(429, "auth.otp.throttled", 90);
    await askForCode();
    expect(shown()).toMatchObject({ step: "target", phone: "09123456789", resendIn: 90 });
    await clock.advance(30_000);
    expect(shown().resendIn).toBe(60);
    await flow.sendCode();
    expect(sent).toHaveLength(1);
  });

  it("doesn't submit an expired code", async () => {
    const { flow, clock, askForCode, shown, sent } = createVisitor();
    await askForCode();
    await clock.advance(300_000);
    flow.typeCode(CODE);
    await clock.advance(0);
    expect(shown()).toMatchObject({ expired: true, busy: false });
    expect(sent).toHaveLength(1);
    await flow.sendCode();
    expect(shown()).toMatchObject({ expired: false, code: "" });
  });

  it("resumes at the code after the page was discarded, as long as the code is valid", async () => {
    const clock = createManualClock();
    const tab = createTab();
    const open = () => createVisitor({ clock, tab });
    await open().askForCode();
    await clock.advance(20_000);
    const { flow, shown, events } = open();
    expect(shown()).toMatchObject({ step: "code", target: "09123456789", resendIn: 40 });
    flow.changeTarget();
    expect(open().shown().step).toBe("target");

    await clock.advance(40_000);
    await open().askForCode();
    const next = open();
    next.flow.typeCode(CODE);
    await clock.advance(0);
    expect(next.events.onAuthenticated).toHaveBeenCalledOnce();
    expect(events.onAuthenticated).not.toHaveBeenCalled();
    expect(open().shown().step).toBe("target");

    await open().askForCode();
    await clock.advance(300_000);
    expect(open().shown().step).toBe("target");
  });

  it("keeps the number when the player returns to change it, and drops a late response", async () => {
    const { flow, clock, askForCode, shown, events } = createVisitor();
    await askForCode();
    flow.typeCode(CODE);
    flow.changeTarget();
    await clock.advance(0);
    expect(shown()).toMatchObject({ step: "target", phone: "09123456789", busy: false });
    expect(events.onAuthenticated).not.toHaveBeenCalled();
  });
});

describe("a new player", () => {
  let visitor: ReturnType<typeof createVisitor>;
  beforeEach(async () => {
    visitor = createVisitor({ nameChosen: false });
    await visitor.askForCode();
    visitor.flow.typeCode(CODE);
    await visitor.clock.advance(0);
  });

  it("is signed in permanently once they have a name", async () => {
    const { flow, shown, sent, events, registered } = visitor;
    expect(shown().step).toBe("name");
    for (const [name, key] of [
      ["  ", "auth.identity.nameRequired"],
      ["س", "auth.identity.nameInvalid"],
      ["😀".repeat(31), "auth.identity.nameInvalid"],
    ] as const) {
      flow.typeName(name);
      await flow.saveName();
      expect(shown().error).toEqual({ where: "name", key });
    }
    flow.typeName(" سارا ");
    await flow.saveName();
    expect(sent.at(-1)).toEqual(["/me/profile", { name: "سارا", onboarding: true }]);
    expect(registered).toContain("7|secret");
    expect(events.onAuthenticated).toHaveBeenCalledOnce();
  });

  it("can switch to another account", async () => {
    const { flow, shown, events } = visitor;
    await flow.switchAccount();
    expect(shown()).toMatchObject({ step: "target", phone: "", switchingAccount: false });
    expect(events.onSignedOut).toHaveBeenCalledOnce();
    expect(events.onSessionReplaced).not.toHaveBeenCalled();
  });
});

describe("a session from elsewhere", () => {
  it("resets the form if it appears during the sign-in", async () => {
    const { askForCode, shown, setToken, events, clock } = createVisitor();
    await askForCode();
    setToken("8|other");
    expect(shown()).toMatchObject({ step: "target", phone: "" });
    expect(events.onSessionReplaced).toHaveBeenCalledOnce();
    await clock.advance(0);
    expect(events.onAuthenticated).toHaveBeenCalledOnce();
  });

  it("resumes its sign-up if it has no name yet", async () => {
    const { shown, clock } = createVisitor({ nameChosen: false, token: "7|secret" });
    expect(shown().resuming).toBe(true);
    await clock.advance(0);
    expect(shown()).toMatchObject({ step: "name", resuming: false });
  });

  it("doesn't navigate if the player has left the screen meanwhile", async () => {
    const { leave, clock, events } = createVisitor({ token: "7|secret" });
    leave();
    await clock.advance(0);
    expect(events.onAuthenticated).not.toHaveBeenCalled();
  });
});
