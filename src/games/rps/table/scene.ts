/*
 * Draws the arena: two pieces, their name plates, the round label and the marks around them.
 * `createBoard` makes the objects once, and later calls only change them. A newly revealed round
 * that may animate goes through a fixed sequence: covered hands shake, the throws open, the winner
 * is crowned and celebrated. Other states are drawn at once through `renderHints`. `openRound`
 * remembers the round on show, so later states of that round don't shake again. The covers' rings
 * and the crown share `marks`, which is cleared before either is drawn.
 */
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { showFilesLater } from "@/runtime/scene/pictures";
import { GAME_FONT_FAMILY, hexColorToInt } from "@/runtime/tokens";
import type { RoundRecord, RpsState } from "../rules";
import { RPS_THROWS } from "../throws";
import {
  ARENA,
  BADGE_SIZE,
  FLOOR_Y,
  GOLD,
  PIECE_SIZE,
  PIECE_Y,
  PLATE,
  RING_RADIUS,
  SEATS,
  STAGE_X,
  TAB,
} from "./layout";
import { paintArena, paintBadge, paintCover, paintThrow } from "./painting";

export interface ArenaHints {
  /** The round whose throws are shown, or null. */
  revealed: RoundRecord | null;
  /** Whether this round decided the match. */
  decisive: boolean;
  /** The text at the top of the arena. */
  label: string;
  names: readonly string[];
}

/** From back to front. */
const DEPTHS = { arena: 0, marks: 1, badge: 1.5, pieces: 2, texts: 4, score: 5 };

/** Both hands shake three times before the throws are revealed. */
const SHAKE = { y: 26, ms: 190, times: 3 };
const POP = { from: 0.8, ms: 220, ease: "Back.easeOut" };
const SWELL = { scale: 1.16, ms: 240, delay: 160 };
const MAX_NAME_WIDTH = 242;

type Image = Engine.GameObjects.Image;
type Text = Engine.GameObjects.Text;

export class RpsArenaScene extends BoardScene<RpsState, ArenaHints> {
  private pieces: Image[] = [];
  private plates: Text[] = [];
  private plateBacks!: Engine.GameObjects.Graphics;
  private tab!: Text;
  private tabBack!: Engine.GameObjects.Graphics;
  private marks!: Engine.GameObjects.Graphics;
  private scoreMark!: Text;
  /** The number of the round whose throws are shown. */
  private openRound: number | undefined;
  /**
   * Whether each seat has thrown, in seat order. It is kept because `renderHints` can draw the
   * covers without being given a state.
   */
  private chosen: readonly boolean[] = [false, false];

  constructor(private readonly texts: { versus: string; scoreMark: string }) {
    super("rps-arena");
  }

  protected createBoard(): void {
    const { width, height } = ARENA;
    const arena = ensureCanvasTexture(this, "rps-arena", width, height, { paint: paintArena });
    this.add.image(width / 2, height / 2, arena).setDepth(DEPTHS.arena);
    // Both covers must exist before the pieces below are created, because the pieces start with
    // one of them.
    for (const locked of [false, true]) {
      ensureCanvasTexture(this, coverTexture(locked), PIECE_SIZE, PIECE_SIZE, {
        paint: (context) => paintCover(context, locked),
      });
    }
    // Not awaited, so the board doesn't wait for picture files. The keys must match the ones that
    // `openPieces` builds from a round's choices.
    void showFilesLater(
      this,
      RPS_THROWS.map((choice) => ({
        key: `choice-${choice}`,
        address: `${this.sounds?.base}choice-${choice}.webp`,
        width: PIECE_SIZE,
        height: PIECE_SIZE,
        paint: (context) => paintThrow(context, choice),
      })),
    );
    this.marks = this.add.graphics().setDepth(DEPTHS.marks);
    this.tabBack = this.add.graphics().setDepth(DEPTHS.marks);
    this.plateBacks = this.add.graphics().setDepth(DEPTHS.marks);
    this.tab = this.addText(width / 2, TAB.textY, 20, "#ead3a4");
    const badge = ensureCanvasTexture(this, "rps-badge", BADGE_SIZE, BADGE_SIZE, {
      paint: paintBadge,
    });
    this.add.image(width / 2, PIECE_Y, badge).setDepth(DEPTHS.badge);
    this.addText(width / 2, PIECE_Y, 26, GOLD).setText(this.texts.versus);
    this.scoreMark = this.addText(0, 100, 44, GOLD).setDepth(DEPTHS.score).setVisible(false);
    this.scoreMark.setStroke("#1a1030", 7).setText(this.texts.scoreMark);
    this.pieces = STAGE_X.map((x) =>
      this.add.image(x, PIECE_Y, coverTexture(false)).setDepth(DEPTHS.pieces),
    );
    this.plates = STAGE_X.map((x, seat) => this.addText(x, PLATE.y, 21, SEATS[seat]!.color));
  }

