import { preloadGameNow } from "@/catalog/preloadGame";
import { createStore } from "@/core/store";
import { useBackQuestion } from "@/navigation/backQuestion";
import type { HostPlayer } from "@/runtime/contract";
import type { Opening } from "../device/openGame";
import type { SeatedKind } from "../device/seatedKind";
import { openSeatedTable, type SeatedTable } from "../device/seatedTable";
import { FIRST_SEATED_VIEW } from "../device/seatedView";
import { LateSeatedSheets } from "./LateSeatedSheets";
import type { SeatedStep, TableExits } from "./tableExits";
import { type CostlySteps, useCostlySteps } from "./useCostlySteps";
import { type ShownTable, useTableSession } from "./useTableSession";

export interface ShownSeats<Game> extends ShownTable<SeatedTable<Game>> {
  /** Changes with each move, so subscribe only where that is drawn. */
  view: SeatedTable<Game>["view"];
  steps: CostlySteps<SeatedStep>;
}

interface SeatedSource<Game> extends Pick<Opening, "startOver"> {
  gameId: string;
  mode: "bot" | "local";
  /** Called for each new game. */
  kind(): SeatedKind<Game>;
  /** Called again whenever names are needed, to use the current language. */
  players(): HostPlayer[];
  exits: TableExits;
}

const NO_SEATS = createStore(FIRST_SEATED_VIEW);

export function useSeatedTable<Game>({
  gameId,
  mode,
  startOver,
  exits,
  ...source
}: SeatedSource<Game>): ShownSeats<Game> {
  const table = useTableSession<SeatedTable<Game>, Opening>({
    gameId,
    mode,
    first: { fresh: false, startOver },
    open(opening, place) {
      // Loads the board's files in parallel with the rules.
      preloadGameNow(gameId);
      return openSeatedTable(source.kind(), { ...opening, ...place, players: source.players });
    },
    onExit: exits.exit,
    onRematch: () => steps.take("newGame"),
  });
  const { status, save } = table;
  const view = table.session?.view ?? NO_SEATS;

  function costs(step: SeatedStep): boolean {
    const isOver = view.get().result !== null;
    if (step === "newGame") return !isOver;
    const isAtRisk = status === "ready" && !isOver && save === "unavailable";
    // Don't ask if the dialog's code hasn't loaded: the player would be stuck.
    return isAtRisk && LateSeatedSheets.isLoaded();
  }
  const steps = useCostlySteps({ ...exits, newGame: table.restart }, costs);
  useBackQuestion(() => {
    const asks = costs("exit");
    if (asks) steps.take("exit");
    return asks;
  });
  return { ...table, view, steps };
}
