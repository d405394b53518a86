/*
 * Builds a panel of sliders that mirrors the current aim and lets the player edit it. Edits leave
 * through `steps`, except spin, which is written with `setTip` and announced with `changed`.
 * Values come back only through `show`, which rebuilds the fields if their ranges have changed and
 * then writes the texts and positions from `aiming`. The sliders thus hold no state of their own
 * that counts. The panel element is created on the first call of `panel`, and kept from then on.
 */
import { type Aiming, calledBall, setTip } from "./aiming";
import { createCuePull } from "./cuePull";
import type { CueState } from "./cueState";
import {
  backButton,
  bearingText,
  type DockParts,
  dockButton,
  dockPanel,
  percentText,
} from "./dockParts";
import { createFineWheel, TURNING_KEYS } from "./fineWheel";

/** Shows all values of a strike as sliders, for exact settings and for keyboard players. */
export interface ShotTools {
  panel(): HTMLElement;
  /** Updates the fields. Does nothing until the panel has been opened. */
  show(): void;
}

export interface ToolSteps {
  aim(aim: number): void;
  place(x: number, y: number): void;
  power(power: number): void;
  pocket(index: number): void;
  /** Returns whether the classic controls, a cue and a wheel, are in use now. */
  toggleClassic(controls: ClassicControls): boolean;
  shoot(): void;
  canShoot(): boolean;
}

/**
 * These two factories are handed over only when the player flips the switch, so the code behind
 * `steps` can receive them from here instead of importing them.
 */
const CLASSIC = { createCuePull, createFineWheel };
export type ClassicControls = typeof CLASSIC;

type Name = "aim" | "power" | "x" | "y" | "follow" | "side";
type Span = readonly [least: number, most: number, step: number];

