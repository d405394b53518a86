/*
 * Lets the player pick a bot's level, then starts a new game or continues the saved one.
 * `BotLevelChoice` owns the chosen level and the `confirming` flag, and draws either the level
 * list or the confirmation in its place. Without a saved game, a new one is reported through
 * `onStart` at once. With one, the confirmation comes first and adds the saved position as
 * `startOver`. The refs live in the parent, because the focus has to move from one view to the
 * other.
 */
import { type RefObject, useEffect, useId, useRef, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { BOT_LEVELS, DEFAULT_BOT_LEVEL } from "@/runtime/bots/levels";
import type { BotLevel } from "@/runtime/bots/strategy";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { ChoiceRows } from "@/ui/navigation/ChoiceRows";
import { Badge } from "@/ui/surfaces/Badge";
import { Illustration } from "@/ui/surfaces/Illustration";
import type { ResumableBotGame } from "./resumableBotGame";
import { SeatCountChoice } from "./SeatCountChoice";
import { StrengthMarks } from "./StrengthMarks";
import type { SavedPosition } from "./savedPosition";

/**
 * `satisfies` demands a picture for each level, while `as const` keeps the exact names as types.
 */
export const BOT_LEVEL_ARTWORK = {
  easy: "botEasy",
  medium: "botMedium",
  expert: "botExpert",
} as const satisfies Record<BotLevel, ArtworkKey>;

/**
 * A continued game names no level, because the save already has one. `startOver` is set only when
 * a new game replaces a saved one.
 */
export type BotLevelStart =
  | { kind: "continue"; seats: number }
  | { kind: "new"; level: BotLevel; seats: number; startOver?: SavedPosition };

interface BotLevelChoiceProps {
  seatCounts: readonly number[];
  seats: number;
  /**
   * The parent owns the number of seats, and `saved` has to follow it, since it is the save for
   * that number.
   */
  onSeatsChange: (seats: number) => void;
  remembered?: BotLevel | null;
  /** The saved game for this number of seats, if it can be continued. */
  saved?: ResumableBotGame | null;
  disabled?: boolean;
  onStart: (start: BotLevelStart) => void;
}

export function BotLevelChoice({ remembered, saved, ...props }: BotLevelChoiceProps) {
  const { disabled = false, seats, onStart } = props;
  // `remembered` counts only on the first render. If it changes later, the badge moves but the
  // selected level stays.
  const [level, setLevel] = useState(remembered ?? DEFAULT_BOT_LEVEL);
  const [confirming, setConfirming] = useState(false);
  const row = useRef<HTMLButtonElement>(null);
  const question = useRef<HTMLParagraphElement>(null);
  const start = useRef<HTMLButtonElement>(null);
  const back = useRef<HTMLButtonElement>(null);
  // Has to stay above the early return, because hooks must run in the same order on each render.
  // Refs of the view that isn't drawn are null, which the hook allows for.
  useChoiceFocus(confirming, disabled, { row, question, start, back });

  // Both are checked because `saved` may become null while the question is open. The level list
  // then comes back, as there is nothing left to replace.
  if (confirming && saved) {
    // Passes on the position without the saved level, so that the new game gets the level chosen
    // here.
    const { key, seq } = saved;
    return (
      <ReplaceConfirmation
        level={level}
        disabled={disabled}
        back={back}
        onBack={() => setConfirming(false)}
        onConfirm={() => onStart({ kind: "new", level, seats, startOver: { key, seq } })}
      />
    );
  }
  return (
    <LevelChoice
      {...props}
      level={level}
      onLevel={setLevel}
      remembered={remembered ?? null}
      saved={saved ?? null}
      refs={{ row, question, start }}
      onNew={() => (saved ? setConfirming(true) : onStart({ kind: "new", level, seats }))}
    />
  );
}

/**
 * `refs` lacks `back`, because that button belongs to the confirmation.
 */
interface LevelChoiceProps extends BotLevelChoiceProps {
  level: BotLevel;
  onLevel: (level: BotLevel) => void;
  refs: Pick<ChoiceRefs, "row" | "question" | "start">;
  onNew: () => void;
}

function LevelChoice({
  seatCounts,
  seats,
  onSeatsChange,
  remembered,
  saved,
  disabled = false,
  onStart,
  level,
  onLevel,
  refs,
  onNew,
}: LevelChoiceProps) {
  const { t } = useTranslation();
  // Ties the question to the rows as their label, for screen readers.
  const questionId = useId();
  const badgeId = useId();
  const titleOf = (name: BotLevel) => t(`botLevel.levels.${name}.title`);
  // Marks the usual level, not the selected one: with "expert" remembered, picking "easy" leaves
  // the badge on "expert".
  const usual = remembered ?? DEFAULT_BOT_LEVEL;
  // The span carries the id that the usual row names in `aria-describedby`, so the badge is read
  // out with that row.
  const badge = (
    <span id={badgeId}>
      <Badge size="sm" tone="info">
        {t(remembered ? "botLevel.lastChoice" : "botLevel.defaultChoice")}
      </Badge>
    </span>
  );

  // With a saved game, the continue button is added above and the start button turns neutral, so
  // that continuing stands out. Strength marks come from the position in `BOT_LEVELS`: the first
  // level gets 1, the second 2. Reordering that list changes the marks.
  return (
    <div className="flex flex-col gap-ds-row" data-testid="bot-level-choice">
      <SeatCountChoice
        bots
        seatCounts={seatCounts}
        value={seats}
        onChange={onSeatsChange}
        disabled={disabled}
      />
      {saved && (
        <Button
          size="lg"
          block
          icon={<Icon name="replay" />}
          disabled={disabled}
          onClick={() => onStart({ kind: "continue", seats })}
        >
          {t("botLevel.continue", { level: titleOf(saved.level) })}
        </Button>
      )}
      <p ref={refs.question} id={questionId} tabIndex={-1} className="font-bold outline-none">
        {t(saved ? "botLevel.newQuestion" : "botLevel.question")}
      </p>
      <ChoiceRows
        value={level}
        onChange={onLevel}
        labelledBy={questionId}
        disabled={disabled}
        checkedRef={refs.row}
        options={BOT_LEVELS.map((name, index) => ({
          value: name,
          title: (
            <>
              {titleOf(name)}
              <StrengthMarks count={index + 1} />
            </>
          ),
          description: t(`botLevel.levels.${name}.description`),
          leading: <Illustration name={BOT_LEVEL_ARTWORK[name]} icon="bot" size="sm" />,
          ...(name === usual && { badge, "aria-describedby": badgeId }),
        }))}
      />
      <Button
        ref={refs.start}
        size="lg"
        block
        variant={saved ? "neutral" : "primary"}
        icon={<Icon name="play" />}
        disabled={disabled}
        onClick={onNew}
      >
        {saved ? t("botLevel.newAtLevel", { level: titleOf(level) }) : t("hub.startMode")}
      </Button>
    </div>
  );
}

interface ReplaceConfirmationProps {
  level: BotLevel;
  disabled: boolean;
  /**
   * Created by the parent, which focuses this button when the confirmation appears.
   */
  back: RefObject<HTMLButtonElement | null>;
  onBack: () => void;
  onConfirm: () => void;
}

/** Asks again before a new game replaces the saved one. */
function ReplaceConfirmation({
  level,
  disabled,
  back,
  onBack,
  onConfirm,
}: ReplaceConfirmationProps) {
  const { t } = useTranslation();
  return (
    <div className="flex flex-col gap-ds-row" data-testid="bot-level-confirm">
      <p className="font-bold text-ds-lg">
        {t("botLevel.replaceTitle", { level: t(`botLevel.levels.${level}.title`) })}
      </p>
      <p className="text-ds-muted text-ds-sm">{t("device.restartWarning")}</p>
      <Button size="lg" block variant="danger" disabled={disabled} onClick={onConfirm}>
        {t("device.newGame")}
      </Button>
      <Button ref={back} size="lg" block variant="neutral" disabled={disabled} onClick={onBack}>
        {t("common.back")}
      </Button>
    </div>
  );
}

/**
 * `question` stands apart because it points to a paragraph, not a button.
 */
type ChoiceRefs = Record<"row" | "start" | "back", RefObject<HTMLButtonElement | null>> & {
  question: RefObject<HTMLParagraphElement | null>;
};

/** Moves the focus along with the question, for keyboards and screen readers. */
function useChoiceFocus(confirming: boolean, disabled: boolean, refs: ChoiceRefs): void {
  const { row, question, start, back } = refs;

  // Sets the first focus. Refs keep their identity, so the effect runs on mount and not when the
  // level or the view changes.
  useEffect(() => {
    // The sheet focuses itself when it opens, so wait a frame.
    const frame = requestAnimationFrame(() => {
      // A disabled button can't take the focus, so the question gets it instead, which its
      // `tabIndex` of -1 makes possible.
      (row.current?.disabled ? question : row).current?.focus({ preventScroll: true });
    });
    // Without this, closing within the frame would leave a callback that runs after the unmount.
    return () => cancelAnimationFrame(frame);
  }, [row, question]);

  // Holds the last state that was handled, so the effect below skips the first render. Otherwise
  // it would focus the start button on mount, before the frame above picks the row.
  const shown = useRef(confirming);
  useEffect(() => {
    if (shown.current === confirming) return;
    shown.current = confirming;
    // Effects run after the new view is in the document, so its ref is set: opening the
    // confirmation focuses `back`, and leaving it focuses `start`.
    (confirming ? back : start).current?.focus();
  }, [confirming, start, back]);

  // Gives the focus back once `disabled` is false again, as `back` can't take it earlier. The
  // check for the body avoids pulling the focus away from an element that the player has moved to.
  useEffect(() => {
    // A focused button that becomes disabled loses the focus to the body.
    if (confirming && !disabled && document.activeElement === document.body) back.current?.focus();
  }, [confirming, disabled, back]);
}
