import type { ReactNode } from "react";
import { DEVICES, type Device } from "./installing";

interface ForDeviceProps {
  device: Device | null;
  children: (device: Device) => ReactNode;
}

/**
 * What depends on the visitor's device. The page is sent before that is known: then it has all of them,
 * and `data-device` of the document shows one from the first moment on.
 */
export function ForDevice({ device, children }: ForDeviceProps) {
  return (device ? [device] : DEVICES).map((each) => (
    <div key={each} className="landing-for" data-for={device ? undefined : each}>
      {children(each)}
    </div>
  ));
}
