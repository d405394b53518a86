import "./heroStage.css";
import { buildElement } from "../markup";

/** `cheer` after a success, `sink` after a defeat. */
export type HeroMood = "idle" | "cheer" | "sink";

/**
 * The picture above the text of a game's panel, from files in the game's asset folder. `world` is a
 * landscape that fades into the panel. The figures stand in front of it, listed from back to front.
 * They are centred unless their class places them elsewhere:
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
  /** Idle animation. */
  motion?: "sway" | "bob" | "breathe";
}

export interface HeroStage {
  element: HTMLElement;
  /** Null hides the stage, for pages that need the space. */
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
