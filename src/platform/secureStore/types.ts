/** Texts that only this app on this device can read, from the first unlock after a restart on. */
export type SecureStore = {
  getItem: (key: string) => Promise<string | null>;
  setItem: (key: string, text: string) => Promise<void>;
  removeItem: (key: string) => Promise<void>;
};