  /**
   * Hints can change without a new state. The label and names are updated at once, but a busy
   * scene keeps its pieces and marks, or the crown would appear in the middle of the shake.
   */
  protected override renderHints(hints?: ArenaHints): void {
    if (!hints) return;
    const { revealed, decisive, label, names } = hints;
    this.setTab(label);
    this.setPlates(names);
    if (this.busy) return;
    if (!revealed) this.showCovers();
    else this.crown(revealed, decisive);
  }

  protected async renderState(
    state: RpsState,
    animate: boolean,
    hints?: ArenaHints,
  ): Promise<void> {
    const { players, chosen } = state;
    this.chosen = players.map((player) => chosen[player] === true);
    const revealed = hints?.revealed ?? null;
    // Compare before `openRound` is replaced in the next line. With round 1 on show, another state
    // that reveals round 1 is drawn at once, while round 2 starts a shake.
    const isOpen = revealed?.round === this.openRound;
    this.openRound = revealed?.round;
    if (!revealed || !animate || isOpen) {
      // Open the pieces first: this also stores the seat order that `crown` needs to find the
      // winner.
      if (revealed) this.openPieces(revealed, players);
      this.renderHints(hints);
      return;
    }
    this.setTab(hints!.label);
    this.playSfx("sfx-reveal", 0.5);
    this.marks.clear();
    this.scoreMark.setVisible(false);
    // Both hands are shown as locked, even if the state before had only one throw. The scale is
    // reset in case the last round's swell was still running.
    for (const piece of this.pieces) piece.setTexture(coverTexture(true)).setScale(1);
    // Each shake moves down and back, 2 × 190 ms, so three take 1140 ms. That is the difference
    // between the two `HOLD_MS` values in the table module (2640 − 1500), so change them together.
    for (let shake = 0; shake < SHAKE.times; shake++) {
      const down = { y: PIECE_Y + SHAKE.y };
      const motion = { ms: SHAKE.ms, yoyo: true, ease: "Sine.easeInOut" };
      // A falsy result ends the sequence here, and this call then neither opens nor crowns
      // anything.
      if (!(await tweenTo(this, this.pieces, down, motion))) return;
    }
    this.openPieces(revealed, players);
    for (const piece of this.pieces) {
      // The pop isn't awaited, so the ring and the celebration start along with it.
      piece.setScale(POP.from);
      tweenTo(this, piece, { scaleX: 1, scaleY: 1 }, POP);
    }
    this.crown(revealed, hints!.decisive);
    this.celebrate(revealed, players);
  }

  /**
   * Puts each player's throw on the piece of their seat. The second seat's picture is mirrored,
   * which `showCovers` undoes.
   */
  private openPieces({ choices }: RoundRecord, players: readonly number[]): void {
    for (const [seat, piece] of this.pieces.entries()) {
      piece.setTexture(`choice-${choices[players[seat]!]}`).setFlipX(seat === 1);
    }
    this.shownPlayers = players;
  }

  /**
   * Players in seat order for the open round. A round record names its winner by player id, and
   * the hints carry no ids, so `crown` looks up the seat here.
   */
  private shownPlayers: readonly number[] = [];

  /**
   * Covers both hands again and rings the seats that have thrown. The pieces are reused from round
   * to round, so mirroring and scale have to be reset as well as the texture.
   */
  private showCovers(): void {
    this.scoreMark.setVisible(false);
    this.marks.clear();
    for (const [seat, piece] of this.pieces.entries()) {
      const locked = this.chosen[seat]!;
      piece.setTexture(coverTexture(locked)).setFlipX(false).setScale(1);
      if (locked) this.ringStage(seat, 3, GOLD);
    }
  }

  /**
   * Draws a golden ring around the winner, with rays if the match is decided, or grey rings for a
   * tie.
   */
  private crown({ winner }: RoundRecord, decisive: boolean): void {
    // The pulse in `celebrate` changes the alpha of `marks`, so it is set back to full before
    // drawing.
    this.marks.clear().setAlpha(1);
    if (winner === null) {
      for (const seat of [0, 1]) this.ringStage(seat, 3, "#8b95a8");
      return;
    }
    const seat = this.shownPlayers.indexOf(winner);
    this.ringStage(seat, 5, GOLD);
    const x = STAGE_X[seat as 0 | 1];
    for (let ray = 0; ray < 10; ray++) {
      // Ten directions, 36° apart: ray 3 points to 3π/5, or 108°. `at` takes a multiple of the
      // ring's radius, so 1.13 puts the dots just outside the ring, and the rays from 0.94 to 1.08
      // cross it.
      const angle = (ray * Math.PI) / 5;
      const at = (radius: number) => [
        x + Math.cos(angle) * radius * RING_RADIUS,
        PIECE_Y + Math.sin(angle) * radius * RING_RADIUS,
      ];
      const [dotX, dotY] = at(1.13);
      this.marks.fillStyle(hexColorToInt(GOLD)).fillCircle(dotX!, dotY!, 4);
      if (!decisive) continue;
      const [[fromX, fromY], [toX, toY]] = [at(0.94), at(1.08)];
      // The rays use the last line style set in `ringStage`, 2 wide at 0.7 alpha. Changing the
      // order of strokes there changes the rays too.
      this.marks.lineBetween(fromX!, fromY!, toX!, toY!);
    }
  }

