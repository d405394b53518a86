/*
 * Offers games as a radio group and scrolls the selected one towards the middle of the row. The
 * selection belongs to the caller: `value` comes in and `onChange` is passed on to `RadioGroup`.
 * Two refs give the layout effect the row and the selected button, and it scrolls before the
 * browser paints, so no jump is seen.
 */
import "./gamePicker.css";
import { useLayoutEffect, useRef } from "react";
import { RadioGroup } from "../controls/RadioGroup";
import { joinClasses } from "../foundations/joinClasses";
import { GameIcon } from "./GameIcon";

interface PickedGame {
  id: string;
  title: string;
  iconArtwork: string;
}

interface GamePickerProps {
  games: readonly PickedGame[];
  /** Id of the selected game. */
  value: string | null;
  onChange: (gameId: string) => void;
  label: string;
  /** `row`: one line that scrolls horizontally. `grid`: as many lines as needed. */
  layout?: "row" | "grid";
  disabled?: boolean;
  className?: string;
}

export function GamePicker({ games, layout = "row", value, className, ...group }: GamePickerProps) {
  const line = useRef<HTMLDivElement>(null);
  const chosen = useRef<HTMLButtonElement>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls to each new selection.
  useLayoutEffect(() => {
    // Adds to the current scroll position because the offset is measured on screen. If the
    // button's centre is at 250 and the row's at 160, the row scrolls 90 further; at either end
    // the browser stops it earlier.
    if (line.current && chosen.current) line.current.scrollLeft += offCentre(chosen.current);
  }, [value, games]);

  return (
    <RadioGroup
      {...group}
      ref={line}
      checkedRef={chosen}
      value={value}
      className={joinClasses("ds-game-picker", `ds-game-picker--${layout}`, className)}
      optionClassName="ds-game-picker__game"
      options={games.map(({ id, title, iconArtwork }) => ({
        value: id,
        content: (
          <>
            <GameIcon src={iconArtwork} className="size-14" />
            <span className="ds-game-picker__title">{title}</span>
          </>
        ),
      }))}
    />
  );
}

/** Distance between the centres of an element and its parent. */
function offCentre(element: HTMLElement): number {
  const middle = (box: DOMRect) => box.left + box.width / 2;
  // The parent's centre is the target, so the button has to be a direct child of the element that
  // scrolls.
  const around = element.parentElement!.getBoundingClientRect();
  return middle(element.getBoundingClientRect()) - middle(around);
}
