export type SharedFile = {
  uri: string;
  mimeType: string;
  /** The file's kind as Apple's systems name it, such as "public.png". */
  typeIdentifier: string;
  dialogTitle?: string;
};

export type FileSharing = {
  isAvailable: () => Promise<boolean>;
  /** Writes a file of the app's cache in place of any of that name. Answers its address. */
  writeCacheFile: (name: string, base64: string) => Promise<string>;
  /** Opens the system's share sheet; settles when it is done. */
  share: (file: SharedFile) => Promise<void>;
};
