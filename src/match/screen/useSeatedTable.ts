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

/** A table with several seats on screen. */
export interface ShownSeats<Game> extends ShownTable<SeatedTable<Game>> {
  /** All that is shown of the game: something new with each move, for whoever draws that. */
  view: SeatedTable<Game>["view"];
  steps: CostlySteps<SeatedStep>;
}

interface SeatedSource<Game> extends Pick<Opening, "startOver"> {
  gameId: string;
  mode: "bot" | "local";
  /** Asked at each beginning. */
  kind(): SeatedKind<Game>;
  /** In the language on screen, whenever it is asked. */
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
      // The board's files come while the rules do.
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
    if (step === "newGame") return !isOver && status !== "invalid" && status !== "outdated";
    const isAtRisk = status === "ready" && !isOver && save === "unavailable";
    // Nobody is held up by a question that cannot be shown.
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
