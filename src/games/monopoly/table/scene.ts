/*
 * Draws the board and animates the change from one game state to the next. `createBoard` sets up
 * the layers and input, then `renderState` runs for each state: dice first, then the token's
 * travel, then spaces, tokens and marks. `drawn` holds the state last handed over, which is the
 * starting point for the next move and the source for a repaint after a resize. Spaces are
 * repainted only when their content differs from what is shown. Decisions about content, dice and
 * arrival are left to the callbacks.
 */
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import type { PlayerId } from "@/runtime/rules/state";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture, repaintCanvasTexture } from "@/runtime/scene/canvasTexture";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { loadPictures } from "@/runtime/scene/pictures";
import { bindPressCommit } from "@/runtime/scene/pressCommit";
import { walkPath } from "@/runtime/scene/walkPath";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { SPACES } from "../board";
import type { PropertyState } from "../state";
import { BOARD_SIZE, type Box, spaceAt, spaceRect, tokenSpot } from "./layout";
import { CITY_PICTURE, paintPlate } from "./platePainting";
import { paintSpace, type SpaceLook } from "./spacePainting";
import { type TokenMove, tokenMoveBetween } from "./tokenMoves";
import { createToken } from "./tokens";

interface Callbacks {
  /** The content of a space. Small boards leave out names. */
  lookOf(state: PropertyState, position: number, withName: boolean): SpaceLook;
  onSpaceTap(position: number): void;
  /** Animates the roll that led to this state, if any. The tokens move after it. */
  throwDice(state: PropertyState): Promise<unknown> | null;
  /** Called when the token has reached the space that was rolled. */
  onArrival(state: PropertyState): void;
  /** Called when the state has been shown and another one is already waiting. */
  onPassed(state: PropertyState): void;
}

const DEPTHS = {
  plate: 0,
  city: 1,
  spaces: 2,
  changing: 3,
  marks: 4,
  halo: 5,
  tokens: 6,
  moving: 7,
};
/** From this board width on, names are readable. */
const NAMES_FROM_PX = 600;
const BRASS = hexColorToInt(GAME_COLORS.brass);
const INK = hexColorToInt(GAME_COLORS.frameShadow);
const HALO = { radius: 25, width: 4, to: { scale: 1.25, alpha: 0.5 }, ms: 700 };
const WALK = { stepMs: 85, least: 320, most: 900, hop: 1.12 };
const ARRIVAL = { scale: 1.22, ms: 140 };
/** Time to read a card before it moves the token. */
const CARD_MS = 900;
const SENT_MS = 480;
const SETTLE_MS = 120;
const BOUGHT = { from: 1.35, ms: 320 };
/** The speed after a tap, with which the player skips the animation. */
const HURRY = 30;
const VOLUMES = { deed: 0.42 };

type Token = Engine.GameObjects.Image;

export class PropertyScene extends BoardScene<PropertyState> {
  protected override readonly animatesEveryState = true;
  private readonly tokens = new Map<PlayerId, Token>();
  /**
   * The index is the position on the board. `look` is the JSON of what was last painted, which
   * `paintSpaces` compares with the new content.
   */
  private readonly spaces: { image: Engine.GameObjects.Image; look: string }[] = [];
  private marks!: Engine.GameObjects.Graphics;
  private halo!: Engine.GameObjects.Arc;
  /**
   * Starts as an empty function, so it can be called before any pulse exists.
   */
  private stopHalo = () => {};
  private drawn: PropertyState | null = null;
  private withNames = false;

  constructor(private readonly callbacks: Callbacks) {
    super("property-board");
  }

  /**
   * Speeds up all tweens of the scene, but only during an animation. `renderState` sets the speed
   * back to 1 when it starts and after it has settled, so a tap doesn't hurry the next move.
   */
  hurry(): void {
    if (this.busy) this.tweens.timeScale = HURRY;
  }

  protected createBoard(): void {
    const plate = ensureCanvasTexture(this, "property-plate", BOARD_SIZE, BOARD_SIZE, {
      paint: paintPlate,
    });
    this.add.image(BOARD_SIZE / 2, BOARD_SIZE / 2, plate).setDepth(DEPTHS.plate);
    this.marks = this.add.graphics().setDepth(DEPTHS.marks);
    this.halo = this.add.circle(0, 0, HALO.radius).setDepth(DEPTHS.halo).setVisible(false);
    bindPressCommit<number>(this, {
      hitTest: spaceAt,
      onCommit: (position) => this.callbacks.onSpaceTap(position),
    });
    // Has to be known before the first `paintSpaces`, which passes it on to `lookOf`.
    this.withNames = this.hasRoomForNames();
    this.scale.on(GameEngine.Scale.Events.RESIZE, this.followSize, this);
    // The scale manager belongs to the game and outlives the scene, so the listener must be
    // removed. `off` needs the same function and context as `on` to find it.
    this.events.once(GameEngine.Scenes.Events.SHUTDOWN, () =>
      this.scale.off(GameEngine.Scale.Events.RESIZE, this.followSize, this),
    );
  }

