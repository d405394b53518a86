/*
 * Renders the app's bot and local match screens around a small stub game of plain buttons. The
 * stub goes into the shared loader objects before the first render, and the hash of the address
 * chooses the screen. During a match, the stub writes what the host hands it into `data-`
 * attributes of its root element, where it can be read from outside.
 */
import "@/ui/styles/main.css";
import { StrictMode, Suspense } from "react";
import { createRoot } from "react-dom/client";
import { SettingsProvider } from "@/account/settings/SettingsProvider";
import { AppRouter } from "@/app/navigation/AppRouter";
import { RouteSwitch } from "@/app/routes/RouteSwitch";
import { botLoaders, deviceLoaders, gameLoaders } from "@/catalog/loaders";
import { routePatterns } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/lazyLoad";
import { languageReady } from "@/i18n/language";
import { withTexts } from "@/i18n/texts";
import { ToastProvider } from "@/ui/toasts/ToastProvider";

const entry = {
  gameId: "tictactoe",
  translations: { fa: { ui: {} }, en: {} },
  createModule() {
    let host: any; let root: HTMLElement; let seq = 0;
    const stops: any[] = [];
    return {
      async mount(h: any) {
        host = h; root = document.createElement("div"); host.container.append(root);
        root.style.cssText = "display:grid;grid-template-columns:repeat(5,60px);gap:4px;justify-content:center;padding-top:20px";
        // `onState` hands back a function that ends the subscription; it is kept so that `unmount`
        // can call it.
        stops.push(host.onState((state: any, meta: any) => {
          root.dataset.meta = JSON.stringify(meta);
          root.replaceChildren(...state.board.flat().map((mark: any, i: number) => {
            const b = document.createElement("button"); b.className = "cell"; b.style.cssText = "height:60px;background:#345;border-radius:8px";
            b.textContent = mark === null ? "·" : mark === 1 ? "X" : "O";
            // The index runs through the rows of five: button 7 sends row 1, column 2. `seq` goes
            // up before it is sent, so the first tap carries 1.
            b.onclick = () => host.sendIntent({ type: "move", row: Math.floor(i / 5), col: i % 5 }, ++seq).then((a: string) => { root.dataset.answer = a; });
            return b;
          }));
        }));
        stops.push(host.onEvent((e: any) => { root.dataset.event = JSON.stringify(e); }));
      },
      // The optional calls let this run before `mount`, when there is no root yet.
      unmount() { for (const s of stops) s?.(); root?.remove(); },
      // Turns count from 1 and seats from 0: turn 2 makes seat 1 active, and a turn of 0 or null
      // makes none active.
      presentation: () => ({ seats: (s: any) => s.players.map((p: number, i: number) => ({ seat: i, playerId: p })), activeSeats: (s: any) => s.turn ? [s.turn - 1] : [], status: (s: any) => ({ text: `turn ${s.turn}`, tone: "active" }), outcome: () => null, seatColors: ["#f88", "#88f"], seatDark: ["#a44", "#44a"], board: { width: 300, height: 300 } }),
      supportsAction: () => true, runAction: (a: string) => { root.dataset.action = a; }, focusGameplay() {},
    };
  },
};
// Changes the imported object itself, so that other modules that import it get the stub too.
Object.assign(gameLoaders, { tictactoe: async () => ({ default: entry }) });
// The bot takes the last legal move. With an empty list, `at(-1)` is undefined and the spread adds
// nothing, which leaves a move with only its type.
Object.assign(botLoaders, { tictactoe: async () => ({ default: { gameId: "tictactoe", decide: async () => (r: any) => ({ status: "move", move: { type: "move", ...r.state.legalMoves.at(-1) }, options: 3 }) } }) });

// Must come after the stub is registered, because it copies the entry that is there at this
// moment. The device loader of chess rejects, which brings up the case of a failed load.
Object.assign(gameLoaders, { haftkhabis: gameLoaders.tictactoe }); Object.assign(deviceLoaders, { haftkhabis: deviceLoaders.tictactoe, chess: async () => { throw new Error("lost"); } });
const Bot = lazyWithPreload(withTexts(() => import("@/match/screen/GameBotRoute"), "games", "match", "tables"));
const Local = lazyWithPreload(withTexts(() => import("@/match/screen/GameLocalRoute"), "games", "match", "tables"));
const routes = [
  ...[routePatterns.gameBot, routePatterns.gameBotCount, routePatterns.gameBotLevel].map((pattern) => ({ pattern, screen: Bot as any })),
  { pattern: routePatterns.gameLocal, screen: Local as any },
];
// Holds back the first render until the language is ready.
await languageReady;
// `slice(1)` drops the `#`, so `#/g/tictactoe/local` opens that path; without a hash, the bot's
// table opens.
createRoot(document.getElementById("root")!).render(
  <StrictMode><AppRouter initialRoute={location.hash.slice(1) || "/g/tictactoe/bot"}><SettingsProvider deviceOnly><ToastProvider>
    <Suspense><RouteSwitch routes={routes} loader={<p>…</p>}><p id="nowhere">nowhere</p></RouteSwitch></Suspense>
  </ToastProvider></SettingsProvider></AppRouter></StrictMode>,
);
