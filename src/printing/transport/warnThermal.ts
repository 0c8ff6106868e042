export function warnThermal(what: string, error: unknown) {
  // biome-ignore lint/suspicious/noConsole: people read a short text, which leaves out the cause
  console.warn(`[thermal] ${what}`, error);
}
