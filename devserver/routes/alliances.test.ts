/*
 * Tests alliances from the outside, through HTTP calls and live channels. All tests share one
 * server, so alliances made by one test are still there in the next; each test signs in its own
 * players and founds what it needs. Where a live event is expected, the tests wait for the event
 * itself and not for a fixed time.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { randomFlagDesign } from "../../src/ui/alliances/randomFlagDesign";
import { next, startTestServer, type TestPlayer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

const api = (method: string, path: string, { token }: TestPlayer, body?: object) =>
  server.call(method, `/api${path}`, body, token);

/**
 * Gives each alliance its own name and tag, since the server keeps those of earlier tests.
 */
let founded = 0;

async function createAlliance(leader: TestPlayer, joinPolicy: string): Promise<string> {
  founded += 1;
  const flag = randomFlagDesign();
  const body = { name: `یاران ${founded}`, tag: `yaran${founded}`, joinPolicy, flag };
  return (await api("POST", "/alliances", leader, body)).data.alliance.id;
}

async function join(id: string, ...players: TestPlayer[]): Promise<void> {
  // One after another, because the tests below rely on the order in which members joined.
  for (const player of players) await api("POST", `/alliances/${id}/join`, player);
}

const mine = async (player: TestPlayer) => (await api("GET", "/alliances/mine", player)).data;
const rolesOf = async (id: string) => {
  const { data } = await server.call("GET", `/api/public/alliances/${id}/members`);
  return data.members.map(({ role }: { role: string }) => role);
};

test("an application is accepted by the staff, and the applicant is notified at once", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  const id = await createAlliance(sara, "approval_required");
  const listed = await server.call("GET", "/api/public/alliances?q=یارا");
  // `toMatchObject` also compares the length of arrays, so exactly one alliance may match the
  // search. A test placed before this one that founds another `یاران` could break it.
  expect(listed.data).toMatchObject({
    alliances: [{ id, viewer: null }],
    meta: { hasMore: false },
  });

  const staff = server.connect(sara.token).subscribe(`private-App.Models.User.${sara.id}`);
  const own = server.connect(omid.token).subscribe(`private-App.Models.User.${omid.id}`);
  // Events sent before the subscription is confirmed would be missed, so nothing is triggered
  // until then.
  await Promise.all([staff, own].map((each) => next(each, "pusher:subscription_succeeded")));
  // Starts waiting before the request is made, since the event may arrive before the response
  // does.
  const applied = next(staff, "alliance.application");
  await join(id, omid);
  await applied;
  expect(await mine(omid)).toMatchObject({ alliance: null, applications: [{ alliance: { id } }] });

  const { data } = await api("GET", `/alliances/${id}/pending`, sara);
  const joined = next(own, "alliance.joined");
  const request = `/alliance-requests/${data.requests[0].id}`;
  await api("POST", `${request}/approve`, sara);
  await joined;
  expect(await mine(omid)).toMatchObject({ alliance: { id, memberCount: 2 }, applications: [] });
  // Approval has used up the request, so the applicant can't withdraw it any more.
  const late = await api("DELETE", request, omid);
  expect(late.data.message).toBe("alliance.errors.request_gone");
});

test("an alliance always has one leader, and roles can only manage lower ones", async () => {
  const players = await Promise.all(Array.from({ length: 4 }, server.signIn));
  const [sara, omid, nika, arash] = players as [TestPlayer, TestPlayer, TestPlayer, TestPlayer];
  const id = await createAlliance(sara, "open");
  await join(id, omid, nika, arash);
  // Keeps the last part of the message: `alliance.errors.rank_too_low` becomes `rank_too_low`.
  const refusal = async (method: string, path: string, by: TestPlayer, body?: object) =>
    (await api(method, `/alliances/${id}${path}`, by, body)).data.message.split(".").at(-1);

  await api("PATCH", `/alliances/${id}/members/${omid.publicId}/role`, sara, { role: "co_leader" });
  await api("POST", `/alliances/${id}/leader/${nika.publicId}`, sara);
  // In order of joining: Sara became co-leader by handing over, Omid was promoted, Nika now leads
  // and Arash is unchanged.
  expect(await rolesOf(id)).toEqual(["co_leader", "co_leader", "leader", "member"]);
  expect(await refusal("POST", "/leave", nika)).toBe("leader_must_transfer");
  expect(await refusal("POST", `/leader/${omid.publicId}`, sara)).toBe("not_leader");
  // Sara and Omid are both co-leaders, and equal rank isn't enough. Arash, a plain member, already
  // fails at the permission, hence `forbidden` in the next check.
  expect(await refusal("DELETE", `/members/${omid.publicId}`, sara)).toBe("rank_too_low");
  expect(await refusal("DELETE", `/members/${omid.publicId}`, arash)).toBe("forbidden");
  const role = `/members/${arash.publicId}/role`;
  // Arash is below Sara, but the role she wants to give equals her own. `leader` is refused for
  // another reason, because it is rejected before ranks are compared.
  expect(await refusal("PATCH", role, sara, { role: "co_leader" })).toBe("rank_too_low");
  expect(await refusal("PATCH", role, sara, { role: "leader" })).toBe("leader_by_transfer");

  expect((await api("DELETE", `/alliances/${id}`, nika)).status).toBe(204);
  expect(await mine(sara)).toMatchObject({ alliance: null });
  // A disbanded alliance can still be looked up, but has no members left.
  const { data } = await server.call("GET", `/api/public/alliances/${id}`);
  expect(data.alliance).toMatchObject({ status: "disbanded", memberCount: 0 });
});

