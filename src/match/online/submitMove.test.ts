// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { createManualClock, settle } from "@/core/manualClock";
import type { ApiRequestOptions, ApiResult } from "@/core/requests/request";
import { addTexts } from "@/i18n/translation";
import { createMoveSubmitter } from "./submitMove";

/**
 * Builds a submitter whose feed, callbacks and request write to one `log`, so the tests can check
 * the order of effects too. `applies` is what the feed returns for a delivered state.
 */
function openLine(
  answer: () => Promise<Partial<ApiResult>>,
  hiddenInformation = false,
  applies = true,
) {
  const clock = createManualClock();
  const log: string[] = [];
  const submit = createMoveSubmitter(
    {
      matchId: "7",
      feed: {
        deliver(push, { authoritative, answers } = {}) {
          log.push(`state ${push.seq} ${authoritative} #${answers}`);
          return applies;
        },
        async resync(force = false) {
          log.push(force ? "forced read" : "read");
          // After this outcome, `readAgain` adds a plain read in games with hidden information.
          return "unchanged";
        },
      },
      hiddenInformation,
      seen: () => ({ seq: 4, round: 2 }),
      onIllegal: (key) => log.push(`illegal ${key}`),
      onWithdrawn: () => log.push("withdrawn"),
      notify({ messageKey, until }) {
        // The abort is logged as well, to show when the message would be dismissed.
        log.push(messageKey!);
        until?.addEventListener("abort", () => log.push(`no more ${messageKey}`));
      },
    },
    {
      clock,
      request: (async (path: string, { body, keepalive }: ApiRequestOptions) => {
        log.push(`${path} ${JSON.stringify(body)}${keepalive ? " outlives the page" : ""}`);
        // The defaults describe a failure without data, so a case gives only the fields that
        // matter to it.
        return { ok: false, data: null, ...(await answer()) };
      }) as never,
    },
  );
  return { submit, clock, log };
}

async function send(answer: Partial<ApiResult>, hiddenInformation = false, applies = true) {
  const { submit, log } = openLine(async () => answer, hiddenInformation, applies);
  const outcome = await submit({ type: "drop", column: 3 }, 9);
  // Takes the request off the log, so the cases list only what follows the response.
  expect(log.shift()).toBe(
    '/matches/7/moves {"move":{"type":"drop","column":3},"seq":4,"round":2}',
  );
  return [outcome, ...log];
}

const done = { ok: true, status: 200 } as const;
const state = { state: {}, seq: 5 };

// Each row has the end of the test's name, the response, and the outcome followed by the log. `#9`
// is the command number passed to `submit`. The row without `state` and `seq` delivers nothing,
// and shows no message about the forfeit because the match is over anyway. The illegal move's key
// is cut after its first dot, which removes `chess`.
it.each<[string, Partial<ApiResult>, string[]]>([
  ["counts", { ...done, data: state }, ["accepted", "state 5 true #9"]],
  [
    "ends the game",
    { ...done, data: { ...state, result: { finished: true } } },
    ["accepted", "state 5 true #9", "read"],
  ],
  [
    "gives the match up",
    { ...done, data: { ...state, forfeited: true } },
    ["accepted", "state 5 true #9", "matches.errors.forfeited_seat", "withdrawn"],
  ],
  [
    "gives it up and ends it for all",
    { ...done, data: { forfeited: true, result: { finished: true } } },
    ["accepted", "read", "withdrawn"],
  ],
  [
    "is against the rules",
    { status: 422, data: { error: "chess.errors.not_your_turn" } },
    ["refused", "illegal errors.not_your_turn"],
  ],
  [
    "comes from a lost seat",
    { status: 403, data: { message: "matches.errors.forfeited_seat" } },
    ["refused", "withdrawn", "matches.errors.forbidden"],
  ],
  [
    "comes too late",
    { status: 409, data: { message: "matches.errors.unheard" } },
    ["refused", "forced read", "matches.errors.finished"],
  ],
  ["meets a busy server", { status: 503 }, ["refused", "matches.errors.busy"]],
  [
    "is refused with a reason that has a text",
    { status: 429, data: { message: "matches.errors.known" } },
    ["refused", "matches.errors.known"],
  ],
  ["gets no answer", { status: 0 }, ["uncertain"]],
  ["meets a broken server", { status: 500 }, ["uncertain"]],
])("a move that %s", async (_, answer, log) => {
  // Gives a text to `known` alone. `unheard` has none, so that row shows the message for status
  // 409. Status 429 has no message of its own and would otherwise get `NOT_SENT`.
  addTexts("fa", { matches: { errors: { known: "صبر کن" } } });
  expect(await send(answer)).toEqual(log);
});

it("asks the server again if a pushed view of hidden hands may be outdated", async () => {
  // The plain read comes last because it waits for the forced one, while the message doesn't.
  expect(await send({ status: 409 }, true)).toEqual([
    "refused",
    "forced read",
    "matches.errors.finished",
    "read",
  ]);
  // The feed reports that it didn't apply this state, so a forced read follows although the move
  // was accepted.
  expect(await send({ ...done, data: state }, true, false)).toEqual([
    "accepted",
    "state 5 true #9",
    "forced read",
  ]);
});

it("dismisses its message as soon as the player tries again", async () => {
  const answers: Partial<ApiResult>[] = [{ status: 503 }, { ...done, data: state }];
  const { submit, log } = openLine(async () => answers.shift()!);
  await submit({ type: "drop" }, 1);
  expect(log.at(-1)).toBe("matches.errors.busy");
  await submit({ type: "drop" }, 2);
  // Skips the first request and its message. The abort comes before the new request, so the old
  // message is gone while that one is under way.
  expect(log.slice(2)).toEqual([
    "no more matches.errors.busy",
    expect.stringContaining("/moves"),
    "state 5 true #2",
  ]);
});

it("doesn't report the refusal of a move that is no longer awaited", async () => {
  const answers: ((answer: Partial<ApiResult>) => void)[] = [];
  const { submit, clock, log } = openLine(() => new Promise((resolve) => answers.push(resolve)));
  void submit({ type: "paper" }, 1);
  // Aborts the first move's signal, so its refusal below causes a read but no message.
  void submit({ type: "rock" }, 2);
  log.length = 0;
  answers[0]!({ status: 409, data: { message: "matches.errors.stale_round" } });
  await settle();
  // The limit is inclusive: exactly 4000 ms after sending, the second refusal counts as late and
  // `onIllegal` isn't called.
  await clock.advance(4000);
  answers[1]!({ status: 422, data: { error: "rps.errors.already_chosen" } });
  await settle();
  expect(log).toEqual(["forced read"]);
});

it("a move that the table sends while the page closes still reaches the server", async () => {
  // `keepalive` takes the value of `document.hidden` when a move is sent, so the mock must be gone
  // before the second move.
  const hidden = vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  const { submit, log } = openLine(async () => ({ ...done, data: state }));
  await submit({ type: "stop" }, 1);
  hidden.mockRestore();
  await submit({ type: "stop" }, 2);
  expect(log.filter((line) => line.includes("/moves"))).toEqual([
    expect.stringMatching(/ outlives the page$/),
    expect.stringMatching(/}$/),
  ]);
});
