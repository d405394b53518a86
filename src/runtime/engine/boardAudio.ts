import { noteOwnAudio, sharedAudio } from "@/core/sharedAudio";
import { type GameWithSound, takeSoundFromEnd } from "./internals";

/** The audio settings of a new game: it plays on the page's context, if a gesture has made that. */
export function boardAudio(): { context?: AudioContext } {
  const context = sharedAudio();
  if (context) return { context };
  noteOwnAudio(true);
  return {};
}

/** To be called with each new game, so that its end leaves the shared context running. */
export function keepSharedAudio(game: GameWithSound): void {
  const context = game.config.audio?.context;
  if (!context || context !== sharedAudio()) {
    game.events.once("destroy", () => noteOwnAudio(false));
    return;
  }
  const endSound = takeSoundFromEnd(game);
  game.events.once("destroy", () => {
    // The engine suspends the context of a game that ends; the next game may already play on it.
    context.suspend = () => Promise.resolve();
    try {
      endSound();
    } finally {
      delete (context as Partial<AudioContext>).suspend; // the platform's own shows through again
    }
  });
}
