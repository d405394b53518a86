/*
 * Explains the climb in prose and tables, filling in numbers from the current season's guide. One
 * season read feeds two paths: Route turns its state into a message or the list of stops, while
 * the collapsible sections receive the rules, or a line saying that they are unavailable. The two
 * are independent, so the prose stays readable when loading fails. Text keys are assembled from
 * short names, which means that renaming a step, concept, result or column also requires renaming
 * its translations.
 */
import type { ReactNode } from "react";
import type { Mountain, Season } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { seasonName } from "@/season/seasonName";
import { useCurrentSeason } from "@/season/seasonReads";
import type { ClimbGuide, CurrentSeason } from "@/season/seasonRecords";
import type { SeasonResourceState } from "@/season/useSeasonResource";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { IconName } from "@/ui/icons/Icon";
import { toMetres } from "@/ui/ladder/altitude";
import { StagePicture, useStageName } from "@/ui/ladder/CampBadge";
import { HonorBadge } from "@/ui/ladder/HonorBadge";
import { MountainPicture } from "@/ui/ladder/MountainPicture";
import { Collapsible } from "@/ui/navigation/Collapsible";
import { Illustration } from "@/ui/surfaces/Illustration";
import { RetryLine } from "@/ui/surfaces/RetryLine";

/** Explains altitude, ranks and levels, with the current season's values. */
export default function DamavandGuide() {
  const { t } = useTranslation();
  const season = useCurrentSeason();
  // Data left over from an earlier load is not trusted after a failure or while offline, so the
  // rule sections then agree with the message shown by Route.
  const isKnown = !season.offline && !season.failed;
  // Null also while loading, so the sections show the unavailable text until the data arrives.
  const rules = isKnown ? (season.data?.guide ?? null) : null;
  // Takes the last part of the key: "draw" becomes "damavand.guide.draw".
  const text = (key: string) => <p>{t(`damavand.guide.${key}`)}</p>;
  return (
    <div className="damavand-guide">
      {text("intro")}
      <section>
        <h3>{t("damavand.guide.routeTitle")}</h3>
        {text("eligible")}
        <Route season={season} />
        <ol className="damavand-guide__steps">
          {STEPS.map(({ step, artwork, icon }) => (
            <GuideItem key={step} artwork={artwork} icon={icon} text={`steps.${step}`} />
          ))}
        </ol>
      </section>
      <Collapsible title={t("damavand.guide.conceptsTitle")}>
        <p>{t("damavand.boardHint")}</p>
        <ul className="damavand-guide__steps">
          {CONCEPTS.map(({ concept, artwork, icon }) => (
            <GuideItem key={concept} artwork={artwork} icon={icon} text={`concepts.${concept}`} />
          ))}
        </ul>
      </Collapsible>
      <Collapsible title={t("damavand.guide.scoreTitle")}>
        {text("scoreHint")}
        <div className="damavand-guide__pair">
          {["win", "loss"].map((result) => (
            <div key={result}>
              <strong>{t(`damavand.guide.${result}Title`)}</strong>
              {text(`${result}Body`)}
            </div>
          ))}
        </div>
        {text("unrated")}
        {text("draw")}
        {text("factors")}
        {rules ? <ScoreRules rules={rules} /> : text("rulesUnavailable")}
        {text("conduct")}
        <p className="damavand-guide__note">{t("damavand.guide.receipt")}</p>
      </Collapsible>
      <Collapsible title={t("damavand.guide.rankTitle")}>
        {text("rank")}
        {text("board")}
        {text("order")}
      </Collapsible>
      <Collapsible title={t("damavand.guide.seasonTitle")}>
        {text("season")}
        <HonorBadge honor="summiteer" />
        {text("summiteer")}
        {rules ? <HonorRules rules={rules} /> : text("rulesUnavailable")}
        {text("honorDuration")}
      </Collapsible>
      <Collapsible title={t("damavand.guide.allianceTitle")}>
        {rules ? <AllianceRules rules={rules} /> : text("rulesUnavailable")}
      </Collapsible>
      <p className="text-center text-ds-muted text-ds-xs">{t("damavand.guide.fair")}</p>
    </div>
  );
}

