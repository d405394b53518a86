import { lateModule } from "@/core/defer/lateModule";
import type { GameMove } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { GuideOptions } from "./aimGuide";
import {
  type Aiming,
  type AimingRules,
  aimAnew,
  calledBall,
  createAiming,
  setAim,
  setPlacement,
  shotOf,
} from "./aiming";
import type { CuePull } from "./cuePull";
import type { CueState } from "./cueState";
import { caption, type DockParts, dockButton, dockIcon, pressByTouch } from "./dockParts";
import type { FineWheel } from "./fineWheel";
import { createPowerRail } from "./powerRail";
import type { ShotTools, ToolSteps } from "./shotTools";
import { createSpinButton } from "./spinButton";
import type { SpinPanel } from "./spinPanel";
import type { Place } from "./units";

const spinPanels = lateModule(() => import("./spinPanel"));
const shotTools = lateModule(() => import("./shotTools"));

/** A strike that is ready to be played. `place`: where the cue ball is placed first, or null. */
export interface DockShot {
  place: Place | null;
  shot: GameMove;
  power: number;
}

/** The controls beside the table, with which the player sets up a strike. */
export interface AimingDock<State extends CueState> {
  readonly aiming: Aiming<State>;
  reset(state: State): void;
  /** `isLive`: whether this player can set up a strike now. */
  update(state: State, isLive: boolean): void;
  /** Updates only the table: the controls follow when the aim is steady. */
  setAim(aim: number): void;
  show(): void;
  setPlacement(x: number, y: number): void;
  choosePocket(index: number): void;
  /** Preselects a pocket until the player chooses one. */
  suggestPocket(index: number): void;
  /** True while the fine wheel is in use. The table then magnifies the contact. */
  isMagnifying(): boolean;
  /**
   * Whether the table shows the effect of the power: once the player has changed it, or while the
   * slider of the classic controls is open.
   */
  isPreviewing(): boolean;
  /** Whether the power slider of the classic controls is open. */
  isSettingPower(): boolean;
  /** How far the cue is drawn back, 0 to 1. */
  drawn(): number;
  guideStroke(): GuideOptions;
  /** The control that gets the focus when the next strike can be set up. */
  aimControl(): HTMLElement;
}

