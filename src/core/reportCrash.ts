export interface CrashContext {
  /** Which part of the application the error ended in. */
  boundary: string;
  componentStack?: string | null;
}

type Reporter = (error: unknown, context: CrashContext) => void;

/** Errors from before their reporter came, which does so after the first screen. */
const waiting: Parameters<Reporter>[] = [];
let reporter: Reporter = (...crash) => waiting.push(crash);

/** Every error that nobody could handle is told here. */
export function reportCrash(error: unknown, context: CrashContext): void {
  console.error("[tarnivo] uncaught", error, context);
  reporter(error, context);
}

/** Names who takes the errors on, those so far included. */
export function reportCrashesTo(next: Reporter): void {
  reporter = next;
  for (const crash of waiting.splice(0)) next(...crash);
}
