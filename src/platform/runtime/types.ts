/** The desktop shell's commands: a name, one record of arguments, one answer. */
export type DesktopBridge = {
  invoke: (command: string, args: Record<string, unknown>) => Promise<unknown>;
};

export type Runtime = {
  kind: () => 'android' | 'web' | 'desktop';
  /** Null outside the desktop shell. */
  desktopBridge: () => DesktopBridge | null;
};
