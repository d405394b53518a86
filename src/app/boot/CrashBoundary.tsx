import { Component, type ErrorInfo, type ReactNode } from "react";
import { isChunkLoadError } from "@/core/defer/chunkLoadError";
import { reportCrash } from "@/core/reportCrash";
import { useAppLocation } from "@/navigation/router";
import { reloadHome } from "../navigation/lastPlace";
import { ChunkCrashScreen, CrashScreen } from "./CrashScreens";

interface CrashBoundaryProps {
  children: ReactNode;
  /** What the report calls this part of the application. */
  boundary: string;
  /** A change clears a crash that is on the screen. */
  resetKey?: string;
  onHome?: () => void;
}

/** `error` is wrapped, since anything can be thrown, also nothing. */
interface CrashState {
  crash: { error: unknown } | null;
  resetKey: string | undefined;
}

/** Shows what can be done instead of a screen that broke. */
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

/** Around everything. */
export function RootBoundary({ children }: { children: ReactNode }) {
  return <CrashBoundary boundary="root">{children}</CrashBoundary>;
}

/** Around the screens: the frame stays, and so does the way to other screens. */
export function RouteErrorBoundary({ children }: { children: ReactNode }) {
  const { pathname, key } = useAppLocation();
  return (
    <CrashBoundary boundary={pathname} resetKey={key} onHome={reloadHome}>
      {children}
    </CrashBoundary>
  );
}