  protected override async onBoardReady(): Promise<void> {
    // The picture of the city is added later than the rest, and its depth puts it above the plate
    // and below the spaces. If loading reports failure, no image is added.
    if (!(await loadPictures(this, [CITY_PICTURE]))) return;
    this.add.image(BOARD_SIZE / 2, BOARD_SIZE / 2, CITY_PICTURE.key).setDepth(DEPTHS.city);
  }

  protected async renderState(state: PropertyState, animate: boolean): Promise<void> {
    const before = this.drawn;
    // Stored before the first wait, so a resize during the animation already works with the new
    // state.
    this.drawn = state;
    this.tweens.timeScale = 1;
    // The first state, or one without animation, is shown at once. Arrival is reported only if
    // something was shown before, since the first state is no move.
    if (!before || !animate) {
      this.paintSpaces(state, false);
      this.placeTokens(state, 0);
      this.markSpaces(state);
      if (before) this.callbacks.onArrival(state);
      return;
    }
    const tokenMove = tokenMoveBetween(before, state);
    // The halo marks the token's old place, so it disappears before the token leaves. `markSpaces`
    // shows it again at the new one.
    if (tokenMove) {
      this.stopHalo();
      this.halo.setVisible(false);
    }
    await this.callbacks.throwDice(state);
    // An interrupted trip ends the rendering here, without painting the spaces or moving the
    // marks.
    if (tokenMove && !(await this.travel(tokenMove, state))) return;
    this.paintSpaces(state, true);
    this.placeTokens(state, SETTLE_MS);
    this.markSpaces(state);
    this.tweens.timeScale = 1;
    if (this.bufferedState) this.callbacks.onPassed(state);
  }

  /** Returns what `tweenTo` does: false if the animation was interrupted. */
  private async travel({ player, walked, to }: TokenMove, state: PropertyState): Promise<boolean> {
    const token = this.tokens.get(player);
    // A missing token counts as done, so that rendering continues and `placeTokens` can create it.
    if (!token) return true;
    this.tweens.killTweensOf(token);
    token.setScale(1).setDepth(DEPTHS.moving);
    if (walked.length > 0) {
      // The whole walk is kept between 320 and 900 ms. Two steps would take 170 and are stretched
      // to 320, or 160 each; seven take 595; twelve would take 1020 and are cut to 900, or 75
      // each.
      const ms = Math.min(WALK.most, Math.max(WALK.least, WALK.stepMs * walked.length));
      const path = walked.map((position) => tokenSpot(position));
      const step = { ms: ms / walked.length, hop: WALK.hop };
      if (!(await walkPath(this, token, path, step))) return false;
      // With `yoyo` the token grows to 1.22 and shrinks back to its normal size.
      const pop = { ...ARRIVAL, ease: "Quad.easeOut", yoyo: true };
      if (!(await tweenTo(this, token, { scale: ARRIVAL.scale }, pop))) return false;
    }
    // Comes before a card or rule sends the token on, so the arrival is reported while the token
    // stands on the space that was rolled.
    this.callbacks.onArrival(state);
    // An empty walk gives undefined, so a token that is moved without walking goes straight to the
    // glide below.
    if (walked.at(-1) === to) return true;
    // Nothing in this class fades a token, so a tween to full alpha serves as a pause. As a tween
    // it can be interrupted and hurried like the others.
    if (walked.length > 0 && !(await tweenTo(this, token, { alpha: 1 }, { ms: CARD_MS }))) {
      return false;
    }
    return tweenTo(this, token, tokenSpot(to), { ms: SENT_MS, ease: "Cubic.easeInOut" });
  }

  private paintSpaces(state: PropertyState, animate: boolean): void {
    let isSold = false;
    for (let position = 0; position < SPACES; position++) {
      const facts = this.callbacks.lookOf(state, position, this.withNames);
      const look = JSON.stringify(facts);
      const shown = this.spaces[position];
      // Most updates change few spaces, and an equal look saves repainting the texture. The names
      // are part of the content, so a change of `withNames` gets through where it alters the look.
      if (shown?.look === look) continue;
      const { x, y, w, h } = spaceRect(position);
      const key = `property-space-${position}`;
      const paint = (context: CanvasRenderingContext2D) => paintSpace(context, facts);
      if (!shown) {
        ensureCanvasTexture(this, key, w, h, { paint });
        const image = this.add.image(x + w / 2, y + h / 2, key).setDepth(DEPTHS.spaces);
        this.spaces[position] = { image, look };
        continue;
      }
      repaintCanvasTexture(this, key, paint);
      // Read from the old look before the next line replaces it.
      const hadOwner = JSON.parse(shown.look).owner;
      shown.look = look;
      // Other changes, such as a new name setting, are repainted without the pop. The sound waits
      // until after the loop, so several deeds in one state play it once.
      if (!animate || hadOwner === facts.owner) continue;
      isSold = true;
      this.popSpace(shown.image);
    }
    if (isSold) this.playSfx("sfx-deed", VOLUMES.deed);
  }