export function openAimingDock<State extends CueState>(
  table: BaseGameModule<State>,
  rules: AimingRules<State>,
  { changed, shoot }: { changed(): void; shoot(shot: DockShot): void },
): AimingDock<State> {
  const root = table.els.poolControls!;
  const aiming = createAiming(rules);
  const ending = new AbortController();
  table.unsubscribers.push(() => ending.abort());
  const opening = openingNumber(table);
  let isLive = false;
  let isClassic = false;
  let isSetting = false;
  let isAdjusted = false;
  let pulled = 0;
  let opened: HTMLElement | null = null;

  const isOpen = () => isLive && !ending.signal.aborted && !table.overlayOpen();
  const parts: DockParts & { aiming: Aiming<State> } = {
    table,
    aiming,
    signal: ending.signal,
    isOpen,
    changed: () => {
      changed();
      paint();
    },
  };

  const spin = createSpinButton(parts);
  let spinPanel: SpinPanel | null = null;
  const rail = createPowerRail(parts, (power) => {
    isAdjusted = true;
    if (!isSetting) aiming.strike.power = power;
    parts.changed();
  });
  /** The classic controls: a cue and a wheel. Created when the player first chooses them. */
  let classic: { pull: CuePull; wheel: FineWheel } | null = null;
  let tools: ShotTools | null = null;
  const toolSteps: ToolSteps = {
    aim: aimAt,
    place,
    pocket: choosePocket,
    power(power) {
      aiming.strike.power = power;
      isAdjusted = true;
      rail.show(power);
      parts.changed();
    },
    toggleClassic({ createCuePull, createFineWheel }) {
      isClassic = !isClassic;
      if (!classic) {
        const pull = createCuePull(parts, {
          draw(share) {
            pulled = share;
            parts.changed();
          },
          fire: strike,
          tap: () => setPower(true),
        });
        classic = { pull, wheel: createFineWheel(parts, aimAt) };
        cancelPower.after(pull.element, classic.wheel.element);
      }
      // In the classic controls the power slider takes the cue's place, otherwise it is above the
      // shoot button.
      (isClassic ? classic.wheel.element : confirm).before(rail.element);
      classic.pull.cancel();
      table.closeSheet();
      paint();
      more.focus();
      return isClassic;
    },
    shoot() {
      table.closeSheet();
      strike(aiming.strike.power);
    },
    canShoot: () => isLive && shotOf(aiming, aiming.strike.power) !== null,
  };
  const more = dockButton(
    table,
    "qeb-btn--ghost pool-more",
    table.text("ui.touch.precision"),
    dockIcon(table, "sliders"),
    caption(table, "ui.touch.tools"),
  );
  const cancelPower = dockButton(
    table,
    "qeb-btn--ghost pool-cancel",
    table.text("ui.touch.cancel"),
  );
  cancelPower.append(table.text("ui.touch.cancel"));
  const confirm = dockButton(
    table,
    "qeb-btn--primary pool-confirm",
    table.text("ui.actions.shoot"),
    dockIcon(table, "strike"),
    table.el("span", { text: table.text("ui.touch.shoot") }),
  );
  root.append(spin.element, cancelPower, more, rail.element, confirm);

  spin.element.addEventListener("click", () =>
    spinPanels.use(({ createSpinPanel }) =>
      open(() => {
        spinPanel ??= createSpinPanel(parts);
        spinPanel.show();
        return spinPanel.element;
      }),
    ),
  );
  more.addEventListener("click", () =>
    shotTools.use(({ createShotTools }) =>
      open(() => {
        tools ??= createShotTools(parts, toolSteps);
        return tools.panel();
      }),
    ),
  );
  cancelPower.addEventListener("click", () => setPower(false));
  confirm.addEventListener("click", () => {
    // Must come before the slider closes: the ball named in the shot depends on the power it shows.
    strike(rail.power());
    setPower(false);
  });
  pressByTouch(confirm);
  root.addEventListener("keydown", ({ key }) => {
    if (key === "Escape" && isSetting && !table.overlayOpen()) setPower(false);
  });

  /** The turn may have ended while the panel's code was loading. */
  function open(panel: () => HTMLElement): void {
    if (!isOpen()) return;
    opened = panel();
    table.showSheet(opened);
  }

  function strike(power: number): void {
    const shot = isOpen() ? shotOf(aiming, power) : null;
    if (shot) shoot({ ...shot, power });
  }

  /** Opens or closes the power slider of the classic controls. Otherwise it is always open. */
  function setPower(next: boolean): void {
    if (next === isSetting || (next && !(isClassic && isOpen()))) return;
    isSetting = next;
    rail.show(aiming.strike.power);
    parts.changed();
    if (next) rail.focus();
    else if (isLive) classic?.pull.element.focus();
  }

  function turnTo(aim: number): void {
    setAim(aiming, aim);
    aiming.isAimed = true;
    changed();
  }

  function aimAt(aim: number): void {
    turnTo(aim);
    paint();
  }

  function place(x: number, y: number): void {
    if (setPlacement(aiming, x, y)) parts.changed();
  }

  function choosePocket(index: number): void {
    if (calledBall(aiming) === null || !rules.table.pockets[index]) return;
    aiming.pocket = index;
    aiming.isPocketChosen = true;
    parts.changed();
  }

  /** Cancels all presses, and closes the panel if it was opened from the dock. */
  function cancel(): void {
    classic?.pull.cancel();
    classic?.wheel.cancel();
    spinPanel?.cancel();
    if (opened?.isConnected) table.closeSheet();
  }

  function paint(): void {
    root.hidden = !isLive;
    // The dock is hidden while the balls roll, so the rest needs no update.
    if (!isLive) return;
    root.toggleAttribute("data-simple", !isClassic);
    const withRail = !isClassic || isSetting;
    spin.element.hidden = isSetting;
    more.hidden = isSetting;
    cancelPower.hidden = !isSetting;
    rail.element.hidden = !withRail;
    confirm.hidden = !withRail;
    const canShoot = shotOf(aiming, aiming.strike.power) !== null;
    confirm.disabled = !canShoot;
    if (classic) {
      const { pull, wheel } = classic;
      pull.element.hidden = !isClassic || isSetting;
      pull.element.disabled = !canShoot;
      wheel.element.hidden = !isClassic;
      wheel.show();
    }
    spin.show();
    spinPanel?.show();
    tools?.show();
  }

  const isPreviewing = () => isSetting || (!isClassic && isAdjusted);
  const drawn = () => (isPreviewing() ? rail.power() / 100 : pulled);

  return {
    aiming,
    reset(state) {
      isSetting = false;
      isAdjusted = false;
      cancel();
      aimAnew(aiming, state, opening);
      rail.show(aiming.strike.power);
    },
    update(state, live) {
      aiming.state = state;
      const isPhase = ["place", "break", "play"].includes(state.phase);
      isLive = live && isPhase;
      if (!isLive) {
        isSetting = false;
        cancel();
      }
      paint();
    },
    setAim: turnTo,
    show: paint,
    setPlacement: place,
    choosePocket,
    suggestPocket(index) {
      if (calledBall(aiming) === null || aiming.isPocketChosen) return;
      aiming.pocket = index;
    },
    isMagnifying: () => classic?.wheel.isTurning() === true,
    isPreviewing,
    isSettingPower: () => isSetting,
    drawn,
    guideStroke() {
      const share = drawn();
      const { power, side } = aiming.strike;
      return { power: Math.round(share * 100) || power, side, limitToPower: share > 0 };
    },
    aimControl: () => (isClassic && classic?.wheel.element) || more,
  };
}

/** Selects the opening shot by the match id, so that it stays the same after a reload. */
function openingNumber({ host }: BaseGameModule): number | null {
  const end = host?.match.id.slice(-8) ?? "";
  return /^[\da-f]{8}$/i.test(end) ? Number.parseInt(end, 16) : null;
}
