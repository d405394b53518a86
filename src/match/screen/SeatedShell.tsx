/*
 * Feeds the changing view of a seated table into GameShell. The props that don't depend on a move
 * pass straight through, while the state, the deadline, the missed turns and the outcome come from
 * the view. On a shared device, where myUserId is null, the player whose turn it is takes the
 * place of the fixed player.
 */
import { useStoreAfterPaint } from "@/core/defer/useStoreAfterPaint";
import { useTranslation } from "@/i18n/useTranslation";
import type { TableOutcome, TablePresentation } from "@/runtime/contract";
import type { LocalResult } from "../device/localTable";
import type { SeatedView } from "../device/seatedView";
import { GameShell, type GameShellProps } from "../shell/GameShell";
import type { ShownSeats } from "./useSeatedTable";

/**
 * The omitted props are worked out from the view, so a caller cannot set them as well.
 */
interface SeatedShellProps
  extends Omit<GameShellProps, "adapter" | "state" | "deadline" | "missedTurns"> {
  view: ShownSeats<unknown>["view"];
}

/** Subscribes to each move here, so that the screen around it doesn't render again. */
export function SeatedShell({ view, guidanceBlocked, ...shell }: SeatedShellProps) {
  const game = useStoreAfterPaint(view);
  // Rested time is added to the deadline: 10000 with 2500 of rest gives 12500. Without a deadline
  // the value passes through unchanged. Guidance is also blocked while the view is revealing.
  return (
    <GameShell
      {...shell}
      adapter={shell.myUserId === null ? withOneActiveSeat(game) : game.presentation}
      state={game.state}
      anchorUserId={shell.myUserId ?? game.turnSeat}
      deadline={game.deadline && game.deadline + game.restedMs}
      missedTurns={game.missedTurns}
      thinkingPlayers={game.thinking}
      outcomeOverride={useOutcome(game.result)}
      guidanceBlocked={guidanceBlocked || game.revealing}
    />
  );
}

/** If several seats may act at once, only the one that holds the shared device can. */
function withOneActiveSeat({ presentation, state }: SeatedView): TablePresentation | null {
  return (
    presentation && {
      ...presentation,
      // With turn 2 the active seats 0 and 1 shrink to seat 1, because 1 + 1 is 2. Without a state
      // no seat matches and the list is empty.
      activeSeats: (shown) =>
        presentation.activeSeats(shown).filter((seat) => seat + 1 === state?.turn),
    }
  );
}

function useOutcome(result: LocalResult | null): TableOutcome | null {
  // Called before the early return, so that the order of hooks is the same with and without a
  // result.
  const { t } = useTranslation();
  if (!result) return null;
  const { rankings, draw, tiers, reason } = result;
  // Empty tiers and a missing reason are left out entirely, not passed as empty values.
  return {
    ranking: rankings,
    draw,
    ...(tiers.length > 0 && { tiers }),
    ...(reason && { subtitle: t(`match.result.reason.${reason}`) }),
  };
}