/**
 * The step name is both the React key and part of the text key. The constant assertion keeps the
 * artwork and icon names as literals, so they are checked against the types that GuideItem
 * accepts.
 */
const STEPS = [
  { step: "play", artwork: "games", icon: "games" },
  { step: "camp", artwork: "camp3", icon: "flag" },
  { step: "summit", artwork: "arashArrow", icon: "target" },
] as const;

const CONCEPTS = [
  { concept: "height", artwork: "homeDamavand", icon: "mountain" },
  { concept: "skill", artwork: "tierGold", icon: "medal" },
  { concept: "level", artwork: "missions", icon: "sparkles" },
] as const;

interface GuideItemProps {
  artwork: ArtworkKey;
  icon: IconName;
  /** Text key of title and body. */
  text: string;
}

/**
 * Appends title and body to the key: "steps.play" reads "damavand.guide.steps.play.title" and
 * "damavand.guide.steps.play.body".
 */
function GuideItem({ artwork, icon, text }: GuideItemProps) {
  const { t } = useTranslation();
  return (
    <li>
      <Illustration name={artwork} icon={icon} size="sm" />
      <div>
        <strong>{t(`damavand.guide.${text}.title`)}</strong>
        <p>{t(`damavand.guide.${text}.body`)}</p>
      </div>
    </li>
  );
}

/** The season's mountain, or an error. */
function Route({ season }: { season: SeasonResourceState<CurrentSeason> }): ReactNode {
  const { t } = useTranslation();
  const { data, offline, failed, reload } = season;
  // The order of these checks matters. Offline and failure come before the missing data, since
  // otherwise a failed first load would show the loading text forever; data without a mountain is
  // the normal state between seasons.
  if (offline) return <p role="status">{t("damavand.guide.offline")}</p>;
  if (failed) return <RetryLine message={t("damavand.guide.loadFailed")} onRetry={reload} />;
  if (!data) return <p role="status">{t("damavand.guide.loading")}</p>;
  if (!data.mountain) return <p>{t("damavand.guide.betweenSeasons")}</p>;
  return <Stops mountain={data.mountain} season={data.season} />;
}

/**
 * The season may be null even when a mountain is known; only the line naming it is then left out.
 */
function Stops({ mountain, season }: { mountain: Mountain; season: Season | null }) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const metres = useMetres();
  const stageName = useStageName();
  // Camps are numbered from 1, and the summit reuses the last camp's number. Camps at 100000 and
  // 200000 cm with a summit at 300000 give camp 1, camp 2, and the summit with camp 2. The height
  // is also the React key of the list item, so no two stops may share one.
  const stops = [
    ...mountain.campsCm.map((cm, index) => ({ cm, camp: index + 1, summit: false })),
    { cm: mountain.summitCm, camp: mountain.campsCm.length, summit: true },
  ];
  return (
    <>
      {season && (
        <p>{t("damavand.guide.currentRules", { season: seasonName(season, language) })}</p>
      )}
      <MountainPicture
        mountain={mountain}
        label={t("damavand.mountainLabel", {
          summit: format(toMetres(mountain.summitCm)),
          camps: format(mountain.campsCm.length),
        })}
      />
      <ol className="damavand-guide__stops" aria-label={t("damavand.guide.stops")}>
        {stops.map(({ cm, ...stage }) => (
          <li key={cm}>
            <StagePicture {...stage} />
            {stageName(stage)}
            <span>{metres(cm)}</span>
          </li>
        ))}
      </ol>
      <p>{t("damavand.orderHint")}</p>
    </>
  );
}

/**
 * The position of a band is its camp number, starting at 0, whereas the stops of the route begin
 * at camp 1. Reordering the bands would therefore label the wrong stage. The stage name is the row
 * key too, so the names must differ.
 */
