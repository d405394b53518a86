import "./snooker.css";
import { afterPaint } from "@/core/defer/afterPaint";
import { afterPaintOrHidden } from "@/core/defer/afterPaintOrHidden";
import type { ShellConfig, TablePresentation } from "@/runtime/contract";
import { holdFocus } from "@/runtime/table/dockFocus";
import type { StateChange } from "@/runtime/table/turns";
import { type AimGuide, aimGuide, type GuideOptions } from "../../cue/table/aimGuide";
import { type AimingRules, originOf, snapToGrid } from "../../cue/table/aiming";
import type { AimingDock } from "../../cue/table/dock";
import { percentText } from "../../cue/table/dockParts";
import { CueTableModule, type OwnView } from "../../cue/table/table";
import type { Place } from "../../cue/table/units";
import { aimOf } from "../../cue/tablePhysics";
import { snookerShots } from "../shots";
import {
  ballsOn,
  baulkLineY,
  dRadius,
  snookerPlacementLegal,
  snookerTable,
  touchTest,
} from "../snookerTable";
import type { ShotMove, SnookerChoice, SnookerState } from "../state";
import { SNOOKER_LOOK, snookerBall } from "./look";
import { openingAim, snookerOpening } from "./openings";
import { optionsCard, optionsTitle } from "./options";
import { ballName, present } from "./presentation";

const { width, height } = snookerTable;
const MIDDLE = width / 2;
/** The first grid place inside the cushions. */
const EDGE = 600;

/** How long the table stays visible before the choices cover it. */
const REST_MS = 150;

/** What the player has tapped on the table or in the options. */
interface Selection {
  /** Null stands for the ball on. */
  ball: number | null;
  /** The ball in front of it. The selection stands until the aim moves on to another ball. */
  front: number | null;
}

/**
 * The snooker table. After a red the player nominates a colour, and after a foul chooses how to
 * continue.
 */
export class SnookerModule extends CueTableModule<SnookerState> {
  readonly look = SNOOKER_LOOK;
  readonly shots = snookerShots;
  /** The state in which the player has made a choice instead of a shot. */
  private decidedIn: SnookerState | null = null;
  private selection: Selection | null = null;
  /** The nominated ball: the selected one, or another one that the aim hits first. */
  chosen: number | null = null;
  /** The ball that the aim hits first. */
  private ahead: number | null = null;
  private guide: AimGuide | null = null;
  private options: HTMLElement | null = null;
  /** The `moveSeq` for which the choices have opened automatically. */
  private prompted = -1;

  override shellConfig(): ShellConfig {
    const config = super.shellConfig();
    return {
      ...config,
      dockHtml: `${config.dockHtml}<div class="snooker-tools" data-el="snookerTools" data-table-space hidden></div>`,
    };
  }

  override afterLayout(): void {
    super.afterLayout();
    // Nothing can be aimed before the choice, so a tap on the table opens the choices again. This
    // needs `pointerup`, because touches on the board cause no clicks.
    this.listen(this.els.board!, "pointerup", () => {
      if (this.state?.phase === "choice") this.openOptions(this.state);
    });
  }

  aimingRules(): AimingRules<SnookerState> {
    const bounds = ({ hand }: SnookerState) =>
      hand === "d"
        ? {
            minX: MIDDLE - dRadius,
            maxX: MIDDLE + dRadius,
            minY: baulkLineY,
            maxY: baulkLineY + dRadius,
          }
        : { minX: EDGE, maxX: width - EDGE, minY: EDGE, maxY: height - EDGE };
    const canPlace = ({ balls, hand }: SnookerState, x: number, y: number) =>
      snookerPlacementLegal(balls, hand, x, y);
    return {
      table: snookerTable,
      initial: [MIDDLE - 2400, baulkLineY + 2000],
      opening: snookerOpening,
      bounds,
      canPlace,
      snap(state, x, y) {
        const [atX, atY] = state.hand === "d" ? pulledIntoD(x, y) : [x, y];
        return snapToGrid(atX, atY, bounds(state), (spotX, spotY) => canPlace(state, spotX, spotY));
      },
      initialAim: openingAim,
      shot: (state, strike): ShotMove | null => {
        const nominate = this.nomination(state);
        if (state.on === "colour" && nominate === null) return null;
        return { type: "shot", ...strike, nominate };
      },
    };
  }

  private nomination({ nominations }: SnookerState): number | null {
    const { chosen } = this;
    return chosen !== null && nominations.includes(chosen) ? chosen : null;
  }

  ownView(state: SnookerState, _dock: AimingDock<SnookerState>, canAim: boolean): OwnView {
    const { nominations } = state;
    const showNominations = this.selection?.ball !== null;
    const shown = { callPockets: false, nominations, showNominations };
    if (!canAim) return { ...shown, guide: null, nominated: null };
    return { ...shown, guide: this.guide, nominated: this.nomination(state) };
  }

  /** The ball that a shot nominates if it hits `first`. */
  private nominatedBy(first: number | null, { nominations }: SnookerState): number | null {
    const { selection } = this;
    const isFollowed = selection && [null, selection.ball, selection.front].includes(first);
    if (isFollowed) return selection.ball;
    return first !== null && nominations.includes(first) ? first : null;
  }

  private guideFrom(state: SnookerState, from: Place, aim: number, stroke: GuideOptions) {
    const { balls, targets, on, freeBall } = state;
    const allowsFirst = (ids: readonly number[]) => {
      const named = this.nominatedBy(ids[0] ?? null, state);
      const { legal, free } = ballsOn(targets, on === "colour", freeBall, named);
      const { push, missed } = touchTest(balls, from, aim, legal, free, ids);
      return push.length === 0 && !missed;
    };
    return aimGuide(snookerTable, balls, from, aim, [], { ...stroke, allowsFirst });
  }

