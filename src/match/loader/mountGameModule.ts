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
  /** Identifies this mount in crash reports. */
  boundary: string;
  /** Called once the package has loaded. Returns null if the screen has unmounted. */
  host(entry: GamePackage): GameHost | null;
  disposed(): boolean;
  /** Called before the module is mounted, so that the screen can always unmount it. */
  onModule(module: TableModule): void;
  deadlineMs?: number;
  /** Loads this package instead of the game's own; null if there is nothing to mount. */
  loadEntry?: Loader<{ default: GamePackage } | null>;
  translationNamespace?: string;
  /** If set, `playSteps` reports this table's steps with this mode. */
  journey?: { mode: PlayMode };
}

export interface MountedTable {
  entry: GamePackage;
  module: TableModule;
  host: GameHost;
}

/** `unknown`: no such game. `aborted`: the screen has unmounted, so there is no error to show. */
export type MountResult =
  ({ ok: true } & MountedTable) | { ok: false; reason: "unknown" | "aborted" | "failed" };

/** Loads a game's package and mounts its table. Never rejects. */
export async function mountGameModule(request: MountRequest): Promise<MountResult> {
  const { gameId, boundary, disposed, journey, deadlineMs = LOAD_LIMIT_MS } = request;
  const loadEntry = request.loadEntry ?? gameLoaders[gameId];
  const report = (step: PlayStep["step"], reason?: string) => {
    if (journey) playSteps.notify({ step, gameId, mode: journey.mode, ...(reason && { reason }) });
  };
  const fail = (reason: "unknown" | "failed", error: unknown): MountResult => {
    reportCrash(error, { boundary });
    report("failed", reason);
    return { ok: false, reason };
  };
  const abort = (): MountResult => {
    report("left");
    return { ok: false, reason: "aborted" };
  };

  report("loading");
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
    // A table that mounts after the timeout must not keep running.
    mounting.then(
      (table) => table?.module.unmount(),
      () => {},
    );
    return disposed() ? abort() : fail("failed", error);
  }
}

/** Returns null if the screen has unmounted meanwhile. */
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
  // Modifies the host itself: a copy would freeze the values of its getters.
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

/** Makes `unmount` safe to call twice: after a timeout, both the screen and the loader call it. */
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
