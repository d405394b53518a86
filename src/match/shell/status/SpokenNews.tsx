import { useEffect, useEffectEvent, useRef, useState } from "react";
import { joinForLocale } from "@/core/joinForLocale";
import { useLanguage } from "@/i18n/useFormats";
import type { SpokenLine } from "@/runtime/contract";

interface SpokenNewsProps {
  /** What was played: the same words with another number are news again. */
  moves: readonly SpokenLine[];
  /** What else was said of it. */
  lines: readonly SpokenLine[];
  /** How things stand since. */
  standing: readonly (string | false | null | undefined)[];
  /** A move is under way: what is known of the table is that before it. */
  isBusy?: () => boolean;
}

/** What belongs together is there by then. */
const BREATH_MS = 200;

/**
 * The one voice of a table, for whoever cannot see it: a line a move, which says only what is new.
 */
export function SpokenNews({ moves, lines, standing, isBusy }: SpokenNewsProps) {
  const language = useLanguage();
  const [said, setSaid] = useState({ count: 0, text: "" });
  const told = useRef<readonly string[]>([]);
  const news = [
    ...moves.map(({ id, text }) => ({ key: `${id} ${text}`, text })),
    ...lines.map(({ id, text }) => ({ key: `${id}`, text })),
    ...standing.map((text) => ({ key: text, text })),
  ].flatMap(({ key, text }) => (key && text ? { key, text } : []));
  const newsNow = useEffectEvent(() => news);

  const keys = news.map(({ key }) => key).join("\n");
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same news are no news.
  useEffect(() => {
    const timer = setTimeout(() => {
      // Whoever plays before this voice has come would hear of a turn that is over.
      if (told.current.length === 0 && isBusy?.()) return;
      const latest = newsNow();
      const fresh = latest.filter(({ key }) => !told.current.includes(key));
      told.current = latest.map(({ key }) => key);
      const texts = [...new Set(fresh.map(({ text }) => text))].filter(isSaidOnce);
      if (texts.length === 0) return;
      setSaid(({ count }) => ({ count: count + 1, text: inOneLine(texts, language) }));
    }, BREATH_MS);
    return () => clearTimeout(timer);
  }, [keys, language]);

  return (
    <p role="status" className="sr-only">
      {/* A new element each time: the same words again are to be heard again. */}
      <span key={said.count}>{said.text}</span>
    </p>
  );
}

/** What was played and how things stand may be the same words, one with a mark at its end. */
function isSaidOnce(text: string, _index: number, texts: readonly string[]): boolean {
  const words = text.replace(/[.!?؟…]+$/, "");
  return !texts.some((other) => other !== text && other.includes(words));
}

/** A sentence that has its own end needs nothing after it. */
function inOneLine(texts: readonly string[], language: string): string {
  return texts.reduce((line, text) =>
    /[.!?؟…]$/.test(line) ? `${line} ${text}` : joinForLocale(language, [line, text]),
  );
}