  private async popSpace(image: Engine.GameObjects.Image): Promise<void> {
    // The enlarged space would overlap its neighbours, so it is raised above them until it is back
    // to size. The caller doesn't wait for this.
    image.setScale(BOUGHT.from).setDepth(DEPTHS.changing);
    const { ms } = BOUGHT;
    if (await tweenTo(this, image, { scale: 1 }, { ms, ease: "Back.easeOut" })) {
      image.setDepth(DEPTHS.spaces);
    }
  }

  /** Tokens on the same space are placed side by side. */
  private placeTokens({ players, positions }: PropertyState, ms: number): void {
    for (const [seat, player] of players.entries()) {
      const position = positions[player]!;
      // Keeps the order of the seats, so a token's place in the group depends on who else is there
      // and not on who came first.
      const here = players.filter((other) => positions[other] === position);
      const spot = tokenSpot(position, here.indexOf(player), here.length);
      let token = this.tokens.get(player);
      if (!token) {
        token = createToken(this, seat);
        this.tokens.set(player, token);
      }
      // Later seats lie on top: seat 3 gets 6.3. This also brings a token down from the depth it
      // had while moving.
      token.setDepth(DEPTHS.tokens + seat / 10);
      // An older tween would keep pulling the token away from its new spot.
      this.tweens.killTweensOf(token);
      token.setScale(1);
      if (ms === 0) token.setPosition(spot.x, spot.y);
      else if (token.x !== spot.x || token.y !== spot.y) tweenTo(this, token, spot, { ms });
    }
  }

  /** Frames the current space, and all deeds of the opening draft. */
  private markSpaces(state: PropertyState): void {
    const { auction, draft, mainPlayer, positions, players, turn } = state;
    this.marks.clear();
    // During an auction the deed on sale is framed, otherwise the space of the main player.
    const focus = spaceRect(auction?.position ?? positions[mainPlayer]!);
    this.frame(focus, INK, 3, 5);
    // Drawn over the dark frame. That one covers 0.5 to 5.5 from the edge and this one 3.5 to 6.5,
    // so a dark line remains outside the brass.
    this.frame(focus, BRASS, 5, 3);
    for (const position of Object.values(draft?.offers ?? {}).flat()) {
      this.frame(spaceRect(position), BRASS, 2.5, 4);
    }
    // The old pulse must end before scale and alpha are reset, or it would go on changing them.
    this.stopHalo();
    const seat = players.indexOf(mainPlayer);
    const here = players.filter((player) => positions[player] === positions[mainPlayer]);
    // The same calculation as in `placeTokens`, so the halo surrounds the token even when several
    // share the space.
    const spot = tokenSpot(positions[mainPlayer]!, here.indexOf(mainPlayer), here.length);
    this.halo
      .setVisible(turn !== null)
      .setPosition(spot.x, spot.y)
      .setScale(1)
      .setAlpha(1);
    this.halo.setStrokeStyle(HALO.width, hexColorToInt(SEAT_PALETTE[seat]!.soft), 0.9);
    // Keeps the function that ends this pulse, for the next state or move.
    if (turn !== null) this.stopHalo = pulse(this, this.halo, HALO.to, { ms: HALO.ms });
  }

  private frame({ x, y, w, h }: Box, color: number, inset: number, width: number): void {
    this.marks.lineStyle(width, color, 1);
    this.marks.strokeRoundedRect(x + inset, y + inset, w - 2 * inset, h - 2 * inset, 6);
  }

  private hasRoomForNames(): boolean {
    // Uses the size on the screen, because the board's own units stay the same on small devices.
    return this.scale.displaySize.width >= NAMES_FROM_PX;
  }

  private followSize(): void {
    const withNames = this.hasRoomForNames();
    // Resizing fires often, but only crossing the width limit changes what the spaces show. Before
    // the first state there is nothing to repaint.
    if (withNames === this.withNames) return;
    this.withNames = withNames;
    if (this.drawn) this.paintSpaces(this.drawn, false);
  }
}
