import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { Party } from "@/social/party/party";
import { createRoomTable, type RoomStart } from "./roomTable";

const PARTY: Party = {
  id: "p1",
  code: "ABC123",
  version: 3,
  status: "gathering",
  leaderId: "me",
  gameId: "hex",
  options: {},
  requireReady: false,
  notReady: [],
  participants: [],
  quickSeats: 2,
  limits: { match: null },
  matchId: null,
  lastMatch: null,
  capacity: 8,
  invites: [],
  members: [{ publicId: "me", name: "من", leader: true }],
};
const FRIEND = { publicId: "friend", name: "او", leader: false };

function openRoom(
  start: RoomStart,
  answers: Record<string, { status?: number; data?: object }>,
  matchStarted = () => false,
) {
  const log: string[] = [];
  const session = { token: "1|one" };
  const answerTo = async (call: string) => {
    log.push(call);
    const { status = 200, data = {} } = answers[call] ?? {};
    return { status, ok: status < 400, data };
  };
  let pushParty = (_party: Party | null) => {};
  const room = createRoomTable(
    {
      gameId: "hex",
      start,
      me: () => "me",
      matchStarted,
      isLive: () => true,
      watchParty(_id, callback) {
        pushParty = callback;
        return () => {};
      },
      onOpen: () => {},
      onMatched: (id) => log.push(`match ${id}`),
      onMatchedElsewhere: (id) => log.push(`elsewhere ${id}`),
      onRefused: (key) => log.push(key),
      onExit: () => log.push("exit"),
      onOpenParty: () => log.push("party page"),
      onTableAfterExit: () => log.push("table after exit"),
    },
    {
      clock: createManualClock(),
      request: ((path: string) => answerTo(path)) as never,
      party: new Proxy({}, { get: (_, name) => () => answerTo(String(name)) }) as never,
      token: () => session.token,
    },
  );
  return { room, log, session, pushParty: (party: Party | null) => pushParty(party) };
}

const created = { quickTable: { data: { party: PARTY } } };

it("fills with friends, and opens the match for those who play", async () => {
  const { room, log, pushParty } = openRoom({ kind: "room-create" }, created);
  await room.begin();
  pushParty({ ...PARTY, version: 5, members: [...PARTY.members, FRIEND] });
  pushParty({ ...PARTY, version: 4 });
  expect(room.view.get()).toMatchObject({
    roomCode: "ABC123",
    room: { seats: 2, members: [{ name: "من" }, { name: "او" }] },
    quick: { leader: true, full: true },
  });
  pushParty({
    ...PARTY,
    version: 6,
    status: "in_match",
    matchId: "7",
    participants: ["me", "friend"],
  });
  expect(log.at(-1)).toBe("match 7");
});

it.each<[string, Partial<Party> | null, string]>([
  ["plays without the player", { status: "in_match", matchId: "7" }, "party page"],
  ["is no quick table any more", { quickSeats: null }, "party page"],
  ["has put the player out", { members: [FRIEND] }, "room.closed"],
  ["is gone", null, "room.closed"],
])("continues when the party %s", async (_, change, outcome) => {
  const { room, log, pushParty } = openRoom({ kind: "room-create" }, created);
  await room.begin();
  pushParty(change && { ...PARTY, version: 9, ...change });
  expect(log.at(-1)).toBe(outcome);
});

it("leaves the table to the remaining friends, and closes an empty one", async () => {
  const alone = openRoom({ kind: "room-create" }, created);
  await alone.room.begin();
  await alone.room.cancelRoom();
  expect(alone.log.slice(2)).toEqual(["leave", "/matches/active?gameId=hex", "exit"]);

  const host = openRoom({ kind: "room-create" }, created);
  await host.room.begin();
  host.pushParty({ ...PARTY, version: 4, members: [...PARTY.members, FRIEND] });
  await host.room.cancelRoom();
  expect(host.log.slice(2)).toEqual(["disarm", "/matches/active?gameId=hex", "party page"]);
});

it("leaves the table with the screen, but not the party of another member", async () => {
  for (const [token, outcome] of [
    ["1|one", "leave"],
    ["2|two", "quickTable"],
  ]) {
    const { room, log, session } = openRoom({ kind: "room-create" }, created);
    await room.begin();
    session.token = token!;
    room.abandon(false);
    expect(log.at(-1)).toBe(outcome);
  }
});

it("returns to the table whose code friends already have", async () => {
  const again = openRoom({ kind: "room-create" }, { mine: created.quickTable });
  await again.room.begin();
  expect(again.log).toEqual(["mine"]);
  expect(again.room.view.get().roomCode).toBe("ABC123");
  const other = { data: { party: { ...PARTY, gameId: "chess" } } };
  const elsewhere = openRoom({ kind: "room-create" }, { ...created, mine: other });
  await elsewhere.room.begin();
  expect(elsewhere.log).toEqual(["mine", "quickTable"]);
});

it("tries a code that no party has as a room's code", async () => {
  const unknown = { status: 404, data: { message: "party.errors.code_unknown" } };
  const join = { kind: "room-join", code: "XYZ789" } as const;
  const playing = { data: { code: "XYZ789", matchId: "9" } };
  const found = openRoom(join, { join: unknown, "/rooms/XYZ789/join": playing });
  await found.room.begin();
  expect(found.log).toEqual(["join", "/rooms/XYZ789/join", "match 9"]);
  const lost = openRoom(join, { join: unknown, "/rooms/XYZ789/join": { status: 404 } });
  await lost.room.begin();
  expect(lost.log.at(-1)).toBe("room.joinFailed");
});

it("reports no failure to join if the match has started meanwhile", async () => {
  const { room, log } = openRoom(
    { kind: "room-join", code: "ABC123" },
    { join: { status: 500 } },
    () => log.includes("join"),
  );
  await room.begin();
  expect(log).toEqual(["join"]);
});

it("ignores an empty response about its party", async () => {
  const { room, log } = openRoom(
    { kind: "room-join", code: "ABC123" },
    {
      join: { data: { party: PARTY } },
      mine: { data: null as never },
    },
  );
  await room.begin();
  room.readNow();
  await Promise.resolve();
  await Promise.resolve();
  expect([room.view.get().roomCode, log]).toEqual(["ABC123", ["join", "mine"]]);
});
