/*
 * Runs the client's own API modules against a test server, through a `fetch` that loses writes on
 * purpose. `check` sends every step twice: first the request is lost and the call must fail, then
 * only the response is lost and the call must still report success. The server and both players
 * are shared by the tests, and the steps within a test build on each other, so their order
 * matters.
 */
import { afterAll, beforeAll, expect, it, vi } from "vitest";
import { ensureMe } from "../src/account/currentUser";
import { sessionsApi } from "../src/account/sessions/sessionsApi";
import type { ApiResult } from "../src/core/requests/request";
import { sessionToken } from "../src/core/session/sessionToken";
import { ownProfileApi } from "../src/profile/own/ownProfile";
import { allianceApi } from "../src/social/alliance/allianceApi";
import { allianceChatApi } from "../src/social/alliance/chat/allianceChatApi";
import { friendsApi } from "../src/social/friends/friends";
import { partyApi } from "../src/social/party/partyApi";
import { supportApi } from "../src/social/support/support";
import { randomFlagDesign } from "../src/ui/alliances/randomFlagDesign";
import { startTestServer, type TestPlayer, type TestServer } from "./testServer";

let server: TestServer;
let sara: TestPlayer;
let omid: TestPlayer;
/** The part of the next write that gets lost. */
let loses: "request" | "response" | null = null;

beforeAll(async () => {
  server = await startTestServer();
  [sara, omid] = [await server.signIn(), await server.signIn()];
  // Kept before stubbing, because the stub would otherwise call itself.
  const send = fetch;
  vi.stubGlobal("fetch", async (url: string, init: RequestInit = {}) => {
    // Reads pass untouched and leave `loses` set, so a read sent ahead of the write can't use up
    // the loss. A call that names no method counts as a write.
    const lost = init.method === "GET" ? null : loses;
    // Cleared before throwing, so only one call is lost and whatever the client sends next gets
    // through.
    if (lost) loses = null;
    // `fetch` itself reports network failures as a `TypeError`. Here the server hasn't seen the
    // request yet.
    if (lost === "request") throw new TypeError("No network");
    // Client paths are relative, but outside a browser `fetch` needs a full address.
    const response = await send(url.startsWith("/") ? `http://${server.host}${url}` : url, init);
    // By now the server has answered, so the change is made and only the client doesn't know.
    if (lost === "response") throw new TypeError("No network");
    return response;
  });
});
afterAll(() => {
  vi.unstubAllGlobals();
  server.close();
});

type Step = [name: string, by: () => Pick<TestPlayer, "token">, send: () => Promise<ApiResult>];

/** Each step only succeeds if the server has processed the one before. */
async function check(steps: readonly Step[]): Promise<void> {
  for (const [name, by, send] of steps) {
    sessionToken.set(by().token);
    // Runs after the token is set, so that it asks as this step's player, and before `loses` is
    // set, so that it can't be hit by the loss.
    await ensureMe();
    // The lost request has to come first: it leaves the server unchanged, so the same call can be
    // sent again. The other way round, the second call would repeat a finished change.
    for (const [lost, ok] of [
      ["request", false],
      ["response", true],
    ] as const) {
      loses = lost;
      // A soft expectation lets the remaining steps run after a failure. The name and the kind of
      // loss are compared too, so that the message shows which step failed.
      expect.soft([name, lost, (await send()).ok]).toEqual([name, lost, ok]);
    }
  }
}

/**
 * For reads and preparations between the steps, where a failure should end the test at once.
 */
async function dataOf<Data>(asked: Promise<ApiResult<Data>>): Promise<Data> {
  const { ok, data } = await asked;
  if (!ok || data === null) throw new Error("The server refused");
  return data;
}

/**
 * Functions, because the players aren't set until `beforeAll` has run.
 */
const asSara = () => sara;
const asOmid = () => omid;

it("detects that a friendship has changed although the response was lost", async () => {
  await check([
    ["request", asSara, () => friendsApi.request(omid.publicId)],
    ["decline", asOmid, () => friendsApi.drop(sara.publicId)],
    ["block", asOmid, () => friendsApi.block(sara.publicId)],
    ["unblock", asOmid, () => friendsApi.unblock(sara.publicId)],
    ["request", asOmid, () => friendsApi.request(sara.publicId)],
    ["accept", asSara, () => friendsApi.accept(omid.publicId)],
  ]);
});

