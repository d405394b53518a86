/*
 * Checks how events are grouped into turns, how a newly read page is joined to the events already
 * held, and when a match counts as having only its result. The builders fill in defaults, so each
 * case names just the fields it depends on.
 */
import { expect, it } from "vitest";
import {
  groupTimeline,
  type HeldHistory,
  type MatchHistoryPage,
  type TimelineEvent,
  withNewest,
} from "./matchHistory";

const event = (seq: number, more: Partial<TimelineEvent> = {}): TimelineEvent => ({
  seq,
  type: "x",
  atMs: 0,
  round: null,
  turn: seq,
  actorSeat: 0,
  presentationKey: "",
  payload: {},
  ...more,
});
const page = (seqs: number[], more: Partial<MatchHistoryPage> = {}): MatchHistoryPage => ({
  events: seqs.map((seq) => event(seq)),
  cursor: seqs[0] ?? null,
  archived: false,
  status: "active",
  ...more,
});

it("groups the events of a turn by the player who moved first", () => {
  const events = [
    event(1, { turn: 1, actorSeat: null }),
    event(2, { turn: 1, actorSeat: 1 }),
    event(3, { turn: 1, round: 2 }),
  ];
  // The first event has no seat, so the group takes seat 1 from the second. The third has the same
  // turn number but another round, which starts a new group.
  expect(groupTimeline(events)).toEqual([
    { round: null, turn: 1, seat: 1, events: events.slice(0, 2) },
    { round: 2, turn: 1, seat: 0, events: events.slice(2) },
  ]);
});

// In the first case 1 and 2 are older than 3, and the held 3 and 4 prove the overlap. In the
// second case all held events are older than 5, so nothing shows that the pages meet.
it.each([
  ["joins the older pages that were read", [1, 2, 3, 4], [3, 4, 5], [1, 2, 3, 4, 5], 0],
  ["lets them go when moves between are missing", [1, 2], [5, 6], [5, 6], 5],
  ["is all that there is when the moves are not kept", [1, 2], [], [], null],
])("the newest page %s", (_, before, newest, after, cursor) => {
  // None of these pages has the cursor 0, so getting 0 back means that the held cursor was kept.
  const held: HeldHistory = { events: page(before).events, cursor: 0, summaryOnly: false };
  const now = withNewest(held, page(newest));
  expect(now.events.map(({ seq }) => seq)).toEqual(after);
  expect(now.cursor).toBe(cursor);
});

it("explains after an unrated match that only its result is stored", () => {
  const kept = (archived: boolean, status: string) =>
    withNewest(null, page([], { archived, status })).summaryOnly;
  expect([kept(false, "active"), kept(false, "finished"), kept(true, "finished")]).toEqual([
    false,
    true,
    false,
  ]);
});
