import type { ReactNode } from "react";
import { DEVICES, type Device } from "./installing";

interface ForDeviceProps {
  device: Device | null;
  children: (device: Device) => ReactNode;
}

/**
 * Content that depends on the visitor's device. The static page contains all variants;
 * `data-device` on the document shows one of them before the first paint.
 */
export function ForDevice({ device, children }: ForDeviceProps) {
  return (device ? [device] : DEVICES).map((each) => (
    <div key={each} className="landing-for" data-for={device ? undefined : each}>
      {children(each)}
    </div>
  ));
}