it("detects changes of an alliance despite lost responses", async () => {
  const flag = randomFlagDesign();
  const founding = { name: "یاران", tag: "yaran", joinPolicy: "approval_required", flag } as const;
  // Asks as the player of the last step, because `check` leaves their token set. The steps before
  // each read are arranged accordingly.
  const mine = () => dataOf(allianceApi.mine());
  const idOf = async () => (await mine()).alliance!.id;
  const pending = async () => dataOf(allianceApi.pending(await idOf()));
  // Filled in after the alliance is created. The steps below read it only when they are sent, so
  // they can be defined already.
  let id = "";
  const join: Step = ["join", asOmid, () => allianceApi.join(id)];
  const invite: Step = ["invite", asSara, () => allianceApi.invite(id, omid.publicId)];
  let request = "";
  let invitation = "";

  await check([["create", asSara, () => allianceApi.create(founding)]]);
  id = await idOf();
  await check([
    ["tag", asSara, () => allianceApi.update(id, { tag: "alborz" })],
    ["name", asSara, () => allianceApi.update(id, { name: "دوستان", description: "" })],
    [
      "flag",
      asSara,
      () => allianceApi.update(id, { flag: { ...flag, symbol: "rook", rim: "blue" } }),
    ],
    invite,
  ]);
  invitation = (await pending()).invitations[0]!.id;
  // The invitation is cancelled and made again, because the next part needs an open one with a new
  // id.
  await check([["cancel", asSara, () => allianceApi.cancelInvitation(invitation)], invite]);
  invitation = (await pending()).invitations[0]!.id;
  await check([["reject", asOmid, () => allianceApi.rejectInvitation(invitation)], join]);
  // The last step was Omid's, so these are his own applications.
  request = (await mine()).applications[0]!.id;
  await check([["withdraw", asOmid, () => allianceApi.withdrawRequest(request)], join]);
  request = (await mine()).applications[0]!.id;
  await check([["deny", asSara, () => allianceApi.rejectRequest(request)], join]);
  request = (await mine()).applications[0]!.id;
  await check([
    ["approve", asSara, () => allianceApi.approveRequest(request)],
    ["role", asSara, () => allianceApi.setRole(id, omid.publicId, "elder")],
    ["kick", asSara, () => allianceApi.kick(id, omid.publicId)],
    invite,
  ]);
  invitation = (await pending()).invitations[0]!.id;
  await check([
    ["accept", asOmid, () => allianceApi.acceptInvitation(invitation)],
    ["transfer", asSara, () => allianceApi.transfer(id, omid.publicId)],
  ]);
  // Sent outside `check`, so nothing is lost and its result can be used to remove the message.
  const line = await dataOf(allianceChatApi.send(id, { kind: "text", body: "سلام", key: "1" }));
  await check([
    ["message", asSara, () => allianceChatApi.remove(id, line)],
    ["leave", asSara, () => allianceApi.leave(id)],
    ["disband", asOmid, () => allianceApi.disband(id)],
  ]);
});

it("detects changes of the profile and ended sessions despite lost responses", async () => {
  const phone = "09121112233";
  const signIn = async () => {
    const { data } = await server.call("POST", "/api/auth/otp/request", { phone });
    return server.call("POST", "/api/auth/otp/verify", { phone, code: data.dev_code });
  };
  const { token } = (await signIn()).data;
  // A second session for the same phone, so that `revokeOthers`, called with the first token, has
  // one to end.
  await signIn();
  const asOwner = () => ({ token });
  const fields = { name: "سارا", avatar: "fox-coral", bio: null, birthYear: 1990 };
  await check([
    ["profile", asOwner, () => ownProfileApi.save(fields)],
    ["sessions", asOwner, () => sessionsApi.revokeOthers()],
  ]);
});

it("detects changes of a party and a sent support request despite lost responses", async () => {
  await server.call("POST", "/__platform/party-ready?on=1");
  const party = async () =>
    (await server.call("GET", "/api/party", undefined, sara.token)).data.party;
  const invite: Step = ["invite", asSara, () => partyApi.invite(omid.publicId)];
  await check([["create", asSara, () => partyApi.create()], invite]);
  const { id } = await party();
  await check([
    ["uninvite", asSara, () => partyApi.cancelInvite(omid.publicId)],
    invite,
    ["reject", asOmid, () => partyApi.reject(id)],
    invite,
    ["accept", asOmid, () => partyApi.accept(id)],
    ["kick", asSara, () => partyApi.kick(omid.publicId)],
    invite,
    ["accept", asOmid, () => partyApi.accept(id)],
    ["game", asSara, () => partyApi.setGame("hex")],
    ["seats", asSara, () => partyApi.setParticipants([omid.publicId, sara.publicId])],
    ["ready", asOmid, () => partyApi.setReady(true)],
  ]);
  // Read after all the steps that prepare the party, so that `start` gets the current version.
  const { version } = await party();
  let started: unknown;
  const start = async () => {
    const answer = await partyApi.start(version);
    // `check` only looks at `ok`, so the data is kept here. The last value comes from the call
    // whose response was lost, so the client must have found the match id another way.
    started = answer.data;
    return answer;
  };
  await check([["start", asSara, start]]);
  expect(started).toMatchObject({ matchId: (await party()).matchId });
  await check([
    ["promote", asSara, () => partyApi.promote(omid.publicId)],
    ["leave", asOmid, () => partyApi.leave()],
    [
      "support",
      asOmid,
      () => supportApi.open("bug", { subject: "Hex", message: "A stone is missing" }),
    ],
  ]);
});