test("a removed member receives no further messages of the room", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  const id = await createAlliance(sara, "open");
  await join(id, omid);
  const phone = server.connect(omid.token);
  const room = phone.subscribe(`presence-alliance.${id}`);
  const own = phone.subscribe(`private-App.Models.User.${omid.id}`);
  await Promise.all([room, own].map((each) => next(each, "pusher:subscription_succeeded")));
  const heard: unknown[] = [];
  room.bind("chat.message", (line: { body: string }) => heard.push(line.body));

  const say = (body: string, replyTo?: string) =>
    api("POST", `/alliances/${id}/chat`, sara, { body, kind: "text", replyTo });
  const first = await say("سلام");
  expect(first).toMatchObject({ status: 201, data: { user: { role: "leader" } } });
  // Replies to the first line, which is deleted next. The reply must survive with its quote marked
  // as removed and emptied.
  await say("کسی هست؟", first.data.id);
  await api("DELETE", `/alliances/${id}/chat/${first.data.id}`, sara);
  const { data } = await api("GET", `/alliances/${id}/chat`, omid);
  // The deleted line is missing altogether, while the founder's own entry counts as a join like
  // any other.
  expect(data.messages).toMatchObject([
    { activity: { type: "member_joined", member: { publicId: sara.publicId } } },
    { activity: { type: "member_joined", member: { publicId: omid.publicId } } },
    { body: "کسی هست؟", replyTo: { removed: true, body: "" } },
  ]);

  const ended = next(own, "alliance.ended");
  await api("DELETE", `/alliances/${id}/members/${omid.publicId}`, sara);
  await ended;
  await say("خداحافظ");
  // That a message does not arrive can't be awaited. The friend request is sent after it and uses
  // the same connection, so once the request is here, the message would have been here too.
  const afterwards = next(own, "friend.request");
  await api("POST", `/friends/${omid.publicId}`, sara);
  await afterwards;
  expect(heard).toEqual(["سلام", "کسی هست؟"]);
  expect((await api("GET", `/alliances/${id}/chat`, omid)).status).toBe(403);
});

test("a tag belongs to one alliance and can't be changed often", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  const id = await createAlliance(sara, "invite_only");
  const verdict = async (tag: string) =>
    (await api("GET", `/alliances/tag-available?tag=${tag}`, omid)).data.reason;
  // `founded` still has the number of the alliance created above, so this is its own tag.
  expect(await verdict(`yaran${founded}`)).toBe("taken");
  expect(await verdict("admin")).toBe("reserved");
  expect(await verdict("alborz")).toBeUndefined();

  const edit = (body: object) => api("PATCH", `/alliances/${id}`, sara, body);
  // The emoji makes the name invalid. The name in the next edit contains a zero-width non-joiner,
  // common in Persian spelling, which has to be accepted.
  expect((await edit({ name: "یاران 🏔" })).data.errors).toHaveProperty("name");
  expect((await edit({ name: "کوه‌نوردان", tag: "alborz" })).status).toBe(204);
  // The edit before has just changed the tag, so a second change comes too soon. The check after
  // this shows that the refused edit left the tag as it was.
  expect((await edit({ tag: "damavand" })).data.message).toBe("alliance.errors.tag_cooldown");
  expect((await mine(sara)).alliance).toMatchObject({ name: "کوه‌نوردان", tag: "alborz" });
  expect((await api("POST", `/alliances/${id}/join`, omid)).data.message).toBe(
    "alliance.errors.invite_only",
  );
});

test("of two simultaneous requests for the last place, one is refused", async () => {
  // Starting the regulars seeds alliances, and these remain when the regulars stop.
  await server.call("POST", "/__platform/regulars");
  await server.call("POST", "/__platform/regulars?here=0");
  const { data } = await server.call("GET", "/api/public/alliances");
  // Needs an alliance with a single free place that anyone can join without a request.
  const last = data.alliances.find(
    (one: { memberCount: number; joinPolicy: string }) =>
      one.memberCount === 49 && one.joinPolicy === "open",
  );
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  const answers = await Promise.all(
    [sara, omid].map((player) => api("POST", `/alliances/${last.id}/join`, player)),
  );
  // Either player may win. Sorting puts `undefined`, the winner's missing message, last in both
  // cases.
  expect(answers.map(({ data: answer }) => answer.message).sort()).toEqual([
    "alliance.errors.full",
    undefined,
  ]);
});
