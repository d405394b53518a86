import { buildElement } from "@/runtime/markup";
import { bindHeldKeys } from "@/runtime/solo/heldKeys";
import { createInputSources } from "@/runtime/solo/inputSources";
import {
  bindThumbZone,
  createThumbPad,
  paintPadPresses,
  type ReleaseReason,
  setPadMeter,
} from "@/runtime/solo/thumbPads";
import type { Table } from "@/runtime/table/table";
import { FOOTBALL_TUNING, type FootballControl, STRONG_CHARGE } from "../field";
import type { FootballState } from "../state";

const CONTROLS = ["left", "right", "jump", "kick"] as const;
const ZONES = { move: ["left", "right"], act: ["jump", "kick"] } as const;
const SHAPES = { left: "round", right: "round", jump: "square", kick: "round" } as const;
const KEYS: Readonly<Record<string, FootballControl>> = {
  ArrowLeft: "left",
  KeyA: "left",
  ArrowRight: "right",
  KeyD: "right",
  ArrowUp: "jump",
  KeyW: "jump",
  Space: "jump",
  KeyK: "kick",
};
/** Controls to highlight, by tutorial step. */
const COACHED: readonly (readonly FootballControl[])[] = [
  ["left", "right"],
  ["jump"],
  ["kick"],
  ["kick"],
];

export interface FootballControls {
  element: HTMLElement;
  /** Call it in every frame. Shows which pads are available and the charge of the kick. */
  paint(state: FootballState): void;
  /** Releases all controls without sending anything. */
  letGo(): void;
}

type FootballTable = Table & { isPlaying(): boolean; pause(): void; text(key: string): string };

/**
 * One thumb moves, the other jumps and kicks. Several fingers and keys can hold the same control.
 */
