/*
 * Turns an outcome into the dialog that closes a match, and into a short call above the board
 * while the dialog is hidden. `resultFacts` judges the outcome for the viewer, `useResultTexts`
 * words it, and the summary and illustration draw it. The parent's `held` and the local `folded`
 * combine into `collapsed`, which drives the call, `inert`, the focus and the staged rendering.
 * Viewing the board or starting a replay folds the panel; the chip, the end of the replay or
 * `reveal` from the context unfolds it.
 */
import "./result.css";
import {
  type KeyboardEvent,
  type RefObject,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { afterPaint } from "@/core/defer/afterPaint";
import { registerInPage } from "@/core/inPageLayer";
import { localeJoiner, wrapAfterJoiners } from "@/core/joinForLocale";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { ResultReplay, TableOutcome } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import type { SeatView } from "../seats/seatView";
import type { LastWord } from "../talkTable";
import { ResultCall } from "./ResultCall";
import { ResultIllustration } from "./ResultIllustration";
import { ResultSummary } from "./ResultSummary";
import { resultFacts } from "./resultFacts";
import { ResultPanelContext } from "./resultPanelContext";
import type { ResultMode, ResultSlots } from "./resultSlots";
import { useResultTexts } from "./useResultTexts";

interface MatchResultPanelProps {
  outcome: TableOutcome;
  seats: readonly SeatView[];
  /**
   * Null if the viewer has no seat.
   */
  myPlayerId: PlayerId | null;
  seatColors: readonly string[];
  onLeave: () => void;
  onChangeGame?: () => void;
  gameName?: string;
  /**
   * Content that depends on the kind of match. Without it the panel derives the mode from the
   * facts and shows its own way out.
   */
  slots?: ResultSlots;
  /** The last message sent since the end of the game. */
  lastWord?: LastWord | null;
  /** Hides the panel while the final position is still being shown. */
  held?: boolean;
  /** Replays the decisive moment, if the game can do that. */
  replay?: ResultReplay | null;
}

export function MatchResultPanel({
  outcome,
  seats,
  myPlayerId,
  seatColors,
  onLeave,
  onChangeGame,
  gameName,
  slots,
  lastWord,
  held = false,
  replay,
}: MatchResultPanelProps) {
  const { t } = useTranslation();
  const joiner = localeJoiner(useLanguage());
  const offline = useOffline();
  const titleId = useId();
  const title = useRef<HTMLHeadingElement>(null);
  const replayButton = useRef<HTMLButtonElement>(null);
  const [folded, setFolded] = useState(false);
  const [replaying, setReplaying] = useState(false);
  // Names the details view that is open, or null. While one is open, the summary is hidden but
  // stays mounted.
  const [details, setDetails] = useState<string | null>(null);
  // `held` outranks `folded`: unfolding has no visible effect until the parent lets go, which is
  // why the chip is left out while `held` is set.
  const collapsed = held || folded;
  const focusNext = useFocusWhenOpened(collapsed, title);
  const parts = usePartsInTurn(collapsed);

  const facts = resultFacts(outcome, seats, myPlayerId);
  const texts = useResultTexts(facts, seats, outcome.subtitle);
  const { verdict } = facts;
  // `myPlace` is 0 for spectators, so without a given mode they get "watch" and players get
  // "friendly".
  const mode: ResultMode = slots?.mode ?? (facts.myPlace > 0 ? "friendly" : "watch");
  const onDevice = mode === "bot" || mode === "local";
  // On a shared device the viewer has no seat, but one of the people at it has won.
  const celebrated = facts.tone === "win" || (mode === "local" && verdict === "watch");
  // Offline, a game on this device can only lead to the list of offline games, not to its own page.
  const hubReachable = !onDevice || !offline || !onChangeGame;
  // `primary` counts as true unless it is explicitly false. If `next` is the main action, leaving
  // shrinks to a small button among the exits; otherwise it is the large one. The two conditions
  // exclude each other, so the button can't appear twice.
  const nextIsPrimary = Boolean(slots?.next) && slots?.primary !== false;

  // Colours belong to seats, not places: player 2 in seat 1 gets `seatColors[1]` even when ranked
  // first. A player without a seat view uses the index in the ranking instead, and an index
  // outside the list ends at the CSS variable.
  function colorOf(player: PlayerId): string {
    const seat = seats.find(({ playerId }) => playerId === player);
    return seatColors[seat?.seat ?? outcome.ranking.indexOf(player)] ?? "var(--ds-special)";
  }
  // Folds the panel only if the replay has really started; otherwise it stays open and unchanged.
  function watchReplay(): void {
    const started = replay?.play(() => {
      // Requested before unfolding, because the focus effect reads the request in the commit that
      // opens the panel. React batches the two updates that follow, so the button is enabled again
      // by then; a disabled one couldn't take the focus.
      focusNext(replayButton);
      setReplaying(false);
      setFolded(false);
    });
    if (!started) return;
    setReplaying(true);
    setFolded(true);
  }
  // The request for the title waits in a ref until the panel opens again, however long that takes.
  function viewBoard(): void {
    focusNext(title);
    setFolded(true);
  }
  // Closes one layer at a time: an open details view first, and the panel itself on the next call.
  // As an effect event it sees the current `details`, so the effect below needn't register again
  // when they change.
  const close = useEffectEvent(() => (details === null ? viewBoard() : setDetails(null)));
  // Registered only while the panel is open. What `registerInPage` returns serves as the cleanup
  // when the panel collapses or unmounts.
  useEffect(() => (collapsed ? undefined : registerInPage({ close: () => close() })), [collapsed]);
  // Handles Escape only while details are open, and stops it there so that handlers further up
  // don't act on the same key press. Without details the event passes through.
  function closeDetailsOnEscape(event: KeyboardEvent): void {
    if (event.key !== "Escape" || details === null) return;
    event.stopPropagation();
    setDetails(null);
  }
  // Depends on `details` alone, since state setters keep their identity. Consumers of the context
  // therefore don't render again for other changes in the panel.
  const panel = useMemo(
    () => ({
      details,
      openDetails: setDetails,
      closeDetails: () => setDetails(null),
      reveal: () => setFolded(false),
    }),
    [details],
  );

  return (
    <ResultPanelContext value={panel}>
      {collapsed && (
        <ResultCall
          who={texts.winner}
          how={held ? undefined : outcome.subtitle}
          color={facts.winners[0] === undefined ? "var(--ds-info)" : colorOf(facts.winners[0])}
          celebrated={celebrated}
          fresh={held}
        />
      )}
      {folded && !held && <ShowResults onClick={() => setFolded(false)} />}
      <section
        role="dialog"
        aria-labelledby={titleId}
        inert={collapsed}
        className="game-result"
        data-verdict={verdict}
        data-tone={facts.tone}
        data-won={celebrated || undefined}
        data-draw={facts.draw || undefined}
        data-collapsed={collapsed || undefined}
        data-details={details ?? undefined}
        data-motion=""
        data-testid="match-result"
        onKeyDown={closeDetailsOnEscape}
      >
        <div className="game-result__scroll">
          {parts > 0 && (
            <header className="game-result__hero">
              <p className="game-result__overline">
                {gameName}
                {gameName && <span aria-hidden="true">{joiner}</span>}
                {t(`match.result.mode.${mode}`)}
              </p>
              <ResultIllustration verdict={celebrated ? "win" : verdict} place={facts.myPlace} />
              <h2
                ref={title}
                id={titleId}
                tabIndex={-1}
                className="game-result__title"
                data-motion=""
              >
                {texts.title}
              </h2>
              <div className="game-result__how">
                {texts.support && <p>{texts.support}</p>}
                {outcome.subtitle && <p>{wrapAfterJoiners(outcome.subtitle)}</p>}
              </div>
              <Button
                size="sm"
                variant="ghost"
                icon={<Icon name="eye" size="sm" />}
                className="game-result__look"
                onClick={viewBoard}
              >
                {t("match.result.viewBoard")}
              </Button>
            </header>
          )}
          {parts > 1 && (
            <div className="game-result__summary" hidden={details !== null}>
              <ResultSummary facts={facts} colorOf={colorOf} seatAction={slots?.seatAction} />
            </div>
          )}
          {lastWord && (
            <p className="game-result__word">
              <bdi>{lastWord.name}</bdi>
              {lastWord.emoji && <span aria-hidden="true">{lastWord.emoji}</span>}
              <bdi>{lastWord.text}</bdi>
            </p>
          )}
          {parts > 2 &&
            (slots?.receipts ??
              (onDevice && <p className="game-result__quiet">{t("device.guest.notCounted")}</p>))}
        </div>
        {parts > 1 && (
          <footer className="game-result__footer">
            {slots?.next}
            {!nextIsPrimary && hubReachable && (
              <Button block size="lg" onClick={onLeave}>
                {t(mode === "watch" ? "common.back" : "match.backToHub")}
              </Button>
            )}
            <div className="game-result__exits">
              {replay && (
                <Button
                  ref={replayButton}
                  size="sm"
                  variant="ghost"
                  icon={<Icon name="replay" size="sm" />}
                  disabled={replaying}
                  onClick={watchReplay}
                >
                  {replay.label}
                </Button>
              )}
              {nextIsPrimary && hubReachable && (
                <Button
                  size="sm"
                  variant="ghost"
                  icon={<Icon name="arrowPrev" size="sm" />}
                  onClick={onLeave}
                >
                  {t(mode === "watch" ? "common.back" : "match.result.toHub")}
                </Button>
              )}
              {onChangeGame && (
                <Button
                  size="sm"
                  variant="ghost"
                  icon={<Icon name="grid" size="sm" />}
                  onClick={onChangeGame}
                >
                  {t("match.result.changeGame")}
                </Button>
              )}
              {slots?.exits}
            </div>
          </footer>
        )}
      </section>
    </ResultPanelContext>
  );
}

/**
 * Stage 1 is the header, stage 2 the summary and footer, stage 3 the receipts or the note that
 * replaces them. The last message isn't staged.
 */
const PARTS = 3;

/**
 * Returns how many parts of the panel to render. A panel that is still hidden gets them one by one:
 * laid out at once, they would delay the frame in which the game ends.
 */
function usePartsInTurn(collapsed: boolean): number {
  // A panel that is open from the start is complete at once; a collapsed one starts empty.
  const [parts, setParts] = useState(collapsed ? 0 : PARTS);
  // Each new count schedules the next step, 0 to 1 to 2 to 3, and the chain stops at `PARTS`.
  useEffect(() => (parts < PARTS ? afterPaint(() => setParts(parts + 1)) : undefined), [parts]);
  // Opening early, say at stage 1, renders the rest in the same pass. The title thus exists before
  // the layout effect tries to focus it. The count still runs on to 3, so collapsing again soon
  // loses nothing for good.
  return collapsed ? parts : PARTS;
}

/** Reopens the panel. Takes the focus, because the button that hid the panel has gone. */
function ShowResults({ onClick }: { onClick: () => void }) {
  const { t } = useTranslation();
  const chip = useRef<HTMLButtonElement>(null);
  useEffect(() => chip.current?.focus({ preventScroll: true }), []);
  return (
    <Button
      ref={chip}
      size="sm"
      variant="special"
      icon={<Icon name="chevronUp" size="sm" />}
      className="game-result-chip"
      onClick={onClick}
    >
      {t("match.result.showResults")}
    </Button>
  );
}

/**
 * Moves the focus into the panel when it opens: to the requested element, or to the title if
 * nothing has the focus.
 */
function useFocusWhenOpened(collapsed: boolean, title: RefObject<HTMLElement | null>) {
  // A ref, because a request must outlast renders without causing one.
  const requested = useRef<RefObject<HTMLElement | null>>(null);
  // Layout effects run after the DOM update, when `inert` is already gone and the target can take
  // the focus, but before the browser paints.
  useLayoutEffect(() => {
    if (collapsed) return;
    // Focus held by another element, such as a text field, is left alone unless a target was
    // requested.
    const nowhere = document.activeElement === null || document.activeElement === document.body;
    const target = requested.current ?? (nowhere ? title : null);
    // Used up by this opening, so that the next one follows the default again.
    requested.current = null;
    target?.current?.focus({ preventScroll: true });
  }, [collapsed, title]);
  return (target: RefObject<HTMLElement | null>) => {
    requested.current = target;
  };
}
