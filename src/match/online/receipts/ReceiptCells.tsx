/*
 * Turns a receipt into a strip of up to four cells with a status note below. The pending flags
 * decide which cells wait, and formatting functions fill those whose data has arrived, so rank and
 * rewards can appear independently. Pressing a cell reports its key to the caller, which also
 * receives the cell's element for later focus.
 */
import type { ComponentProps, ReactNode } from "react";
import { changeDirection, signedAmount } from "@/account/economy/economyFigures";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { tierArtwork } from "@/ui/artwork/rankArtwork";
import { Button } from "@/ui/buttons/Button";
import { ReceiptCell } from "@/ui/hud/ReceiptCell";
import { ReceiptStrip } from "@/ui/hud/ReceiptStrip";
import { Icon } from "@/ui/icons/Icon";
import { StagePicture, useStageName } from "@/ui/ladder/CampBadge";
import { Illustration } from "@/ui/surfaces/Illustration";
import {
  type AscentReceipt,
  ascentChange,
  changedMetres,
  isOnSummit,
  type MatchRewards,
  type RankResult,
} from "./rewardRecords";
import type { MatchReceipt } from "./useMatchReceipt";

/**
 * Derived from the list of cells, so a new entry there also demands a label.
 */
export type ReceiptCellKey = (typeof CELLS)[number];

interface ReceiptCellsProps {
  receipt: MatchReceipt;
  open: (cell: ReceiptCellKey) => void;
  /** The element of each cell, to return the focus to it when its details close. */
  elements: Map<ReceiptCellKey, HTMLElement>;
}

export function ReceiptCells({ receipt, open, elements }: ReceiptCellsProps) {
  const { t } = useTranslation();
  const figuresOf = useFigures();
  // Replaces the whole strip, including figures that had already loaded.
  if (receipt.offline) return <p role="status">{t("matchRewards.offline")}</p>;

  const { failed, rankPending, rewardsPending } = receipt;
  const figures = figuresOf(receipt);
  // Rank and altitude wait for the rank request, XP and missions for the rewards. A failure ends
  // the waiting for all of them.
  const isLoading = (cell: ReceiptCellKey) =>
    !failed && (cell === "rank" || cell === "damavand" ? rankPending : rewardsPending);
  // A cell needs a figure or something to wait for. If loading fails after the rank has arrived,
  // the rank cell stays and the XP and missions cells disappear. A cell without a figure shows as
  // loading with a null value, which the spread figure replaces later.
  const shown = CELLS.filter((cell) => figures[cell] || isLoading(cell));

  return (
    <>
      {shown.length > 0 && (
        <ReceiptStrip label={t("matchRewards.title")}>
          {shown.map((cell) => (
            <ReceiptCell
              key={cell}
              ref={(element) => {
                // React also calls this with null when it detaches the ref. The entry is then left
                // as it is.
                if (element) elements.set(cell, element);
              }}
              testId={`receipt-cell-${cell}`}
              label={t(CELL_LABELS[cell])}
              loading={!figures[cell]}
              changePending={cell === "rank"}
              onOpen={() => open(cell)}
              value={null}
              {...figures[cell]}
            />
          ))}
        </ReceiptStrip>
      )}
      <StatusNote receipt={receipt} />
    </>
  );
}

/**
 * The order here is the order in the strip. Components above may use the list because they read it
 * only when they render.
 */
const CELLS = ["rank", "damavand", "xp", "missions"] as const;

const CELL_LABELS: Record<ReceiptCellKey, string> = {
  rank: "match.result.rating",
  damavand: "damavand.title",
  xp: "matchRewards.cell.xp",
  missions: "matchRewards.cell.missions",
};

/**
 * An unavailable receipt comes first and offers no retry. Otherwise a failure, or a wait that is
 * exhausted, gets a text and a retry button that is disabled while busy.
 */
function StatusNote({ receipt }: { receipt: MatchReceipt }) {
  const { t } = useTranslation();
  const { unavailable, failed, exhausted, busy, retry } = receipt;
  if (unavailable) return <p role="status">{t("matchRewards.unavailable")}</p>;
  if (!failed && !exhausted) return null;
  return (
    <div role="status" className="match-receipt__note">
      <p>{t(failed ? "matchRewards.failed" : "matchRewards.pending")}</p>
      <Button size="sm" variant="ghost" disabled={busy} onClick={retry}>
        {t("common.retry")}
      </Button>
    </div>
  );
}

/**
 * The part of a cell's props that depends on the result; the strip supplies the rest.
 */
