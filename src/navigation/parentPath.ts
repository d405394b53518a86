/** Where Back leads from a screen that was opened first; the first rule that matches decides. */
const PARENT_RULES: readonly [screens: RegExp, parent: string][] = [
  [/^\/settings\/[^/]+$/, "/settings"],
  [/^\/(settings|activity|seasons|events)(\/|$)/, "/profile"],
  [/^\/alliance\/./, "/alliance"],
  [/^\/(friends|players|party|notifications|dm)(\/|$)/, "/profile"],
  [/^\/g\/./, "/games"],
];

export function parentPathOf(pathname: string): string {
  return PARENT_RULES.find(([screens]) => screens.test(pathname))?.[1] ?? "/";
}
