import { expect, it } from "vitest";
import { settle } from "@/core/manualClock";
import type { ApiResult } from "@/core/requests/request";
import { keepRelationship } from "./relationship";

/** A server whose answers the test gives in any order. */
function openServer() {
  const waiting: { call: string; answer: (result: ApiResult) => void }[] = [];
  const call = (name: string) => () =>
    new Promise<ApiResult>((answer) => waiting.push({ call: name, answer }));
  return {
    calls: {
      relationship: call("relationship"),
      request: call("request"),
      accept: call("accept"),
      drop: call("drop"),
      block: call("block"),
      unblock: call("unblock"),
    },
    asked: () => waiting.map((each) => each.call),
    async answer(index: number, status: number, data: object | null) {
      waiting[index]!.answer({ ok: status === 200, status, data });
      await settle();
    },
  };
}

it("older responses don't revert an action, and only one action runs at a time", async () => {
  const server = openServer();
  const them = keepRelationship("ab12cd", null, server.calls);
  void them.refresh();
  await server.answer(0, 200, { status: "none", user: { publicId: "ab12cd" } });
  void them.refresh();
  const sent = them.act("request");
  expect(await them.act("block")).toBeUndefined();
  void them.refresh();
  await server.answer(2, 200, { status: "pending_out" });
  expect(await sent).toBeNull();
  await server.answer(1, 200, { status: "none" });
  expect(server.asked()).toEqual(["relationship", "relationship", "request"]);
  expect(them.get()).toMatchObject({
    status: "pending_out",
    player: { publicId: "ab12cd" },
    busy: false,
  });
});

it("reports why an action was refused, and doesn't change", async () => {
  const server = openServer();
  const them = keepRelationship("ab12cd", "none", server.calls);
  const sent = them.act("request");
  await server.answer(0, 422, { message: "friends.errors.limit" });
  expect(await sent).toBe("friends.errors.limit");
  const again = them.act("request");
  await server.answer(1, 0, null);
  expect(await again).toBe("friends.errors.generic");
  expect(them.get()).toMatchObject({ status: "none", busy: false });
});
