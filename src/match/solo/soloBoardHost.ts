import { reportCrash } from "@/core/reportCrash";
import { translate, translation } from "@/i18n/translation";
import type { GameHost } from "@/runtime/contract";
import type { SoloHost } from "@/runtime/solo/soloHost";
import { pageServices } from "../loader/pageServices";

export interface BoardSetting {
  gameId: string;
  /** The board's place inside the screen. */
  container: HTMLElement;
  onExit(): void;
  onNewGame(): void;
  /** The game has opened a dialog of its own, or closed the last. */
  onDialog(open: boolean): void;
}

/** What a game's board finds around it when it is played alone. */
export function soloBoardHost(
  { gameId, container, onExit, onNewGame, onDialog }: BoardSetting,
  onBoardFailure: (error: unknown) => void,
  run: SoloHost,
  setMusic: (src: string | null) => void,
  refreshPresentation: () => void,
): GameHost {
  const { language, dir } = translation.get();
  return {
    ...pageServices(`${gameId}-solo`),
    container,
    mode: "solo",
    chrome: "platform",
    locale: language,
    dir,
    match: {
      id: `solo:${gameId}`,
      gameId,
      myPlayerId: 1,
      players: [{ id: 1, seat: 0, name: translate("solo.you") }],
    },
    sendIntent: async (intent, commandSeq) => run.sendIntent(intent, commandSeq),
    onState: (callback) =>
      run.onState((state, meta) => {
        try {
          callback(state, meta);
        } catch (error) {
          // One state that cannot be drawn must not hold up the game.
          reportCrash(error, { boundary: "solo" });
        }
      }),
    onEvent: () => () => {},
    soloLifecycle: run.lifecycle,
    ...(run.simulation && { simulation: run.simulation }),
    setMusic,
    refreshPresentation,
    dialogChanged: onDialog,
    onBoardFailure,
    onExit,
    onRematch: onNewGame,
  };
}