  private celebrate({ winner }: RoundRecord, players: readonly number[]): void {
    if (winner === null) {
      // Shake both pictures for a tie.
      for (const shrugging of this.pieces) {
        pulse(this, shrugging, { x: shrugging.x + 7 }, { ms: 70, beats: 4 });
      }
      return;
    }
    const seat = players.indexOf(winner);
    const [x, piece] = [STAGE_X[seat as 0 | 1], this.pieces[seat]!];
    const { scale, ...timing } = SWELL;
    // The piece grows and returns to the scale it had when the tween began.
    tweenTo(this, piece, { scaleX: scale, scaleY: scale }, { ...timing, yoyo: true });
    pulse(this, this.marks, { alpha: 0.5 }, { ms: 500, beats: 2 });
    burst(
      this,
      { x, y: PIECE_Y },
      {
        colors: [hexColorToInt(GOLD), hexColorToInt(SEATS[seat]!.color)],
        depth: DEPTHS.score,
        reach: RING_RADIUS,
      },
    );
    // The score mark appears near the outer edge on the winner's side, then rises from 120 to 106
    // while it fades in.
    const side = seat === 0 ? 42 : ARENA.width - 42;
    this.scoreMark.setPosition(side, 120).setAlpha(0).setVisible(true);
    tweenTo(this, this.scoreMark, { y: 106, alpha: 1 }, { ms: 260, delay: 120 });
  }

  /**
   * Draws a wide faint glow under a sharp ring, then an ellipse on the floor. A width of 5 gives a
   * glow of 20. It adds to `marks` without clearing, so that a tie can ring both seats; callers
   * clear first.
   */
  private ringStage(seat: number, width: number, color: string): void {
    const x = STAGE_X[seat as 0 | 1];
    const tone = hexColorToInt(color);
    this.marks.lineStyle(width * 4, tone, 0.16).strokeCircle(x, PIECE_Y, RING_RADIUS);
    this.marks.lineStyle(width, tone, 0.9).strokeCircle(x, PIECE_Y, RING_RADIUS);
    this.marks.lineStyle(2, tone, 0.7).strokeEllipse(x, FLOOR_Y, 0.84 * PIECE_SIZE, 36);
  }

  private setTab(label: string): void {
    this.tab.setText(label);
    this.tabBack.clear();
    if (!label) return;
    // The text gets 22 on either side, but the tab is at least 130 wide: a text of 60 gives 130,
    // and one of 120 gives 164.
    const width = Math.max(130, this.tab.width + 44);
    const box = [(ARENA.width - width) / 2, TAB.y, width, TAB.height, 12] as const;
    this.tabBack.fillStyle(0x241b40, 0.92).fillRoundedRect(...box);
    this.tabBack.lineStyle(1.5, hexColorToInt(GOLD), 0.45).strokeRoundedRect(...box);
  }

  private setPlates(names: readonly string[]): void {
    this.plateBacks.clear();
    for (const [seat, plate] of this.plates.entries()) {
      fitText(plate, names[seat] ?? "");
      // The plate is never narrower than it is high, so corners of half the height still fit
      // around a very short or empty name.
      const width = Math.max(PLATE.height, plate.width + 36);
      const left = STAGE_X[seat as 0 | 1] - width / 2;
      const box = [
        left,
        PLATE.y - PLATE.height / 2,
        width,
        PLATE.height,
        PLATE.height / 2,
      ] as const;
      this.plateBacks.fillStyle(0x171029, 0.94).fillRoundedRect(...box);
      this.plateBacks.lineStyle(1.5, hexColorToInt(SEATS[seat]!.color), 0.6);
      this.plateBacks.strokeRoundedRect(...box);
    }
  }

  private addText(x: number, y: number, size: number, color: string): Text {
    const style = { fontFamily: GAME_FONT_FAMILY, fontStyle: "bold", fontSize: `${size}px`, color };
    const text = new GameEngine.GameObjects.Text(this, x, y, "", style);
    return this.add.existing(text.setOrigin(0.5).setDepth(DEPTHS.texts));
  }
}

const coverTexture = (locked: boolean) => `rps-${locked ? "locked" : "waiting"}`;

/** Shortens names that are too long. */
function fitText(text: Text, name: string): void {
  text.setText(name);
  // Not `slice`, which can cut an emoji in half.
  const characters = [...name];
  // The width is known only once the text is set, so it is measured again after each cut, ellipsis
  // included. One character always stays, even if it is still too wide.
  while (characters.length > 1 && text.width > MAX_NAME_WIDTH) {
    characters.pop();
    text.setText(`${characters.join("")}…`);
  }
}
