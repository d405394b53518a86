/*
 * Lets tests run a table without a real engine or server. `testHost` builds a host whose callbacks
 * are captured when the table subscribes; tests then push states and events through them and
 * settle sent moves by hand. Effects are read from plain records: `heard` on the table,
 * `hostCalls` on the host, and mocks on the scene. `mountWithoutEngine` joins a given game's table
 * to such a host and unmounts it when the test ends.
 */
import { type Mock, onTestFinished, vi } from "vitest";
import { fetchLateModules } from "@/core/defer/lateModule";
import type {
  GameEvent,
  GameHost,
  HostMatch,
  IntentAnswer,
  ShellConfig,
  StateMeta,
  TableModule,
  TablePresentation,
} from "../contract";
import type { GameState } from "../rules/state";
import { BaseGameModule } from "./baseGameModule";

// Loaded in advance: tests control the time, but not the duration of downloads.
await fetchLateModules();

/**
 * The host's `t` returns any key that isn't listed here unchanged, so tests can compare keys
 * instead of translations.
 */
const TEXTS: Record<string, string> = { "ui.rules.body": "<b>rules</b>" };

/** For tests: a table for two players without a board, which records its callbacks in `heard`. */
export class TestTable extends BaseGameModule {
  /**
   * Entries are in call order, with a tag or sound key first and any arguments after it.
   */
  readonly heard: unknown[][] = [];

  shellConfig(): ShellConfig {
    return {
      boardWidth: 400,
      boardHeight: 400,
      assetBase: "/game-assets/test/",
      sfxFiles: {},
      seatColors: ["#f00", "#00f"],
      seatDark: ["#800", "#008"],
      dockHtml: '<button type="button" data-action="resign">x</button>',
    };
  }

  createGame(board: HTMLElement) {
    board.append(document.createElement("canvas"));
    // Only these two members exist; the cast hides that from the type checker.
    const game = { events: null, destroy: () => this.heard.push(["destroyed"]) };
    return game as unknown as ReturnType<BaseGameModule["createGame"]>;
  }

  handleState(state: GameState): void {
    this.state = state;
  }

  handleEvent(event: GameEvent): void {
    if (event.type === "illegal_move") this.refuse(event);
  }

  override presentation(): TablePresentation {
    return {
      ...this.presentationBase(),
      seats: () => [1, 2].map((playerId, seat) => ({ seat, playerId })),
      // Seats count from zero and players from one: turn 2 gives seat 1, and anything else, even
      // null, gives seat 0.
      activeSeats: (state) => [(state as GameState).turn === 2 ? 1 : 0],
      status: () => null,
      outcome: (state) => {
        const { winner } = state as GameState;
        // Only the winner counts: a finished phase without one still gives null.
        return winner === 1 ? { ranking: [1, 2] } : winner === 2 ? { ranking: [2, 1] } : null;
      },
    };
  }

  override onSettled(...settled: unknown[]): void {
    this.heard.push(["settled", ...settled]);
  }

  override onLockExpired(): void {
    this.heard.push(["taken back"]);
  }

  override cueSfx(key: string): void {
    this.heard.push([key]);
  }
}

/** Mounts a game's table without its engine until the test ends. The scene only records calls. */
export async function mountWithoutEngine<Module extends TableModule & { scene: unknown }>(
  table: Module,
  options?: Parameters<typeof testHost>[0],
) {
  const calls: Record<string, Mock> = {};
  const scene = new Proxy(calls, {
    get(made, name: string) {
      // A mock is truthy, so without this the scene would seem busy all the time.
      if (name === "busy" && !made[name]) return false;
      // The first read creates the mock and later reads return the same one, so a test can inspect
      // what the table called.
      made[name] ??= vi.fn();
      return made[name];
    },
  });
  const createGame = (board: HTMLElement) => {
    board.append(document.createElement("canvas"));
    table.scene = scene;
    return { events: null, destroy() {} };
  };
  const play = testHost(options);
  // Registered before mounting, so cleanup also runs if `mount` throws.
  onTestFinished(() => table.unmount());
  // An own property shadows the class's `createGame`, so it must be set before `mount` runs.
  await Object.assign(table, { createGame }).mount(play.host);
  return { table, scene, ...play };
}

/** Presses the element as a finger does. `click()` counts as input without a press. */
export function tap(element: Element, place: PointerEventInit = {}): void {
  element.dispatchEvent(new PointerEvent("pointerdown", { bubbles: true, ...place }));
  element.dispatchEvent(new MouseEvent("click", { bubbles: true, detail: 1, ...place }));
}

/** A host that the test controls: it delivers states, raises events and settles the answers. */
export function testHost(options: Partial<GameHost> & { me?: Partial<HostMatch> } = {}) {
  const { me, ...members } = options;
  // Presses far away, so that a test's first press isn't the second half of a double tap.
  for (const clientX of [-1000, -2000]) {
    window.dispatchEvent(new PointerEvent("pointerdown", { clientX }));
  }
  const hostCalls: unknown[][] = [];
  // One entry per sent move, oldest first. Each promise stays pending until the test settles it.
  const answers: { resolve(answer: IntentAnswer): void; reject(): void }[] = [];
  // Does nothing until the table subscribes, so states delivered earlier are lost silently.
  let deliver: (state: GameState, meta: StateMeta) => void = () => {};
  let raise: (event: GameEvent) => void = () => {};
  const host: GameHost = {
    container: document.body.appendChild(document.createElement("div")),
    match: {
      id: "m",
      gameId: "test",
      players: [
        { id: 1, name: 'Sara "<i>"', seat: 0 },
        { id: 2, name: "Omid", seat: 1 },
      ],
      myPlayerId: 1,
      ...me,
    },
    locale: "fa",
    dir: "rtl",
    chrome: "platform",
    t: (key) => TEXTS[key] ?? key,
    sendIntent: (intent, seq) => {
      hostCalls.push(["intent", intent.type, seq]);
      return new Promise((resolve, reject) => answers.push({ resolve, reject }));
    },
    refreshPresentation: () => hostCalls.push(["refresh"]),
    resync: async () => "unchanged",
    haptic: (kind) => hostCalls.push(["haptic", kind]),
    onState(callback) {
      deliver = callback;
      // Only records the call; `deliver` still reaches the old callback afterwards.
      return () => hostCalls.push(["unsubscribed"]);
    },
    onEvent(callback) {
      raise = callback;
      return () => hostCalls.push(["unsubscribed"]);
    },
    onExit: () => hostCalls.push(["exit"]),
    dialogChanged: (open) => hostCalls.push(["dialog", open]),
    ...members,
  };
  return {
    host,
    hostCalls,
    answers,
    // Each state starts from `FRESH`, not from the last one: after `{ turn: 2 }`, delivering `{
    // moveNumber: 1 }` has turn 1 again.
    deliver: (state: Partial<GameState> = {}, meta: Partial<StateMeta> = {}) =>
      deliver({ ...FRESH, ...state }, { seq: 1, deadline: null, turnSeconds: 0, ...meta }),
    raise: (event: GameEvent) => raise(event),
  };
}

/**
 * Copied only one level deep, so the `players` array is shared by deliveries and must not be
 * changed in place.
 */
const FRESH: GameState = {
  players: [1, 2],
  turn: 1,
  phase: "playing",
  moveNumber: 0,
  moveSeq: 0,
  winner: null,
  endReason: null,
};
