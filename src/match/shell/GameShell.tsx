import type { ReactNode } from "react";
import { useTranslation } from "react-i18next";
import type { TableOutcome, TablePresence, TablePresentation } from "@/runtime/contract";
import type { DeviceProfile } from "@/runtime/device/profiles";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { IconButton } from "@/ui/buttons/IconButton";
import type { MatchSeat } from "../matchSeat";

/** What the route offers beside the result. */
export interface ResultSlots {
  mode: "ranked" | "friendly" | "bot" | "local" | "watch";
  /** The way on that is offered first. */
  next?: ReactNode;
  /** Whether `next` is the main thing to do; it is when left out. */
  primary?: boolean;
  exits?: ReactNode;
  receipts?: ReactNode;
}

export interface GameShellProps {
  profile: Pick<DeviceProfile, "id" | "names" | "turnSeconds" | "turnModel"> & {
    capacity: Pick<DeviceProfile["capacity"], "teamSizes">;
    presentation: Pick<DeviceProfile["presentation"], "handoverMs" | "supportsRematch">;
  };
  /** Null while the table boots. */
  adapter: TablePresentation | null;
  state: GameState | null;
  roster: readonly MatchSeat[];
  /** Null for a spectator and on a shared device. */
  myUserId: PlayerId | null;
  presence: TablePresence;
  deadline: number | null;
  turnSeconds?: number;
  missedTurns: Readonly<Record<PlayerId, number>>;
  matchId: string;
  seq: number;
  presentationSeq?: number;
  guidanceBlocked?: boolean;
  canTimeline?: boolean;
  canSurrender?: boolean;
  canModeratePlayers?: boolean;
  showPresence?: boolean;
  /** The seat in the bottom row. */
  anchorUserId?: PlayerId | null;
  onHelp?: () => void;
  onOpenOptions?: () => void;
  optionsOpen?: boolean;
  onSurrender: () => void;
  onLeave: () => void;
  onChangeGame?: () => void;
  result?: ResultSlots;
  outcomeOverride?: TableOutcome | null;
  thinkingPlayers?: readonly PlayerId[];
  /** The place of the game's board. */
  children: ReactNode;
}

/** The frame around every table: seats, status, result and the bar of things to do. */
export function GameShell({
  adapter,
  state,
  outcomeOverride,
  result,
  onHelp,
  onOpenOptions,
  optionsOpen,
  children,
}: GameShellProps) {
  const { t } = useTranslation();
  const status = state && adapter?.status(state);
  return (
    <div className="game-match-layout flex min-h-0 flex-1 flex-col" data-testid="game-shell">
      <p role="status" className="text-center text-ds-sm">
        {outcomeOverride ? t("match.finished") : status?.text}
      </p>
      <div className="game-match-board min-h-0 flex-1">{children}</div>
      {outcomeOverride && result?.next}
      <nav aria-label={t("match.actions")} className="flex justify-center gap-2">
        {onHelp && !outcomeOverride && (
          <IconButton icon="info" label={t("match.rules")} onClick={onHelp} />
        )}
        <IconButton
          icon="more"
          label={t("match.more")}
          expanded={optionsOpen}
          onClick={onOpenOptions}
        />
      </nav>
    </div>
  );
}
