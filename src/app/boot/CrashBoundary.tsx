import { Component, type ErrorInfo, type ReactNode } from "react";
import { reloadHome } from "@/catalog/lastPlace";
import { isChunkLoadError } from "@/core/defer/chunkLoadError";
import { reportCrash } from "@/core/reportCrash";
import { useAppLocation } from "@/navigation/router";
import { ChunkCrashScreen, CrashScreen } from "./CrashScreens";

interface CrashBoundaryProps {
  children: ReactNode;
  /** Name of this part in crash reports. */
  boundary: string;
  /** A change of this value clears the error. */
  resetKey?: string;
  onHome?: () => void;
}

/** Wrapped in an object, because any value can be thrown, even undefined. */
interface CrashState {
  crash: { error: unknown } | null;
  resetKey: string | undefined;
}

/** Shows an error screen instead of content that threw. */
class CrashBoundary extends Component<CrashBoundaryProps, CrashState> {
  override state: CrashState = { crash: null, resetKey: this.props.resetKey };

  static getDerivedStateFromError(error: unknown): Partial<CrashState> {
    return { crash: { error } };
  }

  static getDerivedStateFromProps({ resetKey }: CrashBoundaryProps, state: CrashState) {
    return resetKey === state.resetKey ? null : { crash: null, resetKey };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    reportCrash(error, { boundary: this.props.boundary, componentStack });
  }

  override render(): ReactNode {
    const { crash } = this.state;
    const { children, onHome } = this.props;
    if (!crash) return children;
    if (isChunkLoadError(crash.error)) return <ChunkCrashScreen onHome={onHome} />;
    return <CrashScreen onRetry={() => this.setState({ crash: null })} onHome={onHome} />;
  }
}

/** For the whole application. */
export function RootBoundary({ children }: { children: ReactNode }) {
  return <CrashBoundary boundary="root">{children}</CrashBoundary>;
}

/** For the current screen; the frame stays usable. */
export function RouteErrorBoundary({ children }: { children: ReactNode }) {
  const { pathname, key } = useAppLocation();
  return (
    <CrashBoundary boundary={pathname} resetKey={key} onHome={reloadHome}>
      {children}
    </CrashBoundary>
  );
}
