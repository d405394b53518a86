/*
 * Shows in the match receipt how a match moved the player on the mountain, and why. The ascent
 * record supplies the figures, and `useAscentContext` adds what surrounds them, such as the
 * climber who was passed or the station that was reached. The signed change decides the tone, the
 * sign of the value and the headline together. On the summit, arrow distances replace the height
 * in all figures, and the climb isn't animated.
 */
import type { Ref } from "react";
import { changeDirection, signedAmount } from "@/account/economy/economyFigures";
import { useMe } from "@/account/useMe";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { ReceiptChange } from "@/ui/hud/ReceiptChange";
import { ReceiptSection } from "@/ui/hud/ReceiptSection";
import { Icon } from "@/ui/icons/Icon";
import { toMetres } from "@/ui/ladder/altitude";
import { CampBadge, StagePicture } from "@/ui/ladder/CampBadge";
import { ClimbAnimation } from "@/ui/ladder/ClimbAnimation";
import type { AscentContext } from "./ascentContext";
import { ClimberLine } from "./ClimberLine";
import {
  ASCENT_FACTORS,
  type AscentReceipt,
  ascentChange,
  changedMetres,
  isOnSummit,
} from "./rewardRecords";
import { useAscentContext } from "./useAscentContext";

interface AltitudeReceiptProps {
  ascent: AscentReceipt;
  titleRef: Ref<HTMLHeadingElement> | undefined;
}

export function AltitudeReceipt({ ascent, titleRef }: AltitudeReceiptProps) {
  const { t } = useTranslation();
  const format = useNumberFormat();
  const context = useAscentContext(ascent);
  const { onSummit, campAfter, factors } = ascent;
  const { passed, ahead, held } = context;
  const change = ascentChange(ascent);
  // The headline uses this figure without a sign because its wording tells the direction. The
  // section's value takes the sign from `change`: 3 metres with a negative change are shown as -3.
  const metres = changedMetres(change);
  const unit = t(onSummit ? "damavand.arrowUnit" : "damavand.metres");
  // This choice must match the ones for the unit and the headline, or an arrow distance would be
  // labelled as height.
  const [before, after] = onSummit
    ? [ascent.arrowBeforeCm, ascent.arrowAfterCm]
    : [ascent.beforeCm, ascent.afterCm];
  // A climber who was passed takes precedence over the next one ahead. `ClimberLine` tells them
  // apart by `aheadCm`, so the passed one is given without it.
  return (
    <ReceiptSection
      id="receipt-damavand"
      icon={<Icon name="mountain" />}
      title={t("damavand.title")}
      value={signedAmount(format, Math.sign(change) * metres)}
      tone={changeDirection(change)}
      unit={unit}
      badge={<CampBadge camp={campAfter} summit={isOnSummit(ascent)} />}
      titleRef={titleRef}
    >
      <p>{t(headlineOf(change, onSummit), { n: format.format(metres) })}</p>
      <ReceiptChange
        before={format.format(toMetres(before))}
        after={format.format(toMetres(after))}
        unit={unit}
      />
      <Climb ascent={ascent} context={context} />
      {passed ? (
        <p className="match-receipt__highlight">
          <ClimberLine entry={passed} />
        </p>
      ) : (
        ahead && (
          <p className="match-receipt__highlight">
            <ClimberLine {...ahead} />
          </p>
        )
      )}
      {factors.gate === 0 && <p>{t("damavand.receipt.gateClosed")}</p>}
      {held && <p>{t("damavand.receipt.floorHeld")}</p>}
      <Factors factors={factors} />
    </ReceiptSection>
  );
}

/** An animation of the climb, and what was reached with it. */
function Climb({ ascent, context }: { ascent: AscentReceipt; context: AscentContext }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { me } = useMe();
  const { mountain, station } = context;
  const { beforeCm, afterCm, onSummit, reachedSummit, reachedCamp, campAfter } = ascent;
  // The animation needs a known mountain and a real change of height, but the text below doesn't
  // depend on it. At most one achievement is named: the summit before a camp, and a camp before a
  // station. The station is compared with null, so that a station 0 would still be shown.
  return (
    <>
      {mountain && !onSummit && ascent.deltaCm !== 0 && (
        <ClimbAnimation
          mountain={mountain}
          beforeCm={beforeCm}
          afterCm={afterCm}
          figure={
            me && (
              <Avatar
                url={me.avatarUrl}
                avatar={me.avatar}
                appearance={me.appearance}
                className="size-full"
              />
            )
          }
          label={t("damavand.receipt.trackLabel", {
            from: format(toMetres(beforeCm)),
            to: format(toMetres(afterCm)),
          })}
        />
      )}
      {reachedSummit ? (
        <p>{t("damavand.receipt.reachedSummit")}</p>
      ) : reachedCamp ? (
        <p className="match-receipt__highlight">
          <StagePicture camp={campAfter} />
          {t("damavand.receipt.reachedCamp", { n: format(campAfter) })}
        </p>
      ) : (
        station !== null && <p>{t("damavand.receipt.reachedStation", { n: format(station) })}</p>
      )}
    </>
  );
}

function Factors({ factors }: Pick<AscentReceipt, "factors">) {
  const { t } = useTranslation();
  // Factors get at most two decimals: 1.256 reads as 1.26, and 1 stays 1.
  const { format } = useNumberFormat({ maximumFractionDigits: 2 });
  // The list takes its name from the heading through a fixed id, so only one such list may be on a
  // page. `bdi` keeps the × in front of its number in right-to-left text.
  return (
    <>
      <h4 id="receipt-why">{t("damavand.receipt.why")}</h4>
      <ul aria-labelledby="receipt-why">
        {ASCENT_FACTORS.map((factor) => (
          <li key={factor}>
            <span>
              <strong>{t(`damavand.receipt.factors.${factor}`)}</strong>
              {` — ${t(`damavand.receipt.factorHint.${factor}`)}`}
            </span>
            <bdi dir="ltr">×{format(factors[factor])}</bdi>
          </li>
        ))}
      </ul>
    </>
  );
}

/**
 * Returns a translation key. Zero has to be handled first, because the later checks would take it
 * for a loss. A change of -5 on the summit gives `damavand.receipt.arrowLoss`.
 */
function headlineOf(change: number, onSummit: boolean): string {
  if (change === 0) return "damavand.receipt.still";
  if (onSummit) return `damavand.receipt.${change > 0 ? "arrowGain" : "arrowLoss"}`;
  return `damavand.receipt.${change > 0 ? "gain" : "loss"}`;
}
