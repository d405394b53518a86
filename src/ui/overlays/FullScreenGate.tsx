/*
 * Renders a modal dialog straight into the body and registers it as a layer for as long as it is
 * mounted. The children appear one render later, once the element that holds them exists, and
 * receive it through context as their container.
 */
import { type ReactNode, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { GateContainerContext, LayerDepthContext } from "./layerContexts";
import { useLayer } from "./useLayer";

/** Covers the whole screen. The player can't close it. */
export function FullScreenGate({ label, children }: { label: string; children: ReactNode }) {
  const dialog = useRef<HTMLDivElement>(null);
  // A state rather than a ref, because setting it triggers the render that shows the children.
  const [content, setContent] = useState<HTMLElement | null>(null);
  const depth = useLayer(true, true, stay, dialog, true);

  return createPortal(
    <div
      ref={dialog}
      className="ds-layer-gate ds-layer-gate--screen"
      role="dialog"
      aria-modal="true"
      aria-label={label}
      tabIndex={-1}
    >
      <div ref={setContent}>
        {content && (
          <GateContainerContext value={content}>
            <LayerDepthContext value={depth + 1}>{children}</LayerDepthContext>
          </GateContainerContext>
        )}
      </div>
    </div>,
    document.body,
  );
}

/**
 * Close handler that ignores each request, which keeps the gate open.
 */
function stay(): void {}
