import { useStoreAfterPaint } from "@/core/defer/useStoreAfterPaint";
import { useTranslation } from "@/i18n/useTranslation";
import type { TableOutcome } from "@/runtime/contract";
import type { LocalResult } from "../device/localTable";
import { GameShell, type GameShellProps } from "../shell/GameShell";
import type { ShownSeats } from "./useSeatedTable";

interface SeatedShellProps
  extends Omit<GameShellProps, "adapter" | "state" | "deadline" | "missedTurns"> {
  view: ShownSeats<unknown>["view"];
}

/** Follows the game move by move, while the screen around it stays as it is. */
export function SeatedShell({ view, guidanceBlocked, ...shell }: SeatedShellProps) {
  const game = useStoreAfterPaint(view);
  return (
    <GameShell
      {...shell}
      adapter={game.presentation}
      state={game.state}
      anchorUserId={shell.myUserId ?? game.turnSeat}
      deadline={game.deadline}
      missedTurns={game.missedTurns}
      thinkingPlayers={game.thinking}
      outcomeOverride={useOutcome(game.result)}
      guidanceBlocked={guidanceBlocked || game.revealing}
    />
  );
}

function useOutcome(result: LocalResult | null): TableOutcome | null {
  const { t } = useTranslation();
  if (!result) return null;
  const { rankings, draw, tiers, reason } = result;
  return {
    ranking: rankings,
    draw,
    ...(tiers.length > 0 && { tiers }),
    ...(reason && { subtitle: t(`match.result.reason.${reason}`) }),
  };
}
