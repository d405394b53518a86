/**
 * Writes titled blocks of rows to the console, padding names to 50 characters so that values line
 * up.
 */
export function printTitle(title: string): void {
  console.log(`\n${title}`);
}

export function printRow(name: string, value: string): void {
  console.log(`  ${name.padEnd(50)}${value}`);
}

export function print(title: string, rows: [name: string, value: string][]): void {
  printTitle(title);
  for (const [name, value] of rows) printRow(name, value);
}