function ScoreRules({ rules }: { rules: ClimbGuide }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const percent = usePercent();
  const metres = useMetres();
  const stageName = useStageName();
  const { bands, breath, pair, strengthPivot, arrowLossRate } = rules;
  // Continues the count after the meetings that score in full. With fullMeetings 2 and factors 0.5
  // and 0.25, the third meeting is labelled pairNext with 50% and the fourth pairLast with 25%. A
  // single factor goes straight to pairLast, and no factors leave just the first line of the list.
  const meetings = pair.factors.map((factor, index) => {
    const isLast = index === pair.factors.length - 1;
    const n = format(pair.fullMeetings + index + 1);
    return [t(`damavand.guide.${isLast ? "pairLast" : "pairNext"}`, { n }), factor] as const;
  });
  // Two notations are mixed here: the breath range is shown with percent signs, but the costs are
  // multiplied by 100 and passed as bare numbers, so a cost of 0.05 reaches the text as 5. The
  // translation has to supply the unit.
  return (
    <>
      <h4>{t("damavand.guide.examplesTitle")}</h4>
      <p>{t("damavand.guide.examplesHint", { rating: format(strengthPivot) })}</p>
      <table>
        <thead>
          <tr>
            {["band", "win", "loss"].map((column) => (
              <th key={column} scope="col">
                {t(`damavand.guide.columns.${column}`)}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {bands.map(({ winCm, lossRate }, camp) => (
            <tr key={stageName({ camp })}>
              <th scope="row">{stageName({ camp })}</th>
              <td>{metres(winCm)}</td>
              <td>{percent(lossRate)}</td>
            </tr>
          ))}
        </tbody>
      </table>
      <p>{t("damavand.guide.lossFootnote")}</p>
      <h4>{t("damavand.breath.title")}</h4>
      <p>{t("damavand.guide.breathRange", { full: percent(1), floor: percent(breath.floor) })}</p>
      <p>
        {t("damavand.guide.breath", {
          win: format(breath.winCost * 100),
          draw: format(breath.drawCost * 100),
        })}
      </p>
      <h4>{t("damavand.guide.pairTitle")}</h4>
      <dl>
        <dt>{t("damavand.guide.pairFirst", { n: format(pair.fullMeetings) })}</dt>
        <dd>{percent(1)}</dd>
        {meetings.flatMap(([label, factor]) => [
          <dt key={label}>{label}</dt>,
          <dd key={`${label} %`}>{percent(factor)}</dd>,
        ])}
      </dl>
      <p>{t("damavand.guide.pair")}</p>
      <p>{t("damavand.guide.arrowLoss", { share: percent(arrowLossRate) })}</p>
    </>
  );
}

/**
 * The place limit and the minimum number of climbers come from the season's rules, so the text
 * follows them without a code change.
 */
function HonorRules({ rules }: { rules: ClimbGuide }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  return (
    <>
      <HonorBadge honor="archer" />
      <p>{t("damavand.guide.archer", { n: format(rules.lastArcherPlace) })}</p>
      <HonorBadge honor="arash" />
      <p>{t("damavand.guide.arash")}</p>
      <p>{t("damavand.guide.quorum", { n: format(rules.minHonorClimbers) })}</p>
    </>
  );
}

function AllianceRules({ rules: { alliance } }: { rules: ClimbGuide }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // The names top and hours are the placeholders that the translated sentence uses.
  const values = { top: format(alliance.top), hours: format(alliance.tenureHours) };
  return <p>{t("damavand.guide.alliance", values)}</p>;
}

/** Rules are shown with centimetre precision. */
function useMetres(): (cm: number) => string {
  const { t } = useTranslation();
  const { format } = useNumberFormat({ maximumFractionDigits: 2 });
  // Divides directly, with up to two decimals, so 123456 cm becomes 1234.56 and a single
  // centimetre remains visible as 0.01.
  return (cm) => t("damavand.altitude", { n: format(cm / 100) });
}

function usePercent(): (share: number) => string {
  // Expects a share, not a percentage: 1 is shown as 100% and 0.125 as 12.5%, in the digits of the
  // locale.
  return useNumberFormat({ style: "percent", maximumFractionDigits: 1 }).format;
}