export function createShotTools<State extends CueState>(
  parts: DockParts & { aiming: Aiming<State> },
  steps: ToolSteps,
): ShotTools {
  const { table, aiming, changed } = parts;
  const fields = table.el("div", { className: "pool-fields" });
  // Holds only the sliders that are drawn now. `drawFields` refills it, and `show` walks through
  // it to update them.
  const inputs = new Map<Name, { range: HTMLInputElement; label: HTMLElement }>();
  let panel: HTMLElement | null = null;
  let pocketChoice: HTMLSelectElement | null = null;
  // The ranges that the present fields were built for, as JSON. It starts empty, which no JSON
  // text equals, so the first `show` builds the fields.
  let signature = "";
  const mode = dockButton(table, "qeb-btn--ghost pool-mode", table.text("ui.touch.classic"));
  mode.append(table.text("ui.touch.classic"), table.el("i"));
  mode.setAttribute("role", "switch");
  mode.setAttribute("aria-checked", "false");
  mode.addEventListener("click", () => {
    // The switch shows what `toggleClassic` returns, not its own guess.
    mode.setAttribute("aria-checked", `${steps.toggleClassic(CLASSIC)}`);
  });
  const send = dockButton(table, "qeb-btn--primary pool-send", table.text("ui.actions.shoot"));
  send.append(table.text("ui.actions.shoot"));
  // Passed without its object, so `shoot` can't rely on `this`.
  send.addEventListener("click", steps.shoot);

  // A null span means that the field isn't drawn. That applies to `x` and `y` unless the state is
  // in its "place" phase.
  function spans(): Record<Name, Span | null> {
    const { state, rules } = aiming;
    const bounds = state?.phase === "place" ? rules.bounds(state) : null;
    return {
      x: bounds && [bounds.minX, bounds.maxX, 100],
      y: bounds && [bounds.minY, bounds.maxY, 100],
      aim: [0, 8191, 1],
      power: [1, 100, 1],
      follow: [-8, 8, 1],
      side: [-8, 8, 1],
    };
  }

  function numberOf(name: Name): number {
    const [x, y] = aiming.marker ?? aiming.rules.initial;
    // `x` and `y` come last in the object, so the marker's position wins over fields of the same
    // name in the strike.
    return { ...aiming.strike, x, y }[name];
  }

  function textOf(name: Name, value: number): string {
    const { width, height } = aiming.rules.table;
    switch (name) {
      case "aim":
        return bearingText(table, value);
      case "power":
        // Power runs from 1 to 100, but the formatter gets a fraction: 75 becomes 0.75. Positions
        // are divided by the table's size for the same reason.
        return percentText(table, value / 100);
      case "x":
        return percentText(table, value / width);
      case "y":
        return percentText(table, value / height);
      default:
        return table.fmt()(value);
    }
  }

  function edit(name: Name, value: number): void {
    // `place` needs both coordinates, so moving one slider sends the other one as it stands now,
    // from the marker or, without one, from the initial place.
    const [x, y] = aiming.marker ?? aiming.rules.initial;
    if (name === "aim") steps.aim(value);
    else if (name === "power") steps.power(value);
    else if (name === "x") steps.place(value, y);
    else if (name === "y") steps.place(x, value);
    else {
      setTip(aiming, { [name]: value });
      changed();
    }
  }

  function field(name: Name, [least, most, step]: Span): HTMLElement {
    const range = table.el("input", {
      attrs: { type: "range", min: least, max: most, step, dir: "ltr", "data-pool-field": name },
    });
    const label = table.el("span");
    range.addEventListener("input", () => edit(name, Number(range.value)));
    if (name === "aim") range.addEventListener("keydown", turn);
    inputs.set(name, { range, label });
    return table.el("label", { children: [label, range] });
  }

  /**
   * The browser's own keys stop at the slider's end, straight up the table, where most aims are,
   * and have no useful step size.
   */
  function turn(event: KeyboardEvent): void {
    const by = TURNING_KEYS[event.key];
    if (!by) return;
    event.preventDefault();
    // The sum isn't limited to the slider's range: from 8191, a turn of 1 passes on 8192.
    // Cancelling the key's default action keeps the browser from moving the slider as well.
    steps.aim(aiming.strike.aim + by);
  }

  function pocketField(): HTMLElement {
    pocketChoice = table.el("select", {
      children: [0, 1, 2, 3, 4, 5].map((index) =>
        table.el("option", { attrs: { value: index }, text: table.text(`ui.pockets.${index}`) }),
      ),
    });
    // The handler keeps its own element, because `pocketChoice` is set to null or replaced when
    // the fields are rebuilt.
    const choice = pocketChoice;
    choice.addEventListener("change", () => steps.pocket(Number(choice.value)));
    const label = table.el("span", { text: table.text("ui.tools.pocket") });
    return table.el("label", { children: [label, choice] });
  }

  /**
   * Keeps the fields while their ranges stay the same, because the player may be dragging one of
   * them.
   */
  function drawFields(): void {
    const known = spans();
    const isCalled = calledBall(aiming) !== null;
    // Only the ranges and whether a ball is called decide about a rebuild. Changed values don't,
    // so a slider stays in the document during a drag.
    const next = JSON.stringify([known, isCalled]);
    if (next === signature) return;
    signature = next;
    // The old elements are about to leave the panel. Forgetting them here keeps `show` from
    // writing to them, for example to `x` after the placement is over.
    inputs.clear();
    pocketChoice = null;
    const drawn = (...names: Name[]) =>
      names.flatMap((name) => (known[name] ? field(name, known[name]) : []));
    const spin = table.el("details", {
      children: [
        table.el("summary", { text: table.text("ui.touch.spinFine") }),
        ...drawn("follow", "side"),
      ],
    });
    fields.replaceChildren(
      ...drawn("x", "y", "aim", "power"),
      ...(isCalled ? [pocketField()] : []),
      spin,
    );
  }

  function show(): void {
    if (!panel) return;
    drawFields();
    for (const [name, { range, label }] of inputs) {
      const value = numberOf(name);
      const text = textOf(name, value);
      // The browser fits the value to the slider's steps. If `x` starts at 300 with steps of 100,
      // a position of 1234 puts the slider at 1200, while the label is still made from 1234.
      range.value = `${value}`;
      range.setAttribute("aria-valuetext", text);
      const setting = table.text(`ui.tools.${name}`);
      label.textContent = table.text("ui.settingValue", { setting, value: text });
    }
    if (pocketChoice) pocketChoice.value = `${aiming.pocket ?? 0}`;
    send.disabled = !steps.canShoot();
  }

  return {
    panel() {
      panel ??= dockPanel(
        table,
        "ui.touch.precision",
        "pool-tools",
        [mode, fields],
        [backButton(table, "ghost"), send],
      );
      // Must come after `panel` is set, since `show` returns early without it. It also runs on
      // later calls, so a reopened panel is up to date.
      show();
      return panel;
    },
    show,
  };
}
