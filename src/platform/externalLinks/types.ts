export type ExternalLinks = {
  /** Hands a link to the system; rejects when nothing there can open it. */
  open: (url: string) => Promise<void>;
};
