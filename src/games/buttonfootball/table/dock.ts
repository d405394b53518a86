/*
 * Builds and updates the controls below the pitch: the power meter of a pull, and the sliders for
 * a precise flick. `DOCK_HTML` has to be in the table before `openDock` sets the fixed texts and
 * connects the sliders. After that, `paintDock` and `paintMeter` copy the current state into the
 * elements and keep none of their own. Both of them affect `fineToggle`, but through different
 * properties, so neither undoes the other.
 */
import { numberFormat } from "@/core/format";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { TEAM_SIZE } from "../pitch";
import { type FineAim, shownDegrees } from "./fineAim";
import type { FlickPlan } from "./pull";

/** The current pull. `plan` is null while releasing it would cancel it. */
export type Pulled = { plan: FlickPlan | null } | null;

/**
 * `more` is put directly after the last attribute, so it has to begin with a space.
 */
const button = (name: string, action: string, kind = "ghost", text = "", more = "") =>
  `<button type="button" class="qeb-btn qeb-btn--${kind}" data-el="${name}" data-action="${action}"${more}>${text}</button>`;

/**
 * Aim and power share one row with the same two step buttons. Only one of the sliders is visible
 * at a time, and the power slider starts hidden.
 */
export const DOCK_HTML =
  '<div class="bf-dock" data-table-space data-play="all">' +
  '<div class="bf-meter" data-el="meter" data-table-space hidden><span data-el="meterValue"></span>' +
  '<span class="bf-meter-track" aria-hidden="true"><i data-el="meterFill"></i></span></div>' +
  button("fineToggle", "fine", "ghost", "", ' aria-expanded="false"') +
  '<div class="bf-fine" data-el="fine" role="group" hidden>' +
  '<button type="button" class="qeb-btn qeb-btn--ghost bf-field" data-el="field" data-action="field">' +
  '<span data-el="fieldValue"></span><small data-el="fieldNext"></small></button>' +
  `<div class="bf-setting" dir="ltr">${button("turnLeft", "turn", "ghost", "−", ' data-step="-1"')}` +
  '<input type="range" data-el="aim" min="0" max="359.75" step="0.25">' +
  '<input type="range" data-el="power" min="1" max="100" step="1" hidden>' +
  `${button("turnRight", "turn", "ghost", "+", ' data-step="1"')}</div>` +
  button("shoot", "shoot", "primary") +
  `${button("fineClose", "fine", "ghost", "×")}</div></div>`;

export function openDock(
  table: BaseGameModule,
  slid: { aim(degrees: number): void; power(power: number): void },
): void {
  const { fineToggle, shoot, fineClose, fine, meter, aim, power } = table.els;
  // Without the complete set of elements, nothing is connected.
  if (!fineToggle || !shoot || !fineClose || !fine || !meter || !aim || !power) return;
  fineToggle.textContent = table.text("ui.precise.open");
  shoot.textContent = table.text("ui.precise.shoot");
  fineClose.setAttribute("aria-label", table.text("ui.precise.close"));
  meter.title = table.text("ui.status.pulling");
  const numberOf = (slider: HTMLElement) => Number((slider as HTMLInputElement).value);
  // Reports each movement of the slider, not just its final position.
  table.listen(aim, "input", () => slid.aim(numberOf(aim)));
  table.listen(power, "input", () => slid.power(numberOf(power)));
}

export function paintDock(
  table: BaseGameModule,
  fine: FineAim,
  isTurned: boolean,
  canFlick: boolean,
): void {
  const { els } = table;
  // A table without the dock is left alone.
  if (!els.fine) return;
  els.fine.hidden = !fine.isOpen;
  els.fineToggle!.setAttribute("aria-expanded", `${fine.isOpen}`);
  const isOver = table.state?.phase === FINISHED_PHASE && !table.hidesEnd();
  // `visibility` keeps the button's space in the layout. `hidden` belongs to `paintMeter`, which
  // sets it on the same button.
  els.fineToggle!.style.visibility = isOver ? "hidden" : "";
  for (const name of ["fineToggle", "shoot"]) {
    (els[name] as HTMLButtonElement).disabled = !canFlick;
  }
  // What follows is inside the closed panel, so it can wait until the panel opens.
  if (!fine.isOpen) return;

  // The degrees are as seen on the screen, so the same heading shows another number on a turned
  // board.
  const degrees = shownDegrees(fine, isTurned);
  const values = { aim: `${table.fmt()(degrees)}°`, power: percent(table, fine.power) };
  const other = fine.field === "aim" ? "power" : "aim";
  const nameOf = (field: "aim" | "power" | "piece") => table.text(`ui.precise.${field}`);
  const setting = (field: "aim" | "power" | "piece", value: string) =>
    table.text("ui.precise.settingValue", { setting: nameOf(field), value });
  // The remainder gives the disc's place within its team, so both teams share the same names.
  const piece = fine.body === null ? null : table.text(`ui.pieces.${fine.body % TEAM_SIZE}`);
  const label = table.joined(table.text("ui.precise.title"), piece && setting("piece", piece));
  els.fine.setAttribute("aria-label", label);
  els.fieldValue!.textContent = setting(fine.field, values[fine.field]);
  els.fieldNext!.textContent = `⇄ ${nameOf(other)}`;
  els.field!.setAttribute(
    "aria-label",
    table.joined(
      setting(fine.field, values[fine.field]),
      table.text("ui.precise.switchTo", { field: nameOf(other) }),
    ),
  );
  // The two step buttons serve both fields, so their labels have to change with the field.
  const steps = fine.field === "aim" ? ["turnLeft", "turnRight"] : ["lessPower", "morePower"];
  els.turnLeft!.setAttribute("aria-label", table.text(`ui.precise.${steps[0]}`));
  els.turnRight!.setAttribute("aria-label", table.text(`ui.precise.${steps[1]}`));
  for (const field of ["aim", "power"] as const) {
    const slider = els[field] as HTMLInputElement;
    slider.hidden = fine.field !== field;
    // Setting the value from code fires no `input` event, so this doesn't call the handlers from
    // `openDock`.
    slider.value = `${field === "aim" ? degrees : fine.power}`;
    slider.setAttribute("aria-label", nameOf(field));
    // Screen readers then announce the formatted degrees or percentage instead of the bare number.
    slider.setAttribute("aria-valuetext", values[field]);
  }
}

/** During a pull, its power replaces the other controls. */
export function paintMeter(table: BaseGameModule, pulled: Pulled, fine: FineAim): void {
  const { meter, meterValue, meterFill, fineToggle } = table.els;
  if (!meter || !meterValue || !meterFill || !fineToggle) return;
  meter.hidden = pulled === null;
  // The button gives way both to the open panel and to the meter.
  fineToggle.hidden = fine.isOpen || pulled !== null;
  if (!pulled) return;
  // Undefined while releasing would cancel the pull. The meter then shows the text for cancelling
  // and an empty bar.
  const power = pulled.plan?.power;
  meterValue.textContent = power
    ? table.text("ui.power", { value: percent(table, power) })
    : table.text("ui.status.cancel");
  meterFill.style.width = `${power ?? 0}%`;
}

/**
 * The percent style multiplies by 100, hence the division: a power of 60 is passed as 0.6. Persian
 * is used if the host gives no locale.
 */
export const percent = ({ host }: BaseGameModule, value: number) =>
  numberFormat(host?.locale ?? "fa", { style: "percent" }).format(value / 100);
