/*
 * Lists the details of a receipt, one section per kind of reward, as far as its data has arrived.
 * Rank and altitude depend on the rank result, XP and missions on rewards that are ready, so
 * either half can show alone. A caller may name one section to focus, and its heading then
 * receives the caller's ref. That choice doesn't hide the other sections.
 */
import "./receipts.css";
import type { Ref } from "react";
import { changeDirection, signedAmount } from "@/account/economy/economyFigures";
import { paths } from "@/catalog/paths";
import { localeJoiner } from "@/core/joinForLocale";
import { useLanguage, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useMissionTitle } from "@/season/missionTexts";
import { Button } from "@/ui/buttons/Button";
import { ReceiptChange } from "@/ui/hud/ReceiptChange";
import { ReceiptSection } from "@/ui/hud/ReceiptSection";
import { Icon } from "@/ui/icons/Icon";
import { TierBadge } from "@/ui/ladder/TierBadge";
import { Badge } from "@/ui/surfaces/Badge";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import { AltitudeReceipt } from "./AltitudeReceipt";
import type { ReceiptCellKey } from "./ReceiptCells";
import { sendRewardEvent } from "./rewardReads";
import type { MatchRewards, RankResult, RewardMission } from "./rewardRecords";
import type { MatchReceipt } from "./useMatchReceipt";

/**
 * With a null focus no heading gets the ref, so it can be left out.
 */
interface RewardSectionsProps {
  receipt: MatchReceipt;
  /** The section whose title gets `titleRef`. */
  focus: ReceiptCellKey | null;
  titleRef?: Ref<HTMLHeadingElement>;
}

export function RewardSections({ receipt, focus, titleRef }: RewardSectionsProps) {
  const { rank, rewards } = receipt;
  // Rewards in any other state, such as "none", count as absent here.
  const ready = rewards?.state === "ready" ? rewards : null;
  // At most one section matches the focus, so the ref never points at two headings.
  const titleOf = (cell: ReceiptCellKey) => (focus === cell ? titleRef : undefined);
  return (
    <>
      {rank && <RankReceipt rank={rank} titleRef={titleOf("rank")} />}
      {rank?.ascent && <AltitudeReceipt ascent={rank.ascent} titleRef={titleOf("damavand")} />}
      {ready?.xp && <XpReceipt xp={ready.xp} level={ready.level} titleRef={titleOf("xp")} />}
      {ready && (
        <MissionsReceipt
          matchId={receipt.matchId}
          missions={ready.missions}
          titleRef={titleOf("missions")}
        />
      )}
    </>
  );
}

/**
 * Required but possibly undefined, so that a section can't forget to pass the ref on.
 */
interface Titled {
  titleRef: Ref<HTMLHeadingElement> | undefined;
}

/**
 * Shows the change, both totals and the text for the decision. Without a tier it adds the
 * placement progress, capped like the cell: 4 matches with 3 required read as 3 of 3.
 */
function RankReceipt({ rank, titleRef }: { rank: RankResult } & Titled) {
  const { t } = useTranslation();
  const format = useNumberFormat();
  const { delta, before, total, tier, decision, matches, requiredMatches } = rank;
  return (
    <ReceiptSection
      id="receipt-rank"
      icon={<Icon name="medal" />}
      title={t("rank.points")}
      value={signedAmount(format, delta)}
      tone={changeDirection(delta)}
      badge={<TierBadge tier={tier} />}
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

/**
 * XP is non-null here because the section is left out without it, while the level may still be
 * missing.
 */
interface XpReceiptProps extends Pick<MatchRewards, "level">, Titled {
  xp: NonNullable<MatchRewards["xp"]>;
}

/**
 * The heading and first line show the sum, and the list splits it: base 10 and bonus 5 give 15
 * above and two entries below. A bonus of 0 gets no entry. Without a level, the badge, bar and
 * level text are all left out.
 */
function XpReceipt({ xp, level, titleRef }: XpReceiptProps) {
  const { t } = useTranslation();
  const format = useNumberFormat();
  const total = xp.base + xp.bonus;
  // Only a booster has its own label; any other source gets the general one.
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

type MissionsReceiptProps = { matchId: string; missions: readonly RewardMission[] } & Titled;

/**
 * Lists each mission the match touched and links to the missions page only if one was completed.
 * An empty list still gives a section, with a value of 0 and a note that there was no progress.
 */
function MissionsReceipt({ matchId, missions, titleRef }: MissionsReceiptProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { format } = useNumberFormat();
  // Counts from the same flag as the missions cell of the summary, so both show the same number.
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
      {completed > 0 && (
        <Button
          size="sm"
          variant="reward"
          onClick={() => {
            // Reported before navigating, while this receipt is still the current view.
            sendRewardEvent(matchId, "open_missions");
            navigate(paths.missions);
          }}
        >
          {t("matchRewards.openMissions")}
        </Button>
      )}
    </ReceiptSection>
  );
}

/**
 * Shows one mission's title and period with its progress, such as 1 → 3 / 5 for a match that moved
 * it from 1 to 3 of 5.
 */
function MissionLine({ mission }: { mission: RewardMission }) {
  const { t } = useTranslation();
  const language = useLanguage();
  const { format } = useNumberFormat();
  const titleOf = useMissionTitle();
  const { period, before, after, target, completed } = mission;
  // The progress is isolated and forced left to right. In a right-to-left language its numbers and
  // arrow could otherwise swap places and read as a loss.
  return (
    <li>
      <span>
        <strong>{titleOf(mission)}</strong>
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
