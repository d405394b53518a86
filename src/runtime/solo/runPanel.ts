import "../table/styles/buttons.css";
import "./runPanel.css";
import pictures from "virtual:pictures/kit/result/win";
import { registerInPage } from "@/core/inPageLayer";
import { prefersReducedMotionIn } from "@/core/reducedMotion";
import { buildElement, writeText } from "../markup";
import type { HeroMood, HeroStage } from "./heroStage";
import { createPointerCarry } from "./pointerCarry";

/** A page of the panel, such as a menu, a map or the end of a run. */
export interface PanelPage {
  /** A page with another name starts at its top and takes the focus. */
  name: string;
  title: string;
  /** A small line below the title. */
  note?: string;
  /**
   * Mood of the hero above the text; null hides the hero. Defaults to `idle`, or to null if the
   * page has `spares`.
   */
  mood?: HeroMood | null;
  /** The result of the run, which counts up when the page opens. */
  points?: { value: number; text(value: number): string };
  /** Text for a new record, shown with a golden cup. */
  record?: string;
  /**
   * The game's own content between the text and the buttons. The game keeps this element and
   * updates it in place.
   */
  body?: HTMLElement | null;
  /** The first one is highlighted. */
  actions: readonly PanelAction[];
  /**
   * The action of the phone's Back button, which returns to the previous page. It needs no visible
   * button.
   */
  back?: string;
  /** How long the end of a run stays visible before the panel covers it. */
  finaleMs?: number;
  /**
   * The part of the board that should stay visible, in page pixels; null if there is none. The
   * panel is then only as high as it needs to be, and covers the top or the bottom of the board.
   */
  spares?(): { top: number; bottom: number } | null;
  /** Called when the page has become visible. */
  onOpen?(): void;
}

export interface PanelAction {
  /** Passed to `onAction`. */
  action: string;
  label: string;
}

/** `finale`: the run has ended, and its last scene is still visible. */
export type RunStage = "playing" | "finale" | "resting";

export interface RunPanel {
  /** Null closes the panel during play. */
  show(page: PanelPage | null): void;
  stage(): RunStage;
  /** True if the button belongs to the panel. */
  holds(button: Element): boolean;
  focus(): void;
  /** Shows a general notice at the bottom of every page. */
  showNotice(text: string): void;
  stop(): void;
}

/** Taps within this time after a run were still meant for the run. */
const SETTLE_MS = 450;

