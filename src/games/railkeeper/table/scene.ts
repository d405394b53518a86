import { watchReducedMotion } from "@/core/reducedMotion";
import type { Engine } from "@/runtime/engine/engine";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import { createStamps, paintStampSheet, type Stamps } from "@/runtime/scene/stamps";
import type { BoardMargins } from "@/runtime/solo/boardMargins";
import { MovingScene } from "@/runtime/solo/movingScene";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import { railLevel } from "../levels";
import {
  MAP,
  newPosition,
  outgoingRoads,
  pointAlong,
  type RailEdge,
  type RailLevel,
} from "../network";
import { GOLD_LINE, type RailState, switchLocked } from "../state";
import { explainFailure } from "../witness";
import { BOARD, fitMap, type MapFit } from "./fit";
import { paintMap } from "./map";
import { INKS, MARKS, type Mark } from "./marks";

const [ACTION, BRASS, PANEL, IVORY, DANGER] = [
  GAME_COLORS.action,
  GAME_COLORS.brass,
  GAME_COLORS.panelInner,
  GAME_COLORS.tileIvory,
  GAME_COLORS.danger,
].map(hexColorToInt) as [number, number, number, number, number];
/** How long before a departure its depot shows a countdown. */
const DUE_SECONDS = 5;
const DUE_DOTS = 16;
const ENGINES = { sun: "engineSun", leaf: "engineLeaf", diamond: "engineDiamond" } as const;
const FLASH_SECONDS = 0.6;

interface Flash {
  x: number;
  y: number;
  tint: number;
  age: number;
}

export class RailKeeperScene extends MovingScene<RailState> {
  /** Called when the map was moved or scaled, because the switch buttons lie on top of it. */
  onFit: ((fit: MapFit) => void) | null = null;
  private margins: BoardMargins = { top: 60, bottom: 160, unit: 1.1 };
  private fit: MapFit = { scale: 1, x: 0, y: 0 };
  private level: RailLevel = railLevel(1);
  private shownLevel = -1;
  private map!: Engine.GameObjects.Image;
  private routes!: Stamps<Mark>;
  private traffic!: Stamps<Mark>;
  private drawn = "";
  private readonly at = newPosition();
  private isCalm = false;
  private flashes: Flash[] = [];
  /** Ids of badges and deliveries that were already animated. */
  private seen = new Set<string>();

  constructor(private readonly formatNumber: (value: number) => string) {
    super("rail-keeper");
  }

  protected createBoard(): void {
    const stop = watchReducedMotion(document, (reduced) => {
      this.isCalm = reduced;
    });
    onSceneEnd(this, stop);
    const sheet = paintStampSheet(this, "rail-marks", MARKS);
    this.map = this.add.image(0, 0, "rail-marks").setOrigin(0);
    this.routes = createStamps(this, sheet, 1);
    this.traffic = createStamps(this, sheet, 2);
  }

  place(margins: BoardMargins): void {
    this.margins = margins;
    this.drawn = "";
  }

  protected renderState(state: RailState): void {
    const fit = fitMap(this.scale.height, this.margins);
    if (fit.scale !== this.fit.scale || fit.y !== this.fit.y || this.drawn === "") {
      this.fit = fit;
      this.map.setPosition(fit.x, fit.y).setScale(fit.scale);
      this.onFit?.(fit);
    }
    if (state.level !== this.shownLevel) this.build(state);
    const locked = Object.keys(state.switches).map((id) => switchLocked(state, id));
    const signature = [
      fit.scale,
      fit.y,
      Object.values(state.switches),
      locked,
      state.markers,
    ].join();
    if (signature !== this.drawn) {
      this.drawn = signature;
      this.drawRoutes(state);
    }
    this.celebrate(state);
    this.drawTraffic(state);
  }

  private build(state: RailState): void {
    this.level = railLevel(state.level);
    const before = `rail-map-${this.shownLevel}`;
    this.shownLevel = state.level;
    const key = `rail-map-${state.level}`;
    const paint = (context: CanvasRenderingContext2D) =>
      paintMap(context, this.level, this.formatNumber);
    ensureCanvasTexture(this, key, MAP.width, MAP.height, { paint });
    this.map.setTexture(key);
    if (this.textures.exists(before)) this.textures.remove(before);
    this.flashes = [];
    this.seen = new Set(this.done(state));
    this.drawn = "level";
  }

