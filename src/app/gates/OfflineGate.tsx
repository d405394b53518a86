import { Activity, type ReactNode, useCallback, useLayoutEffect, useRef, useState } from "react";
import { useConnectivity } from "@/core/connectivityContext";
import { OfflineGateContext } from "@/core/foregroundHold";
import { useTranslation } from "@/i18n/useTranslation";
import { returnPageTo } from "@/ui/foundations/returnPageTo";
import { FullScreenGate } from "@/ui/overlays/FullScreenGate";
import { LayerGate } from "@/ui/surfaces/LayerGate";
import { ReconnectButton } from "./ReconnectButton";

interface OfflineGateProps {
  children: ReactNode;
  /** Takes the place of the application meanwhile. */
  offlineContent?: ReactNode;
}

/** Stands before the online screens while the server cannot be reached. They keep their state. */
export function OfflineGate({ children, offlineContent }: OfflineGateProps) {
  const { t } = useTranslation();
  const { offline } = useConnectivity();
  const [hasBeenOnline, setHasBeenOnline] = useState(!offline);
  if (!offline && !hasBeenOnline) setHasBeenOnline(true);

  const [holders, setHolders] = useState(0);
  const register = useCallback(() => {
    setHolders((count) => count + 1);
    return () => setHolders((count) => count - 1);
  }, []);
  const gated = offline && holders === 0;
  useKeptPlace(gated);

  return (
    <>
      <OfflineGateContext value={register}>
        <Activity mode={hasBeenOnline ? "visible" : "hidden"}>
          <div
            className={gated ? "invisible contents" : "contents"}
            inert={gated}
            aria-hidden={gated || undefined}
          >
            {children}
          </div>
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
          action={<ReconnectButton />}
        />
      )}
    </>
  );
}

/** Brings the page back to where it was scrolled: lists are shorter while there is no connection. */
function useKeptPlace(gated: boolean): void {
  const [held, setHeld] = useState({ gated, top: 0 });
  // Read while rendering: once the change is on the page, the place is lost.
  if (held.gated !== gated) setHeld({ gated, top: gated ? window.scrollY : held.top });
  const wasGated = useRef(gated);
  useLayoutEffect(() => {
    const opens = wasGated.current && !gated;
    wasGated.current = gated;
    return opens ? returnPageTo(held.top) : undefined;
  }, [gated, held.top]);
}
