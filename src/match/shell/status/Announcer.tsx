import { useEffect, useEffectEvent, useRef, useState } from "react";
import { joinForLocale } from "@/core/joinForLocale";
import { useLanguage } from "@/i18n/useFormats";
import type { SpokenLine } from "@/runtime/contract";

interface AnnouncerProps {
  /** The latest moves. The same text with a new id is announced again. */
  moves: readonly SpokenLine[];
  /** Further announcements. */
  lines: readonly SpokenLine[];
  /** The current situation, such as whose turn it is. */
  standing: readonly (string | false | null | undefined)[];
  /** True while a move is being animated: the other props then describe the state before it. */
  isBusy?: () => boolean;
}

/** Delay to collect texts that belong together. */
const COLLECT_MS = 200;

/**
 * The only live region of a table, for screen readers. It announces one line per move, which
 * contains only what is new.
 */
export function Announcer({ moves, lines, standing, isBusy }: AnnouncerProps) {
  const language = useLanguage();
  const [said, setSaid] = useState({ count: 0, text: "" });
  const announced = useRef<readonly string[]>([]);
  const news = [
    ...moves.map(({ id, text }) => ({ key: `${id} ${text}`, text, isMove: true })),
    ...lines.map(({ id, text }) => ({ key: `${id}`, text })),
    ...standing.map((text) => ({ key: text, text })),
  ].flatMap(({ key, text, ...rest }) => (key && text ? { key, text, ...rest } : []));
  const newsNow = useEffectEvent(() => news);

  const keys = news.map(({ key }) => key).join("\n");
  // biome-ignore lint/correctness/useExhaustiveDependencies: only new texts are announced.
  useEffect(() => {
    const timer = setTimeout(() => {
      // The player has moved before this component was loaded: the turn that it would announce is
      // over.
      if (announced.current.length === 0 && isBusy?.()) return;
      const latest = newsNow();
      const fresh = latest.filter(({ key }) => !announced.current.includes(key));
      announced.current = latest.map(({ key }) => key);
      const texts = fresh.filter(isNotRepeated).map(({ text }) => text);
      if (texts.length === 0) return;
      setSaid(({ count }) => ({ count: count + 1, text: inOneLine(texts, language) }));
    }, COLLECT_MS);
    return () => clearTimeout(timer);
  }, [keys, language]);

  return (
    <p role="status" className="sr-only">
      {/* A new key replaces the element, so that a repeated text is announced again. */}
      <span key={said.count}>{said.text}</span>
    </p>
  );
}

interface News {
  text: string;
  isMove?: boolean;
}

/**
 * Removes texts that are part of another one, such as a move that the status repeats. Two moves are
 * always two pieces of news, even with the same words.
 */
function isNotRepeated({ text, isMove }: News, index: number, news: readonly News[]): boolean {
  const words = wordsOf(text);
  return !news.some((other, at) => {
    if (isMove && other.isMove) return false;
    const others = wordsOf(other.text);
    return others === words ? at < index : others.includes(words);
  });
}

const wordsOf = (text: string) => text.replace(/[.!?؟…]+$/, "");

/** Adds a separator only after a text without final punctuation. */
function inOneLine(texts: readonly string[], language: string): string {
  return texts.reduce((line, text) =>
    /[.!?؟…]$/.test(line) ? `${line} ${text}` : joinForLocale(language, [line, text]),
  );
}
