import {
  Activity,
  type ReactNode,
  useCallback,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { paths } from "@/catalog/paths";
import { useConnectivity } from "@/core/connection/connectivityContext";
import { listenTo } from "@/core/events";
import { OfflineGateContext } from "@/core/update/foregroundHold";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { pagePlace, returnPageTo } from "@/ui/foundations/returnPageTo";
import { FullScreenGate } from "@/ui/overlays/FullScreenGate";
import { LayerGate } from "@/ui/surfaces/LayerGate";
import { Gated } from "./Gated";
import { OfflineActions } from "./OfflineActions";

interface OfflineGateProps {
  children: ReactNode;
  /** The current screen works without the server. */
  open?: boolean;
  /** Shown instead of the application. */
  offlineContent?: ReactNode;
}

/** Hides the online screens while the server can't be reached. They keep their state. */
export function OfflineGate({ children, open = false, offlineContent }: OfflineGateProps) {
  const { t } = useTranslation();
  const { offline } = useConnectivity();
  const [hasOpened, setHasOpened] = useState(!offline || open);
  if ((!offline || open) && !hasOpened) setHasOpened(true);

  const [holders, setHolders] = useState(0);
  const register = useCallback(() => {
    setHolders((count) => count + 1);
    return () => setHolders((count) => count - 1);
  }, []);
  const gated = offline && !open && holders === 0;
  useKeptPlace(offline, gated);

  return (
    <>
      <OfflineGateContext value={register}>
        <Activity mode={hasOpened ? "visible" : "hidden"}>
          <Gated closed={gated}>{children}</Gated>
        </Activity>
      </OfflineGateContext>
      {gated && offlineContent && (
        <FullScreenGate label={t("offline.title")}>{offlineContent}</FullScreenGate>
      )}
      {gated && !offlineContent && (
        <LayerGate
          icon="offline"
          artwork="connection"
          tone="danger"
          title={t("offline.title")}
          description={t("offline.subtitle")}
          action={<OfflineActions games={paths.home} />}
        />
      )}
    </>
  );
}

/**
 * Restores the scroll position after the connection returns, because lists are shorter while
 * offline. Not if the player has scrolled meanwhile, unless the page was hidden.
 */
function useKeptPlace(offline: boolean, gated: boolean): void {
  const { pathname } = useAppLocation();
  const [held, setHeld] = useState({ offline, pathname, place: { top: 0 } });
  // Read during rendering, because after the update the position is lost.
  if (held.offline !== offline) {
    setHeld(offline ? { offline, pathname, place: pagePlace() } : { ...held, offline });
  }
  const moved = useRef(false);
  useEffect(() => {
    if (!offline) return;
    moved.current = false;
    const move = () => {
      moved.current = !gated;
    };
    const stops = ["wheel", "touchmove", "keydown"].map((name) => listenTo(window, name, move));
    return () => {
      for (const stop of stops) stop();
    };
  }, [offline, gated]);
  const wasOffline = useRef(offline);
  useLayoutEffect(() => {
    const returns = wasOffline.current && !offline;
    wasOffline.current = offline;
    const isThere = held.pathname === pathname && !moved.current;
    return returns && isThere ? returnPageTo(held.place) : undefined;
  }, [offline, held, pathname]);
}
