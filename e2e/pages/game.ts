import { botLoaders, deviceLoaders, gameLoaders } from "@/catalog/loaders";
import { addTexts, setLanguage, translate } from "@/i18n/translation";
import { createBotRunner } from "@/runtime/bots/runner";
import type { BotLevel, BotRequest } from "@/runtime/bots/strategy";
import type { GameEvent, GameHost, StateMeta, TableModule } from "@/runtime/contract";
import { DEVICE_PROFILES } from "@/runtime/device/profiles";
import { applySeatAction } from "@/runtime/device/seatAction";
import { openRandomStream } from "@/runtime/random";
import type { GameState } from "@/runtime/rules/state";
import standaloneEn from "@/runtime/table/standalone/standaloneTexts.en";
import standaloneFa from "@/runtime/table/standalone/standaloneTexts.fa";

/*
 * The workshop of a game's board: `game.html?game=hex&lang=en` opens it for its players on one
 * device, and `gameTable.show` puts it into any position.
 */

const query = new URLSearchParams(location.search);
const gameId = query.get("game") ?? "tictactoe";
const locale = query.get("lang") === "en" ? "en" : "fa";
/** The player that this device plays, in place of both. */
const me = query.has("me") ? Number(query.get("me")) : null;

const NAMES = ["نگار", "Omid", "سارا", "Kian"];
const seats = DEVICE_PROFILES[gameId]?.botSeatCounts[0] ?? 2;
const players = Array.from({ length: seats }, (_, seat) => ({
  id: seat + 1,
  name: NAMES[seat] ?? `${seat + 1}`,
  seat,
}));

async function openGame() {
  const [{ default: game }, { default: rules }] = await Promise.all([
    gameLoaders[gameId]!(),
    deviceLoaders[gameId]!(),
  ]);
  const texts = game.translations[locale];
  addTexts(locale, typeof texts === "function" ? await texts() : texts);
  addTexts(locale, { fa: standaloneFa, en: standaloneEn }[locale]);
  setLanguage(locale);

  const stream = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const ids = players.map(({ id }) => id);
  let state: GameState = rules.initialState(ids, {}, stream.random);
  let deliver: (state: GameState, meta: StateMeta) => void = () => {};
  let raise: (event: GameEvent) => void = () => {};
  const meta = () => ({ seq: state.moveSeq, deadline: null, turnSeconds: 0 });

  const host: GameHost = {
    container: document.getElementById("table")!,
    match: {
      id: "workshop",
      gameId,
      players,
      myPlayerId: me,
    },
    locale,
    dir: locale === "fa" ? "rtl" : "ltr",
    chrome: query.get("chrome") ?? "platform",
    t: (key, options = {}) => translate(key, options),
    async sendIntent(intent, answers) {
      const actor = me ?? state.turn ?? 1;
      const answer = applySeatAction(rules, state, stream, actor, intent, Date.now());
      if (answer.outcome === "refused") {
        raise({ type: "illegal_move", payload: { key: answer.key } });
        return "refused";
      }
      if (answer.outcome === "applied") state = answer.state;
      deliver(state, { ...meta(), answers });
      return "accepted";
    },
    refreshPresentation: () => {},
    haptic: () => {},
    onState(callback) {
      deliver = callback;
      callback(state, meta());
      return () => {};
    },
    onEvent(callback) {
      raise = callback;
      return () => {};
    },
    onExit: () => {},
    onRematch: () => {},
  };

  const table: TableModule = game.createModule();
  await table.mount(host);
  return {
    table,
    state: () => state,
    /** Changes the position as if it had come from the referee. */
    show(changes: Partial<GameState>) {
      state = rules.readState({ ...state, ...changes })!;
      deliver(state, meta());
    },
    /** What the bot would play here: thought out in its worker, and once more on the page. */
    async botMoves(level: BotLevel) {
      const { default: bot } = await botLoaders[gameId]!();
      const playerId = rules.currentActors(state)[0]!;
      const request: BotRequest = {
        ...{ gameId, matchId: "workshop", seq: state.moveSeq, playerId, state, level },
        ...{ seat: state.players.indexOf(playerId), budgetMs: 5000, nodeBudget: 10_000, seed: 7 },
      };
      const troubles: string[] = [];
      const runner = createBotRunner(bot, ({ reason }) => troubles.push(reason));
      const inWorker = await runner.decide(request);
      runner.dispose();
      const onPage = (await bot.decide())(request);
      return { inWorker, onPage, troubles };
    },
  };
}

export type GameTable = Awaited<ReturnType<typeof openGame>>;
Object.assign(window, { gameTable: await openGame() });