  /** The aim can nominate a ball. The dock must know it before it is drawn. */
  override aimChanged(state: SnookerState, dock: AimingDock<SnookerState>): void {
    const { selection } = this;
    const { aim } = dock.aiming.strike;
    const from = originOf(dock.aiming);
    this.guide = from && this.guideFrom(state, from, aim, dock.guideStroke());
    // If the cue ball stops too early, the shot is meant for the ball ahead.
    const isMeant = state.nominations.length > 0 && this.guide?.short;
    const hit = (isMeant ? this.guideFrom(state, from!, aim, {}) : this.guide)?.hit;
    this.ahead = hit?.id ?? null;
    const named = this.nominatedBy(this.ahead, state);
    const chosen = hit?.legal || named === selection?.ball ? named : null;
    if (selection && selection.front !== this.ahead) selection.front = null;
    if (chosen === this.chosen) return;
    this.chosen = chosen;
    // While balls are rolling, the controls are hidden.
    if (!this.canAct()) return;
    // The shoot button needs a nominated colour.
    dock.show();
    this.updateControls(state, this.canEdit());
    this.refreshPresentation();
  }

  override positionChanged(_state: SnookerState): void {
    this.selection = null;
    this.chosen = null;
  }

  override show(state: SnookerState, change: StateChange): void {
    // The choices are outdated. Another sheet may have replaced them.
    if (change !== "repeated" && this.options?.isConnected) this.closeSheet();
    super.show(state, change);
  }

  override nominateBall(id: number): void {
    this.selectBall(id);
  }

  private selectBall(id: number | null): void {
    const { state, dock } = this;
    if (!state || !dock) return;
    const from = originOf(dock.aiming);
    const ball = state.balls.find(([each]) => each === id);
    if (ball && from) dock.setAim(aimOf(ball[1] - from[0], ball[2] - from[1]));
    // The new aim has found the ball in front.
    this.selection = { ball: id, front: this.ahead };
    this.repaint();
  }

  override updateControls(state: SnookerState, isEditable: boolean): void {
    const { snookerTools: tools } = this.els;
    if (!tools) return;
    const hasOptions = state.choices.length > 0 || state.nominations.length > 0;
    tools.hidden = !this.canAct() || !hasOptions;
    if (tools.hidden) return;
    const { chosen } = this;
    const isNamed = chosen !== null && state.choices.length === 0;
    const select =
      tools.querySelector("button") ??
      tools.appendChild(
        this.el("button", {
          className: "qeb-btn qeb-btn--ghost",
          attrs: { type: "button", "data-action": "snooker-options" },
        }),
      );
    select.textContent = isNamed ? ballName(this, chosen) : optionsTitle(this, state);
    select.toggleAttribute("data-ball", isNamed);
    if (isNamed) select.style.setProperty("--ball", snookerBall(chosen).color);
    if (state.phase !== "choice" || !isEditable || this.prompted === state.moveSeq) return;
    // The player sees the balls at rest first, and the screen around the table is updated.
    this.later(REST_MS, () => {
      if (this.state !== state || !this.canEdit() || this.prompted === state.moveSeq) return;
      // When the sheet closes, the focus returns here.
      holdFocus(this, this.els.hud!)(select);
      this.later(afterPaint, () => this.state === state && this.openOptions(state));
    });
  }

  private openOptions(state: SnookerState): void {
    if (!this.canEdit()) return;
    this.prompted = state.moveSeq;
    this.options = optionsCard(this, state, this.chosen);
    this.showSheet(this.options);
  }

  override describe(): TablePresentation<SnookerState> {
    const shown = super.describe();
    const isDeciding = () => this.decidedIn === this.state && !this.isMoving();
    return { ...shown, meanwhile: () => (isDeciding() ? null : shown.meanwhile!()) };
  }

  override handleClick(target: Element): void {
    const { state } = this;
    const pressed = target.closest<HTMLElement>("[data-action]");
    const value = pressed?.dataset.value ?? "";
    switch (state && pressed?.dataset.action) {
      case "snooker-options":
        this.openOptions(state!);
        return;
      case "snooker-nominate":
        this.closeSheet();
        this.selectBall(value === "" ? null : Number(value));
        return;
      case "snooker-choice":
        this.closeSheet();
        if (!this.guardTap(state!)) return;
        // Closing the sheet takes this frame, so the choice is sent after it. By then, the same
        // position may have arrived again.
        this.later(afterPaintOrHidden, () => {
          const { state: now } = this;
          if (now?.moveSeq !== state!.moveSeq || !this.mayAct(now)) return;
          this.decidedIn = now;
          this.play({ type: "choice", option: value as SnookerChoice });
        });
        return;
      default:
        super.handleClick(target);
    }
  }

  describeTable({ balls }: SnookerState): string {
    return this.listed(
      balls.map(([id, x, y]) =>
        this.text("ui.a11y.place", {
          ball: ballName(this, id),
          x: percentText(this, x / width),
          y: percentText(this, y / height),
        }),
      ),
    );
  }

  present(): TablePresentation<SnookerState> {
    return present(this, () => this.chosen);
  }
}

function pulledIntoD(x: number, y: number): Place {
  const below = Math.max(y, baulkLineY);
  const [dx, dy] = [x - MIDDLE, below - baulkLineY];
  const scale = Math.min(1, dRadius / (Math.hypot(dx, dy) || 1));
  return [MIDDLE + dx * scale, baulkLineY + dy * scale];
}
