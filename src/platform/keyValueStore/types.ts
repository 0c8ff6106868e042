/** Texts that outlive the app, readable by anyone who can read its files: never for secrets. */
export type KeyValueStore = SharedAccess & {
  getItem: (key: string) => Promise<string | null>;
  setItem: (key: string, text: string) => Promise<void>;
  removeItem: (key: string) => Promise<void>;
  /** In the order of the keys, with null for those that hold nothing. */
  multiGet: (keys: readonly string[]) => Promise<readonly (readonly [string, string | null])[]>;
  /** Writes all that the device has room for. Rejects if something is missing. */
  multiSet: (entries: readonly (readonly [string, string])[]) => Promise<void>;
  multiRemove: (keys: readonly string[]) => Promise<void>;
  getAllKeys: () => Promise<readonly string[]>;
};

export type SharedAccess = {
  /** Whether other windows of the app may change the texts at any time. */
  isShared: boolean;
  /** Tells the key of a text that another window has changed. */
  onChangeElsewhere: (listener: (key: string) => void) => void;
  /** Runs tasks of one name one after the other, over all windows that share the texts. */
  exclusively: <Result>(name: string, task: () => Promise<Result>) => Promise<Result>;
  /** Whether a task of that name is running, in any of these windows. */
  isRunning: (name: string) => Promise<boolean>;
};
