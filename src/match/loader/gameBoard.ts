import { textsComplete } from "@/i18n/texts";
import { translation } from "@/i18n/translation";
import type { TableModule } from "@/runtime/contract";
import { type MountRequest, type MountResult, mountGameModule } from "./mountGameModule";

/**
 * A game's board for as long as its screen stands. Docks, cells and notices keep the words that they
 * were built with, so the board is built anew when the language on screen changes.
 */
export interface GameBoard {
  /** Resolves once the first board stands, or has failed to. */
  mount(): Promise<MountResult>;
  /** While the board stands. */
  module(): TableModule | null;
  leave(): void;
}

/** `host` is asked for a new one for each board. */
export interface BoardRequest extends Omit<MountRequest, "onModule"> {
  /** A board stands: the first one, or the same in another language. */
  onStands(): void;
  /** The board is about to be built anew. */
  onRebuild?(): void;
  /** A new board stands in place of another. */
  onRebuilt?(): void;
  /** A board stood, and none came in its place. */
  onLost(): void;
}

export function createGameBoard(
  request: BoardRequest,
  mountModule: typeof mountGameModule = mountGameModule,
): GameBoard {
  let left = false;
  let module: TableModule | null = null;
  let standing: TableModule | null = null;
  let stopFollowing = () => {};

  const disposed = () => left || request.disposed();

  async function mount(): Promise<MountResult> {
    const spoken = translation.get().language;
    const mounted = await mountModule({
      ...request,
      disposed,
      onModule(created) {
        module = created;
      },
    });
    if (mounted.ok && !disposed()) {
      standing = module;
      request.onStands();
      const follow = () => {
        const { language } = translation.get();
        // Without a network, texts of the other language may be missing: the board then stays as it is.
        if (language !== spoken && textsComplete(language) && !disposed()) void rebuild();
      };
      stopFollowing = translation.subscribe(follow);
      follow();
    }
    return mounted;
  }

  async function rebuild(): Promise<void> {
    request.onRebuild?.();
    takeDown();
    const mounted = await mount();
    if (left) return;
    if (mounted.ok) request.onRebuilt?.();
    else if (mounted.reason !== "aborted") request.onLost();
  }

  function takeDown(): void {
    stopFollowing();
    standing = null;
    module?.unmount();
  }

  return {
    mount,
    module: () => standing,
    leave() {
      if (left) return;
      left = true;
      takeDown();
    },
  };
}
