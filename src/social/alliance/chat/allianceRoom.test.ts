import { expect, it } from "vitest";
import type { allianceChatApi } from "./allianceChatApi";
import type { AllianceLine } from "./allianceLines";
import { openAllianceRoom } from "./allianceRoom";

const line = (seq: number) => ({ id: `${seq}`, seq, user: {} }) as AllianceLine;
const settled = () => new Promise((resolve) => setTimeout(resolve));

/** A room whose history is read with these results in order; null is a failure. */
async function open(...pages: (AllianceLine[] | null)[]) {
  const room = openAllianceRoom(
    "a",
    () => {},
    async () => {
      const messages = pages.shift();
      return (
        messages
          ? { ok: true, status: 200, data: { messages, more: false } }
          : { ok: false, status: 500, data: null }
      ) as Awaited<ReturnType<typeof allianceChatApi.history>>;
    },
  );
  await settled();
  return room;
}

it("stays open for writing when an empty room can't be read again", async () => {
  const room = await open([], null);
  await room.refresh();
  expect(room.view.get().status).toBe("ready");
});

it("a message that arrives after a failure loads the others", async () => {
  const room = await open(null, [line(1), line(2)]);
  expect(room.view.get().status).toBe("failed");
  room.hear(line(2));
  await settled();
  expect(room.view.get().status).toBe("ready");
  expect(room.lines.get()).toHaveLength(2);
});
