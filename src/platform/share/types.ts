export type SharedFile = {
  uri: string;
  mimeType: string;
  /** The file's kind as Apple's systems name it, such as "public.png". */
  typeIdentifier?: string;
  dialogTitle?: string;
};

export type FileSharing = {
  isAvailable: () => Promise<boolean>;
  /** Writes a file of the app's cache in place of any of that name. Answers its address. */
  writeCacheFile: (name: string, content: string, encoding?: 'base64' | 'utf8') => Promise<string>;
  /** Opens the system's share sheet; settles when it is done. A browser without one saves the file. */
  share: (file: SharedFile) => Promise<'shared' | 'saved'>;
};

/** Opens the system's share sheet for a text. Where there is none, the text is copied. */
export type ShareText = (text: string) => Promise<'shared' | 'copied'>;
