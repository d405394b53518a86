/*
 * Wraps the current screen in the app shell and decides from two inputs what surrounds it: the
 * path sets `framed`, the session token sets `signedIn`. One `useChatDrawer` state feeds the tab
 * bar, the floating trigger, the drawer and both contexts, so a press in any of them acts on the
 * same drawer. Chat, presence and support are dynamic imports. The screen itself sits inside an
 * error boundary, so a crash there leaves the header and the chat standing.
 */
import type { ReactNode } from "react";
import { paths } from "@/catalog/paths";
import { latePart } from "@/core/defer/latePart";
import { useSessionToken } from "@/core/session/useSession";
import { withTexts } from "@/i18n/texts";
import { useAppLocation } from "@/navigation/router";
import { ChatDrawerStateContext, OpenChatDrawerContext } from "@/social/chat/chatDrawer";
import { RouteErrorBoundary } from "../boot/CrashBoundary";
import { AppHeader } from "./AppHeader";
import "./frame.css";
import { hasTabBar, isImmersivePath } from "../navigation/tabs";
import { TabBar } from "./TabBar";
import { useChatDrawer } from "./useChatDrawer";

const ChatDrawer = latePart(
  withTexts(() => import("./ChatDrawer"), "chat", "friends", "online"),
  "ChatDrawer",
);
const ChatTrigger = latePart(
  withTexts(() => import("./ChatTrigger"), "chat"),
  "ChatTrigger",
);
const PresenceHeartbeat = latePart(() => import("./presence"), "PresenceHeartbeat");

const SupportButton = latePart(
  withTexts(() => import("./SupportButton"), "support", "moderation"),
  "SupportButton",
);

/** Header, tab bar and chat. Tables use the whole page. */
export function AppFrame({ children }: { children: ReactNode }) {
  const { pathname } = useAppLocation();
  const token = useSessionToken();
  const signedIn = token !== null;
  const framed = hasTabBar(pathname);
  const chat = useChatDrawer(token);
  // Keys built from the token remount the heartbeat and the drawer when the session changes, so no
  // state of the previous player carries over; for a guest the drawer's key is `chat null`.
  // `data-tabs` is left out when there is no frame, while `data-framed` is then written as
  // "false".
  return (
    <div className="ds-shell" data-framed={framed} data-tabs={framed || undefined}>
      {framed && <AppHeader signedIn={signedIn} />}
      {signedIn && <PresenceHeartbeat key={token} />}
      <OpenChatDrawerContext value={chat.open}>
        <ChatDrawerStateContext value={signedIn && !framed ? chat : null}>
          <RouteErrorBoundary>{children}</RouteErrorBoundary>
        </ChatDrawerStateContext>
      </OpenChatDrawerContext>
      {pathname === paths.home && <SupportButton />}
      {framed && <TabBar chat={chat} onChatIntent={ChatDrawer.fetch} />}
      {signedIn && !framed && !isImmersivePath(pathname) && <ChatTrigger {...chat} />}
      {chat.isKept && <ChatDrawer key={`chat ${token}`} signedIn={signedIn} chat={chat} />}
    </div>
  );
}