  /** Places a mark in map units. */
  private put(
    stamps: Stamps<Mark>,
    mark: Mark,
    x: number,
    y: number,
    width: number,
    height = width,
    tint?: number,
    alpha = 1,
    turn = 0,
  ): void {
    const { scale, x: left, y: top } = this.fit;
    stamps.put(
      mark,
      left + x * scale,
      top + y * scale,
      width * scale,
      height * scale,
      tint,
      alpha,
      turn,
    );
  }

  private drawRoutes(state: RailState): void {
    const { level, routes, at } = this;
    routes.begin();
    for (const { id, kind } of level.nodes) {
      if (kind !== "switch") continue;
      const roads = outgoingRoads(level, id);
      const open = roads[state.switches[id] ?? 0]!;
      const closed = roads[1 - (state.switches[id] ?? 0)]!;
      const tint = switchLocked(state, id) ? BRASS : ACTION;
      this.drawAlong(closed, 0, Math.min(48, closed.length), 14, PANEL, 0.62);
      // Don't draw over the station's sign.
      const isStation = level.nodes.some((node) => node.id === open.to && node.destination);
      this.drawAlong(open, 0, open.length - (isStation ? 20 : 0), 5, tint, 0.9);
      pointAlong(closed, Math.min(30, closed.length / 2), 0, at);
      const across = at.angle + Math.PI / 2;
      this.put(routes, "bar", at.x, at.y, 24, 8, PANEL, 1, across);
      this.put(routes, "bar", at.x, at.y, 20, 3, IVORY, 1, across);
      pointAlong(open, Math.min(36, open.length / 2), 0, at);
      const size = 24 / Math.min(1, this.fit.scale);
      this.put(routes, "arrow", at.x, at.y, size, size, tint, 1, at.angle);
      for (const edge of level.edges.filter(({ to }) => to === id)) {
        pointAlong(edge, edge.length - GOLD_LINE, 0, at);
        this.put(routes, "bar", at.x, at.y, 26, 4, BRASS, 1, at.angle + Math.PI / 2);
      }
    }
    for (const { id, edge, distance } of state.tutorial ? [] : level.markers) {
      if (state.markers.includes(id)) continue;
      pointAlong(this.road(edge), distance, 0, at);
      this.put(routes, "badge", at.x, at.y, Math.max(22, 18 / this.fit.scale));
    }
    routes.end();
  }

  private road(id: string): RailEdge {
    return this.level.edges.find((edge) => edge.id === id)!;
  }

  private drawAlong(
    { points, lengths }: RailEdge,
    from: number,
    to: number,
    width: number,
    tint: number,
    alpha: number,
  ): void {
    for (let leg = 0; leg + 1 < points.length; leg++) {
      const [start, end] = [Math.max(from, lengths[leg]!), Math.min(to, lengths[leg + 1]!)];
      if (end <= start) continue;
      const [[x, y], [nextX, nextY]] = [points[leg]!, points[leg + 1]!];
      const length = lengths[leg + 1]! - lengths[leg]!;
      const share = ((start + end) / 2 - lengths[leg]!) / length;
      const angle = Math.atan2(nextY - y, nextX - x);
      const [middleX, middleY] = [x + (nextX - x) * share, y + (nextY - y) * share];
      const long = end - start + 0.8;
      this.put(this.routes, "bar", middleX, middleY, long, width, tint, alpha, angle);
    }
  }

  private drawTraffic(state: RailState): void {
    const { traffic, level, at, frame, flashes } = this;
    traffic.begin();
    this.drawDepots(state);
    // Drawn below the trains, so that their signs stay visible.
    const witness = explainFailure(state);
    if (witness) {
      const [x, y] = witness.at;
      this.put(traffic, "ring", x, y, 60, 60, PANEL);
      this.put(traffic, "ring", x, y, 56, 56, DANGER);
      for (const train of state.trains) {
        if (!witness.trains.includes(train.id)) continue;
        pointAlong(this.road(train.edge!), train.distance, 0, at);
        this.put(traffic, "ring", at.x, at.y, 31, 31, DANGER);
      }
    }
    const ahead = state.phase === "running" ? frame.ahead : 0;
    for (const train of state.trains) {
      if (train.status !== "active") continue;
      const { destination, speed } = level.departures.find(({ id }) => id === train.id)!;
      const edge = this.road(train.edge!);
      pointAlong(edge, Math.min(edge.length, train.distance + speed * ahead), 0, at);
      const [x, y] = [Math.cos(at.angle), Math.sin(at.angle)];
      if (!this.isCalm) this.putSteam(state.time, x, y);
      this.put(traffic, ENGINES[destination], at.x, at.y, 42, 24.5, undefined, 1, at.angle);
      this.put(traffic, destination, at.x - 10 * x, at.y - 10 * y, 19);
    }
    for (const flash of flashes) {
      flash.age += frame.seconds;
      const share = Math.min(1, flash.age / FLASH_SECONDS);
      const size = 28 + 44 * share;
      this.put(traffic, "ring", flash.x, flash.y, size, size, flash.tint, 1 - share);
    }
    this.flashes = flashes.filter(({ age }) => age < FLASH_SECONDS);
    traffic.end();
  }

