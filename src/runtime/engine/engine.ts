/*
 * Assembles a reduced Phaser from the engine's separate source modules and offers it as
 * `GameEngine`, with casts that give each part its official type. The import of the whole package
 * is for types only and vanishes when compiled, so it adds nothing to the download. The bare
 * imports run once on loading and must have done so before a game is created, which importing
 * `GameEngine` from here ensures. Last, a factory for texts is registered. Phaser's `register`
 * keeps the first factory of a name, so importing the engine's own text factory above would leave
 * this one without effect.
 */
import type Phaser from "phaser";
import CoreEvents from "phaser/src/core/events";
import Game from "phaser/src/core/Game";
import Color from "phaser/src/display/color";
import Container from "phaser/src/gameobjects/container/Container";
import GameObjectFactory from "phaser/src/gameobjects/GameObjectFactory";
import Graphics from "phaser/src/gameobjects/graphics/Graphics";
import Image from "phaser/src/gameobjects/image/Image";
import Text from "phaser/src/gameobjects/text/Text";
import Circle from "phaser/src/geom/circle";
import Polygon from "phaser/src/geom/polygon";
import Rectangle from "phaser/src/geom/rectangle";
import InputEvents from "phaser/src/input/events";
import LoaderEvents from "phaser/src/loader/events";
import Easing from "phaser/src/math/easing";
import Vector2 from "phaser/src/math/Vector2";
import BlendModes from "phaser/src/renderer/BlendModes";
import ScaleModes from "phaser/src/scale/const";
import ScaleEvents from "phaser/src/scale/events";
import SceneEvents from "phaser/src/scene/events";
import Scene from "phaser/src/scene/Scene";
import TextureEvents from "phaser/src/textures/events";
import { paintDensity } from "./screenDensity";
import "./tweenTime";

// Imported for their side effects: they register themselves with the engine.
import "phaser/src/events/EventEmitter";
import "phaser/src/cameras/2d/CameraManager";
import "phaser/src/gameobjects/DisplayList";
import "phaser/src/gameobjects/GameObjectCreator";
import "phaser/src/gameobjects/UpdateList";
import "phaser/src/time/Clock";
import "phaser/src/data/DataManagerPlugin";
import "phaser/src/input/InputPlugin";
import "phaser/src/loader/LoaderPlugin";
import "phaser/src/scene/ScenePlugin";
import "phaser/src/tweens/TweenManager";
import "phaser/src/loader/filetypes/AudioFile";
import "phaser/src/loader/filetypes/ImageFile";
import "phaser/src/loader/filetypes/SVGFile";
import "phaser/src/gameobjects/shape/arc/ArcFactory";
import "phaser/src/gameobjects/container/ContainerFactory";
import "phaser/src/gameobjects/shape/ellipse/EllipseFactory";
import "phaser/src/gameobjects/graphics/GraphicsCreator";
import "phaser/src/gameobjects/graphics/GraphicsFactory";
import "phaser/src/gameobjects/image/ImageFactory";
import "phaser/src/gameobjects/shape/line/LineFactory";
import "phaser/src/gameobjects/shape/polygon/PolygonFactory";
import "phaser/src/gameobjects/shape/rectangle/RectangleFactory";
import "phaser/src/gameobjects/tilesprite/TileSpriteFactory";
import "phaser/src/gameobjects/shape/triangle/TriangleFactory";
import "phaser/src/gameobjects/zone/ZoneFactory";

/** Types of the whole 2D engine, such as `Engine.GameObjects.Container`. */
export type { Phaser as Engine };

/**
 * The parts of the 2D engine that boards use, under the engine's own names. The whole engine would
 * almost double the download. If a board needs another part, import it here from the engine's
 * sources.
 */
export const GameEngine = {
  AUTO: 0,
  BlendModes: BlendModes as typeof Phaser.BlendModes,
  Core: { Events: CoreEvents as typeof Phaser.Core.Events },
  Display: { Color: Color as typeof Phaser.Display.Color },
  Game: Game as typeof Phaser.Game,
  GameObjects: {
    Container: Container as typeof Phaser.GameObjects.Container,
    Graphics: Graphics as typeof Phaser.GameObjects.Graphics,
    Image: Image as typeof Phaser.GameObjects.Image,
    Text: Text as typeof Phaser.GameObjects.Text,
  },
  Geom: {
    Circle: Circle as typeof Phaser.Geom.Circle,
    Polygon: Polygon as typeof Phaser.Geom.Polygon,
    Rectangle: Rectangle as typeof Phaser.Geom.Rectangle,
  },
  Input: { Events: InputEvents as typeof Phaser.Input.Events },
  Loader: { Events: LoaderEvents as typeof Phaser.Loader.Events },
  Math: {
    Easing: Easing as typeof Phaser.Math.Easing,
    Vector2: Vector2 as typeof Phaser.Math.Vector2,
  },
  Scale: {
    Events: ScaleEvents as typeof Phaser.Scale.Events,
    Center: (ScaleModes as { CENTER: typeof Phaser.Scale.Center }).CENTER,
    ScaleModes: (ScaleModes as { SCALE_MODE: typeof Phaser.Scale.ScaleModes }).SCALE_MODE,
  },
  Scene: Scene as typeof Phaser.Scene,
  Scenes: { Events: SceneEvents as typeof Phaser.Scenes.Events },
  Textures: { Events: TextureEvents as typeof Phaser.Textures.Events },
};

/**
 * Phaser's own style type, which includes `resolution`, so a caller can choose a different one for
 * a single text.
 */
type TextStyle = Phaser.Types.GameObjects.Text.TextStyle;

// Replaces the engine's factory for texts, to render them at the screen's resolution.
(GameObjectFactory as typeof Phaser.GameObjects.GameObjectFactory).register(
  "text",
  function (
    this: { scene: Phaser.Scene; displayList: Phaser.GameObjects.DisplayList },
    x: number,
    y: number,
    text: string | string[],
    style?: TextStyle,
  ) {
    // The style is spread last, so a resolution given by the caller wins over the screen's, and a
    // missing style adds nothing. The density is read for each new text, and texts made earlier
    // keep theirs. At a density of 2, a text measuring 100 by 20 units is painted on 200 by 40
    // pixels but still takes up 100 by 20 in the game.
    const object = new GameEngine.GameObjects.Text(this.scene, x, y, text, {
      resolution: paintDensity(),
      ...style,
    });
    // Creating a text does not show it; the display list does. `add` returns the text, so
    // `scene.add.text(...)` can be chained as usual. `this` is the factory of the calling scene,
    // which is why this is a `function` and not an arrow function.
    return this.displayList.add(object);
  },
);
