/*
 * Lets a spectator choose a side and send it a cheer, and tells what became of the last one. Two
 * stores feed it: `companion.view` has the status and the current time, `memory` has the cheer
 * that is pending and what is known of the limit. The buttons only call the companion, whose
 * changes to the stores render the section again. `StatusLine` combines both stores into one line
 * of text.
 */
import { useEffect, useId, useRef } from "react";
import { joinForLocale } from "@/core/joinForLocale";
import { useStore } from "@/core/useStore";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import {
  CHEER_KINDS,
  type CheerKind,
  type CompanionMemory,
} from "@/match/online/companion/records";
import { Button } from "@/ui/buttons/Button";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { GroupHeading } from "@/ui/navigation/GroupHeading";
import { useFocusWhileBusy } from "@/ui/overlays/useFocusWhileBusy";
import {
  type CheerStatus,
  type CompanionView,
  cheeredSide,
  cheersLeft,
  secondsToWait,
} from "./companion";
import type { CompanionSectionProps } from "./PredictionSection";
import { useSides } from "./useSides";

/**
 * A complete record, so a new kind of cheer without an icon is a type error.
 */
const CHEER_ICONS: Record<CheerKind, IconName> = {
  bravo: "medal",
  great: "sparkles",
  whatAMove: "target",
  support: "megaphone",
  champion: "trophy",
};

export function CheerSection({ companion, memory, prediction, players }: CompanionSectionProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const titleId = useId();
  const sidesId = useId();
  const section = useRef<HTMLElement>(null);
  const news = useRef<HTMLDivElement>(null);
  const { portraitOf } = useSides(players);
  const view = useStore(companion.view);
  const held = useStore(memory);
  const { sending, pending } = held;
  // While this is null, no side is marked and the cheers are disabled.
  const side = cheeredSide(held);
  const wait = secondsToWait(held, view.now);
  // Disables all cheers at once: while one is being sent, during a wait, or when none are left.
  // The side can still be changed in the last two cases.
  const rests = sending || wait > 0 || isSpent(held);
  // The pressed button is disabled while the cheer is sent and can't keep the focus. The section
  // can take it because of its `tabIndex`.
  useFocusWhileBusy(rests, section);
  // Depends on the status alone, so the countdown doesn't scroll the screen every second.
  useEffect(() => {
    // With many players, this line would be below the edge of a small screen.
    if (view.status) news.current?.scrollIntoView({ block: "nearest" });
  }, [view.status]);
  // With a single side there is nothing to choose, so its buttons are left out.
  const { sides } = prediction;
  return (
    <section ref={section} tabIndex={-1} aria-labelledby={titleId}>
      <GroupHeading as="h3" id={titleId} icon={<Icon name="sparkles" />}>
        {t("watch.cheer.title")}
      </GroupHeading>
      {sides.length > 1 && (
        <>
          <p id={sidesId}>{t("watch.cheer.side")}</p>
          {/* biome-ignore lint/a11y/useSemanticElements: browsers can't lay out a fieldset as a grid. */}
          <div role="group" aria-labelledby={sidesId} className="spectator-companion__sides">
            {sides.map((each) => (
              <Button
                key={each.side}
                size="sm"
                variant={each.side === side ? "info" : "neutral"}
                className="min-w-0 px-2"
                aria-pressed={each.side === side}
                disabled={sending}
                onClick={() => companion.takeSide(each.side)}
              >
                {portraitOf(each)}
                {each.side === side && <Icon name="check" size="sm" />}
              </Button>
            ))}
          </div>
        </>
      )}
      <div className="spectator-companion__cheers">
        {CHEER_KINDS.map((kind) => (
          <Button
            key={kind}
            size="sm"
            variant="special"
            icon={<Icon name={CHEER_ICONS[kind]} size="sm" />}
            // On very narrow phones, the status of a cheer must stay visible below.
            className="max-[22rem]:px-2 max-[22rem]:text-ds-xs"
            busy={sending && pending?.kind === kind}
            disabled={rests || side === null}
            onClick={() => void companion.cheer(kind)}
          >
            {t(`watch.cheer.kinds.${kind}`)}
          </Button>
        ))}
      </div>
      <div ref={news} className="spectator-companion__news">
        <StatusLine view={view} memory={held} />
        {wait > 0 && <p>{t("watch.cheer.wait", { count: wait, n: format(wait) })}</p>}
        {pending && !sending && (
          <Button
            size="sm"
            variant="ghost"
            icon={<Icon name="refresh" size="sm" />}
            onClick={() => void companion.sendAgain()}
          >
            {t("watch.cheer.retry")}
          </Button>
        )}
      </div>
      <p className="spectator-companion__private">{t("watch.cheer.private")}</p>
    </section>
  );
}

/**
 * `cheersLeft` is null if the number isn't known, which doesn't count as spent. `memory.spent`
 * covers a refusal by the server, which may come without a number.
 */
const isSpent = (memory: CompanionMemory) => memory.spent || cheersLeft(memory) === 0;

/**
 * `wait` and `spent` use the same keys that the server sends when it refuses a cheer.
 */
const STATUS_TEXTS: Record<CheerStatus, string> = {
  sent: "watch.cheer.sent",
  wait: "watch.errors.cheer_wait",
  busy: "watch.cheer.busy",
  spent: "watch.errors.cheer_spent",
  failed: "watch.cheer.failed",
  lost: "watch.cheer.lost",
};

/** The status of the last cheer, and how many are left. */
function StatusLine({ view, memory }: { view: CompanionView; memory: CompanionMemory }) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const { waitUntil, pending, sending } = memory;
  const left = cheersLeft(memory);
  // `isSpent` is asked first because it can be true while the number left is unknown. If only the
  // number is unknown, this is false and adds no text.
  const leftText = isSpent(memory)
    ? t("watch.errors.cheer_spent")
    : left !== null && t("watch.cheer.left", { count: left, n: format(left) });

  // Both are about time, so their text is dropped when the wait is over. A `busy` response without
  // a time leaves `waitUntil` at 0, which is always in the past; the check for more than 0 keeps
  // that text visible.
  const wasWait = view.status === "wait" || view.status === "busy";
  const isOver = wasWait && waitUntil > 0 && view.now >= waitUntil;
  // A cheer that is pending but not being sent has no known result, for example after the drawer
  // was closed in the middle of it.
  const isLost = pending !== null && !sending;
  // A status that still holds goes first. With `waitUntil` at 5000, `wait` is shown at 4999; at
  // 5000 it gives way to `lost` if a cheer is pending, otherwise to the number left.
  const status = view.status && !isOver ? view.status : isLost ? "lost" : null;
  // The number left appears alone or after `sent`. The other statuses stand by themselves, so that
  // `spent` isn't said twice.
  return (
    <p role="status">
      {joinForLocale(language, [
        status && t(STATUS_TEXTS[status]),
        (status === null || status === "sent") && leftText,
      ])}
    </p>
  );
}
