// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { deviceLoaders, gameLoaders } from "@/catalog/loaders";
import { createManualClock } from "@/core/manualClock";
import type { ApiResult } from "@/core/requests/request";
import { DEVICE_PROFILES } from "@/device/profiles";
import rules, { type QuoridorState } from "@/games/quoridor/rules";
import { QuoridorModule } from "@/games/quoridor/table/table";
import type { StateMeta } from "@/runtime/contract";
import { openRandomStream } from "@/runtime/random";
import { actionCount } from "@/runtime/rules/legalActions";
import type { GameMove, GameState } from "@/runtime/rules/state";
import { anyMove } from "@/runtime/rules/testMoves";
import { publicView, viewFor } from "@/runtime/rules/views";
import type { BoardModule } from "@/runtime/table/boardModule";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { openRandomGame } from "../device/testRandomGame";
import { createMatchFeed } from "./matchFeed";
import { createServerClock } from "./serverClock";
import { createMoveSubmitter } from "./submitMove";
import { createChannels } from "./testChannels";

/**
 * The fixed words make each run draw the same numbers.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/** Two players at a table. The test sets the delay of the moves. */
async function openTable() {
  const clock = createManualClock();
  const channels = createChannels();
  // Gives the first turn to player 1, whose table this is, whatever the initial state says.
  const start = { ...rules.initialState([1, 2], {}, random), turn: 1 } as QuoridorState;
  // The states after the own move and after the reply. With the start at seq 5, the test sends
  // them as seq 6 and 7.
  const mine = rules.applyMove(start, 1, { type: "move", row: 7, col: 4 }, random);
  const theirs = rules.applyMove(mine, 2, { type: "move", row: 1, col: 4 }, random);
  // Both are placeholders at first: `answer` becomes the resolver of the move's request, and
  // `show` the table's callback for new states.
  let answer: (result: ApiResult) => void = () => {};
  let show: (state: unknown, meta: StateMeta) => void = () => {};
  const ignore = () => {};
  // Status 0 stands for no response. The feed's own reads thus bring no state, and only the
  // channel and the answer to the move can.
  const unanswered = (async () => ({ ok: false, status: 0 })) as never;
  const feed = createMatchFeed(
    {
      matchId: "7",
      serverClock: createServerClock(clock, unanswered),
      echo: channels.echo,
      snapshot: { state: start, seq: 5, status: "active", players: [] },
      readPosition: rules.readState,
      myUserId: 1,
      onState: (state, meta) => show(state, meta),
      onEvent: ignore,
      onEnded: ignore,
      onSeatsChanged: ignore,
      onMissedTurns: ignore,
    },
    { clock, request: unanswered },
  );
  const sendIntent = createMoveSubmitter(
    {
      matchId: "7",
      feed,
      hiddenInformation: false,
      seen: () => ({ seq: feed.current().meta.seq }),
      onIllegal: ignore,
      onWithdrawn: ignore,
      notify: ignore,
    },
    { clock, request: (() => new Promise((resolve) => (answer = resolve))) as never },
  );
  const { table, scene } = await mountWithoutEngine(new QuoridorModule(), {
    sendIntent,
    // Hands the table the feed's current state at once, and later ones through `show`.
    onState(callback) {
      show = callback;
      const { state, meta } = feed.current();
      callback(state, meta);
      return ignore;
    },
  });
  let isOpen = false;
  const applyHints = ({ interactive }: { interactive: boolean }) => {
    isOpen = interactive;
  };
  // Replaced along with `applyHints`, because the hints can also arrive together with a state.
  // `isOpen` then reflects the latest of either.
  const applyState = (_state: unknown, _animate: boolean, hints: never) => applyHints(hints);
  Object.assign(scene, { applyHints, applyState });
  return {
    table,
    channels,
    mine,
    theirs,
    // Looks up `answer` when called. Returning the variable itself would hand out the empty
    // placeholder.
    answer: (result: ApiResult) => answer(result),
    isOpen: () => isOpen,
  };
}

it("unlocks the board if the opponent's next move arrives before the response to the own one", async () => {
  const { table, channels, mine, theirs, answer, isOpen } = await openTable();
  table.onCellTap(7, 4);
  expect(isOpen()).toBe(false);
  // The reply at seq 7 overtakes the response at seq 6. The older state must neither set the table
  // back nor leave it locked.
  channels.say(".state.updated", { state: theirs, seq: 7 });
  answer({ ok: true, status: 200, data: { state: mine, seq: 6 } });
  // A timer runs after the promise callbacks that are already queued, so the answer has been
  // processed before the checks.
  await new Promise((settled) => setTimeout(settled));
  // Two moves are on the board; 1 would mean that the late response had replaced the newer state.
  expect(table.state?.moveSeq).toBe(2);
  expect(isOpen()).toBe(true);
  expect(table.els.hud?.textContent).not.toContain("ui.sending");
});

it.each(Object.keys(gameLoaders).filter((gameId) => deviceLoaders[gameId]))(
  "%s unlocks when the live channel delivers the move, without its response",
  async (gameId) => {
    const { default: rules } = await deviceLoaders[gameId]!();
    const { createModule } = (await gameLoaders[gameId]!()).default;
    const { botSeatCounts, hiddenInformation } = DEVICE_PROFILES[gameId]!;
    // The smallest table that the game's profile allows for bots.
    const seats = Math.min(...botSeatCounts);
    const players = Array.from({ length: seats }, (_, seat) => ({ id: seat + 1, name: "", seat }));
    const { table, scene, deliver } = await mountWithoutEngine(
      createModule() as BoardModule<GameState, never>,
      { me: { gameId, players } },
    );
    // Makes any wait for the scene end at once, as no engine runs here to finish an animation.
    Object.assign(scene, { whenSettled: async () => true });
    const game = openRandomGame(rules, seats, 1);
    // Delivers the game's state as the public view and, for games with hidden information, player
    // 1's own view after it. Between the two, the table may still show the older state.
    const push = () => {
      const { state } = game.table.snapshot();
      const meta = { deadline: Date.now() + 30_000 };
      deliver(publicView(rules, state), meta);
      // A tap may only follow a state that the table shows.
      const isOutdated = table.state!.moveSeq !== state.moveSeq;
      // While the table is behind the game, it must not accept a move, since the move would be
      // based on an outdated position.
      expect(isOutdated && table.mayAct(table.state!)).toBe(false);
      if (hiddenInformation) deliver(viewFor(rules, state, 1), meta);
    };
    push();
    let moves = 0;
    for (let step = 0; step < 50 && !game.table.isFinished(); step++) {
      const { actors } = game.table.current();
      const legal = game.table.legalActions(1);
      const mayPlay = actors.includes(1) && actionCount(legal) > 0;
      const move = mayPlay && anyMove(legal, game.random);
      // The move is played in the game first, and only an accepted one is sent from the table,
      // which still shows the state before it.
      if (move && game.table.play(1, move).outcome !== "refused") {
        expect(table.send(move as GameMove)).toBe(true);
        moves += 1;
      } else {
        // Advances the game when player 1 can't move or the move was refused.
        game.step();
      }
      push();
      // The pushed state alone must end the wait for the sent move.
      expect(table.pending).toBe(false);
    }
    // Without a single own move, the check for a pending one would prove nothing.
    expect(moves).toBeGreaterThan(0);
  },
);