  /** Steam behind the engine at `this.at`. */
  private putSteam(time: number, x: number, y: number): void {
    const { at, traffic } = this;
    for (const puff of [0, 1 / 3, 2 / 3]) {
      const age = (1.4 * time + puff) % 1;
      const back = 12 - 26 * age;
      const size = 6 + 9 * age;
      const alpha = 0.55 * (1 - age);
      this.put(
        traffic,
        "dot",
        at.x + back * x,
        at.y + back * y - 9 * age,
        size,
        size,
        IVORY,
        alpha,
      );
    }
  }

  /** Shows each depot's next train at its door. A ring fills until it leaves. */
  private drawDepots(state: RailState): void {
    if (state.phase !== "briefing" && state.phase !== "running") return;
    const { level, traffic, at } = this;
    for (const { id, kind } of level.nodes) {
      if (kind !== "depot") continue;
      const next = level.departures.findIndex(
        ({ depot }, index) =>
          depot === id && (state.trains[index]?.status ?? "queued") === "queued",
      );
      const departure = level.departures[next];
      const [road] = outgoingRoads(level, id);
      if (!departure || !road) continue;
      pointAlong(road, 0, 0, at);
      const left = Math.max(0, departure.at - state.time);
      const isDue = left <= DUE_SECONDS;
      this.put(traffic, "dot", at.x, at.y, 32, 32, PANEL, 0.75);
      this.put(traffic, departure.destination, at.x, at.y, 22, 22, undefined, isDue ? 1 : 0.65);
      const shown = isDue ? Math.round(DUE_DOTS * (1 - left / DUE_SECONDS)) : 0;
      for (let dot = 0; dot < shown; dot++) {
        const angle = (2 * Math.PI * dot) / DUE_DOTS;
        const [x, y] = [at.x + 14 * Math.sin(angle), at.y - 14 * Math.cos(angle)];
        this.put(traffic, "dot", x, y, 4.5, 4.5, IVORY);
      }
    }
  }

  private done({ trains, markers }: RailState): string[] {
    const delivered = trains.filter(({ status }) => status === "delivered");
    return [...delivered.map(({ id }) => id), ...markers];
  }

  private celebrate(state: RailState): void {
    const { seen, level, at } = this;
    const count = state.trains.length + state.markers.length;
    if (count === 0) {
      if (seen.size > 0) seen.clear();
      return;
    }
    for (const id of this.done(state)) {
      if (seen.has(id)) continue;
      seen.add(id);
      if (this.isCalm) continue;
      const marker = level.markers.find((each) => each.id === id);
      const cargo = level.departures.find((each) => each.id === id)?.destination;
      const station = cargo && level.nodes.find(({ destination }) => destination === cargo);
      if (marker) {
        const { x, y } = pointAlong(this.road(marker.edge), marker.distance, 0, at);
        this.flashes.push({ x, y, tint: BRASS, age: 0 });
      } else if (station) {
        const [x, y] = station.at;
        this.flashes.push({ x, y, tint: hexColorToInt(INKS[cargo]), age: 0 });
      }
    }
  }

  /**
   * Vertical extent of the failure in page coordinates, so that the panel doesn't cover it. Takes
   * the board's rectangle, because a run that was already over when it is opened asks before
   * anything is drawn.
   */
  witnessExtent(
    state: RailState,
    { top, width, height }: Pick<DOMRect, "top" | "width" | "height">,
  ): { top: number; bottom: number } | null {
    const witness = explainFailure(state);
    if (!witness) return null;
    const pixels = width / BOARD.width;
    const fit = fitMap(height / pixels, this.margins);
    const y = fit.y + witness.at[1] * fit.scale;
    return { top: top + (y - 30) * pixels, bottom: top + (y + 30) * pixels };
  }
}
