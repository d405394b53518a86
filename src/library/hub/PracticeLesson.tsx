/*
 * Loads a game's practice module on demand and lets it draw into an element that React leaves
 * empty. A change of loader or language clears the board and draws it again, and a failed load
 * offers a retry.
 */
import { useEffect, useRef, useState } from "react";
import { practiceLoaders } from "@/catalog/loaders";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";

/** The interactive board of a game's lesson. Most games have none. */
export function PracticeLesson({ gameId }: { gameId: string }) {
  // The own-property check keeps an id such as "constructor" from matching something inherited. A
  // result of false renders nothing.
  const load = Object.hasOwn(practiceLoaders, gameId) && practiceLoaders[gameId];
  return load && <PracticeBoard load={load} />;
}

type LoadPractice = (typeof practiceLoaders)[string];

function PracticeBoard({ load }: { load: LoadPractice }) {
  const { t } = useTranslation();
  const language = useLanguage();
  const board = useRef<HTMLDivElement>(null);
  const [failed, setFailed] = useState(false);

  useEffect(() => {
    const container = board.current;
    // Clearing the failure runs this effect again, which is how the retry button works.
    if (!container || failed) return;
    let wanted = true;
    load().then(
      (lesson) => wanted && lesson.default(container, language),
      () => wanted && setFailed(true),
    );
    return () => {
      // Keeps a load that finishes late from drawing into a board that has been cleared or
      // removed.
      wanted = false;
      container.replaceChildren();
    };
  }, [load, language, failed]);

  return (
    <>
      <div ref={board} />
      {failed && (
        <Button variant="neutral" size="sm" onClick={() => setFailed(false)}>
          {t("hub.retryPractice")}
        </Button>
      )}
    </>
  );
}
