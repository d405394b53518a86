/*
 * Shows a game's lesson, with a skeleton while its texts load and a retry if they fail. A hook
 * follows the loading, and once it reports `ready`, the component reads the whole group of texts
 * under `howto` and lists its steps and rules.
 */
import "@/i18n/lessons";
import { useEffect, useState } from "react";
import { loadTexts } from "@/i18n/texts";
import { hasText } from "@/i18n/translation";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { GuidePictures } from "@/ui/artwork/gameArtwork";
import { Icon } from "@/ui/icons/Icon";
import { Collapsible } from "@/ui/navigation/Collapsible";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { Panel } from "@/ui/surfaces/Panel";
import { RetryState } from "@/ui/surfaces/RetryState";
import { HowToPicture } from "./HowToPicture";
import { PracticeLesson } from "./PracticeLesson";

/**
 * The shape that the texts under `howto` must have in each language. The cast below doesn't check
 * it, and a group without `steps` or `details` would throw while rendering.
 */
interface Lesson {
  goal: string;
  /**
   * The keys also select the pictures, and their order is the order on screen. A picture appears
   * only if its step has an `imageDescription`.
   */
  steps: Readonly<Record<string, { title: string; body: string; imageDescription?: string }>>;
  details: Readonly<Record<string, { title: string; body: string }>>;
}

interface HowToPlayProps {
  hubKey: string;
  /** Keyed by step. */
  images?: GuidePictures;
  /** If set, the game's practice board is shown too. */
  gameId?: string;
}

/** A game's lesson: goal, steps with pictures, full rules. */
export default function HowToPlay({ hubKey, images = {}, gameId }: HowToPlayProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { state, retry } = useLessonTexts(hubKey);
  // Both returns have to stay below the hooks and above the reading of the lesson: without texts,
  // `t` returns the key as a string, which has no steps.
  if (state === "loading") return <ListSkeleton rows={3} media="hidden" />;
  if (state === "failed") return <RetryState message={t("crash.chunkTitle")} onRetry={retry} />;

  // Groups are returned as they are stored, so placeholders inside these texts aren't filled in.
  const lesson = t(`${hubKey}.howto`, { returnObjects: true }) as Lesson;
  return (
    <>
      <Panel pad="lg" className="flex flex-col gap-ds-stack">
        <div className="ds-howto__goal">
          <Icon name="trophy" />
          <div>
            <h2 className="text-ds-sm font-extrabold text-ds-gold">{t("hub.howtoGoal")}</h2>
            <p className="font-bold">{lesson.goal}</p>
          </div>
        </div>
        {gameId && <PracticeLesson key={gameId} gameId={gameId} />}
        <ol className="flex flex-col gap-ds-stack">
          {Object.entries(lesson.steps).map(([step, { title, body, imageDescription }], index) => (
            <li key={step} className="ds-howto__step">
              <div>
                <h3 className="font-extrabold">
                  <span className="text-ds-special">{format(index + 1)}.</span> {title}
                </h3>
                <p className="text-ds-sm text-ds-muted">{body}</p>
              </div>
              {images[step] && imageDescription && (
                <HowToPicture src={images[step]} description={imageDescription} />
              )}
            </li>
          ))}
        </ol>
      </Panel>
      <Collapsible title={t("hub.howtoFullRules")}>
        <div className="flex flex-col gap-ds-row">
          {Object.entries(lesson.details).map(([detail, { title, body }]) => (
            <section key={detail}>
              <h3 className="text-ds-sm font-extrabold">{title}</h3>
              <p className="text-ds-sm text-ds-muted">{body}</p>
            </section>
          ))}
        </div>
      </Collapsible>
    </>
  );
}

/** Loads the lesson's texts on demand. */
function useLessonTexts(hubKey: string) {
  // The goal stands for the whole lesson. An English goal counts too, because `hasText` includes
  // the fallback.
  const first = () => (hasText(`${hubKey}.howto.goal`) ? "ready" : "loading");
  const [state, setState] = useState<"loading" | "ready" | "failed">(first);
  const [attempt, setAttempt] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: loads again with each attempt.
  useEffect(() => {
    // Cleared by the cleanup, so that a slow load for an earlier lesson or attempt can't overwrite
    // the current state.
    let wanted = true;
    const settle = (next: typeof state) => () => wanted && setState(next);
    // Returns a failed or changed lesson to the skeleton, unless its goal is already there.
    setState(first());
    loadTexts(hubKey).then(settle("ready"), settle("failed"));
    return () => {
      wanted = false;
    };
  }, [hubKey, attempt]);
  // A retry keeps the same `hubKey`, so only the raised count makes the effect run again.
  return { state, retry: () => setAttempt((count) => count + 1) };
}
