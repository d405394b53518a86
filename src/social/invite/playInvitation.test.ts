/*
 * Runs inviteToPlay against a scripted fetch and checks its outcome and, where it matters, its
 * requests. Each request takes the next answer, so a test must list them in the order in which the
 * function asks. The stub is removed after each test.
 */
import { afterEach, expect, it, vi } from "vitest";
import { addTexts } from "@/i18n/translation";
import { readParty } from "../party/party";
import { inviteToPlay } from "./playInvitation";

// Registers a text for "party.errors.full", the key that the last test expects as its error.
addTexts("fa", { party: { errors: { full: "دورهمی پر است" } } });

/**
 * Goes through readParty, so the fixtures have the form that the tested code gets when it reads a
 * response.
 */
const partyOf = (gameId: string, invites: string[] = []) =>
  readParty({
    party: {
      id: "p",
      version: 1,
      gameId,
      members: [],
      invites: invites.map((publicId) => ({ publicId })),
    },
  });

/** Gives these answers in order. Returns a function that lists the requests. */
function answerWith(...answers: [status: number, body: object][]): () => string[] {
  const calls: string[] = [];
  vi.stubGlobal("fetch", async (url: string, { method }: RequestInit) => {
    calls.push(`${method} ${url.replace(/^.*\/api/, "")}`);
    const [status, body] = answers.shift()!;
    return new Response(JSON.stringify(body), { status });
  });
  return () => calls;
}

afterEach(() => vi.unstubAllGlobals());

it("creates a party if there is none, and invites the friend", async () => {
  const called = partyOf("hex", ["FRIEND"]);
  const calls = answerWith(
    [200, { party: null }],
    [200, { party: partyOf("hex") }],
    [200, { party: called }],
  );
  expect(await inviteToPlay("FRIEND", "hex", null, () => true)).toEqual({
    party: called,
    sent: true,
  });
  expect(calls()).toEqual(["GET /party", "POST /party", "POST /party/invites/FRIEND"]);
});

it("invites nobody if the party has changed since the player saw it", async () => {
  const calls = answerWith([200, { party: partyOf("chess") }]);
  const outcome = await inviteToPlay("FRIEND", "hex", partyOf("hex"), () => true);
  expect(outcome).toMatchObject({ error: "invitePlay.changed", party: { gameId: "chess" } });
  // A single request means that it stopped after reading the party, which has chess where the
  // player saw hex.
  expect(calls()).toHaveLength(1);
});

it("shows the server's state after a refusal", async () => {
  const full = { message: "party.errors.full" };
  const party = partyOf("hex");
  // The party is unchanged at first, then the invitation is refused with 409, and the party is
  // read again. Version 2 in the outcome proves that it comes from that last answer.
  answerWith([200, { party }], [409, full], [200, { party: { ...party, version: 2 } }]);
  expect(await inviteToPlay("FRIEND", "hex", party, () => true)).toMatchObject({
    error: "party.errors.full",
    party: { version: 2 },
  });
});
