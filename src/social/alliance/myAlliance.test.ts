/*
 * Tests the store that holds the player's alliance, using a fake server whose state each test
 * changes. Refreshes, failures and a change of session are checked first, then the errors that
 * actions report, and finally the order of overlapping answers. `act` gives null for success, a
 * translation key for a refusal, and undefined when the player's membership or role has changed in
 * the meantime.
 */
import { beforeEach, expect, it } from "vitest";
import type { ApiResult } from "@/core/requests/request";
import { createStore } from "@/core/store";
import type { Alliance, AlliancePermission, AllianceRole } from "@/domain/alliances";
import { allianceCounts, createMyAlliance, type MyAllianceStore } from "./myAlliance";

const MAY: AlliancePermission[] = ["view_admin", "review_requests"];
const ALLIANCE: Alliance = {
  id: "a1",
  name: "یاران",
  tag: "yaran",
  flag: null,
  description: null,
  memberCount: 1,
  memberCapacity: 50,
  joinPolicy: "open",
  createdAt: null,
  status: "active",
  tagChangeableAt: null,
  viewer: null,
};
const allianceAs = (role: AllianceRole, permissions = MAY): Alliance => ({
  ...ALLIANCE,
  viewer: { role, isLeader: role === "leader", permissions },
});

let session: ReturnType<typeof createStore<string | null>>;
let store: MyAllianceStore;
let server: {
  /**
   * Null is a valid answer, meaning no alliance, whereas "down" makes the read fail.
   */
  mine: Alliance | null | "down";
  applications: object[];
  members: object | null;
  asked: string[];
  /** Answers wait for this promise. */
  gate: Promise<void>;
};

beforeEach(() => {
  session = createStore<string | null>("1|one");
  server = {
    mine: allianceAs("elder"),
    applications: [],
    members: { members: [{ publicId: "sara" }] },
    asked: [],
    gate: Promise.resolve(),
  };
  const answer = async (name: string, read: () => object | null) => {
    server.asked.push(name);
    // The state at the time of the request.
    const data = read();
    // The data was read before this wait, so a test can change the server in between and still
    // receive the older state.
    await server.gate;
    return { ok: data !== null, status: data ? 200 : 0, data } as ApiResult<never>;
  };
  store = createMyAlliance(
    {
      mine: () =>
        answer("mine", () =>
          server.mine === "down"
            ? null
            : { alliance: server.mine, invitations: [], applications: server.applications },
        ),
      members: () => answer("members", () => server.members),
      // Holds one request, hence the count of 1 for `allianceApplications`.
      pending: () => answer("pending", () => ({ invitations: [], requests: [{ id: "r1" }] })),
    },
    session,
  );
});

const done = async (): Promise<ApiResult> => ({ ok: true, status: 204, data: null });
const refused = (message: string) => async (): Promise<ApiResult> => ({
  ok: false,
  status: 403,
  data: { message },
});

it("loads what screens request, and keeps it when a later read fails", async () => {
  expect(await store.refresh()).toBe(true);
  expect(server.asked).toEqual(["mine", "pending"]);
  expect(allianceCounts(store.get())).toEqual({ allianceApplications: 1, inAlliance: true });

  // From here until `release`, a refresh reads the members too.
  const release = store.wantMembers();
  server.members = null;
  expect(await store.refresh()).toBe(false);
  // A failed read of the members makes `refresh` return false, but sets `membersFailed` and leaves
  // `failed` alone.
  expect(store.get()).toMatchObject({ failed: false, members: [], membersFailed: true });
  server.members = { members: [{ publicId: "sara" }] };
  expect(await store.refresh()).toBe(true);
  release();

  server.mine = "down";
  expect(await store.refresh()).toBe(false);
  // The member loaded before is still there although the latest read failed.
  expect(store.get()).toMatchObject({ loaded: true, failed: true, members: [{}] });
  // The store empties itself at once, without a refresh, so one session never sees the alliance of
  // another.
  session.set("2|two");
  expect(store.get()).toMatchObject({ loaded: false, alliance: null });
});

it("reports why an action failed, unless the player's membership has changed meanwhile", async () => {
  await store.refresh();
  expect(await store.act(refused("alliance.errors.full"))).toBe("alliance.errors.full");
  // A message that isn't a known error key becomes the generic one.
  expect(await store.act(refused("whatever"))).toBe("alliance.errors.generic");
  expect(
    await store.act(async () => {
      // The role falls from elder to member while the action runs, which explains the refusal, so
      // no error is reported.
      server.mine = allianceAs("member", []);
      await store.refresh();
      return refused("alliance.errors.forbidden")();
    }),
  ).toBeUndefined();
  // Without permissions, the store holds no pending requests.
  expect(store.get().pending).toBeNull();
});

it("an action ends when its result is visible, and older responses are ignored", async () => {
  await store.refresh();
  let open = () => {};
  server.gate = new Promise((resolve) => {
    open = resolve;
  });
  // Captures the role elder and then waits at the gate, while the action after it makes the player
  // a co-leader.
  const early = store.refresh();
  const promoted = store.act(async () => {
    server.mine = allianceAs("co_leader");
    return done();
  });
  await Promise.resolve();
  open();
  // Both answers are released together. The early refresh is outdated and returns false, so its
  // elder can't overwrite the newer role.
  expect([await early, await promoted]).toEqual([false, null]);
  expect(store.get().alliance?.viewer?.role).toBe("co_leader");

  server.mine = "down";
  // The action itself succeeded, so it still gives null when the read after it fails.
  expect(await store.act(done)).toBeNull();

  // By then, the player has left the screen.
  const left = await store.act(async () => {
    server.mine = null;
    return done();
  });
  expect([left, store.get().alliance]).toEqual([undefined, null]);
});
