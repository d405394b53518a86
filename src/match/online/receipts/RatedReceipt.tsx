/*
 * Shows a rated match's receipt as a summary that gives way to the details of one cell. The result
 * panel's context holds which cell is open, and both views read the same receipt. The summary is
 * only hidden meanwhile, so its cells keep the elements that focus returns to, and the line below
 * them keeps a confirmed claim.
 */
import "./receipts.css";
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { useResultPanel } from "@/match/shell/result/resultPanelContext";
import { useMissions } from "@/season/useMissions";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { DailyStreakClaim } from "./DailyStreakClaim";
import { type ReceiptCellKey, ReceiptCells } from "./ReceiptCells";
import { ReceiptHighlight } from "./ReceiptHighlight";
import { RewardSections } from "./RewardSections";
import { RewardStatus } from "./RewardStatus";
import { chooseRewardHighlight } from "./rewardHighlight";
import { useAscentContext } from "./useAscentContext";
import { type MatchReceipt, useMatchReceipt } from "./useMatchReceipt";
import { useReceiptViewBeacon } from "./useReceiptViewBeacon";

/** The rewards of a rated match: a row of numbers, each of which opens its details. */
export function RatedReceipt({ matchId }: { matchId: string }) {
  const { t } = useTranslation();
  const receipt = useMatchReceipt(matchId);
  const seen = useReceiptViewBeacon(receipt);
  const { details, openDetails, closeDetails } = useResultPanel();
  const open = details as ReceiptCellKey | null;
  // Filled by the cells as they mount. A ref serves here because recording an element needs no new
  // render.
  const cells = useRef(new Map<ReceiptCellKey, HTMLElement>());
  const title = useRef<HTMLHeadingElement>(null);
  const lastOpen = useRef<ReceiptCellKey | null>(null);

  // Runs after the DOM has changed, when the title exists or the summary is visible again and can
  // take focus. Opening "xp" focuses its title and stores "xp"; closing finds that key, focuses
  // the cell and stores null. On a first render with nothing open, both are null and focus stays
  // where it was.
  useLayoutEffect(() => {
    if (open) {
      title.current?.closest("section")?.scrollIntoView({ block: "start" });
      title.current?.focus({ preventScroll: true });
    } else if (lastOpen.current) {
      cells.current.get(lastOpen.current)?.focus();
    }
    lastOpen.current = open;
  }, [open]);

  return (
    <div ref={seen} className="match-receipt">
      <div className="match-receipt__summary" hidden={open !== null}>
        <ReceiptCells receipt={receipt} open={openDetails} elements={cells.current} />
        <SummaryLine receipt={receipt} />
      </div>
      {open && (
        <div className="match-receipt__details">
          <Button
            size="sm"
            variant="ghost"
            icon={<Icon name="arrowPrev" size="sm" />}
            onClick={closeDetails}
          >
            {t("matchRewards.summary")}
          </Button>
          <RewardStatus receipt={receipt} />
          <RewardSections receipt={receipt} focus={open} titleRef={title} />
        </div>
      )}
    </div>
  );
}

/**
 * The one line below the cells: progress, a reason for no rewards, the daily claim or the
 * highlight.
 */
function SummaryLine({ receipt }: { receipt: MatchReceipt }) {
  const { t } = useTranslation();
  const { rewards, rank, failed, offline, unavailable } = receipt;
  const context = useAscentContext(rank?.ascent ?? null);
  const missions = useMissions();
  const { data } = missions;

  function line(): ReactNode {
    if (!rewards) return <p role="status">{t("matchRewards.calculating")}</p>;
    // A reason without a text gives an empty paragraph instead of a raw key.
    if (rewards.state === "none")
      return <p>{t(`matchRewards.reason.${rewards.reason}`, { defaultValue: "" })}</p>;
    const highlight = chooseRewardHighlight(rank, rewards, context);
    // A heading alone would look unfinished while the daily reward is awaited.
    const isEmpty = highlight === null && missions.loading;
    const fallback = isEmpty ? null : <ReceiptHighlight highlight={highlight} />;
    return <DailyStreakClaim missions={missions} fallback={fallback} />;
  }

  // The cells above already explain these states, so the line would add nothing.
  if (!rewards && (failed || offline || unavailable)) return null;
  // The daily reward arrives late, and must not move what is above it.
  const mayClaim = data === null || data.streak?.claimedToday === false;
  // Space is reserved while the missions are unknown or today's reward is unclaimed. A false value
  // becomes undefined, since React would otherwise write the attribute as "false" and leave it
  // present.
  return (
    <div className="match-receipt__line" data-reserved={mayClaim || undefined}>
      {line()}
    </div>
  );
}
