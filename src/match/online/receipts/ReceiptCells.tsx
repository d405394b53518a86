import type { ReactNode } from "react";
import { changeDirection, signedAmount } from "@/account/economy/economyFigures";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { campArtwork, tierArtwork } from "@/ui/artwork/rankArtwork";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { Skeleton } from "@/ui/surfaces/Skeleton";
import {
  type AscentReceipt,
  ascentChange,
  changedMetres,
  type MatchRewards,
  type RankResult,
} from "./rewardRecords";
import type { MatchReceipt } from "./useMatchReceipt";

export type ReceiptCell = "rank" | "damavand" | "xp" | "missions";

interface ReceiptCellsProps {
  receipt: MatchReceipt;
  open: (cell: ReceiptCell) => void;
  /** Where each cell stands, so that the focus finds back to it. */
  elements: Map<ReceiptCell, HTMLElement>;
}

/** What a match has earned, in a row of figures. */
export function ReceiptCells({ receipt, open, elements }: ReceiptCellsProps) {
  const { t } = useTranslation();
  const { rank, rewards, failed } = receipt;
  if (receipt.offline) return <p role="status">{t("matchRewards.offline")}</p>;

  const ready = rewards?.state === "ready" ? rewards : null;
  const rankLoads = receipt.rankPending && !failed;
  const rewardsLoad = receipt.rewardsPending && !failed;
  const figures: [ReceiptCell, ReactNode, boolean][] = [
    ["rank", rank && <RankFigure rank={rank} />, rankLoads],
    ["damavand", rank?.ascent && <AscentFigure ascent={rank.ascent} />, rankLoads],
    ["xp", ready?.xp && <XpFigure xp={ready.xp} level={ready.level} />, rewardsLoad],
    ["missions", ready && <MissionsFigure missions={ready.missions} />, rewardsLoad],
  ];
  const shown = figures.filter(([, figure, loads]) => figure || loads);

  return (
    <>
      {shown.length > 0 && (
        <section className="match-receipt__cells" aria-label={t("matchRewards.title")}>
          {shown.map(([cell, figure]) =>
            figure ? (
              <button
                key={cell}
                type="button"
                ref={(element) => {
                  if (element) elements.set(cell, element);
                }}
                className="match-receipt__cell"
                data-cell={cell}
                onClick={() => open(cell)}
              >
                {figure}
              </button>
            ) : (
              <div key={cell} className="match-receipt__cell" aria-busy="true">
                <span>{t(CELL_LABELS[cell])}</span>
                <Skeleton className="h-6 w-10" />
                <Skeleton className="h-3 w-12" />
              </div>
            ),
          )}
        </section>
      )}
      <StatusNote receipt={receipt} />
    </>
  );
}

const CELL_LABELS: Record<ReceiptCell, string> = {
  rank: "match.result.rating",
  damavand: "damavand.title",
  xp: "matchRewards.cell.xp",
  missions: "matchRewards.cell.missions",
};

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

interface FigureProps {
  cell: ReceiptCell;
  value: string;
  /** Its sign says whether the figure went up or down. */
  change: number;
  unit?: string;
  /** Said to whoever hears the figure. */
  spoken?: string;
  icon?: ReactNode;
  children?: ReactNode;
}

function Figure({ cell, value, change, unit, spoken, icon, children }: FigureProps) {
  const { t } = useTranslation();
  return (
    <>
      <span>{t(CELL_LABELS[cell])}</span>
      <span className="match-receipt__value" data-change={changeDirection(change)}>
        <bdi dir="ltr">{value}</bdi>
        {unit && <small>{unit}</small>}
      </span>
      {spoken && <span className="sr-only">{spoken}</span>}
      <span className="match-receipt__state">
        {icon}
        {children}
      </span>
    </>
  );
}

function RankFigure({ rank }: { rank: RankResult }) {
  const { t } = useTranslation();
  const format = useNumberFormat();
  const { delta, before, total, tier, decision, matches, requiredMatches } = rank;
  const state = () => {
    if (decision !== "accepted") {
      return { icon: <Icon name="info" size="sm" />, text: t("matchRewards.cell.notCounted") };
    }
    if (tier) {
      return {
        icon: <Illustration name={tierArtwork[tier]} icon="medal" size="badge" />,
        text: t(`rank.tier.${tier}`),
      };
    }
    const played = format.format(Math.min(matches, requiredMatches));
    const required = format.format(requiredMatches);
    return {
      icon: <Icon name="timer" size="sm" />,
      text: t("matchRewards.cell.placement", { played, required }),
    };
  };
  const { icon, text } = state();
  return (
    <Figure
      cell="rank"
      value={signedAmount(format, delta)}
      change={delta}
      spoken={t("match.result.ratingChange", {
        before: format.format(before),
        after: format.format(total),
      })}
      icon={icon}
    >
      {text}
    </Figure>
  );
}

function AscentFigure({ ascent }: { ascent: AscentReceipt }) {
  const { t } = useTranslation();
  const format = useNumberFormat();
  const change = ascentChange(ascent);
  const metres = Math.sign(change) * changedMetres(change);
  const closed = ascent.factors.gate === 0;
  return (
    <Figure
      cell="damavand"
      value={signedAmount(format, metres)}
      change={change}
      unit={t(ascent.onSummit ? "matchRewards.cell.arrowMetres" : "matchRewards.cell.metres")}
      icon={closed ? <Icon name="lock" size="sm" /> : <PlacePicture ascent={ascent} />}
    >
      {closed ? t("matchRewards.cell.gateClosed") : <PlaceName ascent={ascent} />}
    </Figure>
  );
}

function PlacePicture({ ascent }: { ascent: AscentReceipt }) {
  const camp = campArtwork[ascent.campAfter as keyof typeof campArtwork] ?? "homeDamavand";
  const name = isOnSummit(ascent) ? "summit" : camp;
  return <Illustration name={name} icon="mountain" size="badge" />;
}

/** Where the player stands on the mountain now. */
export function PlaceName({ ascent }: { ascent: AscentReceipt }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  if (isOnSummit(ascent)) return t("damavand.summit");
  if (ascent.campAfter < 1) return t("damavand.ground");
  return t("damavand.camp", { n: format(ascent.campAfter) });
}

const isOnSummit = ({ onSummit, reachedSummit }: AscentReceipt) => onSummit || reachedSummit;

function XpFigure({
  xp,
  level,
}: { xp: NonNullable<MatchRewards["xp"]> } & Pick<MatchRewards, "level">) {
  const { t } = useTranslation();
  const format = useNumberFormat();
  const total = xp.base + xp.bonus;
  return (
    <Figure
      cell="xp"
      value={signedAmount(format, total)}
      change={total}
      icon={level && <Icon name="sparkles" size="sm" />}
    >
      {level && t("rank.level", { n: format.format(level.current) })}
    </Figure>
  );
}

function MissionsFigure({ missions }: Pick<MatchRewards, "missions">) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const completed = missions.filter((mission) => mission.completed).length;
  const advanced = missions.filter(({ before, after }) => after > before).length;
  return (
    <Figure
      cell="missions"
      value={format(completed)}
      change={completed}
      unit={t("matchRewards.cell.done")}
    >
      {advanced > 0
        ? t("matchRewards.cell.progressed", { n: format(advanced) })
        : t("matchRewards.cell.noProgress")}
    </Figure>
  );
}
