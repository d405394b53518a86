import { gameLoaders } from "@/catalog/loaders";
import { systemClock } from "@/core/clock";
import { fetchLateModules } from "@/core/defer/lateModule";
import type { Loader } from "@/core/defer/lazyLoad";
import { whenIdle } from "@/core/defer/whenIdle";
import { reportCrash } from "@/core/reportCrash";
import { loadGameTexts } from "@/i18n/texts";
import type { GameHost, GamePackage, TableModule } from "@/runtime/contract";
import { preloadGameFonts } from "@/runtime/scene/gameFonts";
import { type PlayMode, type PlayStep, playSteps } from "../playSteps";
import { rememberedControlSide } from "./controlSide";
import { followTable } from "./tableSteps";
import { LOAD_LIMIT_MS, withinTime } from "./timeLimit";

export interface MountRequest {
  gameId: string;
  /** Names this mount in reports of failures. */
  boundary: string;
  /** Builds the host once the package is there; null when the screen has gone. */
  host(entry: GamePackage): GameHost | null;
  /** True once the screen has gone. */
  disposed(): boolean;
  /** Receives the module before it is mounted, so that the screen can always unmount it. */
  onModule(module: TableModule): void;
  deadlineMs?: number;
  /** Takes the place of the game's own package; null when there is nothing to mount. */
  loadEntry?: Loader<{ default: GamePackage } | null>;
  translationNamespace?: string;
  /** Given, the table tells its steps under this mode. */
  journey?: { mode: PlayMode };
}

export interface MountedTable {
  entry: GamePackage;
  module: TableModule;
  host: GameHost;
}

/** `unknown`: no such game. `aborted`: the screen went away, and nothing is to be shown. */
export type MountResult =
  ({ ok: true } & MountedTable) | { ok: false; reason: "unknown" | "aborted" | "failed" };

/** Turns a game id into a running table. Never rejects. */
export async function mountGameModule(request: MountRequest): Promise<MountResult> {
  const { gameId, boundary, disposed, journey, deadlineMs = LOAD_LIMIT_MS } = request;
  const loadEntry = request.loadEntry ?? gameLoaders[gameId];
  const tell = (step: PlayStep["step"], reason?: string) => {
    if (journey) playSteps.tell({ step, gameId, mode: journey.mode, ...(reason && { reason }) });
  };
  const fail = (reason: "unknown" | "failed", error: unknown): MountResult => {
    reportCrash(error, { boundary });
    tell("failed", reason);
    return { ok: false, reason };
  };
  const abort = (): MountResult => {
    tell("left");
    return { ok: false, reason: "aborted" };
  };

  tell("loading");
  if (!loadEntry) return fail("unknown", new Error(`No client registered for game [${gameId}]`));

  let late = false;
  const mounting = mount(request, loadEntry, () => late);
  try {
    const complaint = `Game [${gameId}] did not mount within ${deadlineMs}ms`;
    const table = await withinTime(mounting, deadlineMs, complaint);
    if (!table) return abort();
    whenIdle(fetchLateModules);
    return { ok: true, ...table };
  } catch (error) {
    late = true;
    // No table may keep running behind a screen that has given it up.
    mounting.then(
      (table) => table?.module.unmount(),
      () => {},
    );
    return disposed() ? abort() : fail("failed", error);
  }
}

/** Null when the screen has gone meanwhile. */
async function mount(
  { gameId, disposed, journey, translationNamespace, ...request }: MountRequest,
  loadEntry: NonNullable<MountRequest["loadEntry"]>,
  late: () => boolean,
): Promise<MountedTable | null> {
  const startedAt = systemClock.now();
  const [loaded] = await Promise.all([loadEntry(), preloadGameFonts()]);
  if (!loaded || disposed()) return null;
  const { default: entry } = loaded;
  await loadGameTexts(translationNamespace ?? entry.gameId, entry.translations);
  if (disposed()) return null;

  const host = request.host(entry);
  if (!host) return null;
  // Its members are read each time, so they are kept as they are, getters included.
  Object.assign(host, { controlSide: rememberedControlSide(gameId) });
  const steps = journey && followTable(gameId, journey.mode, host);
  const module = entry.createModule();
  unmountOnce(module, steps?.left);
  request.onModule(module);
  await module.mount(host);
  if (disposed()) return null;
  if (!late()) steps?.ready(systemClock.now() - startedAt);
  return { entry, module, host };
}

/** The screen and the loader may both end a table that came too late. */
function unmountOnce(module: TableModule, onLeft: (() => void) | undefined): void {
  const unmount = module.unmount.bind(module);
  let mounted = true;
  module.unmount = () => {
    if (!mounted) return;
    mounted = false;
    onLeft?.();
    unmount();
  };
}
