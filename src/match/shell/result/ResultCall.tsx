/*
 * Renders the announcement from finished texts, with no knowledge of the outcome itself. The
 * colour and the number of each spark go to the stylesheet as custom properties. Sparks need both
 * flags: a draw gets none, nor does a panel that was folded later.
 */
import type { CSSProperties } from "react";
import { localeJoiner } from "@/core/joinForLocale";
import { useLanguage } from "@/i18n/useFormats";
import { countTo } from "@/ui/foundations/countTo";

interface ResultCallProps {
  who: string;
  how?: string;
  color: string;
  /** Highlights the winner. */
  celebrated: boolean;
  /** The game has just ended: adds a burst of sparks. */
  fresh: boolean;
}

const SPARKS = countTo(18);

/** Names the winner above the board while the result panel is hidden. */
export function ResultCall({ who, how, color, celebrated, fresh }: ResultCallProps) {
  // Cuts `how` into spans that can wrap separately. Each part after the first carries the joiner
  // at its front, so the joiner moves to the new line with it and the text reads the same.
  const joiner = localeJoiner(useLanguage());
  return (
    <div
      className="game-result-call"
      data-won={celebrated || undefined}
      style={{ "--winner": color } as CSSProperties}
    >
      {celebrated && fresh && (
        <span className="game-result-burst" aria-hidden="true">
          {SPARKS.map((spark) => (
            <span
              key={spark}
              className="game-result-spark"
              data-motion=""
              style={{ "--spark": spark } as CSSProperties}
            />
          ))}
        </span>
      )}
      <strong data-motion="">{who}</strong>
      {how && (
        <span className="game-result-call__how">
          {how.split(joiner).map((part, index) => (
            <span key={part}>{index > 0 ? joiner + part : part}</span>
          ))}
        </span>
      )}
    </div>
  );
}
