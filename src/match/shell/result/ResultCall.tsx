import type { CSSProperties } from "react";
import { localeJoiner } from "@/core/joinForLocale";
import { useLanguage } from "@/i18n/useFormats";
import { countTo } from "@/ui/foundations/countTo";

interface ResultCallProps {
  /** Who won. */
  who: string;
  /** How they did it. */
  how?: string;
  /** The winner's colour. */
  color: string;
  /** There is something to celebrate here. */
  celebrated: boolean;
  /** It has only just happened. */
  fresh: boolean;
}

const SPARKS = countTo(18);

/** Says above the board who won, for as long as the board can be seen. */
export function ResultCall({ who, how, color, celebrated, fresh }: ResultCallProps) {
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