export function addControls(
  table: FootballTable,
  send: (key: FootballControl, active: boolean) => void,
): FootballControls {
  const page = table.root!.ownerDocument;
  const held = createInputSources<FootballControl>();
  const sent = new Set<FootballControl>();
  let isLive = false;
  let isCooling = false;
  const takes = (control: string) =>
    isLive && table.isPlaying() && !(control === "kick" && isCooling);

  function hold(source: string, control: FootballControl | null): void {
    if (held.set(source, control)) update();
  }
  function update(): void {
    paintPadPresses(pads, (control) => held.has(control as FootballControl));
    if (!table.isPlaying()) return;
    for (const control of CONTROLS) {
      const isHeld = held.has(control);
      if (isHeld === sent.has(control)) continue;
      if (isHeld) sent.add(control);
      else sent.delete(control);
      send(control, isHeld);
    }
  }
  function release(source: string, reason: ReleaseReason): void {
    if (reason === "cancel") table.pause();
    else hold(source, null);
  }

  const pads = CONTROLS.map((control) => {
    const pad = createThumbPad(page, {
      control,
      label: table.text(`ui.${control}`),
      icon: icon(ICONS[control]),
      shape: SHAPES[control],
      className: `football-pad--${control}`,
      key: { left: "←", right: "→", jump: "↑", kick: "K" }[control],
      ...(control === "kick" && { meter: "ring" }),
    });
    const source = `pad:${control}`;
    const onKey = (event: Event) => {
      const { code, repeat, type } = event as KeyboardEvent;
      if (!["Space", "Enter", "NumpadEnter"].includes(code)) return;
      event.preventDefault();
      event.stopPropagation();
      if (type === "keyup") hold(source, null);
      else if (!repeat && takes(control)) hold(source, control);
    };
    table.listen(pad, "keydown", onKey);
    table.listen(pad, "keyup", onKey);
    // Pauses instead of releasing, because a release would fire the charged kick.
    table.listen(pad, "blur", () => held.of(source) && table.pause());
    // Activation without pointer or key events, for example by a screen reader, counts as a tap.
    table.listen(pad, "click", (event) => {
      if ((event as MouseEvent).detail > 0 || !takes(control)) return;
      hold(source, control);
      hold(source, null);
    });
    return pad;
  });
  const zones = Object.entries(ZONES).map(([name, controls]) => {
    const zone = buildElement(page, "div", {
      className: `qeb-thumb-zone football-zone--${name}`,
      children: pads.filter(({ dataset }) => controls.includes(dataset.control as never)),
    });
    const binding = bindThumbZone<FootballControl>({
      zone,
      controls,
      mode: name === "move" ? "slide" : "lock",
      live: takes,
      press: hold,
      release: (source, _control, reason) => release(source, reason),
    });
    table.unsubscribers.push(binding.stop);
    return { zone, binding };
  });
  bindHeldKeys(table, KEYS, hold);

  const charge = buildElement(page, "div", {
    className: "qeb-viewport-keyboard",
    attrs: { role: "progressbar", "aria-valuemin": 0, "aria-valuemax": 100 },
  });
  const element = buildElement(page, "div", {
    className: "football-controls qeb-thumb-pads qeb-viewport-controls",
    attrs: { dir: "ltr" },
    children: [
      ...zones.map(({ zone }) => zone),
      charge,
      buildElement(page, "p", {
        className: "qeb-viewport-keyboard",
        attrs: { dir: table.host!.dir },
        text: table.text("ui.keyboard"),
      }),
    ],
  });
  const kick = pads.at(-1)!;

  return {
    element,
    paint({ phase, players: [person], tutorialStep, tutorialDone }) {
      const { cooldown, charging } = person;
      isLive = phase !== "ready" && phase !== "goal" && phase !== "result";
      isCooling = cooldown > 0;
      const coached = phase === "tutorial" && !tutorialDone ? COACHED[tutorialStep] : undefined;
      const isPlaying = table.isPlaying();
      for (const [index, pad] of pads.entries()) {
        const control = CONTROLS[index]!;
        mark(pad, "aria-disabled", `${!takes(control)}`);
        mark(pad, "data-coach", `${isPlaying && coached?.includes(control) === true}`);
      }
      const share = isCooling
        ? cooldown / FOOTBALL_TUNING.cooldown
        : person.charge / FOOTBALL_TUNING.charge;
      const isReady = charging && share > STRONG_CHARGE;
      setPadMeter(kick, share, isCooling ? "cooling" : isReady ? "ready" : "idle");
      mark(charge, "aria-valuenow", `${Math.round(100 * share)}`);
      mark(charge, "aria-label", table.text(isCooling ? "ui.cooldown" : "ui.charge"));
    },
    letGo() {
      held.clear();
      sent.clear();
      for (const { binding } of zones) binding.forget();
      paintPadPresses(pads, () => false);
    },
  };
}

function mark(element: HTMLElement, name: string, value: string): void {
  if (element.getAttribute(name) !== value) element.setAttribute(name, value);
}

const icon = (body: string) =>
  '<svg class="qeb-thumb-icon" viewBox="0 0 48 48" aria-hidden="true" focusable="false" fill="none" ' +
  `stroke="currentColor" stroke-linecap="round" stroke-linejoin="round">${body}</svg>`;
const ICONS: Readonly<Record<FootballControl, string>> = {
  left: '<path d="M29 10 15 24l14 14" stroke-width="6"/>',
  right: '<path d="m19 10 14 14-14 14" stroke-width="6"/>',
  jump: '<path d="M24 7 37 22h-7v11H18V22h-7z" fill="currentColor" stroke-width="2"/><path d="M12 41h24" stroke-width="4"/>',
  kick: '<circle cx="30" cy="24" r="12" stroke-width="4"/><path d="m30 18 5 4-2 6h-6l-2-6z" fill="currentColor" stroke-width="1"/><path d="M4 16h9M2 24h9M4 32h9" stroke-width="3"/>',
};