type Figure = Pick<
  ComponentProps<typeof ReceiptCell>,
  "value" | "unit" | "tone" | "state" | "change"
>;

/** Returns a function that formats the content of the cells. */
function useFigures() {
  const { t } = useTranslation();
  const format = useNumberFormat();
  const stageName = useStageName();

  // Shows the signed change as the value, with the totals before and after it as a second figure.
  // A change of 12 from 100 gives before 100 and after 112, if the receipt's total says so:
  // nothing is added up here.
  function rankFigure(rank: RankResult): Figure {
    const { delta, before, total } = rank;
    const [from, to] = [format.format(before), format.format(total)];
    return {
      value: signedAmount(format, delta),
      tone: changeDirection(delta),
      change: {
        label: t("match.result.ratingChange", { before: from, after: to }),
        before: from,
        after: to,
      },
      state: rankState(rank),
    };
  }

  function rankState({ tier, decision, matches, requiredMatches }: RankResult): ReactNode {
    // A result that wasn't accepted says so even if the player has a tier.
    if (decision !== "accepted") {
      return withIcon(<Icon name="info" size="sm" />, t("matchRewards.cell.notCounted"));
    }
    if (tier) {
      const picture = <Illustration name={tierArtwork[tier]} icon="medal" size="badge" />;
      return withIcon(picture, t(`rank.tier.${tier}`));
    }
    // Capped, so that 5 matches with 3 required read as 3 of 3.
    const played = format.format(Math.min(matches, requiredMatches));
    const required = format.format(requiredMatches);
    return withIcon(
      <Icon name="timer" size="sm" />,
      t("matchRewards.cell.placement", { played, required }),
    );
  }

  // A closed gate, with factor 0, shows a lock in place of the camp or summit reached. On the
  // summit the metres also get a different unit.
  function ascentFigure(ascent: AscentReceipt): Figure {
    const change = ascentChange(ascent);
    // The sign is applied after the conversion to metres, so a loss stays negative.
    const metres = Math.sign(change) * changedMetres(change);
    const stage = { camp: ascent.campAfter, summit: isOnSummit(ascent) };
    return {
      value: signedAmount(format, metres),
      tone: changeDirection(change),
      unit: t(ascent.onSummit ? "matchRewards.cell.arrowMetres" : "matchRewards.cell.metres"),
      state:
        ascent.factors.gate === 0
          ? withIcon(<Icon name="lock" size="sm" />, t("matchRewards.cell.gateClosed"))
          : withIcon(<StagePicture {...stage} />, stageName(stage)),
    };
  }

  // Base and bonus are shown as one sum: 10 and 5 give 15. Without a level the cell has no state
  // line.
  function xpFigure(
    { base, bonus }: NonNullable<MatchRewards["xp"]>,
    level: MatchRewards["level"],
  ) {
    const levelText = level && t("rank.level", { n: format.format(level.current) });
    return {
      value: signedAmount(format, base + bonus),
      tone: changeDirection(base + bonus),
      state: levelText && withIcon(<Icon name="sparkles" size="sm" />, levelText),
    };
  }

  // Counts completed missions as the value and advanced ones below it. With one mission going from
  // 2 to 3 and completed, one from 0 to 1 and one unchanged, the value is 1 and the state reports
  // 2.
  function missionsFigure(missions: MatchRewards["missions"]): Figure {
    const completed = missions.filter((mission) => mission.completed).length;
    const advanced = missions.filter(({ before, after }) => after > before).length;
    return {
      value: format.format(completed),
      tone: changeDirection(completed),
      unit: t("matchRewards.cell.done"),
      state:
        advanced > 0
          ? t("matchRewards.cell.progressed", { n: format.format(advanced) })
          : t("matchRewards.cell.noProgress"),
    };
  }

  // Spreading a missing part adds no key, and a missing key is how the strip recognizes a cell
  // without data. Missions get a figure as soon as rewards are ready, even from an empty list,
  // while XP needs its own record.
  return ({ rank, rewards }: MatchReceipt): Partial<Record<ReceiptCellKey, Figure>> => ({
    ...(rank && { rank: rankFigure(rank) }),
    ...(rank?.ascent && { damavand: ascentFigure(rank.ascent) }),
    ...(rewards?.state === "ready" && {
      ...(rewards.xp && { xp: xpFigure(rewards.xp, rewards.level) }),
      missions: missionsFigure(rewards.missions),
    }),
  });
}

const withIcon = (icon: ReactNode, text: ReactNode) => (
  <>
    {icon}
    {text}
  </>
);
