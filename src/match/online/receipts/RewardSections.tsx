import "./receipts.css";
import type { Ref } from "react";
import { changeDirection, signedAmount } from "@/account/economy/economyFigures";
import { useGameNames } from "@/catalog/online/useGames";
import { localeJoiner } from "@/core/joinForLocale";
import { hasText } from "@/i18n/translation";
import { useLanguage, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { campArtwork, tierArtwork } from "@/ui/artwork/rankArtwork";
import { ReceiptChange } from "@/ui/hud/ReceiptChange";
import { ReceiptSection } from "@/ui/hud/ReceiptSection";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import { PlaceName, type ReceiptCellKey } from "./ReceiptCells";
import {
  ASCENT_FACTORS,
  type AscentReceipt,
  ascentChange,
  changedMetres,
  type MatchRewards,
  type RankResult,
  type RewardMission,
} from "./rewardRecords";
import type { MatchReceipt } from "./useMatchReceipt";

interface RewardSectionsProps {
  receipt: MatchReceipt;
  /** The section whose title gets `titleRef`. */
  focus: ReceiptCellKey | null;
  titleRef?: Ref<HTMLHeadingElement>;
}

/** All that a match has earned, with the reasons. */
export function RewardSections({ receipt, focus, titleRef }: RewardSectionsProps) {
  const { rank, rewards } = receipt;
  const ready = rewards?.state === "ready" ? rewards : null;
  const titleOf = (cell: ReceiptCellKey) => (focus === cell ? titleRef : undefined);
  return (
    <>
      {rank && <RankReceipt rank={rank} titleRef={titleOf("rank")} />}
      {rank?.ascent && <AltitudeReceipt ascent={rank.ascent} titleRef={titleOf("damavand")} />}
      {ready?.xp && <XpReceipt xp={ready.xp} level={ready.level} titleRef={titleOf("xp")} />}
      {ready && <MissionsReceipt missions={ready.missions} titleRef={titleOf("missions")} />}
    </>
  );
}

interface Titled {
  titleRef: Ref<HTMLHeadingElement> | undefined;
}

function RankReceipt({ rank, titleRef }: { rank: RankResult } & Titled) {
  const { t } = useTranslation();
  const format = useNumberFormat();
  const { delta, before, total, tier, decision, matches, requiredMatches } = rank;
  const badge = tier ? (
    <Badge icon={<Illustration name={tierArtwork[tier]} icon="medal" size="badge" />}>
      {t(`rank.tier.${tier}`)}
    </Badge>
  ) : (
    <Badge>{t("rank.placing")}</Badge>
  );
  return (
    <ReceiptSection
      id="receipt-rank"
      icon={<Icon name="medal" />}
      title={t("rank.points")}
      value={signedAmount(format, delta)}
      tone={changeDirection(delta)}
      badge={badge}
      titleRef={titleRef}
    >
      <ReceiptChange before={format.format(before)} after={format.format(total)} />
      <p>{t(`rank.decision.${decision}`, { defaultValue: "" })}</p>
      {!tier && (
        <>
          <p>
            {t("rank.placementProgress", {
              played: format.format(Math.min(matches, requiredMatches)),
              required: format.format(requiredMatches),
            })}
          </p>
          <p>{t("rank.placementEvidence")}</p>
        </>
      )}
    </ReceiptSection>
  );
}

function AltitudeReceipt({ ascent, titleRef }: { ascent: AscentReceipt } & Titled) {
  const { t } = useTranslation();
  const format = useNumberFormat();
  const factorFormat = useNumberFormat({ maximumFractionDigits: 2 });
  const { onSummit, reachedSummit, reachedCamp, campAfter, factors, gainCm, lossCm } = ascent;
  const change = ascentChange(ascent);
  const metres = changedMetres(change);
  const unit = t(onSummit ? "damavand.arrowUnit" : "damavand.metres");
  const [before, after] = onSummit
    ? [ascent.arrowBeforeCm, ascent.arrowAfterCm]
    : [ascent.beforeCm, ascent.afterCm];
  const isHeld = !onSummit && lossCm > 0 && gainCm - lossCm < ascent.deltaCm;
  const camp = campArtwork[campAfter as keyof typeof campArtwork] ?? "camp1";
  return (
    <ReceiptSection
      id="receipt-damavand"
      icon={<Icon name="mountain" />}
      title={t("damavand.title")}
      value={signedAmount(format, Math.sign(change) * metres)}
      tone={changeDirection(change)}
      unit={unit}
      badge={
        <Badge>
          <PlaceName ascent={ascent} />
        </Badge>
      }
      titleRef={titleRef}
    >
      <p>{t(headlineOf(change, onSummit), { n: format.format(metres) })}</p>
      <ReceiptChange
        before={format.format(Math.floor(before / 100))}
        after={format.format(Math.floor(after / 100))}
        unit={unit}
      />
      {reachedSummit ? (
        <p>{t("damavand.receipt.reachedSummit")}</p>
      ) : (
        reachedCamp && (
          <p className="match-receipt__highlight">
            <Illustration name={camp} icon="mountain" size="badge" />
            {t("damavand.receipt.reachedCamp", { n: format.format(campAfter) })}
          </p>
        )
      )}
      {factors.gate === 0 && <p>{t("damavand.receipt.gateClosed")}</p>}
      {isHeld && <p>{t("damavand.receipt.floorHeld")}</p>}
      <h4 id="receipt-why">{t("damavand.receipt.why")}</h4>
      <ul aria-labelledby="receipt-why">
        {ASCENT_FACTORS.map((factor) => (
          <li key={factor}>
            <span>
              <strong>{t(`damavand.receipt.factors.${factor}`)}</strong>
              {` — ${t(`damavand.receipt.factorHint.${factor}`)}`}
            </span>
            <bdi dir="ltr">×{factorFormat.format(factors[factor])}</bdi>
          </li>
        ))}
      </ul>
    </ReceiptSection>
  );
}

function headlineOf(change: number, onSummit: boolean): string {
  if (change === 0) return "damavand.receipt.still";
  if (onSummit) return `damavand.receipt.${change > 0 ? "arrowGain" : "arrowLoss"}`;
  return `damavand.receipt.${change > 0 ? "gain" : "loss"}`;
}

type XpReceiptProps = Required<Pick<MatchRewards, "xp">> & Pick<MatchRewards, "level"> & Titled;

function XpReceipt({ xp, level, titleRef }: XpReceiptProps) {
  const { t } = useTranslation();
  const format = useNumberFormat();
  const total = xp.base + xp.bonus;
  const bonusKey = xp.bonusSource === "booster" ? "boosterXp" : "bonusXp";
  return (
    <ReceiptSection
      id="receipt-xp"
      icon={<Icon name="sparkles" />}
      title={t("matchRewards.cell.xp")}
      value={signedAmount(format, total)}
      tone={changeDirection(total)}
      badge={level && <Badge>{t("rank.level", { n: format.format(level.current) })}</Badge>}
      titleRef={titleRef}
    >
      <p>{t("matchRewards.totalXp", { n: format.format(total) })}</p>
      <dl>
        <dt>{t("matchRewards.baseXp")}</dt>
        <dd>{t("economy.mission.xp", { n: xp.base })}</dd>
        {xp.bonus > 0 && (
          <>
            <dt>{t(`matchRewards.${bonusKey}`)}</dt>
            <dd>{t("economy.mission.xp", { n: xp.bonus })}</dd>
          </>
        )}
      </dl>
      {level && (
        <>
          <ProgressBar
            value={level.progress}
            max={1}
            label={t("matchRewards.levelProgress")}
            caption={t("matchRewards.currentLevel", { n: level.current })}
          />
          <p>
            {level.nextLevelXp === null
              ? t("matchRewards.maxLevel")
              : t("matchRewards.nextLevel", { xp: level.xp, next: level.nextLevelXp })}
          </p>
        </>
      )}
    </ReceiptSection>
  );
}

type MissionsReceiptProps = { missions: readonly RewardMission[] } & Titled;

function MissionsReceipt({ missions, titleRef }: MissionsReceiptProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const completed = missions.filter((mission) => mission.completed).length;
  return (
    <ReceiptSection
      id="receipt-missions"
      icon={<Icon name="missions" />}
      title={t("matchRewards.cell.missions")}
      value={format(completed)}
      tone={changeDirection(completed)}
      unit={t("matchRewards.cell.done")}
      titleRef={titleRef}
    >
      {missions.length === 0 && <p>{t("matchRewards.noProgress")}</p>}
      <ul>
        {missions.map((mission) => (
          <MissionLine key={mission.id} mission={mission} />
        ))}
      </ul>
    </ReceiptSection>
  );
}

function MissionLine({ mission }: { mission: RewardMission }) {
  const { t } = useTranslation();
  const language = useLanguage();
  const { format } = useNumberFormat();
  const nameOf = useGameNames();
  const { titleKey, gameId, period, before, after, target, completed } = mission;
  const title = hasText(titleKey, { count: target })
    ? t(titleKey, { count: target, game: nameOf(gameId) ?? "" })
    : t("matchRewards.missionFallback");
  return (
    <li>
      <span>
        <strong>{title}</strong>
        {completed && <small>{t("matchRewards.completed")}</small>}
      </span>
      <span>
        {t(`economy.mission.${period}`)}
        {localeJoiner(language)}
        <bdi dir="ltr">{`${format(before)} → ${format(after)} / ${format(target)}`}</bdi>
      </span>
    </li>
  );
}