/** `RunModule` creates it for you. */
export function createRunPanel(
  root: HTMLElement,
  board: HTMLElement,
  onStage: (stage: RunStage) => void,
  hero: HeroStage | null = null,
): RunPanel {
  const page = board.ownerDocument;
  const title = buildElement(page, "h2", {
    className: "qeb-panel-title",
    attrs: { tabindex: "-1" },
  });
  const note = buildElement(page, "p", { className: "qeb-panel-note" });
  const record = buildElement(page, "strong");
  const cup = buildElement(page, "p", {
    className: "qeb-panel-record",
    children: [
      buildElement(page, "img", {
        attrs: { src: pictures["result/win"]!, alt: "", width: 64, height: 64 },
      }),
      record,
    ],
  });
  const sum = buildElement(page, "strong", { className: "qeb-panel-points" });
  const content = buildElement(page, "div", {
    className: "qeb-panel-page",
    children: [title, note, sum, cup],
  });
  const news = buildElement(page, "p", {
    className: "qeb-panel-news",
    attrs: { role: "status" },
  });
  const actions = buildElement(page, "div", { className: "qeb-panel-actions" });
  const back = buildElement(page, "button", { attrs: { type: "button", hidden: "" } });
  const panel = buildElement(page, "section", {
    className: "qeb-panel",
    attrs: { hidden: "" },
    children: [...(hero ? [hero.element] : []), content, news, actions, back],
  });
  board.append(panel);

  const carry = createPointerCarry(root, () => (panel.hidden ? null : panel));
  let stage: RunStage | null = null;
  let shown: PanelPage | null = null;
  let finale: ReturnType<typeof setTimeout> | undefined;
  let stopCount = () => {};
  let openedAt = Number.NEGATIVE_INFINITY;
  const stopBack = registerInPage({
    isOpen: () => stage === "resting" && shown?.back !== undefined,
    close() {
      back.dataset.action = shown?.back;
      back.click();
    },
  });
  const onEarlyTap = (event: MouseEvent) => {
    // Clicks by keyboard have `detail` 0.
    if (event.detail === 0 || event.timeStamp - openedAt > SETTLE_MS) return;
    event.preventDefault();
    event.stopPropagation();
  };
  panel.addEventListener("click", onEarlyTap, { capture: true });

  function enter(next: RunStage): void {
    if (next === stage) return;
    stage = next;
    board.dataset.run = next;
    panel.hidden = next !== "resting";
    onStage(next);
  }

  function open(next: PanelPage, afterRun: boolean): void {
    clearTimeout(finale);
    finale = undefined;
    const isNew = stage !== "resting" || shown?.name !== next.name;
    const hadFocus = panel.contains(page.activeElement) || isIdle(page, root);
    shown = next;
    fill(next);
    enter("resting");
    if (!isNew) return;
    place(next);
    if (afterRun) {
      carry.carry();
      openedAt = performance.now();
    }
    content.scrollTop = 0;
    if (hadFocus) focus(afterRun);
    if (afterRun && next.points) stopCount = countUp(sum, next.points);
    next.onOpen?.();
  }

  function fill({ name, title: heading, note: line = "", body = null, ...rest }: PanelPage): void {
    const { record: best = "", mood = rest.spares ? null : "idle" } = rest;
    panel.dataset.page = name;
    panel.setAttribute("aria-label", heading);
    writeText(title, heading);
    writeText(note, line);
    writeText(record, best);
    cup.hidden = !best;
    stopCount();
    writeText(sum, rest.points?.text(rest.points.value) ?? "");
    hero?.show(mood);
    if (cup.nextElementSibling !== body) {
      cup.nextElementSibling?.remove();
      if (body) content.append(body);
    }
    fillActions(rest.actions);
  }

  function place({ spares }: PanelPage): void {
    panel.dataset.side = spares ? "bottom" : "all";
    const spared = spares?.();
    if (!spared) return;
    const { height } = panel.getBoundingClientRect();
    const { top, bottom } = board.getBoundingClientRect();
    const covered = (from: number, to: number) =>
      Math.max(0, Math.min(to, spared.bottom) - Math.max(from, spared.top));
    if (covered(top, top + height) < covered(bottom - height, bottom)) panel.dataset.side = "top";
  }

  /** Reuses existing buttons, so that they keep the focus. */
  function fillActions(wanted: readonly PanelAction[]): void {
    const before = [...actions.children] as HTMLElement[];
    const next = wanted.map(({ action, label }, index) => {
      const button =
        before.find(({ dataset }) => dataset.action === action) ??
        buildElement(page, "button", { attrs: { type: "button", "data-action": action } });
      button.className = `qeb-btn qeb-btn--${index === 0 ? "primary" : "ghost"}`;
      writeText(button, label);
      return button;
    });
    if (before.length !== next.length || before.some((button, index) => button !== next[index])) {
      actions.replaceChildren(...next);
    }
  }

  /**
   * After a run, the title gets the focus, so that a screen reader starts with the result.
   * Otherwise the main choice does, to start at once.
   */
  function focus(atTitle = false): void {
    const chosen = content.querySelector<HTMLElement>("[data-first]:not(:disabled)");
    const target = atTitle ? title : (chosen ?? actions.querySelector("button"));
    target?.focus({ preventScroll: chosen !== target });
  }

  return {
    show(next) {
      if (next === null) {
        clearTimeout(finale);
        finale = undefined;
        shown = null;
        carry.clear();
        enter("playing");
      } else if (stage === "playing" && next.finaleMs) {
        shown = next;
        enter("finale");
        finale = setTimeout(() => shown && open(shown, true), next.finaleMs);
      } else if (finale !== undefined) {
        // The panel opens at the planned time, with the latest page.
        shown = next;
      } else {
        open(next, stage === "playing");
      }
    },
    stage: () => stage ?? "resting",
    holds: (button) => panel.contains(button),
    focus,
    showNotice: (text) => writeText(news, text),
    stop() {
      clearTimeout(finale);
      stopBack();
      stopCount();
      carry.stop();
    },
  };
}

const COUNTING_MS = 900;

/** Returns a function that stops the counting. */
function countUp(element: HTMLElement, { value, text }: NonNullable<PanelPage["points"]>) {
  const page = element.ownerDocument;
  const view = page.defaultView;
  if (!view || value <= 0 || prefersReducedMotionIn(page)) return () => {};
  const from = performance.now();
  let frame = 0;
  const count = () => {
    const left = Math.max(0, 1 - (performance.now() - from) / COUNTING_MS);
    writeText(element, text(Math.round(value * (1 - left ** 3))));
    if (left > 0) frame = view.requestAnimationFrame(count);
  };
  count();
  return () => view.cancelAnimationFrame(frame);
}

/** True if nothing has the focus, or something in the game has it. */
function isIdle(page: Document, root: HTMLElement): boolean {
  const { activeElement } = page;
  return !activeElement || activeElement === page.body || root.contains(activeElement);
}
