import "./heroStage.css";
import { buildElement } from "../markup";

/** `cheer` after a success, `sink` after a defeat. */
export type HeroMood = "idle" | "cheer" | "sink";

/**
 * What a game shows above the words of its panel: its world, and whoever one plays in it. Files lie in the
 * game's folder. The world is a landscape whose lower edge melts into the panel; figures stand in front of
 * it, from back to front, each where its class puts it, or in the middle:
 *
 *     { world: "stage.webp", figures: [{ file: "hero.webp", motion: "sway" }] }
 */
export interface HeroScene {
  world: string;
  figures: readonly HeroFigure[];
}

export interface HeroFigure {
  file: string;
  className?: string;
  /** How it moves while nothing happens. */
  motion?: "sway" | "bob" | "breathe";
}

export interface HeroStage {
  element: HTMLElement;
  /** Null where the page needs the room. */
  show(mood: HeroMood | null): void;
}

export function createHeroStage(
  page: Document,
  assets: string,
  scene: HeroScene,
  onMissing: () => void,
): HeroStage {
  const picture = (file: string, className: string, motion?: string) => {
    const image = buildElement(page, "img", {
      className,
      attrs: {
        src: assets + file,
        alt: "",
        draggable: false,
        ...(motion && { "data-motion": motion }),
      },
    });
    image.addEventListener("error", () => {
      image.remove();
      onMissing();
    });
    return image;
  };
  const figures = scene.figures.map(({ file, className = "", motion }) =>
    picture(file, `qeb-hero-figure ${className}`, motion),
  );
  const element = buildElement(page, "div", {
    className: "qeb-hero",
    attrs: { "aria-hidden": "true" },
    children: [picture(scene.world, "qeb-hero-world"), ...figures],
  });
  return {
    element,
    show(mood) {
      element.hidden = mood === null;
      if (mood) element.dataset.mood = mood;
    },
  };
}
