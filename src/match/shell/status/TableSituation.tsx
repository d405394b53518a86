import { memo } from "react";
import { useOptionalSettings } from "@/account/settings/useSettings";
import { isolateText } from "@/core/format";
import { useTranslation } from "@/i18n/useTranslation";
import { MAX_MISSED_TURNS } from "@/runtime/rules/state";
import { readsSame } from "@/ui/foundations/readsSame";
import type { TableFacts } from "../tableFacts";
import { GuidanceTip } from "../tips/GuidanceTip";
import { GameStatusBar } from "./GameStatusBar";
import { LateAnnouncer } from "./LateAnnouncer";
import { turnLabel } from "./statusLine";

interface TableSituationProps {
  facts: TableFacts;
  seatColors: readonly string[];
  hasTips: boolean;
  /** Replaces the content of the line. */
  meanwhile: string | null;
  /** The final position is being shown: the line doesn't name the result yet. */
  inFinale: boolean;
  /** False for spectators, who get no tips. */
  plays: boolean;
  shared: boolean;
  guidanceBlocked: boolean;
  turnSeconds: number;
  race: boolean;
  corners: boolean;
  isBusy: () => boolean;
}

/** The line above the board: the status of the game, or a tip. */
export const TableSituation = memo(function TableSituation({
  facts,
  seatColors,
  hasTips,
  meanwhile,
  inFinale,
  plays,
  shared,
  guidanceBlocked,
  turnSeconds,
  race,
  corners,
  isBusy,
}: TableSituationProps) {
  const { t } = useTranslation();
  const guided = useOptionalSettings()?.settings.appearance.guidance !== "off";
  const { seats, withdrawn, myTurn, deadline } = facts;
  const finished = facts.outcome !== null;
  const activeCount = seats.filter((seat) => seat.active).length;

  const reserve = guided && plays && hasTips;
  // A bot is playing a turn that someone at this device has missed.
  const isMissed = shared && seats.some((seat) => seat.thinking);
  const toMove = myTurn || (shared && activeCount > 0 && !isMissed);
  const mayHelp = guided && toMove && !guidanceBlocked && !finished && !withdrawn;
  const tip = mayHelp ? facts.tip : null;
  const isLastChance =
    myTurn && seats.some((seat) => seat.isYou && seat.missedTurns === MAX_MISSED_TURNS - 1);
  const status = finished
    ? facts.status
    : withdrawn
      ? { text: t("match.withdrawn"), tone: "idle" as const }
      : isLastChance
        ? { text: t("match.lastChance"), tone: "alert" as const }
        : isMissed
          ? null
          : facts.status;
  // Seats at the corners already show whose turn it is, so the line is only for screen readers.
  const unseen = corners && activeCount === 1 && !status && !tip && !reserve && !finished;

  const turn = finished ? null : turnLabel({ seats, isYourTurn: myTurn, race });
  const isPassing = inFinale || meanwhile !== null;
  const passing = meanwhile === null ? null : { text: meanwhile, tone: "idle" as const };
  const standing = [
    turn && t(turn.textKey, { name: isolateText(turn.name ?? "") }),
    myTurn && !finished && status?.tone === "alert" && !status.isMove && status.text,
  ];

  return (
    <div className={unseen ? (isPassing ? "game-match-passing" : "sr-only") : "game-match-turn"}>
      <LateAnnouncer moves={facts.moves} lines={facts.spoken} standing={standing} isBusy={isBusy} />
      <GuidanceTip
        tip={tip}
        quiet={status?.tone === "alert"}
        reserve={reserve}
        clock={deadline === null ? undefined : { deadline, turnSeconds }}
      >
        {(shownTip) => (
          <GameStatusBar
            seats={isPassing ? [] : seats}
            seatColors={seatColors}
            isYourTurn={myTurn && !isPassing}
            finished={finished && !isPassing}
            status={isPassing ? passing : status}
            tip={isPassing ? null : shownTip}
            race={race}
          />
        )}
      </GuidanceTip>
    </div>
  );
}, readsSame);
