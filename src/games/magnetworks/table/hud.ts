/*
 * Builds the controls above and below the board once and returns a `paint` that updates them from
 * the state. The magnet, undo and hint buttons are placed inside the element of the given
 * direction pad, whose own buttons get new labels while the magnet is armed. No listeners are
 * attached here: a button carries its intent only as `data-action`.
 */
import { DIRECTIONS } from "@/runtime/grid/directions";
import { buildElement, writeText } from "@/runtime/markup";
import type { DirectionPad } from "@/runtime/solo/directionPad";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { pullDirections } from "../puzzle";
import { currentRoom, type WorkshopState } from "../session";
import { ASSETS } from "./marks";

export interface WorkshopHud {
  /** Title of the room, or the text of the tutorial. */
  above: HTMLElement;
  /** The result of the last move, the direction pad and the tools. */
  below: HTMLElement;
  paint(state: WorkshopState, line: string): void;
}

export function createHud(table: BaseGameModule, pad: DirectionPad): WorkshopHud {
  const page = table.doc();
  const button = (action: string, className = "") =>
    buildElement(page, "button", {
      className: `mw-tool ${className}`.trim(),
      attrs: { type: "button", "data-action": action },
    });
  const room = button("choose", "mw-room");
  const parts = buildElement(page, "span", { className: "mw-parts" });
  const lesson = buildElement(page, "p", { className: "mw-lesson" });
  const skip = button("skip");
  const above = buildElement(page, "div", {
    className: "mw-hud qeb-run-hud",
    children: [room, parts, lesson, skip],
  });
  // A separate element, so that writing the label doesn't remove the picture beside it.
  const magnetName = buildElement(page, "span");
  const magnet = button("magnet", "mw-magnet");
  magnet.append(
    buildElement(page, "img", {
      attrs: { src: `${ASSETS}magnet.webp`, alt: "", width: 32, height: 32, draggable: false },
    }),
    magnetName,
  );
  const undo = button("undo");
  magnet.dataset.shortcut = "M";
  undo.dataset.shortcut = "Z";
  const hint = button("hint");
  const tools = buildElement(page, "div", {
    className: "mw-tools",
    children: [magnet, undo, hint],
  });
  const message = buildElement(page, "p", { className: "mw-message" });
  pad.element.classList.add("mw-pad");
  pad.element.append(tools);
  const below = buildElement(page, "div", {
    className: "mw-controls qeb-run-hud",
    children: [message, pad.element],
  });

  function paintTools(state: WorkshopState): void {
    const { armed, phase, history, puzzle, tutorialStep } = state;
    // Computed even while the magnet is off, because the button's dimming and tooltip depend on
    // it.
    const pulls = pullDirections(currentRoom(state), puzzle);
    magnet.setAttribute("aria-pressed", `${armed}`);
    // An armed magnet isn't dimmed, since pressing it again cancels the pull.
    dim(magnet, !armed && pulls.length === 0);
    magnet.title = table.text(pulls.length > 0 ? "ui.keyboard" : "ui.feedback.noPull");
    writeText(magnetName, table.text(armed ? "ui.magnetArmed" : "ui.magnet"));
    // Highlights the magnet only in the step that teaches pulling, and only until the player has
    // armed it.
    magnet.toggleAttribute("data-coach", phase === "tutorial" && tutorialStep === 1 && !armed);
    dim(undo, history.length === 0);
    writeText(undo, table.text("ui.undo"));
    // The tutorial offers no hints.
    hint.hidden = phase !== "play";
    writeText(hint, table.text("ui.hint.button"));
    for (const direction of DIRECTIONS) {
      // With the magnet armed and one possible pull, that button gets "true" and the pull label,
      // while the other three get "false" and their plain names. Without the magnet all of them
      // are "false", even where walking is possible, so `data-legal` marks pulls and not legal
      // moves.
      const isPull = armed && pulls.includes(direction);
      const name = table.text(`ui.direction.${direction}`);
      const label = isPull ? table.text("ui.pullDirection", { direction: name }) : name;
      pad.buttons[direction].dataset.legal = `${isPull}`;
      pad.buttons[direction].setAttribute("aria-label", label);
    }
  }

  return {
    above,
    below,
    paint(state, line) {
      const { phase, level, puzzle, tutorialStep } = state;
      const number = table.fmt();
      const isLesson = phase === "tutorial";
      // The room title and part counter swap places with the lesson text and its skip button, so
      // only one pair is visible.
      for (const part of [room, parts]) part.hidden = isLesson;
      for (const part of [lesson, skip]) part.hidden = !isLesson;
      // In the tutorial `level` is the room that follows, so this title would be wrong there, but
      // its button is hidden then.
      const names = { level: number(level), name: table.text(`ui.level.${level}`) };
      writeText(room, table.text("ui.levelTitle", names));
      room.setAttribute("aria-label", table.text("ui.changeLevel", names));
      const counts = { parts: number(puzzle.collected.length), moves: number(puzzle.moves) };
      writeText(parts, table.text("ui.parts", counts));
      // Also written outside the tutorial, where the step is 0 and the paragraph is hidden.
      writeText(lesson, table.text(`ui.lesson.${tutorialStep}`));
      writeText(skip, table.text("ui.skip"));
      writeText(message, line);
      paintTools(state);
    },
  };
}

/**
 * Doesn't use `disabled`, so that the button keeps the focus and a press can still explain itself.
 */
function dim(button: HTMLElement, isDim: boolean): void {
  button.setAttribute("aria-disabled", `${isDim}`);
}
