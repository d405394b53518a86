export interface CrashContext {
  /** The error boundary that caught the error. */
  boundary: string;
  componentStack?: string | null;
}

type Reporter = (error: unknown, context: CrashContext) => void;

/** Errors from before the reporter was set, which loads after the first screen. */
const waiting: Parameters<Reporter>[] = [];
let reporter: Reporter = (...crash) => waiting.push(crash);

export function reportCrash(error: unknown, context: CrashContext): void {
  console.error("[tarnivo] uncaught", error, context);
  reporter(error, context);
}

/** Sets the reporter, and passes it all earlier errors. */
export function reportCrashesTo(next: Reporter): void {
  reporter = next;
  for (const crash of waiting.splice(0)) next(...crash);
}
